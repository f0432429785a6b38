/*
 * Builds a small binary glTF file in memory, decodes it and checks nodes, mesh, material, clip and
 * skin. The file's x axis is mirrored on reading, so expected positions have their x negated.
 * Further tests cut the file short or break one reference at a time, and decoding must then give
 * nothing.
 */
#include "Engine/Render/Material.h"
#include "Engine/Render/Model.h"
#include <cstring>
#include <glm/ext/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>
#include <gtest/gtest.h>

using namespace Engine;

namespace {

// Writes the values as they lie in memory. The type is named at each call, as it decides how many
// bytes a value takes.
template <class T>
void Append(std::string& bytes, std::initializer_list<T> values) {
    for (const T value : values)
        bytes.append(reinterpret_cast<const char*>(&value), sizeof(value));
}

void AppendChunk(std::string& file, const char* kind, std::string content, char filler) {
    // Chunks are filled up to a multiple of 4, and the length written next counts the filling: 5
    // bytes become (5 + 3) / 4 * 4 = 8.
    content.resize((content.size() + 3) / 4 * 4, filler);
    Append<std::uint32_t>(file, {static_cast<std::uint32_t>(content.size())});
    file.append(kind, 4);
    file += content;
}

/// A triangle on the node "Body/Arm", and a clip that lifts it.
std::string Sample() {
    std::string numbers;
    Append<float>(numbers, {0, 0, 0, 1, 0, 0, 0, 1, 0}); // positions
    // Only three indices are used; the fourth brings 6 bytes to 8, so the floats that follow start
    // at 44, a multiple of 4. The byteOffset values in the JSON depend on this layout: 0, 36, 44,
    // 52, 76, with the end at 140.
    Append<std::uint16_t>(numbers, {0, 1, 2, 0});
    Append<float>(numbers, {0, 2}); // times
    Append<float>(numbers, {1, 0, 0, 1, 5, 0});
    // The matrix is stored column by column. Its last column, 3, -2, -1, is the arm's translation
    // turned back by 90 degrees about y and negated.
    Append<float>(numbers, {0, 0, 1, 0, 0, 1, 0, 0, -1, 0, 0, 0, 3, -2, -1, 1}); // undoes the arm's placement
    // The arm is listed before its parent on purpose: it is node 0 here, but 1 in the model, where
    // parents come first.
    const std::string json = R"({"asset":{"version":"2.0"},"scene":0,"scenes":[{"nodes":[1]}],
        "nodes":[{"name":"Arm","mesh":0,"translation":[1,2,3],"rotation":[0,0.7071068,0,0.7071068]},{"name":"Body","children":[0]}],
        "materials":[{"name":"paint","pbrMetallicRoughness":{"baseColorFactor":[0.25,1,0,1],"roughnessFactor":0.4},"alphaMode":"BLEND"}],
        "meshes":[{"name":"Tri","primitives":[{"attributes":{"POSITION":0},"indices":1,"material":0}]}],
        "animations":[{"name":"Lift","channels":[{"sampler":0,"target":{"node":0,"path":"translation"}}],"samplers":[{"input":2,"output":3}]}],
        "skins":[{"joints":[0],"inverseBindMatrices":4}],
        "buffers":[{"byteLength":140}],
        "bufferViews":[{"buffer":0,"byteOffset":0,"byteLength":36},{"buffer":0,"byteOffset":36,"byteLength":6},{"buffer":0,"byteOffset":44,"byteLength":8},{"buffer":0,"byteOffset":52,"byteLength":24},{"buffer":0,"byteOffset":76,"byteLength":64}],
        "accessors":[{"bufferView":0,"componentType":5126,"count":3,"type":"VEC3","min":[0,0,0],"max":[1,1,0]},{"bufferView":1,"componentType":5123,"count":3,"type":"SCALAR"},
            {"bufferView":2,"componentType":5126,"count":2,"type":"SCALAR","min":[0],"max":[2]},{"bufferView":3,"componentType":5126,"count":2,"type":"VEC3"},
            {"bufferView":4,"componentType":5126,"count":1,"type":"MAT4"}]})";
    std::string chunks;
    AppendChunk(chunks, "JSON", json, ' ');
    AppendChunk(chunks, "BIN\0", numbers, '\0');
    std::string file = "glTF";
    // Version 2, then the length of the whole file with its 12 bytes of header.
    Append<std::uint32_t>(file, {2, static_cast<std::uint32_t>(chunks.size() + 12)});
    return file + chunks;
}

