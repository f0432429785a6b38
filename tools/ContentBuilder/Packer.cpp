/*
 * Sorts the files of a content folder into bundles by the patterns in a rules file, and writes the
 * bundles that changed. Pack first reads and imports everything into memory and stops there if
 * there are problems, so the target folder is only touched by a run without any. An extra bundle
 * lists the names of the others; the next run reads it to find bundles that are no longer made and
 * removes them.
 */
#include "Packer.h"
#include "Engine/Assets/Bundle.h"
#include "Engine/Core/Json.h"
#include "Engine/Core/OrderedMap.h"
#include "Engine/Device/Folders.h"
#include "TVK/DataStore/DataAssets.h"
#include <algorithm>
#include <future>
#include <optional>

namespace fs = std::filesystem;

namespace {

constexpr std::string_view RulesFile = "bundles.json";
constexpr std::string_view ListBundle = "linux"; ///< has the name of the platform's folder
constexpr std::string_view ListAsset = "AssetBundleManifest";

/// What stands for the "*" of the pattern; none where the file doesn't fit.
std::optional<std::string> Match(std::string_view pattern, std::string_view file) {
    const std::size_t star = pattern.find('*');
    if (star == std::string_view::npos)
        return pattern == file ? std::optional<std::string>("") : std::nullopt;
    const std::string_view end = pattern.substr(star + 1);
    // The length is tested so that start and ending can't overlap: "ab*ba" would otherwise fit
    // "aba", and the length below would wrap around.
    if (file.size() < pattern.size() - 1 || !file.starts_with(pattern.substr(0, star)) ||
        !file.ends_with(end))
        return std::nullopt;
    return std::string(file.substr(star, file.size() - star - end.size()));
}

std::string Filled(std::string name, const std::string& part) {
    const std::size_t star = name.find('*');
    // Only the first star is filled; a name without one is used as it is.
    return star == std::string::npos ? name : name.replace(star, 1, part);
}

template <class Assets>
bool HasChanged(const fs::path& path, const Assets& assets) {
    if (!fs::exists(path)) return true;
    try {
        const auto old = Engine::Bundle::Open(path);
        // Compares number, order, names and bytes of the assets, so a new order alone counts as a
        // change.
        return !std::equal(assets.begin(), assets.end(), old->AssetNames().begin(), old->AssetNames().end(),
            [&](const auto& asset, const std::string& name) {
                return asset.name == name && old->Read(name) == asset.bytes;
            });
    } catch (const Engine::BundleError&) {
        // A file that can't be read as a bundle is replaced.
        return true;
    }
}

/// What the last run wrote.
std::vector<std::string> ListedBundles(const fs::path& target) {
    std::vector<std::string> names;
    try {
        const fs::path path = target / ListBundle;
        if (fs::exists(path))
            Engine::FromJson(Engine::Bundle::Open(path)->Read(ListAsset).value_or("[]"), names);
    } catch (const Engine::BundleError&) { // it is written anew
    }
    // Without an older list this is empty, and Pack then removes nothing.
    return names;
}

template <class Assets>
void WriteBundle(const fs::path& path, const Assets& assets) {
    // An unchanged bundle's file isn't touched, so it keeps its time of change.
    if (!HasChanged(path, assets)) return;
    Engine::BundleWriter writer;
    for (const auto& asset : assets)
        writer.Add(asset.name, asset.bytes);
    // This runs on another thread; the future carries the exception to Pack.
    if (!Engine::WriteFile(path, writer.Finish(), Engine::WriteSafety::Quick))
        throw std::runtime_error(path.string() + " can't be written");
}

}

std::vector<Packer::Rule> Packer::ReadRules(const fs::path& path, Problems& problems) {
    using Names = Engine::OrderedMap<std::string, std::string>;
    const std::string text = Engine::ReadFile(path).value_or("");
    auto json = Engine::JsonReader::ForContent(text);
    Engine::OrderedMap<std::string, Names> bundles;
    Engine::ValueTypeOf<decltype(bundles)>().Read(json, &bundles);
    for (const std::string& problem : json.Problems())
        problems.Add(path, 0, problem);
    std::vector<Rule> rules;
    // Rules of one bundle end up side by side, which Pack needs when it sets up the bundles.
    for (const auto& [bundle, names] : bundles) {
        for (const auto& [pattern, name] : names)
            rules.push_back({bundle, pattern, name});
    }
    return rules;
}

