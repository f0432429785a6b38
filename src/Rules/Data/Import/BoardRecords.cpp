/*
 * Describes the records behind the board and its worlds: each Describe ties a field's written name
 * to a member and, where a table column fills it, to the import rule for that column. Stops and
 * forks have no such rules and get their values through Init instead. The localisable records also
 * report whether their texts exist.
 */
#include "Rules/Data/Import/BoardRecords.h"
#include "Rules/Data/Import/Columns.h"
#include "Rules/Data/Import/World.h"
#include "Rules/Data/Localisation.h"

namespace VRN2 {

using TVK::StringUtils::EStringCase;
using TVK::StringUtils::EStringStyle;

void World::Describe(Engine::TypeBuilder<World>& type) {
    type.Namespace("VRN2.Data.Import").Base<VRNAsset>();
    // Name both identifies the row and supplies the values of EWorldName, so a change to the names
    // in the table bears on code that uses the enumeration.
    type.WrittenField(
        "Name", &World::Name, Columns::Name(), Columns::Enumerated<EWorldName>(EStringStyle::CamelCase));
    type.WrittenField("Available", &World::Available, Columns::Simple());
    type.WrittenField("CheckAssets", &World::CheckAssets, Columns::Simple());
    // A second enumeration comes from the same rows, here with its letters in upper case.
    type.WrittenField("WorldCode", &World::WorldCode, Columns::Simple(),
        Columns::Enumerated<EWorldCode>(EStringStyle::CamelCase, EStringCase::UpperCase));
    type.WrittenField("Colour", &World::Colour, Columns::Color());
    type.WrittenField("Prototyping", &World::Prototyping, Columns::Simple());
    type.WrittenField("LocalisationKey", &World::LocalisationKey, Columns::Key());
    type.WrittenField("WorldSelectOrder", &World::WorldSelectOrder, Columns::Simple());
}

bool World::LocalisationKeysExist() const {
    return HasLocalization(LocalisationKey);
}

void BoardAsset::Describe(Engine::TypeBuilder<BoardAsset>& type) {
    type.Namespace("VRN2.Data.Import").Base<ImportableDataAsset>();
    // Neither field has a column rule, as the board is stored whole and not read cell by cell.
    type.WrittenField("source", &BoardAsset::source).WrittenField("board", &BoardAsset::board);
}

void TileData::Describe(Engine::TypeBuilder<TileData>& type) {
    type.Namespace("VRN2.Data.Import").Base<VRNAsset>();
    type.WrittenField("Type", &TileData::Type, Columns::Simple());
    type.WrittenField("Color", &TileData::Color, Columns::Color());
    type.WrittenField("LocalisationKey", &TileData::LocalisationKey, Columns::Key());
}

bool TileData::LocalisationKeysExist() const {
    return HasLocalization(LocalisationKey);
}

void Stop::Describe(Engine::TypeBuilder<Stop>& type) {
    type.Namespace("VRN2.Data.Import").Base<Metadata>().WrittenField("StopType", &Stop::StopType);
}

void Stop::Init(const std::string& uniqueId, EStopType stopType) {
    // Calls the one-argument Init of the base, which the using declaration in the class keeps
    // visible; without it the overload below would hide that one and this would not compile.
    Init(uniqueId);
    StopType = stopType;
}

void Fork::Describe(Engine::TypeBuilder<Fork>& type) {
    type.Namespace("VRN2.Data.Import").Base<Metadata>();
    type.WrittenField("ForkChoiceIds", &Fork::ForkChoiceIds).WrittenField("ForkType", &Fork::ForkType);
}

void Fork::Init(const std::string& uniqueId, EForkType forkType, std::vector<std::string> choiceIds) {
    Init(uniqueId);
    ForkType = forkType;
    // The list arrives by value and is moved on, so a caller that passes a temporary pays for no
    // copy.
    ForkChoiceIds = std::move(choiceIds);
}

void ForkChoice::Describe(Engine::TypeBuilder<ForkChoice>& type) {
    type.Namespace("VRN2.Data.Import").Base<VRNAsset>();
    type.WrittenField("Title", &ForkChoice::Title, Columns::Name());
    type.WrittenField("Section", &ForkChoice::Section, Columns::Simple());
    type.WrittenField("Description", &ForkChoice::Description, Columns::Simple());
    type.WrittenField("LocalisationKey", &ForkChoice::LocalisationKey, Columns::Key());
    type.WrittenField("DescriptionLocalisationKey", &ForkChoice::DescriptionLocalisationKey, Columns::Key());
}

bool ForkChoice::LocalisationKeysExist() const {
    // The title's key must exist, but the description's counts only when it is given. A known
    // title key with an empty description key passes; the same title with an unknown description
    // key fails.
    return HasLocalization(LocalisationKey) &&
        (DescriptionLocalisationKey.empty() || HasLocalization(DescriptionLocalisationKey));
}

}
