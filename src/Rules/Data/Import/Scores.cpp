/*
 * Keeps the reward table, answers questions about it and helps to build it from the action texts
 * of a score sheet. A question names a category and a variant; the variant's parser then computes
 * the points, and its attributes complete the reward. Scores stores the table as JSON text:
 * Serialize writes that text, Deserialize reads it back, and Init can check the table only after
 * that. For building, the Register methods find or add entries, while the two functions for
 * actions choose a parser and the results it should list.
 */
#include "Rules/Data/Import/Scores.h"
#include "Engine/Core/Json.h"
#include "Engine/Core/Text.h"
#include "TVK/Debugging/M.h"
#include <algorithm>
#include <charconv>

namespace VRN2 {

using TVK::M;

void ScoreCategoryVariant::Describe(Engine::TypeBuilder<ScoreCategoryVariant>& type) {
    type.Namespace("VRN2.Data.Import").WrittenField("Variant", &ScoreCategoryVariant::m_Variant);
    type.WrittenField("Parser", &ScoreCategoryVariant::m_Parser)
        .WrittenField("Attributes", &ScoreCategoryVariant::m_Attributes);
}

void ScoreCategory::Describe(Engine::TypeBuilder<ScoreCategory>& type) {
    type.Namespace("VRN2.Data.Import").WrittenField("Category", &ScoreCategory::m_Category);
    type.WrittenField("Variants", &ScoreCategory::Variants);
}

void ScoreMetadata::Describe(Engine::TypeBuilder<ScoreMetadata>& type) {
    type.Namespace("VRN2.Data.Import").WrittenField("m_ScoreCategories", &ScoreMetadata::m_ScoreCategories);
}

void Scores::Describe(Engine::TypeBuilder<Scores>& type) {
    type.Namespace("VRN2.Data.Import")
        .Base<ImportableDataAsset>()
        .WrittenField("m_ScoreDataJson", &Scores::m_ScoreDataJson);
}

EAttribute Reward::GetAttribute() const {
    // The position of the first positive number is the attribute: 0, 2, 0 gives 1. Zero and
    // negative points are passed over. If none is positive, the result is the number of slots, one
    // past the last.
    const auto first =
        std::find_if(attributes.begin(), attributes.end(), [](int points) { return points > 0; });
    return static_cast<EAttribute>(first - attributes.begin());
}

void ScoreCategory::Init() {
    for (const ScoreCategoryVariant& variant : Variants) {
        // A variant may have no parser, as GetScoreParserForAction returns null for an action it
        // doesn't know.
        if (variant.Parser()) variant.Parser()->Init();
    }
}

const ScoreCategoryVariant* ScoreCategory::GetVariant(std::string_view variant) const {
    // The comparison is exact, including case. A miss is logged here, so callers needn't report an
    // unknown variant again.
    const auto found = std::find_if(Variants.begin(), Variants.end(),
        [&](const auto& candidate) { return candidate.Variant() == variant; });
    if (found != Variants.end()) return &*found;
    M::LogError("Scores", "Unable to find card variant " + std::string(variant) + " for type " + m_Category);
    return nullptr;
}

ScoreCategoryVariant& ScoreCategory::RegisterVariant(
    const std::string& variant, std::shared_ptr<ScoreParser> parser, AttributePoints attributes) {
    const auto found = std::find_if(Variants.begin(), Variants.end(),
        [&](const auto& candidate) { return candidate.Variant() == variant; });
    // A known variant comes back as it is, and the parser and attributes passed in are dropped. To
    // add results to it, use the parser of the returned variant. The reference holds until another
    // variant is added, since the vector may then move its elements.
    return found != Variants.end() ? *found : Variants.emplace_back(variant, std::move(parser), attributes);
}

void ScoreMetadata::Init() {
    // The checks run once per table; categories registered later aren't looked at by another call.
    if (m_Initialized) return;
    for (ScoreCategory& category : m_ScoreCategories)
        category.Init();
    m_Initialized = true;
}

const ScoreCategory* ScoreMetadata::FindCategory(std::string_view name) const {
    const auto found = std::find_if(m_ScoreCategories.begin(), m_ScoreCategories.end(),
        [&](const auto& category) { return category.Category() == name; });
    // Silent on a miss, unlike GetVariant, so the callers decide whether to log it.
    return found != m_ScoreCategories.end() ? &*found : nullptr;
}

Reward ScoreMetadata::GetReward(
    std::string_view category, std::string_view variant, int numPlayers, int spinResult) const {
    const ScoreCategory* found = FindCategory(category);
    if (!found) {
        M::LogError("Score", "Unrecognized score category: " + std::string(category));
        return {};
    }
    const ScoreCategoryVariant* entry = found->GetVariant(variant);
    if (!entry) return {};
    // A variant without a parser still grants its attributes, with 0 points. An unknown category
    // or variant gives an empty reward.
    return {entry->Parser() ? entry->Parser()->GetScore(numPlayers, spinResult) : 0, entry->Attributes()};
}

const ScoreParser* ScoreMetadata::FindParser(std::string_view category, std::string_view variant) const {
    const ScoreCategory* found = FindCategory(category);
    const ScoreCategoryVariant* entry = found ? found->GetVariant(variant) : nullptr;
    return entry ? entry->Parser() : nullptr;
}

const ScoreParser* ScoreMetadata::ParserOrLog(std::string_view category, std::string_view variant) const {
    // FindParser says nothing about an unknown category, hence the message here. An unknown
    // variant is logged inside GetVariant, which is reached only with a known category, so one
    // call never logs both.
    if (!FindCategory(category))
        M::LogError("Score", "Unrecognized score category: " + std::string(category));
    return FindParser(category, variant);
}

std::vector<PointEntry> ScoreMetadata::GetPointEntries(
    std::string_view category, std::string_view variant, int numPlayers) const {
    const ScoreParser* parser = ParserOrLog(category, variant);
    return parser ? parser->GetPointEntries(numPlayers) : std::vector<PointEntry>();
}

int ScoreMetadata::GetHighestPossibleScore(
    std::string_view category, std::string_view variant, int numPlayers) const {
    const ScoreParser* parser = ParserOrLog(category, variant);
    // A 0 can be a real score or mean that no parser was found; only the log tells them apart.
    return parser ? parser->GetHighestPossibleScore(numPlayers) : 0;
}

int ScoreMetadata::GetLowestPossibleScore(
    std::string_view category, std::string_view variant, int numPlayers) const {
    const ScoreParser* parser = ParserOrLog(category, variant);
    return parser ? parser->GetLowestPossibleScore(numPlayers) : 0;
}

std::vector<int> ScoreMetadata::GetValuesForScore(
    std::string_view category, std::string_view variant, int numPlayers, int score) const {
    const ScoreParser* parser = ParserOrLog(category, variant);
    return parser ? parser->GetValuesForScore(numPlayers, score) : std::vector<int>();
}

bool ScoreMetadata::IsPositiveSpinResult(
    std::string_view category, std::string_view variant, int spinResult) const {
    const ScoreParser* parser = ParserOrLog(category, variant);
    // Positive means as good as the best result, not just above 0. Asking for 0 players reads the
    // fallback scores. If 3 and 7 earn 500 and the other results 0, then 3 is positive and 1
    // isn't.
    return parser && parser->GetScore(0, spinResult) == parser->GetHighestPossibleScore(0);
}

ScoreCategory& ScoreMetadata::RegisterScoreCategory(const std::string& name) {
    const auto found = std::find_if(m_ScoreCategories.begin(), m_ScoreCategories.end(),
        [&](const auto& category) { return category.Category() == name; });
    // Adding a category may move the others, so a reference from an earlier call mustn't be used
    // after a new name is registered.
    return found != m_ScoreCategories.end() ? *found : m_ScoreCategories.emplace_back(name);
}

void Scores::Serialize() {
    // Only the JSON text is a described field, so changes to ScoreData must pass through here
    // before the asset is written.
    m_ScoreDataJson = ScoreData ? Engine::ToJson(ScoreData, Engine::RewardTableJson) : std::string();
}

void Scores::Deserialize() {
    if (m_ScoreDataJson.empty()) return;
    std::string failure;
    if (!Engine::FromJson(m_ScoreDataJson, ScoreData, &failure))
        M::LogError("Scores", "The reward table can't be read: " + failure);
}

void Scores::Init() {
    if (ScoreData) ScoreData->Init();
}

std::shared_ptr<ScoreParser> Scores::GetScoreParserForAction(std::string_view action) {
    // These two take no brackets and must match in full. The others are compared by their
    // beginning, because their results follow in brackets, so "Bonus" also takes in "BonusMiss".
    if (action == "Collect" || action == "Deduct") return std::make_shared<ScoreParserCollect>();
    if (action.starts_with("SpinRedBlack")) return std::make_shared<ScoreParserRedBlack>();
    if (action.starts_with("Bonus")) return std::make_shared<ScoreParserBonus>();
    if (action.starts_with("RankCollect") || action.starts_with("SpinRank"))
        return std::make_shared<ScoreParserRanked>();
    if (action.starts_with("Range")) return std::make_shared<ScoreParserRange>();
    return nullptr;
}

namespace {

/// What follows the first opening bracket, without closing ones.
std::string GetTextBetweenBrackets(std::string_view text) {
    const std::size_t open = text.find('(');
    // "Bonus(3, 7)" gives "3, 7"; text without an opening bracket gives an empty string.
    std::string result(open != std::string_view::npos ? text.substr(open + 1) : std::string_view());
    std::erase(result, ')');
    return result;
}

std::vector<int> GetCommaSeparatedIntsBetweenBrackets(std::string_view text) {
    std::vector<int> result;
    for (const std::string& part : Engine::Text::Split(GetTextBetweenBrackets(text), ",")) {
        // from_chars doesn't skip leading spaces, so " 7" has to be trimmed first.
        const std::string number = Engine::Text::Trim(part);
        int value = 0;
        const auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), value);
        // The whole part must be a number that fits an int; "5x" stops early and is refused. A
        // refused part is logged and left out while the rest stay: "(3, x, 7)" gives 3 and 7.
        if (error == std::errc() && end == number.data() + number.size()) {
            result.push_back(value);
        } else {
            M::LogError("Scores.Importer", std::string(text) + ": \"" + part + "\" is no number");
        }
    }
    return result;
}

}

