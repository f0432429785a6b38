/*
 * Settles where content and user data lie and remembers both places. A getter searches only while
 * its path is still empty, so a folder set beforehand wins. What it finds goes through the setter
 * as well, which makes the path absolute and, for data, creates the folder. Temporary folders
 * stand apart and last as long as their object.
 */
#include "Engine/Device/Folders.h"
#include "Engine/Core/Log.h"
#include "Engine/Device/Options.h"
#include <cstdlib>
#include <stdexcept>

namespace Engine::Folders {

namespace fs = std::filesystem;

namespace {

fs::path s_Content;
fs::path s_Data;

fs::path FindContent() {
    if (const auto option = Options::Find("content")) return *option;
    std::error_code error;
    const fs::path program = fs::read_symlink("/proc/self/exe", error).parent_path();
    // For a program at /opt/game/bin/app this tries /opt/game/bin/content, then /opt/game/content.
    for (const fs::path& folder : {program, program.parent_path()}) {
        if (fs::is_directory(folder / "content", error)) return folder / "content";
    }
    return fs::path(SOURCE_FOLDER) / "content";
}

fs::path FindData() {
    if (const auto option = Options::Find("data")) return *option;
    const char* const data = std::getenv("XDG_DATA_HOME");
    if (data && fs::path(data).is_absolute()) return fs::path(data) / "varnley2"; // others are to be ignored
    const char* const home = std::getenv("HOME");
    return fs::path(home && *home ? home : ".") / ".local/share/varnley2";
}

}

const fs::path& Content() {
    if (s_Content.empty()) SetContent(FindContent());
    return s_Content;
}

const fs::path& Data() {
    if (s_Data.empty()) SetData(FindData());
    return s_Data;
}

void SetContent(fs::path folder) {
    s_Content = fs::absolute(folder).lexically_normal();
}

void SetData(fs::path folder) {
    s_Data = fs::absolute(folder).lexically_normal();
    std::error_code error;
    // True only if a folder was really made, so the permissions of one that existed are left as
    // they are.
    if (fs::create_directories(s_Data, error))
        fs::permissions(s_Data, fs::perms::owner_all, error); // its user's alone
    if (error) LogError("The folder " + s_Data.string() + " can't be made: " + error.message());
}

Temporary::Temporary() {
    std::string pattern = (fs::temp_directory_path() / "varnley2-XXXXXX").string();
    // mkdtemp writes the chosen letters over the X's, so pattern then holds the real path.
    if (!mkdtemp(pattern.data())) throw std::runtime_error("No temporary folder could be made");
    m_Path = pattern;
}

Temporary::~Temporary() {
    std::error_code ignored;
    fs::remove_all(m_Path, ignored);
}

}
