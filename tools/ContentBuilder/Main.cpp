/*
 * Command line entry that packs a content folder into bundles. It registers the types, tells the
 * packer which function imports which files, and prints the problems that were gathered. The exit
 * code is 0 for success, 1 for problems or an exception, and 2 for a wrong number of arguments.
 */
#include "BoardText.h"
#include "Engine/Core/Log.h"
#include "Packer.h"
#include "Rules/Data/Import/BoardRecords.h"
#include "Rules/Data/RegisterTypes.h"
#include "ScoreSheet.h"
#include "TVK/DataStore/DataAssets.h"
#include "TVK/Dates/DateRanges.h"
#include <iostream>

namespace {

std::vector<ImportedAsset> ImportScores(
    const std::filesystem::path& path, std::string_view text, Problems& problems) {
    const auto table = TableFile::Read(path, text, problems);
    if (!table) return {};
    return {{table->Name(), ReadScoreSheet(*table, problems)}};
}

std::vector<ImportedAsset> ImportAnyTable(
    const std::filesystem::path& path, std::string_view text, Problems& problems) {
    const auto table = TableFile::Read(path, text, problems);
    return table ? ImportTable(*table, problems) : std::vector<ImportedAsset>();
}

std::vector<ImportedAsset> ImportBoard(
    const std::filesystem::path& path, std::string_view text, Problems& problems) {
    auto asset = std::make_shared<VRN2::BoardAsset>();
    asset->source = path.filename().string();
    asset->board = ReadBoard(path, text, problems);
    // The name is fixed, so two boards whose rules lead to the same folder of one bundle clash,
    // which the packer reports.
    return {{"BoardAsset", asset}};
}

}

int main(int count, char** arguments) {
    if (count != 3) {
        std::cerr
            << "ContentBuilder CONTENT TARGET: packs the content folder into bundles in the target folder\n";
        return 2;
    }
    TVK::DataAssets::Register();
    TVK::RegisterDateRanges();
    VRN2::RegisterRulesTypes();

    Packer packer;
    packer.AddImporter("tables/Scores.table", ImportScores);
    packer.AddImporter("tables/*.table", ImportAnyTable);
    packer.AddImporter("tables/*.json", ImportJson);
    packer.AddImporter("board/*.board", ImportBoard);

    Problems problems;
    // Errors that are only logged count as problems too, so they make the exit code 1 and, if they
    // come up while files are read, keep the packer from writing.
    Engine::AddLogListener([&](Engine::LogLevel level, std::string_view text) {
        if (level == Engine::LogLevel::Error) problems.Add("content", 0, text);
    });
    try {
        packer.Pack(arguments[1], arguments[2], problems);
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << '\n';
        return 1;
    }
    for (const std::string& problem : problems.Lines())
        std::cerr << problem << '\n';
    return problems.Lines().empty() ? 0 : 1;
}