std::vector<int> Scores::GetResultValuesForAction(std::string_view action) {
    // Matches ScoreParserRedBlack, which looks up the remainder of the spin by 2. Any text other
    // than exactly "Black" counts as red.
    if (action.starts_with("SpinRedBlack")) return {GetTextBetweenBrackets(action) == "Black" ? 0 : 1};
    // Must come before the test for "Bonus", which would also match and return the hits. The
    // result is every number from 1 to 10 that isn't listed: "BonusMiss(3,7)" gives 1, 2, 4, 5, 6,
    // 8, 9 and 10.
    if (action.starts_with("BonusMiss")) {
        const std::vector<int> hits = GetCommaSeparatedIntsBetweenBrackets(action);
        std::vector<int> misses;
        for (int number = 1; number <= 10; ++number) {
            if (std::find(hits.begin(), hits.end(), number) == hits.end()) misses.push_back(number);
        }
        return misses;
    }
    if (action.starts_with("Bonus") || action.starts_with("Rank") || action.starts_with("SpinRank")) {
        return GetCommaSeparatedIntsBetweenBrackets(action);
    }
    if (!action.starts_with("Range")) return {};

    const std::vector<int> ends = GetCommaSeparatedIntsBetweenBrackets(action);
    std::vector<int> values;
    // Both ends are needed; with fewer than two numbers the range stays empty, and numbers after
    // the second are ignored.
    if (ends.size() < 2) return values;
    if (ends[0] >= ends[1])
        M::LogErrorF("Scores.Importer", "{0}: {1} is not smaller than {2}", action, ends[0], ends[1]);
    // Both ends belong to the range: "Range(1,4)" gives 1, 2, 3 and 4. The first condition keeps
    // equal ends, reported above, from yielding a value.
    for (int value = ends[0]; ends[0] < ends[1] && value <= ends[1]; ++value)
        values.push_back(value);
    return values;
}

}
