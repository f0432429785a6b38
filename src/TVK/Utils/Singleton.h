#pragma once
#include "Engine/Core/Ref.h"
#include "Engine/Scene/Frame.h"
#include "Engine/Scene/Object.h"
#include "TVK/Debugging/M.h"

namespace TVK {

/// The base of components of which there is exactly one. It makes itself when it is first asked for, and
/// outlives scenes. Once destroyed, as at the program's end, it never comes back: whoever may run that late
/// asks whether there is one. (Frame::Reset begins anew.)
template <class T>
class Singleton : public Engine::Component {
public:
    static T* Instance() {
        const int now = Engine::Frame::ResetCount();
        if (s_GoneIn == now || (s_FoundIn == now && !s_Instance)) {
            M::LogWarning("Singleton",
                "Instance '" + Engine::TypeOf<T>().FullName() +
                    "' already destroyed on application quit. Won't create again - returning null.");
            return nullptr;
        }
        if (!s_Instance) s_Instance = FindOrMake();
        s_FoundIn = now;
        return s_Instance.Get();
    }

    /// Whoever overrides it calls this one, too.
    void Destroyed() override { s_GoneIn = Engine::Frame::ResetCount(); }

private:
    static T* FindOrMake() {
        const std::vector<T*> found = Engine::FindAll<T>();
        if (found.size() > 1) {
            M::LogError("Singleton",
                "Something went really wrong  - there should never be more than 1 singleton! Reopening the "
                "scene might fix it.");
        }
        if (!found.empty()) return found.front();

        const std::string& type = Engine::TypeOf<T>().FullName();
        Engine::Object* const object = Engine::Object::Create("(singleton) " + type);
        object->SurviveSceneLoads();
        M::Log("Singleton",
            "An instance of " + type + " is needed in the scene, so '" + object->Name() + "' was created.");
        return object->Add<T>();
    }

    static inline Engine::Ref<T> s_Instance;
    static inline int s_FoundIn = -1; ///< the run in which it was found or made
    static inline int s_GoneIn = -1;  ///< the run in which it was destroyed
};

}
