#pragma once
#include "Engine/UI/UIRect.h"
#include "Varnley2/UI/Hanging/PhysicsRoot.h"
#include "Varnley2/UI/Hanging/Wave.h"

namespace Engine {
class Body2D;
}

namespace VRN2 {

/// A panel that hangs on ropes: it swings in the wind and gives way to taps. The panel and the pictures of
/// its ropes are children of this object. Until a MenuPhysicsRoot has built its copy, it rests.
class HangingBox : public Engine::Component {
public:
    static void Describe(Engine::TypeBuilder<HangingBox>& type);

    /// Places are units of the screen in this object's space.
    struct Rope {
        std::string name = "Rope";
        Engine::Vector2 position{0, 0}; ///< its upper end
        Engine::Vector2 boxAnchor{
            0, 0}; ///< where it is tied to the panel: 0, 0 is the lower left corner, 1, 1 the upper right
        Engine::Vector2 anchorOffset{0, 0};    ///< from there
        float length = 0;                      ///< 0 in a file: all is taken from where the picture stands
        Engine::Ref<Engine::UIRect> transform; ///< its picture; a rope without one doesn't count

        static void Describe(Engine::TypeBuilder<Rope>& type);
    };

    struct PhysicsSettings {
        float physicsScale = VRN2::PhysicsRoot::DefaultScale;
        float gravityScale = 1;
        float mass = 1;
        float linearDrag = 2.5f;
        float angularDrag = 0.5f;
        Engine::Vector4 boxColliderOffset{
            0, 0, 0, 0}; ///< left, right, top, bottom: by so much the body is smaller

        static void Describe(Engine::TypeBuilder<PhysicsSettings>& type);
    };

    Engine::UIRect* Box() const { return m_Box.Get(); }
    MenuPhysicsRoot* GetMenuPhysicsRoot() const { return m_MenuPhysicsRoot.Get(); }
    void SetMenuPhysicsRoot(MenuPhysicsRoot* root) { m_MenuPhysicsRoot = root; }
    std::vector<Rope>& Ropes() { return m_Ropes; }
    PhysicsSettings& Settings() { return m_PhysicsSettings; }
    VRN2::PhysicsRoot* GetPhysicsRoot() const { return m_PhysicsRoot.Get(); }
    Engine::Object* PhysicsBox() const; ///< the panel's copy, which carries the body
    bool ClickInteractable() const { return m_ClickInteractable; }
    void SetClickInteractable(bool interactable) { m_ClickInteractable = interactable; }

    void RebuildPhysicsModel(VRN2::PhysicsRoot& root);
    void SetCollisionsEnabled(bool enable);

    /// Takes places and lengths of the ropes from where their pictures are now.
    void Configure();
    /// The panel is the child named "Box" where none is set.
    void ResolveReferences();

    Engine::Vector2 GetBoxAnchorPosition(const Engine::Vector2& anchor) const;
    Engine::Vector2 PositionToBoxAnchor(const Engine::Vector2& point) const;
    Engine::Vector2 GetLocalRopeAnchorPosition(const Rope& rope) const;
    Engine::Vector2 GetLocalRopeOffset(const Rope& rope, const Engine::Vector2& position) const;

    /// Takes over where another copy of the panel is, found below `model` by its name.
    void ReadFromPhysicsModel(const Engine::Object& model);

    void Started() override { m_Time = 0; }
    void FixedStep(float dt) override;
    void Update(float dt) override;

private:
    Engine::Object& CopyOf(Engine::Object& object, Engine::Object& parent);
    void HangOn(Engine::Object& box, Engine::Object& holder);
    void ApplyTap();
    void ReadPhysicsModel();
    void LayOutRopes();

    Engine::Ref<MenuPhysicsRoot> m_MenuPhysicsRoot;
    Engine::Ref<Engine::UIRect> m_Box;
    std::vector<Rope> m_Ropes;
    bool m_CollisionsEnabled = true;
    PhysicsSettings m_PhysicsSettings;
    Engine::Ref<VRN2::PhysicsRoot> m_PhysicsRoot; ///< it belongs to a menu around this object
    bool m_ClickInteractable = true;
    bool m_OnClickUpInteraction = false;
    float m_ClickAppliedForce = 50;
    float m_ClickInfluenceRadius = 250;
    float m_WindForce = 0.1f;
    std::vector<WaveIteration> m_Iterations{{.phase = 0.15f, .radius = 1, .period = 3.5f}};
    float m_Time = 0;
};

}
