/*
 * Loads the scene of a world and checks that it holds what views look up by name: places, cameras,
 * cutscenes, the spinner and the templates of game pieces. Expected names are partly written out
 * here and partly made from the packed content, so a new house in the content asks for its place,
 * camera and cutscene as well. Each test gets a freshly loaded scene, and the log has to stay
 * empty while it loads.
 */
#include "Engine/Animation/Animator.h"
#include "Engine/Animation/CameraRig.h"
#include "Engine/Animation/ParticleSystem.h"
#include "Engine/Animation/Timeline.h"
#include "Engine/Assets/Template.h"
#include "Engine/Core/Text.h"
#include "Engine/Core/Time.h"
#include "Engine/Render/Camera.h"
#include "Engine/Render/MeshRenderer.h"
#include "Engine/Scene/Frame.h"
#include "Engine/Scene/Scene.h"
#include "Engine/Start.h"
#include "LogCapture.h"
#include "PackedContent.h"
#include "Rules/Data/Import/House.h"
#include "Varnley2/Path/TrackRules.h"
#include "Varnley2/World/WorldTypes.h"
#include <gmock/gmock.h>

using namespace VRN2;
using Engine::Format;
using Engine::Object;
using testing::IsEmpty;

namespace {

/// The scene of the first world, without a display. Views find most things in it by name.
class WorldScene : public testing::Test {
protected:
    // The content and types are needed by every scene, so they are set up once, before the first
    // one is loaded.
    static void SetUpTestSuite() {
        PackedContent();
        Engine::RegisterTypes();
        RegisterWorldTypes();
    }

    // Loading goes on over several frames, so frames have to run until it is done. One more lets
    // the loaded objects have a frame of their own before the log is read. The log is a member and
    // thus listens from before the loading.
    void SetUp() override {
        const auto loading = Engine::Scene::Load(PackedContent().GetWorldByCode("CL")->AssetName);
        ASSERT_TRUE(loading);
        while (!loading->IsDone())
            Engine::Frame::Run();
        Engine::Frame::Run();
        ASSERT_THAT(log.lines, IsEmpty());
    }

    void TearDown() override { Engine::Frame::Reset(); }

    // Looks only at the top objects of the loaded scenes, by their exact name. If there is none,
    // it notes a failure and returns null, but does not end the test.
    static Object* Root(std::string_view name) {
        for (const auto& scene : Engine::Scene::All()) {
            for (Object* root : scene->Roots()) {
                if (root->Name() == name) return root;
            }
        }
        ADD_FAILURE() << "There is no " << name;
        return nullptr;
    }

    // Names may be paths, such as "Actors/Player0". The assertion leaves only this helper; the
    // test that called it goes on.
    static void ExpectBelow(const char* parent, const std::vector<std::string>& names) {
        const Object* object = Root(parent);
        ASSERT_TRUE(object);
        for (const std::string& name : names)
            EXPECT_TRUE(object->Find(name)) << parent << "/" << name;
    }

    // Puts the given text before the name of each house in the content, which gives "house_" names
    // for cameras and "buyhouse_" names for cutscenes.
    static std::vector<std::string> Houses(const char* before) {
        std::vector<std::string> names;
        for (const House* house : PackedContent().GetMetadataCollectionArray<House>(EMetadataType::House))
            names.push_back(before + house->GenericName);
        return names;
    }

    LogCapture log;
};

// Takes the first list by value, so the caller's list, which may be const, is left as it was.
std::vector<std::string> operator+(std::vector<std::string> a, const std::vector<std::string>& b) {
    a.insert(a.end(), b.begin(), b.end());
    return a;
}

}

