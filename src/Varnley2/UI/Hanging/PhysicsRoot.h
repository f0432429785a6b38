#pragma once
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Object.h"
#include <memory>
#include <vector>

namespace Engine {
class World2D;
}

namespace VRN2 {

class HangingBox;
class MenuPhysicsRoot;

/// The flat world in which a menu's boxes hang. It stands apart from the screen, in a scene of its own:
/// objects that lead to boxes have copies there, and after each step the screen takes over where these are.
class PhysicsRoot : public Engine::Tracked {
public:
    /// Which copy belongs to which object of the screen.
    class TransformRegistry {
    public:
        using Pair = std::pair<Engine::Ref<Engine::Object>, Engine::Ref<Engine::Object>>;

        void Register(Engine::Object& uiObject, Engine::Object& copy) {
            m_Pairs.emplace_back(&uiObject, &copy);
        }
        Engine::Object* OneWay(const Engine::Object& uiObject) const; ///< its copy
        Engine::Object* OrAnother(const Engine::Object& copy) const;  ///< what it is a copy of
        void Remove(const Engine::Object& object);
        const std::vector<Pair>& Pairs() const { return m_Pairs; } ///< in the order in which they came

    private:
        std::vector<Pair> m_Pairs;
    };

    static constexpr float DefaultScale = 0.00026041668f; ///< a screen of the reference width is a metre wide

    explicit PhysicsRoot(const MenuPhysicsRoot& owner);
    PhysicsRoot(Engine::Object& uiRoot, float physicsScale, bool readUITransformsEachFrame);

    /// Makes copies of whatever leads to a box, and lets the boxes hang themselves in.
    void UpdateHierarchy();
    virtual void SimulateStep(float dt);
    void Destroy();

    Engine::Object* RootTransform() const { return m_PhysicsRoot.Get(); }
    void SetRootTransform(Engine::Object* root) { m_PhysicsRoot = root; }
    TransformRegistry& Registry() { return m_Registry; }
    float PhysicsScale() const { return m_PhysicsScale; }
    void SetPhysicsScale(float scale) { m_PhysicsScale = scale; }
    bool ReadUITransformsEachFrame = false;

    /// The objects from below the root down to this one.
    static std::vector<Engine::Object*> TransformKey(const Engine::Object& root, Engine::Object& transform);

private:
    void CreateWorld();

    Engine::Ref<Engine::Object> m_UIRoot;
    Engine::Ref<Engine::Object> m_PhysicsRoot;
    TransformRegistry m_Registry;
    std::vector<Engine::Ref<HangingBox>> m_Boxes;
    std::string m_SceneName;
    std::shared_ptr<Engine::World2D> m_World;
    float m_PhysicsScale;
};

/// Gives the hanging boxes on and below its object a world to hang in. Below another one it does nothing: the
/// outer one serves all.
class MenuPhysicsRoot : public Engine::Component {
public:
    static void Describe(Engine::TypeBuilder<MenuPhysicsRoot>& type);

    /// Runs by itself when the menu starts; earlier for those who need their boxes at once.
    void Init();

    VRN2::PhysicsRoot* GetPhysicsRoot() const { return m_PhysicsRoot.get(); }
    float PhysicsScale() const { return m_PhysicsScale; }
    bool ReadUITransformsEachFrame() const { return m_ApplyUITransformsEachFrame; }

    void Started() override { Init(); }
    void FixedStep(float dt) override;
    void Destroyed() override;

private:
    float m_PhysicsScale = VRN2::PhysicsRoot::DefaultScale;
    bool m_ApplyUITransformsEachFrame = false;
    std::unique_ptr<VRN2::PhysicsRoot> m_PhysicsRoot;
};

}
