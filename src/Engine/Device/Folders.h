#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// Where the program reads and writes.
namespace Folders {

/// Everything a designer would change; never written to. The start option "content" names it; else it is
/// found in the program's folder, beside that, or in the source tree.
const std::filesystem::path& Content();

/// What the program keeps for this user. The start option "data" moves it. Made at the first call.
const std::filesystem::path& Data();

void SetContent(std::filesystem::path folder);
void SetData(std::filesystem::path folder);

/// A new empty folder that is deleted with this object.
class Temporary {
public:
    Temporary();
    ~Temporary();
    Temporary(const Temporary&) = delete;

    const std::filesystem::path& Path() const { return m_Path; }

private:
    std::filesystem::path m_Path;
};

}

/// How sure a write must be. Kept: it outlives a power cut that comes right after it.
enum class WriteSafety { Quick, Kept };

/// Replaces the file as a whole: whoever reads it, also after a crash in between, finds the old or the new
/// content. Makes missing folders. False, with an error in the log, where that fails. From any thread.
bool WriteFile(
    const std::filesystem::path& path, std::string_view content, WriteSafety safety = WriteSafety::Kept);

/// None where there is no such file or it can't be read; only the second is logged. From any thread.
std::optional<std::string> ReadFile(const std::filesystem::path& path);

/// The files of a folder and of those below it, with their whole paths, in the order of their names; only
/// those with that ending, such as ".json", where one is given.
std::vector<std::filesystem::path> ListFiles(
    const std::filesystem::path& folder, std::string_view ending = {});

/// Renames a file that can't be understood, so that it is neither used nor lost. Answers its new path.
std::filesystem::path KeepAside(const std::filesystem::path& path);

}