TEST_F(WorldScene, HoldsWhatTheGameLooksFor) {
    for (const char* name :
        {"ThemeInitialiser", "VehiclePath", "CameraDirector", "Spinner", "Spotlights", "MountainTop",
            "PensionLocator", "BucketListLocator", "VehicleDummy", "CorvanaVehicleDummy", "CutsceneDirector"})
        EXPECT_TRUE(Root(name)) << name;
    EXPECT_TRUE(Root("CameraDirector")->Get<Engine::Camera>());
    EXPECT_TRUE(Root("CameraDirector")->Get<Engine::CameraRig>());
    // The path stored in the scene has to keep the same rules as a newly built one, here with the
    // board of the packed content.
    EXPECT_THAT(CheckTrack(*Root("VehiclePath")->Get<VehiclePath>(), *PackedContent().GetBoard()), IsEmpty());

    for (int i = 0; i < 4; ++i) {
        EXPECT_TRUE(Object::FindActive(Format("Locators/Player/Start/{0}", i))) << i;
        // Player i takes part only in games of more than i players, and games have at least two.
        // Player 2 thus needs a place for 3 and for 4 players, player 3 only one for 4; together
        // that makes 9 places.
        for (int players = std::max(i + 1, 2); players <= 4; ++players)
            EXPECT_TRUE(Object::FindActive(Format("Locators/Player/OrderOfPlay{0}/{1}", players, i)))
                << players << i;
    }
    ExpectBelow("Places", {"School", "Church", "Bank", "PensionHome", "BucketList"});
    ExpectBelow("Places", Houses(""));

    const auto* mountain = Root("MountainTop")->Get<Engine::MeshRenderer>();
    ASSERT_TRUE(mountain && mountain->GetMesh());
    const Object* spotlights = Root("Spotlights");
    // Find has to succeed before Get is called on its result, so the order of the two halves
    // matters.
    for (const char* name : {"ConfettiBurst", "ConfettiBurstBack", "ConfettiDrop"})
        EXPECT_TRUE(spotlights->Find(name) && spotlights->Find(name)->Get<Engine::ParticleSystem>()) << name;
    EXPECT_TRUE(spotlights->Find("Background"));
}

TEST_F(WorldScene, HasACameraForEveryShotInBothSets) {
    const std::vector<std::string> shots = {"start", "spinner", "map", "bank", "wedding", "graduation", "end",
        "pension", "bucket_list", "vehicle", "vehicle_intro", "vehicle_swap", "mapzoom", "career", "college",
        "college2", "teenage", "staysingle", "marriage", "marriage2", "youngadult", "investment", "family",
        "adult", "continuezovu", "onlinecourse", "midlife", "safe", "risky", "old", "fork_career_college",
        "fork_staysingle_marriage", "fork_investment_family", "fork_continuezovu_onlinecourse",
        "fork_safe_risky"};
    std::vector<std::string> names;
    for (const std::string& shot : shots + Houses("house_"))
        names.push_back("vcam_" + shot);
    for (const char* set : {"VirtualCameras", "CorvanaVirtualCameras"}) {
        ExpectBelow(set, names);
        // With all names found above, an equal count means that the set holds no camera beyond
        // them.
        EXPECT_EQ(Root(set)->ChildCount(), names.size()) << "nothing else stands there";
        for (const Object* camera : Root(set)->Children()) {
            EXPECT_TRUE(camera->Get<Engine::VirtualCamera>()) << camera->Name();
            // A camera at the origin counts as one that nobody has placed.
            EXPECT_NE(camera->Position(), Engine::Vector3(0)) << camera->Name();
        }
    }
}

