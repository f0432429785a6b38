#pragma once
#include "TVK/DataStore/Metadata.h"
#include "TableFile.h"
#include <memory>

/// A piece of content that was made from a file, with its name in a bundle.
struct ImportedAsset {
    std::string name;
    std::shared_ptr<TVK::ImportableDataAsset> asset;
};

/// Makes the records of a table as the marks on their class say, or a two-key table: whichever class has the
/// name of the file. Wrong cells are reported and left out.
std::vector<ImportedAsset> ImportTable(const TableFile& table, Problems& problems);

/// Reads content that is written as the JSON of the class that has the name of the file.
std::vector<ImportedAsset> ImportJson(
    const std::filesystem::path& path, std::string_view text, Problems& problems);
