/*
 * Works out salary, affordable loans and final score from the player's members and from amounts in
 * the data store. Amount looks up each price for the number of players in the game, and
 * EndGamePrices gathers those that the final score needs. CalculateFinalScore and
 * VerboseCalculcateFinalScore each add up the score on their own, so a change to the rules has to
 * be made in both. The overloads with a GameContext only unpack it.
 */
#include "Engine/Core/Text.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/Import/Job.h"
#include "Rules/Data/Import/Scores.h"
#include "Rules/Data/VRNDataStore.h"
#include "Rules/GameLogic/GameContext.h"
#include <algorithm>
#include <cstdlib>
#include <sstream>

// What a player earns, owes and is worth in the end.

namespace VRN2 {

namespace {

int Amount(
    const Game& game, const VRNDataStore& dataStore, std::string_view category, std::string_view variant) {
    // The number of players is part of the lookup, so the same category and variant can cost
    // differently in another game.
    return dataStore.GetReward(category, variant, game.NumPlayers(), 0).money;
}

/// What the end of the game pays for attributes and takes for loans.
struct EndGamePrices {
    // The loan price is made positive because the score subtracts it, whichever sign the data has.
    // The other two keep their sign and are added.
    EndGamePrices(const Game& game, const VRNDataStore& dataStore)
        : attributePoint(Amount(game, dataStore, "AttributeMoney", "EndGame")),
          token(Amount(game, dataStore, "AttributeMoney", "TokenAttribute")),
          loan(std::abs(Amount(game, dataStore, "Loan", "RepayLoanEndGame"))) {}

