/*
 * Holds the GLSL for meshes, the sky and the full-screen passes, and builds each Program when it
 * is first asked for. Mesh programs are variants of one pair of sources, in which feature bits
 * become #define lines that switch parts on. Mesh and sky sources get the Scene block in front;
 * its members must keep the order and types of SceneBlock, because std140 fixes where each one
 * lies. The full-screen programs share a vertex shader without any vertex data, and DrawCover
 * issues the draw call for it. Programs are never freed, so none is destroyed at exit, when the GL
 * context may be gone.
 */
#include "Engine/Render/WorldShaders.h"
#include <epoxy/gl.h>
#include <memory>
#include <unordered_map>

namespace Engine {

namespace {

// Light is reckoned with in linear colours; pictures and the screen hold their square roots, which is close
// to what screens expect and costs one multiplication.

constexpr const char* SceneSource = R"(
layout(std140) uniform Scene {
    mat4 uToScreen;
    mat4 uToShadow;
    vec4 uEye;
    vec4 uSunDirection;
    vec4 uSunColor;
    vec4 uSkyLight;
    vec4 uGroundLight;
    vec4 uFogColor;
    vec4 uFogRange;
    vec4 uLampPlace[4];
    vec4 uLampColor[4];
    vec4 uLampAim[4];
};
)";

// The world matrix comes as three rows, so each coordinate is one dot product. SKINNED first
// blends four joint matrices of three rows each: joint 5 starts at uJoints[15]. The weights must
// add up to 1, as nothing here normalises them. The place for the shadow lookup is moved along the
// normal by uEye.w, once where the surface faces the sun and three times where light only grazes
// it, to keep surfaces from shadowing themselves. Fog grows with gl_Position.w: from 60 to 300, a
// w of 180 gives 120 / 240 = 0.5.
constexpr const char* MeshVertexSource = R"(
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec3 aNormal;
layout(location = 2) in vec2 aUv;
layout(location = 3) in vec4 aColor;
layout(location = 6) in vec4 aWorldX; // the rows of the world matrix
layout(location = 7) in vec4 aWorldY;
layout(location = 8) in vec4 aWorldZ;
layout(location = 9) in vec4 aTint;
layout(location = 10) in vec4 aSpecular;
layout(location = 11) in vec4 aGlow;
layout(location = 12) in vec4 aLamps;
#ifdef SKINNED
layout(location = 4) in vec4 aJoints;
layout(location = 5) in vec4 aWeights;
layout(std140) uniform Joints { vec4 uJoints[3 * 128]; };
#endif
out vec3 vPlace;
out vec4 vNormal; // w: how much sun and shadow it gets
out vec4 vColor;
out vec4 vShade; // place in the shadow map; w: how much the fog hides
out vec2 vUv;
#ifdef SHINY
flat out vec4 vSpecular;
flat out vec3 vGlow;
flat out vec4 vLamps;
#endif
void main() {
    vec4 position = vec4(aPosition, 1.0);
    vec3 normal = aNormal;
#ifdef SKINNED
    vec4 x = vec4(0.0), y = vec4(0.0), z = vec4(0.0);
    for (int i = 0; i < 4; ++i) {
        int joint = int(aJoints[i]) * 3;
        x += uJoints[joint] * aWeights[i];
        y += uJoints[joint + 1] * aWeights[i];
        z += uJoints[joint + 2] * aWeights[i];
    }
    position = vec4(dot(x, position), dot(y, position), dot(z, position), 1.0);
    normal = vec3(dot(x.xyz, normal), dot(y.xyz, normal), dot(z.xyz, normal));
#endif
    vec3 place = vec3(dot(aWorldX, position), dot(aWorldY, position), dot(aWorldZ, position));
    gl_Position = uToScreen * vec4(place, 1.0);
#ifndef SHADOW_ONLY
    vPlace = place;
    vNormal = vec4(dot(aWorldX.xyz, normal), dot(aWorldY.xyz, normal), dot(aWorldZ.xyz, normal), aGlow.w);
    vColor = aColor * aTint;
    vUv = aUv;
    vec3 away = normalize(vNormal.xyz);
    float slant = 1.0 - abs(dot(away, uSunDirection.xyz));
    vShade.xyz = (uToShadow * vec4(place + away * uEye.w * (1.0 + 2.0 * slant), 1.0)).xyz;
    vShade.w = (gl_Position.w - uFogRange.x) * uFogRange.y;
#ifdef SHINY
    vSpecular = aSpecular;
    vGlow = aGlow.xyz;
    vLamps = aLamps;
#endif
#endif
}
)";

