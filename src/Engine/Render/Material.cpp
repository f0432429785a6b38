/*
 * Keeps a material's colours, numbers and textures under names. Names in the three tables lead to
 * members of m_Look, and others to entries in m_Extras. Reading and writing both try the tables
 * first, so they agree on where a value lives.
 */
#include "Engine/Render/Material.h"
#include <algorithm>
#include <span>
#include <type_traits>

namespace Engine {

namespace {

template <class T>
struct KnownValue {
    std::string_view name;
    // Points to a member rather than to a value, so one constant table serves every look.
    T MaterialLook::* member;
};

constexpr KnownValue<Color> Colors[] = {
    {"_Color", &MaterialLook::color},
    {"_SpecColor", &MaterialLook::specular},
    {"_Emission", &MaterialLook::emission},
};
constexpr KnownValue<float> Numbers[] = {
    {"_Shininess", &MaterialLook::shininess},
    {"_Cutoff", &MaterialLook::cutoff},
};
constexpr KnownValue<std::shared_ptr<Texture>> Textures[] = {
    {"_MainTex", &MaterialLook::texture},
};

// The spans differ in type, so the choice must be made at compile time for the return type to be
// deduced.
template <class T>
constexpr auto KnownValues() {
    if constexpr (std::is_same_v<T, Color>)
        return std::span(Colors);
    else if constexpr (std::is_same_v<T, float>)
        return std::span(Numbers);
    else
        return std::span(Textures);
}

/// The member of a look that has this name, or none.
template <class T, class Look>
auto* FindKnown(Look& look, std::string_view name) {
    using Result = std::conditional_t<std::is_const_v<Look>, const T, T>;
    for (const auto& known : KnownValues<T>()) {
        if (known.name == name) return static_cast<Result*>(&(look.*known.member));
    }
    return static_cast<Result*>(nullptr);
}

}

std::shared_ptr<Material> Material::Create(std::string name, std::string shader) {
    // The constructor is private, which rules out std::make_shared.
    std::shared_ptr<Material> material(new Material);
    material->m_Name = std::move(name);
    material->SetShader(std::move(shader));
    return material;
}

// The new material has its own values but shares the textures they point to.
std::shared_ptr<Material> Material::Copy() const {
    return std::shared_ptr<Material>(new Material(*this));
}

void Material::SetShader(std::string shader) {
    constexpr std::string_view onTop = " On Top";
    m_Shader = std::move(shader);
    // Views m_Shader, so it must be taken after the move. "Unlit On Top" leaves "Unlit" here and
    // sets m_OnTop, while m_Shader keeps the full name.
    std::string_view plain = m_Shader;
    m_OnTop = plain.ends_with(onTop);
    if (m_OnTop) plain.remove_suffix(onTop.size());
    m_Kind = plain == "Lit" ? ShaderKind::Lit : plain == "Unlit" ? ShaderKind::Unlit : ShaderKind::Effect;
}

template <class T>
const T* Material::Find(std::string_view name) const {
    if (const T* known = FindKnown<T>(m_Look, name)) return known;
    for (const Extra& extra : m_Extras) {
        // Gives null when the name holds another type, so a number stored under a name is not
        // found as a colour.
        if (extra.name == name) return std::get_if<T>(&extra.value);
    }
    return nullptr;
}

bool Material::HasColor(std::string_view name) const {
    return Find<Color>(name) != nullptr;
}
bool Material::HasNumber(std::string_view name) const {
    return Find<float>(name) != nullptr;
}

Color Material::GetColor(std::string_view name) const {
    const Color* color = Find<Color>(name);
    return color ? *color : Color();
}

float Material::GetNumber(std::string_view name) const {
    const float* number = Find<float>(name);
    return number ? *number : 0;
}

std::shared_ptr<Texture> Material::GetTexture(std::string_view name) const {
    const auto* texture = Find<std::shared_ptr<Texture>>(name);
    return texture ? *texture : nullptr;
}

void Material::SetColor(std::string_view name, const Color& color) {
    if (Color* known = FindKnown<Color>(m_Look, name))
        *known = color;
    else
        SetExtra(name, color);
}

void Material::SetNumber(std::string_view name, float number) {
    if (float* known = FindKnown<float>(m_Look, name))
        *known = number;
    else
        SetExtra(name, number);
}

void Material::SetTexture(std::string_view name, std::shared_ptr<Texture> texture) {
    if (auto* known = FindKnown<std::shared_ptr<Texture>>(m_Look, name))
        *known = std::move(texture);
    else
        SetExtra(name, std::move(texture));
}

// Keeps one entry per name. A new value replaces the old one even if its type differs, so setting
// a number drops a colour of the same name. The tables go by type too: a number named "_Color"
// ends up here, beside the colour in m_Look.
void Material::SetExtra(std::string_view name, Value value) {
    const auto found = std::find_if(
        m_Extras.begin(), m_Extras.end(), [&](const Extra& extra) { return extra.name == name; });
    if (found != m_Extras.end())
        found->value = std::move(value);
    else
        m_Extras.push_back({std::string(name), std::move(value)});
}

}
