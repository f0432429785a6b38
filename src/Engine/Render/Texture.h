#pragma once
#include "Engine/Render/ContentValue.h"
#include "Engine/Render/Image.h"
#include <functional>
#include <memory>
#include <string>

namespace Engine {

enum class TextureFilter { Nearest, Linear };
enum class TextureWrap { Clamp, Repeat };

struct TextureOptions {
    TextureFilter filter = TextureFilter::Linear;
    TextureWrap wrap = TextureWrap::Clamp;
    bool mipmaps = true;   ///< clean when drawn smaller
    bool readable = false; ///< keeps its pixels in memory, for hit tests by opacity and the like
};

/// A picture to draw with. It reaches the graphics card when it is first drawn, so it may be made, changed
/// and dropped without any display. Main thread only.
///
/// Coordinates count from the lower left corner, in pixels or, as u and v, from 0 to 1. Small clamped
/// textures share one large one when they are drawn in a DrawList2D; nobody has to care.
class Texture {
public:
    static std::shared_ptr<Texture> Create(
        Image image, const TextureOptions& options = {}, std::string name = {});
    /// An empty one to fill by Update, such as a page of letters. Pages of AtlasPage x AtlasPage draw best.
    static std::shared_ptr<Texture> Create(int width, int height, const TextureOptions& options = {});
    static constexpr int AtlasPage = 1024;

    /// The texture of that name while anybody holds it; else a new one from what `load` gives. None where
    /// that gives nothing.
    static std::shared_ptr<Texture> Shared(const std::string& name,
        const std::function<std::optional<Image>()>& load, const TextureOptions& options = {});
    /// The same for a picture file, under its path or another name. While there is no display only its size
    /// is read, and the rest when somebody needs it.
    static std::shared_ptr<Texture> Load(
        const std::filesystem::path& file, const TextureOptions& options = {}, std::string name = {});
    static const std::shared_ptr<Texture>& White();

    virtual ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    const std::string& Name() const { return m_Name; }
    int Width() const { return m_Width; }
    int Height() const { return m_Height; }
    Vector2 Size() const { return {m_Width, m_Height}; }
    const TextureOptions& Options() const { return m_Options; }

    /// Replaces the part whose lower left corner is x, y.
    void Update(int x, int y, const Image& part);
    /// Replaces everything. Where the size changes, draw lists that show it have to be filled anew.
    void Replace(Image image);

    /// Another number after every change, and for every texture.
    std::uint32_t Version() const { return m_Version; }

    /// Its pixels where it is readable.
    const Image* Readable();

protected:
    Texture(int width, int height, const TextureOptions& options, std::string name);

    std::string m_Name;
    int m_Width;
    int m_Height;
    TextureOptions m_Options;
    std::filesystem::path m_File; ///< what is still to be read
    std::uint32_t m_Version;
    std::uint32_t m_Handle = 0; ///< the graphics card's name for it; 0 until it is drawn

private:
    friend class Atlas;
    friend class DrawList2D;
    friend class Gpu;

    /// What changed since the last upload, in pixels from the lower left corner.
    struct Area {
        int left = 0, bottom = 0, right = 0, top = 0;
        bool IsEmpty() const { return left >= right; }
        void Add(const Area& other);
    };
    void NoteChange(const Area& area);
    void RaiseVersion();
    static std::shared_ptr<Texture> FindShared(const std::string& name);
    void ReadFile(); ///< where that has not been done yet
    bool HasPixels() const { return !m_Pixels.IsEmpty() || !m_File.empty(); }

    Image m_Pixels; ///< until uploaded; for good where readable or in the atlas
    Area m_Changed;
    Area m_ChangedInAtlas;
    std::uint32_t m_Share = 0;  ///< its place in the atlas; 0 for none
    std::uint32_t m_HeldBy = 0; ///< the draw list that noted it last
};

template <>
struct CustomValue<std::shared_ptr<Texture>> {
    using Type = Detail::ContentValue<Texture>;
};

}