// Colours are squared to make them linear, and Tone takes the root again: 1.6 is bent to 0.6 + 1 /
// 3 = 0.93 first, and nothing gets past 1.1. The normal's w works in halves: up to 0.5 it brings
// in the sun, from there to 1 the shadow. Lit averages four lookups and fades to fully lit between
// 0.48 and 0.5 from the map's middle, so shadows have no hard end. Texels with opacity are divided
// by it before lighting, with 0.004 as guard against zero, and TRANSPARENT multiplies it back in
// last.
constexpr const char* MeshFragmentSource = R"(
#ifdef SHADOW_ONLY
void main() {}
#else
in vec3 vPlace;
in vec4 vNormal;
in vec4 vColor;
in vec4 vShade;
in vec2 vUv;
#ifdef SHINY
flat in vec4 vSpecular;
flat in vec3 vGlow;
flat in vec4 vLamps;
#endif
#ifdef TEXTURED
uniform sampler2D uTexture;
uniform float uCutoff;
#endif
uniform sampler2DShadow uShadowMap;
out vec4 oColor;

float Lit() {
    vec3 at = vShade.xyz;
    float size = uSunColor.w;
    float lit = texture(uShadowMap, vec3(at.x - 0.4 * size, at.y - 1.1 * size, at.z))
        + texture(uShadowMap, vec3(at.x + 1.1 * size, at.y - 0.4 * size, at.z))
        + texture(uShadowMap, vec3(at.x + 0.4 * size, at.y + 1.1 * size, at.z))
        + texture(uShadowMap, vec3(at.x - 1.1 * size, at.y + 0.4 * size, at.z));
    vec2 outside = abs(at.xy - 0.5);
    return min(lit * 0.25 + clamp((max(outside.x, outside.y) - 0.48) * 50.0, 0.0, 1.0), 1.0);
}

// Leaves most colours as they are and bends only the brightest ones, so that nothing burns out.
vec3 Tone(vec3 color) {
    vec3 above = max(color - 0.6, 0.0);
    return sqrt(min(color, 0.6) + above / (1.0 + above * 2.0));
}

void main() {
    vec4 color = vColor;
#ifdef TEXTURED
    vec4 texel = texture(uTexture, vUv);
#ifdef CUTOUT
    if (texel.a < uCutoff) discard;
#endif
#if defined(TRANSPARENT) || defined(CUTOUT)
    texel.rgb /= max(texel.a, 0.004);
#endif
    color *= texel;
#endif
#ifdef UNLIT
    oColor = color;
#else
    vec3 albedo = color.rgb * color.rgb;
    vec3 normal = normalize(gl_FrontFacing ? vNormal.xyz : -vNormal.xyz);
    float shadow = clamp(vNormal.w * 2.0 - 1.0, 0.0, 1.0) * uSunDirection.w;
    float sun = clamp(dot(normal, uSunDirection.xyz), 0.0, 1.0) * min(vNormal.w * 2.0, 1.0);
    sun *= 1.0 - shadow + shadow * Lit();
    vec3 around = mix(uGroundLight.rgb, uSkyLight.rgb, normal.y * 0.5 + 0.5);
    vec3 light = around + uSunColor.rgb * sun;
#ifdef SHINY
    vec3 toEye = normalize(uEye.xyz - vPlace);
    float sharpness = exp2(2.0 + vSpecular.w * 8.0);
    float highlight = pow(max(dot(normal, normalize(uSunDirection.xyz + toEye)), 0.0), sharpness) * sun * (0.5 + sharpness * 0.04);
    float edge = 1.0 - max(dot(normal, toEye), 0.0);
    edge *= edge;
    vec3 shine = uSunColor.rgb * highlight + uFogColor.rgb * (edge * edge);
    for (int i = 0; i < 4; ++i) {
        vec3 way = uLampPlace[i].xyz - vPlace;
        float distance2 = dot(way, way);
        vec3 toLamp = way * inversesqrt(distance2);
        float fade = clamp(1.0 - distance2 * uLampPlace[i].w, 0.0, 1.0);
        float cone = clamp((dot(-toLamp, uLampAim[i].xyz) - uLampAim[i].w) * 8.0, 0.0, 1.0);
        light += uLampColor[i].rgb * (fade * fade * cone * vLamps[i] * max(dot(normal, toLamp), 0.0));
    }
    vec3 seen = albedo * light + shine * vSpecular.rgb * vSpecular.rgb + vGlow * vGlow;
#else
    vec3 seen = albedo * light;
#endif
    seen = mix(seen * uGroundLight.w, uFogColor.rgb, clamp(vShade.w, 0.0, 1.0));
    oColor = vec4(Tone(seen), color.a);
#endif
#ifdef TRANSPARENT
    oColor.rgb *= oColor.a;
#else
    oColor.a = 1.0;
#endif
}
#endif
)";

