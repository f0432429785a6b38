#pragma once
#include "Problems.h"
#include "Varnley2/Path/Course.h"
#include <filesystem>
#include <memory>

/// The folder of a world within the content folder, and the track that its course makes of the board.
class World {
public:
    /// None where files are missing or the course can't be built; the problems say why.
    static std::unique_ptr<World> Read(std::filesystem::path folder, Problems& problems);

    /// How long the tiles of each section are, a line each.
    std::string Describe() const;

    /// Everything that the game relies on and that the course or the written files don't keep.
    void Check(Problems& problems) const;

    /// Writes the road's model beside the course, and the template that scenes show the track with. False
    /// where that fails.
    bool Write(Problems& problems) const;

private:
    std::filesystem::path Content() const { return m_Folder.parent_path().parent_path(); }
    std::filesystem::path TemplateFile() const;
    std::string MakeTemplate() const;

    std::filesystem::path m_Folder;
    VRN2::Board m_Board;
    VRN2::BoardTrack m_Track;
    VRN2::VehicleTrack m_Path;
};
