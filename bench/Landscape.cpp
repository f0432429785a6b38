/*
 * Builds a scene from formulas and a fixed series of numbers, so that every run measures the same
 * picture. HeightAt is the one source of heights: the ground's mesh is shaped by it, and trees,
 * houses and cars are set down on it. RoadAt gives the course of the road, by which the ground is
 * coloured, woods are kept clear, and houses and cars find their places. The constructor fills one
 * list of draw items with the cars last, since MoveOn moves everything from the first car to the
 * end of that list. World then hands the items to the renderer.
 */
#include "Landscape.h"
#include "Engine/Render/Material.h"
#include "Engine/Render/Shapes.h"
#include <cmath>
#include <glm/common.hpp>
#include <glm/ext/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>

using namespace Engine;

namespace {

constexpr float Extent = 160; ///< length of a side
constexpr int Tiles = 12;     ///< of ground, along a side
// 12 x 12 tiles of 28 x 28 squares with two triangles each are 225,792 triangles of ground.
constexpr int Squares = 28;   ///< of a tile, along a side
constexpr float WaterLevel = 0;

/// The same numbers every time.
class Dice {
public:
    float operator()(float low, float high) {
        // Unsigned arithmetic wraps around here, as the generator needs.
        m_State = m_State * 1664525u + 1013904223u;
        // The upper 24 bits divided by 2^24 give a part from 0 to just below 1. The lowest bits of
        // such a generator repeat soonest and are dropped.
        return low + (high - low) * static_cast<float>(m_State >> 8) / 16777216.0f;
    }

private:
    // Each Dice starts here, so woods and village draw the same series independently of each
    // other.
    std::uint32_t m_State = 7;
};

// A closed curve around the origin: the angle occurs only in whole multiples, so it repeats after
// 2 Pi. The reach stays between 24 and 44 and is stretched by 1.25 along x. Angle 0 points along
// z, to about (0, 36.5).
Vector2 RoadAt(float angle) {
    const float reach = 34 + 7 * std::sin(3 * angle) + 3 * std::sin(5 * angle + 1);
    return {std::sin(angle) * reach * 1.25f, std::cos(angle) * reach};
}

// Undoes the stretching to find the point's own angle, then takes the nearest of some 30 points of
// the road within 0.3 radians of it. The result is never less than the true distance, and is close
// to it only near the road; callers compare it with 3 or less.
float DistanceToRoad(float x, float z) {
    float nearest = 1e9f;
    const float around = std::atan2(x / 1.25f, z);
    for (float step = -0.3f; step <= 0.3f; step += 0.02f)
        nearest = std::min(nearest, glm::distance(RoadAt(around + step), Vector2(x, z)));
    return nearest;
}

// Read from right to left: scale, then turn about the upright axis in degrees, then move. The
// position is therefore not scaled.
Matrix4 Placed(const Vector3& position, float turn, const Vector3& scale) {
    const Matrix4 place = glm::translate(Matrix4(1), position) * glm::mat4_cast(FromEuler({0, turn, 0}));
    return glm::scale(place, scale);
}

Vector3 OnGround(float x, float z) {
    return {x, Landscape::HeightAt(x, z), z};
}

std::shared_ptr<Material> Plain(const char* name, const Color& color, float shine = 0.15f) {
    auto material = Material::Create(name);
    material->Look().color = color;
    material->Look().specular = {shine, shine, shine};
    return material;
}

}

// Depends on nothing but x and z, so it can be asked before any mesh exists.
float Landscape::HeightAt(float x, float z) {
    const float hills =
        3.2f * std::sin(x * 0.045f + 1) * std::cos(z * 0.05f) + 1.3f * std::sin(x * 0.11f + z * 0.07f) + 2.2f;
    // 0 up to a distance of 48 and 1 from 85 on, so mountains rise only around the edge. The
    // factor 0.7 lets them begin farther out along x.
    const float border = glm::smoothstep(48.0f, 85.0f, std::sqrt(x * x * 0.7f + z * z));
    const float peaks = border *
        (9 + 7 * std::sin(x * 0.07f + 2) * std::sin(z * 0.06f) +
            2.5f * std::sin(x * 0.23f) * std::cos(z * 0.19f));
    // A round hollow 7.5 deep about (9, -2). There the hills give about 3.5 and the mountains
    // nothing, so the ground lies at 3.5 - 7.5 + 0.6 = -3.4, below the water at 0.
    const float lake = std::exp(-((x - 9) * (x - 9) + (z + 2) * (z + 2)) / 260.0f) * 7.5f;
    return hills * 0.55f + peaks - lake + 0.6f;
}

