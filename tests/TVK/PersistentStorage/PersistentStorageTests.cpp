/*
 * Stores values through the static PersistentStorage and reads them back from a file, from slots
 * in the preferences, and from a JSON text that is itself kept as one of the stored strings. Only
 * one storage can be installed at a time, so the helpers call Reset before Init. A second UseFile
 * in a test acts as a restart: whatever is found afterwards must have been written to the file.
 */
#include "LogCapture.h"
#include "TVK/PersistentStorage/FilePersistentStorage.h"
#include "TVK/PersistentStorage/PlayerPrefsPersistentStorage.h"
#include "TVK/PersistentStorage/Serializers.h"
#include "TVK/PersistentStorage/SlottedPersistentStorage.h"
#include "TemporaryData.h"
#include <gtest/gtest.h>

using namespace TVK;
using SaveData = CustomPersistentStorage::SaveData;
using Texts = std::vector<std::string>;

namespace {

enum class ESize { Small, Large };

class Storage : public testing::Test {
protected:
    void UseFile() const {
        PersistentStorage::Reset();
        PersistentStorage::Init(
            std::make_unique<FilePersistentStorage>(file, std::make_unique<JsonSerializer<SaveData>>()));
    }
    // The storage belongs to PersistentStorage, so the reference is good only until the next
    // Reset. The cast to a reference throws if a different kind was installed.
    static SlottedPersistentStorage& UseSlots() {
        PersistentStorage::Reset();
        PersistentStorage::Init(std::make_unique<PlayerPrefsSlottedPersistentStorage>(
            std::make_unique<JsonSerializer<SaveData>>()));
        return dynamic_cast<SlottedPersistentStorage&>(*PersistentStorage::Handler());
    }

    // Has to stand before file, which takes its path from it: members are initialised in the order
    // they are declared.
    TemporaryData data;
    const std::string file = data.Path("SaveData");
};

}

TEST_F(Storage, IsInstalledOnce) {
    // With no storage installed, reading throws instead of quietly giving a default.
    EXPECT_THROW(PersistentStorage::GetInt("a"), std::logic_error);
    PersistentStorage::Init(std::make_unique<PlayerPrefsPersistentStorage>());
    try {
        PersistentStorage::Init(std::make_unique<PlayerPrefsPersistentStorage>());
        FAIL();
    } catch (const std::runtime_error& failure) {
        EXPECT_STREQ(failure.what(),
            "Cannot initialise PersistentStorage to TVK.PlayerPrefsPersistentStorage - already set to "
            "TVK.PlayerPrefsPersistentStorage");
    }
}

TEST_F(Storage, AFileKeepsOneValueOfEachKind) {
    UseFile();
    // The same key holds a whole number and a text side by side; the kinds don't overwrite each
    // other.
    PersistentStorage::SetInt("k", 1);
    PersistentStorage::SetString("k", "x");
    PersistentStorage::SetFloat("f", 0.1f);
    PersistentStorage::Save();
    PersistentStorage::SetInt("k", 2); // never saved
    UseFile();
    EXPECT_EQ(PersistentStorage::GetInt("k"), 1);
    EXPECT_EQ(PersistentStorage::GetString("k"), "x");
    // Compared exactly, so the text in the file must carry enough digits to give back the same
    // float.
    EXPECT_EQ(PersistentStorage::GetFloat("f"), 0.1f);
    // k exists as a number and as a text but not as a float, hence the default.
    EXPECT_EQ(PersistentStorage::GetFloat("k", 5), 5);
    PersistentStorage::DeleteKey("k");
    // DeleteKey removes both values of k, whatever their kind.
    EXPECT_FALSE(PersistentStorage::HasKey("k"));

    PersistentStorage::DeleteAll(); // is saved at once
    UseFile();
    EXPECT_FALSE(PersistentStorage::HasKey("f"));
    EXPECT_EQ(Engine::ReadFile(file), R"({"Ints":{},"Floats":{},"Strings":{}})");
}

TEST_F(Storage, UnreadableFilesAreAllKept) {
    const LogCapture log;
    // Each round puts an unreadable file in place of the last one. The second copy gets a number,
    // because the name of the first is taken and would otherwise be overwritten.
    for (const char* text : {"first", "second"}) {
        Engine::WriteFile(file, text);
        UseFile();
        EXPECT_FALSE(PersistentStorage::HasKey("k"));
        PersistentStorage::Save();
    }
    EXPECT_EQ(Engine::ReadFile(file + "backup"), "first");
    EXPECT_EQ(Engine::ReadFile(file + "backup2"), "second");
    EXPECT_TRUE(log.Contains("FilePersistentStorage: couldn't deserialize Save at " + file +
        ". Backing up corrupt file to " + file + "backup2"));
}

