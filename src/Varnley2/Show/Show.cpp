/*
 * Runs computer games in a loop and plays their actions as camera shots and driving cars. Load
 * prepares drawing, data and scene, then BeginGame creates the game with this object as its
 * feedback. Actions arrive in AppendAction and wait in a queue, from which Update without
 * arguments starts one Present routine at a time. Update with the time step advances the game and
 * begins the next one when it has finished and nothing is left to show. Cars are found by the
 * player's index, so m_Cars must keep the order of the game's players.
 */
#include "Varnley2/Show/Show.h"
#include "Engine/Animation/CameraRig.h"
#include "Engine/Animation/Tween.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "Engine/Core/Time.h"
#include "Engine/Render/Camera.h"
#include "Engine/Render/Content.h"
#include "Engine/Render/MeshRenderer.h"
#include "Engine/Render/WarmUp.h"
#include "Engine/Scene/Scene.h"
#include "Rules/Data/Action/LifeActions.h"
#include "Rules/Data/Action/MoveActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "TVK/ResourceSystem/ResourceSystem.h"
#include "TVK/ResourceSystem/ResourceSystemSettings.h"
#include <algorithm>
#include <cmath>

namespace VRN2 {

using Engine::Object;

namespace {

// Chooses the vehicles and outfits, the scene that is loaded and the faded mountain material, so
// all of these must exist for it.
constexpr const char* WorldCode = "CL";
constexpr int NumPlayers = 4;

GameSetupParams MakeSetup(const VRNDataStore& content) {
    GameSetupParams setup;
    setup.GameType = "LOCAL";
    setup.GameFlavour = "LOCAL_SINGLE";
    setup.WorldCode = WorldCode;
    setup.PROTOTYPE_IsSimulation = true; // nobody's saved game is touched
    const std::vector<const Colour*> colours = content.GetColours();
    const std::vector<const Vehicle*> vehicles =
        content.GetMetadataCollectionArray<Vehicle>(EMetadataType::Vehicle, WorldCode);
    std::vector<const Vehicle*> small;
    std::ranges::copy_if(vehicles, std::back_inserter(small), &Vehicle::IsCustomizationSelectable);
    std::vector<std::string> names;
    const int first = Engine::Random::Range(0, 100);
    for (int i = 0; i < NumPlayers; ++i) {
        // Walks on from a random start, so the players differ as long as the list has at least
        // four entries. From 98 in a list of six they get entries 2, 3, 4 and 5. An empty list is
        // not allowed.
        const auto pick = [&](const auto& list) {
            return list.at(static_cast<std::size_t>(first + i) % list.size());
        };
        GameSetupParams::PlayerParams& player = setup.Players[static_cast<std::size_t>(i)];
        player.Type = EPlayerType::AI;
        player.PlayerId = Engine::Format("player_{0}", i);
        // The names given so far go along with the request, and the new one joins them for the
        // next player.
        player.PlayerName = names.emplace_back(content.GetRandomPlayerName(names));
        player.Colour = pick(colours)->UniqueId;
        player.VehicleId = pick(small)->UniqueId;
        if (const Peg* peg = content.GetRandomPegOfType(Peg::EType::Body)) player.PegBody = peg->UniqueId;
        const auto* outfit = content.GetRandomThemedMetadataObject<Outfit>(EMetadataType::Outfit, WorldCode);
        if (outfit) player.OutfitId = outfit->UniqueId;
    }
    return setup;
}

}

void Show::Describe(Engine::TypeBuilder<Show>& type) {
    type.Base<Component>();
}

void Show::Started() {
    StartRoutine(Load());
}

Engine::Routine Show::Load() {
    // The empty sky is there at once.
    Object* sky = Object::Create("Sky", &GetObject());
    sky->SetLocalEuler({-8, 0, 0});
    sky->Add<Engine::Camera>()->order = -1;
    co_await Engine::NextFrame();
    // Warms up in portions, one a frame, so the sky keeps being drawn meanwhile.
    while (Engine::WarmUpDrawing())
        co_await Engine::NextFrame();

    TVK::ResourceSystem::Init(
        TVK::ResourceSystemSettings().GetDefaultAssetBundleResourceLoadHandler(nullptr, true));
    m_Content = std::make_unique<VRNDataStore>();
    m_Content->Load();
    co_await Engine::NextFrame();
    const std::string scene = m_Content->GetWorldByCode(WorldCode)->AssetName;
    co_await Engine::Scene::Load(scene);
    Engine::Scene::Find(scene)->MakeActive();
    // The track is part of the scene, so it can be looked up only after loading.
    m_Track = Engine::FindFirst<VehiclePath>();
    // From here on Look alone switches cameras on, and it remembers just the one it enabled last.
    for (auto* camera : Engine::FindAll<Engine::VirtualCamera>(true))
        camera->SetEnabled(false);
    sky->Destroy();
    BeginGame();
}

void Show::BeginGame() {
    // The scene stays loaded between games, so the old cars have to be removed by hand.
    for (const auto& car : m_Cars) {
        if (car) car->GetObject().Destroy();
    }
    m_Cars.clear();
    m_Pending.clear();
    m_Game = std::make_unique<RunningGame>(
        CreateGame(MakeSetup(*m_Content)), *m_Content, Surroundings{.feedback = this});
    for (int i = 0; i < NumPlayers; ++i) {
        const GamePlayer& player = m_Game->GetGame().Players()[static_cast<std::size_t>(i)];
        Object* object = Object::Create(player.PlayerName());
        auto* car = object->Add<ShowCar>();
        // The car must be in the list before Seat is called, which finds it there by the player's
        // index.
        m_Cars.emplace_back(car);
        car->SetSeatOfPlayer(i);
        if (const Object* place = Object::FindActive(Engine::Format("Locators/Player/Start/{0}", i)))
            car->PlaceAt(place->Position(), place->Rotation());
        Seat(player);
    }
    Look("map");
    // Comes last, so that the cars and the first shot are there for whatever the game reports.
    m_Game->Start();
}

void Show::Update(float dt) {
    // There is no game while Load is still waiting, though frames already pass.
    if (!m_Game) return;
    FadeMountain(dt);
    m_Game->Update();
    // A finished game may still have actions to show, and the next one would throw them away.
    if (!m_Game->GetGame().HasGameFinished() || HasPending()) return;
    ++m_NumGamesShown;
    BeginGame();
}

void Show::AppendAction(std::shared_ptr<GameAction> action, bool) {
    m_Pending.push_back(std::move(action));
}

// The handle is set right after the action leaves the queue, so HasPending stays true until its
// routine ends.
void Show::Update() {
    if (m_Presenting.IsRunning() || m_Pending.empty()) return;
    auto action = std::move(m_Pending.front());
    m_Pending.pop_front();
    m_Presenting = StartRoutine(Present(std::move(action)));
}

// Holds the action by value, so it lives through all the waits. Kinds that are not handled here
// end at once and take no screen time.
Engine::Routine Show::Present(std::shared_ptr<GameAction> action) {
    if (dynamic_cast<const ActionDetermineOrderOfPlay*>(action.get())) {
        Look("map");
        co_await Engine::Seconds(4);
        // Without a cut the rig is not told to drop the former view, unlike in the shot before.
        Look("start", nullptr, false);
        co_await Engine::Seconds(4);
        co_return;
    }
    if (dynamic_cast<const ActionEndGame*>(action.get())) {
        Look("end");
        co_await Engine::Seconds(8);
        co_return;
    }
    const GamePlayer* player = m_Game->GetGame().GetGamePlayerFromId(action->PlayerId());
    if (!player) co_return;
    // The player points into the game's own array, so the difference is its index there and in
    // m_Cars.
    const auto index = player - m_Game->GetGame().Players().data();
    ShowCar* car = m_Cars.at(static_cast<std::size_t>(index)).Get();
    if (!car) co_return;
    if (const auto* spin = dynamic_cast<const ActionSpin*>(action.get())) {
        // A car that has not left the start yet goes straight to the spinner.
        if (car->HasMoved()) {
            Look("vehicle_intro", &car->GetObject());
            co_await Engine::Seconds(1);
        }
        co_await Spin(spin->SpinResult());
    } else if (const auto* move = dynamic_cast<const ActionMove*>(action.get())) {
        // Short ways are seen from beside the road, long ones from behind.
        const bool isShort = move->Path().size() < 5;
        // A short way takes the shot named after the section where it ends. If there is no camera
        // of that name, Look changes nothing and the former shot stays.
        Look(isShort ? Engine::Text::ToLower(Engine::EnumName(move->EndLocation().section)) : "vehicle",
            &car->GetObject());
        m_Driver = &car->GetObject();
        co_await Engine::Seconds(0.4f);
        co_await car->StartRoutine(car->Drive(*m_Track, move->Path()));
        co_await Engine::Seconds(0.8f);
    } else if (dynamic_cast<const ActionPickSpouse*>(action.get()) ||
        dynamic_cast<const ActionPickFamilyMember*>(action.get())) {
        Look("vehicle_intro", &car->GetObject());
        co_await Engine::Seconds(0.5f);
        // Waits until the camera is on the car, so that the newcomers are seen hopping in.
        Seat(*player);
        co_await Engine::Seconds(2.5f);
    }
}

Engine::Routine Show::Spin(int result) {
    Look("spinner");
    const Object* spinner = Object::FindActive("Spinner");
    Object* wheel = spinner ? spinner->Find("wheel") : nullptr;
    if (!wheel) co_return;
    // Each number takes 36 degrees, and the half aims at the middle of its field: 1 stops at 702
    // degrees, 10 at 378. The start is brought below 360, so for these results the wheel always
    // turns forwards.
    const float from = std::fmod(wheel->LocalEuler().y, 360.0f),
                to = -36 * (static_cast<float>(result) - 0.5f) + 720;
    // The wheel is held by a Ref, which is checked on each step in case the object goes away
    // during the spin.
    const Engine::Tween spinning =
        Engine::Tween::Value(from, to, 1.5f, [wheel = Engine::Ref<Object>(wheel)](float angle) {
            if (wheel) wheel->SetLocalEuler({0, angle, 0});
        }).SetEase(Engine::Ease::OutCubic);
    while (spinning.IsRunning())
        co_await Engine::NextFrame();
    co_await Engine::Seconds(0.5f);
}

void Show::FadeMountain(float dt) {
    const Object* mountain = Object::FindActive("MountainTop");
    auto* renderer = mountain ? mountain->Get<Engine::MeshRenderer>() : nullptr;
    if (!renderer) return;
    // Done once, at the first sight of the renderer, while it still has its original material. The
    // faded one is copied so that its changing opacity stays out of the loaded material.
    if (!m_FadedMountain) {
        m_MountainMaterial = renderer->SharedMaterials().at(0);
        m_FadedMountain =
            Engine::Content::LoadMaterial(Engine::Format("{0}_MountainTopFaded", WorldCode))->Copy();
    }
    constexpr float Faded = 0.3f, Reach = 50;
    const bool isInside = m_Driver && glm::distance(m_Driver->Position(), mountain->Position()) < Reach;
    const float before = m_MountainOpacity;
    // Opacity changes by 1 per second, so fading from 1 to 0.3 takes 0.7 seconds.
    m_MountainOpacity = std::clamp(before + (isInside ? -dt : dt), Faded, 1.0f);
    // At either limit nothing changes, and the materials are left alone.
    if (before == m_MountainOpacity) return;
    m_FadedMountain->SetColor("_Color", Engine::Color().WithAlpha(m_MountainOpacity));
    // Fully opaque again, the mountain gets its original material back.
    renderer->SetSharedMaterials({m_MountainOpacity < 1 ? m_FadedMountain : m_MountainMaterial});
}

/// Puts the player's whole family into a vehicle that is large enough.
void Show::Seat(const GamePlayer& player) {
    // The player must be the element in the game's array, not a copy, or the index would be
    // meaningless.
    const auto index = &player - m_Game->GetGame().Players().data();
    ShowCar* car = m_Cars.at(static_cast<std::size_t>(index)).Get();
    std::vector<ShowCar::Passenger> passengers{{m_Content->GetThemeableAssetMetadata<Peg>(player.PegId()),
        m_Content->GetThemeableAssetMetadata<Outfit>(player.OutfitId())}};
    if (player.Married()) {
        const EGender gender = player.SpouseGender();
        passengers.push_back(
            {m_Content->GetPeg(Peg::EType::Body, gender), m_Content->GetWeddingOutfit(gender)});
    }
    for (const std::string& id : player.FamilyMembers())
        passengers.push_back({m_Content->GetThemeableAssetMetadata<Peg>(id)});

    const auto* own = m_Content->GetThemeableAssetMetadata<Vehicle>(player.VehicleId());
    // Two people still fit the player's own vehicle; from the third on, a larger one of the same
    // pack is used.
    const Vehicle* needed = passengers.size() > 2 ? m_Content->FindVehicle(own->Pack, 8) : own;
    // The vehicle goes first, because the passengers need its seats.
    car->SetVehicle(*needed, m_Content->GetThemeableAssetMetadata<Colour>(player.PlayerColourId()));
    car->SetPassengers(passengers);
}

// Gives null and keeps the present shot when no camera has the name; "map" looks for "vcam_map".
Engine::VirtualCamera* Show::Look(const std::string& shot, Object* target, bool cuts) {
    for (auto* camera : Engine::FindAll<Engine::VirtualCamera>(true)) {
        if (camera->Name() != "vcam_" + shot) continue;
        if (m_Shot && m_Shot != camera) m_Shot->SetEnabled(false);
        m_Shot = camera;
        // Without a target the camera keeps what it followed before.
        if (target) camera->follow = camera->lookAt = target;
        // The camera jumps after it has its target and before it is enabled, so it does not start
        // from an old place.
        camera->Jump();
        camera->SetEnabled(true);
        if (auto* rig = Engine::FindFirst<Engine::CameraRig>(); rig && cuts) rig->Cut();
        return camera;
    }
    return nullptr;
}

}
