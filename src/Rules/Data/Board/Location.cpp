/*
 * Gives Location its text form and its own JSON format. Write puts out the section twice, as
 * section and as sectionIndex, and Read takes only the first of them and the tile, so the two must
 * keep agreeing on these names.
 */
#include "Rules/Data/Board/Location.h"
#include "Engine/Core/JsonReader.h"
#include "Engine/Core/JsonWriter.h"
#include "Engine/Core/Text.h"

std::string VRN2::Location::ToString() const {
    return Engine::EnumName(section) + "[" + std::to_string(tile) + "]";
}

namespace Engine {

using VRN2::Location;

void CustomValue<Location>::Type::Write(JsonWriter& json, const void* value) const {
    const auto& location = *static_cast<const Location*>(value);
    json.BeginObject();
    // The type name comes first in the object and only in profiles that ask for type names; Read
    // skips it like any unknown member.
    if (json.Profile().typeNames != JsonProfile::TypeNames::None) {
        json.Name("$type");
        json.Text("VRN2.Data.Board.Location, Varnley2");
    }
    json.Name("section");
    json.Integer(location.sectionIndex());
    json.Name("tile");
    json.Integer(location.tile);
    json.Name("sectionIndex");
    json.Integer(location.sectionIndex());
    json.EndObject();
}

void CustomValue<Location>::Type::Read(JsonReader& json, void* value) const {
    // On null or anything but an object the location keeps the value it had. The same holds for a
    // member that the object lacks.
    if (json.ReadNull() || !json.EnterObject()) return;
    auto& location = *static_cast<Location*>(value);
    std::string_view name;
    while (json.NextMember(name)) {
        if (Text::EqualsIgnoringCase(name, "section")) {
            ValueTypeOf<VRN2::ESection>().Read(json, &location.section);
        } else if (Text::EqualsIgnoringCase(name, "tile")) {
            ValueTypeOf<std::int32_t>().Read(json, &location.tile);
        } else {
            // Covers $type and sectionIndex; the value has to be consumed before the next name can
            // be read.
            json.Skip();
        }
    }
}

// A location holds no pointers, so plain assignment is a full copy and the reference map is not
// needed.
void CustomValue<Location>::Type::Copy(const void* from, void* to, const ReferenceMap*) const {
    *static_cast<Location*>(to) = *static_cast<const Location*>(from);
}

}
