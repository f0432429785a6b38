#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace Engine {

/// How values are written. Reading takes every form, whatever the profile.
struct JsonProfile {
    enum class TypeNames { None, Objects, ObjectsAndLists };

    TypeNames typeNames = TypeNames::None;
    bool enumerationNames = false; ///< names, also as keys, instead of numbers
    bool omitNone = false;         ///< leaves members out that hold nothing
    bool indented = false;

    bool operator==(const JsonProfile&) const = default;
};

/// Game actions to other players.
inline constexpr JsonProfile ActionJson{.typeNames = JsonProfile::TypeNames::Objects, .indented = true};
inline constexpr JsonProfile SavedGameJson{.typeNames = JsonProfile::TypeNames::Objects};
inline constexpr JsonProfile RewardTableJson{
    .typeNames = JsonProfile::TypeNames::ObjectsAndLists, .indented = true};
inline constexpr JsonProfile SettingsJson{};
inline constexpr JsonProfile HubCallJson{.enumerationNames = true, .omitNone = true};
inline constexpr JsonProfile HubChatJson{};
inline constexpr JsonProfile HubStatusJson{.enumerationNames = true, .indented = true};

/// Writes JSON value by value.
class JsonWriter {
public:
    /// Uses the memory of a text that is no longer needed, where one is given.
    explicit JsonWriter(const JsonProfile& profile, std::string memory = {})
        : m_Profile(profile), m_Text(std::move(memory)) {
        m_Text.clear();
    }

    const JsonProfile& Profile() const { return m_Profile; }

    void BeginObject() { Begin('{'); }
    void EndObject() { End('}'); }
    void BeginList() { Begin('['); }
    void EndList() { End(']'); }
    void Name(std::string_view name);

    void Bool(bool value);
    void Integer(std::int64_t value);
    void Unsigned(std::uint64_t value);
    void Decimal(double value);
    void Decimal(float value);
    void Text(std::string_view value);
    void Null();
    /// A value whose text was made before.
    void Raw(std::string_view json);

    std::string Take() { return std::move(m_Text); }

private:
    void Begin(char bracket);
    void End(char bracket);
    void Next(); ///< comma and line break before a value or a name
    void NewLine();
    void Quoted(std::string_view text);

    JsonProfile m_Profile;
    std::string m_Text;
    int m_Depth = 0;
    bool m_First = true;
    bool m_AfterName = false;
};

}
