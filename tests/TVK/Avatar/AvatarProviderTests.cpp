/*
 * Checks the caching, selection, search and saving of avatar providers with a provider that needs
 * no files. Gallery offers a fixed list of ids and notes each load, so the length of loaded shows
 * whether a picture came from the cache. The cache and the list of available providers are shared
 * by the providers, which is why tests can see one gallery's pictures through another and have to
 * empty the provider list when done.
 */
#include "Engine/Core/Json.h"
#include "Engine/Render/Sprite.h"
#include "TVK/Avatar/AvatarProvider.h"
#include <gmock/gmock.h>

using namespace TVK;
using Engine::Sprite;
using Engine::Texture;
using testing::ElementsAre;

namespace {

class Gallery final : public AvatarProvider {
public:
    Gallery() = default;
    explicit Gallery(std::vector<std::string> ids, std::string id = {})
        : AvatarProvider(std::move(id)), options(std::move(ids)) {}
    ~Gallery() override { Destroy(); }
    // Name and module together form the $type text that the JSON test expects.
    static void Describe(Engine::TypeBuilder<Gallery>& type) {
        type.Name("VRN2.Avatar.Gallery").Module("Varnley2").Base<AvatarProvider>();
    }

    std::vector<std::string> GetOptions() const override { return options; }
    using AvatarProvider::AvatarUpdated;
    using AvatarProvider::RemoveFromCache;

    std::vector<std::string> options;
    std::vector<std::string> loaded;

protected:
    std::shared_ptr<Sprite> LoadSprite(const std::string& id, const std::string& contextTag) override {
        // Noted before the result is known, so attempts that yield no picture count too. The id
        // "gone" stands for such a picture.
        loaded.push_back(id + " for " + contextTag);
        return id == "gone" ? nullptr : Sprite::Create(Texture::White());
    }
    std::shared_ptr<Texture> LoadTexture(const std::string& id, const std::string&) override {
        loaded.push_back("texture " + id);
        return Texture::White();
    }
};

}

// An empty id means the selected avatar, here a. The context tag isn't part of the cache key: the
// picture loaded for ingame is also given out for global, and to a second gallery. Sprites and
// textures are kept apart, so asking for the texture loads once more.
TEST(AvatarProvider, LoadsEachPictureOnceUntilItChanges) {
    Gallery gallery({"a", "b"}, "a");
    const auto picture = gallery.GetImage<Sprite>("", "ingame");
    EXPECT_EQ(gallery.GetImage<Sprite>("a", "global"), picture);
    EXPECT_EQ(Gallery({"a"}).GetImage<Sprite>("a", "global"), picture);
    const auto texture = gallery.GetImage<Texture>("a", "ingame");
    EXPECT_THAT(gallery.loaded, ElementsAre("a for ingame", "texture a"));
}

TEST(AvatarProvider, ChangedPicturesAreAskedForAgain) {
    Gallery gallery({"a", "b"}, "a");
    int updates = 0;
    // Called for b as well, although a is the selected avatar.
    gallery.OnAvatarUpdatedCallback = [&] { ++updates; };
    gallery.GetImage<Sprite>("a", "x");
    gallery.AvatarUpdated("a");
    gallery.AvatarUpdated("b");
    EXPECT_EQ(updates, 2);
    gallery.GetImage<Sprite>("a", "x");
    gallery.GetImage<Sprite>("a", "x");
    gallery.GetImage<Sprite>("gone", "x");
    gallery.GetImage<Sprite>("gone", "x");
    // Five requests so far and five loads. The null for gone isn't kept, so it is tried again each
    // time.
    EXPECT_EQ(gallery.loaded.size(), 5u);
    Gallery::RemoveFromCache("a");
    gallery.GetImage<Sprite>("a", "x");
    gallery.GetImage<Sprite>("b", "x");
    // Drops b but keeps the selected a. The three requests around it therefore add two loads, one
    // for a and one for b, and b has to be loaded again after them.
    gallery.ClearUnselected();
    gallery.GetImage<Sprite>("a", "x");
    EXPECT_EQ(gallery.loaded.size(), 7u);
    gallery.GetImage<Sprite>("b", "x");
    EXPECT_EQ(gallery.loaded.size(), 8u);
    // Now a is no longer selected, so the next clearing drops it too.
    gallery.Select("gone");
    gallery.ClearUnselected();
    gallery.GetImage<Sprite>("a", "x");
    EXPECT_EQ(gallery.loaded.size(), 9u);
}

TEST(AvatarProvider, TheFirstThatOffersAnAvatarTakesItOn) {
    const auto first = std::make_shared<Gallery>(std::vector<std::string>{"a", "b"}),
               second = std::make_shared<Gallery>(std::vector<std::string>{"b", "c"}, "c");
    EXPECT_EQ(AvatarProvider::FindAvatarProviderForAvatar("a"), nullptr);
    AvatarProvider::SetAvailableProviders({first, second});
    // Both offer b, and the first in the list gets it. The search also selects: first changes from
    // no avatar to b, while second keeps c. Ids are compared with their case, so B finds nobody.
    EXPECT_EQ(AvatarProvider::FindAvatarProviderForAvatar("b"), first);
    EXPECT_EQ(first->AvatarId(), "b");
    EXPECT_EQ(second->AvatarId(), "c");
    EXPECT_EQ(AvatarProvider::FindAvatarProviderForAvatar("B"), nullptr);
    // The list is static and would otherwise hold on to these galleries after the test.
    AvatarProvider::SetAvailableProviders({});

    Gallery one({"a"});
    one.SelectRandom();
    EXPECT_EQ(one.AvatarId(), "a");
    // With nothing to choose from, the earlier choice stays.
    one.options.clear();
    one.SelectRandom();
    EXPECT_EQ(one.AvatarId(), "a");
}

TEST(AvatarProvider, TravelsAsJsonAndAsACopy) {
    // Reading goes from the $type text back to the class, which has to be registered for that.
    Engine::Types::Register<Gallery>();
    const std::shared_ptr<AvatarProvider> provider =
        std::make_shared<Gallery>(std::vector<std::string>{"a"}, "a");
    const std::string json = Engine::ToJson(provider, Engine::SavedGameJson);
    EXPECT_EQ(json, R"({"$type":"VRN2.Avatar.Gallery, Varnley2","m_Id":"a","m_ExtraData":""})");
    std::shared_ptr<AvatarProvider> read;
    ASSERT_TRUE(Engine::FromJson(json, read));
    EXPECT_EQ(read->AvatarId(), "a");

    const std::shared_ptr<AvatarProvider> copy = read->Copy();
    // Changing the one that was read shows that the copy has its own id. It is still a Gallery,
    // not just the base class.
    read->Select("b");
    EXPECT_EQ(copy->AvatarId(), "a");
    EXPECT_TRUE(std::dynamic_pointer_cast<Gallery>(copy));
}
