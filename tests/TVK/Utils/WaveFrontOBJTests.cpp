/*
 * Feeds short texts to the OBJ parser and checks the lists it fills: vertex data, primitives, and
 * the objects, groups and materials that refer to primitives by index. Lines the parser can't use
 * are left out without ending the parse, so the cases mix good and bad lines in one text.
 */
#include "TVK/Utils/WaveFrontOBJ.h"
#include <gmock/gmock.h>

using namespace TVK::WaveFrontOBJ;
using testing::ElementsAre;

TEST(WaveFrontOBJ, ReadsVerticesOfEveryForm) {
    // Only three of the six "v" lines count. A fourth number is ignored, line ends may be of
    // either kind, and invertX turns the sign of x, so -1.5 becomes 1.5.
    const Object model = Parse("# a model\r\n"
                               "v 1 2 3 # comment\r\n"
                               "v\t-1.5 +2e1 .5 1.0\r\n"
                               "v 0 0 1\n"
                               "v 1 2\n"     // too few
                               "v 1 x 3\n"   // no number
                               "v nan 0 0\n" // none either
                               "vn 0 1 0\nvt 0.5 1\nvt 1 2 3\n"
                               "mtllib colours.mtl\ns 1\n",
        {.invertX = true});
    EXPECT_THAT(model.position,
        ElementsAre(Engine::Vector3(-1, 2, 3), Engine::Vector3(1.5f, 20, 0.5f), Engine::Vector3(0, 0, 1)));
    EXPECT_EQ(model.normal.size(), 1u);
    EXPECT_EQ(model.texcoord.size(), 1u);
}

TEST(WaveFrontOBJ, ReadsFaces) {
    const std::string lists =
        "v 0 0 0\nv 1 0 0\nv 1 1 0\nvt 0 0\nvt 1 0\nvt 1 1\nvn 0 0 1\nvn 0 1 0\nvn 1 0 0\n";
    const struct {
        std::string line;
        // Each reference holds position, normal and texture coordinate in that order, unlike the
        // file, which writes the normal last. The file counts from 1 and these from 0, with -1 for
        // a part not given: "1//2" becomes {0, 1, -1}. Negative numbers count back from the end of
        // the list, so -3 of three is 0.
        std::vector<VertexRef> vertices; // none where the line is refused
    } cases[] = {
        {"f 1 2 3", {{0, -1, -1}, {1, -1, -1}, {2, -1, -1}}},
        {"f -3/-3/-3 -2/-2/-2 -1/-1/-1", {{0, 0, 0}, {1, 1, 1}, {2, 2, 2}}},
        {"f 1//2 2//2 3//2", {{0, 1, -1}, {1, 1, -1}, {2, 1, -1}}},
        {"f 1/2/3/4 2 3", {}},
        {"f 1 x 3", {}},
        {"f 1 2", {}},
        {"f 1 2 99999999999", {}},
        {"l 1 2", {{0, -1, -1}, {1, -1, -1}}},
        {"p 3", {{2, -1, -1}}},
    };
    for (const auto& [line, vertices] : cases) {
        // The face added after each case must always be read, which shows that a refused line does
        // not stop the parser: 1 primitive is left then, otherwise 2.
        const Object model = Parse(lists + line + "\nf 3 2 1\n");
        ASSERT_EQ(model.primitives.size(), vertices.empty() ? 1u : 2u) << line;
        if (!vertices.empty()) EXPECT_EQ(model.primitives[0].vertices, vertices) << line;
    }
}

TEST(WaveFrontOBJ, SortsPrimitivesIntoObjectsGroupsAndMaterials) {
    // A face may belong to several groups at once, here a and b. A bare "g" leaves all groups but
    // keeps object and material, so the second face is in no group and still red.
    const Object model = Parse("o car\ng a b\nusemtl red\nf 1 2 3\n"
                               "g\nf 3 2 1\n"
                               "g b\nusemtl blue\nl 1 2\n");
    ASSERT_EQ(model.groups.size(), 2u);
    EXPECT_THAT(model.groups[0].primitives, ElementsAre(0));
    EXPECT_THAT(model.groups[1].primitives, ElementsAre(0, 2));
    EXPECT_THAT(model.groups[1].materials, ElementsAre(0, 1));
    EXPECT_THAT(model.objects[0].primitives, ElementsAre(0, 1, 2));
    EXPECT_THAT(model.materials[0].primitives, ElementsAre(0, 1));
    EXPECT_EQ(model.GetPrimitives(model.materials[1])[0].type, Primitive::Type::LINE);
}
