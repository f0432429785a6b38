/*
 * Keeps the table that maps a C++ type to its loader, and fills in the two built-in ones, for
 * texts and templates. Both only wrap the bytes in a string while decoding and do the rest in the
 * make step.
 */
#include "Engine/Assets/AssetLoaders.h"
#include "Engine/Assets/Template.h"
#include "Engine/Core/Log.h"
#include <algorithm>
#include <map>

namespace Engine::AssetLoaders {

namespace {

std::shared_ptr<void> Keep(const std::string&, std::string bytes) {
    return std::make_shared<std::string>(std::move(bytes));
}

std::shared_ptr<void> MakeText(const std::string&, std::shared_ptr<void> text) {
    return text;
}

std::shared_ptr<void> MakeTemplate(const std::string& name, std::shared_ptr<void> text) {
    const std::size_t folder = name.rfind('/');
    if (folder == std::string::npos || !name.substr(0, folder + 1).ends_with("templates/")) return nullptr;
    // "ui/templates/card.json" gives "card".
    const std::string stem = name.substr(folder + 1, name.rfind('.') - folder - 1);
    std::shared_ptr<Template> made = Template::Read(stem, *std::static_pointer_cast<std::string>(text));
    for (const std::string& problem : made->Problems())
        LogError(name + ":" + problem);
    return made;
}

// Built at the first call, so a loader can be added even while other statics are still being set
// up.
std::map<std::type_index, Loader>& All() {
    static std::map<std::type_index, Loader> loaders{
        {typeid(std::string), {{}, Keep, MakeText}}, {typeid(Template), {{".json"}, Keep, MakeTemplate}}};
    return loaders;
}

}

bool Loader::Takes(std::string_view name) const {
    return endings.empty() || std::any_of(endings.begin(), endings.end(), [name](const std::string& ending) {
        return name.ends_with(ending);
    });
}

void Add(std::type_index type, Loader loader) {
    // A later loader for the same type replaces the earlier one in place, so pointers from Find
    // stay valid.
    All().insert_or_assign(type, std::move(loader));
}

const Loader* Find(std::type_index type) {
    const auto found = All().find(type);
    return found == All().end() ? nullptr : &found->second;
}

}
