#pragma once
#include "TableImport.h"
#include <functional>

/// Packs a content folder into bundles. "bundles.json" in it says which file goes where:
///
///     {"datastore": {"tables/*": "DataStore/*"}, "game": {"*": "*"}}
///
/// A file goes into the first bundle that has a pattern for it, under the name beside the pattern; "*" stands
/// for any text, the same in both. Files for which there is an importer are turned into content data, all
/// others are packed as they are.
class Packer {
public:
    using Importer = std::function<std::vector<ImportedAsset>(
        const std::filesystem::path& path, std::string_view text, Problems& problems)>;

    /// The first importer whose pattern fits takes a file.
    void AddImporter(std::string pattern, Importer importer) {
        m_Importers.push_back({std::move(pattern), std::move(importer)});
    }

    /// Writes the bundles that changed, and "linux", which lists them all. With any problem nothing is
    /// written.
    void Pack(
        const std::filesystem::path& content, const std::filesystem::path& target, Problems& problems) const;

private:
    struct Rule {
        std::string bundle, pattern, name;
    };
    struct Asset {
        std::string name, bytes;
    };
    struct NewBundle {
        std::string name;
        std::vector<Asset> assets;
    };

    static std::vector<Rule> ReadRules(const std::filesystem::path& path, Problems& problems);
    std::vector<Asset> ReadAssets(const std::filesystem::path& path, const std::string& file,
        const std::string& name, Problems& problems) const;

    std::vector<std::pair<std::string, Importer>> m_Importers;
};
