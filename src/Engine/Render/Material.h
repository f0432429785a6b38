#pragma once
#include "Engine/Core/Math.h"
#include "Engine/Render/ContentValue.h"
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace Engine {

class Texture;

enum class Surface {
    Opaque,
    Cutout, ///< opaque, with holes where the texture's opacity is below "_Cutoff"
    Transparent,
    Additive
};

enum class ShaderKind { Lit, Unlit, Effect };

/// The values that every shader knows.
struct MaterialLook {
    Color color;                      ///< "_Color"
    Color specular{0.2f, 0.2f, 0.2f}; ///< "_SpecColor"
    Color emission{0, 0, 0};          ///< "_Emission"
    float shininess = 0.3f;           ///< "_Shininess", from 0 to 1
    float cutoff = 0.5f;              ///< "_Cutoff"
    std::shared_ptr<Texture> texture; ///< "_MainTex"
};

/// How a surface looks: a shader, and named colours, numbers and textures. Shared by everything that is drawn
/// with it; whoever wants a look of its own takes a copy.
///
/// Shaders: "Lit" (sun, sky, shadows, highlights), "Unlit", and either of them with " On Top", which covers
/// everything drawn before. Any other name is one of DrawList2D's effects.
class Material {
public:
    static std::shared_ptr<Material> Create(std::string name, std::string shader = "Lit");
    std::shared_ptr<Material> Copy() const;

    const std::string& Name() const { return m_Name; }
    void SetName(std::string name) { m_Name = std::move(name); }
    const std::string& Shader() const { return m_Shader; }
    void SetShader(std::string shader);
    ShaderKind Kind() const { return m_Kind; }
    bool IsOnTop() const { return m_OnTop; }

    Surface GetSurface() const { return m_Surface; }
    void SetSurface(Surface surface) { m_Surface = surface; }
    bool IsTransparent() const { return m_Surface == Surface::Transparent || m_Surface == Surface::Additive; }
    bool IsTwoSided() const { return m_TwoSided; }
    void SetTwoSided(bool twoSided) { m_TwoSided = twoSided; }

    /// Lower ones are drawn first. Opaque surfaces have 2000, transparent ones 3000, unless set otherwise.
    int RenderOrder() const {
        return m_RenderOrder ? m_RenderOrder : IsTransparent() || m_OnTop ? 3000 : 2000;
    }
    void SetRenderOrder(int order) { m_RenderOrder = order; } ///< 0 goes back to the surface's own

    /// Whether there is a value of that name and kind: set before, or known to every shader.
    bool HasColor(std::string_view name) const;
    bool HasNumber(std::string_view name) const;
    /// White, 0 or none where there is none.
    Color GetColor(std::string_view name) const;
    float GetNumber(std::string_view name) const;
    std::shared_ptr<Texture> GetTexture(std::string_view name) const;
    void SetColor(std::string_view name, const Color& color);
    void SetNumber(std::string_view name, float number);
    void SetTexture(std::string_view name, std::shared_ptr<Texture> texture);

    const MaterialLook& Look() const { return m_Look; }
    MaterialLook& Look() { return m_Look; }

    /// Values that only some shaders know.
    using Value = std::variant<Color, float, std::shared_ptr<Texture>>;
    struct Extra {
        std::string name;
        Value value;
    };
    const std::vector<Extra>& Extras() const { return m_Extras; }

private:
    Material() = default;
    template <class T>
    const T* Find(std::string_view name) const;
    void SetExtra(std::string_view name, Value value);

    std::string m_Name;
    std::string m_Shader;
    MaterialLook m_Look;
    std::vector<Extra> m_Extras;
    Surface m_Surface = Surface::Opaque;
    ShaderKind m_Kind = ShaderKind::Lit;
    int m_RenderOrder = 0;
    bool m_TwoSided = false;
    bool m_OnTop = false;
};

template <>
struct CustomValue<std::shared_ptr<Material>> {
    using Type = Detail::ContentValue<Material>;
};

}
