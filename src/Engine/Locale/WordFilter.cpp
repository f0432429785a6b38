/*
 * Checks text against a word list by reducing both sides to runs of equal letters. Plain strips
 * accents, Words cuts the text into candidate words, ToRuns counts repeated letters, and Matches
 * compares the runs with those of a listed word. HasBadWord does this on the text as it stands
 * and, if nothing is found, with digits and signs read as letters. The list is shared by all
 * calls: it is filled from files at first need or by SetWords, and dropped by Reload.
 */
#include "Engine/Locale/WordFilter.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Text.h"
#include "Engine/Device/Folders.h"
#include <algorithm>
#include <optional>
#include <unicode/normalizer2.h>
#include <unicode/uchar.h>
#include <utility>
#include <vector>

namespace Engine::WordFilter {

namespace {

/// A letter, and how often it follows itself.
struct Run {
    char32_t letter;
    int count;
};
using Runs = std::vector<Run>;

struct BadWord {
    Runs runs;
    // Counts letters, not runs: "noon" has three runs and a length of 4. Fits uses it to tell
    // short words.
    int length = 0;
    bool openStart = false;
    bool openEnd = false;
};

// Unset means not read yet. A list that is set but empty is kept and matches nothing, so the files
// aren't read again.
std::optional<std::vector<BadWord>> s_Words;

Runs ToRuns(std::u32string_view word) {
    Runs runs;
    for (const char32_t letter : word) {
        if (runs.empty() || runs.back().letter != letter) {
            runs.push_back({letter, 1});
        } else {
            runs.back().count++;
        }
    }
    return runs;
}

/// The letters behind accents, full-width forms and the like.
std::u32string Plain(std::string_view text) {
    UErrorCode error = U_ZERO_ERROR;
    const icu::Normalizer2* const form = icu::Normalizer2::getNFKDInstance(error);
    const icu::UnicodeString apart =
        form->normalize(icu::UnicodeString::fromUTF8({text.data(), static_cast<int>(text.size())}), error);
    std::u32string plain;
    // Steps by code point, since one outside the basic plane takes two UTF-16 units.
    for (int i = 0; i < apart.length(); i = apart.moveIndex32(i, 1)) {
        const UChar32 letter = apart.char32At(i);
        // Marks carry accents in Latin and Greek, but vowels in the scripts of India.
        if (u_charType(letter) != U_NON_SPACING_MARK || letter >= 0x900)
            plain += static_cast<char32_t>(letter);
    }
    return plain;
}

bool IsLetter(char32_t letter) {
    const auto kind = U_MASK(u_charType(static_cast<UChar32>(letter)));
    return (kind & (U_GC_L_MASK | U_GC_M_MASK)) != 0;
}

/// What a digit or sign is written for.
char32_t Disguised(char32_t letter) {
    constexpr std::u32string_view signs = U"013457@$!|€";
    constexpr std::u32string_view letters = U"oieastasiie";
    const std::size_t place = signs.find(letter);
    return place == std::u32string_view::npos ? letter : letters[place];
}

char32_t Lower(char32_t letter) {
    return static_cast<char32_t>(u_foldCase(static_cast<UChar32>(letter), U_FOLD_CASE_DEFAULT));
}

/// The words of a text: as they stand, those within "CapitalisedWords", and letters that stand apart as one.
std::vector<std::u32string> Words(std::u32string_view text) {
    std::vector<std::u32string> words;
    std::u32string word, part, apart;
    bool wasLower = false;
    const auto finish = [&words](std::u32string& letters) {
        if (!letters.empty()) words.push_back(std::exchange(letters, {}));
    };
    // One pass beyond the end closes the last word. "BadWord" gives "bad", "badword" and "word";
    // "b a d" gives each letter and then "bad".
    for (std::size_t i = 0; i <= text.size(); i++) {
        if (i < text.size() && IsLetter(text[i])) {
            const bool isUpper = u_isupper(static_cast<UChar32>(text[i]));
            if (isUpper && wasLower) finish(part);
            wasLower = !isUpper;
            word += Lower(text[i]);
            part += Lower(text[i]);
            continue;
        }
        // Single letters gather until a longer word comes, so spaces and dots between them don't
        // end the row.
        if (word.size() == 1) {
            apart += word;
        } else if (word.size() > 1) {
            finish(apart);
        }
        if (part.size() == word.size()) part.clear(); // the same once more
        finish(word);
        finish(part);
        wasLower = false;
    }
    finish(apart);
    return words;
}

/// A letter may be written more often than it belongs, but in short words not just twice: "nob" isn't in
/// "noob".
bool Fits(const Run& wanted, const Run& given, int length, bool isOpen) {
    if (wanted.letter != given.letter || given.count < wanted.count) return false;
    // An open end takes any number: "nob*" finds "nobble", whose double b would otherwise fail at
    // length 3.
    return isOpen || given.count == wanted.count || given.count > 2 || length > 3;
}

bool StandsAt(const BadWord& bad, const Runs& word, std::size_t start) {
    for (std::size_t i = 0; i < bad.runs.size(); i++) {
        const bool isOpen = (i == 0 && bad.openStart) || (i + 1 == bad.runs.size() && bad.openEnd);
        if (!Fits(bad.runs[i], word[start + i], bad.length, isOpen)) return false;
    }
    return true;
}

bool Matches(const BadWord& bad, const Runs& word) {
    if (word.size() < bad.runs.size()) return false;
    const std::size_t last = word.size() - bad.runs.size();
    // Without an open start only the first place counts, and without an open end the runs must
    // reach the end of the word.
    for (std::size_t start = 0; start <= (bad.openStart ? last : 0); start++) {
        if ((bad.openEnd || start == last) && StandsAt(bad, word, start)) return true;
    }
    return false;
}

void Add(std::string_view lines, std::vector<BadWord>& words) {
    for (const std::string& line : Text::Split(lines, "\n")) {
        std::string entry = Text::Trim(line.substr(0, line.find('#')));
        BadWord bad;
        bad.openStart = entry.starts_with('*');
        bad.openEnd = entry.ends_with('*');
        std::erase(entry, '*');
        std::u32string letters = Plain(entry);
        std::transform(letters.begin(), letters.end(), letters.begin(), Lower);
        bad.length = static_cast<int>(letters.size());
        bad.runs = ToRuns(letters);
        // A blank or comment line leaves no letters; with no runs it would match every word.
        if (!letters.empty()) words.push_back(std::move(bad));
    }
}

const std::vector<BadWord>& BadWords() {
    if (s_Words) return *s_Words;
    s_Words.emplace();
    for (const auto& path : ListFiles(Folders::Content() / "words", ".txt"))
        Add(ReadFile(path).value_or(""), *s_Words);
    if (s_Words->empty()) LogWarning("There are no words in content/words, so nothing is filtered");
    return *s_Words;
}

bool HasBad(std::u32string_view text) {
    for (const std::u32string& word : Words(text)) {
        const Runs runs = ToRuns(word);
        for (const BadWord& bad : BadWords()) {
            if (Matches(bad, runs)) return true;
        }
    }
    return false;
}

}

bool HasBadWord(std::string_view text) {
    std::u32string plain = Plain(text);
    // For the entry "nob" both passes are needed: "n0b" is found only after the exchange, but
    // "nob!" only before it, as it then reads "nobi".
    if (HasBad(plain)) return true;
    std::transform(plain.begin(), plain.end(), plain.begin(), Disguised);
    return HasBad(plain);
}

void SetWords(std::string_view words) {
    // Set even when no word follows, so BadWords won't fall back on the files.
    s_Words.emplace();
    Add(words, *s_Words);
}

void Reload() {
    s_Words.reset();
}

}
