#pragma once
#include "Rules/Data/Import/ScoreParser.h"
#include "TVK/DataStore/Metadata.h"

namespace VRN2 {

/// What an entry of the reward table grants.
struct Reward {
    std::int32_t money = 0;
    AttributePoints attributes{};

    /// The first attribute with points; None without any.
    EAttribute GetAttribute() const;
};

class ScoreCategoryVariant {
public:
    ScoreCategoryVariant() = default;
    ScoreCategoryVariant(std::string variant, std::shared_ptr<ScoreParser> parser, AttributePoints attributes)
        : m_Variant(std::move(variant)), m_Parser(std::move(parser)), m_Attributes(attributes) {}

    static void Describe(Engine::TypeBuilder<ScoreCategoryVariant>& type);

    const std::string& Variant() const { return m_Variant; }
    ScoreParser* Parser() const { return m_Parser.get(); } ///< none where only points are granted
    const AttributePoints& Attributes() const { return m_Attributes; }

private:
    std::string m_Variant;
    std::shared_ptr<ScoreParser> m_Parser;
    AttributePoints m_Attributes{};
};

class ScoreCategory {
public:
    std::vector<ScoreCategoryVariant> Variants;

    ScoreCategory() = default;
    explicit ScoreCategory(std::string category) : m_Category(std::move(category)) {}

    static void Describe(Engine::TypeBuilder<ScoreCategory>& type);

    const std::string& Category() const { return m_Category; }
    void Init();
    const ScoreCategoryVariant* GetVariant(std::string_view variant) const;
    /// Adds a variant unless there is one of that name. The reference is good until the next call.
    ScoreCategoryVariant& RegisterVariant(
        const std::string& variant, std::shared_ptr<ScoreParser> parser, AttributePoints attributes);

private:
    std::string m_Category;
};

/// The reward table: every amount of money and every grant of points in the game, by category and variant.
class ScoreMetadata {
public:
    static void Describe(Engine::TypeBuilder<ScoreMetadata>& type);

    void Init();

    /// The spin result counts where the reward depends on one; for ranked entries it is the position, from 1.
    Reward GetReward(
        std::string_view category, std::string_view variant, int numPlayers, int spinResult) const;
    const ScoreParser* FindParser(std::string_view category, std::string_view variant) const;
    std::vector<PointEntry> GetPointEntries(
        std::string_view category, std::string_view variant, int numPlayers) const;
    int GetHighestPossibleScore(std::string_view category, std::string_view variant, int numPlayers) const;
    int GetLowestPossibleScore(std::string_view category, std::string_view variant, int numPlayers) const;
    std::vector<int> GetValuesForScore(
        std::string_view category, std::string_view variant, int numPlayers, int score) const;
    bool IsPositiveSpinResult(std::string_view category, std::string_view variant, int spinResult) const;

    /// The reference is good until the next call.
    ScoreCategory& RegisterScoreCategory(const std::string& name);
    const std::vector<ScoreCategory>& GetScoreCategories() const { return m_ScoreCategories; }

private:
    const ScoreCategory* FindCategory(std::string_view name) const;
    const ScoreParser* ParserOrLog(std::string_view category, std::string_view variant) const;

    std::vector<ScoreCategory> m_ScoreCategories;
    bool m_Initialized = false;
};

/// The reward table as the content bundle holds it, and how the rows of a score sheet are read into it.
class Scores : public TVK::ImportableDataAsset {
public:
    std::shared_ptr<ScoreMetadata> ScoreData;

    static void Describe(Engine::TypeBuilder<Scores>& type);

    void Serialize();
    void Deserialize();
    void Init();

    /// The parser for a row's action: "Collect", "SpinRedBlack(Red)", "Range(1,3)"; none for an unknown one.
    static std::shared_ptr<ScoreParser> GetScoreParserForAction(std::string_view action);
    /// The spin results, positions or values for which the row holds.
    static std::vector<int> GetResultValuesForAction(std::string_view action);

private:
    std::string m_ScoreDataJson;
};

}
