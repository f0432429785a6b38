/*
 * Checks sound on two levels. An AudioSource is played in frames of a fixed length, and the frames
 * until it ends are counted. Below it, a SoundMixer renders voices into memory, where Loudest and
 * Roughness boil the samples down to numbers that can be compared. Both work with the same short
 * tone, whose known length and loudness give the expected values.
 */
#include "Engine/Assets/Bundle.h"
#include "Engine/Assets/Template.h"
#include "Engine/Audio/AudioSource.h"
#include "Engine/Audio/AudioTypes.h"
#include "Engine/Audio/SoundMixer.h"
#include "Engine/Audio/Sounds.h"
#include "Engine/Core/Time.h"
#include "Engine/Device/Folders.h"
#include "Engine/Scene/Frame.h"
#include "Engine/Scene/Object.h"
#include "LogCapture.h"
#include <algorithm>
#include <cmath>
#include <gtest/gtest.h>

using namespace Engine;

namespace {

/// tone.ogg: half a second of 440 Hz, left and right: whole waves.
std::shared_ptr<AudioClip> Tone() {
    // Without the file the clip is null, which the first test catches with its ASSERT.
    const auto bytes = ReadFile(std::filesystem::path(SOURCE_FOLDER) / "tests/Engine/Audio/tone.ogg");
    return bytes ? AudioClip::FromBytes("tone", *bytes) : nullptr;
}

class AudioSources : public testing::Test {
protected:
    AudioSources() {
        // With frames of 0.1 seconds the counts don't depend on the speed of the machine: half a
        // second is 5 frames. The clock is shared, so the destructor sets it back.
        Time::SetFixedFrameTime(0.1f);
        source->clip = Tone();
    }
    ~AudioSources() override {
        Frame::Reset();
        Time::SetFixedFrameTime(0);
    }

    /// The frames until it has ended; 100 where it doesn't.
    int FramesToEnd() const {
        int frames = 0;
        while (source->IsPlaying() && frames < 100) {
            Frame::Run();
            ++frames;
        }
        return frames;
    }

    // Made before the body of the constructor runs, which already gives it a clip. The pointer is
    // only borrowed from the object, so it is of no use once that is destroyed.
    AudioSource* source = Object::Create("Radio")->Add<AudioSource>();
};

float Loudest(const std::vector<float>& samples) {
    float loudest = 0;
    for (const float sample : samples)
        loudest = std::max(loudest, std::abs(sample));
    return loudest;
}

/// The largest step from one moment to the next, on the left.
float Roughness(const std::vector<float>& samples) {
    float largest = 0;
    // Left and right alternate in the samples, so the left ones have even indices and the one
    // before lies two back.
    for (std::size_t i = 2; i < samples.size(); i += 2)
        largest = std::max(largest, std::abs(samples[i] - samples[i - 2]));
    return largest;
}

/// What somebody hears who listens to these voices for some time.
std::vector<float> Listen(SoundMixer& mixer, const std::vector<Voice>& voices, float seconds) {
    // 1024 moments for two sides, about 23 ms. Only whole pieces are rendered, so slightly more
    // may be heard than was asked for: 0.2 seconds are 17640 samples, which become 9 pieces or
    // 18432.
    constexpr std::size_t piece = 2 * 1024;
    std::vector<float> heard;
    while (heard.size() < static_cast<std::size_t>(seconds * 44100) * 2) {
        mixer.Play(voices);
        heard.resize(heard.size() + piece);
        // The span is taken anew in each round, because resize may have moved the samples.
        mixer.Render(std::span(heard).last(piece));
    }
    return heard;
}

}

TEST_F(AudioSources, EndOnTheClockOfTheFrames) {
    ASSERT_TRUE(source->clip);
    EXPECT_FLOAT_EQ(source->clip->Length(), 0.5f);
    source->Play();
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_EQ(FramesToEnd(), 5);

    Time::SetScale(0); // a paused game still clicks
    source->Play();
    EXPECT_EQ(FramesToEnd(), 5);

    // At double pitch the tone lasts 0.25 seconds, which is over in the third frame. A muted
    // source keeps its time all the same.
    source->pitch = 2;
    source->mute = true;
    source->Play();
    EXPECT_EQ(FramesToEnd(), 3);

    source->pitch = 0; // goes slowly, but ends
    source->Play();
    EXPECT_EQ(FramesToEnd(), 100);
    // The source is still under way from the Play above, so at most its whole length is left.
    source->pitch = 1;
    EXPECT_LE(FramesToEnd(), 5);
}

TEST_F(AudioSources, LoopPauseAndStop) {
    source->loop = true;
    source->Play();
    EXPECT_EQ(FramesToEnd(), 100);
    source->Pause();
    EXPECT_FALSE(source->IsPlaying());
    Frame::Run();
    source->Resume();
    EXPECT_TRUE(source->IsPlaying());
    // Switching the loop off while it plays lets the present round run to its end, 5 frames at the
    // most.
    source->loop = false;
    EXPECT_LE(FramesToEnd(), 5);

    source->Play();
    source->Stop();
    EXPECT_FALSE(source->IsPlaying());
    source->Play();
    source->GetObject().SetActive(false);
    EXPECT_FALSE(source->IsPlaying());
    // Play on an object that is switched off is dropped, not kept until it is switched on again.
    source->Play(); // while it is switched off
    source->GetObject().SetActive(true);
    EXPECT_FALSE(source->IsPlaying());
    source->clip = nullptr;
    source->Play();
    EXPECT_FALSE(source->IsPlaying());
    Sounds::PlayOnce(nullptr);
    Sounds::PlayOnce(Tone());
    // The source goes with its object, so it must not be touched after this.
    source->GetObject().Destroy();
    Frame::Run();
}

