/*
 * Frames data as header, eight bytes of length and the data, then fills up with zeros to whole
 * blocks; DeBlock uses the stored length to drop the filling. Both read one shared header, so a
 * frame is recognised only while the header it was made with is set.
 */
#include "TVK/FileSystem/FileDataPadding.h"
#include <algorithm>
#include <stdexcept>

namespace TVK::FileSystem::FileDataPadding {

namespace {

constexpr std::size_t LengthSize = 8;

std::string& Header() {
    static std::string header = "TFBS";
    return header;
}

}

void SetHeader(std::string header) {
    Header() = std::move(header);
}

/// The header counts twice: frames that exist were made that way.
std::int64_t Reserved() {
    return static_cast<std::int64_t>(2 * Header().size() + LengthSize);
}

std::string Block(std::string_view data, std::int64_t blockSize, std::int64_t minimumNumBlocks) {
    if (blockSize <= 0) throw std::invalid_argument("FileDataPadding: a block must have a size");
    const auto length = static_cast<std::int64_t>(data.size());
    // With "TFBS" 16 bytes are reserved: 100 bytes in blocks of 64 give 116 / 64 + 1 = 2 blocks.
    // An exact fit such as 48 bytes also gets a further block.
    const std::int64_t blocks = std::max((Reserved() + length) / blockSize + 1, minimumNumBlocks);
    std::string frame = Header();
    // The lowest byte goes first whatever the machine's byte order; DeBlock reads it the same way.
    for (std::size_t i = 0; i < LengthSize; ++i)
        frame += static_cast<char>(length >> 8 * i);
    frame += data;
    frame.resize(static_cast<std::size_t>(blocks * blockSize), '\0');
    return frame;
}

std::string DeBlock(std::string_view data) {
    const std::size_t start = Header().size() + LengthSize;
    // The size check also ensures that all length bytes are there and that the subtraction below
    // can't wrap.
    if (static_cast<std::int64_t>(data.size()) < Reserved() || !data.starts_with(Header()))
        return std::string(data);
    std::uint64_t length = 0;
    for (std::size_t i = 0; i < LengthSize; ++i)
        length |= static_cast<std::uint64_t>(static_cast<unsigned char>(data[Header().size() + i])) << 8 * i;
    return std::string(length <= data.size() - start ? data.substr(start, length) : data);
}

}