Landscape::Landscape() {
    AddGround();
    AddWoods();
    AddVillage();
    AddCars();
    LightSource sun;
    sun.color = {1.0f, 0.95f, 0.84f};
    sun.strength = 1;
    sun.direction = Normalized({0.55f, -0.9f, 0.45f});
    m_Lights.push_back(sun);
}

// Items hold plain pointers, and the two lists of shared pointers keep their targets alive. Only
// the last entry is compared, so alternating meshes or materials are listed repeatedly, which
// costs a pointer and does no harm.
void Landscape::Add(const std::shared_ptr<Mesh>& mesh, const std::shared_ptr<Material>& material,
    const Matrix4& world, bool still) {
    if (m_Meshes.empty() || m_Meshes.back() != mesh) m_Meshes.push_back(mesh);
    if (m_Materials.empty() || m_Materials.back() != material) m_Materials.push_back(material);
    DrawItem item;
    item.mesh = mesh.get();
    item.material = material.get();
    item.world = world;
    item.still = still;
    m_Items.push_back(item);
}

void Landscape::AddGround() {
    const auto ground = Plain("ground", {1, 1, 1}, 0);
    const Color sand{0.93f, 0.85f, 0.64f}, grass{0.52f, 0.76f, 0.33f}, meadow{0.66f, 0.82f, 0.38f},
        rock{0.70f, 0.66f, 0.62f}, snow{0.97f, 0.98f, 1.0f}, road{0.88f, 0.80f, 0.66f};
    const auto mix = [](const Color& a, const Color& b, float part) {
        return Color{a.r + (b.r - a.r) * part, a.g + (b.g - a.g) * part, a.b + (b.b - a.b) * part};
    };
    const float tile = Extent / Tiles;
    for (int row = 0; row < Tiles; ++row) {
        for (int column = 0; column < Tiles; ++column) {
            MeshData data = Shapes::Plane({tile, tile}, Squares);
            // Tiles are 13.33 wide, so their centers run from -73.33 to 73.33 and the ground is
            // centered on the origin.
            const Vector2 center((static_cast<float>(column) + 0.5f) * tile - Extent / 2,
                (static_cast<float>(row) + 0.5f) * tile - Extent / 2);
            for (std::size_t i = 0; i < data.positions.size(); ++i) {
                Vector3& position = data.positions[i];
                const float x = position.x + center.x, z = position.z + center.y;
                // The height is asked for the place in the world, though x and z stay relative to
                // the tile. Hence the tile is later moved sideways only.
                position.y = HeightAt(x, z);
                // The slope comes from the formula 0.3 to each side, and 0.6 is the distance
                // between the two samples. Vertices on the common edge of two tiles thus get the
                // same normal, and no seam shows.
                const Vector3 normal(HeightAt(x - 0.3f, z) - HeightAt(x + 0.3f, z), 0.6f,
                    HeightAt(x, z - 0.3f) - HeightAt(x, z + 0.3f));
                data.normals[i] = Normalized(normal);
                Color color = mix(grass, meadow, 0.5f + 0.5f * std::sin(x * 0.21f + 2 * std::sin(z * 0.13f)));
                // From here on each mix covers the former ones, so their order decides: rock lies
                // over sand and grass, snow over rock, and the road over everything.
                color = mix(sand, color, glm::smoothstep(0.25f, 0.9f, position.y));
                // The edges descend on purpose: flat ground with a normal's y above 0.86 gets no
                // rock, steep ground below 0.74 only rock, and 0.8 half of each.
                color = mix(color, rock, glm::smoothstep(0.86f, 0.74f, data.normals[i].y));
                color = mix(color, snow, glm::smoothstep(13.0f, 15.0f, position.y));
                color = mix(road, color, glm::smoothstep(1.3f, 2.0f, DistanceToRoad(x, z)));
                // One color per position in the same order, which needs the list to be empty at
                // the start.
                data.colors.push_back(color);
            }
            Add(Mesh::Create(std::move(data)), ground, glm::translate(Matrix4(1), {center.x, 0, center.y}));
        }
    }
    const auto water = Plain("water", {0.16f, 0.55f, 0.75f, 0.82f}, 0.9f);
    water->Look().shininess = 0.75f;
    water->SetSurface(Surface::Transparent);
    // A single square of 72 x 72 over the middle of the lake; it shows only where the ground is
    // lower than the water.
    Add(Mesh::Create(Shapes::Plane({Extent * 0.45f, Extent * 0.45f}, 1)), water,
        Placed({9, WaterLevel, -2}, 0, {1, 1, 1}));
    // Must directly follow the Add of the water, as it changes the last item.
    m_Items.back().castsShadow = false;
}