// One triangle that covers everything.
constexpr const char* CoverVertexSource = R"(
out vec2 vUv;
void main() {
    vUv = vec2(gl_VertexID == 1 ? 2.0 : 0.0, gl_VertexID == 2 ? 2.0 : 0.0);
    gl_Position = vec4(vUv * 2.0 - 1.0, 1.0, 1.0);
}
)";

// uToDirection turns a point on the screen back into a direction in the world. The blend towards
// the top colour is 1 - (1 - height)³, so at height 0.5 it is already 0.875 and the horizon's
// colour stays in a low band. Below the horizon the ground takes over completely at a y of -0.25.
// The glow around the sun is the eighth power of the cosine: squared twice, then once more in the
// sum.
constexpr const char* SkyFragmentSource = R"(
in vec2 vUv;
uniform mat4 uToDirection;
uniform vec4 uTop;
uniform vec4 uHorizon;
uniform vec4 uBelow;
out vec4 oColor;
void main() {
    vec4 point = uToDirection * vec4(vUv * 2.0 - 1.0, 1.0, 1.0);
    vec3 direction = normalize(point.xyz);
    float height = clamp(direction.y, 0.0, 1.0);
    vec3 color = mix(uHorizon.rgb, uTop.rgb, 1.0 - (1.0 - height) * (1.0 - height) * (1.0 - height));
    color = mix(color, uBelow.rgb, clamp(-direction.y * 4.0, 0.0, 1.0));
    float sun = max(dot(direction, uSunDirection.xyz), 0.0);
    sun *= sun;
    sun *= sun;
    color += uSunColor.rgb * (0.06 * sun * sun);
    // A grain too fine to see hides the steps between neighbouring colours.
    float grain = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
    oColor = vec4(color + (grain - 0.5) / 255.0, 1.0);
}
)";

// Finds how the brightness changes around a pixel and blends along the edge that runs through it.
constexpr const char* SmoothFragmentSource = R"(
in vec2 vUv;
uniform sampler2D uTexture;
uniform vec2 uPixel;
uniform float uMarked; // 1: what has no opacity is sharp already
out vec4 oColor;
float Brightness(vec2 offset) { return dot(texture(uTexture, vUv + offset * uPixel).rgb, vec3(0.299, 0.587, 0.114)); }
void main() {
    vec4 middle = texture(uTexture, vUv);
    float here = dot(middle.rgb, vec3(0.299, 0.587, 0.114));
    float leftLow = Brightness(vec2(-0.5, -0.5));
    float rightLow = Brightness(vec2(0.5, -0.5));
    float leftHigh = Brightness(vec2(-0.5, 0.5));
    float rightHigh = Brightness(vec2(0.5, 0.5));
    float darkest = min(here, min(min(leftLow, rightLow), min(leftHigh, rightHigh)));
    float brightest = max(here, max(max(leftLow, rightLow), max(leftHigh, rightHigh)));
    vec2 along = vec2(leftHigh + rightHigh - leftLow - rightLow, leftLow + leftHigh - rightLow - rightHigh);
    float weakest = min(abs(along.x), abs(along.y)) + max((leftLow + rightLow + leftHigh + rightHigh) * 0.03125, 0.0078125);
    along = clamp(along / weakest, -8.0, 8.0) * uPixel;
    vec4 near = 0.5 * (texture(uTexture, vUv - along * 0.16667) + texture(uTexture, vUv + along * 0.16667));
    vec4 far = 0.5 * near + 0.25 * (texture(uTexture, vUv - along * 0.5) + texture(uTexture, vUv + along * 0.5));
    float result = dot(far.rgb, vec3(0.299, 0.587, 0.114));
    vec4 smoothed = result < darkest || result > brightest ? near : far;
    oColor = brightest - darkest < max(0.03, brightest * 0.1) ? middle : smoothed;
    oColor = mix(oColor, vec4(mix(middle.rgb, oColor.rgb, middle.a), 1.0), uMarked);
}
)";

// Opacity is scaled along with the colour, which keeps colours that are already multiplied by it
// consistent.
constexpr const char* CopyFragmentSource = R"(
in vec2 vUv;
uniform sampler2D uTexture;
uniform float uStrength;
out vec4 oColor;
void main() { oColor = texture(uTexture, vUv) * uStrength; }
)";

