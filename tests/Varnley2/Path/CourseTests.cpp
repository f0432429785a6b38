/*
 * Lays a track along the sample course, makes a vehicle path of it and holds both against the
 * board and the track rules. The fixture builds everything afresh for each test: the track first,
 * then its junction mesh, then the path. CheckTrack answers with a list of fault texts that is
 * empty for a good path, so tests either expect nothing or damage a copy and look for the matching
 * text.
 */
#include "Engine/Core/Json.h"
#include "SampleBoard.h"
#include "TVK/Path/Curves/Bezier.h"
#include "Varnley2/Path/TrackRules.h"
#include <gmock/gmock.h>

using namespace VRN2;
using Engine::Vector3;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Members are made in the order they are declared, so board has to stand before track, which is
// laid on it. The path stays empty until the constructor's body has made the junction mesh.
struct BuiltCourse : testing::Test {
    BuiltCourse() {
        track.m_Tolerance = 0.001f;
        track.CreateJunctionMesh(true);
        path = MakeVehicleTrack(track);
    }

    Board board = SampleBoard();
    BoardTrack track = LayTrack(board, SampleCourse());
    VehicleTrack path;
};

}

TEST_F(BuiltCourse, MakesATrackThatKeepsAllRules) {
    EXPECT_THAT(CheckTrack(path, board), IsEmpty());
    EXPECT_EQ(path.points.front(), SampleCourse().start);
    // The sample board has 72 tiles of its own, as sections share the tiles where they meet, so
    // the path has 73.
    EXPECT_EQ(path.tiles.size(), board.tiles.size() + 1);
}

TEST_F(BuiltCourse, VehiclesDriveSmoothlyFromTileToTile) {
    // A location is a section and a place in it. The last tile of a section is also the first of
    // the next: {0, 5} is the same tile as {2, 0}, and {2, 5} the same as {4, 0}. The route names
    // each such tile once, or a step would lead from a tile to itself.
    const std::vector<Location> route = {{0, 0}, {0, 1}, {0, 2}, {0, 3}, {0, 4}, {2, 0}, {2, 1}, {2, 2},
        {2, 3}, {2, 4}, {2, 5}, {4, 1}, {4, 2}};
    std::vector<Vector3> way{path.points[path.GetTileForLocation(route.front()).Middle()]};
    for (std::size_t i = 1; i < route.size(); ++i) {
        const auto &from = path.GetTileForLocation(route[i - 1]), &to = path.GetTileForLocation(route[i]);
        const int exit = from.FindExitSegment(path, route[i]),
                  enter = to.FindEnterSegment(path, route[i - 1]);
        // Both results are used as indices below, so a negative one has to end the test here.
        ASSERT_GE(exit, 0) << route[i].ToString();
        ASSERT_GE(enter, 0) << route[i].ToString();
        const std::size_t before = way.size();
        // A step from middle to middle is the exit piece of one tile and the enter piece of the
        // next. Counting from 1 leaves out the first point of a piece, which is where the piece
        // before it ended.
        for (const auto* piece : {&from.exit[exit], &to.enter[enter]}) {
            for (int k = 1; k < piece->Length(); ++k)
                way.push_back(path.points[(*piece)[k]]);
        }
        EXPECT_EQ(way.back(), path.points[to.Middle()]);
        EXPECT_GT(glm::distance(way[before - 1], way.back()), 8) << route[i].ToString();
    }
    // Pieces of four points add three each, so joints lie at 3, 6, 9 and so on: by turns a border
    // between tiles and the middle of a tile. The last point has nothing after it to compare with.
    // A dot product of 0.999 allows a bend of about 2.5 degrees.
    for (std::size_t i = 3; i + 1 < way.size(); i += 3) {
        const Vector3 before = Engine::Normalized(way[i] - way[i - 1]),
                      after = Engine::Normalized(way[i + 1] - way[i]);
        EXPECT_GT(glm::dot(before, after), 0.999f) << "no turn on the spot at " << way[i].x;
    }
}

TEST_F(BuiltCourse, EveryTileOfTheBoardHasOneShape) {
    std::vector<int> shapes(board.tiles.size());
    std::size_t locations = 0, places = 0;
    for (const BoardTrack::Part& part : track.Parts()) {
        // A part may have no tile; it counts for no shape and has the colour "tile_unknown".
        if (part.tile) ++shapes[part.uniqueIndex];
        places += part.locations.size();
        for (const Location& location : part.locations) {
            EXPECT_EQ(board.GetUniqueTileIndex(location), part.uniqueIndex);
            EXPECT_EQ(part.name, "tile_" + std::to_string(part.uniqueIndex + 1));
        }
        EXPECT_EQ(part.colourId, part.tile ? BoardTrack::GetColourIdForTile(*part.tile) : "tile_unknown");
    }
    EXPECT_THAT(shapes, testing::Each(1));
    for (const Section& section : board.sections)
        locations += section.tiles.size();
    // 15 sections of 6 tiles make 90 locations for 72 tiles. Tile 5, for one, is found at {0, 5},
    // {1, 5} and {2, 0}.
    EXPECT_EQ(places, locations);
    EXPECT_EQ(BoardTrack::GetColourIdForTile({{}, "BONUS_Money"}), "tile_bonus_money");
}

