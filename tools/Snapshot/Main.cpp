/*
 * Runs the program in a hidden window with a fixed time step and saves what it shows at chosen
 * moments. Main reads its own options, passes the rest on to the program, starts it, plays the
 * input and then alternates between running frames up to a moment and drawing one picture. The
 * fixed step, the seed and the data folder have to be set before the start, since starting may
 * already depend on them.
 */
#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "Engine/Core/Time.h"
#include "Engine/Core/Worker.h"
#include "Engine/Device/Folders.h"
#include "Engine/Device/Options.h"
#include "Engine/Input/InputScript.h"
#include "Engine/Render/Drawing.h"
#include "Engine/Render/WarmUp.h"
#include "Engine/Scene/Frame.h"
#include "Varnley2/App/Program.h"
#include <algorithm>
#include <cstdio>
#include <filesystem>

// Draws the program, or a scene or template by itself, at given moments into pictures.

using namespace Engine;

namespace {

constexpr const char* Usage = R"(Snapshot WHAT --size 1280x720 --at 0.5,2 --input hands.json --out picture.png

WHAT is a scene or template of the content folder, or "program" for the program as it starts.
--at     the moments in seconds; several make picture_1.png, picture_2.png and so on
--input  what the hands do meanwhile: see Engine/Input/InputScript.h
All else that the program takes is taken here, too.
)";

constexpr float FrameTime = 1 / 60.0f;

std::optional<Vector2Int> ReadSize(const std::string& text) {
    Vector2Int size;
    char rest;
    // The extra %c catches trailing text: "1280x720" fills two fields and passes, "1280x720p"
    // fills three and is refused, and so is "1280", which fills one.
    if (std::sscanf(text.c_str(), "%dx%d%c", &size.x, &size.y, &rest) != 2) return std::nullopt;
    if (std::min(size.x, size.y) < 1 || std::max(size.x, size.y) > 8192) return std::nullopt;
    return size;
}

std::vector<float> ReadMoments(const std::string& text) {
    std::vector<float> moments;
    for (const std::string& part : Text::Split(text, ","))
        moments.push_back(std::strtof(part.c_str(), nullptr));
    // Time only moves forward between pictures, so the moments must ascend: "2,0.5" makes picture
    // 1 at 0.5 seconds.
    std::ranges::sort(moments);
    return moments;
}

/// The clock runs as fast as it can, so only what is asked for is drawn.
void RunUntil(float moment) {
    // Half a frame of tolerance absorbs rounding in the summed time. Counted from zero, 0.5
    // seconds is 30 frames; a sum slightly below 0.5 would otherwise run one more.
    while (Time::RealNow() + static_cast<double>(FrameTime) / 2 < static_cast<double>(moment)) {
        Frame::Run();
        // Keeps background work in step with the frames, so what is ready by a given frame doesn't
        // depend on the speed of the machine.
        WaitForWorkers();
    }
}

bool PlayInput(const std::string& file) {
    const auto script = ReadFile(file);
    if (!script) {
        std::fprintf(stderr, "There is no file %s\n", file.c_str());
        return false;
    }
    // All problems are printed before the failure is returned, so a script can be mended in one
    // go.
    const std::vector<std::string> problems = InputScript::Play(*script);
    for (const std::string& problem : problems)
        std::fprintf(stderr, "%s:%s\n", file.c_str(), problem.c_str());
    return problems.empty();
}

// A single picture keeps the given name. Of several, index 1 of shots/a.png becomes shots/a_2.png,
// in the same folder.
std::filesystem::path FileFor(const std::filesystem::path& output, std::size_t index, std::size_t count) {
    if (count == 1) return output;
    return output.parent_path() /
        (output.stem().string() + "_" + std::to_string(index + 1) + output.extension().string());
}

}

int main(int count, char** arguments) {
    Options::Set(count, arguments);
    const auto size = ReadSize(Options::Find("size").value_or("1280x720"));
    if (!size || Options::All().empty() || Options::All().front().starts_with('-')) {
        std::fputs(Usage, stderr);
        return 2;
    }
    const std::string what = Options::All().front();
    const std::filesystem::path output = Options::Find("out").value_or(what + ".png");
    const std::vector<float> moments = ReadMoments(Options::Find("at").value_or("0.5"));

    // WHAT has to be the first argument and is taken off here; a scene or template comes back as
    // the value of -show. The other options stay, which is why "input" can still be found below.
    std::vector<std::string> options(Options::All().begin() + 1, Options::All().end());
    if (what != "program") options.insert(options.end(), {"-show", what});
    Options::Set(std::move(options));

    // The same picture each time, whatever this user has played; -data names a folder to look at.
    const Folders::Temporary empty;
    if (!Options::Has("data")) Folders::SetData(empty.Path());
    Time::SetFixedFrameTime(FrameTime);
    Random::Seed(1);
    if (!VRN2::StartProgram({.size = *size, .hidden = true}) || !Display::IsOpen()) return 1;
    // Done after the start, so that the step is there to remove. From here on, drawing happens
    // only through the direct call in the loop.
    Frame::Remove("Drawing");
    if (const auto input = Options::Find("input"); input && !PlayInput(*input)) return 1;

    for (std::size_t i = 0; i < moments.size(); ++i) {
        // Returns at once if the moment has been reached already, so two equal moments give two
        // pictures of the same state.
        RunUntil(moments[i]);
        Drawing::DrawFrame();
        const std::filesystem::path file = FileFor(output, i, moments.size());
        // The first picture that can't be saved ends the run; earlier ones stay on disk.
        if (Display::Capture().Save(file)) continue;
        std::fprintf(stderr, "%s can't be written\n", file.c_str());
        return 1;
    }
    Display::Close();
}
