/*
 * Exercises the static ResourceSystem with two handlers, one that loads from bundles and one that
 * reads the content folder. The fixture writes the bundles into a temporary folder and installs
 * the bundle handler before each test, then removes it and resets the frames. A collection is
 * loaded on demand and belongs to a context tag; the tests follow who owns it and what unloading
 * leaves behind. Asynchronous loads are brought to their end by ResultOf or RunUntil.
 */
#include "Collections.h"
#include "Engine/Net/RunUntil.h"
#include "Engine/Scene/Frame.h"
#include "LogCapture.h"
#include "TVK/ResourceSystem/DefaultAssetBundleLoader.h"
#include "TVK/ResourceSystem/EngineResourcesLoadHandler.h"
#include "TVK/ResourceSystem/ResourceSystem.h"
#include "TVK/ResourceSystem/ResourceSystemSettings.h"
#include <gmock/gmock.h>

using namespace TVK;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pointee;

namespace {

class Badge : public Engine::Component {
public:
    // The name "number" is also the key in BadgeTemplate, so both must be changed together.
    static void Describe(Engine::TypeBuilder<Badge>& type) {
        type.Base<Engine::Component>().Field("number", &Badge::number);
    }
    int number = 0;
};

constexpr const char* BadgeTemplate = R"({"Badge": {"number": 7}})";

class ResourceSystemTest : public testing::Test {
protected:
    ResourceSystemTest() {
        M::Init();
        Engine::Types::Register<Badge>();
        m_Collections.Add("menus",
            {{"UI/BigIcon.png", "big"}, {"UI/Icon.png", "small"},
                {"UI/templates/Badge.json", BadgeTemplate}});
        m_Collections.Add("fonts", {{"Latin.ttf", "abc"}});
        m_Collections.Add("datastore", {{"DataStore/Job.txt", "jobs"}, {"DataStore/House.txt", "houses"}});
        // This bundle is named like the platform and holds the manifest. "datastore" isn't in its
        // list, yet the tests load it all the same.
        m_Collections.Add("test", {{"AssetBundleManifest", R"(["menus","fonts"])"}});
        Install(true);
    }
    ~ResourceSystemTest() override {
        // The handler is given up before the members are destroyed, while the folder with the
        // bundles still exists.
        ResourceSystem::Init(nullptr);
        Engine::Frame::Reset();
    }

    // A new handler starts without loaded collections, so a test can begin afresh halfway through.
    void Install(bool overwriteContextTags) {
        ResourceSystem::Init(std::make_shared<AssetBundleResourceLoadHandler>("test",
            std::make_unique<DefaultAssetBundleLoader>(m_Collections.Path()), true, overwriteContextTags));
    }

    Collections m_Collections;
    LogCapture m_Log;
};

std::string Tag(const std::string& collection) {
    return ResourceSystem::GetLoadedCollectionContextTag(collection);
}

}

TEST_F(ResourceSystemTest, TheLatestOrTheFirstTagOwnsACollection) {
    for (const bool overwrites : {true, false}) {
        Install(overwrites);
        ResourceSystem::LoadCollection("menus", "frontend");
        EXPECT_EQ(Tag("menus"), "frontend");
        ResourceSystem::LoadCollection("menus", "global");
        EXPECT_EQ(Tag("menus"), overwrites ? "global" : "frontend");
        // If tags are overwritten, "menus" now belongs to "global" and stays loaded. Otherwise it
        // still belongs to "frontend" and is unloaded, which is why its tag is empty after the
        // last round.
        ResourceSystem::UnloadAllWithTag("frontend");
        EXPECT_EQ(ResourceSystem::IsCollectionLoaded("menus"), overwrites);
    }
    EXPECT_EQ(Tag("menus"), "");
}