void Landscape::AddWoods() {
    // Two materials each: bark, then leaves.
    MeshData fir = Shapes::Cylinder(0.16f, 0.12f, 0.7f, 7);
    // Where the second part begins, counted in corners. It has to be noted before the leaves are
    // appended: the bark is what comes before, the leaves what follows.
    fir.partStarts = {static_cast<std::uint32_t>(fir.triangles.size())};
    for (int tier = 0; tier < 3; ++tier) {
        const float part = static_cast<float>(tier);
        // Three cones with radii 0.95, 0.73 and 0.51. Each is 1.25 high and starts 0.62 above the
        // former, so they overlap.
        fir.Append(Shapes::Cylinder(0.95f - part * 0.22f, 0, 1.25f, 12),
            glm::translate(Matrix4(1), {0, 0.55f + part * 0.62f, 0}));
    }
    MeshData round = Shapes::Cylinder(0.15f, 0.1f, 1, 7);
    round.partStarts = {static_cast<std::uint32_t>(round.triangles.size())};
    round.Append(Shapes::Sphere(0.85f, 14), glm::translate(Matrix4(1), {0, 1.55f, 0}));
    round.Append(Shapes::Sphere(0.55f, 10), glm::translate(Matrix4(1), {0.5f, 1.2f, 0.2f}));
    const std::shared_ptr<Mesh> meshes[] = {Mesh::Create(std::move(fir)), Mesh::Create(std::move(round))};
    const std::shared_ptr<Material> leaves[] = {Plain("fir", {0.28f, 0.58f, 0.36f}, 0),
        Plain("fir 2", {0.35f, 0.64f, 0.36f}, 0), Plain("birch", {0.55f, 0.76f, 0.28f}, 0),
        Plain("autumn", {0.93f, 0.62f, 0.26f}, 0)};
    const auto bark = Plain("bark", {0.60f, 0.43f, 0.30f}, 0);
    Dice dice;
    // Counts only trees that were placed; a refused spot leads to another throw until there are
    // 260.
    for (int placed = 0; placed < 260;) {
        const float x = dice(-70, 70), z = dice(-70, 70);
        const float height = HeightAt(x, z);
        // Not in water or on the beach, not high in the mountains, not within 3 of the road.
        if (height < 0.9f || height > 12 || DistanceToRoad(x, z) < 3) continue;
        // Slow waves instead of dice, so that firs and round trees stand in groves.
        const bool isFir = std::sin(x * 0.09f) + std::sin(z * 0.1f) > -0.2f;
        const float size = dice(0.9f, 1.7f);
        // Firs take their two greens equally often; of the others about three in four are birches
        // and the rest autumnal.
        const int kind = isFir ? (dice(0, 1) > 0.5f ? 0 : 1) : (dice(0, 1) > 0.25f ? 2 : 3);
        const Matrix4 world = Placed(OnGround(x, z), dice(0, 360), {size, size * dice(0.9f, 1.2f), size});
        Add(meshes[isFir ? 0 : 1], bark, world);
        Add(meshes[isFir ? 0 : 1], leaves[kind], world);
        // Both items draw the same mesh at the same place. The first keeps part 0, the bark; this
        // one becomes the leaves.
        m_Items.back().part = 1;
        ++placed;
    }
}

void Landscape::AddVillage() {
    const auto walls = Mesh::Create(Shapes::Box({1, 1, 1}, 0.04f));
    MeshData roofData;
    roofData.positions = {{-0.6f, 0, -0.6f}, {-0.6f, 0, 0.6f}, {0.6f, 0, 0.6f}, {0.6f, 0, -0.6f},
        {0, 0.55f, -0.6f}, {0, 0.55f, 0.6f}};
    // Corners 0 to 3 are the base, 4 and 5 the ridge. Eight triangles: two for each slope, one for
    // each gable, two below.
    roofData.triangles = {0, 1, 5, 0, 5, 4, 3, 4, 5, 3, 5, 2, 0, 4, 3, 1, 2, 5, 0, 3, 2, 0, 2, 1};
    MeshData flat; // every triangle for itself, so that edges stay sharp
    for (const std::uint32_t corner : roofData.triangles) {
        flat.triangles.push_back(static_cast<std::uint32_t>(flat.positions.size()));
        flat.positions.push_back(roofData.positions[corner]);
    }
    flat.ComputeNormals();
    const auto roof = Mesh::Create(std::move(flat));
    const auto white = Plain("walls", {0.98f, 0.95f, 0.88f});
    const std::shared_ptr<Material> roofs[] = {Plain("red roof", {0.90f, 0.36f, 0.28f}),
        Plain("blue roof", {0.30f, 0.55f, 0.80f}), Plain("yellow roof", {0.96f, 0.74f, 0.28f})};
    Dice dice;
    for (int house = 0; house < 36; ++house) {
        const float angle = static_cast<float>(house) / 36 * 2 * Pi;
        // Odd houses stand outside the road and even ones inside, each about 4 away from it where
        // the reach is 34.
        const Vector2 at = RoadAt(angle) * (house % 2 ? 1.13f : 0.88f);
        const Vector3 place = OnGround(at.x, at.y);
        // Leaves out places by the water, so there may be fewer than 36 houses.
        if (place.y < 0.8f) continue;
        const float turn = angle * ToDegrees + dice(-12, 12), height = dice(1.6f, 2.6f);
        // Walls sink 0.2 into the ground to close gaps on slopes. At a height of 2 they end at 1.8
        // and the roof starts at 1.75, so the two overlap.
        Add(walls, white, Placed(place + Vector3(0, height / 2 - 0.2f, 0), turn, {2.4f, height, 2.8f}));
        Add(roof, roofs[house % 3], Placed(place + Vector3(0, height - 0.25f, 0), turn, {2.6f, 2.2f, 2.8f}));
    }
}

