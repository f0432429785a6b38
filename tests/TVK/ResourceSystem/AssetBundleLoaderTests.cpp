/*
 * Tests two loaders of asset bundles, one that downloads them from a web server and one that finds
 * them inside the store's asset packs. BundleServer holds each request back until the test calls
 * AnswerNext, so that several loads can be under way at once. Packs and StoreLoader take the place
 * of the store's service, with a bundle placed behind some other bytes in a file. Downloads are
 * kept in the temporary data of the test, which is how a second loader can find them.
 */
#include "Collections.h"
#include "Engine/Core/Json.h"
#include "Engine/Net/HttpServer.h"
#include "Engine/Net/RunUntil.h"
#include "LogCapture.h"
#include "TVK/DataStore/DataAssets.h"
#include "TVK/DataStore/MetadataCollection.h"
#include "TVK/ResourceSystem/GoogleAssetPackAssetBundleLoader.h"
#include "TVK/ResourceSystem/ResourceSystemSettings.h"
#include "TVK/ResourceSystem/WebAssetBundleLoader.h"
#include "TemporaryData.h"
#include <gmock/gmock.h>

using namespace TVK;
using testing::ElementsAre;
using testing::Pointee;

namespace {

/// A web server that answers when the test says so.
struct BundleServer {
    // Both lists stand before the server because its handler fills them: they exist before the
    // first request and outlive the server.
    std::vector<std::string> asked;
    std::vector<Engine::HttpServer::Reply> waiting;
    Engine::HttpServer server{
        [this](const Engine::HttpServerRequest& request, Engine::HttpServer::Reply reply) {
            asked.push_back(request.path);
            waiting.push_back(std::move(reply));
        }};

    // Waits for a request if none is there, then answers the oldest one and forgets it.
    void AnswerNext(int status, std::string body) {
        RunUntil([this] { return !waiting.empty(); });
        Engine::HttpResponse response;
        response.status = status;
        response.body = std::move(body);
        waiting.front()(std::move(response));
        waiting.erase(waiting.begin());
    }
};

/// The store's service, with all bundles in one file.
class Packs final : public IAssetPackManager {
public:
    std::string file;
    std::vector<std::string> asked;
    std::optional<AssetLocation> GetAssetLocation(
        const std::string& assetPack, const std::string& assetPath) override {
        asked.push_back(assetPack + ":" + assetPath);
        // The offset 5 skips the bytes "12345" that the test writes in front of the bundle.
        return assetPath == "assetpack/world_cl" ? std::optional(AssetLocation{file, 5}) : std::nullopt;
    }
};

class StoreLoader final : public GoogleAssetPackAssetBundleLoader {
public:
    using GoogleAssetPackAssetBundleLoader::GoogleAssetPackAssetBundleLoader;
    std::shared_ptr<Packs> packs = std::make_shared<Packs>();

protected:
    std::shared_ptr<IAssetPackManager> GetAssetPackManager() override { return packs; }
};

}

TEST(AssetBundleLoader, DownloadsEachVersionOnceAndAfterAFailureAgain) {
    const TemporaryData data;
    const LogCapture log;
    BundleServer web;
    const auto make = [&](std::uint32_t version) {
        auto loader = std::make_unique<WebAssetBundleLoader>(web.server.Address(), ".bundle", version);
        loader->Init("webgl");
        return loader;
    };
    const auto loader = make(1);
    // Load doesn't wait for a download, so a bundle that isn't there yet gives null.
    EXPECT_EQ(loader->Load("menus"), nullptr);
    const auto first = loader->LoadAsync("menus"), second = loader->LoadAsync("menus"),
               other = loader->LoadAsync("fonts");
    RunUntil([&] { return web.asked.size() == 2; });
    EXPECT_THAT(web.asked, testing::UnorderedElementsAre("/menus.bundle", "/fonts.bundle"));
    // Three loads led to two requests, as second waits for first. When first fails, second doesn't
    // fail with it but sends the third request, which gets the bundle.
    web.AnswerNext(404, "no");
    web.AnswerNext(404, "no");
    EXPECT_THROW(ResultOf(first), std::runtime_error);
    EXPECT_THROW(ResultOf(other), std::runtime_error);
    web.AnswerNext(200, Packed({{"icon", "small"}}));
    EXPECT_THAT(ResultOf(second)->Load<std::string>("icon"), Pointee(std::string("small")));

    // A new loader of version 1 finds the stored download and asks for nothing; version 2 below
    // has to download again.
    EXPECT_THAT(ResultOf(make(1)->LoadAsync("menus"))->AssetNames(), ElementsAre("icon"));
    EXPECT_EQ(web.asked.size(), 3u);
    // This loader is a temporary and gone after the statement, so the running load must not depend
    // on it.
    const auto newer = make(2)->LoadAsync("menus");
    web.AnswerNext(200, Packed({{"picture", "new"}}));
    EXPECT_THAT(ResultOf(newer)->AssetNames(), ElementsAre("picture"));
}

