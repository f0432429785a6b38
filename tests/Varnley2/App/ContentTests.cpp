/*
 * Loads the hand-written content by kind and checks that nothing is complained about, then builds
 * the first template of each component type that can be made. Some loaders report problems in
 * their result and others only in the log, so the first test looks at both.
 */
#include "Engine/Animation/Clip.h"
#include "Engine/Assets/FirstTemplate.h"
#include "Engine/Assets/Template.h"
#include "Engine/Device/Folders.h"
#include "Engine/Locale/Language.h"
#include "Engine/Render/Content.h"
#include "LogCapture.h"
#include "Varnley2/App/Program.h"
#include <gmock/gmock.h>

using namespace Engine;

// The builder checks tables and boards while it packs them; this is for all else that people write.
TEST(Content, EveryFileLoadsWithoutAComplaint) {
    // Templates name components by type, so the types must be known before the first one is read.
    VRN2::RegisterTypes();
    const LogCapture log;
    const auto forEach = [](const char* kind, const auto& load) {
        const auto folder = Folders::Content() / kind;
        const auto files = ListFiles(folder, ".json");
        // An empty list would make the loop pass without testing anything, for instance after a
        // folder was renamed.
        EXPECT_FALSE(files.empty()) << kind;
        for (const auto& file : files)
            load(file.lexically_relative(folder).replace_extension().generic_string());
    };
    forEach("templates", [](const std::string& name) { Template::Find(name); });
    forEach("scenes", [](const std::string& name) {
        // A file that can't be read becomes an empty text and is judged like any other.
        const std::string text = ReadFile(Folders::Content() / "scenes" / (name + ".json")).value_or("");
        EXPECT_THAT(Template::Read(name, text)->Problems(), testing::IsEmpty()) << name;
    });
    forEach("animations", [](const std::string& name) { Clip::Find(name); });
    forEach("materials", [](const std::string& name) { Content::LoadMaterial(name); });
    for (const LanguageInfo& language : Language::All())
        Language::Find("", {}, language.code);
    // The results of Find and LoadMaterial are dropped above; their complaints show up here.
    EXPECT_THAT(log.lines, testing::IsEmpty());
}

TEST(Content, EveryComponentHasAFirstTemplate) {
    VRN2::RegisterTypes();
    for (const TypeInfo* type : Types::DerivedFrom(TypeOf<Component>())) {
        // No object can be made of an abstract type, so it has no template to check.
        if (type->IsAbstract()) continue;
        const auto made = Template::Read("First", FirstTemplate(*type));
        EXPECT_THAT(made->Problems(), testing::IsEmpty()) << FirstTemplate(*type);
    }
}
