/*
 * Writes bundles and reads them back from memory, from the middle of a file and in the background.
 * Pack builds the same bundle every time, so tests can compare against contents they know. A
 * loader registered by the fixture turns .animal files into a Cat or a Dog, which shows how
 * loading by type works. A wrong name or type gives null, while bytes that are no sound bundle
 * must end in a BundleError.
 */
#include "Engine/Assets/Bundle.h"
#include "Engine/Assets/Template.h"
#include "Engine/Core/Log.h"
#include "Engine/Device/Folders.h"
#include "Engine/Net/RunUntil.h"
#include <gtest/gtest.h>

using namespace Engine;

namespace {

// The virtual destructor makes the type polymorphic, so that a loaded Animal can be asked at run
// time whether it is a Cat or a Dog.
struct Animal {
    virtual ~Animal() = default;
    std::string name;
};
struct Cat : Animal {};
struct Dog : Animal {};

}

// Lets a request for a Cat or a Dog find the loader, which is registered for Animal alone. It
// stands outside the unnamed namespace because a template of Engine can't be specialised in there,
// and before the first use with these types, as the language demands.
template <std::derived_from<Animal> T>
struct Engine::AssetRoot<T> {
    using Type = Animal;
};

namespace {

class Bundles : public testing::Test {
protected:
    Bundles() {
        AssetLoaders::Add<Animal>(
            {".animal"}, [](const std::string&, std::string bytes) -> std::shared_ptr<Animal> {
                std::shared_ptr<Animal> animal;
                // The first four letters decide the type and the rest is the name. Anything else,
                // such as "cow Eve", gives null, which stands for a file that can't be loaded.
                if (bytes.starts_with("cat ")) animal = std::make_shared<Cat>();
                if (bytes.starts_with("dog ")) animal = std::make_shared<Dog>();
                if (animal) animal->name = bytes.substr(4);
                return animal;
            });
        // A switch for the whole program, so the destructor has to turn it on again.
        SetConsoleEnabled(false);
    }
    ~Bundles() override { SetConsoleEnabled(true); }

    // Looks random and so can't be packed smaller, yet is the same on every call, because the
    // state always begins at 1. The highest eight bits are taken since the low bits of such a
    // generator repeat after few steps. The unsigned overflow is intended and well defined.
    static std::string Noise(std::size_t size) {
        std::string noise(size, '\0');
        std::uint32_t state = 1;
        for (char& letter : noise)
            letter = static_cast<char>((state = state * 1664525 + 1013904223) >> 24);
        return noise;
    }

