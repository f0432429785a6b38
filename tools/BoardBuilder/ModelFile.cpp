/*
 * Packs coloured meshes into one binary glTF file. The numbers go into a string of bytes first,
 * with a Block noted for each run of them; the JSON is written from these blocks afterwards, since
 * it has to name their offsets and sizes. Each part gives four blocks in a fixed order, and
 * accessors, buffer views and meshes find each other by that order alone.
 */
#include "ModelFile.h"
#include "Engine/Core/JsonWriter.h"
#include <cmath>
#include <cstring>
#include <functional>

using Engine::JsonWriter;
using Engine::Vector3;

namespace {

// The codes that glTF uses for the types of numbers.
constexpr int Float = 5126, UnsignedShort = 5123, UnsignedInt = 5125;

// Becomes both a buffer view and the accessor of the same number. Start and size are in bytes,
// count is in elements. Bounds belong to someone else and are set for positions only.
struct Block {
    std::size_t start, size, count;
    int component;
    const char* type;
    bool normalized = false;
    const Engine::Bounds* bounds = nullptr;
};

// Copies the bytes as they lie in memory. glTF wants the lowest byte first, so the machine that
// runs this has to store numbers that way too.
template <class T>
void Put(std::string& bytes, const T& value) {
    bytes.append(reinterpret_cast<const char*>(&value), sizeof(value));
}

/// Model files have x pointing left where ours points right.
void PutMirrored(std::string& bytes, const Vector3& value) {
    for (const float number : {-value.x, value.y, value.z})
        Put(bytes, number);
}

/// Files hold linear colours, ours are their square roots.
void PutLinear(std::string& bytes, const Engine::Pixel& color) {
    // Squares the part and stretches it from 8 to 16 bits: 255 * 255 is 65025, so 255 becomes
    // 65535, and 51 becomes 0.04 * 65535, rounded to 2621.
    for (const std::uint8_t part : {color.r, color.g, color.b})
        Put(bytes, static_cast<std::uint16_t>(std::lround(part * part / 65025.0f * 65535.0f)));
    // The fourth number is full opacity. It also brings a colour to 8 bytes, a multiple of four as
    // glTF asks of vertex data.
    Put(bytes, std::uint16_t(65535));
}

// Measures the positions as they are written. Turning only the signs of finished bounds would swap
// their ends: x from 1 to 3 becomes -3 to -1.
Engine::Bounds MirroredBounds(const Engine::MeshData& mesh) {
    Engine::Bounds bounds;
    for (const Vector3& position : mesh.positions)
        bounds.Add(Vector3(-position.x, position.y, position.z));
    return bounds;
}

void WriteList(JsonWriter& json, const char* name, std::size_t count, const std::function<void(int)>& write) {
    json.Name(name);
    json.BeginList();
    for (int i = 0; i < static_cast<int>(count); ++i)
        write(i);
    json.EndList();
}

void WriteVector(JsonWriter& json, const char* name, const Vector3& value) {
    WriteList(json, name, 3, [&](int i) { json.Decimal(value[i]); });
}

void WriteBlock(JsonWriter& json, int number, const Block& block) {
    json.BeginObject();
    json.Name("bufferView"), json.Integer(number);
    json.Name("componentType"), json.Integer(block.component);
    json.Name("count"), json.Unsigned(block.count);
    json.Name("type"), json.Text(block.type);
    // The comma joins both calls into one statement, so the condition covers the name and its
    // value.
    if (block.normalized) json.Name("normalized"), json.Bool(true);
    // glTF requires min and max for positions; other blocks go without.
    if (block.bounds) {
        WriteVector(json, "min", block.bounds->min);
        WriteVector(json, "max", block.bounds->max);
    }
    json.EndObject();
}

// Part n owns the accessors from 4n to 4n + 3, so part 2 has 8 to 11. This has to match the order
// in which MakeModelFile adds positions, normals, colours and triangles.
void WritePart(JsonWriter& json, int number, const std::string& name) {
    json.BeginObject();
    json.Name("name"), json.Text(name);
    WriteList(json, "primitives", 1, [&](int) {
        json.BeginObject();
        json.Name("attributes");
        json.BeginObject();
        json.Name("POSITION"), json.Integer(number * 4);
        json.Name("NORMAL"), json.Integer(number * 4 + 1);
        json.Name("COLOR_0"), json.Integer(number * 4 + 2);
        json.EndObject();
        json.Name("indices"), json.Integer(number * 4 + 3);
        json.Name("material"), json.Integer(0);
        json.EndObject();
    });
    json.EndObject();
}

std::string MakeFile(std::string json, std::string data) {
    // Chunks have to fill whole groups of four bytes, so 13 bytes of JSON grow to 16. JSON is
    // filled up with spaces, which a parser skips, and data with zeros.
    json.resize((json.size() + 3) / 4 * 4, ' ');
    data.resize((data.size() + 3) / 4 * 4, '\0');
    std::string file = "glTF";
    Put(file, std::uint32_t(2));
    // The 28 are 12 bytes of file header and 8 for the head of each of the two chunks. Padding has
    // to come first, as the lengths include it.
    Put(file, static_cast<std::uint32_t>(28 + json.size() + data.size()));
    Put(file, static_cast<std::uint32_t>(json.size()));
    file += "JSON" + json;
    Put(file, static_cast<std::uint32_t>(data.size()));
    // The length is given because the name ends in a zero byte, at which a plain += would stop.
    file.append("BIN\0", 4);
    return file + data;
}

}

