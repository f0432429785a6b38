/*
 * Finds the map for a controller by its name, and within that map the prompt name for a button.
 * Both steps work alike: Lookup asks a cache and calls Find, a linear search, only for a name it
 * hasn't met. The caches hold pointers into InputIndicatorMaps and Entries, so these vectors must
 * stay unchanged once lookups have begun.
 */
#include "Rules/Data/Import/InputIndicatorMapping.h"
#include "Engine/Core/Text.h"
#include <algorithm>
#include <regex>

namespace VRN2 {

using Engine::Text::EqualsIgnoringCase;

void InputIndicatorMap::Entry::Describe(Engine::TypeBuilder<Entry>& type) {
    type.Name("VRN2.Data.Import.InputIndicatorMapEntry")
        .WrittenField("Name", &Entry::Name)
        .WrittenField("Aliases", &Entry::Aliases);
}

void InputIndicatorMap::Describe(Engine::TypeBuilder<InputIndicatorMap>& type) {
    type.Name("VRN2.Data.Import.InputIndicatorMapping+InputIndicatorMap");
    type.WrittenField("Name", &InputIndicatorMap::Name).WrittenField("Matches", &InputIndicatorMap::Matches);
    type.WrittenField("Entries", &InputIndicatorMap::Entries);
}

void InputIndicatorMapping::Describe(Engine::TypeBuilder<InputIndicatorMapping>& type) {
    type.Namespace("VRN2.Data.Import").Base<ImportableDataAsset>();
    type.WrittenField("InputIndicatorMaps", &InputIndicatorMapping::InputIndicatorMaps);
}

const std::string* InputIndicatorMap::Lookup(const std::string& name) const {
    // A miss is kept too, as a null pointer, so an unknown name costs one search. The cache tells
    // upper from lower case although Find doesn't: "A" and "a" fill two slots with the same
    // result. Being mutable, it is written by a const call.
    const auto [cached, isNew] = m_LookupCache.try_emplace(name, nullptr);
    if (isNew) cached->second = Find(name);
    return cached->second;
}

const std::string* InputIndicatorMap::Find(std::string_view name) const {
    for (const Entry& entry : Entries) {
        const auto isName = [&](const std::string& candidate) { return EqualsIgnoringCase(candidate, name); };
        if (isName(entry.Name) || std::any_of(entry.Aliases.begin(), entry.Aliases.end(), isName))
            return &entry.Name;
    }
    return nullptr;
}

const InputIndicatorMap* InputIndicatorMapping::Lookup(const std::string& controllerName) const {
    const auto [cached, isNew] = m_LookupCache.try_emplace(controllerName, nullptr);
    if (isNew) cached->second = Find(controllerName);
    return cached->second;
}

const InputIndicatorMap* InputIndicatorMapping::Find(std::string_view controllerName) const {
    const auto matches = [name = std::string(controllerName)](const std::string& pattern) {
        return std::regex_search(name, std::regex(pattern, std::regex::ECMAScript | std::regex::icase));
    };
    // Order decides: an earlier map whose pattern fits beats a later one with the exact name.
    // Patterns may match anywhere in the name, so "pad" fits "GamePad 2".
    for (const InputIndicatorMap& map : InputIndicatorMaps) {
        if (EqualsIgnoringCase(map.Name, controllerName) ||
            std::any_of(map.Matches.begin(), map.Matches.end(), matches))
            return &map;
    }
    return nullptr;
}

}
