/*
 * Checks a container that builds services from the parameters of their constructors. The small
 * types note their birth and death in a shared list, so the tests can see when and in which order
 * things are made and destroyed. One test follows a view that needs a store under two contracts;
 * the other goes through the remaining ways of binding and the errors.
 */
#include "Engine/Core/Container.h"
#include <gtest/gtest.h>

using namespace Engine;

namespace {

// Shared by the tests, so each clears it before counting on its content.
std::vector<std::string> s_Life;

struct ILog {
    virtual ~ILog() = default;
    int value = 1;
};
struct IStore {
    virtual ~IStore() = default;
};
struct Store final : IStore, ILog {
    Store() { s_Life.push_back("+Store"); }
    ~Store() override { s_Life.push_back("-Store"); }
};
struct IView {
    virtual ~IView() = default;
    int number = 7;
};
// The container reads from this constructor what to supply: two contracts, one of them const, and
// itself.
struct View final : IStore, IView {
    View(ILog& log, const IStore& store, Container& container)
        : log(&log), store(&store), container(&container) {
        s_Life.push_back("+View");
    }
    ~View() override { s_Life.push_back("-View"); }
    ILog* log;
    const IStore* store;
    Container* container;
};
struct Chicken;
// Egg and Chicken each need the other to be built, so neither can be the first.
struct Egg {
    explicit Egg(Chicken&) {}
};
struct Chicken {
    explicit Chicken(Egg&) {}
};
// Gets its log after construction through Inject, not through the constructor.
struct Screen final : IInjected {
    ILog* log = nullptr;
    void Inject(Container& container) override { log = container.Resolve<ILog>().get(); }
};

}

TEST(Container, MakesServicesWhenTheyAreNeeded) {
    s_Life.clear();
    {
        Container container;
        // Bound before the store it needs: the order of binding doesn't matter, as nothing is made
        // until Resolve.
        container.BindSingle<View>();
        container.BindSingle<Store, IStore, ILog>();
        EXPECT_TRUE(s_Life.empty());
        const auto view = container.Resolve<View>();
        EXPECT_EQ(s_Life, (std::vector<std::string>{"+Store", "+View"}));
        EXPECT_EQ(view->log, container.Resolve<ILog>().get());
        // The two pointers lead to different bases of one Store, so they only become comparable
        // after the cast back.
        EXPECT_EQ(dynamic_cast<const Store*>(view->store),
            dynamic_cast<Store*>(view->log)); // one for both contracts
        EXPECT_EQ(view->container, &container);
        EXPECT_EQ(container.Resolve<View>(), view);

        const auto byType = container.Resolve<IView>(typeid(View));
        EXPECT_EQ(byType.get(), view.get());
        EXPECT_EQ(byType->number, 7);
        EXPECT_THROW(container.Resolve<Chicken>(typeid(View)), std::runtime_error);

        Screen screen;
        screen.Inject(container);
        EXPECT_EQ(screen.log, view->log);
    }
    // The view goes first, because it holds plain pointers into the store.
    EXPECT_EQ(s_Life, (std::vector<std::string>{"+Store", "+View", "-View", "-Store"}));
}

TEST(Container, OtherKinds) {
    Container container;
    Store given;
    container.BindInstance<Store, ILog>(given);
    EXPECT_EQ(container.Resolve<ILog>().get(), &given);

    container.BindEach<Screen>();
    // Both live until they have been compared, so different addresses mean different objects.
    EXPECT_NE(container.Resolve<Screen>(), container.Resolve<Screen>());

    // Drops the "+Store" of the instance made above.
    s_Life.clear();
    container.BindSingle<Store, IStore>().Eager();
    container.MakeEager();
    EXPECT_EQ(s_Life, std::vector<std::string>{"+Store"});

    EXPECT_FALSE(container.IsBound<Egg>());
    EXPECT_THROW(container.Resolve<Egg>(), std::runtime_error);
    container.BindSingle<Egg>();
    container.BindSingle<Chicken>();
    EXPECT_THROW(container.Resolve<Egg>(), std::runtime_error); // each needs the other first
}
