/*
 * Checks files, preferences and command line options on the real disk. The file tests work in a
 * temporary folder, which also holds the program's data while they run, so they don't touch the
 * user's preferences. Writing must replace a file whole or leave things as they were, and
 * preferences must survive a reload, even from a damaged file.
 */
#include "Engine/Device/Folders.h"
#include "Engine/Device/Options.h"
#include "Engine/Device/Preferences.h"
#include <fstream>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <thread>

using namespace Engine;
namespace fs = std::filesystem;

namespace {

class Files : public testing::Test {
protected:
    Files() : folder(m_Folder.Path()), m_Before(Folders::Data()) {
        // Preferences are held in memory, so they must be read again whenever the data folder
        // changes, here and in the destructor.
        Folders::SetData(folder / "data");
        Preferences::Reload();
    }
    ~Files() override {
        Folders::SetData(m_Before);
        Preferences::Reload();
    }

private:
    // Declared before the path that is read from it, since members are built in the order of their
    // declaration. It is also destroyed last, after the old data folder is back in place.
    Folders::Temporary m_Folder;

protected:
    const fs::path folder;

private:
    const fs::path m_Before;
};

}

TEST_F(Files, WritesReplaceTheWholeFile) {
    const fs::path path = folder / "new/deeper/file.txt";
    EXPECT_EQ(ReadFile(path), std::nullopt);
    // The length is given because the text has a zero byte, at which a plain literal would end.
    const std::string bytes("a\0b", 3);
    EXPECT_TRUE(WriteFile(path, bytes));
    EXPECT_EQ(ReadFile(path), bytes);
    EXPECT_TRUE(WriteFile(path, "", WriteSafety::Quick));
    EXPECT_EQ(ReadFile(path), "");
    EXPECT_EQ(ListFiles(folder), std::vector{path}); // nothing is left beside it

    EXPECT_FALSE(WriteFile(folder / "new", "a folder stands here"));
    EXPECT_FALSE(WriteFile(path / "x", "a file stands where a folder should"));
    EXPECT_EQ(ReadFile(folder / "new"), std::nullopt);
    // The failed writes left nothing behind either.
    EXPECT_EQ(ListFiles(folder), std::vector{path});
}

TEST_F(Files, ReadersNeverSeeHalfAFile) {
    const fs::path path = folder / "file";
    // Both length and letter differ, so a file that is cut short or mixed equals neither.
    const std::string contents[] = {std::string(100'000, 'a'), std::string(200'000, 'b')};
    WriteFile(path, contents[0]);
    std::vector<std::thread> writers;
    for (const std::string& content : contents) {
        writers.emplace_back([&path, &content] {
            for (int i = 0; i < 50; i++)
                WriteFile(path, content, WriteSafety::Quick);
        });
    }
    for (int i = 0; i < 200; i++) {
        const auto read = ReadFile(path);
        ASSERT_TRUE(read == contents[0] || read == contents[1]);
    }
    for (std::thread& writer : writers)
        writer.join();
}

TEST_F(Files, ListsAndKeepsAside) {
    // Each file contains its own name.
    for (const char* name : {"b/2.json", "a.json", "b/1.json", "c.txt"})
        WriteFile(folder / name, name, WriteSafety::Quick);
    // The list goes into the folders below, is sorted by path and leaves out the other ending.
    EXPECT_EQ(ListFiles(folder, ".json"),
        (std::vector{folder / "a.json", folder / "b/1.json", folder / "b/2.json"}));
    EXPECT_TRUE(ListFiles(folder / "nowhere").empty());

    const fs::path first = KeepAside(folder / "c.txt");
    WriteFile(folder / "c.txt", "again", WriteSafety::Quick);
    // The name is taken aside for a second time. It must get a path of its own, or the first copy
    // would be lost.
    const fs::path second = KeepAside(folder / "c.txt");
    EXPECT_FALSE(fs::exists(folder / "c.txt"));
    EXPECT_EQ(ReadFile(first), "c.txt");
    EXPECT_EQ(ReadFile(second), "again");
}

