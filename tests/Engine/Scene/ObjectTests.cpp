/*
 * Builds small trees of objects and checks their sibling order, lookup by path, component search
 * and placement arithmetic. Objects are created in the active scene and most are left standing
 * when a test ends; the fixture's Frame::Reset clears up afterwards, and the exact list of roots
 * in the first test depends on that. Expected vectors are worked out by hand with z as forward and
 * y as up.
 */
#include "Engine/Scene/Frame.h"
#include "Engine/Scene/Object.h"
#include "Engine/Scene/Scene.h"
#include <gtest/gtest.h>

using namespace Engine;

namespace {

struct Clickable {
    virtual ~Clickable() = default;
};
struct Base : Component {};
struct Button : Base, Clickable {};

struct ObjectTest : testing::Test {
    ~ObjectTest() override { Frame::Reset(); }
};

std::string Names(const std::vector<Object*>& objects) {
    std::string names;
    for (const Object* object : objects)
        names += object->Name();
    return names;
}

// Measures the distance between the points, not each axis. A NaN fails too, since it is not less
// than anything, and angles count as plain numbers: 360 is not near 0.
void ExpectNear(const Vector3& a, const Vector3& b) {
    EXPECT_LT(glm::length(a - b), 1e-4f) << a.x << " " << a.y << " " << a.z;
}

}

TEST_F(ObjectTest, ChildrenKeepTheirOrder) {
    Object* root = Object::Create("root");
    for (const char* name : {"a", "b", "c", "d"})
        Object::Create(name, root);
    // The index counts after the object has been taken out: without a, b c d remain, and place 2
    // lies between c and d.
    root->Child(0)->SetSiblingIndex(2);
    EXPECT_EQ(Names(root->Children()), "bcad");
    root->Find("d")->SetAsFirstSibling();
    EXPECT_EQ(Names(root->Children()), "dbca");
    root->Find("b")->SetAsLastSibling();
    EXPECT_EQ(Names(root->Children()), "dcab");
    root->Find("c")->SetSiblingIndex(100);
    EXPECT_EQ(Names(root->Children()), "dabc");
    root->Find("a")->SetParent(nullptr);
    EXPECT_EQ(Names(root->Children()), "dbc");
    EXPECT_EQ(Names(Scene::Active().Roots()), "roota");
    EXPECT_EQ(root->Child(3), nullptr);
}

TEST_F(ObjectTest, IsFoundByNameAndPath) {
    Object* root = Object::Create("root");
    Object* first = Object::Create("twin", root);
    Object* second = Object::Create("twin", root);
    Object* leaf = Object::Create("leaf", second);
    EXPECT_EQ(root->Find("twin"), first);
    // The first twin has no leaf, so the search must go on to the second instead of giving up at
    // the first match.
    EXPECT_EQ(root->Find("twin/leaf"), leaf);
    EXPECT_EQ(root->Find("leaf"), nullptr);
    EXPECT_EQ(root->FindDeep("leaf"), leaf);
    EXPECT_EQ(leaf->Path(), "root/twin/leaf");
    EXPECT_EQ(Object::FindActive("/root/twin/leaf"), leaf);
    second->SetActive(false);
    EXPECT_EQ(Object::FindActive("root/twin/leaf"), nullptr);
    EXPECT_TRUE(leaf->IsChildOf(root));
    root->SetParent(leaf); // would leave the scene
    EXPECT_EQ(root->Parent(), nullptr);
}

TEST_F(ObjectTest, ComponentsAreFoundByClassBaseAndInterface) {
    Object* root = Object::Create("root");
    Object* off = Object::Create("off", root);
    off->SetActive(false);
    Button* hidden = off->Add<Button>();
    Button* shown = Object::Create("shown", root)->Add<Button>();
    EXPECT_EQ(root->GetInChildren<Clickable>(), shown);
    EXPECT_EQ(root->GetInChildren<Base>(true), hidden);
    EXPECT_EQ(root->GetAllInChildren<Base>(true), (std::vector<Base*>{hidden, shown}));
    EXPECT_EQ(FindAll<Button>(), std::vector<Button*>{shown});
    Base* above = root->Add<Base>();
    // The upward search begins at the object itself and takes its component even though the object
    // is inactive.
    EXPECT_EQ(off->GetInParents<Base>(), hidden);
    EXPECT_EQ(Object::Create("leaf", root)->GetInParents<Base>(), above);

    // The reference holds the Clickable part, yet it must turn false when the object that has the
    // button is destroyed.
    const Ref<Clickable> reference = static_cast<Clickable*>(shown);
    EXPECT_EQ(reference.Get(), shown);
    shown->GetObject().Destroy();
    EXPECT_FALSE(reference);
    Clickable untracked; // nobody knows when it goes
    EXPECT_TRUE(Ref<Clickable>(&untracked));
}

