#pragma once
#include "Engine/Core/Math.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Object.h"
#include <vector>

namespace Engine {

/// One way of looking at the scene: a pose, a lens, and perhaps somebody to follow. It draws nothing; a
/// camera rig looks through the enabled one of the highest rank.
class VirtualCamera : public Component {
public:
    enum class Body {
        Still,  ///< where its object stands
        Offset, ///< at a fixed distance from whom it follows, in the world's directions
        Behind, ///< the same, in the directions of whom it follows
        Orbit,  ///< on a circle around whom it follows
        Track   ///< on a line through the world
    };

    struct Pose {
        Vector3 position{0, 0, 0};
        Quaternion rotation{1, 0, 0, 0};
        float fieldOfView = 50;
    };

    static void Describe(TypeBuilder<VirtualCamera>& type);

    /// The pose after another moment.
    Pose Follow(float dt);
    /// Forgets where it was, so that it doesn't swing over from there.
    void Jump() { m_IsPlaced = false; }

    void Enabled() override;
    void Disabled() override;

    float fieldOfView = 50;
    int rank = 0;
    Body body = Body::Still;
    Ref<Object> follow;
    Vector3 offset{0, 0, 0};
    float damping = 0; ///< seconds that it lags behind

    float orbitAngle = 0; ///< in degrees
    float orbitRadius = 10;
    float orbitHeight = 5;

    std::vector<Vector3> track;
    float trackPosition = 0;   ///< from 0 at its beginning to 1 at its end
    bool trackFollows = false; ///< moves to the place nearest to whom it follows

    Ref<Object> lookAt;
    Vector3 lookOffset{0, 0, 0};

private:
    bool IsLed() const; ///< it doesn't stand where the program puts it
    Vector3 Wanted();
    Vector3 OnTrack(float position) const;
    float NearestOnTrack(const Vector3& point) const;

    bool m_IsPlaced = false;
    Vector3 m_Position{0, 0, 0};
    Vector3 m_LookPoint{0, 0, 0};
};

}
