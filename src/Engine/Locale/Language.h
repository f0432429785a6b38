#pragma once
#include "Engine/Core/OrderedMap.h"
#include "Engine/Core/Signal.h"
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

template <class T>
class TypeBuilder;

struct LanguageInfo {
    std::string name; ///< in its own words: "Español"
    std::string code; ///< "es", "en-GB"
    bool rightToLeft = false;
    bool enabled = true; ///< offered to players
    std::string basedOn; ///< the code of the language that has the terms which this one doesn't

    static void Describe(TypeBuilder<LanguageInfo>& type);
};

/// Values for the "{[Name]}" places of a translation.
using TermParameters = OrderedMap<std::string, std::string>;

/// Keeps the chosen language from run to run: in the device's preferences, unless a class overrides it all.
class LanguageStore {
public:
    virtual ~LanguageStore() = default;
    virtual std::string GetText(const std::string& key, const std::string& otherwise);
    virtual bool Has(const std::string& key);
    virtual void SetText(const std::string& key, const std::string& value);
    virtual void Delete(const std::string& key);
    virtual void Save();
};

/// Every text that players read is a term, found by its key ("Corvana/Button/OK") in the current language.
/// The terms stand in content/terms: "languages.json" lists the languages, and each has a folder of files,
/// named by its code. The files are read when their language is first needed. Translations keep the order of
/// their letters; it is for the one who draws them to run right-to-left ones to the left.
namespace Language {

/// All languages in their order.
const std::vector<LanguageInfo>& All();
/// The names of those that players can choose.
std::vector<std::string> Names();

/// The chosen one; at first the one that was kept, else the device's own, else the first.
const LanguageInfo& Current();
/// By name or code. False where there is no such language.
bool SetCurrent(std::string_view nameOrCode);
/// Raised after the language changed. Labels follow it.
Signal<>& Changed();

/// The translation, with its parameters filled in; none where the language doesn't have the term. In another
/// language than the current one where its name or code is given.
std::optional<std::string> Find(
    std::string_view term, const TermParameters& parameters = {}, std::string_view language = {});

/// The same for showing: a missing term is reported once and shows the last part of its key.
std::string Translate(
    std::string_view term, const TermParameters& parameters = {}, std::string_view language = {});

/// None for the usual one.
void SetStore(std::unique_ptr<LanguageStore> store);

/// Forgets everything that was read and chosen, so that the next use reads the files anew.
void Reload();

}

}