std::string MakeModelFile(const std::vector<ModelPart>& parts) {
    std::string data;
    std::vector<Block> blocks;
    std::vector<Engine::Bounds> bounds;
    // Blocks keep pointers into this list, so it must not move while it grows.
    bounds.reserve(parts.size());
    // Appends count elements and notes where they lie. The block it returns may move with the next
    // call, so callers finish it at once.
    const auto add = [&](std::size_t count, int component, const char* type, auto&& put) -> Block& {
        const std::size_t start = data.size();
        for (std::size_t i = 0; i < count; ++i)
            put(i);
        return blocks.emplace_back(Block{start, data.size() - start, count, component, type});
    };
    // An element takes 12, 12, 8 or 4 bytes in the four blocks, so each block starts at a multiple
    // of four without filling. Triangles are written backwards: corners 4, 5, 6 become 6, 5, 4.
    for (const ModelPart& part : parts) {
        const Engine::MeshData& mesh = part.mesh;
        const std::size_t count = mesh.positions.size();
        add(count, Float, "VEC3", [&](std::size_t i) { PutMirrored(data, mesh.positions[i]); }).bounds =
            &bounds.emplace_back(MirroredBounds(mesh));
        // A mesh with fewer normals or colours than positions makes at() throw, and no file comes
        // about.
        add(count, Float, "VEC3", [&](std::size_t i) { PutMirrored(data, mesh.normals.at(i)); });
        add(count, UnsignedShort, "VEC4", [&](std::size_t i) {
            PutLinear(data, mesh.colors.at(i));
        }).normalized = true;
        // Mirroring turns the faces inside out, and this order turns them back.
        add(mesh.triangles.size(), UnsignedInt, "SCALAR",
            [&](std::size_t i) { Put(data, mesh.triangles[i / 3 * 3 + 2 - i % 3]); });
    }

    JsonWriter json({});
    json.BeginObject();
    json.Name("asset");
    json.BeginObject();
    json.Name("version"), json.Text("2.0");
    json.EndObject();
    json.Name("scene"), json.Integer(0);
    WriteList(json, "scenes", 1, [&](int) {
        json.BeginObject();
        WriteList(json, "nodes", parts.size(), [&](int i) { json.Integer(i); });
        json.EndObject();
    });
    // Node i shows mesh i, and the scene above lists all nodes side by side.
    WriteList(json, "nodes", parts.size(), [&](int i) {
        json.BeginObject();
        json.Name("name"), json.Text(parts[i].name);
        json.Name("mesh"), json.Integer(i);
        json.EndObject();
    });
    WriteList(json, "meshes", parts.size(), [&](int i) { WritePart(json, i, parts[i].name); });
    WriteList(json, "materials", 1, [&](int) {
        json.Raw(R"({"name":"road","pbrMetallicRoughness":{"metallicFactor":0,"roughnessFactor":1}})");
    });
    // Accessor i and buffer view i both come from block i, which is why WriteBlock can use one
    // number for both.
    WriteList(json, "accessors", blocks.size(), [&](int i) { WriteBlock(json, i, blocks[i]); });
    WriteList(json, "bufferViews", blocks.size(), [&](int i) {
        json.BeginObject();
        json.Name("buffer"), json.Integer(0);
        json.Name("byteOffset"), json.Unsigned(blocks[i].start);
        json.Name("byteLength"), json.Unsigned(blocks[i].size);
        json.EndObject();
    });
    WriteList(json, "buffers", 1, [&](int) {
        json.BeginObject();
        // Rounded up just as MakeFile does it, so that the length named here is that of the chunk.
        json.Name("byteLength"), json.Unsigned((data.size() + 3) / 4 * 4);
        json.EndObject();
    });
    json.EndObject();
    return MakeFile(json.Take(), std::move(data));
}
