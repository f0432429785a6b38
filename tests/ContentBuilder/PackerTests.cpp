/*
 * Packs a small content folder in a temporary place and opens the resulting bundles to see what
 * went where. The fixture writes the list of bundles and two source files before each test. A test
 * then changes some files, packs again with the same packer, and looks at the bundles or at the
 * problems of that run.
 */
#include "Engine/Assets/Bundle.h"
#include "Engine/Device/Folders.h"
#include "Packer.h"
#include "TVK/DataStore/DataAssets.h"
#include "TVK/DataStore/MetadataCollection.h"
#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class Packing : public testing::Test {
protected:
    Packing() {
        TVK::DataAssets::Register();
        // The importer doesn't look at the text of a table, so the empty Boat.table written below
        // is enough. The asset takes its name from the file without folder and extension.
        packer.AddImporter(
            "tables/*.table", [](const std::filesystem::path& path, std::string_view, Problems&) {
                return std::vector<ImportedAsset>{
                    {path.stem().string(), std::make_shared<TVK::MetadataCollection>()}};
            });
        Engine::WriteFile(content / "bundles.json",
            R"({"datastore": {"tables/*": "DataStore/*"}, "game": {"*.txt": "Texts/*"}})");
        Engine::WriteFile(content / "tables/Boat.table", "");
        Engine::WriteFile(content / "notes/a.txt", "text");
    }

    // A fresh Problems for each run, so the lines are those of this run alone, while packer and
    // target stay the same for the whole test.
    std::vector<std::string> Pack() {
        Problems problems;
        packer.Pack(content, target, problems);
        return problems.Lines();
    }
    std::shared_ptr<Engine::Bundle> Open(const std::string& name) const {
        return Engine::Bundle::Open(target / name);
    }

    // Must stay above the two paths, which are initialised from it in the order of declaration.
    Engine::Folders::Temporary folder;
    const std::filesystem::path content = folder.Path() / "content";
    const std::filesystem::path target = folder.Path() / "linux";
    Packer packer;
};

}

TEST_F(Packing, FilesGoWhereTheListSays) {
    EXPECT_THAT(Pack(), testing::IsEmpty());
    EXPECT_THAT(Open("datastore")->AssetNames(), ElementsAre("DataStore/Boat.asset"));
    EXPECT_TRUE(Open("datastore")->Load<TVK::MetadataCollection>("DataStore/Boat.asset"));
    EXPECT_EQ(Open("game")->Read("Texts/notes/a"), "text");
    // Besides the two listed bundles there is one with the name of the target folder, and it holds
    // their names.
    EXPECT_EQ(Open("linux")->Read("AssetBundleManifest"), R"(["datastore","game"])");
}

TEST_F(Packing, OnlyWhatChangedIsWritten) {
    Pack();
    const std::filesystem::file_time_type old(std::chrono::seconds(0));
    // An impossibly old time shows any rewriting: the untouched bundle must still have it after
    // the second run.
    for (const char* bundle : {"datastore", "game"})
        std::filesystem::last_write_time(target / bundle, old);
    Engine::WriteFile(content / "notes/a.txt", "new text");
    Pack();
    EXPECT_EQ(std::filesystem::last_write_time(target / "datastore"), old);
    EXPECT_EQ(Open("game")->Read("Texts/notes/a"), "new text");
}

TEST_F(Packing, BundlesThatAreNoLongerListedGo) {
    Pack();
    // A file that no run of the packer made: it must survive, while datastore and game, gone from
    // the list, are removed.
    Engine::WriteFile(target / "no bundle", "");
    Engine::WriteFile(content / "bundles.json", R"({"all": {"*": "*"}})");
    EXPECT_THAT(Pack(), testing::IsEmpty());
    std::vector<std::string> names;
    for (const auto& path : Engine::ListFiles(target))
        names.push_back(path.filename());
    EXPECT_THAT(names, ElementsAre("all", "linux", "no bundle"));
}

TEST_F(Packing, ABundleWithoutFilesCanBeOpened) {
    Engine::WriteFile(content / "bundles.json", R"({"fonts": {"fonts/*": "*"}, "all": {"*": "*"}})");
    EXPECT_THAT(Pack(), testing::IsEmpty());
    EXPECT_THAT(Open("fonts")->AssetNames(), testing::IsEmpty());
}

TEST_F(Packing, ProblemsLeaveTheBundlesAsTheyWere) {
    Pack();
    Engine::WriteFile(content / "notes/a.txt", "new text");
    Engine::WriteFile(content / "picture.png", "");
    Engine::WriteFile(content / "tables/other/Boat.table", "");
    // The picture is the only problem: a second Boat.table in another folder is none. One problem
    // is enough to keep even the changed text out of its bundle.
    EXPECT_THAT(Pack(), ElementsAre(HasSubstr("picture.png: no bundle takes this file")));
    EXPECT_EQ(Open("game")->Read("Texts/notes/a"), "text");
    // Without a star on the right side every file gets the name "same", so the second one collides
    // with the first.
    Engine::WriteFile(content / "bundles.json", R"({"game": {"*": "same"}})");
    EXPECT_THAT(Pack(), testing::Contains(HasSubstr("the bundle game has an asset same already")));
}
