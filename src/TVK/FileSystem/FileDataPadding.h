#pragma once
#include <cstdint>
#include <string>
#include <string_view>

/// Pads data to whole blocks, behind a short header and their length.
namespace TVK::FileSystem::FileDataPadding {

void SetHeader(std::string header); ///< "TFBS" at first
std::int64_t Reserved();            ///< what a frame takes beside its data

std::string Block(std::string_view data, std::int64_t blockSize, std::int64_t minimumNumBlocks = 1);
/// What was framed; data without a frame as they are.
std::string DeBlock(std::string_view data);

}
