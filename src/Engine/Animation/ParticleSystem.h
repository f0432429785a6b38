#pragma once
#include "Engine/Animation/Curve.h"
#include "Engine/Render/DrawList2D.h"
#include "Engine/Render/Sprite.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Object.h"
#include <cstdint>
#include <vector>

namespace Engine {

class Camera;

/// Many small pictures that fly: confetti, smoke, sparks. Each has its own random course; the shared random
/// source of the game is left alone. It lives and ends on the scaled time, whether it is drawn or not.
class ParticleSystem : public Component {
public:
    enum class Shape { Point, Sphere, Cone, Box };

    static void Describe(TypeBuilder<ParticleSystem>& type);

    void Play(); ///< from the beginning; does nothing while its object is inactive
    void Stop(); ///< nothing new comes; what flies goes on
    void Clear();
    void Emit(int count);
    bool IsPlaying() const { return m_IsPlaying; }
    float PlayingTime() const { return m_Time; }
    /// Nothing comes any more and nothing flies.
    bool IsStopped() const { return !m_IsPlaying && m_Particles.empty(); }
    std::size_t Count() const { return m_Particles.size(); }

    /// Fills a list with what flies, facing the right and up given; on screens those are x and y. `place`
    /// leads from where it flies to the list.
    void AddTo(
        DrawList2D& list, const Vector3& right, const Vector3& up, const Matrix4& place = Matrix4(1)) const;

    void Enabled() override;
    void Disabled() override;

    bool playOnStart = true; ///< whenever it becomes active
    bool loop = false;
    float duration = 1; ///< how long new ones come
    float rate = 10;    ///< a second
    int burst = 0;      ///< at once, when it begins
    int most = 500;
    Vector2 lifetime{1, 1}; ///< each range from least to most
    Vector2 speed{1, 1};
    Vector2 size{0.2f, 0.2f};
    Vector2 spin{0, 0}; ///< degrees a second
    Vector3 gravity{0, 0, 0};
    float drag = 0;
    Shape shape = Shape::Point;
    Vector3 shapeSize{1, 1, 1}; ///< radius or half edges
    float angle = 25;           ///< of a cone around the object's up
    std::vector<Color> colors;  ///< each begins with one of them, at random
    Curve fade;                 ///< opacity over its life
    Curve grow;                 ///< size over its life
    Curve tint;                 ///< multiplies red, green and blue over its life
    Curve haste;                ///< multiplies the speed over its life
    float pace = 1;             ///< multiplies the speed of all
    bool flutter = false;       ///< turns over like paper
    bool additive = false;
    bool inWorld = true;     ///< flies on freely when the object moves
    bool drawsItself = true; ///< off where a screen draws it
    std::shared_ptr<Sprite> sprite;

private:
    struct Particle {
        Vector3 position;
        Vector3 velocity;
        Color color;
        float age = 0;
        float life = 1;
        float size = 1;
        float turn = 0;
        float spin = 0;
    };

    static void AdvanceAll(float dt);
    static void DrawAll(const Camera& camera, std::vector<struct DrawListItem>& lists);
    void Advance(float dt);
    void Move(Particle& particle, float dt) const;
    bool Add(); ///< false when none can come
    float Random();
    float Between(const Vector2& range) { return range.x + (range.y - range.x) * Random(); }

    std::vector<Particle> m_Particles;
    DrawList2D m_List;
    float m_Time = 0;
    float m_Due = 0; ///< parts of a particle that wait to come
    std::uint32_t m_Random = 0;
    bool m_IsPlaying = false;
    bool m_JustEnabled = false;
};

}
