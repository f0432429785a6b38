#pragma once
#include "Engine/Core/Math.h"
#include <cstdint>
#include <filesystem>
#include <optional>
#include <span>
#include <vector>

namespace Engine {

/// One pixel, or a colour in the form that vertices carry. Opacity is apart: colours are not multiplied by
/// it.
struct Pixel {
    std::uint8_t r = 255, g = 255, b = 255, a = 255;

    Pixel() = default;
    constexpr Pixel(std::uint8_t red, std::uint8_t green, std::uint8_t blue, std::uint8_t alpha = 255)
        : r(red), g(green), b(blue), a(alpha) {}
    Pixel(const Color& color);
    operator Color() const { return {r / 255.0f, g / 255.0f, b / 255.0f, a / 255.0f}; }
    bool operator==(const Pixel&) const = default;
};

/// A picture in memory. The first row is the top one, as in files. May be used on any thread.
class Image {
public:
    Image() = default;
    Image(int width, int height, Pixel fill = {0, 0, 0, 0});

    /// Reads PNG or JPEG. None for anything else, for damaged data and for pictures of more than MaxSide.
    static std::optional<Image> Decode(std::span<const std::uint8_t> file);
    static std::optional<Image> Load(const std::filesystem::path& file);
    /// Width and height, without reading the rest.
    static std::optional<Vector2Int> SizeOf(const std::filesystem::path& file);
    static constexpr int MaxSide = 16384;

    std::vector<std::uint8_t> ToPng() const;
    std::vector<std::uint8_t> ToJpeg(int quality = 90) const; ///< without opacity
    /// Writes a PNG, or a JPEG where the name ends in ".jpg". False where that fails.
    bool Save(const std::filesystem::path& file) const;

    bool IsEmpty() const { return m_Pixels.empty(); }
    int Width() const { return m_Width; }
    int Height() const { return m_Height; }
    Pixel& At(int x, int y) { return m_Pixels[static_cast<std::size_t>(y) * m_Width + x]; }
    Pixel At(int x, int y) const { return m_Pixels[static_cast<std::size_t>(y) * m_Width + x]; }
    std::span<Pixel> Pixels() { return m_Pixels; }
    std::span<const Pixel> Pixels() const { return m_Pixels; }

    /// The part that begins at the given column and row; what lies outside is transparent.
    Image Crop(int x, int y, int width, int height) const;
    /// The same picture in another size, smoothly.
    Image Resized(int width, int height) const;

private:
    int m_Width = 0;
    int m_Height = 0;
    std::vector<Pixel> m_Pixels;
};

}
