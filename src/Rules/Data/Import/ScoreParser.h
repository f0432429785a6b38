#pragma once
#include "Engine/Core/Types.h"
#include "Rules/Data/PlayerTypes.h"
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace VRN2 {

/// The kinds of rows in a score sheet.
enum class EScoreCardStrategy : std::int32_t { Collect, Bonus, Rank, Range, RedBlack, Deduct };

/// One line of a table that is shown to the player.
struct PointEntry {
    std::string text;
    std::int32_t points = 0;

    bool operator==(const PointEntry&) const = default;
};

/// A score for a number of players.
class ScoreEntry {
public:
    ScoreEntry() = default;
    ScoreEntry(int numPlayers, int score) : m_NumPlayers(numPlayers), m_Score(score) {}

    static void Describe(Engine::TypeBuilder<ScoreEntry>& type);

    int Players() const { return m_NumPlayers; } ///< 0: for every number that has no entry of its own
    int Score() const { return m_Score; }

private:
    std::int32_t m_NumPlayers = 0;
    std::int32_t m_Score = 0;
};

/// The scores of one row by number of players.
class ScoreSet {
public:
    std::vector<ScoreEntry> Scores;

    static void Describe(Engine::TypeBuilder<ScoreSet>& type);

    /// Reports what is wrong with the entries.
    void Init() const;
    int GetScore(int numPlayers) const;

private:
    const ScoreEntry* Find(int numPlayers) const;
};

/// The spin results, positions or values that earn a set of scores.
class ScoreResultSet {
public:
    ScoreSet m_ScoreSet;
    std::vector<std::int32_t> m_Values;

    ScoreResultSet() = default;
    explicit ScoreResultSet(std::vector<std::int32_t> values) : m_Values(std::move(values)) {}

    static void Describe(Engine::TypeBuilder<ScoreResultSet>& type);

    void SetScoreSet(ScoreSet scores) { m_ScoreSet = std::move(scores); }
    void Init() const { m_ScoreSet.Init(); }
};

/// Turns a number of players and the result of a spin into an amount.
class ScoreParser {
public:
    virtual ~ScoreParser() = default;

    static void Describe(Engine::TypeBuilder<ScoreParser>& type);

    virtual std::string ToString() const = 0;
    virtual void Init() const = 0;
    virtual int GetScore(int numPlayers, int spinResult) const = 0;
    virtual std::vector<PointEntry> GetPointEntries(int numPlayers) const = 0;
    virtual int GetHighestPossibleScore(int numPlayers) const = 0;
    virtual int GetLowestPossibleScore(int numPlayers) const = 0;
    virtual std::vector<int> GetValuesForScore(int numPlayers, int score) const = 0;

    /// Adds a set of results, where the parser has such. The pointer is good until the next call.
    virtual ScoreResultSet* RegisterScoreResultsSet(std::vector<std::int32_t> values) = 0;
    virtual void SetScoreSet(ScoreSet scores) = 0;
};

/// The same amount whatever was spun.
class ScoreParserCollect : public ScoreParser {
public:
    static void Describe(Engine::TypeBuilder<ScoreParserCollect>& type);

    std::string ToString() const override { return "Collect/Deduct"; }
    void Init() const override { m_ScoreSet.Init(); }
    int GetScore(int numPlayers, int spinResult) const override { return m_ScoreSet.GetScore(numPlayers); }
    std::vector<PointEntry> GetPointEntries(int numPlayers) const override { return {}; }
    int GetHighestPossibleScore(int numPlayers) const override { return m_ScoreSet.GetScore(numPlayers); }
    int GetLowestPossibleScore(int numPlayers) const override { return m_ScoreSet.GetScore(numPlayers); }
    std::vector<int> GetValuesForScore(int numPlayers, int score) const override { return {}; }
    ScoreResultSet* RegisterScoreResultsSet(std::vector<std::int32_t> values) override { return nullptr; }
    void SetScoreSet(ScoreSet scores) override { m_ScoreSet = std::move(scores); }

private:
    ScoreSet m_ScoreSet;
};

/// An amount that depends on a result.
class ScoreParserResultSets : public ScoreParser {
public:
    static void Describe(Engine::TypeBuilder<ScoreParserResultSets>& type);

    void Init() const override;
    int GetScore(int numPlayers, int value) const override;
    std::vector<PointEntry> GetPointEntries(int numPlayers) const override;
    int GetHighestPossibleScore(int numPlayers) const override; ///< never below 0
    int GetLowestPossibleScore(int numPlayers) const override;
    std::vector<int> GetValuesForScore(int numPlayers, int score) const override;
    ScoreResultSet* RegisterScoreResultsSet(std::vector<std::int32_t> values) override;
    void SetScoreSet(ScoreSet scores) override {}

protected:
    std::vector<ScoreResultSet> m_ScoreResultSet;
};

/// Odd results are red and look up 1, even ones are black and look up 0.
class ScoreParserRedBlack : public ScoreParserResultSets {
public:
    static void Describe(Engine::TypeBuilder<ScoreParserRedBlack>& type);
    std::string ToString() const override { return "RedBlack"; }
    int GetScore(int numPlayers, int spinResult) const override {
        return ScoreParserResultSets::GetScore(numPlayers, spinResult % 2);
    }
};

class ScoreParserBonus : public ScoreParserResultSets {
public:
    static void Describe(Engine::TypeBuilder<ScoreParserBonus>& type);
    std::string ToString() const override { return "Bonus"; }
};

/// The result is a position, counted from 1.
class ScoreParserRanked : public ScoreParserResultSets {
public:
    static void Describe(Engine::TypeBuilder<ScoreParserRanked>& type);
    std::string ToString() const override { return "Rank"; }
    std::vector<PointEntry> GetPointEntries(int numPlayers) const override;
};

class ScoreParserRange : public ScoreParserResultSets {
public:
    static void Describe(Engine::TypeBuilder<ScoreParserRange>& type);
    std::string ToString() const override { return "Range"; }
    std::vector<PointEntry> GetPointEntries(int numPlayers) const override;
};

}
