/*
 * Keeps a texture's pixels in memory and notes what changed in them, so that the upload can come
 * later. Shared and Load go through a table of weak pointers by name. Load may leave only the file
 * and its size, and ReadFile fetches the pixels before Update or Readable touches them. Update and
 * Replace end in NoteChange, which raises the version and widens the changed areas.
 */
#include "Engine/Render/Texture.h"
#include "Engine/Render/Atlas.h"
#include "Engine/Render/Gpu.h"
#include <algorithm>
#include <unordered_map>
#include <utility>

namespace Engine {

namespace {

std::unordered_map<std::string, std::weak_ptr<Texture>>& SharedTextures() {
    static auto* textures =
        new std::unordered_map<std::string, std::weak_ptr<Texture>>; // outlives every texture
    return *textures;
}

// Texture's constructor is protected and out of reach for make_shared; this type opens it and lets
// Load set m_File.
struct PlainTexture : Texture {
    PlainTexture(int width, int height, const TextureOptions& options, std::string name)
        : Texture(width, height, options, std::move(name)) {}
    void SetFile(std::filesystem::path file) { m_File = std::move(file); }
};

}

void Texture::Area::Add(const Area& other) {
    // An unused area is all zeros, and joining it would stretch the result to the corner: {5, 5,
    // 8, 8} would become {0, 0, 8, 8}.
    if (IsEmpty()) {
        *this = other;
        return;
    }
    left = std::min(left, other.left);
    bottom = std::min(bottom, other.bottom);
    right = std::max(right, other.right);
    top = std::max(top, other.top);
}

Texture::Texture(int width, int height, const TextureOptions& options, std::string name)
    : m_Name(std::move(name)), m_Width(std::max(width, 1)), m_Height(std::max(height, 1)),
      m_Options(options) {
    RaiseVersion();
}

Texture::~Texture() {
    Atlas::Remove(*this);
    Gpu::Release(*this);
    // A newer texture may have taken the name by now; its entry has not expired and stays.
    const auto found = SharedTextures().find(m_Name);
    if (found != SharedTextures().end() && found->second.expired()) SharedTextures().erase(found);
}

std::shared_ptr<Texture> Texture::Create(Image image, const TextureOptions& options, std::string name) {
    auto texture = std::make_shared<PlainTexture>(image.Width(), image.Height(), options, std::move(name));
    texture->Replace(std::move(image));
    return texture;
}

std::shared_ptr<Texture> Texture::Create(int width, int height, const TextureOptions& options) {
    return Create(Image(width, height), options);
}

std::shared_ptr<Texture> Texture::FindShared(const std::string& name) {
    const auto found = SharedTextures().find(name);
    return found == SharedTextures().end() ? nullptr : found->second.lock();
}

std::shared_ptr<Texture> Texture::Shared(const std::string& name,
    const std::function<std::optional<Image>()>& load, const TextureOptions& options) {
    // A living texture is returned as it is, whatever options are asked for here.
    if (auto texture = FindShared(name)) return texture;
    auto image = load();
    if (!image) return nullptr;
    auto texture = Create(std::move(*image), options, name);
    SharedTextures()[name] = texture;
    return texture;
}

std::shared_ptr<Texture> Texture::Load(
    const std::filesystem::path& file, const TextureOptions& options, std::string name) {
    if (name.empty()) name = file.string();
    if (Gpu::IsReady()) return Shared(name, [&] { return Image::Load(file); }, options);
    if (auto texture = FindShared(name)) return texture;
    const auto size = Image::SizeOf(file);
    if (!size) return nullptr;
    auto texture = std::make_shared<PlainTexture>(size->x, size->y, options, name);
    texture->SetFile(file);
    SharedTextures()[name] = texture;
    return texture;
}

void Texture::ReadFile() {
    if (m_File.empty()) return;
    // Taking the path out first means a single attempt. If the picture fails to load or no longer
    // has the noted size, a new image of that size takes its place, since m_Width and m_Height are
    // already in use.
    auto image = Image::Load(std::exchange(m_File, {}));
    m_Pixels = image && image->Width() == m_Width && image->Height() == m_Height ? std::move(*image)
                                                                                 : Image(m_Width, m_Height);
}

const Image* Texture::Readable() {
    if (!m_Options.readable) return nullptr;
    ReadFile();
    return &m_Pixels;
}

const std::shared_ptr<Texture>& Texture::White() {
    static const auto* white =
        new std::shared_ptr<Texture>(Create(Image(4, 4, Pixel()), {}, "White")); // outlives every user
    return *white;
}

void Texture::Update(int x, int y, const Image& part) {
    // Cuts the part to the texture: x = -2 with a width of 5 leaves columns 0 to 2, read from the
    // part's columns 2 to 4.
    const int left = std::max(x, 0), right = std::min(x + part.Width(), m_Width);
    const int bottom = std::max(y, 0), top = std::min(y + part.Height(), m_Height);
    if (left >= right || bottom >= top) return;
    ReadFile();
    if (m_Handle && !m_Options.readable && !m_Share)
        Gpu::Upload(*this); // or the pixels between two changes would be lost
    if (m_Pixels.IsEmpty()) m_Pixels = Image(m_Width, m_Height);
    for (int row = bottom; row < top; ++row) {
        // Images count their rows from the top, textures from the bottom: with y = 10 and a height
        // of 4, row 10 reads the part's row 3 and row 13 its row 0.
        const int from = part.Height() - 1 - (row - y);
        for (int column = left; column < right; ++column)
            m_Pixels.At(column, m_Height - 1 - row) = part.At(column - x, from);
    }
    NoteChange({left, bottom, right, top});
}

void Texture::Replace(Image image) {
    if (image.Width() != m_Width || image.Height() != m_Height) {
        Atlas::Remove(*this);
        Gpu::Release(*this);
        m_Width = std::max(image.Width(), 1);
        m_Height = std::max(image.Height(), 1);
    }
    // A file still waiting to be read would otherwise overwrite the new pixels later.
    m_File.clear();
    m_Pixels = std::move(image);
    NoteChange({0, 0, m_Width, m_Height});
}

void Texture::RaiseVersion() {
    static std::uint32_t versions = 0;
    // One counter serves all textures and begins at 1, which leaves 0 free to mean none.
    m_Version = ++versions;
}

void Texture::NoteChange(const Area& area) {
    RaiseVersion();
    m_Changed.Add(area);
    if (m_Share) {
        m_ChangedInAtlas.Add(area);
        Atlas::NoteChange(*this);
    }
}

}
