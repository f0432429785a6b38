/*
 * Chains the loads of one bundle name: each Run waits for the task that the map holds for that
 * name and leaves its own there, so a third load waits for the second and the second for the
 * first.
 */
#include "TVK/ResourceSystem/AssetBundleLoader.h"

namespace TVK {

namespace {

/// Tells the next in the row, however this one ends.
struct Turn {
    Engine::TaskSource<> over;
    ~Turn() { over.Succeed(); }
};

// The coroutine's frame owns the turn, so the next load is let go when the frame is destroyed,
// also after a load that threw.
LoadsInTurn::Loading RunAfter(
    Engine::Task<> before, std::shared_ptr<Turn> turn, std::function<LoadsInTurn::Loading()> load) {
    co_await before;
    co_return co_await load();
}

}

LoadsInTurn::Loading LoadsInTurn::Run(const std::string& assetBundleName, std::function<Loading()> load) {
    auto turn = std::make_shared<Turn>();
    const auto latest = m_Latest.find(assetBundleName);
    const Engine::Task<> before = latest != m_Latest.end() ? latest->second : Engine::Finished();
    // Stored only after the predecessor was copied, or this load would wait for itself.
    m_Latest.insert_or_assign(assetBundleName, turn->over.Task());
    return RunAfter(before, std::move(turn), std::move(load));
}

}
