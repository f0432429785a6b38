/*
 * Reads the archive format: a header, the stored assets and an index behind them. Open and
 * FromMemory differ only in the source they pass on, a function that returns a range of bytes
 * counted from the bundle's start. The constructor checks the header and the index's checksum
 * before ReadIndex takes the entries apart; Read later fetches one entry, unpacks it if needed and
 * compares its checksum. What doesn't fit ends in a BundleError.
 */
#include "Engine/Assets/BundleFile.h"
#include "Engine/Assets/Bundle.h"
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>
#include <zlib.h>

namespace Engine {

namespace {

constexpr std::uint64_t MostPacking = 1032; // zlib packs nothing tighter than that

/// Takes numbers and texts off the front of the bytes.
class Cursor {
public:
    explicit Cursor(std::string_view bytes) : m_Rest(bytes) {}
    bool AtEnd() const { return m_Rest.empty(); }

    // The view points into the bytes given to the constructor, so those must outlive it.
    std::string_view Text(std::size_t size) {
        if (size > m_Rest.size()) throw BundleError("Its index is cut off");
        const std::string_view text = m_Rest.substr(0, size);
        m_Rest.remove_prefix(size);
        return text;
    }

    template <class Number>
    Number Next() {
        // The lowest byte comes first, whatever the machine: 0x34 0x12 gives 0x1234. Without the
        // cast to unsigned char, a byte from 0x80 up could be sign-extended and spoil the higher
        // bits.
        Number number = 0;
        const std::string_view bytes = Text(sizeof number);
        for (std::size_t i = 0; i < sizeof number; i++) {
            number |=
                static_cast<Number>(static_cast<Number>(static_cast<unsigned char>(bytes[i])) << (8 * i));
        }
        return number;
    }

private:
    std::string_view m_Rest;
};

std::uint32_t Checksum(std::string_view bytes) {
    return static_cast<std::uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

// Owns the descriptor. Copying is ruled out because two owners would close the same number twice.
struct OpenFile {
    int number;
    explicit OpenFile(const std::filesystem::path& path) : number(open(path.c_str(), O_RDONLY | O_CLOEXEC)) {}
    ~OpenFile() {
        if (number >= 0) close(number);
    }
    OpenFile(const OpenFile&) = delete;
};

}

std::shared_ptr<const BundleFile> BundleFile::Open(const std::filesystem::path& path, std::uint64_t offset) {
    // Shared with the read function below, so the file stays open as long as some copy of that
    // function lives.
    const auto file = std::make_shared<OpenFile>(path);
    struct stat status{};
    if (file->number < 0 || fstat(file->number, &status) != 0) throw BundleError(std::strerror(errno));
    const auto length = static_cast<std::uint64_t>(status.st_size);
    // This check also keeps length - offset below from wrapping round.
    if (!S_ISREG(status.st_mode) || offset > length) throw BundleError("There is no bundle at that place");

    const auto read = [file, offset](std::uint64_t from, std::uint64_t size) {
        std::string bytes(size, '\0');
        std::size_t done = 0;
        while (done < bytes.size()) {
            const auto place = static_cast<off_t>(offset + from + done);
            // pread takes its place as an argument and leaves the descriptor's own position alone,
            // so reads on several threads don't disturb each other. It may deliver less than asked
            // for, hence the loop.
            const ssize_t count = pread(file->number, bytes.data() + done, bytes.size() - done, place);
            if (count < 0 && errno == EINTR) continue;
            if (count <= 0)
                throw BundleError(count == 0 ? "The file has become shorter" : std::strerror(errno));
            done += static_cast<std::size_t>(count);
        }
        return bytes;
    };
    return std::shared_ptr<const BundleFile>(new BundleFile(read, length - offset));
}

std::shared_ptr<const BundleFile> BundleFile::FromMemory(std::string bytes) {
    const std::uint64_t size = bytes.size();
    const auto read = [bytes = std::make_shared<const std::string>(std::move(bytes))](
                          std::uint64_t from, std::uint64_t count) { return bytes->substr(from, count); };
    return std::shared_ptr<const BundleFile>(new BundleFile(read, size));
}

BundleFile::BundleFile(Source source, std::uint64_t available) : m_Source(std::move(source)) {
    if (available < BundleHeader::Size) throw BundleError("It is too short for a bundle");
    const std::string start = m_Source(0, BundleHeader::Size);
    Cursor header(start);
    if (header.Text(8) != BundleHeader::Magic) throw BundleError("It is no bundle");
    const auto size = header.Next<std::uint64_t>();
    const auto index = header.Next<std::uint64_t>();
    const auto checksum = header.Next<std::uint32_t>();
    if (size > available) throw BundleError("It is cut off");
    // With both bounds kept, size - index can't wrap, and the index lies wholly behind the header.
    if (index < BundleHeader::Size || index > size) throw BundleError("Its header is damaged");

    const std::string bytes = m_Source(index, size - index);
    if (Checksum(bytes) != checksum) throw BundleError("Its index is damaged");
    ReadIndex(bytes, index);
}

// The end is where the index begins; no asset may reach past it.
void BundleFile::ReadIndex(std::string_view index, std::uint64_t end) {
    Cursor cursor(index);
    while (!cursor.AtEnd()) {
        BundleEntry entry;
        entry.offset = cursor.Next<std::uint64_t>();
        entry.stored = cursor.Next<std::uint64_t>();
        entry.size = cursor.Next<std::uint64_t>();
        entry.checksum = cursor.Next<std::uint32_t>();
        // The name's length stands in front of it as a 16-bit number.
        entry.name = cursor.Text(cursor.Next<std::uint16_t>());
        // Comparing with end - offset avoids a sum that could overflow. The last test refuses
        // sizes that packing can't reach: 10 stored bytes may claim 11000 (11000 / 1032 = 10) but
        // not 20000 (19), so a small entry can't demand a huge buffer.
        if (entry.offset > end || entry.stored > end - entry.offset || entry.stored > entry.size ||
            entry.size / MostPacking > entry.stored) {
            throw BundleError("Its index leads astray at " + entry.name);
        }
        if (entry.size > BundleEntry::MostBytes)
            throw BundleError("Its asset " + entry.name + " is too large");
        m_Entries.push_back(std::move(entry));
    }
    // The room is reserved first, so the strings don't move while m_Places is filled from them.
    m_Names.reserve(m_Entries.size());
    for (const BundleEntry& entry : m_Entries) {
        m_Names.push_back(entry.name);
        // The number is the place in m_Names and in m_Entries alike, which is why Read can use it
        // for the entries.
        if (!m_Places.emplace(m_Names.back(), m_Names.size() - 1).second)
            throw BundleError("It names " + entry.name + " twice");
    }
}

std::string BundleFile::Read(std::string_view name) const {
    const auto found = m_Places.find(name);
    if (found == m_Places.end()) throw BundleError("It has no asset " + std::string(name));
    const BundleEntry& entry = m_Entries[found->second];

    std::string bytes = m_Source(entry.offset, entry.stored);
    // Equal sizes mean that the bytes are stored as they are; ReadIndex has ruled out a larger
    // stored size.
    if (entry.stored < entry.size) {
        std::string whole(entry.size, '\0');
        // Goes in as the room available and comes back as the bytes written. Data that unpacks to
        // less still gives Z_OK, so the size is compared too.
        uLongf size = entry.size;
        const int result = uncompress(reinterpret_cast<Bytef*>(whole.data()), &size,
            reinterpret_cast<const Bytef*>(bytes.data()), bytes.size());
        if (result != Z_OK || size != entry.size)
            throw BundleError("Its asset " + entry.name + " is damaged");
        bytes = std::move(whole);
    }
    // The checksum belongs to the unpacked bytes, so it is compared only here, for both kinds of
    // entry.
    if (Checksum(bytes) != entry.checksum) throw BundleError("Its asset " + entry.name + " is damaged");
    return bytes;
}

}
