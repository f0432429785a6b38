#pragma once
#include "Engine/Device/Folders.h"
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

/// The one road to files: moving the data path moves all that the program stores. Every failure reaches the
/// caller as an exception with the path in its text.
namespace TVK::FileSystem {

namespace Application {

/// The folder for everything that is stored: this user's data folder, unless it was moved.
const std::string& PersistentDataPath();
void SetPersistentDataPath(std::string path);

}

namespace Directory {

bool Exists(const std::string& path);
void CreateDirectory(const std::string& path); ///< with any missing parents
std::vector<std::string> GetDirectories(const std::string& path);
std::vector<std::string> GetFiles(const std::string& path); ///< not those in folders below
void Delete(const std::string& path, bool recursive = false);

}

namespace File {

bool Exists(const std::string& path);
// These two replace a file as a whole: a crash in between leaves the old one.
void WriteAllText(const std::string& path, std::string_view text);
void WriteAllBytes(
    const std::string& path, std::string_view bytes, Engine::WriteSafety safety = Engine::WriteSafety::Kept);
void AppendAllText(const std::string& path, std::string_view text);
std::string ReadAllBytes(const std::string& path);
std::string ReadAllText(const std::string& path);
// Both fail where the destination exists.
void Move(const std::string& source, const std::string& destination);
void Copy(const std::string& source, const std::string& destination);
void Delete(const std::string& path); ///< a missing file is no failure

}

namespace Path {

/// Joins the parts with "/"; an absolute one replaces all before it.
std::string Combine(std::string_view path, std::initializer_list<std::string_view> parts);
template <class... Parts>
std::string Combine(std::string_view path, const Parts&... parts) {
    return Combine(path, {std::string_view(parts)...});
}

}

/// Where a platform may keep files in memory; this one doesn't.
namespace FileSystemCache {

std::string ReadAllBytes(const std::string& path);
void WriteAllBytes(const std::string& path, std::string_view bytes);
void Tick();

}

}