TEST_F(BuiltCourse, FaultsAreFound) {
    // Each case damages its own copy, so path stays whole for the next one.
    const auto faultsAfter = [&](auto&& change) {
        VehicleTrack broken = path;
        change(broken);
        return CheckTrack(broken, board);
    };
    const int second = path.GetTileIndexForLocation({0, 1}), fork = path.GetTileIndexForLocation({2, 5});
    // Asks for exactly one fault. Cases that use Contains instead let the same damage cause
    // further faults.
    const auto oneFault = [](const char* text) { return ElementsAre(HasSubstr(text)); };

    EXPECT_THAT(faultsAfter([](auto& p) { p.sections.pop_back(); }), oneFault("14 sections"));
    EXPECT_THAT(
        faultsAfter([](auto& p) { p.sections[3].tiles.pop_back(); }), oneFault("StaySingle has 5 tiles"));
    EXPECT_THAT(
        faultsAfter([&](auto& p) { p.tiles[second].exit[0].indices.pop_back(); }), oneFault("broken piece"));
    EXPECT_THAT(faultsAfter([&](auto& p) { p.tiles[second].exit[0].indices[2] = 1 << 20; }),
        oneFault("broken piece"));
    // The exit now starts at another point than the one where the enter piece ends.
    EXPECT_THAT(faultsAfter([&](auto& p) { p.tiles[second].exit[0].indices[0] = 5; }),
        testing::Contains(HasSubstr("meet in its middle")));
    EXPECT_THAT(faultsAfter([&](auto& p) { p.tiles[second].exit.clear(); }),
        testing::Contains(HasSubstr("No way leads from Career[1] to Career[2]")));
    EXPECT_THAT(faultsAfter([&](auto& p) {
        const auto& piece = p.tiles[second].enter[0];
        // Puts the last but one point 3 behind the last in z alone, so that the piece arrives
        // straight along z.
        p.points[piece[piece.Length() - 2]] = p.points[piece[piece.Length() - 1]] - Vector3(0, 0, 3);
    }),
        oneFault("along the z axis"));
    EXPECT_THAT(faultsAfter([&](auto& p) {
        // A vehicle that comes from the side sees both branches on its right.
        const auto& piece = p.tiles[fork].enter[0];
        // The last stretch now points along (-1, 0, 9), almost square to the course, which leads
        // along x.
        p.points[piece[piece.Length() - 2]] = p.points[piece[piece.Length() - 1]] + Vector3(1, 0, -9);
    }),
        testing::Contains(HasSubstr("left and right")));

    VehicleTrack mended = path;
    mended.tiles[second].enter[0].connectedTileSegmentId = 7;
    EXPECT_THAT(CheckTrack(mended, board), oneFault("name others"));
    // Sets the ids of connected segments right in place, so the path that had a fault one line
    // above has none now.
    VehiclePathUtils::CheckPathIntegrity(mended);
    EXPECT_THAT(CheckTrack(mended, board), IsEmpty());
}

TEST_F(BuiltCourse, TracksAndPathsAreStoredWhole) {
    VehicleTrack read;
    ASSERT_TRUE(Engine::FromJson(Engine::ToJson(path, Engine::SettingsJson), read));
    EXPECT_EQ(read.points, path.points);
    EXPECT_THAT(CheckTrack(read, board), IsEmpty());

    BoardTrack again;
    ASSERT_TRUE(Engine::FromJson(Engine::ToJson(track, Engine::SettingsJson), again));
    // The board is handed over by hand after reading, and before the mesh is made anew. The points
    // are then compared exactly, so no digit may be lost on the way through the text.
    again.board = &board;
    again.CreateJunctionMesh(true);
    EXPECT_EQ(MakeVehicleTrack(again).points, path.points);
}

TEST(Course, MustFitTheBoard) {
    const Board board = SampleBoard();
    Course course = SampleCourse();
    // LayTrack has to refuse a section without points by throwing, rather than return a track with
    // a gap.
    course.sections[4].clear();
    EXPECT_THROW(LayTrack(board, course), std::invalid_argument);
    course.sections.pop_back();
    EXPECT_THROW(LayTrack(board, course), std::invalid_argument);
}
