/*
 * Turns a world's folder into a laid track, and the track into the files that show it. Read parses
 * board and course, lays the track and derives the vehicle path from it; it hands out a world only
 * while the problem list is empty. Describe, Check and Write then work on that finished state
 * without changing it. Write and Check both get the template from MakeTemplate, so Check can
 * compare the file on disk with it as plain text.
 */
#include "World.h"
#include "BoardText.h"
#include "Engine/Core/Json.h"
#include "Engine/Core/Text.h"
#include "Engine/Device/Folders.h"
#include "RoadModel.h"
#include "TableFile.h"
#include "Varnley2/Path/TrackRules.h"
#include <algorithm>
#include <cmath>
#include <cstdio>

using namespace VRN2;
namespace fs = std::filesystem;
namespace Text = Engine::Text;

namespace {

// Check takes lengths from 19 to 23, both included.
constexpr float TileLength = 21, TileLengthSlack = 2;

// An unreadable file gives a problem and an empty text, so parsing goes on; callers have to look
// at the problems, not at the text.
std::string ReadText(const fs::path& file, Problems& problems) {
    auto text = Engine::ReadFile(file);
    if (!text) problems.Add(file, 0, "can't be read");
    return text.value_or("");
}

TileColors ReadColors(const fs::path& file, Problems& problems) {
    TileColors colors;
    const auto table = TableFile::Read(file, ReadText(file, problems), problems);
    if (!table) return colors;
    const auto column = [&](std::string_view name) {
        const auto found = std::ranges::find(table->columns, name, &TableFile::Cell::text);
        // A missing column gives the number of columns, an index that the size test below rejects
        // for rows no longer than the heading.
        return static_cast<std::size_t>(found - table->columns.begin());
    };
    const std::size_t type = column("Type"), color = column("Color");
    for (const TableFile::Row& row : table->rows) {
        unsigned int value = 0;
        if (type >= row.cells.size() || color >= row.cells.size() ||
            std::sscanf(row.cells[color].text.c_str(), "#%06x", &value) != 1) {
            problems.Add(file, row.line, "has no type or no colour");
            continue;
        }
        // The cast keeps the lowest eight bits: "#FF8800" gives 255 for shift 16, 136 for shift 8
        // and 0 for shift 0.
        const auto part = [value](int shift) { return static_cast<std::uint8_t>(value >> shift); };
        colors["tile_" + Text::ToLower(row.cells[type].text)] = {part(16), part(8), part(0)};
    }
    return colors;
}

}

std::unique_ptr<World> World::Read(fs::path folder, Problems& problems) {
    auto world = std::make_unique<World>();
    // Adding an empty name and taking the parent drops a slash at the end, so that "worlds/a" and
    // "worlds/a/" both have the file name "a". TemplateFile, MakeTemplate and Content rely on
    // that.
    world->m_Folder = fs::absolute(folder / "").lexically_normal().parent_path();
    const fs::path board = world->Content() / "board" / "Track.board",
                   course = world->m_Folder / "course.json";
    world->m_Board = ReadBoard(board, ReadText(board, problems), problems);
    Course way;
    Engine::JsonReader json = Engine::JsonReader::ForContent(ReadText(course, problems));
    Engine::ValueTypeOf<Course>().Read(json, &way);
    for (const std::string& problem : json.Problems())
        problems.Add(course, 0, problem);
    // Problems that the caller's list held before count as well.
    if (!problems.Lines().empty()) return nullptr;
    try {
        world->m_Track = LayTrack(world->m_Board, way);
        // These settings come after LayTrack, whose result replaces the whole track, and before
        // the junction meshes are made.
        world->m_Track.m_Tolerance = 0.001f;
        world->m_Track.m_ToleranceFlatten = 0.05f;
        world->m_Track.m_TileSpacing = 0;
        world->m_Track.CreateJunctionMesh(true);
        world->m_Path = MakeVehicleTrack(world->m_Track);
    } catch (const std::exception& failure) {
        problems.Add(course, 0, failure.what());
        return nullptr;
    }
    return world;
}

std::string World::Describe() const {
    std::string text;
    for (const BoardTrack::CurveSegmentPair& match : m_Track.segmentMatch) {
        // A match holds two separate indexes: one into the board's sections, one into the roads of
        // the track's mesh.
        text += Engine::Format("{0}: {1} tiles of {2:0.0}\n", m_Board.sections[match.segment].id,
            m_Track.Mesh().roads[match.curve].tiles.size(), m_Track.RoadFit(match.curve).tileLength);
    }
    return text;
}

fs::path World::TemplateFile() const {
    return Content() / "templates" / (m_Folder.filename().string() + "_Track.json");
}

std::string World::MakeTemplate() const {
    Engine::JsonWriter json({});
    json.BeginObject();
    json.Name("VehiclePath"), Engine::ValueTypeOf<VehicleTrack>().Write(json, &m_Path);
    // The folder's name "worlds" is fixed here, so a world has to lie in a folder of that name for
    // the path to lead to the road.glb that Write saves.
    const std::string model = "worlds/" + m_Folder.filename().string() + "/road.glb";
    json.Name("ModelView"), json.Raw(Engine::Format(R"({"model":"{0}","still":true})", model));
    json.EndObject();
    return json.Take() + "\n";
}

void World::Check(Problems& problems) const {
    const fs::path course = m_Folder / "course.json";
    for (const std::string& fault : CheckTrack(m_Path, m_Board))
        problems.Add(course, 0, fault);
    for (const BoardTrack::CurveSegmentPair& match : m_Track.segmentMatch) {
        const float length = m_Track.RoadFit(match.curve).tileLength;
        if (std::abs(length - TileLength) <= TileLengthSlack) continue;
        problems.Add(course, 0,
            Engine::Format("The tiles of {0} are {1:0.0} long instead of {2}",
                m_Board.sections[match.segment].id, length, TileLength));
    }
    // A template that is missing or can't be read differs from any text, so it is reported here
    // too.
    if (Engine::ReadFile(TemplateFile()) != MakeTemplate())
        problems.Add(TemplateFile(), 0, "does not fit board and course: run BoardBuilder again");
}

bool World::Write(Problems& problems) const {
    const TileColors colors = ReadColors(Content() / "tables" / "TileData.table", problems);
    if (!problems.Lines().empty()) return false;
    // The template is only written once the model is; if the model fails, the old template stays
    // as it was.
    return Engine::WriteFile(m_Folder / "road.glb", MakeModelFile(MakeRoadModel(m_Track, colors))) &&
        Engine::WriteFile(TemplateFile(), MakeTemplate());
}
