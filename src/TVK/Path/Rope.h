#pragma once
#include "Engine/Core/Math.h"
#include "Engine/Core/Types.h"
#include <utility>
#include <vector>

namespace TVK::Path {

using Engine::Vector3;

/// Hanging ropes: rows of points, one link apart, that sag and settle. Each hangs from its first point, and
/// from its last where that is fixed.
class Rope {
public:
    struct Chain {
        std::vector<Vector3> points;
        float chainLength = 0;
        int numPoints = 2; ///< how many points Check makes
        float linkLength = 0;
        bool lastPointIsFixed = false;
        float actualChainLength = 0; ///< measured by the last update

        static void Describe(Engine::TypeBuilder<Chain>& type);
    };

    /// Ties the first points of chains together.
    struct Joint {
        Vector3 position{0};
        std::vector<int> chains;

        static void Describe(Engine::TypeBuilder<Joint>& type);
    };

    struct Mass {
        float m;
        Vector3 p{0}, v{0}, f{0};
        bool fixed_ = false;

        void Simulate(float dt);
    };

    struct Spring {
        int p0, p1; ///< masses
        float constant, length, friction;
    };

    static constexpr int POINTS_UPPER_LIMIT = 1000;
    static constexpr int POINTS_LOWER_LIMIT = 2;

    std::vector<Chain> chain;
    std::vector<Joint> joint;
    float linkLength = 50; ///< this, friction and constant are the springs'
    float friction = 1;
    float constant = 1;
    float mass = 0.05f;
    bool gravity = false; ///< off: Step does nothing
    int iterations = 100;
    bool loosen = false;     ///< lets the first point of a chain give way, too
    bool straighten = false; ///< this and `smooth` serve chains that are fixed at both ends
    float straightenTolerance = 0.01f;
    bool smooth = false;

    static void Describe(Engine::TypeBuilder<Rope>& type);

    /// One step of the physics: lets the free points fall, then relaxes every chain.
    void Step(float dt);

    /// Gives every chain the points and link length that its settings ask for. Run it after changing them.
    void Check();
    void UpdateChain(Chain& chain) const;
    void UpdateChains(); ///< with the joints
    void PreUpdateJoints();
    void PostUpdateJoints();

    /// The chain up to a point, and the rest from its end back to that point. Run Check on them.
    static std::pair<Chain, Chain> SplitChain(const Chain& chain, int point);

    // Masses and springs in place of a chain's points and links, for whoever steps them: Step does not.
    void Solve(const Chain& chain); ///< makes them where they are missing, and applies the springs' forces
    void Simulate(float dt);        ///< moves the masses
    void Resolve(const Vector3& point) { m_Masses.at(0).p = point; }
    const std::vector<Mass>& Masses() const { return m_Masses; }

private:
    void SolveSpring(const Spring& spring);

    std::vector<Mass> m_Masses;
    std::vector<Spring> m_Springs;
};

}
