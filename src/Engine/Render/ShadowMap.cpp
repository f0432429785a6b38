/*
 * Draws the depth of shadow casters as the sun sees them, in two maps: one with still things, and
 * one that adds moving things to a copy of it. Update turns bounds into the sun's space, picks the
 * region to cover, sorts casters into batches and compares fingerprints with those of the last
 * call. Only what has changed is drawn again. FindMovingShadows then works from the boxes that the
 * latest Update gathered.
 */
#include "Engine/Render/ShadowMap.h"
#include "Engine/Render/Fingerprint.h"
#include "Engine/Render/Gpu.h"
#include "Engine/Render/WorldShaders.h"
#include <algorithm>
#include <epoxy/gl.h>
#include <glm/common.hpp>
#include <glm/ext/matrix_clip_space.hpp>
#include <glm/ext/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>

namespace Engine {

// Makes the texture and framebuffer at first use, then binds the framebuffer for drawing and
// reading. Both layers get the same format and size, which copying depth between them requires.
void ShadowMap::Layer::Bind() {
    if (!texture) {
        glGenTextures(1, &texture);
        glBindTexture(GL_TEXTURE_2D, texture);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT16, Side, Side, 0, GL_DEPTH_COMPONENT,
            GL_UNSIGNED_SHORT, nullptr);
        for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
        for (const GLenum wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
            glTexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
        // Sampling gives the outcome of a depth comparison instead of the depth, as
        // sampler2DShadow expects.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
        glGenFramebuffers(1, &framebuffer);
        glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, texture, 0);
        const GLenum none = GL_NONE;
        // There is no colour attachment, so colour output is turned off.
        glDrawBuffers(1, &none);
        glReadBuffer(GL_NONE);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
}

ShadowMap::~ShadowMap() {
    if (!Gpu::IsReady()) return;
    for (const Layer& layer : {m_Still, m_All}) {
        if (!layer.texture) continue;
        glDeleteTextures(1, &layer.texture);
        glDeleteFramebuffers(1, &layer.framebuffer);
    }
}

/// Takes the part of the casters that falls into the picture. The region stays as it is while it still does,
/// so that still shadows need not be drawn anew whenever the camera moves a little.
void ShadowMap::ChooseRegion(const Bounds& casters, const Bounds& seen) {
    Bounds needed{glm::max(casters.min, seen.min), glm::min(casters.max, seen.max)};
    needed.min.z = casters.min.z; // what stands between the sun and the picture counts wherever it is
    needed.max.z = casters.max.z;
    // No caster reaches the picture; the region stays as it was, perhaps empty.
    if (needed.min.x >= needed.max.x || needed.min.y >= needed.max.y) return;
    const Vector3 size = needed.Size();
    const float side = std::max(size.x, size.y);
    const bool covers = glm::all(glm::lessThanEqual(m_Region.min, needed.min)) &&
        glm::all(glm::greaterThanEqual(m_Region.max, needed.max));
    // A region more than twice as wide as needed is given up even if it covers everything, as its
    // pixels would be too coarse.
    if (!m_Region.IsEmpty() && covers && m_Region.Size().x <= side * 2) return;
    const Vector3 whole = casters.Size();
    const float wholeSide = std::max(whole.x, whole.y);
    const bool takesAll = wholeSide * 1.2f <= side * 2; // then no camera will ask for more
    const Vector3 center = takesAll ? casters.Center() : needed.Center();
    // Leaves a margin for the camera to move in. With 10 needed, the new region is 12 wide and is
    // kept while it covers the need and is at most twice as wide. If the casters together span 15,
    // then 15 * 1.2 = 18 fits under 20, and the region is laid around them all.
    const float half = (takesAll ? wholeSide : side) * 0.6f;
    // The added 0.5 keeps the depth range above zero even for flat casters.
    const Vector3 reach(half, half, size.z * 0.6f + 0.5f);
    m_Region = {center - reach, center + reach};
}

// `bounds[i]` must belong to `items[i]`. Changes the bound framebuffer, viewport and depth, blend
// and cull state when it draws, so the caller has to set its own again.
void ShadowMap::Update(std::span<const DrawItem> items, std::span<const Bounds> bounds,
    const Vector3& towardsSun, std::span<const Vector3> seen) {
    const Quaternion turn = LookRotation(-towardsSun);
    // The region is measured in the sun's space, so it means nothing once the sun has turned.
    if (turn != m_Turn) m_Region = {};
    m_Turn = turn;
    const Matrix4 toSun = glm::mat4_cast(glm::conjugate(turn));
    Bounds casters, picture;
    for (std::size_t i = 0; i < items.size(); ++i) {
        if (items[i].castsShadow) casters.Add(bounds[i].Transformed(toSun));
    }
    for (const Vector3& corner : seen)
        picture.Add(Vector3(toSun * Vector4(corner, 1)));
    ChooseRegion(casters, picture);

    m_Calls = 0;
    m_StillBatches.Clear();
    m_MovingBatches.Clear();
    m_StillBoxes.clear();
    m_MovingBoxes.clear();
    Fingerprint still, moving;
    // Region and turn decide where everything lands in the map. Having them in the still print
    // means that a change of either redraws both layers.
    still.Add(m_Region);
    still.Add(m_Turn);
    for (std::size_t i = 0; i < items.size() && !m_Region.IsEmpty(); ++i) {
        const DrawItem& item = items[i];
        const Bounds box = bounds[i].Transformed(toSun);
        const bool isInside = box.max.x >= m_Region.min.x && box.min.x <= m_Region.max.x &&
            box.max.y >= m_Region.min.y && box.min.y <= m_Region.max.y;
        if (!isInside) continue;
        // Still things count here even if they cast nothing, because moving shadows can fall on
        // them.
        if (item.still) m_StillBoxes.push_back(box);
        if (!item.castsShadow) continue;
        if (!item.still) m_MovingBoxes.push_back(box);
        Fingerprint& print = item.still ? still : moving;
        print.Add(item.mesh->Version());
        print.Add(item.part);
        print.Add(item.world);
        // A pose can change while mesh and world matrix stay the same.
        if (item.joints) {
            for (const Matrix4& joint : *item.joints)
                print.Add(joint);
        }
        (item.still ? m_StillBatches : m_MovingBatches).Add(item, 0);
    }

    const bool stillChanged = still.Value() != m_StillPrint;
    const bool movingChanged = moving.Value() != m_MovingPrint;
    m_StillPrint = still.Value();
    m_MovingPrint = moving.Value();
    if (m_Current && !stillChanged && !movingChanged) return;

    // With no region the batches are empty; a box of size 2 avoids dividing by zero in the
    // projection.
    const Vector3 low = m_Region.IsEmpty() ? Vector3(-1, -1, -1) : m_Region.min,
                  high = m_Region.IsEmpty() ? Vector3(1, 1, 1) : m_Region.max;
    const Matrix4 toScreen = glm::orthoLH_NO(low.x, high.x, low.y, high.y, low.z, high.z) * toSun;
    // Takes screen coordinates from -1..1 to 0..1, the range for looking up a texture and its
    // depth.
    const Matrix4 half =
        glm::scale(glm::translate(Matrix4(1), Vector3(0.5f, 0.5f, 0.5f)), Vector3(0.5f, 0.5f, 0.5f));
    m_ToMap = half * toScreen;

    static GLuint block = 0;
    if (!block) glGenBuffers(1, &block);
    SceneBlock scene;
    scene.toScreen = toScreen;
    // Place 0 is where Program puts the "Scene" block.
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, block);
    glBufferData(GL_UNIFORM_BUFFER, sizeof(scene), &scene, GL_STREAM_DRAW);
    glViewport(0, 0, Side, Side);
    glEnable(GL_DEPTH_TEST);
    glDepthMask(GL_TRUE);
    glDisable(GL_BLEND);
    glDisable(GL_CULL_FACE);
    glEnable(GL_POLYGON_OFFSET_FILL);
    // Pushes the stored depth a little away from the sun, so that surfaces do not darken
    // themselves.
    glPolygonOffset(1.5f, 2);
    if (stillChanged || !m_Current) {
        // The second map was copied from the old still one, so it has to be copied in full again.
        m_HasAll = false;
        m_Still.Bind();
        glClear(GL_DEPTH_BUFFER_BIT);
        m_StillBatches.Draw(toScreen);
        m_Calls += m_StillBatches.CallCount();
    }
    m_Current = m_Still.texture;
    if (!m_MovingBatches.IsEmpty()) {
        m_All.Bind();
        // Bind has set both targets to the second map; reading now comes from the still map, for
        // the copies below.
        glBindFramebuffer(GL_READ_FRAMEBUFFER, m_Still.framebuffer);
        // After a full copy, only the places where moving things were drawn last time need
        // restoring. That saves copying the whole map whenever something moves.
        if (!m_HasAll) m_DrawnOver.assign(1, m_Region);
        for (const Bounds& box : m_DrawnOver)
            CopyStill(box);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, m_All.framebuffer);
        m_DrawnOver = m_MovingBoxes;
        m_HasAll = true;
        m_MovingBatches.Draw(toScreen);
        m_Calls += m_MovingBatches.CallCount();
        m_Current = m_All.texture;
    }
    glDisable(GL_POLYGON_OFFSET_FILL);
}

