#pragma once
#include "Rules/Data/Game.h"
#include <optional>
#include <string>
#include <string_view>

/// Running games are saved whole after every action, in one file for each game type and flavour. The same
/// text, compressed, carries a game to another device.
namespace VRN2::SavedGames {

using EType = Game::EType;
using EFlavour = Game::EFlavour;

std::string AutoSaveFilename(std::string_view gameType, std::string_view gameFlavour);
std::string AutoSaveFilename(EType gameType, EFlavour gameFlavour);
std::string AutoSaveAbsolutePath(EType gameType, EFlavour gameFlavour);
std::string GetSaveGamePath();

/// Every failure reaches the caller.
void SaveGame(Game& game, const std::string& filename);
/// A game that is about to be restored from its history. Throws where the file is none.
Game LoadGameFromFile(const std::string& path, const VRNDataStore& dataStore);
/// Whether there is a game that can be resumed. A file that can't be read is reported and kept aside.
bool HasValidAutoSave(EType gameType, EFlavour gameFlavour, const VRNDataStore& dataStore);
void DeleteSaveFile(EType gameType, EFlavour gameFlavour);
void DeleteAllSaveFiles();

std::string GameToJSON(const Game& game);
/// None where the text is no game that this program could play; then the failure says why.
std::optional<Game> JSONToGame(
    std::string_view json, const VRNDataStore& dataStore, std::string* failure = nullptr);

/// The form in which texts are sent to other devices: Base64 of the length and of the compressed text.
std::string CompressString(std::string_view text);
/// None where the text was not made by CompressString, or is longer than 64 MiB.
std::optional<std::string> DecompressString(std::string_view text);

}
