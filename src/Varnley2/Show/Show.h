#pragma once
#include "Engine/Scene/Component.h"
#include "Rules/Data/VRNDataStore.h"
#include "Rules/GameLogic/RunningGame.h"
#include "Varnley2/Show/ShowCar.h"
#include <deque>
#include <memory>
#include <string>

namespace Engine {
class Material;
class VirtualCamera;
}

namespace VRN2 {

/// Computer players drive through whole games, one after the other, for who watches. Everything that happens
/// comes from the rules; this shows the part that can be seen on the road.
class Show : public Engine::Component, public IFeedbackController {
public:
    static void Describe(Engine::TypeBuilder<Show>& type);

    int NumGamesShown() const { return m_NumGamesShown; } ///< from beginning to end

    void Started() override;
    void Update(float dt) override;

    bool HasPending() const override { return !m_Pending.empty() || m_Presenting.IsRunning(); }
    void Update() override;
    std::string ToString() const override { return {}; }
    void AppendAction(std::shared_ptr<GameAction> action, bool skip) override;
    void AppendPassiveWaitHide() override {}
    void AppendLoadGameStart(const std::string& playerId) override {}
    void AppendQuickLoadGameDone(const ActionStartTurn* lastStartTurn) override {}
    void AppendNotifyLoadingComplete() override {}
    void AppendLoadGameDone() override {}

private:
    Engine::Routine Load();
    void BeginGame();
    Engine::Routine Present(std::shared_ptr<GameAction> action);
    Engine::Routine Spin(int result);
    void Seat(const GamePlayer& player);
    /// One sees through the mountain while somebody drives inside.
    void FadeMountain(float dt);
    Engine::VirtualCamera* Look(const std::string& shot, Engine::Object* target = nullptr, bool cuts = true);

    std::unique_ptr<VRNDataStore> m_Content;
    std::unique_ptr<RunningGame> m_Game;
    std::vector<Engine::Ref<ShowCar>> m_Cars; ///< one for each player
    std::deque<std::shared_ptr<GameAction>> m_Pending;
    Engine::RoutineHandle m_Presenting;
    Engine::Ref<Engine::VirtualCamera> m_Shot;
    const VehicleTrack* m_Track = nullptr;
    Engine::Ref<Engine::Object> m_Driver; ///< the vehicle that is in the picture
    std::shared_ptr<Engine::Material> m_MountainMaterial, m_FadedMountain;
    float m_MountainOpacity = 1;
    int m_NumGamesShown = 0;
};

}
