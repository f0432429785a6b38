#pragma once
#include "Engine/Animation/Ease.h"
#include "Engine/UI/Controls.h"
#include "Engine/UI/Picture.h"

namespace VRN2 {

/// Turns the pages of the sampler, the scene that shows what screens are made of.
class Sampler : public Engine::Component {
public:
    static void Describe(Engine::TypeBuilder<Sampler>& type);

    int PageCount() const { return static_cast<int>(m_Pages.size()); }
    void ShowPage(int index);
    /// Copies a template over everything and lets it pop up.
    void Open(const std::string& name);
    void Close();

    void Started() override;

private:
    std::vector<Engine::Ref<Engine::Object>> m_Pages;
    std::vector<Engine::Ref<Engine::Button>> m_Tabs; ///< the one of the page that is shown is disabled
    Engine::Ref<Engine::Object> m_Shade;             ///< lies over the page while something is open
    Engine::Ref<Engine::Object> m_Open;
    int m_FirstPage = 0;
};

/// Draws how an ease runs, and a ball that follows it.
class EaseGraph : public Engine::Graphic {
public:
    static void Describe(Engine::TypeBuilder<EaseGraph>& type);

    void SetEase(Engine::Ease ease) { m_Ease = ease; }

    void Draw(const Engine::UIPainter& painter) override;
    void Enabled() override;

private:
    Engine::Ease m_Ease = Engine::Ease::Linear;
    std::shared_ptr<Engine::Sprite> m_Ball;
    float m_Time = 0; ///< from 0 to 1
};

/// Fills its object with copies of a template: one for each ease, or for each picture in some folders.
class Wall : public Engine::Component {
public:
    static void Describe(Engine::TypeBuilder<Wall>& type);

    void Created() override;

private:
    void AddEases() const;
    void AddPictures(const std::string& folder) const;

    std::string m_Template;
    bool m_ShowsEases = false;
    std::vector<std::string> m_Folders;
};

}
