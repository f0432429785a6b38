#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace Engine {

/// How a bundle lies in a file or in memory: a header, the packed assets, and the index that names them.
/// All numbers are little-endian.
struct BundleHeader {
    static constexpr char Magic[9] = "VBUNDLE1";
    static constexpr std::size_t Size = 8 + 8 + 8 + 4;

    std::uint64_t size = 0;     ///< of the whole bundle, which may lie inside a larger file
    std::uint64_t index = 0;    ///< where the index begins; it reaches to the end
    std::uint32_t checksum = 0; ///< of the index
};

struct BundleEntry {
    static constexpr std::uint64_t MostBytes = 1ull << 30;
    static constexpr std::size_t MostNameBytes = 1024;

    std::string name;
    std::uint64_t offset = 0; ///< from the start of the bundle
    std::uint64_t stored = 0; ///< bytes in the bundle; fewer than `size` where it is compressed
    std::uint64_t size = 0;
    std::uint32_t checksum = 0; ///< of the asset as it was
};

/// The reading half. It never changes once it is open, so any thread may read from it.
class BundleFile {
public:
    /// Throw BundleError where it is no whole, sound bundle.
    static std::shared_ptr<const BundleFile> Open(const std::filesystem::path& path, std::uint64_t offset);
    static std::shared_ptr<const BundleFile> FromMemory(std::string bytes);

    const std::vector<std::string>& Names() const { return m_Names; }
    bool Contains(std::string_view name) const { return m_Places.contains(name); }
    /// Throws BundleError where the asset is damaged or isn't there.
    std::string Read(std::string_view name) const;

private:
    /// Answers that many bytes from a place in the bundle; throws where there are fewer.
    using Source = std::function<std::string(std::uint64_t offset, std::uint64_t size)>;

    BundleFile(Source source, std::uint64_t available);
    void ReadIndex(std::string_view index, std::uint64_t end);

    Source m_Source;
    std::vector<BundleEntry> m_Entries;
    std::vector<std::string> m_Names;
    std::unordered_map<std::string_view, std::size_t> m_Places; ///< keys lie in m_Names
};

}
