#pragma once
#include "Engine/Core/JsonReader.h"
#include "Engine/Core/Types.h"
#include "Engine/Scene/Object.h"
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

namespace Engine {

/// Builds the hierarchy that a template or scene file describes, asleep.
///
/// A file is read in two goes: first the objects with their components, then the components' fields, when
/// everything that they may refer to exists.
class TemplateReader final : public JsonReader::References {
public:
    /// `name` is the root's name where the text gives none.
    TemplateReader(const std::string& name, std::string_view text);

    Object* Root() const { return m_Root; }
    bool IsActive() const { return m_IsActive; } ///< the root's own flag; the root itself sleeps
    const std::vector<std::string>& Problems() const { return m_Json.Problems(); }
    /// The fields that the text, or what it builds on, sets in each component.
    using SetFields = std::unordered_map<const Component*, std::vector<const FieldInfo*>>;
    const SetFields& Fields() const { return m_Fields; }

    Tracked* Resolve(
        JsonReader& json, const std::string& text, bool (*fits)(Tracked&), std::string_view wanted) override;

private:
    struct Waiting {
        Component* component;
        JsonReader::Place fields;
    };

    /// Copies what another template holds, with the notes of the fields that it sets.
    Object* Build(const std::string& base, Object* parent);
    void ReadObject(Object* object);
    void ReadMember(Object& object, std::string_view member);
    void ReadComponent(Object& object, std::string_view className);
    void ReadChildren(Object& object);
    /// `inherited` are the children that came with the template which the parent builds on, and were not yet
    /// spoken of.
    void ReadChild(Object& parent, std::vector<Object*>& inherited);
    void ReportNoChild(const std::string& name, const std::vector<Object*>& inherited);
    Object* Find(const std::string& path) const;

    JsonReader m_Json;
    Object* m_Root = nullptr;
    bool m_IsActive = true;
    Object* m_Current = nullptr; ///< whose fields are being read
    std::vector<Waiting> m_Waiting;
    std::unordered_set<const Object*> m_Plain; ///< made here, from no template
    SetFields m_Fields;
};

}
