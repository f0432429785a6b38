#pragma once
#include "TVK/DataStore/Metadata.h"
#include <string_view>
#include <unordered_map>

namespace VRN2 {

/// How the prompts for one kind of controller name its buttons.
class InputIndicatorMap {
public:
    struct Entry {
        std::string Name;
        std::vector<std::string> Aliases;

        static void Describe(Engine::TypeBuilder<Entry>& type);
    };

    std::string Name;
    std::vector<std::string> Matches; ///< regular expressions for the names of such controllers
    std::vector<Entry> Entries;

    static void Describe(Engine::TypeBuilder<InputIndicatorMap>& type);

    const std::string& GetIdentifier() const { return Name; }
    const std::string& GetFallbackIdentifier() const { return Matches.empty() ? Name : Matches.front(); }
    /// The prompt's name for a button or an action; none where nothing answers to that name.
    const std::string* Lookup(const std::string& name) const;

private:
    const std::string* Find(std::string_view name) const;

    mutable std::unordered_map<std::string, const std::string*> m_LookupCache;
};

/// Finds the prompts for a controller by the name that it gives itself.
class InputIndicatorMapping : public TVK::ImportableDataAsset {
public:
    std::vector<InputIndicatorMap> InputIndicatorMaps;

    static void Describe(Engine::TypeBuilder<InputIndicatorMapping>& type);

    void Init() {}
    const InputIndicatorMap* Lookup(const std::string& controllerName) const;

private:
    const InputIndicatorMap* Find(std::string_view controllerName) const;

    mutable std::unordered_map<std::string, const InputIndicatorMap*> m_LookupCache;
};

}
