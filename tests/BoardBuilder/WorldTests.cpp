/*
 * Reads the world in content/worlds/CL and expects no problems from reading or checking it.
 */
#include "World.h"
#include <gmock/gmock.h>

TEST(BoardBuilder, FirstWorldFitsTheBoard) {
    Problems problems;
    const auto world = World::Read(SOURCE_FOLDER "/content/worlds/CL", problems);
    ASSERT_TRUE(world) << testing::PrintToString(problems.Lines());
    world->Check(problems);
    EXPECT_THAT(problems.Lines(), testing::IsEmpty());
}
