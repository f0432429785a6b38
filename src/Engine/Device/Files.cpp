/*
 * Reads, writes, lists and renames files with POSIX calls and std::filesystem. Writing fills a new
 * file beside the target and then renames it over the target, so that a reader never meets half a
 * file. Descriptors belong to the small File class, which closes them on each way out. The only
 * state shared between calls is an atomic counter that keeps the names of the new files apart.
 */
#include "Engine/Core/Log.h"
#include "Engine/Device/Folders.h"
#include <algorithm>
#include <atomic>
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>
#include <utility>

namespace Engine {

namespace fs = std::filesystem;

namespace {

class File {
public:
    File(const fs::path& path, int flags, int mode = 0)
        : m_Number(open(path.c_str(), flags | O_CLOEXEC, mode)) {}
    ~File() { Close(); }
    File(const File&) = delete;

    bool IsOpen() const { return m_Number >= 0; }
    int Number() const { return m_Number; }
    // The number is cleared as it is closed, so the destructor doesn't close it again; by then the
    // system may have given the same number to another file. One that never opened counts as
    // closed well.
    bool Close() { return m_Number < 0 || close(std::exchange(m_Number, -1)) == 0; }

    bool Write(std::string_view content) {
        while (!content.empty()) {
            const ssize_t written = write(m_Number, content.data(), content.size());
            if (written < 0 && errno == EINTR) continue;
            if (written <= 0) return false;
            // The system may take only a part: if 4096 of 10000 bytes were written, the loop goes
            // on with the other 5904.
            content.remove_prefix(static_cast<std::size_t>(written));
        }
        return true;
    }

private:
    int m_Number;
};

bool WriteNew(const fs::path& path, std::string_view content, WriteSafety safety) {
    File file(path, O_WRONLY | O_CREAT | O_TRUNC, 0644);
    // The content is synced before WriteFile renames it, or a power cut could leave the new name
    // on missing content. Close is called here because it can still report a failed write, which
    // the destructor would drop.
    return file.IsOpen() && file.Write(content) &&
        (safety == WriteSafety::Quick || fsync(file.Number()) == 0) && file.Close();
}

}

bool WriteFile(const fs::path& path, std::string_view content, WriteSafety safety) {
    static std::atomic<int> s_Count = 0;
    // Made absolute first, as a bare "a.json" has no parent path to create or to sync.
    const fs::path folder = fs::absolute(path).parent_path();
    std::error_code error;
    fs::create_directories(folder, error);

    // It must lie in the target's folder, as rename can't cross file systems. Process 4711 might
    // write "a.json.4711-0.new": the process id separates programs, the counter separates threads
    // and calls.
    fs::path beside = path;
    beside +=
        "." + std::to_string(getpid()) + "-" + std::to_string(s_Count++) + ".new"; // others may write it too
    if (!WriteNew(beside, content, safety) || std::rename(beside.c_str(), path.c_str()) != 0) {
        LogError("The file " + path.string() + " can't be written: " + std::strerror(errno));
        unlink(beside.c_str());
        return false;
    }
    if (safety == WriteSafety::Kept)
        fsync(File(folder, O_RDONLY | O_DIRECTORY).Number()); // keeps the new name too
    return true;
}

std::optional<std::string> ReadFile(const fs::path& path) {
    const auto failed = [&path](int reason) {
        if (reason != ENOENT && reason != ENOTDIR)
            LogError("The file " + path.string() + " can't be read: " + std::strerror(reason));
        return std::nullopt;
    };
    const File file(path, O_RDONLY);
    struct stat status{};
    if (!file.IsOpen() || fstat(file.Number(), &status) != 0) return failed(errno);
    if (S_ISDIR(status.st_mode)) return failed(EISDIR);

    std::string content;
    // A file of 10 bytes gets 11: the first read brings 10, the second has room for one more and
    // brings 0, which is the end. Files under /proc report a size of 0; they start with one byte,
    // and the buffer doubles as it fills.
    content.resize(
        static_cast<std::size_t>(status.st_size) + 1); // one more byte shows that the end was reached
    std::size_t size = 0;
    while (true) {
        const ssize_t count = read(file.Number(), content.data() + size, content.size() - size);
        if (count < 0 && errno == EINTR) continue;
        if (count < 0) return failed(errno);
        if (count == 0) break;
        size += static_cast<std::size_t>(count);
        if (size == content.size()) content.resize(size * 2);
    }
    content.resize(size);
    return content;
}

std::vector<fs::path> ListFiles(const fs::path& folder, std::string_view ending) {
    std::vector<fs::path> files;
    std::error_code error;
    // A built program's content folder is made of links.
    const auto options = fs::directory_options::follow_directory_symlink;
    // An error ends the walk, and what was found up to then is returned; a missing folder gives an
    // empty list.
    for (fs::recursive_directory_iterator entry(folder, options, error), end; !error && entry != end;
        entry.increment(error)) {
        std::error_code ignored;
        if (entry->is_regular_file(ignored) && entry->path().native().ends_with(ending))
            files.push_back(entry->path());
    }
    std::sort(files.begin(), files.end());
    return files;
}

fs::path KeepAside(const fs::path& path) {
    fs::path aside = path;
    aside += ".damaged";
    // Rename would replace an existing file, so a free name is sought: "a.json.damaged", then
    // "a.json.damaged2", then "a.json.damaged3".
    for (int i = 2; fs::exists(aside); i++) {
        aside = path;
        aside += ".damaged" + std::to_string(i);
    }
    std::error_code error;
    fs::rename(path, aside, error);
    if (error) LogError("The damaged file " + path.string() + " can't be renamed: " + error.message());
    return aside;
}

}