TEST_F(AudioSources, ComeFromTemplatesAndBundles) {
    // Has to come before Read, which finds "AudioSource" by its registered name.
    RegisterAudioTypes();
    const std::filesystem::path before = Folders::Content();
    const Folders::Temporary folder;
    Folders::SetContent(folder.Path());
    WriteFile(folder.Path() / "sounds/tone.ogg", Tone()->Bytes());

    const LogCapture log;
    const auto radio =
        Template::Read("Radio", R"({ "AudioSource": { "clip": "tone", "playOnStart": true } })");
    EXPECT_TRUE(radio->Problems().empty());
    auto* const played = radio->Copy()->Get<AudioSource>();
    ASSERT_TRUE(played && played->clip);
    // Compares pointers: loading the same name again gives the same clip.
    EXPECT_EQ(played->clip, AudioClip::Load("tone"));
    // playOnStart is only expected to have worked once a frame has run.
    Frame::Run();
    EXPECT_TRUE(played->IsPlaying());

    EXPECT_FALSE(AudioClip::Load("tune"));
    EXPECT_TRUE(log.Contains("\"tune\""));
    EXPECT_EQ(Template::Read("Radio", R"({ "AudioSource": { "clip": "tune" } })")->Problems().size(), 1);
    Folders::SetContent(before);

    BundleWriter writer;
    writer.Add("sounds/tone.ogg", Tone()->Bytes());
    // Begins like a real Ogg file, so a look at the first four bytes is not enough to refuse it.
    writer.Add("sounds/broken.ogg", "OggS and nothing behind it that could be heard by anybody at all, ever");
    const auto bundle = Bundle::FromMemory(writer.Finish());
    const auto clip = bundle->Load<AudioClip>("sounds/tone.ogg");
    ASSERT_TRUE(clip);
    EXPECT_EQ(clip->Name(), "tone");
    EXPECT_FALSE(bundle->Load<AudioClip>("sounds/broken.ogg"));
}

TEST(Mixer, PlaysWhatItIsGiven) {
    SoundMixer mixer(SoundMixer::Target::Memory);
    ASSERT_TRUE(mixer.IsOpen());
    Voice voice;
    // The number tells voices apart. Listen hands over the same one before each piece, and it goes
    // on instead of beginning anew; after its end it stays silent.
    voice.number = 1;
    voice.clip = Tone();

    const std::vector<float> once = Listen(mixer, {voice}, 1);
    // Listen gives 44 pieces, or 90112 samples, for one second. 55 percent of them are 0.56
    // seconds, which leaves the tone of 0.5 seconds a little room to fade.
    const auto half = once.begin() + static_cast<std::ptrdiff_t>(once.size() * 55 / 100);
    EXPECT_NEAR(Loudest({once.begin(), half}), 0.5f, 0.05f);
    EXPECT_LT(Loudest({half, once.end()}), 0.001f);

    // Round and round without a click, also where it is halted or cut off.
    voice.number = 2;
    voice.isLooping = true;
    std::vector<float> loop = Listen(mixer, {voice}, 2);
    // These samples lie far behind the first half second, so only a looping voice can still be
    // heard in them.
    EXPECT_GT(Loudest({loop.end() - 20000, loop.end()}), 0.45f);
    voice.isPaused = true;
    const std::vector<float> pause = Listen(mixer, {voice}, 0.2f);
    // All parts are joined into one row, so that Roughness also sees the seams where the voice is
    // halted, resumed and cut off.
    loop.insert(loop.end(), pause.begin(), pause.end());
    EXPECT_LT(Loudest({pause.end() - 4000, pause.end()}), 0.001f);
    voice.isPaused = false;
    const std::vector<float> more = Listen(mixer, {voice}, 0.2f);
    loop.insert(loop.end(), more.begin(), more.end());
    EXPECT_GT(Loudest({more.end() - 4000, more.end()}), 0.45f);
    // The voice is gone from the list several times before anything is rendered, and must still
    // fade out rather than break off.
    for (int frame = 0; frame < 5; ++frame)
        mixer.Play({}); // frames may be shorter than the steps of the card
    const std::vector<float> rest = Listen(mixer, {}, 0.2f);
    loop.insert(loop.end(), rest.begin(), rest.end());
    // A wave of 440 Hz with a height of 0.5 moves by at most 0.031 from one moment to the next,
    // while a hard cut could jump by up to 0.5. The offset is even, so the left side stays on even
    // indices.
    EXPECT_LT(Roughness({loop.begin() + 4000, loop.end()}), 0.05f);
    EXPECT_LT(Loudest({rest.end() - 4000, rest.end()}), 0.001f);
    EXPECT_FALSE(mixer.Play({}));

    // From the right, and quieter.
    voice.number = 3;
    voice.direction = {1, 0, 0};
    voice.gain = 0.5f;
    const std::vector<float> right = Listen(mixer, {voice}, 0.3f);
    float sides[2] = {0, 0};
    for (std::size_t i = 0; i < right.size(); ++i)
        sides[i % 2] = std::max(sides[i % 2], std::abs(right[i]));
    EXPECT_LT(sides[0], 0.5f * sides[1]);
    EXPECT_GT(sides[1], 0.1f);
}
