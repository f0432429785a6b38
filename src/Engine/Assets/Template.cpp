/*
 * Loads templates by name and keeps them until ForgetAll. Find answers from the table or reads the
 * file and passes its text to Read. There a TemplateReader builds the original, which goes to the
 * scene for templates, and the copier is filled with the fields that were set.
 */
#include "Engine/Assets/Template.h"
#include "Engine/Assets/TemplateReader.h"
#include "Engine/Core/Log.h"
#include "Engine/Device/Folders.h"
#include "Engine/Scene/Scene.h"
#include <algorithm>
#include <map>
#include <optional>

namespace Engine {

namespace {

// std::less<> lets Find look up a string_view without making a string of it.
std::map<std::string, std::unique_ptr<Template>, std::less<>>& Loaded() {
    static std::map<std::string, std::unique_ptr<Template>, std::less<>> templates;
    return templates;
}

}

const Template* Template::Find(std::string_view name) {
    auto& loaded = Loaded();
    if (const auto found = loaded.find(name); found != loaded.end()) return found->second.get();

    const std::string file = "templates/" + std::string(name) + ".json";
    // The empty place stops a template that builds on itself, and a second complaint about a missing one.
    loaded.emplace(name, nullptr);
    const std::optional<std::string> text = ReadFile(Folders::Content() / file);
    if (!text) {
        LogError("There is no template " + std::string(name));
        return nullptr;
    }
    auto read = Read(std::string(name), *text);
    for (const std::string& problem : read->Problems())
        LogError("content/" + file + ":" + problem);
    // Read may have called Find for other templates meanwhile and so added to the table. A
    // template with problems is kept all the same.
    return (loaded.find(name)->second = std::move(read)).get();
}

std::unique_ptr<Template> Template::Read(std::string name, std::string_view text) {
    TemplateReader reader(name, text);
    std::unique_ptr<Template> result(new Template);
    result->m_Name = std::move(name);
    result->m_Problems = reader.Problems();
    result->m_Original = reader.Root();
    Scene::OfTemplates().Take(*result->m_Original);

    Copier& copier = result->m_Copier;
    // Taken from the reader, because the original's own root is kept inactive.
    copier.m_IsActive = reader.IsActive();
    copier.AddNode(*result->m_Original, 0);
    for (Copier::Part& part : copier.m_Parts) {
        const auto set = reader.Fields().find(part.original);
        // No field was set here, so copies of this component get the defaults of a new one.
        if (set == reader.Fields().end()) continue;
        std::vector<const FieldInfo*> fields = set->second;
        // A field set by the base template and again in this text is listed twice. Sorting brings
        // the two together, as unique drops only neighbours.
        std::sort(fields.begin(), fields.end());
        fields.erase(std::unique(fields.begin(), fields.end()), fields.end());
        for (const FieldInfo* field : fields)
            copier.AddField(part, *field);
    }
    return result;
}

Template::~Template() {
    m_Original->DestroyImmediately();
}

// Pointers that Find gave out are dead after this. Names without a file are forgotten too, so they
// are looked for again.
void Template::ForgetAll() {
    Loaded().clear();
}

}
