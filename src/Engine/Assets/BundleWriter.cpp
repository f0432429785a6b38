/*
 * Builds a bundle in memory: Add checks, packs and checksums each asset as it comes, and Finish
 * lays the kept entries out as header, assets and index. Finish changes nothing in the writer, so
 * more can be added and Finish called again.
 */
#include "Engine/Assets/Bundle.h"
#include "Engine/Assets/BundleFile.h"
#include <algorithm>
#include <zlib.h>

namespace Engine {

namespace {

template <class Number>
void Append(std::string& bytes, Number number) {
    // Lowest byte first, whatever the machine's own order. Callers name the type, as it decides
    // how many bytes go out.
    for (std::size_t i = 0; i < sizeof number; i++)
        bytes += static_cast<char>(number >> (8 * i));
}

std::uint32_t Checksum(std::string_view bytes) {
    return static_cast<std::uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

/// The smaller form, where it is smaller by a tenth at least: reading it costs time.
std::string Pack(std::string_view bytes) {
    std::string packed(compressBound(bytes.size()), '\0');
    // Goes in as the room there is and comes out as the packed length.
    uLongf size = packed.size();
    const int result = compress2(reinterpret_cast<Bytef*>(packed.data()), &size,
        reinterpret_cast<const Bytef*>(bytes.data()), bytes.size(), Z_BEST_COMPRESSION);
    // Of 100 bytes, a packed form of 90 is kept; one of 91 is dropped for the bytes as they were.
    if (result != Z_OK || size > bytes.size() - bytes.size() / 10) return std::string(bytes);
    packed.resize(size);
    return packed;
}

}

void BundleWriter::Add(std::string name, std::string_view bytes) {
    const bool isTaken = std::any_of(
        m_Entries.begin(), m_Entries.end(), [&name](const Entry& entry) { return entry.name == name; });
    if (isTaken) throw BundleError("The bundle has an asset " + name + " already");
    if (name.empty() || name.size() > BundleEntry::MostNameBytes)
        throw BundleError("An asset needs a name of at most 1024 bytes");
    if (bytes.size() > BundleEntry::MostBytes) throw BundleError("The asset " + name + " is too large");
    m_Entries.push_back({std::move(name), Pack(bytes), bytes.size(), Checksum(bytes)});
}

std::string BundleWriter::Finish() const {
    std::string assets;
    std::string index;
    for (const Entry& entry : m_Entries) {
        // Counted from the start of the bundle, so the first asset stands at 28, right behind the
        // header.
        Append<std::uint64_t>(index, BundleHeader::Size + assets.size());
        Append<std::uint64_t>(index, entry.stored.size());
        Append<std::uint64_t>(index, entry.size);
        Append<std::uint32_t>(index, entry.checksum);
        // The cast loses nothing, as Add lets no name above 1024 bytes in.
        Append<std::uint16_t>(index, static_cast<std::uint16_t>(entry.name.size()));
        index += entry.name;
        assets += entry.stored;
    }
    // Eight bytes: the text ends before the closing zero of Magic.
    std::string bundle = BundleHeader::Magic;
    Append<std::uint64_t>(bundle, BundleHeader::Size + assets.size() + index.size());
    Append<std::uint64_t>(bundle, BundleHeader::Size + assets.size());
    Append<std::uint32_t>(bundle, Checksum(index));
    return bundle + assets + index;
}

}
