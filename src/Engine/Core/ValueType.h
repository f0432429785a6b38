#pragma once
#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

namespace Engine {

class EnumInfo;
class JsonReader;
class JsonWriter;
class Tracked;
class TypeInfo;

/// Where references lead after a copy: from what was copied to its copy.
class ReferenceMap {
public:
    virtual ~ReferenceMap() = default;
    /// The copy of this one, or the same one where it was not copied along.
    virtual Tracked* Map(Tracked* original) const = 0;
};

/// How values of one C++ type are written, read and copied. One object a type serves templates, saved games,
/// messages and content tables alike.
class ValueType {
public:
    enum class Kind { Bool, Integer, Decimal, Text, Enum, Object, Pointer, Reference, List, Map, Special };

    explicit ValueType(Kind kind) : m_Kind(kind) {}
    virtual ~ValueType() = default;

    Kind GetKind() const { return m_Kind; }
    /// For people: "whole number", "list of text", "VRN2.Data.Import.Job".
    virtual std::string Name() const = 0;

    virtual void Write(JsonWriter& json, const void* value) const = 0;
    /// Leaves the value as it was where the text does not fit.
    virtual void Read(JsonReader& json, void* value) const = 0;
    virtual void Copy(const void* from, void* to, const ReferenceMap* references) const = 0;

    /// Holds nothing: no object, no text. Profiles that leave such members out ask this.
    virtual bool IsNone(const void*) const { return false; }
    /// Holds references, also deep inside.
    virtual bool HasReferences() const { return false; }

    virtual const TypeInfo* Class() const { return nullptr; }       ///< of an object, pointer or reference
    virtual const EnumInfo* Enumeration() const { return nullptr; } ///< of an enumeration
    virtual const ValueType* Element() const { return nullptr; }    ///< of a list or map

    // Of a list: how many elements there are, and one of them.
    virtual std::size_t Count(const void*) const { return 0; }
    virtual const void* At(const void*, std::size_t) const { return nullptr; }

private:
    Kind m_Kind;
};

/// Specialise it with a member `Type`, derived from ValueType and default-constructible, for a type that has
/// a form of its own; beside the type itself, so that everybody sees it.
template <class T>
struct CustomValue;

/// The one object that describes T. Include "Engine/Core/Values.h" to use it.
template <class T>
const ValueType& ValueTypeOf();

}