TEST_F(Storage, SlotsDoNotMix) {
    const LogCapture log;
    SlottedPersistentStorage& slots = UseSlots();
    slots.SetSlot(1, std::string(60, 'p'));
    PersistentStorage::SetInt("money", 5);
    PersistentStorage::Save();
    // The name is cut to 50 characters before the slot number is added. Setting the same long name
    // again below leads to the same slot.
    EXPECT_TRUE(Engine::Preferences::Has(std::string(50, 'p') + "_slot_1"));
    slots.SetSlot(2, "abc");
    // Changing the slot leaves the values of the previous one behind; they come back only because
    // they were saved.
    EXPECT_TRUE(slots.GetIntKeys().empty());
    PersistentStorage::Save();
    slots.SetSlot(1, std::string(60, 'p'));
    EXPECT_EQ(slots.GetIntKeys(), Texts{"money"});
    slots.DeleteSlot();
    slots.SetSlot(1, std::string(60, 'p'));
    EXPECT_TRUE(slots.GetIntKeys().empty());

    // Puts text that isn't JSON where slot 3 of abc is read from. Saving over it must leave a copy
    // under a key of its own.
    Engine::Preferences::SetText("abc_slot_3", "damaged");
    slots.SetSlot(3, "abc");
    PersistentStorage::Save();
    EXPECT_EQ(Engine::Preferences::GetText("abc_slot_3backup"), "damaged");
}

TEST_F(Storage, ListsInOneText) {
    UseFile();
    // The parts are joined with | and not escaped, so b|c comes back as two. An empty part at the
    // end survives, but a list of one empty text looks the same as no list and is read as empty.
    PersistentStorage::SetStringArray("a", {"a", "b|c", ""});
    EXPECT_EQ(PersistentStorage::GetStringArray("a"), (Texts{"a", "b", "c", ""}));
    PersistentStorage::SetStringArray("a", {""});
    EXPECT_TRUE(PersistentStorage::GetStringArray("a").empty());
    // 7 has no name in the enum, so it is written as a number and read back as one. An unknown
    // name throws instead.
    const std::vector sizes{ESize::Large, ESize::Small, static_cast<ESize>(7)};
    PersistentStorage::SetEnumArray("a", sizes);
    EXPECT_EQ(PersistentStorage::GetString("a"), "Large|Small|7");
    EXPECT_EQ(PersistentStorage::GetEnumArray<ESize>("a"), sizes);
    PersistentStorage::SetString("a", "Huge");
    EXPECT_THROW(PersistentStorage::GetEnumArray<ESize>("a"), std::invalid_argument);
}

TEST_F(Storage, TheSideStoreConvertsValues) {
    UseFile();
    PersistentStorage::SaveJson(
        R"({"whole": 5, "half": 2.5, "flag": true, "text": "7", "json": "[1, 2]", "list": [3, 4], "name": "Zoë", "none": null})");
    const auto read = [](std::string_view key, auto otherwise) {
        return PersistentStorage::GetFromJson(key, otherwise);
    };
    EXPECT_EQ(read("whole", 0), 5);
    EXPECT_EQ(read("whole", std::string()), "5");
    EXPECT_EQ(read("whole", false), true);
    EXPECT_EQ(read("half", 0), 2);
    EXPECT_EQ(read("half", 0.0f), 2.5f);
    EXPECT_EQ(read("flag", std::string()), "True");
    EXPECT_EQ(read("flag", 0), 1);
    EXPECT_EQ(read("text", 0), 7);
    // The value is a text that holds JSON. It is parsed only when a list is asked for.
    EXPECT_EQ(read("json", std::vector<int>()), (std::vector{1, 2}));
    EXPECT_EQ(read("json", std::string()), "[1, 2]"); // a text stays a text
    EXPECT_EQ(read("list", std::string()), "[3, 4]");
    EXPECT_EQ(read("name", std::string()), "Zoë");
    // A null counts as missing and gives the default.
    EXPECT_EQ(read("none", 9), 9);
    EXPECT_EQ(read("missing", 9), 9);
    // Listens only from here on, so the single line expected below must come from the read that
    // fails.
    const LogCapture log;
    EXPECT_EQ(read("name", 9), 9);
    EXPECT_EQ(log.lines, Texts{"Could not cast Zoë to whole number. Returning default value: 9"});
}

TEST_F(Storage, TheSideStoreChanges) {
    UseFile();
    // With the third argument the value is added to a list. A value already in it is left out,
    // unless the fourth argument is false.
    for (int i = 0; i < 2; ++i)
        PersistentStorage::StoreInJson("once", 5, true);
    for (int i = 0; i < 2; ++i)
        PersistentStorage::StoreInJson("twice", 5, true, false);
    const auto save = PersistentStorage::StoreInJson("name", "Zoë");
    EXPECT_EQ(PersistentStorage::GetString("json_save"), R"({"once":[5],"twice":[5,5],"name":"Zoë"})");
    EXPECT_EQ(save.at("twice").text, "[5,5]");
    // name holds a plain text, and nothing can be added to that as to a list.
    EXPECT_THROW(PersistentStorage::StoreInJson("name", 5, true), std::runtime_error);

    std::vector<std::size_t> heard;
    PersistentStorage::ExternalSaveEvent().Add(
        [&](const PersistentStorage::JsonSave& json) { heard.push_back(json.size()); });
    // The false at the end keeps this change from being announced. What is heard is a size of 0
    // for the emptied save and 1 once flag is in it.
    PersistentStorage::StoreInJson("once", true, false, true, false);
    PersistentStorage::ClearJsonSave();
    PersistentStorage::Save();
    PersistentStorage::StoreInJson("flag", true);
    EXPECT_EQ(heard, (std::vector<std::size_t>{0, 1}));

    const LogCapture log;
    // Text that can't be parsed reads as an empty save, but it is kept under a second key and not
    // lost.
    PersistentStorage::SaveJson("{damaged");
    EXPECT_TRUE(PersistentStorage::GetJsonSave().empty());
    EXPECT_EQ(PersistentStorage::GetString("json_save_unreadable"), "{damaged");
}