void Landscape::AddCars() {
    MeshData car = Shapes::Box({1, 0.45f, 2}, 0.14f, 3);
    car.Append(Shapes::Box({0.86f, 0.45f, 1.05f}, 0.15f, 3), glm::translate(Matrix4(1), {0, 0.36f, -0.1f}),
        {215, 235, 255});
    for (const float x : {-0.5f, 0.5f}) {
        for (const float z : {-0.62f, 0.62f}) {
            // Lays the cylinder on its side. It starts half its width of 0.18 before x, so the
            // wheel is centered there.
            const Matrix4 upright =
                glm::translate(Matrix4(1), {x - 0.09f, -0.2f, z}) * glm::mat4_cast(FromEuler({0, 0, -90}));
            car.Append(Shapes::Cylinder(0.24f, 0.24f, 0.18f, 16), upright, {60, 60, 70});
        }
    }
    const auto mesh = Mesh::Create(std::move(car));
    // Taken before the first car is added, so it is the index of that car.
    m_FirstCar = m_Items.size();
    const Color colors[] = {
        {0.95f, 0.30f, 0.30f}, {0.25f, 0.55f, 0.95f}, {1.0f, 0.80f, 0.20f}, {0.35f, 0.78f, 0.45f}};
    for (const Color& color : colors) {
        auto paint = Plain("vehicle", color, 0.6f);
        paint->Look().shininess = 0.6f;
        Add(mesh, paint, Matrix4(1), false);
    }
    // The cars were added without a place; this puts them on the road.
    MoveOn(0);
}

void Landscape::MoveOn(float time) {
    for (std::size_t i = m_FirstCar; i < m_Items.size(); ++i) {
        // Computed from the time itself, not from the last position, so any time may be given in
        // any order. Cars follow each other 0.09 radians apart, and a round takes 2 Pi / 0.08,
        // about 78.5 units of time.
        const float angle = 3.3f + time * 0.08f + 0.09f * static_cast<float>(i - m_FirstCar);
        // A second point slightly farther along gives the direction, including the slope of the
        // ground.
        const Vector2 here = RoadAt(angle), next = RoadAt(angle + 0.02f);
        const Vector3 position = OnGround(here.x, here.y), ahead = OnGround(next.x, next.y);
        m_Items[i].world = glm::translate(Matrix4(1), position + Vector3(0, 0.75f, 0)) *
            glm::mat4_cast(LookRotation(ahead - position)) * glm::scale(Matrix4(1), {1.5f, 1.5f, 1.5f});
    }
}

// The items still point to meshes and materials owned by this landscape, so it must outlive the
// result.
DrawWorld Landscape::World() const {
    DrawWorld world;
    world.items = m_Items;
    world.lights = m_Lights;
    world.atmosphere.fog = true;
    world.atmosphere.fogStart = 70;
    world.atmosphere.fogEnd = 330;
    return world;
}

int Landscape::TriangleCount() const {
    std::size_t corners = 0;
    for (const DrawItem& item : m_Items) {
        const MeshData& data = item.mesh->Data();
        // A part reaches from its own start to the next one, or to the end of the triangles. With
        // one start s, part 0 is [0, s) and part 1 the rest; a mesh without parts counts whole.
        const std::size_t start = item.part == 0 ? 0 : data.partStarts[item.part - 1];
        corners +=
            (item.part < data.partStarts.size() ? data.partStarts[item.part] : data.triangles.size()) - start;
    }
    return static_cast<int>(corners / 3);
}

Lens Landscape::Overview() {
    Lens lens;
    lens.position = {0, 26, -62};
    lens.rotation = LookRotation(Vector3(2, -4, 2) - lens.position);
    lens.fieldOfView = 40;
    // Beyond the end of the fog at 330, so that nothing is cut off before the fog has covered it.
    lens.farthest = 400;
    return lens;
}
