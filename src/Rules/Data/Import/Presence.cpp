/*
 * Describes the table rows behind platform presence and achievements, and turns them into what the
 * platform side takes. Status rows leave through StatusCollection, which writes their texts in
 * every language as one nested text file. Achievement and statistic rows are converted one at a
 * time into their TVK counterparts, with fixed values where the row has no column.
 */
#include "Rules/Data/Import/Presence.h"
#include "Engine/Core/Text.h"
#include "Engine/Locale/Language.h"
#include "Rules/Data/Import/Columns.h"
#include "Rules/Data/Localisation.h"
#include "TVK/Debugging/M.h"
#include "TVK/FileSystem/FileSystem.h"

namespace VRN2 {

using TVK::StringUtils::EStringStyle;

void Status::Describe(Engine::TypeBuilder<Status>& type) {
    type.Namespace("VRN2.Data.Import").Base<Metadata>();
    type.WrittenField(
        "Type", &Status::Type, Columns::Simple(), Columns::Enumerated<EStatus>(EStringStyle::CamelCase));
    type.WrittenField("SimpleStatus", &Status::SimpleStatus, Columns::Simple());
    type.WrittenField("SteamKey", &Status::SteamKey, Columns::Simple());
    type.WrittenField("SteamContentLocKey", &Status::SteamContentLocKey, Columns::Key());
}

bool Status::LocalisationKeysExist() const {
    // ExportText reads this same key for each language and writes an empty text where it finds
    // none.
    return HasLocalization(SteamContentLocKey);
}

void StatusParameter::Describe(Engine::TypeBuilder<StatusParameter>& type) {
    type.Namespace("VRN2.Data.Import").Base<Metadata>();
    type.WrittenField(
        "Key", &StatusParameter::Key, Columns::Simple(), Columns::Enumerated<EStatusParameter>());
    type.WrittenField("DefaultValue", &StatusParameter::DefaultValue, Columns::Simple());
}

void StatusCollection::Describe(Engine::TypeBuilder<StatusCollection>& type) {
    type.Namespace("VRN2.Data.Import").Base<MetadataCollection>();
}

std::string StatusCollection::ExportText() const {
    std::string text;
    int level = 0;
    // Writes one line, indented by the current level in tabs. Since open raises the level after
    // its brace and close lowers it before its own, both braces of a block line up. Each open
    // needs its close, or all that follows is indented wrongly.
    const auto line = [&](std::string_view content) {
        text.append(static_cast<std::size_t>(level), '\t').append(content).append("\n");
    };
    const auto open = [&](const std::string& name) {
        line('"' + name + '"');
        line("{");
        ++level;
    };
    const auto close = [&] {
        --level;
        line("}");
    };

    open("lang");
    for (const Engine::LanguageInfo& language : Engine::Language::All()) {
        // Only the first word of the language's name is used, in lower case: "Chinese
        // (Simplified)" would give "chinese". Without a space, find returns npos and substr keeps
        // the whole name.
        open(Engine::Text::ToLower(language.name.substr(0, language.name.find(' '))));
        open("tokens");
        for (const Status* status : GetCollection<Status>()) {
            // A missing translation still gets its line, with an empty text, so every language
            // lists the same keys.
            const std::string presence =
                GetLocalization(status->SteamContentLocKey, language.code).value_or(std::string());
            // With the key "#Menu" and the text "In the menu", this gives "#Menu", a tab and "In
            // the menu", both in quotes, three tabs deep inside lang, language and tokens.
            line('"' + status->SteamKey + "\"\t\"" + presence + '"');
        }
        close();
        close();
    }
    close();
    return text;
}

void StatusCollection::Export(const std::string& destination) const {
    TVK::FileSystem::File::WriteAllText(destination, ExportText());
    TVK::M::Log("StatusCollection", "exported to " + destination);
}

void Achievement::Describe(Engine::TypeBuilder<Achievement>& type) {
    type.Namespace("VRN2.Data.Import").Base<Metadata>();
    type.WrittenField("Id", &Achievement::Id, Columns::Simple(), Columns::Enumerated<EAchievement>());
    type.WrittenField("DisplayName", &Achievement::DisplayName, Columns::Simple());
    type.WrittenField("Description", &Achievement::Description, Columns::Simple());
    type.WrittenField("Stat", &Achievement::Stat, Columns::Simple());
    type.WrittenField("MaxValue", &Achievement::MaxValue, Columns::Simple());
    type.WrittenField("MilestoneStep", &Achievement::MilestoneStep, Columns::Simple());
    type.WrittenField("PlaystationId", &Achievement::PlaystationId, Columns::Simple());
    type.WrittenField("XboxId", &Achievement::XboxId, Columns::Simple());
}

TVK::Achievement Achievement::ToAchievement() const {
    using enum Engine::DevicePlatform;
    TVK::Achievement achievement;
    achievement.Id = Id;
    achievement.DisplayName = DisplayName;
    achievement.Description = Description;
    achievement.StatId = Stat;
    achievement.MaxValue = MaxValue;
    achievement.MilestoneStep = MilestoneStep;
    // The same four platforms for every achievement; the row has no column to choose them.
    achievement.Platforms = {XboxOne, XboxSeries, PS4, Windows};
    achievement.PS4ID = PlaystationId;
    achievement.XboxID = XboxId;
    // Neither this nor the trophy group has a column, so both are set to the same value for every
    // row.
    achievement.PS5ID = -1;
    achievement.PlaystationTrophyGroupId = -1;
    return achievement;
}

void AchievementStat::Describe(Engine::TypeBuilder<AchievementStat>& type) {
    type.Namespace("VRN2.Data.Import").Base<Metadata>();
    type.WrittenField("Id", &AchievementStat::Id, Columns::Simple(), Columns::Enumerated<EAchievementStat>());
    type.WrittenField("DisplayName", &AchievementStat::DisplayName, Columns::Simple());
}

TVK::AchievementStat AchievementStat::ToAchievementStat() const {
    // Filled by position, so this depends on the member order of TVK::AchievementStat. The third
    // value isn't in the row and starts at 0.
    return {Id, DisplayName, 0};
}

}
