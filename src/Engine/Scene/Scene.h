#pragma once
#include "Engine/Core/Routine.h"
#include "Engine/Scene/Object.h"
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

class World2D;

/// A set of objects that are loaded and unloaded together.
class Scene {
public:
    const std::string& Name() const { return m_Name; }
    std::vector<Object*> Roots() const;

    /// Loads a scene's data beside those that are there. None where no scene of that name exists.
    static std::shared_ptr<Operation> Load(std::string_view name);
    /// Destroys a scene with all its objects. None where it is not loaded.
    static std::shared_ptr<Operation> Unload(std::string_view name);
    static Scene* Create(std::string name); ///< an empty one
    static Scene* Find(std::string_view name);
    static const std::vector<std::unique_ptr<Scene>>& All(); ///< in the order of loading

    /// Holds what templates copy. It stands in no list and no search, and nothing in it ever wakes.
    static Scene& OfTemplates();

    /// The scene that new objects without parent belong to. There is always one.
    static Scene& Active();
    void MakeActive();

    /// Takes an object without parent, and all below it, from the scene where it is.
    void Take(Object& root);

    /// Calls the function with every scene in which things happen: those that are loaded, then the one of the
    /// objects that survive them.
    static void ForEach(const std::function<void(const Scene&)>& call);

    /// Destroys all objects of all scenes, and the scenes.
    static void CloseAll();

    /// The flat world of its bodies; none until something asks for it.
    std::shared_ptr<World2D> physics;

private:
    friend class Life;
    friend class Object;

    static Scene& OfSurvivors();
    void Unpack(Object& container);

    std::string m_Name;
    std::vector<Object*> m_Roots;
    bool m_IsAwake = true;
};

}