// Averages four diagonal samples and keeps only what lies above 0.72, doubled: 0.9 becomes 0.36,
// while 0.72 and less become black. The opacity written is 0, so the result carries light only.
constexpr const char* BrightestFragmentSource = R"(
in vec2 vUv;
uniform sampler2D uTexture;
uniform vec2 uStep;
out vec4 oColor;
void main() {
    vec3 color = texture(uTexture, vUv + uStep).rgb + texture(uTexture, vUv - uStep).rgb
        + texture(uTexture, vUv + vec2(uStep.x, -uStep.y)).rgb + texture(uTexture, vUv + vec2(-uStep.x, uStep.y)).rgb;
    oColor = vec4(max(color * 0.25 - 0.72, 0.0) * 2.0, 0.0);
}
)";

// Blurs along uStep only, so a round blur takes two passes, one across and one down. The offsets
// lie between pixel centres: with linear filtering each outer lookup mixes two pixels, and five
// lookups cover nine. The weights add up to about 1, which keeps the brightness.
constexpr const char* BlurFragmentSource = R"(
in vec2 vUv;
uniform sampler2D uTexture;
uniform vec2 uStep;
out vec4 oColor;
void main() {
    oColor = texture(uTexture, vUv) * 0.227
        + (texture(uTexture, vUv + uStep * 1.385) + texture(uTexture, vUv - uStep * 1.385)) * 0.316
        + (texture(uTexture, vUv + uStep * 3.231) + texture(uTexture, vUv - uStep * 3.231)) * 0.0703;
}
)";

}

// Every different set of bits gets a program of its own: Textured | Shiny is 34 and makes "Mesh
// TEXTURED SHINY". The reference stays good while the map grows, because the map holds pointers.
Program& WorldShaders::Mesh(std::uint32_t features) {
    static auto* programs = new std::unordered_map<std::uint32_t, std::unique_ptr<Program>>;
    auto& program = (*programs)[features];
    if (!program) {
        // The order must follow Feature, as the name at index n belongs to the bit 1 << n.
        constexpr const char* names[] = {
            "UNLIT", "TEXTURED", "CUTOUT", "TRANSPARENT", "SKINNED", "SHINY", "SHADOW_ONLY"};
        std::string defines, title = "Mesh";
        for (std::uint32_t bit = 0; bit < std::size(names); ++bit) {
            if (!(features & (1u << bit))) continue;
            defines += std::string("#define ") + names[bit] + "\n";
            title += std::string(" ") + names[bit];
        }
        program = std::make_unique<Program>(title, std::string(SceneSource) + MeshVertexSource,
            std::string(SceneSource) + MeshFragmentSource, defines);
    }
    return *program;
}

Program& WorldShaders::Sky() {
    // Only the fragment source needs the Scene block, for the sun; the covering triangle uses
    // nothing from it.
    static auto* program =
        new Program("Sky", CoverVertexSource, std::string(SceneSource) + SkyFragmentSource);
    return *program;
}

// Compares the brightness of the pixel with that of its four corners. If they differ by less than
// 0.03, or a tenth of the brightest where that is more, the pixel stays as it is. Otherwise it is
// blended along the edge, reaching at most 4 pixels each way; when the wide blend leaves the range
// of brightness found before, it has crossed something else and the narrow one is taken. With
// uMarked at 1, opacity only says how much smoothing to apply, and the result is opaque.
Program& WorldShaders::Smooth() {
    static auto* program = new Program("Smooth", CoverVertexSource, SmoothFragmentSource);
    return *program;
}

Program& WorldShaders::Copy() {
    static auto* program = new Program("Copy", CoverVertexSource, CopyFragmentSource);
    return *program;
}

Program& WorldShaders::Brightest() {
    static auto* program = new Program("Brightest", CoverVertexSource, BrightestFragmentSource);
    return *program;
}

Program& WorldShaders::Blur() {
    static auto* program = new Program("Blur", CoverVertexSource, BlurFragmentSource);
    return *program;
}

// The corners are (-1, -1), (3, -1) and (-1, 3), which covers the view without a seam. They lie at
// the far end of the depth range. The caller has to set the program, its textures and the blending
// and depth state first.
void WorldShaders::DrawCover() {
    static GLuint nothing = 0;
    // A core profile draws nothing without a vertex array, even when no attribute is read. This
    // empty one stays bound afterwards, so meshes must bind their own.
    if (!nothing) glGenVertexArrays(1, &nothing);
    glBindVertexArray(nothing);
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

}
