/*
 * Finds translated texts by key and decides which language is current. The list of languages and
 * the terms of each are read on first use and kept in one state; a lookup walks from a language to
 * those it is based on, then fills in the parameters. The chosen code is kept through a
 * replaceable store, which outlives a Reload. The current language is a pointer into the list, so
 * the list must not grow once filled and the two are dropped together.
 */
#include "Engine/Locale/Language.h"
#include "Engine/Core/Json.h"
#include "Engine/Core/Log.h"
#include "Engine/Device/Device.h"
#include "Engine/Device/Folders.h"
#include "Engine/Device/Preferences.h"
#include <map>
#include <set>

namespace Engine {

void LanguageInfo::Describe(TypeBuilder<LanguageInfo>& type) {
    type.WrittenField("name", &LanguageInfo::name)
        .WrittenField("code", &LanguageInfo::code)
        .WrittenField("rightToLeft", &LanguageInfo::rightToLeft)
        .WrittenField("enabled", &LanguageInfo::enabled)
        .WrittenField("basedOn", &LanguageInfo::basedOn);
}

std::string LanguageStore::GetText(const std::string& key, const std::string& otherwise) {
    return Preferences::GetText(key, otherwise);
}
bool LanguageStore::Has(const std::string& key) {
    return Preferences::Has(key);
}
void LanguageStore::SetText(const std::string& key, const std::string& value) {
    Preferences::SetText(key, value);
}
void LanguageStore::Delete(const std::string& key) {
    Preferences::Delete(key);
}
void LanguageStore::Save() {
    Preferences::Flush();
}

namespace Language {

namespace {

constexpr char StoreKey[] = "Language";

using Terms = std::map<std::string, std::string, std::less<>>;

struct State {
    std::vector<LanguageInfo> languages;
    std::map<std::string, Terms> terms; ///< by the language's code
    const LanguageInfo* current = nullptr;
    std::set<std::string> missing; ///< reported already
};
State s_State;
std::unique_ptr<LanguageStore> s_Store;

LanguageStore& Store() {
    // Also makes the usual store again after SetStore was given none.
    if (!s_Store) s_Store = std::make_unique<LanguageStore>();
    return *s_Store;
}

std::filesystem::path Folder() {
    return Folders::Content() / "terms";
}

void Report(const std::filesystem::path& path, const JsonReader& json) {
    for (const std::string& problem : json.Problems()) {
        LogError(path.lexically_relative(Folders::Content().parent_path()).string() + ":" + problem);
    }
}

/// Objects within objects are the parts of a key.
void ReadTerms(JsonReader& json, const std::string& start, Terms& terms) {
    std::string_view name;
    if (!json.EnterObject()) return;
    while (json.NextMember(name)) {
        // {"Corvana": {"Button": {"OK": "Fine"}}} becomes one term, "Corvana/Button/OK": each
        // level passes its name and a slash down as the start.
        const std::string key = start + std::string(name);
        if (json.Peek() == JsonReader::Token::Object) {
            ReadTerms(json, key + "/", terms);
        } else if (std::string text; json.ReadText(text) && !terms.emplace(key, std::move(text)).second) {
            // The first text stays, because emplace doesn't overwrite. All files of a language
            // fill the same map, so this also catches repeats across files.
            json.Report("the term " + key + " stands here for the second time");
        }
    }
}

const Terms& TermsOf(const LanguageInfo& language) {
    // The entry is made before reading, so a language without files isn't searched for again.
    // References to it stay valid when other languages are added, as a map doesn't move its
    // entries.
    const auto [place, isNew] = s_State.terms.try_emplace(language.code);
    if (!isNew) return place->second;
    for (const auto& path : ListFiles(Folder() / language.code, ".json")) {
        const std::string text = ReadFile(path).value_or("");
        JsonReader json = JsonReader::ForContent(text);
        ReadTerms(json, {}, place->second);
        Report(path, json);
    }
    return place->second;
}

// Compares exactly, letter case included, and also finds languages that aren't enabled.
const LanguageInfo* FindLanguage(std::string_view nameOrCode) {
    for (const LanguageInfo& language : All()) {
        if (language.code == nameOrCode || language.name == nameOrCode) return &language;
    }
    return nullptr;
}

/// The language of the device's user, or one that only differs in the country.
const LanguageInfo* FindDeviceLanguage() {
    const std::string wanted = Device::Info().Language();
    // "en-GB" becomes "en"; a code without a hyphen stays whole, since substr takes npos as up to
    // the end.
    const auto withoutCountry = [](std::string_view code) { return code.substr(0, code.find('-')); };
    const LanguageInfo* near = nullptr;
    for (const LanguageInfo& language : All()) {
        if (!language.enabled) continue;
        if (language.code == wanted) return &language;
        // Only remembered, as an exact match may still follow: for "en-GB", a list of "en",
        // "en-GB" answers the second. Among near ones the first listed wins.
        if (!near && withoutCountry(language.code) == withoutCountry(wanted)) near = &language;
    }
    return near;
}

// A language's own term hides that of the one it is based on, so "en-GB" on top of "en" needs only
// what differs. The walk ends with null where basedOn is empty or names no known language.
const std::string* FindText(const LanguageInfo* language, std::string_view term) {
    for (std::size_t steps = 0; language && steps <= All().size();
        steps++) { // a circle of languages ends too
        const Terms& terms = TermsOf(*language);
        if (const auto found = terms.find(term); found != terms.end()) return &found->second;
        language = language->basedOn.empty() ? nullptr : FindLanguage(language->basedOn);
    }
    return nullptr;
}

// For "Hi {[Name]}!" with Name = Ada, start is 3 and end is 9, so the name is the 4 letters from
// 5; "Hi " and "Ada" are added and "!" is left for the next round. Inserted values aren't searched
// for places themselves. A place without a parameter stays as written.
std::string Fill(std::string_view text, const TermParameters& parameters) {
    std::string filled;
    while (true) {
        const std::size_t start = text.find("{[");
        // Searching from npos finds nothing, so a text without an opening and one without its
        // closing both leave through the return below.
        const std::size_t end = text.find("]}", start == std::string_view::npos ? start : start + 2);
        if (end == std::string_view::npos) return filled.append(text);
        const auto value = parameters.find(text.substr(start + 2, end - start - 2));
        filled += text.substr(0, start);
        filled +=
            value == parameters.end() ? text.substr(start, end + 2 - start) : std::string_view(value->second);
        text.remove_prefix(end + 2);
    }
}

}

const std::vector<LanguageInfo>& All() {
    if (!s_State.languages.empty()) return s_State.languages;
    const auto path = Folder() / "languages.json";
    const std::string text = ReadFile(path).value_or("[]");
    JsonReader json = JsonReader::ForContent(text);
    ValueTypeOf<std::vector<LanguageInfo>>().Read(json, &s_State.languages);
    Report(path, json);
    // The list must not stay empty: Current takes its front as a last resort, and an empty list
    // would be read anew on every call.
    if (s_State.languages.empty()) {
        LogError("No languages are listed in content/terms/languages.json");
        LanguageInfo& only = s_State.languages.emplace_back();
        only.name = "English";
        only.code = "en";
    }
    return s_State.languages;
}

std::vector<std::string> Names() {
    std::vector<std::string> names;
    for (const LanguageInfo& language : All()) {
        if (language.enabled) names.push_back(language.name);
    }
    return names;
}

const LanguageInfo& Current() {
    // Each source is asked only if the one before gave nothing, and the answer is kept until it is
    // replaced or forgotten. A language found through the device or as the first of the list isn't
    // stored, so it is worked out again in the next run.
    if (!s_State.current) s_State.current = FindLanguage(Store().GetText(StoreKey, ""));
    if (!s_State.current) s_State.current = FindDeviceLanguage();
    if (!s_State.current) s_State.current = &All().front();
    return *s_State.current;
}

bool SetCurrent(std::string_view nameOrCode) {
    const LanguageInfo* const language = FindLanguage(nameOrCode);
    if (!language) {
        LogWarning("There is no language " + std::string(nameOrCode));
        return false;
    }
    // Choosing the language that is already current still counts while nothing is stored: it turns
    // a default into a kept choice.
    if (language == &Current() && Store().Has(StoreKey)) return true;
    s_State.current = language;
    Store().SetText(StoreKey, language->code);
    Store().Save();
    // Comes last, so that listeners already get the new language from Current.
    Changed().Raise();
    return true;
}

Signal<>& Changed() {
    static auto* const changed = new Signal<>; // never freed: labels leave it while the program ends
    return *changed;
}

std::optional<std::string> Find(
    std::string_view term, const TermParameters& parameters, std::string_view language) {
    // An unknown language gives a null pointer, for which FindText finds nothing; it doesn't fall
    // back to the current one.
    const std::string* const text = FindText(language.empty() ? &Current() : FindLanguage(language), term);
    return text ? std::optional(Fill(*text, parameters)) : std::nullopt;
}

std::string Translate(std::string_view term, const TermParameters& parameters, std::string_view language) {
    if (auto text = Find(term, parameters, language)) return std::move(*text);
    const std::string place = language.empty() ? Current().code : std::string(language);
    // The set holds place and term together, so a term missing in two languages is reported once
    // for each.
    if (s_State.missing.insert(place + ":" + std::string(term)).second) {
        LogWarning("The term " + std::string(term) + " is missing in " + place);
    }
    // "Corvana/Button/OK" shows "OK". Without a slash, npos + 1 wraps round to 0 and the whole key
    // is shown.
    return std::string(term.substr(term.rfind('/') + 1));
}

void SetStore(std::unique_ptr<LanguageStore> store) {
    s_Store = std::move(store);
    // Makes the next Current ask the new store. Changed isn't raised here.
    s_State.current = nullptr;
}

void Reload() {
    // References and pointers from All and Current are invalid after this. The store is kept, so a
    // stored choice is found again.
    s_State = {};
}

}

}
