/*
 * Chooses a font for each letter. Find tries the emoji font first where a coloured picture is
 * wanted; then single code points go to FindOne and longer sequences to FindForAll, which asks
 * FindOne for each part. FindOne remembers by weight what Search found among the installed fonts.
 * Opened fonts stay in one table until the program ends, so the pointers handed out remain valid.
 */
#include "Engine/Text/FontFaces.h"
#include "Engine/Core/Log.h"
#include "Engine/Device/Device.h"
#include "Engine/Locale/Language.h"
#include "Engine/Text/FontFace.h"
#include <algorithm>
#include <array>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <unicode/uchar.h>
#include <unicode/unorm2.h>
#include <unicode/uscript.h>
#include <unicode/utf16.h>
#include <unordered_map>

namespace Engine::FontFaces {

namespace {

// Must cover all values of FontWeight, since they serve as indices into the tables here.
constexpr int Weights = 3;

// Chosen by eye, so that all scripts look as heavy and as soft as the main font in each weight.
constexpr std::array<FontSoftness, Weights> NotoSoftness = {
    {{0.032f, 0.019f}, {0.018f, 0.021f}, {0.034f, 0.021f}}};
constexpr std::array<FontSoftness, Weights> AsianSoftness = {
    {{0.018f, 0.012f}, {0.012f, 0.014f}, {0.02f, 0.014f}}};

// Tried in this order before the slow walk through whole folder trees.
constexpr const char* FolderNames[] = {"/usr/share/fonts/truetype/quicksand",
    "/usr/share/fonts/truetype/noto", "/usr/share/fonts/opentype/noto", "/usr/share/fonts",
    "/usr/local/share/fonts"};

/// The whole path of a font file; empty where the device doesn't have it.
std::string PathOf(const std::string& file) {
    // With an error to fill, the check doesn't throw; a folder that can't be read counts as one
    // without the file.
    std::error_code error;
    for (const char* folder : FolderNames) {
        const std::filesystem::path path = std::filesystem::path(folder) / file;
        if (std::filesystem::exists(path, error)) return path.string();
    }
    // Other systems keep them elsewhere: look once through everything.
    static const auto* const all = [] {
        // Maps file names to whole paths. Where a name occurs twice, the first one found stays.
        auto* files = new std::unordered_map<std::string, std::string>;
        std::vector<std::filesystem::path> roots = {"/usr/share/fonts", "/usr/local/share/fonts"};
        if (const char* home = std::getenv("HOME")) {
            roots.push_back(std::filesystem::path(home) / ".local/share/fonts");
            roots.push_back(std::filesystem::path(home) / ".fonts");
        }
        constexpr auto options = std::filesystem::directory_options::skip_permission_denied;
        for (const auto& root : roots) {
            std::error_code failure;
            // A failure ends the walk through this root only; the next one starts with a fresh
            // error.
            for (std::filesystem::recursive_directory_iterator at(root, options, failure), end;
                !failure && at != end; at.increment(failure))
                files->emplace(at->path().filename().string(), at->path().string());
        }
        return files;
    }();
    const auto found = all->find(file);
    return found == all->end() ? std::string() : found->second;
}

/// Opens a font at its first use. None where there is no such file.
const FontFace* Open(const std::string& file, int index = 0, FontSoftness softness = {}) {
    // Softness belongs to the key because a face carries it for good: one file with two softnesses
    // makes two faces.
    struct Key {
        std::string file;
        int index;
        FontSoftness softness;
        auto operator<=>(const Key&) const = default;
    };
    static auto* const faces = new std::map<Key, std::unique_ptr<FontFace>>; // texts may outlive statics
    // The entry starts as null and stays so when the file is missing or unreadable, so that a
    // failure isn't tried again for every letter.
    const auto [entry, isNew] = faces->try_emplace({file, index, softness});
    if (isNew) {
        if (const std::string path = PathOf(file); !path.empty())
            entry->second = FontFace::Open(path, index, softness);
    }
    return entry->second.get();
}

// Medium draws from the Regular file with a softness of its own. Bold does the same where its file
// is missing.
const FontFace* Noto(const std::string& name, FontWeight weight) {
    const FontSoftness softness = NotoSoftness[static_cast<std::size_t>(weight)];
    if (weight == FontWeight::Bold) {
        if (const FontFace* face = Open(name + "-Bold.ttf", 0, softness)) return face;
    }
    return Open(name + "-Regular.ttf", 0, softness);
}

// One file holds the forms of all regions. The numbers of Forms are the indices of its fonts, so
// their order matters.
const FontFace* Asian(FontWeight weight, Forms forms) {
    const char* file = weight == FontWeight::Bold ? "NotoSansCJK-Bold.ttc" : "NotoSansCJK-Regular.ttc";
    return Open(file, static_cast<int>(forms), AsianSoftness[static_cast<std::size_t>(weight)]);
}

const FontFace* Emoji() {
    static const FontFace* const face = Open("NotoColorEmoji.ttf");
    return face;
}

bool IsAsian(char32_t letter) {
    // Punctuation and the full and half width forms: many of them belong to no single script, so
    // the question below would miss them.
    if ((letter >= 0x3000 && letter < 0x3040) || (letter >= 0xFF00 && letter < 0xFFF0)) return true;
    UErrorCode error = U_ZERO_ERROR;
    switch (uscript_getScript(static_cast<UChar32>(letter), &error)) {
    case USCRIPT_HAN:
    case USCRIPT_HIRAGANA:
    case USCRIPT_KATAKANA:
    case USCRIPT_HANGUL:
    case USCRIPT_BOPOMOFO:
        return true;
    default:
        return false;
    }
}

/// The font made for the letter's own script.
const FontFace* FindByScript(char32_t letter, FontWeight weight) {
    UErrorCode error = U_ZERO_ERROR;
    std::array<UScriptCode, 32> scripts;
    const int count =
        uscript_getScriptExtensions(static_cast<UChar32>(letter), scripts.data(), scripts.size(), &error);
    // More than 32 scripts don't fit and count as a failure too.
    if (U_FAILURE(error)) return nullptr;
    for (int i = 0; i < count; ++i) {
        // Neither of these names a script that a font could be made for.
        if (scripts[i] == USCRIPT_COMMON || scripts[i] == USCRIPT_INHERITED) continue;
        // Old_Italic becomes OldItalic, which leads to NotoSansOldItalic-Regular.ttf.
        std::string name = uscript_getName(scripts[i]);
        std::erase(name, '_');
        for (const char* family : {"NotoSans", "NotoSerif"}) {
            const FontFace* face = Noto(family + name, weight);
            if (face && face->Has(letter)) return face;
        }
    }
    return nullptr;
}

// The order is the preference: the main font, plain Noto, the letter's own script, symbols, and
// only then emoji, so that a sign with a plain form isn't coloured. The Asian font catches what is
// left.
const FontFace* Search(char32_t letter, FontWeight weight) {
    const auto has = [letter](const FontFace* face) { return face && face->Has(letter); };
    if (const FontFace* face = Main(weight); has(face)) return face;
    if (const FontFace* face = Noto("NotoSans", weight); has(face)) return face;
    if (const FontFace* face = FindByScript(letter, weight)) return face;
    for (const char* name : {"NotoSansSymbols", "NotoSansSymbols2", "NotoSansMath"}) {
        if (const FontFace* face = Noto(name, weight); has(face)) return face;
    }
    if (has(Emoji())) return Emoji();
    if (const FontFace* face = Asian(weight, Forms::Simplified); has(face)) return face;
    return nullptr;
}

/// The same, remembered. None where no font has the letter.
const FontFace* FindOne(char32_t letter, FontWeight weight, Forms forms) {
    static auto* const known = new std::array<std::unordered_map<char32_t, const FontFace*>, Weights>;
    // Asian letters go past the memory below, because their font depends on the forms and the
    // memory's key is only weight and letter.
    if (letter >= 0x1100 && IsAsian(letter)) {
        const FontFace* face = Asian(weight, forms);
        if (face && face->Has(letter)) return face;
    }
    // Null is remembered as well, so a letter that no font has is searched once for each weight.
    const auto [entry, isNew] = (*known)[static_cast<std::size_t>(weight)].try_emplace(letter);
    if (isNew) entry->second = Search(letter, weight);
    return entry->second;
}

/// For a letter with accents: fonts often have it as a whole; else one that has all parts.
const FontFace* FindForAll(std::u16string_view letter, FontWeight weight, Forms forms) {
    UErrorCode error = U_ZERO_ERROR;
    std::array<UChar, 32> buffer;
    // Puts the parts together where Unicode has a whole: e with U+0301 becomes U+00E9. If that
    // fails or needs more than 32 units, the letter stays as it came.
    const int length = unorm2_normalize(unorm2_getNFCInstance(&error), letter.data(),
        static_cast<int>(letter.size()), buffer.data(), buffer.size(), &error);
    if (U_SUCCESS(error)) letter = {buffer.data(), static_cast<std::size_t>(length)};
    // Joiners, variation selectors and other ignorable code points may be missing, since they have
    // no picture of their own.
    const auto hasAll = [letter](const FontFace& face) {
        for (std::size_t i = 0; i < letter.size();) {
            UChar32 part;
            U16_NEXT(letter.data(), i, letter.size(), part);
            if (!face.Has(static_cast<char32_t>(part)) &&
                !u_hasBinaryProperty(part, UCHAR_DEFAULT_IGNORABLE_CODE_POINT))
                return false;
        }
        return true;
    };
    const FontFace* first = nullptr;
    for (std::size_t i = 0; i < letter.size();) {
        UChar32 part;
        U16_NEXT(letter.data(), i, letter.size(), part);
        const FontFace* face = FindOne(static_cast<char32_t>(part), weight, forms);
        if (face && hasAll(*face)) return face;
        if (!first) first = face;
    }
    // No font has all parts, so the first one found for a part must do, and without any the main
    // font.
    return first ? first : Main(weight);
}

// Some signs are coloured by themselves. Others need a sign after them: U+2764 alone stays plain,
// with U+FE0F it is coloured. A joiner has the same effect, as has 0xD83C, the first half of the
// skin tones.
bool IsColored(char32_t first, std::u16string_view rest) {
    if (rest.find(u'\uFE0E') != rest.npos) return false; // asks for a plain one
    return u_hasBinaryProperty(static_cast<UChar32>(first), UCHAR_EMOJI_PRESENTATION) ||
        (!rest.empty() && u_hasBinaryProperty(static_cast<UChar32>(first), UCHAR_EMOJI) &&
            (rest.find(u'\uFE0F') != rest.npos || rest.find(u'\u200D') != rest.npos || rest[0] == 0xD83C));
}

char32_t FirstOf(std::u16string_view text) {
    std::size_t next = 0;
    UChar32 letter;
    // Reads a unit without asking whether there is one, so the text must not be empty.
    U16_NEXT(text.data(), next, text.size(), letter);
    return static_cast<char32_t>(letter);
}

Forms FormsOfLanguage(std::string_view code, Forms otherwise) {
    if (code.starts_with("ja")) return Forms::Japanese;
    if (code.starts_with("ko")) return Forms::Korean;
    if (!code.starts_with("zh")) return otherwise;
    // The region is asked before the script, so that zh-Hant-HK gets the forms of Hong Kong and
    // not the general traditional ones.
    if (code.find("HK") != code.npos || code.find("MO") != code.npos) return Forms::HongKong;
    return code.find("TW") != code.npos || code.find("Hant") != code.npos ? Forms::Traditional
                                                                          : Forms::Simplified;
}

}

// Kana or Hangul settle the matter at once, even after other Asian letters. Han letters alone
// don't tell the language, so the settings decide.
Forms FormsOf(std::u16string_view text) {
    bool isAsian = false;
    for (const char16_t unit : text) {
        if (unit >= 0x3040 && unit < 0x3100) return Forms::Japanese;
        if ((unit >= 0xAC00 && unit < 0xD7B0) || (unit >= 0x1100 && unit < 0x1200)) return Forms::Korean;
        isAsian = isAsian || (unit >= 0x2E80 && unit < 0xA000) || (unit >= 0xF900 && unit < 0xFB00) ||
            (unit >= 0xD840 && unit < 0xD890); // the first half of rare ones
    }
    // The inner call is the fallback: with the current language en on a device set to ja the forms
    // are Japanese.
    return isAsian ? FormsOfLanguage(Language::Current().code,
                         FormsOfLanguage(Device::Info().Language(), Forms::Simplified))
                   : Forms::Simplified;
}

const FontFace* Main(FontWeight weight) {
    static const std::array<const FontFace*, Weights> faces = [] {
        std::array<const FontFace*, Weights> found{};
        constexpr const char* names[] = {
            "Quicksand-Regular.ttf", "Quicksand-Medium.ttf", "Quicksand-Bold.ttf"};
        for (int i = 0; i < Weights; ++i) {
            found[i] = Open(names[i]);
            // Each weight falls back by itself, and an entry stays null where this fails too.
            if (!found[i]) found[i] = Noto("NotoSans", static_cast<FontWeight>(i));
        }
        if (!found[0]) LogError("Texts can't be shown: neither Quicksand nor Noto Sans is installed");
        return found;
    }();
    return faces[static_cast<std::size_t>(weight)];
}

const FontFace* Find(std::u16string_view letter, FontWeight weight, Forms forms) {
    if (letter.empty()) return Main(weight);
    const char32_t first = FirstOf(letter);
    // Letters above U+FFFF take two units, so the rest begins after both.
    const std::u16string_view rest = letter.substr(U16_LENGTH(first));
    // A lone ASCII letter skips the emoji questions; a digit followed by U+FE0F doesn't.
    if (first >= 0x80 || !rest.empty()) {
        if (IsColored(first, rest) && Emoji() && Emoji()->Has(first)) return Emoji();
    }
    if (rest.empty()) {
        const FontFace* face = FindOne(first, weight, forms);
        return face ? face : Main(weight);
    }
    return FindForAll(letter, weight, forms);
}

// Medium and Simplified merely fill the parameters; Search goes through fonts of other scripts as
// well.
bool HasLetter(char32_t letter) {
    return FindOne(letter, FontWeight::Medium, Forms::Simplified) != nullptr;
}

bool HasEmoji(char32_t letter) {
    // Digits, # and * have the emoji property too; the lower bound keeps them out.
    return u_hasBinaryProperty(static_cast<UChar32>(letter), UCHAR_EMOJI) && letter >= 0x80 && Emoji() &&
        Emoji()->Has(letter);
}

}