TEST_F(ResourceSystemTest, ATagLetsGoOfItsCollectionsWithAllThatCameFromThem) {
    // The returned pointer is gone after this statement, so the weak one shows whether the asset
    // is still kept elsewhere. Loading an asset also loads its collection and tags it.
    const std::weak_ptr<std::string> icon = ResourceSystem::Load<std::string>("icon", "menus", "ingame");
    ResourceSystem::LoadCollection("datastore", "global");
    ResourceSystem::LoadCollection("fonts", "ingame");
    // Tags are compared with their case, so this unloads nothing.
    ResourceSystem::UnloadAllWithTag("INGAME");
    EXPECT_THAT(ResourceSystem::GetLoadedCollections(), ElementsAre("menus", "datastore", "fonts"));
    EXPECT_FALSE(icon.expired());
    ResourceSystem::UnloadAllWithTag("ingame");
    EXPECT_THAT(ResourceSystem::GetLoadedCollections(), ElementsAre("datastore"));
    EXPECT_TRUE(icon.expired());

    const std::weak_ptr<std::string> jobs = ResourceSystem::Load<std::string>("Job", "datastore", "global");
    // With false the collection leaves the list but its asset stays alive. The second call finds
    // nothing to unload and must do no harm.
    ResourceSystem::UnloadCollection("datastore", false);
    ResourceSystem::UnloadCollection("datastore", false);
    EXPECT_THAT(ResourceSystem::GetLoadedCollections(), IsEmpty());
    EXPECT_FALSE(jobs.expired());
}

TEST_F(ResourceSystemTest, FindsTheFirstAssetThatEndsLikeThePath) {
    // Case, the kind of slash and a missing ending make no difference. "icon" finds
    // "UI/BigIcon.png", which ends like it and comes first, whereas "ui/icon" fits only
    // "UI/Icon.png".
    const std::pair<const char*, const char*> cases[] = {
        {"ui/icon", "small"}, {"UI\\Icon.PNG", "small"}, {"icon", "big"}, {"UI/BigIcon.png", "big"}};
    for (const auto& [path, content] : cases) {
        SCOPED_TRACE(path);
        EXPECT_THAT(
            ResourceSystem::Load<std::string>(path, "menus", "global"), Pointee(std::string(content)));
        EXPECT_THAT(ResultOf(ResourceSystem::LoadAsync<std::string>(path, "menus", "global")),
            Pointee(std::string(content)));
    }
    // This has to stand before the failing loads, which write to the log.
    EXPECT_THAT(m_Log.lines, IsEmpty());
    EXPECT_EQ(ResourceSystem::Load<std::string>("none", "menus", "global"), nullptr);
    EXPECT_TRUE(m_Log.Contains("Bundle menus did not contain asset none"));
    EXPECT_EQ(ResourceSystem::Load<std::string>("icon", "missing", "global"), nullptr);
    EXPECT_TRUE(m_Log.Contains("Asset bundle missing could not be loaded at path 'icon'"));
    EXPECT_EQ(ResultOf(ResourceSystem::LoadAsync<std::string>("icon", "missing", "global")), nullptr);
    EXPECT_FALSE(ResourceSystem::IsCollectionLoaded("missing"));
}

TEST_F(ResourceSystemTest, FindsComponentsOnObjectTemplates) {
    const auto badge = ResourceSystem::Load<Badge>("Badge", "menus", "global");
    ASSERT_TRUE(badge);
    EXPECT_EQ(badge->number, 7);
    EXPECT_EQ(Engine::Copy(badge->GetObject())->Get<Badge>()->number, 7);
    EXPECT_EQ(ResultOf(ResourceSystem::LoadAsync<Badge>("Badge", "menus", "global")), badge);
    // The bundle handler doesn't filter by this path: it gives the assets of the wanted type in
    // the order in which they were packed.
    EXPECT_THAT(ResourceSystem::LoadAllAtPath<Badge>("anywhere", "menus", "global"), ElementsAre(badge));
    EXPECT_THAT(ResourceSystem::LoadAllAtPath<std::string>("anywhere", "datastore", "global"),
        ElementsAre(Pointee(std::string("jobs")), Pointee(std::string("houses"))));
}