std::shared_ptr<const Model> Decode(const std::string& file) {
    return Model::Decode({reinterpret_cast<const std::uint8_t*>(file.data()), file.size()}, "sample");
}

}

TEST(Models, StandInOurAxes) {
    const auto model = Decode(Sample());
    ASSERT_TRUE(model);
    ASSERT_EQ(model->nodes.size(), 2u);
    const Model::Node& arm = model->nodes[1];
    EXPECT_EQ(model->nodes[0].name, "Body");
    EXPECT_EQ(arm.name, "Arm");
    EXPECT_EQ(arm.parent, 0);
    EXPECT_EQ(arm.position, Vector3(-1, 2, 3));
    // Mirroring x reverses a turn about y: 90 degrees become -90, given as 270.
    EXPECT_NEAR(ToEuler(arm.rotation).y, 270, 0.01f);

    ASSERT_TRUE(arm.mesh);
    const MeshData& mesh = arm.mesh->Data();
    EXPECT_EQ(mesh.positions[1], Vector3(-1, 0, 0));
    // It faced along z in the file, and still does.
    EXPECT_EQ(mesh.normals[0], Vector3(0, 0, 1));
}

TEST(Models, BringMaterialsAndClips) {
    const auto model = Decode(Sample());
    ASSERT_TRUE(model);
    const Material& paint = *model->nodes[1].materials.at(0);
    EXPECT_EQ(paint.Name(), "paint");
    // The 0.25 in the file comes out as 0.5, its square root, and not unchanged.
    EXPECT_NEAR(paint.GetColor("_Color").r, 0.5f, 0.01f);
    EXPECT_TRUE(paint.IsTransparent());

    ASSERT_EQ(model->clips.size(), 1u);
    const Model::Clip& lift = model->clips[0];
    EXPECT_EQ(lift.length, 2);
    // The file's channel names node 0; the curve must follow the arm to its new index.
    EXPECT_EQ(lift.curves.at(0).node, 1);
    // The second key is (1, 5, 0) in the file: x is mirrored as in positions, and the unused
    // fourth number is 0.
    EXPECT_EQ(lift.curves[0].values[1], Vector4(-1, 5, 0, 0));
}

TEST(Models, SkinsRestWhereTheyWereBound) {
    const auto model = Decode(Sample());
    ASSERT_TRUE(model);
    const Model::Skin& skin = model->skins.at(0);
    const Model::Node& arm = model->nodes[static_cast<std::size_t>(skin.joints.at(0))];
    EXPECT_EQ(arm.name, "Arm");
    // The body has no placement of its own, so the arm's local one is also its place in the model.
    const Matrix4 placement = glm::translate(Matrix4(1), arm.position) * glm::mat4_cast(arm.rotation);
    const Matrix4 bound = placement * skin.toJoint.at(0);
    // i / 4 is the column and i % 4 the row; i % 5 is 0 just for 0, 5, 10 and 15, the diagonal of
    // the identity.
    for (int i = 0; i < 16; ++i)
        EXPECT_NEAR(bound[i / 4][i % 4], i % 5 == 0 ? 1 : 0, 0.001f);
}

TEST(Models, DamagedFilesAreRefused) {
    const std::string file = Sample();
    for (std::size_t length = 0; length < file.size() - 4; length += 13)
        EXPECT_FALSE(Decode(file.substr(0, length)));
    // Each replacement is as long as the original, so chunk lengths still fit and only the meaning
    // is wrong: a mesh or accessor that doesn't exist, more indices than their 6 bytes hold, a
    // node that is its own child, and an odd offset for two-byte numbers.
    const std::pair<const char*, const char*> damages[] = {{"\"mesh\":0", "\"mesh\":9"},
        {"\"count\":3,\"type\":\"SCALAR\"", "\"count\":9,\"type\":\"SCALAR\""},
        {"\"children\":[0]", "\"children\":[1]"}, {"\"indices\":1", "\"indices\":7"},
        {"\"byteOffset\":36", "\"byteOffset\":99"}};
    for (const auto& [right, wrong] : damages) {
        std::string damaged = file;
        damaged.replace(damaged.find(right), std::strlen(right), wrong);
        EXPECT_FALSE(Decode(damaged)) << wrong;
    }
}