TEST_F(ObjectTest, PlacementsAddUp) {
    Object* parent = Object::Create("parent");
    parent->SetLocalPosition({1, 2, 3});
    parent->SetLocalEuler({0, 90, 0});
    parent->SetLocalScale({2, 2, 2});
    Object* child = Object::Create("child", parent);
    child->SetLocalPosition({0, 0, 1});
    // (0, 0, 1) doubles to (0, 0, 2), the quarter turn makes it (2, 0, 0), and the parent's (1, 2,
    // 3) is added.
    ExpectNear(child->Position(), {3, 2, 3}); // forward has become right
    ExpectNear(child->Forward(), {1, 0, 0});
    ExpectNear(child->WorldScale(), {2, 2, 2});
    ExpectNear(child->ToLocalPoint(child->ToWorldPoint({4, 5, 6})), {4, 5, 6});

    const std::uint32_t version = child->PlacementVersion();
    parent->SetPosition({0, 0, 0});
    EXPECT_NE(child->PlacementVersion(), version);
    ExpectNear(child->Position(), {2, 0, 0});

    child->SetPosition({5, 0, 0});
    child->SetEuler({0, 0, 30});
    ExpectNear(child->Position(), {5, 0, 0});
    ExpectNear(child->Euler(), {0, 0, 30});
}

TEST_F(ObjectTest, AParentIsLeftWithTheWorldPlacementOrTheLocalOne) {
    Object* a = Object::Create("a");
    a->SetLocalPosition({1, 0, 0});
    a->SetLocalEuler({10, 20, 30});
    a->SetLocalScale({2, 2, 2});
    Object* b = Object::Create("b");
    b->SetLocalPosition({0, 7, 0});
    b->SetLocalEuler({0, 90, 0});
    b->SetLocalScale({0.5f, 0.5f, 0.5f});
    Object* child = Object::Create("child", a);
    child->SetLocalPosition({0, 1, 0});
    const Vector3 position = child->Position();
    const Vector3 forward = child->Forward();
    child->SetParent(b);
    ExpectNear(child->Position(), position);
    ExpectNear(child->Forward(), forward);
    // World scale 2 under a parent of 0.5 needs a local scale of 4. The next move keeps that 4,
    // though under a it comes to 8 in the world.
    ExpectNear(child->WorldScale(), {2, 2, 2});
    child->SetParent(a, false);
    ExpectNear(child->LocalScale(), {4, 4, 4});

    b->SetLocalScale({0, 0, 0}); // shrunk away, as menus do
    // Keeping the world placement calls for a division by the parent's scale, here 0, and the
    // result must still be finite.
    child->SetParent(b);
    b->SetLocalScale({1, 1, 1});
    EXPECT_TRUE(std::isfinite(child->Position().x));
}

TEST_F(ObjectTest, AnglesComeBackFrom0To360) {
    // At 90 and 270 degrees around x, the turns around y and z fall together, so those cases have
    // z at 0, the split that ToEuler is expected to return.
    for (const Vector3& angles : {Vector3(0, 0, 0), {10, 20, 30}, {350, 200, 359}, {90, 40, 0}, {270, 300, 0},
             {0, 180, 0}, {45, 0, 270}}) {
        ExpectNear(ToEuler(FromEuler(angles)), angles);
    }
    ExpectNear(LookRotation({0, 0, 2}) * Vector3(0, 0, 1), {0, 0, 1});
    // Straight up and down are parallel to the up direction, where a plain cross product with it
    // would give a zero vector.
    for (const Vector3& direction : {Vector3(1, 0, 0), {0, 1, 0}, {0, -1, 0}, {1, -2, 3}}) {
        ExpectNear(LookRotation(direction) * Vector3(0, 0, 1), glm::normalize(direction));
    }
    Object* eye = Object::Create("eye");
    eye->SetPosition({0, 0, -5});
    eye->LookAt({5, 0, -5});
    ExpectNear(eye->Forward(), {1, 0, 0});
    ExpectNear(eye->Up(), {0, 1, 0});
}