TEST_F(ResourceSystemTest, LoadsCollectionsSideBySide) {
    const auto loading = ResourceSystem::LoadCollectionsAsync("global", {"menus", "datastore", "fonts"});
    const auto again = ResourceSystem::LoadCollectionAsync("menus", "frontend");
    // Starting the loads completes none of them. "menus" is asked for twice, but is listed once in
    // the end and keeps the later tag.
    EXPECT_THAT(ResourceSystem::GetLoadedCollections(), IsEmpty());
    RunUntil([&] { return loading.IsDone() && again.IsDone(); });
    EXPECT_EQ(ResourceSystem::GetLoadedCollections().size(), 3u);
    EXPECT_EQ(Tag("menus"), "frontend");
    EXPECT_EQ(Tag("fonts"), "global");

    // A handler that is replaced meanwhile still ends its work.
    const auto late = ResourceSystem::LoadAsync<std::string>("icon", "menus", "global");
    ResourceSystem::Init(nullptr);
    EXPECT_THAT(ResultOf(late), Pointee(std::string("big")));
    EXPECT_THROW(ResourceSystem::GetLoadedCollections(), std::logic_error);
}

TEST_F(ResourceSystemTest, TheContentFolderServesWithoutBundles) {
    // The content folder is a global setting, so it is noted here and put back at the end.
    const std::filesystem::path before = Engine::Folders::Content();
    Engine::Folders::SetContent(m_Collections.Path());
    const auto write = [&](const char* file, const char* text) {
        Engine::WriteFile(m_Collections.Path() / file, text, Engine::WriteSafety::Quick);
    };
    write("ui/icon.txt", "small");
    write("templates/Badge.json", BadgeTemplate);
    ResourceSystem::Init(std::make_shared<EngineResourcesLoadHandler>());
    const auto icon = ResourceSystem::Load<std::string>("ui/icon", "menus", "global");
    EXPECT_THAT(icon, Pointee(std::string("small")));
    EXPECT_EQ(ResourceSystem::Load<std::string>("ui/nothing", "menus", "global"), nullptr);
    EXPECT_EQ(ResourceSystem::Load<std::string>("nowhere/icon", "menus", "global"), nullptr);
    // With this handler Load doesn't note a collection, but LoadAsync and LoadAllAtPath below do.
    EXPECT_THAT(ResourceSystem::GetLoadedCollections(), IsEmpty());
    const auto badge = ResourceSystem::Load<Badge>("templates/Badge", "menus", "global");
    ASSERT_TRUE(badge);
    EXPECT_EQ(badge->number, 7);

    EXPECT_EQ(ResultOf(ResourceSystem::LoadAsync<std::string>("ui/icon", "menus", "global")), icon);
    EXPECT_EQ(Tag("menus"), "global");
    // Here the path is a folder, and "pictures" is only a name to hang the tag on, as the test
    // creates no such folder.
    EXPECT_THAT(ResourceSystem::LoadAllAtPath<std::string>("ui", "pictures", "ingame"), ElementsAre(icon));
    EXPECT_EQ(Tag("pictures"), "ingame");
    ResourceSystem::UnloadAllWithTag("ingame");
    EXPECT_THAT(ResourceSystem::GetLoadedCollections(), ElementsAre("menus"));
    Engine::Folders::SetContent(before);
}

TEST_F(ResourceSystemTest, SettingsKnowThePlatforms) {
    ResourceSystemSettings settings;
    using enum Engine::DevicePlatform;
    EXPECT_EQ(settings.GetAssetBundleCollectionName(Android, false), "android");
    EXPECT_EQ(settings.GetAssetBundleCollectionName(Linux, false), "linux");
    // For a platform without a name, the flag chooses between a log entry with an empty result and
    // an exception.
    EXPECT_EQ(settings.GetAssetBundleCollectionName(MacOS, true), "");
    EXPECT_TRUE(m_Log.Contains("Couldn't find AssetBundle collection name for MacOS"));
    EXPECT_THROW(settings.GetAssetBundleCollectionName(MacOS, false), std::runtime_error);
}