TEST_F(WorldScene, CutscenesComeToTheirEnd) {
    const std::vector<std::string> names = {
        "intro", "graduation", "marriage", "baby", "pet", "pension", "bucketlist"};
    for (const std::string& name : names + Houses("buyhouse_")) {
        Object* cutscene = Root("CutsceneDirector")->Find("cutscene_" + name);
        ASSERT_TRUE(cutscene) << name;
        // The cutscene is switched on before its timeline, which sits on its first child, is
        // played.
        cutscene->SetActive(true);
        auto* timeline = cutscene->Child(0)->Get<Engine::Timeline>();
        ASSERT_TRUE(timeline) << name;
        timeline->Play();
        EXPECT_TRUE(timeline->IsPlaying()) << name;
    }
    // Ten frames of 0.25 s make 2.5 s, by which time none of the timelines found may still play.
    // They all run at once, so the test need not wait for one after the other.
    Engine::Time::SetFixedFrameTime(0.25f);
    for (int frame = 0; frame < 10; ++frame)
        Engine::Frame::Run();
    Engine::Time::SetFixedFrameTime(0);
    for (const auto* timeline : Engine::FindAll<Engine::Timeline>())
        EXPECT_FALSE(timeline->IsPlaying()) << timeline->GetObject().Path();
    ExpectBelow(
        "CutsceneDirector", {"Actors/Player0", "Actors/Player3", "Actors/Spouse", "Actors/FamilyMember"});
    std::size_t extras = 0;
    // Extras are numbered from 0 without gaps, as counting stops at the first number that is
    // missing.
    while (Root("CutsceneDirector")->Find(Format("Actors/Extra{0}", extras)))
        ++extras;
    EXPECT_GE(extras, 4u);
    // There has to be at least one of the townsfolk for each extra.
    EXPECT_GE(Root("Townsfolk")->ChildCount(), extras) << "each place can be taken by another";
}

TEST_F(WorldScene, SpinnerIsLaidOutForItsPhysics) {
    const Object* spinner = Root("Spinner");
    const auto* animator = spinner->Get<Engine::Animator>();
    ASSERT_TRUE(animator);
    EXPECT_EQ(animator->CurrentState(1), "Normal");
    EXPECT_TRUE(spinner->Find("ticker"));
    for (int i = 0; i < 10; ++i) {
        // Names count from 1 while angles count from 0. Tick1 is at -90 degrees, which is (0,
        // 0.025, -4.83), and Tick2 at -126 degrees, about (-2.84, 0.025, -3.91). Ten steps of 36
        // degrees close the circle.
        const Object* tick = spinner->Find(Format("wheel/Tick{0}", i + 1));
        ASSERT_TRUE(tick) << i;
        const float angle = (-36 * static_cast<float>(i) - 90) * Engine::ToRadians;
        const Engine::Vector3 expected(std::cos(angle) * 4.83f, 0.025f, std::sin(angle) * 4.83f);
        EXPECT_LT(glm::distance(tick->LocalPosition(), expected), 0.01f) << i;
    }
}

TEST_F(WorldScene, EveryVehiclePegAndOutfitHasItsTemplate) {
    // Makes a real copy of the template, not just a lookup, so faults that show up while copying
    // reach the log that is read at the end. A missing template gives null.
    const auto create = [](const VRNAsset& asset) {
        const Engine::Template* found = Engine::Template::Find(asset.GetAssetFileName());
        EXPECT_TRUE(found) << asset.GetAssetFileName();
        return found ? found->Copy() : nullptr;
    };
    for (const Vehicle* vehicle :
        PackedContent().GetMetadataCollectionArray<Vehicle>(EMetadataType::Vehicle)) {
        const Object* object = create(*vehicle);
        ASSERT_TRUE(object);
        // These names come from the content and have to match objects in the template, or the
        // vehicle could not find its own wheels and tinted parts.
        for (const auto* names : {&vehicle->FrontWheels, &vehicle->RearWheels, &vehicle->TintableObjects}) {
            for (const std::string& name : *names)
                EXPECT_TRUE(object->Find(name)) << vehicle->AssetName << " " << name;
        }
        // Seats count from 1, and the number stands twice in the path: seat 2 is
        // "body/chassis/p2/p2_locrot".
        for (int seat = 1; seat <= vehicle->Seats; ++seat)
            EXPECT_TRUE(object->Find(Format("body/chassis/p{0}/p{0}_locrot", seat)))
                << vehicle->AssetName << seat;
        EXPECT_TRUE(object->Get<Engine::Animator>());
    }
    // Pegs and outfits need no parts by name here; it is enough that they can be copied.
    for (const Peg* peg : PackedContent().GetMetadataCollectionArray<Peg>(EMetadataType::Peg))
        create(*peg);
    for (const Outfit* outfit : PackedContent().GetMetadataCollectionArray<Outfit>(EMetadataType::Outfit))
        create(*outfit);
    EXPECT_THAT(log.lines, IsEmpty());
}