TEST(AssetBundleLoader, DownloadsAreLimitedAndHoldOnlyKnownClasses) {
    const TemporaryData data;
    const LogCapture log;
    DataAssets::Register();
    BundleServer web;
    WebAssetBundleLoader loader(web.server.Address(), "", 1, 1000);
    loader.Init("webgl");
    const auto tooLong = loader.LoadAsync("long");
    // One byte more than the limit of 1000 given above is refused; the 100 bytes further down pass
    // the limit but are no bundle, which is another kind of error.
    web.AnswerNext(200, std::string(1001, 'x'));
    EXPECT_THROW(ResultOf(tooLong), std::runtime_error);
    const auto damaged = loader.LoadAsync("damaged");
    web.AnswerNext(200, std::string(100, 'x'));
    EXPECT_THROW(ResultOf(damaged), Engine::BundleError);

    const auto tables = loader.LoadAsync("tables");
    const auto table = std::make_shared<MetadataCollection>();
    table->CollectionType = "Job";
    // The second asset names a class that isn't registered. It must load as null without spoiling
    // its neighbour.
    web.AnswerNext(200,
        Packed({{"Job.asset", DataAssets::ToBytes(table)},
            {"Bad.asset", R"({"$type":"System.Process, System"})"}}));
    const auto bundle = ResultOf(tables);
    EXPECT_EQ(bundle->Load<MetadataCollection>("Job.asset")->CollectionType, "Job");
    EXPECT_EQ(bundle->Load<ImportableDataAsset>("Bad.asset"), nullptr);
}

TEST(AssetBundleLoader, FindsBundlesInsideTheStoresPacks) {
    const TemporaryData data;
    const LogCapture log;
    ResourceSystemSettings settings;
    std::string failure;
    ASSERT_TRUE(Engine::FromJson(
        R"({"m_AssetPackGroupingStrategyType": "UnderscoresSplitGroupingAssetPackGroupingStrategy"})",
        settings, &failure))
        << failure;
    StoreLoader loader(settings);
    loader.packs->file = data.Path("pack");
    Engine::WriteFile(loader.packs->file, "12345" + Packed({{"road", "long"}}));
    loader.Init("android");
    // The text before the underscore names the pack, so "world_cl" is looked up in "world", while
    // "fonts" has no underscore and is its own pack.
    EXPECT_THAT(loader.Load("world_cl")->AssetNames(), ElementsAre("road"));
    EXPECT_THAT(ResultOf(loader.LoadAsync("world_cl"))->AssetNames(), ElementsAre("road"));
    EXPECT_EQ(loader.Load("fonts"), nullptr);
    EXPECT_THAT(loader.packs->asked,
        ElementsAre("world:assetpack/world_cl", "world:assetpack/world_cl", "fonts:assetpack/fonts"));
    EXPECT_TRUE(log.Contains("JavaAssetPackManager.getPackLocation returned null for assetpack/fonts"));

    // Default settings give no strategy, and on this platform there is no manager either; loading
    // then logs and gives null instead of throwing.
    ResourceSystemSettings unset;
    EXPECT_EQ(unset.GetAssetPackGroupingStrategy(false), nullptr);
    GoogleAssetPackAssetBundleLoader here(unset);
    here.Init("linux");
    EXPECT_TRUE(log.Contains("Couldn't get Google Play AssetPackManager"));
    EXPECT_EQ(ResultOf(here.LoadAsync("world_cl")), nullptr);
    EXPECT_TRUE(log.Contains("Asset pack grouping strategy was null"));
}
