#pragma once
#include "Engine/Core/Math.h"
#include "Engine/Core/Ref.h"
#include "Engine/Scene/Component.h"
#include <concepts>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

class TypeInfo;

/// A named thing in a scene: a place in the hierarchy, a placement in space, and components in order.
///
/// Objects belong to their scene or parent; everybody else holds a Ref. Destroying one takes effect at once
/// for references, searches, child lists and counts; a pointer already in hand stays usable until the end of
/// the frame, when the Destroyed hooks run and the memory goes.
class Object final : public Tracked {
public:
    /// Makes an empty object in the active scene, or below a parent.
    static Object* Create(std::string name, Object* parent = nullptr);

    void Destroy();            ///< at the end of the frame, gone for everybody else now
    void DestroyImmediately(); ///< its last hooks now; outside a frame the memory, too

    const std::string& Name() const { return m_Name; }
    void SetName(std::string name) { m_Name = std::move(name); }

    bool IsActive() const { return m_Active; } ///< its own flag
    bool IsActiveInHierarchy() const { return m_ActiveInHierarchy; }
    void SetActive(bool active);

    int Layer() const { return m_Layer; }
    void SetLayer(int layer, bool withChildren = false);

    Scene* GetScene() const { return m_Scene; }
    /// Moves an object without parent to a scene that lives as long as the program.
    void SurviveSceneLoads();

    // Hierarchy. The order of children is their order of drawing.
    Object* Parent() const { return m_Parent; }
    void SetParent(Object* parent, bool keepWorldPlacement = true);
    std::size_t ChildCount() const;
    Object* Child(std::size_t index) const;
    std::vector<Object*> Children() const; ///< a copy, safe to destroy and reorder while walking
    std::size_t SiblingIndex() const;
    void SetSiblingIndex(std::size_t index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling();
    bool IsChildOf(const Object* other) const; ///< also true for the object itself
    void DestroyChildren();
    /// Raised whenever any object changes its parent or its place among its siblings, or is destroyed.
    static std::uint32_t OrderVersion() { return s_OrderVersion; }

    /// A child by name or by a path such as "Body/Wheel"; inactive ones too.
    Object* Find(std::string_view path) const;
    /// The first object of that name anywhere below.
    Object* FindDeep(std::string_view name) const;
    /// An object that is active in the hierarchy, by its path from a root of any loaded scene.
    static Object* FindActive(std::string_view absolutePath);
    std::string Path() const;

    // Placement.
    const Vector3& LocalPosition() const { return m_LocalPosition; }
    const Quaternion& LocalRotation() const { return m_LocalRotation; }
    const Vector3& LocalScale() const { return m_LocalScale; }
    Vector3 LocalEuler() const { return ToEuler(m_LocalRotation); }
    void SetLocalPosition(const Vector3& position);
    void SetLocalRotation(const Quaternion& rotation);
    void SetLocalEuler(const Vector3& degrees) { SetLocalRotation(FromEuler(degrees)); }
    void SetLocalScale(const Vector3& scale);
    Vector3 Position() const;
    Quaternion Rotation() const;
    Vector3 Euler() const { return ToEuler(Rotation()); }
    Vector3 WorldScale() const;
    void SetPosition(const Vector3& position);
    void SetRotation(const Quaternion& rotation);
    void SetEuler(const Vector3& degrees) { SetRotation(FromEuler(degrees)); }
    Vector3 Right() const;
    Vector3 Up() const;
    Vector3 Forward() const;
    Vector3 ToWorldPoint(const Vector3& local) const;
    Vector3 ToLocalPoint(const Vector3& world) const;
    Vector3 ToWorldDirection(const Vector3& local) const; ///< turned only
    Vector3 ToLocalDirection(const Vector3& world) const;
    void LookAt(const Vector3& point, const Vector3& up = {0, 1, 0});
    const Matrix4& WorldMatrix() const;
    /// Raised whenever the world placement may have changed; drawing keeps what it made of an older one.
    std::uint32_t PlacementVersion() const;

    // Components, by class, base class or interface.
    template <std::derived_from<Component> T>
    T* Add();
    Component* Add(const TypeInfo& type);
    template <class T>
    T* Get() const;
    template <class T>
    std::vector<T*> GetAll() const;
    template <class T>
    T* GetInParents() const; ///< on itself, else on the nearest parent
    template <class T>
    T* GetInChildren(bool includeInactive = false) const; ///< on itself or below, parents first
    template <class T>
    std::vector<T*> GetAllInChildren(bool includeInactive = false) const;
    std::span<const std::unique_ptr<Component>> Components() const { return m_Components; }

private:
    friend class Life;
    friend class Scene;

    Object(std::string name);
    ~Object() override;

    void Adopt(std::unique_ptr<Component> component, std::uint8_t hooks, int updateOrder);
    void SetScene(Scene& scene);
    static Object* FindIn(const std::vector<Object*>& objects, std::string_view path, bool onlyActive);
    std::vector<Object*>& Siblings() const;
    void Moved();
    void Place(const Matrix4& world, const Quaternion& rotation);

    inline static std::uint32_t s_OrderVersion = 0;

    std::string m_Name;
    Scene* m_Scene = nullptr;
    Object* m_Parent = nullptr;
    std::vector<Object*> m_Children;
    std::vector<std::unique_ptr<Component>> m_Components;
    Vector3 m_LocalPosition{0, 0, 0};
    Quaternion m_LocalRotation{1, 0, 0, 0};
    Vector3 m_LocalScale{1, 1, 1};
    mutable Matrix4 m_World{1};
    mutable bool m_WorldKnown = false;
    mutable std::uint32_t m_PlacementVersion = 0;
    std::uint8_t m_Layer = 0;
    bool m_Active = true;
    bool m_ActiveInHierarchy = true;
};

/// All live components of a class or interface in the loaded scenes, in a stable order: by scene, then
/// parents first.
template <class T>
std::vector<T*> FindAll(bool includeInactive = false);
template <class T>
T* FindFirst(bool includeInactive = false);

}

#include "Engine/Scene/Object.inl"