std::vector<Packer::Asset> Packer::ReadAssets(
    const fs::path& path, const std::string& file, const std::string& name, Problems& problems) const {
    std::optional<std::string> bytes = Engine::ReadFile(path);
    if (!bytes) {
        problems.Add(path, 0, "the file can't be read");
        return {};
    }
    const auto importer = std::find_if(m_Importers.begin(), m_Importers.end(),
        [&](const auto& entry) { return Match(entry.first, file).has_value(); });
    // A file without an importer goes into the bundle byte for byte, under the name from its rule.
    if (importer == m_Importers.end()) return {{name, std::move(*bytes)}};

    std::vector<Asset> assets;
    for (const ImportedAsset& made : importer->second(path, *bytes, problems)) {
        // Of the rule's name only the folder counts here, because one file can give several
        // assets: "data/x" and an asset "Prices" give "data/Prices" with the ending for data
        // assets.
        const fs::path place =
            fs::path(name).parent_path() / (made.name + std::string(TVK::DataAssets::Ending));
        assets.push_back({place.generic_string(), TVK::DataAssets::ToBytes(made.asset)});
    }
    return assets;
}

void Packer::Pack(const fs::path& content, const fs::path& target, Problems& problems) const {
    const std::vector<Rule> rules = ReadRules(content / RulesFile, problems);
    std::vector<NewBundle> bundles;
    for (const Rule& rule : rules) {
        // Looking at the last bundle is enough, as rules of one bundle follow each other. A bundle
        // that gets no files is still written, empty.
        if (bundles.empty() || bundles.back().name != rule.bundle) bundles.push_back({rule.bundle, {}});
    }
    for (const fs::path& path : Engine::ListFiles(content)) {
        const std::string file = path.lexically_relative(content).generic_string();
        if (file == RulesFile || path.filename().native().starts_with('.')) continue;
        // The first rule that fits wins, so a narrow pattern has to come before a wide one that
        // covers it.
        const auto rule = std::find_if(rules.begin(), rules.end(),
            [&](const Rule& rule) { return Match(rule.pattern, file).has_value(); });
        if (rule == rules.end()) {
            problems.Add(path, 0, "no bundle takes this file");
            continue;
        }
        // This finds a bundle for whichever rule was chosen, since the loop above made one for
        // each rule's bundle.
        const auto bundle = std::find_if(bundles.begin(), bundles.end(),
            [&](const NewBundle& bundle) { return bundle.name == rule->bundle; });
        for (Asset& asset :
            ReadAssets(path, file, Filled(rule->name, *Match(rule->pattern, file)), problems)) {
            const bool isTaken = std::any_of(bundle->assets.begin(), bundle->assets.end(),
                [&](const Asset& other) { return other.name == asset.name; });
            if (isTaken)
                problems.Add(
                    path, 0, "the bundle " + bundle->name + " has an asset " + asset.name + " already");
            // A second asset of the same name is added as well, which does no harm because its
            // problem stops the run before writing.
            bundle->assets.push_back(std::move(asset));
        }
    }
    if (!problems.Lines().empty()) return;

    // Gathered before the list's own bundle joins, so that the list names only the bundles from
    // the rules.
    std::vector<std::string> names;
    for (const NewBundle& bundle : bundles)
        names.push_back(bundle.name);
    bundles.push_back(
        {std::string(ListBundle), {{std::string(ListAsset), Engine::ToJson(names, Engine::SettingsJson)}}});

    // Has to be read before the writing starts, which may replace the list.
    const std::vector<std::string> before = ListedBundles(target);
    std::vector<std::future<void>> writing;
    for (const NewBundle& bundle : bundles) {
        // The tasks hold references into bundles, so it must not grow or go away while they run.
        // Should a get below throw, the futures' destructors still wait for the other tasks, and
        // they run before bundles is destroyed.
        writing.push_back(std::async(std::launch::async,
            [&bundle, path = target / bundle.name] { WriteBundle(path, bundle.assets); }));
    }
    for (auto& bundle : writing)
        bundle.get();

    // Comes after all writes have succeeded, so a failed run removes no old bundle. A file that is
    // already gone is no error for fs::remove.
    for (const std::string& name : before) {
        if (std::find(names.begin(), names.end(), name) == names.end()) fs::remove(target / name);
    }
}
