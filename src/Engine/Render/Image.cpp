/*
 * Turns PNG and JPEG bytes into four-byte pixels and back, and cuts or scales pictures, with the
 * stb libraries doing the coding and filtering. Load passes through Decode, and Save through ToPng
 * or ToJpeg. Pixels go to and from stb by plain casts, so Pixel must stay exactly four bytes in
 * the order r, g, b, a.
 */
#include "Engine/Render/Image.h"
#include "Engine/Core/Log.h"
#include "Engine/Device/Folders.h"
#include <algorithm>
#include <cmath>
#include <cstring>
#include <fstream>
#include <memory>
#include <stb/stb_image.h>
#include <stb/stb_image_resize.h>
#include <stb/stb_image_write.h>

namespace Engine {

namespace {

// Rounds to the nearest step, so 0.5 becomes 128; values outside 0 to 1 are clamped first.
std::uint8_t ToByte(float value) {
    return static_cast<std::uint8_t>(std::lround(std::clamp(value, 0.0f, 1.0f) * 255));
}

// Asks for at least one byte beyond the start, which also keeps memcmp within short or empty
// files.
bool StartsWith(std::span<const std::uint8_t> file, std::string_view start) {
    return file.size() > start.size() && std::memcmp(file.data(), start.data(), start.size()) == 0;
}

// stb may deliver a file in several pieces, so each is added to the end.
void Collect(void* target, void* bytes, int count) {
    auto& file = *static_cast<std::vector<std::uint8_t>*>(target);
    const auto* first = static_cast<const std::uint8_t*>(bytes);
    file.insert(file.end(), first, first + count);
}

}

Pixel::Pixel(const Color& color)
    : r(ToByte(color.r)), g(ToByte(color.g)), b(ToByte(color.b)), a(ToByte(color.a)) {}

// Negative sides become 0. The pixel count uses the members, which are declared before m_Pixels
// and so are already clamped.
Image::Image(int width, int height, Pixel fill)
    : m_Width(std::max(width, 0)), m_Height(std::max(height, 0)),
      m_Pixels(static_cast<std::size_t>(m_Width) * m_Height, fill) {}

std::optional<Image> Image::Decode(std::span<const std::uint8_t> file) {
    // stb reads more formats than these two, so the others are turned away by their first bytes.
    if (!StartsWith(file, "\x89PNG") && !StartsWith(file, "\xff\xd8\xff")) return std::nullopt;
    const int size = static_cast<int>(std::min<std::size_t>(file.size(), INT32_MAX));
    int width, height, channels;
    // Reads only the header, so that a picture that is too large is refused before memory is taken
    // for it. At MaxSide squared the pixels already need 1 GiB.
    if (!stbi_info_from_memory(file.data(), size, &width, &height, &channels)) return std::nullopt;
    if (width > MaxSide || height > MaxSide) return std::nullopt;
    // The 4 asks for four channels whatever the file has; where opacity is missing, stb fills in
    // 255.
    const std::unique_ptr<stbi_uc, void (*)(void*)> pixels(
        stbi_load_from_memory(file.data(), size, &width, &height, &channels, 4), stbi_image_free);
    if (!pixels) return std::nullopt;
    Image image;
    image.m_Width = width;
    image.m_Height = height;
    const auto* first = reinterpret_cast<const Pixel*>(pixels.get());
    image.m_Pixels.assign(first, first + static_cast<std::size_t>(width) * height);
    return image;
}

std::optional<Image> Image::Load(const std::filesystem::path& file) {
    const std::string bytes = ReadFile(file).value_or("");
    auto image = Decode({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()});
    if (!image) LogWarning("No picture in " + file.string());
    return image;
}

std::optional<Vector2Int> Image::SizeOf(const std::filesystem::path& file) {
    Vector2Int size;
    int channels;
    if (stbi_info(file.c_str(), &size.x, &size.y, &channels) && size.x <= MaxSide && size.y <= MaxSide)
        return size;
    LogWarning("No picture in " + file.string());
    return std::nullopt;
}

std::vector<std::uint8_t> Image::ToPng() const {
    std::vector<std::uint8_t> file;
    if (!IsEmpty())
        stbi_write_png_to_func(Collect, &file, m_Width, m_Height, 4, m_Pixels.data(), m_Width * 4);
    return file;
}

std::vector<std::uint8_t> Image::ToJpeg(int quality) const {
    std::vector<std::uint8_t> file;
    if (!IsEmpty()) stbi_write_jpg_to_func(Collect, &file, m_Width, m_Height, 4, m_Pixels.data(), quality);
    return file;
}

bool Image::Save(const std::filesystem::path& file) const {
    const auto bytes = file.extension() == ".jpg" ? ToJpeg() : ToPng();
    std::ofstream stream(file, std::ios::binary);
    stream.write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    // Closing writes out what is still buffered, so a full disk shows in good() below.
    stream.close();
    return !bytes.empty() && stream.good();
}

// Copies only the columns and rows that overlap. With a picture 10 wide, x = -2 and width = 5,
// first is 2 and last is 5, so source columns 0 to 2 land in columns 2 to 4 and the first two stay
// transparent.
Image Image::Crop(int x, int y, int width, int height) const {
    Image part(width, height);
    const int first = std::clamp(-x, 0, part.m_Width);
    const int last = std::clamp(m_Width - x, first, part.m_Width);
    for (int row = std::max(0, -y); row < std::min(part.m_Height, m_Height - y); ++row) {
        const Pixel* from = &m_Pixels[static_cast<std::size_t>(row + y) * m_Width];
        std::copy(from + x + first, from + x + last,
            &part.m_Pixels[static_cast<std::size_t>(row) * part.m_Width + first]);
    }
    return part;
}

Image Image::Resized(int width, int height) const {
    Image result(width, height);
    if (IsEmpty() || result.IsEmpty()) return result;
    // Strides of 0 mean rows without gaps. The 4 and 3 name four channels with opacity in the
    // last, so stb weighs colours by opacity and transparent pixels do not bleed into their
    // neighbours.
    stbir_resize_uint8_generic(reinterpret_cast<const unsigned char*>(m_Pixels.data()), m_Width, m_Height, 0,
        reinterpret_cast<unsigned char*>(result.m_Pixels.data()), width, height, 0, 4, 3, 0, STBIR_EDGE_CLAMP,
        STBIR_FILTER_DEFAULT, STBIR_COLORSPACE_LINEAR, nullptr);
    return result;
}

}
