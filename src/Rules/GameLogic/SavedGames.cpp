/*
 * Writes games to disk as JSON, reads them back and checks them before anyone may play them.
 * Saving goes from Game through ToJson to SaveSystem; loading goes the other way through
 * JSONToGame, where a text that parses must also pass FindFault. HasValidAutoSave builds on
 * loading, and it moves a file that fails out of the way under another name. CompressString and
 * DecompressString are a separate pair that packs a text for transfer and unpacks it again.
 */
#include "Rules/GameLogic/SavedGames.h"
#include "Engine/Core/Bytes.h"
#include "Engine/Core/Json.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/VRNDataStore.h"
#include "TVK/Debugging/M.h"
#include "TVK/FileSystem/FileSystem.h"
#include "TVK/PersistentStorage/SaveSystem.h"
#include <algorithm>
#include <set>
#include <stdexcept>

namespace VRN2::SavedGames {

using TVK::M;
using TVK::SaveSystem;

namespace {

constexpr const char* C = "GameContextController";
constexpr std::size_t MAX_PLAYERS = 4;
constexpr std::size_t MAX_TRANSFER = 64u << 20;
constexpr std::size_t LENGTH_BYTES = 4;

/// Type, flavour and world become names of files; players and their order are indexes into each other.
std::string FindFault(const Game& game, const VRNDataStore& dataStore) {
    // Returns the first fault found, or an empty string for a playable game. The cheap checks on
    // names come first, and the index checks at the end rely on a sane list of players.
    if (!Engine::EnumFromName<EType>(game.GameType()))
        return "\"" + game.GameType() + "\" is no type of game";
    if (!game.GameFlavour().empty() && !Engine::EnumFromName<EFlavour>(game.GameFlavour()))
        return "\"" + game.GameFlavour() + "\" is no flavour of a game";
    if (!dataStore.GetWorldByCode(game.WorldCode())) return "there is no world \"" + game.WorldCode() + "\"";
    if (game.Players().empty() || game.Players().size() > MAX_PLAYERS)
        return "it has " + std::to_string(game.NumPlayers()) + " players";
    std::set<std::string> ids;
    for (const GamePlayer& player : game.Players()) {
        // The insertion fails for an id that is already in the set, so duplicates are refused
        // along with empty ids.
        if (player.PlayerId().empty() || !ids.insert(player.PlayerId()).second)
            return "its players can't be told apart";
        if (!Engine::EnumFromName<GamePlayer::EType>(player.PlayerType()))
            return "\"" + player.PlayerType() + "\" is no type of player";
    }
    const ActionList& actions = game.GetGameHistory().Actions();
    // An empty history passes, as in a game that has not begun; otherwise the first action must be
    // the one that determines the order of play.
    if (!actions.empty() && !dynamic_cast<const ActionDetermineOrderOfPlay*>(actions.front().get()))
        return "its history has no beginning";
    const auto isPlayer = [&](int index) { return game.GetGamePlayerFromIdx(index) != nullptr; };
    return std::ranges::all_of(game.PlayOrder(), isPlayer) ? std::string() : "its order of play names nobody";
}

std::string AbsoluteFilepath(const std::string& filename) {
    return GetSaveGamePath() + filename + ".vrn";
}

/// The next game would replace the file.
void KeepAside(const std::string& path, const std::string& filename) {
    try {
        std::string aside = filename + "_unreadable";
        // Looks for the first free name: with the plain "_unreadable" taken it tries
        // "_unreadable2", then "_unreadable3", so earlier copies are not overwritten.
        for (int number = 2; SaveSystem::HasValidAutoSave(AbsoluteFilepath(aside)); ++number) {
            aside = filename + "_unreadable" + std::to_string(number);
        }
        // The copy is written before the original is deleted. If reading or writing throws, the
        // deletion is skipped and the original stays.
        SaveSystem::SaveGame(SaveSystem::LoadGame(path).value(), aside);
        SaveSystem::DeleteGame(path);
    } catch (const std::exception& failure) {
        M::LogErrorF(C, "The saved game {0} stays where it is: {1}", path, failure.what());
    }
}

}

std::string AutoSaveFilename(std::string_view gameType, std::string_view gameFlavour) {
    std::string name = "#auto#_" + std::string(gameType);
    // An empty flavour and "NONE" give the same name: LOCAL with either is "#auto#_LOCAL".
    // HasValidAutoSave compares names built from enums with names built from the saved text and
    // depends on this.
    if (!gameFlavour.empty() && gameFlavour != "NONE") name += "_" + std::string(gameFlavour);
    return name;
}

std::string AutoSaveFilename(EType gameType, EFlavour gameFlavour) {
    return AutoSaveFilename(Engine::EnumName(gameType), Engine::EnumName(gameFlavour));
}

std::string AutoSaveAbsolutePath(EType gameType, EFlavour gameFlavour) {
    return AbsoluteFilepath(AutoSaveFilename(gameType, gameFlavour));
}
std::string GetSaveGamePath() {
    return TVK::FileSystem::Application::PersistentDataPath() + "/SaveGames/";
}

void SaveGame(Game& game, const std::string& filename) {
    // Set before the text is made, because HasValidAutoSave later reads this flag from the file to
    // tell a finished game from one that can be resumed.
    game.SaveGameMetadata().Finished = game.HasGameFinished();
    static std::string text; // a game is saved after every action: the memory serves all saves
    // The old buffer is moved in and comes back as the result. Being static, it is shared by all
    // calls, so saves must not overlap on different threads.
    text = Engine::ToJson(game, Engine::SavedGameJson, std::move(text));
    SaveSystem::SaveGame(text, filename);
}

Game LoadGameFromFile(const std::string& path, const VRNDataStore& dataStore) {
    const std::optional<std::string> bytes = SaveSystem::LoadGame(path);
    std::string failure = "there is no such file";
    std::optional<Game> game = bytes ? JSONToGame(*bytes, dataStore, &failure) : std::nullopt;
    if (!game) throw std::runtime_error("The saved game " + path + " can't be read: " + failure);
    return std::move(*game);
}

// This query can change the disk: an unreadable file is moved aside. A missing file and a finished
// game merely give false, and the finished game stays where it is.
bool HasValidAutoSave(EType gameType, EFlavour gameFlavour, const VRNDataStore& dataStore) {
    const std::string filename = AutoSaveFilename(gameType, gameFlavour);
    const std::string path = AbsoluteFilepath(filename);
    if (!SaveSystem::HasValidAutoSave(path)) {
        M::LogF(C, "HasValidAutoSave: {0} does not exist", path);
        return false;
    }
    try {
        const Game game = LoadGameFromFile(path, dataStore);
        // Thrown into the handler below, so a file whose content belongs to another type or
        // flavour is set aside like a damaged one.
        if (AutoSaveFilename(game.GameType(), game.GameFlavour()) != filename)
            throw std::runtime_error("The saved game " + path + " is of another kind than its name says");
        return !game.SaveGameMetadata().Finished;
    } catch (const std::exception& failure) {
        M::LogErrorF(C, "{0}", failure.what());
        KeepAside(path, filename);
        return false;
    }
}

void DeleteSaveFile(EType gameType, EFlavour gameFlavour) {
    const std::string path = AutoSaveAbsolutePath(gameType, gameFlavour);
    if (SaveSystem::HasValidAutoSave(path)) SaveSystem::DeleteGame(path);
}

void DeleteAllSaveFiles() {
    // Goes through each pairing of type and flavour; files that were kept aside have other names
    // and remain.
    for (const EType type : {EType::NONE, EType::LOCAL, EType::MULTIPLAYER}) {
        for (const auto& flavour : Engine::EnumOf<EFlavour>().Entries())
            DeleteSaveFile(type, static_cast<EFlavour>(flavour.value));
    }
}

std::string GameToJSON(const Game& game) {
    return Engine::ToJson(game, Engine::SavedGameJson);
}

std::optional<Game> JSONToGame(std::string_view json, const VRNDataStore& dataStore, std::string* failure) {
    std::string fault;
    std::shared_ptr<Game> game; // behind a pointer, the text must name the right class
    // A text can parse and still hold a null pointer, hence the test before FindFault looks
    // inside. From here on an empty fault means success.
    if (Engine::FromJson(json, game, &fault)) fault = game ? FindFault(*game, dataStore) : "it is empty";
    if (fault.empty()) return std::move(*game);
    if (failure) *failure = fault;
    return std::nullopt;
}

std::string CompressString(std::string_view text) {
    std::string bytes;
    for (std::size_t i = 0; i < LENGTH_BYTES; ++i)
        bytes += static_cast<char>(text.size() >> (8 * i));
    return Engine::ToBase64(bytes + Engine::Gzip(text));
}

std::optional<std::string> DecompressString(std::string_view text) {
    const std::optional<std::string> bytes = Engine::FromBase64(text);
    if (!bytes || bytes->size() < LENGTH_BYTES) return std::nullopt;
    std::size_t length = 0;
    for (std::size_t i = 0; i < LENGTH_BYTES; ++i)
        length |= static_cast<std::size_t>(static_cast<unsigned char>((*bytes)[i])) << (8 * i);
    // The claimed length is tested before Gunzip is called with it.
    if (length > MAX_TRANSFER) return std::nullopt;
    try {
        std::string result = Engine::Gunzip(std::string_view(*bytes).substr(LENGTH_BYTES), length);
        // A text that unpacks to another length than its header claims is refused.
        return result.size() == length ? std::optional(std::move(result)) : std::nullopt;
    } catch (const std::runtime_error&) {
        return std::nullopt;
    }
}

}
