/*
 * Starts the whole program in a hidden window, turns every page of the sampler and opens a popup,
 * and expects no line in the log. Pages are judged by how many colours they show, not by their
 * exact look.
 */
#include "Engine/Core/Time.h"
#include "Engine/Device/Options.h"
#include "Engine/Render/Display.h"
#include "Engine/Scene/Frame.h"
#include "LogCapture.h"
#include "TemporaryData.h"
#include "Varnley2/App/Program.h"
#include "Varnley2/Sampler/Sampler.h"
#include <gmock/gmock.h>
#include <set>

using namespace Engine;

namespace {

// Counts on the fixed frame time of 0.1 s that the test sets: 0.5 s are 5 frames. Rounding keeps a
// product just below a whole number from losing a frame.
void RunFor(float seconds) {
    for (int i = 0; i < std::lround(seconds * 10); ++i)
        Frame::Run();
}

/// How many colours are on the screen, roughly.
std::size_t CountColours() {
    const Image seen = Display::Capture().Resized(64, 36);
    std::set<int> colours;
    // Keeps 16 steps per channel, so 200 and 207 both become 12 and faint noise adds no colours.
    for (const Pixel& pixel : seen.Pixels())
        colours.insert((pixel.r / 16) << 8 | (pixel.g / 16) << 4 | pixel.b / 16);
    return colours.size();
}

}

// Starts the program as players do, and looks at everything that screens are made of.
TEST(Sampler, EveryPageShowsSomethingAndComplainsAboutNothing) {
    const TemporaryData data;
    Options::Set({"-show", "Sampler"});
    Time::SetFixedFrameTime(0.1f);
    ASSERT_TRUE(VRN2::StartProgram({.size = {640, 360}, .hidden = true}));
    const LogCapture log;
    RunFor(0.2f);
    auto* sampler = FindFirst<VRN2::Sampler>();
    ASSERT_TRUE(sampler);
    ASSERT_GE(sampler->PageCount(), 7);
    for (int page = 0; page < sampler->PageCount(); ++page) {
        sampler->ShowPage(page);
        RunFor(0.5f);
        // Without an open display there is no picture to count, and pages are only run.
        if (Display::IsOpen()) {
            EXPECT_GT(CountColours(), 30u) << "page " << page;
        }
    }
    sampler->Open("SamplerPopup");
    RunFor(0.5f);
    sampler->Close();
    RunFor(0.1f);
    EXPECT_THAT(log.lines, testing::IsEmpty());
    Frame::Reset();
}
