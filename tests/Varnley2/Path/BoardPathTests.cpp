/*
 * Lays a sample course over a sample board and checks the two components made from it: the board's
 * path with one child object for each tile, and the vehicle's path, which is tied to the origin.
 * The tracks are plain data, worked out first and then assigned into the components on a scene
 * object. The fixture resets the frame state after each test.
 */
#include "Engine/Render/MeshRenderer.h"
#include "Engine/Scene/Frame.h"
#include "SampleBoard.h"
#include "Varnley2/Path/BoardPath.h"
#include "Varnley2/Path/TrackRules.h"
#include <gmock/gmock.h>

using namespace VRN2;

namespace {

struct InScene : testing::Test {
    ~InScene() override { Engine::Frame::Reset(); }

    Board board = SampleBoard();
    Engine::Object* object = Engine::Object::Create("Track");
};

}

TEST_F(InScene, BoardPathHasAChildForEachTile) {
    auto* path = object->Add<BoardPath>();
    // Assigns only the track part of the component; what belongs to the component itself stays as
    // it is.
    static_cast<BoardTrack&>(*path) = LayTrack(board, SampleCourse());
    path->m_Tolerance = 0.001f;
    // Called twice on purpose: the second run must replace the children of the first, or the count
    // below would be too high.
    path->CreateJunctionMesh(true);
    path->CreateJunctionMesh(true);
    EXPECT_EQ(object->ChildCount(), board.tiles.size() + 1)
        << "with the place where the first two sections begin";

    for (int s = 0; s < static_cast<int>(board.sections.size()); ++s) {
        for (int t = 0; t < static_cast<int>(board.sections[s].tiles.size()); ++t) {
            Engine::Object* child = path->BoardLocationMap().at({s, t}).Get();
            ASSERT_NE(child, nullptr);
            // Tiles count from 0 in the board and from 1 in the names, so tile 0 is "tile_1".
            EXPECT_EQ(child->Name(), "tile_" + std::to_string(board.sections[s].tiles[t] + 1));
            const auto bounds = child->Get<Engine::MeshRenderer>()->WorldBounds();
            // The mesh must lie near its own child. One built in track coordinates and then moved
            // by the child's position as well would land far off.
            EXPECT_LT(glm::distance(bounds.Center(), child->Position()), 12);
            // The first normal points up, so the surface faces a viewer from above.
            EXPECT_GT(child->Get<Engine::MeshRenderer>()->GetMesh()->Data().normals.at(0).y, 0.9f);
        }
    }
}

TEST_F(InScene, VehiclePathStandsAtTheOrigin) {
    BoardTrack track = LayTrack(board, SampleCourse());
    track.m_Tolerance = 0.001f;
    // The vehicle track is made from the finished board track, so the mesh has to be built first.
    track.CreateJunctionMesh(true);
    auto* path = object->Add<VehiclePath>();
    static_cast<VehicleTrack&>(*path) = MakeVehicleTrack(track);
    EXPECT_THAT(CheckTrack(*path, board), testing::IsEmpty());
    // Lifting the object by 1 is enough for exactly one complaint, the one about the origin, on a
    // track that passed just before.
    object->SetPosition({0, 1, 0});
    EXPECT_THAT(CheckTrack(*path, board), testing::ElementsAre(testing::HasSubstr("origin")));
}
