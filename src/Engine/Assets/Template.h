#pragma once
#include "Engine/Scene/Object.h"
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace Engine {

class FieldInfo;
class JsonReader;

/// Copies a hierarchy as often as wanted. What there is to copy is worked out once, when the copier is made:
/// afterwards a copy is a walk over flat lists.
class Copier {
public:
    /// Copies every described field of the original's components.
    explicit Copier(const Object& original);

    /// A copy below the parent, its name ending in "(Clone)". Its creation hooks have run when it returns.
    Object* Copy(Object* parent = nullptr) const;

private:
    friend class Template;
    friend class TemplateReader;
    struct Field {
        const FieldInfo* info;
        const void* value;
    };
    struct Part { ///< a component
        const TypeInfo* type;
        const Component* original;
        void* start;        ///< of the original, as its own class sees it
        std::size_t fields; ///< how many of m_Fields are its own
        bool enabled;
    };
    struct Node { ///< an object; parents stand before their children
        const Object* original;
        std::size_t parent;
        std::size_t parts;
    };

    struct Place { ///< in m_Nodes or m_Parts
        std::size_t index;
        bool isObject;
    };
    class ToCopies;

    Copier() = default;
    void AddNode(const Object& original, std::size_t parent);
    void AddField(Part& part, const FieldInfo& field);
    /// The copy before its hooks ran, and its components in the order of m_Parts.
    Object* CopyAsleep(Object* parent, std::vector<Component*>& components) const;

    std::vector<Node> m_Nodes;
    std::vector<Part> m_Parts;
    std::vector<Field> m_Fields;
    std::unordered_map<const Tracked*, Place> m_Places; ///< of everything that is copied
    bool m_HasReferences = false;
    bool m_IsActive = true; ///< whether copies wake at once
};

/// A copy of any object with everything below it.
Object* Copy(const Object& original, Object* parent = nullptr);

/// A hierarchy read from a file in content/, ready to be copied. Templates are found by the name of their
/// file, which is the class of their main component where they have one.
class Template {
public:
    /// None, with an error in the log, where there is no such file. A file with mistakes is reported with
    /// their places; the rest of it loads.
    static const Template* Find(std::string_view name);

    /// The template of a class, copied, as that component.
    template <class T>
    static T* Create(Object* parent = nullptr) {
        const Template* found = Find(Detail::SimpleName(Detail::CompilerName<T>()));
        Object* copy = found ? found->Copy(parent) : nullptr;
        return copy ? copy->Get<T>() : nullptr;
    }

    /// Reads one from a text; `name` stands in its messages.
    static std::unique_ptr<Template> Read(std::string name, std::string_view text);

    /// Forgets what was read, so that the next use reads the files anew.
    static void ForgetAll();

    ~Template();

    const std::string& Name() const { return m_Name; }
    Object* Copy(Object* parent = nullptr) const { return m_Copier.Copy(parent); }
    /// What is copied: an object that no scene shows and whose hooks never run.
    const Object& Original() const { return *m_Original; }
    /// What was wrong in the file, each with its place.
    const std::vector<std::string>& Problems() const { return m_Problems; }

private:
    friend class TemplateReader;
    Template() = default;

    std::string m_Name;
    Object* m_Original = nullptr;
    Copier m_Copier;
    std::vector<std::string> m_Problems;
};

}
