/*
 * Works out how many points a spin result, position or value earns for a number of players. A
 * parser picks the first ScoreResultSet that lists the result, and its ScoreSet then picks the
 * entry for the number of players. The subclasses share this path and differ in how they prepare
 * the result or word the lines shown to the player. Init only reports faulty data and changes
 * nothing, so the getters work the same without it.
 */
#include "Rules/Data/Import/ScoreParser.h"
#include "Engine/Core/Log.h"
#include "TVK/Debugging/M.h"
#include <algorithm>

namespace VRN2 {

void ScoreEntry::Describe(Engine::TypeBuilder<ScoreEntry>& type) {
    type.Namespace("VRN2.Data.Import");
    type.WrittenField("m_NumPlayers", &ScoreEntry::m_NumPlayers)
        .WrittenField("m_Score", &ScoreEntry::m_Score);
    // Both stand in the stored table a second time, under the names by which they are read.
    type.WrittenField("Players", &ScoreEntry::m_NumPlayers).WrittenField("Score", &ScoreEntry::m_Score);
}

void ScoreSet::Describe(Engine::TypeBuilder<ScoreSet>& type) {
    type.Namespace("VRN2.Data.Import").WrittenField("Scores", &ScoreSet::Scores);
}

void ScoreResultSet::Describe(Engine::TypeBuilder<ScoreResultSet>& type) {
    type.Namespace("VRN2.Data.Import").WrittenField("m_ScoreSet", &ScoreResultSet::m_ScoreSet);
    type.WrittenField("m_Values", &ScoreResultSet::m_Values);
}

void ScoreParser::Describe(Engine::TypeBuilder<ScoreParser>& type) {
    type.Namespace("VRN2.Data.Import");
}

void ScoreParserCollect::Describe(Engine::TypeBuilder<ScoreParserCollect>& type) {
    type.Namespace("VRN2.Data.Import")
        .Base<ScoreParser>()
        .WrittenField("m_ScoreSet", &ScoreParserCollect::m_ScoreSet);
}

void ScoreParserResultSets::Describe(Engine::TypeBuilder<ScoreParserResultSets>& type) {
    type.Namespace("VRN2.Data.Import").Base<ScoreParser>();
    type.WrittenField("m_ScoreResultSet", &ScoreParserResultSets::m_ScoreResultSet);
}

void ScoreParserRedBlack::Describe(Engine::TypeBuilder<ScoreParserRedBlack>& type) {
    type.Namespace("VRN2.Data.Import").Base<ScoreParserResultSets>();
}
void ScoreParserBonus::Describe(Engine::TypeBuilder<ScoreParserBonus>& type) {
    type.Namespace("VRN2.Data.Import").Base<ScoreParserResultSets>();
}
void ScoreParserRanked::Describe(Engine::TypeBuilder<ScoreParserRanked>& type) {
    type.Namespace("VRN2.Data.Import").Base<ScoreParserResultSets>();
}
void ScoreParserRange::Describe(Engine::TypeBuilder<ScoreParserRange>& type) {
    type.Namespace("VRN2.Data.Import").Base<ScoreParserResultSets>();
}

// The first entry for a number wins; later ones for the same number are never reached.
const ScoreEntry* ScoreSet::Find(int numPlayers) const {
    const auto entry = std::find_if(
        Scores.begin(), Scores.end(), [&](const ScoreEntry& entry) { return entry.Players() == numPlayers; });
    return entry != Scores.end() ? &*entry : nullptr;
}

void ScoreSet::Init() const {
    for (const ScoreEntry& entry : Scores) {
        // An entry that finds itself is the first for its number. With entries for 2, 3 and 2
        // players, the third finds the first one instead and is reported.
        if (Find(entry.Players()) == &entry) continue;
        TVK::M::LogErrorF("DataImport", "Error adding scores to dictionary. {0} players stand there twice",
            entry.Players());
    }
    // An entry for 0 players covers every gap, so the numbers 2 to 4 are checked only without one.
    // A set with no entries at all passes without a message.
    if (Scores.empty() || Find(0)) return;
    for (int count = 2; count <= 4; ++count) {
        if (Find(count)) continue;
        Engine::LogError(
            "Error! A score row contains no fallback score and is also missing the score value for " +
            std::to_string(count) + " players");
    }
}

int ScoreSet::GetScore(int numPlayers) const {
    // The exact number goes first, then the entry for 0, then plain 0. With 100 for 0 players and
    // 150 for 4, four players get 150 and three get 100.
    const ScoreEntry* entry = Find(numPlayers);
    if (!entry) entry = Find(0);
    return entry ? entry->Score() : 0;
}

void ScoreParserResultSets::Init() const {
    for (const ScoreResultSet& set : m_ScoreResultSet)
        set.Init();
}

int ScoreParserResultSets::GetScore(int numPlayers, int value) const {
    // If two sets list the same value, the earlier one counts. A value in no set earns 0.
    for (const ScoreResultSet& set : m_ScoreResultSet) {
        if (std::find(set.m_Values.begin(), set.m_Values.end(), value) != set.m_Values.end())
            return set.m_ScoreSet.GetScore(numPlayers);
    }
    return 0;
}

std::vector<PointEntry> ScoreParserResultSets::GetPointEntries(int numPlayers) const {
    std::vector<PointEntry> entries;
    for (const ScoreResultSet& set : m_ScoreResultSet) {
        // One line for each value, so a set with three values gives three lines with the same
        // points.
        for (const int value : set.m_Values)
            entries.push_back({std::to_string(value), set.m_ScoreSet.GetScore(numPlayers)});
    }
    return entries;
}

int ScoreParserResultSets::GetHighestPossibleScore(int numPlayers) const {
    int highest = 0;
    for (const ScoreResultSet& set : m_ScoreResultSet)
        highest = std::max(highest, set.m_ScoreSet.GetScore(numPlayers));
    return highest;
}

int ScoreParserResultSets::GetLowestPossibleScore(int numPlayers) const {
    if (m_ScoreResultSet.empty()) return 0;
    // Starts from a real score instead of 0, so sets worth 100 and 200 give 100. The check for an
    // empty table must come first, because front() needs an element.
    int lowest = m_ScoreResultSet.front().m_ScoreSet.GetScore(numPlayers);
    for (const ScoreResultSet& set : m_ScoreResultSet)
        lowest = std::min(lowest, set.m_ScoreSet.GetScore(numPlayers));
    return lowest;
}

std::vector<int> ScoreParserResultSets::GetValuesForScore(int numPlayers, int score) const {
    std::vector<int> values;
    for (const ScoreResultSet& set : m_ScoreResultSet) {
        // Compares the score after the fallback for the number of players, so several sets can add
        // their values to the result.
        if (set.m_ScoreSet.GetScore(numPlayers) == score)
            values.insert(values.end(), set.m_Values.begin(), set.m_Values.end());
    }
    return values;
}

ScoreResultSet* ScoreParserResultSets::RegisterScoreResultsSet(std::vector<std::int32_t> values) {
    // The new set has no scores yet and earns 0 until the caller fills it through the pointer.
    // Growing the vector may move its elements, which ends the pointer's life.
    return &m_ScoreResultSet.emplace_back(std::move(values));
}

std::vector<PointEntry> ScoreParserRanked::GetPointEntries(int numPlayers) const {
    constexpr const char* suffixes[] = {"st", "nd", "rd", "th"};
    std::vector<PointEntry> entries;
    // No more lines than players, sets or suffixes: three players and four sets give three lines.
    // The suffix follows the set's place in the vector, not its value, so the sets must stand in
    // order of rank.
    const std::size_t ranks =
        std::min({static_cast<std::size_t>(numPlayers), m_ScoreResultSet.size(), std::size(suffixes)});
    for (std::size_t rank = 0; rank < ranks; ++rank) {
        const ScoreResultSet& set = m_ScoreResultSet[rank];
        for (const int value : set.m_Values)
            entries.push_back({std::to_string(value) + suffixes[rank], set.m_ScoreSet.GetScore(numPlayers)});
    }
    return entries;
}

std::vector<PointEntry> ScoreParserRange::GetPointEntries(int numPlayers) const {
    std::vector<PointEntry> entries;
    // Goes from the last set to the first: sets with 1 to 5 and 6 to 10 give "6-10" and then
    // "1-5".
    for (auto set = m_ScoreResultSet.rbegin(); set != m_ScoreResultSet.rend(); ++set) {
        const auto [lowest, highest] = std::minmax_element(set->m_Values.begin(), set->m_Values.end());
        // For an empty set minmax_element returns the end iterator twice, which must not be
        // dereferenced; the line then reads "0-0".
        const bool none = set->m_Values.empty();
        entries.push_back({std::to_string(none ? 0 : *lowest) + "-" + std::to_string(none ? 0 : *highest),
            set->m_ScoreSet.GetScore(numPlayers)});
    }
    return entries;
}

}