    // Covers the cases that matter: two animals, a text that packs well, one that doesn't, an
    // empty file and an animal no loader understands. Together they hold more than 110,000 bytes.
    static std::string Pack() {
        BundleWriter writer;
        writer.Add("z/tom.animal", "cat Tom");
        writer.Add("a/rex.animal", "dog Rex");
        writer.Add("a/text.txt", std::string(100'000, 'x'));
        writer.Add("noise", Noise(10'000));
        writer.Add("empty", "");
        writer.Add("strange.animal", "cow Eve");
        return writer.Finish();
    }

    Folders::Temporary folder;
};

// Gives the reason of a BundleError, or an empty text if nothing was thrown. Any other exception
// passes through and fails the test.
std::string Refusal(const std::function<void()>& open) {
    try {
        open();
    } catch (const BundleError& error) {
        return error.what();
    }
    return {};
}

}

TEST_F(Bundles, KeepNamesAndBytes) {
    const std::string bytes = Pack();
    EXPECT_LT(bytes.size(), 12'000u); // the text was packed, the noise was not
    const auto bundle = Bundle::FromMemory(bytes);
    // The names come in the order of adding, not sorted.
    EXPECT_EQ(bundle->AssetNames(),
        (std::vector<std::string>{
            "z/tom.animal", "a/rex.animal", "a/text.txt", "noise", "empty", "strange.animal"}));
    EXPECT_EQ(bundle->Read("a/text.txt"), std::string(100'000, 'x'));
    EXPECT_EQ(bundle->Read("noise"), Noise(10'000));
    EXPECT_EQ(bundle->Read("empty"), "");
    // A name has to be given in full with its folders; its end isn't enough.
    EXPECT_EQ(bundle->Read("text.txt"), std::nullopt);
    EXPECT_THROW(BundleWriter().Add("", "nameless"), BundleError);
}

TEST_F(Bundles, LoadByNameAndType) {
    const auto path = folder.Path() / "large";
    WriteFile(path, "something before it" + Pack() + "something after it");
    // The bundle begins after the 19 letters of "something before it". What follows it in the file
    // must not disturb it.
    const auto bundle = Bundle::Open(path, 19);
    const auto tom = bundle->Load<Cat>("z/tom.animal");
    ASSERT_TRUE(tom);
    EXPECT_EQ(tom->name, "Tom");
    // Asking again, even for the base type, gives the same object and not a second copy.
    EXPECT_EQ(bundle->Load<Animal>("z/tom.animal"), tom);
    EXPECT_EQ(bundle->Load<Dog>("z/tom.animal"), nullptr);
    EXPECT_EQ(bundle->Load<Cat>("tom.animal"), nullptr);
    EXPECT_EQ(bundle->Load<Cat>("strange.animal"), nullptr);
    EXPECT_EQ(bundle->Load<int>("noise"), nullptr); // nobody loads those
    // As a string every asset gives its bytes, even one that has a loader.
    EXPECT_EQ(*bundle->Load<std::string>("z/tom.animal"), "cat Tom");
    // The strange animal is left out, so there are two and not three.
    EXPECT_EQ(bundle->LoadAll<Animal>().size(), 2u);
    EXPECT_EQ(bundle->LoadAll<Dog>().size(), 1u);
}

TEST_F(Bundles, HoldTemplates) {
    BundleWriter writer;
    // The folder matters: the file in templates loads as a Template, while the same name directly
    // under ui isn't counted among them below.
    writer.Add("ui/templates/Desk.json", R"({"position": [1, 2, 3]})");
    writer.Add("ui/Desk.json", "{}");
    const auto bundle = Bundle::FromMemory(writer.Finish());
    const auto desk = bundle->Load<Template>("ui/templates/Desk.json");
    ASSERT_TRUE(desk);
    Object* const copy = desk->Copy();
    EXPECT_EQ(copy->Name(), "Desk(Clone)");
    EXPECT_EQ(copy->LocalPosition(), Vector3(1, 2, 3));
    // No frame runs in this test, so the copy is removed on the spot.
    copy->DestroyImmediately();
    EXPECT_EQ(bundle->LoadAll<Template>().size(), 1u);
}

TEST_F(Bundles, LoadInTheBackground) {
    const auto path = folder.Path() / "pets";
    WriteFile(path, Pack());
    auto bundle = ResultOf(Bundle::OpenAsync(path));
    const auto first = bundle->LoadAsync<Cat>("z/tom.animal");
    // Asked for before the first result is fetched, under another type, and still both must give
    // one and the same object.
    const auto second = bundle->LoadAsync<Animal>("z/tom.animal");
    EXPECT_EQ(ResultOf(first), ResultOf(second));
    EXPECT_TRUE(bundle->LoadAsync<Cat>("z/tom.animal").IsDone()); // at once
    EXPECT_EQ(ResultOf(bundle->LoadAsync<Cat>("a/rex.animal")), nullptr);

    const auto late = bundle->LoadAsync<std::string>("noise");
    // The bundle goes while the request may still be running. The request must end with null
    // instead of waiting for ever.
    bundle->Unload(true);
    bundle = nullptr;
    EXPECT_EQ(ResultOf(late), nullptr);
    EXPECT_THROW(ResultOf(Bundle::OpenAsync(folder.Path() / "nowhere")), BundleError);
}

TEST_F(Bundles, UnloadWithOrWithoutWhatWasLoaded) {
    for (const bool withLoaded : {true, false}) {
        const auto bundle = Bundle::FromMemory(Pack());
        // Holds the cat only weakly, so that the bundle is what keeps it alive. Unload(true) lets
        // it go; Unload(false) leaves it, but even then the bundle finds nothing by name any more.
        const std::weak_ptr<Cat> tom = bundle->Load<Cat>("z/tom.animal");
        EXPECT_FALSE(tom.expired());
        bundle->Unload(withLoaded);
        EXPECT_EQ(tom.expired(), withLoaded);
        EXPECT_EQ(bundle->Load<Cat>("z/tom.animal"), nullptr);
        EXPECT_TRUE(bundle->AssetNames().empty());
        EXPECT_EQ(bundle->Read("noise"), std::nullopt);
    }
}

TEST_F(Bundles, DamageIsRefusedWithAReason) {
    const std::string sound = Pack();
    EXPECT_NE(Refusal([&] { Bundle::FromMemory(sound.substr(0, sound.size() - 1)); }).find("cut off"),
        std::string::npos);
    EXPECT_NE(Refusal([] { Bundle::FromMemory("a picture, or whatever this may be"); }).find("no bundle"),
        std::string::npos);
    EXPECT_NE(Refusal([&] { Bundle::Open(folder.Path()); }), "");

    // Wherever a byte is wrong, either something is refused or the assets are right all the same.
    int refused = 0;
    const auto whole = Bundle::FromMemory(sound);
    // Goes byte by byte through the first 200 and about the last 300 bytes, and in steps of 97
    // between them, to keep the test short.
    for (std::size_t place = 0; place < sound.size();
        place += place < 200 || place > sound.size() - 300 ? 1 : 97) {
        std::string damaged = sound;
        // The exclusive or with a value other than zero always changes the byte, so no round tests
        // an undamaged bundle.
        damaged[place] = static_cast<char>(damaged[place] ^ 0x41);
        // Reading belongs inside as well, since damage may show itself only when an asset is
        // unpacked. If nothing is thrown, every name found must give the same bytes as the sound
        // bundle.
        const std::string reason = Refusal([&] {
            const auto bundle = Bundle::FromMemory(damaged);
            for (const std::string& name : bundle->AssetNames())
                ASSERT_EQ(bundle->Read(name), whole->Read(name));
        });
        refused += !reason.empty();
    }
    // Around 600 places are tried, so this rules out that the loop passes merely because damage
    // goes unnoticed.
    EXPECT_GT(refused, 400);
}