// Rounds outwards by a pixel or more, so that no edge of an old shadow stays behind. In a region
// 16 wide a unit is 128 pixels, so a box from 2 to 3 copies pixels 255 to 386.
void ShadowMap::CopyStill(const Bounds& box) const {
    const Vector3 scale = static_cast<float>(Side) / m_Region.Size();
    const auto pixel = [](float value) { return std::clamp(static_cast<int>(value), 0, Side); };
    const int left = pixel((box.min.x - m_Region.min.x) * scale.x - 1),
              right = pixel((box.max.x - m_Region.min.x) * scale.x + 2);
    const int bottom = pixel((box.min.y - m_Region.min.y) * scale.y - 1),
              top = pixel((box.max.y - m_Region.min.y) * scale.y + 2);
    glBlitFramebuffer(left, bottom, right, top, left, bottom, right, top, GL_DEPTH_BUFFER_BIT, GL_NEAREST);
}

void ShadowMap::FindMovingShadows(std::vector<std::array<Vector3, 8>>& shadows) const {
    shadows.clear();
    // Three pixels of the map to each side, but none in depth.
    const Vector3 border = Vector3(1, 1, 0) * (3 * Grain());
    for (const Bounds& caster : m_MovingBoxes) {
        Bounds shadow{caster.min - border, caster.max + border};
        for (const Bounds& below : m_StillBoxes) {
            const bool isHit = below.max.x >= shadow.min.x && below.min.x <= shadow.max.x &&
                below.max.y >= shadow.min.y && below.min.y <= shadow.max.y;
            // Depth grows away from the sun, so this stretches the space down to the farthest
            // still box under the caster.
            if (isHit) shadow.max.z = std::max(shadow.max.z, below.max.z);
        }
        auto& corners = shadows.emplace_back();
        // The bits of i choose the sides: 5 is binary 101, so largest x, smallest y, largest z.
        // m_Turn brings the corner back into the world.
        for (int i = 0; i < 8; ++i) {
            corners[i] = m_Turn *
                Vector3(i & 1 ? shadow.max.x : shadow.min.x, i & 2 ? shadow.max.y : shadow.min.y,
                    i & 4 ? shadow.max.z : shadow.min.z);
        }
    }
}

}
