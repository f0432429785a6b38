#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <map>
#include <regex>
#include <string>

namespace {

namespace fs = std::filesystem;

const fs::path s_Sources = fs::path(SOURCE_FOLDER) / "src";

/// Notes for each header that a file includes, itself or through others, who asked for it.
void Follow(const fs::path& file, std::map<fs::path, fs::path>& includedBy) {
    static const std::regex include("^#include \"(.+)\"");
    std::ifstream text(s_Sources / file);
    for (std::string line; std::getline(text, line);) {
        std::smatch found;
        if (!std::regex_search(line, found, include)) continue;
        const fs::path header = found.str(1);
        if (includedBy.emplace(header, file).second) Follow(header, includedBy);
    }
}

}

/// Whole games run without a window, a sound or a view.
TEST(Rules, KnowNoPicture) {
    std::map<fs::path, fs::path> includedBy;
    for (const auto& entry : fs::recursive_directory_iterator(s_Sources / "Rules")) {
        if (entry.is_regular_file()) Follow(fs::relative(entry, s_Sources), includedBy);
    }
    ASSERT_TRUE(includedBy.contains("Engine/Core/Types.h"));
    const std::regex picture("Engine/(Render|UI|Text|Input|Animation|Audio)/.*");
    for (const auto& [header, file] : includedBy)
        EXPECT_FALSE(std::regex_match(header.string(), picture)) << file << " includes " << header;
}