TEST_F(Files, PreferencesOutliveTheProgram) {
    // The lowest int is written as a difference because 2147483648 alone doesn't fit an int.
    Preferences::SetInt("Int", -2147483647 - 1);
    Preferences::SetFloat("Whole", 2.0f);
    Preferences::SetFloat("Float", 0.1f);
    Preferences::SetText("Text", "Zoë \"1\"\n\x01\xFF"); // not even UTF-8
    Preferences::SetText("Number", "5");
    Preferences::SetInt("Gone", 1);
    Preferences::Flush();
    Preferences::SetInt("Zero", 0);
    // This one is already in the file from the first flush, so the second flush has to take it out
    // again.
    Preferences::Delete("Gone");
    ASSERT_TRUE(Preferences::Flush());
    Preferences::SetInt("Int", 7); // lost in a crash

    // Stands for a new start of the program: what was not flushed is forgotten, so "Int" has its
    // old value.
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("Int"), -2147483647 - 1);
    // A float without a fraction could be written like a whole number, but must still be read as a
    // float.
    EXPECT_EQ(Preferences::GetFloat("Whole"), 2.0f);
    EXPECT_EQ(Preferences::GetFloat("Float"), 0.1f);
    EXPECT_EQ(Preferences::GetText("Text"), "Zoë \"1\"\n\x01\uFFFD");
    EXPECT_EQ(Preferences::GetInt("Number", 9), 9); // a text is no number
    EXPECT_FALSE(Preferences::Has("Gone"));
    EXPECT_TRUE(Preferences::Has("Zero"));

    Preferences::DeleteAll();
    Preferences::Flush();
    Preferences::Reload();
    EXPECT_FALSE(Preferences::Has("Int"));
}

TEST_F(Files, DamagedPreferencesAreKeptAside) {
    // Empty, cut off, followed by more, a number too big for an int, no object at the top, and an
    // object where a value should be.
    for (const char* damaged :
        {"", "{\"a\": 1", "{\"a\": 1} x", "{\"a\": 99999999999}", "[]", "{\"a\": {}}"}) {
        WriteFile(Folders::Data() / "preferences.json", damaged);
        Preferences::Reload();
        // Damage anywhere refuses the whole file, so even an "a" that could be read is not taken
        // over.
        EXPECT_FALSE(Preferences::Has("a")) << damaged;
        Preferences::SetInt("b", 2);
        Preferences::Flush();
        Preferences::Reload();
        EXPECT_EQ(Preferences::GetInt("b"), 2) << damaged;
    }
    // Six damaged files kept aside and the preferences now in use.
    EXPECT_EQ(ListFiles(Folders::Data()).size(), 7u); // none of them was lost
}

TEST(Options, NamesAndValues) {
    // A value follows its name as the next argument or after an equals sign, and one dash or two
    // make no difference.
    Options::Set({"-data", "/here", "--volume=0.5", "-quiet", "file.txt", "-last"});
    EXPECT_EQ(Options::Find("data"), "/here");
    EXPECT_EQ(Options::Find("volume"), "0.5");
    // Nothing follows it, so it is there but has no value. Below, part of a name doesn't find the
    // whole one.
    EXPECT_EQ(Options::Find("last"), std::nullopt);
    EXPECT_EQ(Options::Find("dat"), std::nullopt);
    EXPECT_TRUE(Options::Has("last"));
    EXPECT_TRUE(Options::Has("volume"));
    EXPECT_FALSE(Options::Has("file.txt"));
    // The options are shared by the whole program, so they are emptied for the tests that follow.
    Options::Set(std::vector<std::string>());
}

TEST(Folders, ContentIsFound) {
    // Prints the folder that was searched if the file is not there.
    EXPECT_TRUE(fs::exists(Folders::Content() / "terms/languages.json")) << Folders::Content();
}
