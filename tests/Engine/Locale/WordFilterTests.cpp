/*
 * Checks which words the filter catches and which it must let pass. The first test sets a small
 * list of its own to pin down the rules for patterns and disguises; the second takes the game's
 * real list and tries harmless names. The list is shared, so each test loads the one it needs.
 */
#include "Engine/Device/Folders.h"
#include "Engine/Locale/WordFilter.h"
#include <gtest/gtest.h>

using namespace Engine;

TEST(WordFilter, SeesThroughDisguises) {
    // A star stands for any letters on that side: "nob" must be a whole word, "turnip*" may go on,
    // "*marrow*" may sit anywhere. A star alone must not match everything.
    WordFilter::SetWords("# mild ones\nnob\nturnip*\n*marrow*\nbeet # the vegetable\nκουτός\n*かぶ*\n\n*\n");
    for (const char* bad : {
             "nob", "You NOB!", "n.o.b", "N o b", "n0b", "nooob", "Nöb", "ｎｏｂ", "BigNob", "BigNob007",
             "nob_1",                                                //
             "turnip", "turnips", "TurnipHead", "tuurnip", "7urn!p", //
             "marrow", "Bigmarrows", "xxmarrowwxx", "m a r r o w", "the beet", "beeet", "ΚΟΥΤΟΣ", "κουτοσ",
             "あかぶい", //
         }) {
        EXPECT_TRUE(WordFilter::HasBadWord(bad)) << bad;
    }
    // Near misses: "N o b" is caught as single letters, "no b" is not; "nooob" is caught, "noob"
    // is not. The last entry isn't valid UTF-8.
    for (const char* good : {
             "",
             "knob",
             "noob",
             "nobody",
             "Snob",
             "no b",
             "unturnip",
             "bet",
             "beets",
             "narrow",
             "marow",
             "12345",
             "🙂",
             "か ぶ",
             "\xFF\xFE",
         }) {
        EXPECT_FALSE(WordFilter::HasBadWord(good)) << good;
    }
    WordFilter::Reload();
}

TEST(WordFilter, TheGamesOwnWordsSpareHarmlessNames) {
    WordFilter::Reload();
    // Proves that the list was loaded; with an empty one all the names below would pass.
    EXPECT_TRUE(WordFilter::HasBadWord("sh1t"));
    for (const char* name : {
             "Scunthorpe",
             "Essex",
             "Cockpit",
             "Dickens",
             "Classy Lass",
             "Therapist",
             "Grape",
             "Analyst",
             "Assassin",
             "Shitake",
             "Titan",
             "Hancock",
             "Cucumber",
             "Document",
             "Sussex",
             "Mishiteru",
             "Peacock",
             "Raccoon",
             "Cocoon",
             "Swank",
             "Hoedown",
             "Button",
             "BraveOwl007",
             "NaughtyPython013",
             "Ann",
             "Müller",
             "Γιώργος",
             "田中さん",
             "김민준",
             "Ayşe",
             "Zoë",
             "Jürgen",
             "Chatter",
         }) {
        EXPECT_FALSE(WordFilter::HasBadWord(name)) << name;
    }
}
