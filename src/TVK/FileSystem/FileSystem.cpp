/*
 * Gives the program its file operations on top of std::filesystem and the engine's whole-file
 * reads and writes. Writing text goes through writing bytes, and reading text goes through reading
 * bytes, followed by decoding according to the byte order mark. The data path is one shared string
 * that starts as the engine's data folder; the functions here take full paths and don't add it
 * themselves.
 */
#include "TVK/FileSystem/FileSystem.h"
#include "Engine/Core/Text.h"
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <stdexcept>

namespace TVK::FileSystem {

namespace fs = std::filesystem;

namespace {

// The path is set up at the first call, so it is ready even for code that runs during static
// initialisation. The setter assigns through this reference, so references handed out earlier show
// the new path.
std::string& DataPath() {
    static std::string path = Engine::Folders::Data().string();
    return path;
}

// The iterator yields entries in no defined order, so they are sorted to give the same list on
// each call. The results carry the given path in front, and a missing folder throws.
template <class Test>
std::vector<std::string> Entries(const std::string& path, const Test& test) {
    std::vector<std::string> entries;
    for (const auto& entry : fs::directory_iterator(path)) {
        if (test(entry)) entries.push_back(entry.path().string());
    }
    std::sort(entries.begin(), entries.end());
    return entries;
}

std::string FromUtf16Bytes(std::string_view bytes, bool littleEndian) {
    std::u16string text;
    // Units take two bytes each, so an odd byte at the end is left out.
    for (std::size_t i = 0; i + 1 < bytes.size(); i += 2) {
        const auto first = static_cast<unsigned char>(bytes[i]);
        const auto second = static_cast<unsigned char>(bytes[i + 1]);
        // The bytes 41 00 are "A" (0x0041) in little endian; big endian has them as 00 41.
        text += static_cast<char16_t>(littleEndian ? first | second << 8 : first << 8 | second);
    }
    return Engine::Text::FromUtf16(text);
}

}

const std::string& Application::PersistentDataPath() {
    return DataPath();
}
void Application::SetPersistentDataPath(std::string path) {
    DataPath() = std::move(path);
}

bool Directory::Exists(const std::string& path) {
    return fs::is_directory(path);
}
void Directory::CreateDirectory(const std::string& path) {
    fs::create_directories(path);
}

std::vector<std::string> Directory::GetDirectories(const std::string& path) {
    return Entries(path, [](const fs::directory_entry& entry) { return entry.is_directory(); });
}

std::vector<std::string> Directory::GetFiles(const std::string& path) {
    return Entries(path, [](const fs::directory_entry& entry) { return !entry.is_directory(); });
}

void Directory::Delete(const std::string& path, bool recursive) {
    // fs::remove and fs::remove_all take plain files too, so without this check a file's path
    // would delete the file.
    if (!fs::is_directory(path)) throw std::runtime_error("There is no folder " + path);
    // Without recursive, a folder that still has entries makes fs::remove throw. The cast only
    // brings its bool to the count type of the other branch.
    recursive ? fs::remove_all(path) : static_cast<std::uintmax_t>(fs::remove(path));
}

bool File::Exists(const std::string& path) {
    return fs::exists(path) && !fs::is_directory(path);
}

void File::WriteAllText(const std::string& path, std::string_view text) {
    WriteAllBytes(path, text);
}

void File::WriteAllBytes(const std::string& path, std::string_view bytes, Engine::WriteSafety safety) {
    if (!Engine::WriteFile(path, bytes, safety))
        throw std::runtime_error("The file " + path + " can't be written");
}

void File::AppendAllText(const std::string& path, std::string_view text) {
    // Binary mode keeps line ends as they are given, and a missing file is created.
    std::ofstream file(path, std::ios::app | std::ios::binary);
    // Flushing here brings a failed write to light while it can still be thrown; the destructor
    // would swallow it.
    if (!file.write(text.data(), static_cast<std::streamsize>(text.size())).flush())
        throw std::runtime_error("The file " + path + " can't be written");
}

std::string File::ReadAllBytes(const std::string& path) {
    std::optional<std::string> bytes = Engine::ReadFile(path);
    if (!bytes) throw std::runtime_error("The file " + path + " can't be read");
    return std::move(*bytes);
}

std::string File::ReadAllText(const std::string& path) {
    std::string text = ReadAllBytes(path);
    // The mark itself is not part of the text and is cut off in each case. Without a mark the
    // bytes are returned as they are.
    if (text.starts_with("\xEF\xBB\xBF")) return text.substr(3);
    if (text.starts_with("\xFF\xFE")) return FromUtf16Bytes(std::string_view(text).substr(2), true);
    if (text.starts_with("\xFE\xFF")) return FromUtf16Bytes(std::string_view(text).substr(2), false);
    return text;
}

void File::Move(const std::string& source, const std::string& destination) {
    // A rename may silently replace an existing file, so the destination is checked first.
    if (fs::exists(destination)) throw std::runtime_error("There is a file " + destination + " already");
    fs::rename(source, destination);
}

void File::Copy(const std::string& source, const std::string& destination) {
    // Without options, copy_file itself throws where the destination exists.
    fs::copy_file(source, destination);
}

void File::Delete(const std::string& path) {
    // fs::remove would also delete an empty folder.
    if (fs::is_directory(path)) throw std::runtime_error(path + " is a folder");
    fs::remove(path);
}

std::string Path::Combine(std::string_view path, std::initializer_list<std::string_view> parts) {
    fs::path result(path);
    for (const std::string_view part : parts)
        result /= part;
    // Paths come out alike on every platform: "a" and "b\c" give "a/b/c".
    return Engine::Text::Replace(result.string(), "\\", "/");
}

std::string FileSystemCache::ReadAllBytes(const std::string& path) {
    return File::ReadAllBytes(path);
}
void FileSystemCache::WriteAllBytes(const std::string& path, std::string_view bytes) {
    File::WriteAllBytes(path, bytes);
}
void FileSystemCache::Tick() {}

}
