#pragma once
#include "Engine/Core/TypeName.h"
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace Engine {

/// The values of an enumeration whose names are known lie in this range. Specialise it where they don't.
template <class E>
struct EnumRange {
    static constexpr int First = -1;
    static constexpr int Last = 127;
};

/// The names and numbers of an enumeration, in the order of the numbers. They are read off the compiler, so
/// that nobody writes them twice; values without a name keep their number everywhere.
class EnumInfo {
public:
    struct Entry {
        std::string name;
        std::int64_t value;
    };

    EnumInfo(std::string_view name, std::string_view compilerValues, int first);

    const std::string& Name() const { return m_Name; }
    std::span<const Entry> Entries() const { return m_Entries; }
    std::vector<std::string> Names() const;

    /// The name, or the number as text where it has none.
    std::string NameOf(std::int64_t value) const;
    /// By name only.
    std::optional<std::int64_t> ValueOf(std::string_view name, bool ignoreCase = false) const;

private:
    std::string m_Name;
    std::vector<Entry> m_Entries;
};

namespace Detail {

template <class E, E... Values>
constexpr std::string_view EnumValuesText() {
    return __PRETTY_FUNCTION__;
}

template <class E, int... Offsets>
constexpr std::string_view EnumText(std::integer_sequence<int, Offsets...>) {
    return EnumValuesText<E, static_cast<E>(EnumRange<E>::First + Offsets)...>();
}

}

template <class E>
    requires std::is_enum_v<E>
const EnumInfo& EnumOf() {
    static const EnumInfo info(Detail::CompilerName<E>(),
        Detail::EnumText<E>(std::make_integer_sequence<int, EnumRange<E>::Last - EnumRange<E>::First + 1>()),
        EnumRange<E>::First);
    return info;
}

/// "HUMAN" for EPlayerType::HUMAN; the number as text for a value without a name.
template <class E>
    requires std::is_enum_v<E>
std::string EnumName(E value) {
    return EnumOf<E>().NameOf(static_cast<std::int64_t>(value));
}

template <class E>
    requires std::is_enum_v<E>
std::optional<E> EnumFromName(std::string_view name, bool ignoreCase = false) {
    const auto value = EnumOf<E>().ValueOf(name, ignoreCase);
    return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}

template <class E>
    requires std::is_enum_v<E>
bool HasEnumName(E value) {
    for (const auto& entry : EnumOf<E>().Entries()) {
        if (entry.value == static_cast<std::int64_t>(value)) return true;
    }
    return false;
}

}