    int attributePoint;
    int token;
    int loan;
};

int ReportedScore(const Game& game, int score) {
    // A score of -500 is reported as 0 unless the game allows negative scores.
    return game.PROTOTYPE_AllowNegativeScores ? score : std::max(score, 0);
}

}

int GamePlayer::GetSalary(const GameContext& gc) const {
    return GetSalary(gc.GetGameData(), gc.GetDataStore());
}

int GamePlayer::GetSalary(const Game& game, const VRNDataStore& dataStore) const {
    const Job* job = HasJob() ? dataStore.GetThemeableAssetMetadata<Job>(m_JobId) : nullptr;
    // Covers both a player without a job and a job id for which the store has no data.
    if (!job) return 0;
    int salary = job->Salary;
    const auto percentage = static_cast<float>(Amount(game, dataStore, "Job", "Raise"));
    // Each raise builds on the salary so far and drops the fraction. At 50 percent, a salary of
    // 100 grows to 150, 225 and then 337, as half of 225 is cut to 112.
    for (int i = 0; i < m_Raises; ++i)
        salary += static_cast<int>(percentage / 100.0f * static_cast<float>(salary));
    return salary;
}

std::vector<int> GamePlayer::GetNumRepayableLoans(const GameContext& gc) const {
    return GetNumRepayableLoans(gc.GetGameData(), gc.GetDataStore());
}

std::vector<int> GamePlayer::GetNumRepayableLoans(const Game& game, const VRNDataStore& dataStore) const {
    const int price = std::abs(Amount(game, dataStore, "Loan", "RepayLoan"));
    // The check for a price above 0 prevents a division by zero. With 3 loans, 120 money and a
    // price of 50, two are affordable and the result is 1, 2. Negative money gives an empty list.
    const int affordable = price > 0 ? std::min(m_NumLoans, m_Money / price) : 0;
    std::vector<int> result;
    for (int number = 1; number <= affordable; ++number)
        result.push_back(number);
    return result;
}

int GamePlayer::CalculateFinalScore(const GameContext& gc) {
    return CalculateFinalScore(gc.GetGameData(), gc.GetDataStore());
}

int GamePlayer::CalculateFinalScore(const Game& game, const VRNDataStore& dataStore) {
    m_Finished = true;
    const EndGamePrices prices(game, dataStore);
    // With 100 money and two loans at 30 this starts at 40. Attributes of 3, 4 and 5 at 10 each
    // add 120, and one token worth 20 makes 180.
    int score = m_Money - prices.loan * m_NumLoans;
    for (int i = 0; i < NUM_ATTRIBUTES; ++i) {
        score += m_Attributes[static_cast<std::size_t>(i)] * prices.attributePoint;
        // Compares addresses, so the bonus goes only to the very object that the game holds; a
        // copy of the player would miss it.
        if (game.GetPlayerHoldingToken(static_cast<EAttribute>(i)) == this) score += prices.token;
    }
    // The limit comes last, so that attributes and tokens can first make up for a debt.
    return ReportedScore(game, score);
}

std::string GamePlayer::VerboseCalculcateFinalScore(const GameContext& gc) const {
    const Game& game = gc.GetGameData();
    const EndGamePrices prices(game, gc.GetDataStore());
    std::ostringstream text;
    int score = m_Money;
    text << "Money: " << m_Money << "\nConverting attributes to points: \n";
    for (int i = 0; i < NUM_ATTRIBUTES; ++i) {
        const auto attribute = static_cast<EAttribute>(i);
        const std::string name = Engine::EnumName(attribute);
        const int points = m_Attributes[static_cast<std::size_t>(i)];
        text << "Attribute: " << name << ' ' << points << '\n';
        if (game.GetPlayerHoldingToken(attribute) == this) {
            // Uses the attribute's number as the token's, so EBonusToken and EAttribute must keep
            // the same order.
            text << "Bonus token! " << Engine::EnumName(static_cast<EBonusToken>(i))
                 << "\nAdding attribute bonus token money\n";
            // Added before the attribute's worth, so the running sum printed below already
            // contains the bonus.
            score += prices.token;
        }
        const int worth = points * prices.attributePoint;
        text << points << ' ' << name << " * " << prices.attributePoint << " = " << worth << '\n';
        text << score << " + " << worth << " = " << score + worth << '\n';
        score += worth;
    }
    const int debt = m_NumLoans * prices.loan;
    text << m_NumLoans << " Loans * " << prices.loan << " = " << debt << '\n';
    text << score << " - " << debt << " = " << score - debt << '\n';
    text << "FINAL SCORE: " << ReportedScore(game, score - debt);
    return text.str();
}

std::string GamePlayer::GetDebugInfo(const GameContext& gc) {
    std::ostringstream text;
    text << m_PlayerId << "\nCurrent tile: " << m_CurrentBoardLocation.ToString() << "\nTurns: " << m_Turns
         << "\nMoney: " << m_Money;
    text << "\nAttributes: " << AttributesString() << "\nZovu Points: " << ZovuPoints()
         << "\nLoans: " << m_NumLoans << "\nCareer: ";
    const Job* job = HasJob() ? gc.GetDataStore().GetThemeableAssetMetadata<Job>(m_JobId) : nullptr;
    if (job) {
        // This is the job's own salary without raises; GetSalary gives what the player earns.
        text << m_JobId << "\nSalary: " << job->Salary << "\nTaxes: " << job->Taxes
             << "\nLucky Number Bonus: " << job->LuckyNumberBonus;
        text << "\nEducation Level: " << Engine::EnumName(educationLevel)
             << "\nLUCKY NUMBER: " << m_LuckyNumber;
    } else if (IsRetired()) {
        text << "Retired: " << Engine::EnumName(m_RetirementState);
    } else {
        text << "Unemployed deadbeat";
    }
    text << "\nFamily: \nMarried: " << (m_Married ? "Yes" : "No")
         << "\nOwned houses: " << Engine::Text::Join(m_HouseIds, ", ");
    // The state is tested first because computing the score marks the player as finished, which
    // must not happen while the game is running.
    if (IsRetired() && gc.GetGameData().HasGameFinished())
        text << "\nFINAL SCORE: " << CalculateFinalScore(gc);
    return text.str();
}

}
