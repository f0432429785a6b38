/*
 * A complete set of game content is made in memory, so that rules tests need no content on disk.
 * Make builds a temporary whose constructor adds the board, spinners, rewards, cards and tables,
 * and then loads it into a store that lives on alone. The numbers follow simple formulas, so a
 * test can work out what a record holds from its index. Names tie the parts together: tile types,
 * reward variants, spinner labels and card names are plain texts that have to agree with each
 * other.
 */
#pragma once
#include "Rules/Data/Import/Accomplishment.h"
#include "Rules/Data/Import/Cards.h"
#include "Rules/Data/Import/House.h"
#include "Rules/Data/Import/SpinnerExtensions.h"
#include "Rules/TestContent.h"

namespace VRN2 {

/// A small world with a whole board and a few records of each kind: enough to play games to their end.
class TestWorld : TestContent {
public:
    // The temporary is gone when this returns; the store keeps the assets through the list that
    // Load copied.
    static std::unique_ptr<VRNDataStore> Make() { return TestWorld().Load(); }

private:
    TestWorld() {
        auto board = std::make_shared<BoardAsset>();
        board->board = MakeBoard();
        Add(board).Add(MakeSpinnerExtensions());
        AddRewards();
        AddCards();

        // One choice for each section, also for those that don't follow a fork, so a lookup by
        // section finds a record.
        for (int i = 0; i < static_cast<int>(ESection::NUM); ++i) {
            Add<ForkChoice>("fork_" + Engine::EnumName(static_cast<ESection>(i))).Section =
                static_cast<ESection>(i);
        }
        // Four jobs for each of three education levels, as i / 4 gives 0, 1 and 2. Job 5 has level
        // 1, salary 100 and taxes 25.
        for (int i = 0; i < 12; ++i) {
            Job& job = Add<Job>("job_" + std::to_string(i) + "_test");
            job.WorldCode = "CL";
            job.JobName = "Job " + std::to_string(i);
            job.EducationLevel = static_cast<EEducationLevel>(i / 4);
            job.Salary = 50 + 10 * i;
            job.Taxes = 20 + i;
            job.LuckyNumberBonus = 20;
        }
        // The sale price starts 50 below the purchase price and rises by 30 a step, so the first
        // two steps lose money and the other four gain. House 3 costs 130 and sells for 80, 110,
        // 140, 170, 200 or 230.
        for (int i = 0; i < 12; ++i) {
            House& house = Add<House>("house_" + std::to_string(i));
            house.Price = 100 + 10 * i;
            for (int j = 0; j < 6; ++j)
                house.SalePrices[static_cast<std::size_t>(j)] = 50 + 10 * i + 30 * j;
            house.HouseNames.fill("House " + std::to_string(i));
        }
        Add<Peg>("peg_baby").Type = Peg::EType::Baby;
        Add<Peg>("peg_pet").Type = Peg::EType::Pet;
        for (int i = 0; i < static_cast<int>(EAccomplishmentType::Count); ++i) {
            Accomplishment& accomplishment = Add<Accomplishment>("accomplishment_" + std::to_string(i));
            accomplishment.AccomplishmentType = static_cast<EAccomplishmentType>(i);
            // Six rising thresholds, the same for each type.
            accomplishment.Levels = {2, 5, 10, 20, 50, 100};
        }
    }

    // One row of the track in MakeBoard, from which a section is made.
    struct Stretch {
        /// Without the one that it shares with the stretch before or after it.
        std::vector<const char*> tiles;
        // Two entries make a fork, one leads on, and none ends the board.
        std::vector<ESection> next;
    };

    // Builds the board in two passes. The first numbers the tiles and lets branches begin on the
    // tile of their fork; the second closes each stretch that has a single successor with the
    // first tile of that successor. Neighbouring sections thus share one tile index instead of
    // having two tiles in the same place.
    static Board MakeBoard() {
        using enum ESection;
        // The values in next serve as indices into the sections, so the rows must stand in the
        // order of ESection. A row put in between shifts the ones after it and sends players to
        // the wrong stretch.
        const Stretch track[] = {
            {{"START", "ACTION", "PAYDAY", "JOB", "HOUSE"}, {Teenage}},
            {{"START", "ACTION", "HOUSE", "STOP", "PAYDAY"}, {Teenage}},
            {{"TAXES", "ACTION", "PAYDAY", "FAMILY", "FORK"}, {StaySingle, Marriage}},
            {{"ACTION", "BONUS_MONEY", "PAYDAY"}, {YoungAdult}},
            {{"ACTION", "STOP", "HOUSE"}, {YoungAdult}},
            {{"JOB", "ACTION", "PAYDAY", "HOUSE", "FORK"}, {Investment, Family}},
            {{"FATE_SPIN", "TAXES"}, {Adult}},
            {{"FAMILY", "ACTION"}, {Adult}},
            {{"ACTION", "PAYDAY", "TAXES", "FORK"}, {ContinueZovu, OnlineCourse}},
            {{"ACTION", "FATE_SPIN"}, {Midlife}},
            {{"ACTION", "PAYDAY"}, {Midlife}},
            {{"JOB", "ACTION", "HOUSE", "FORK"}, {Safe, Risky}},
            {{"ACTION", "PAYDAY"}, {Old}},
            {{"FATE_SPIN", "ACTION"}, {Old}},
            {{"PAYDAY", "ACTION", "BONUS_MONEY", "TAXES", "HOUSE", "END"}, {}},
        };
        Board board;
        for (std::size_t i = 0; i < std::size(track); ++i) {
            Section section;
            // Looks for a fork that leads here. Only sections already built are searched, so a
            // fork has to stand before its branches. The third row has tiles 10 to 14 and ends in
            // FORK, so both of its branches start with tile 14; the first of them becomes 14, 15,
            // 16, 17.
            for (const Section& before : board.sections) {
                const auto& next = before.connected;
                const bool isBranch =
                    next.size() > 1 && std::find(next.begin(), next.end(), static_cast<int>(i)) != next.end();
                if (isBranch) section.tiles.push_back(before.tiles.back());
            }
            for (const char* type : track[i].tiles) {
                // Tiles are numbered through the whole board, not within their section. The number
                // also goes into the tile's first pair, which keeps those pairs distinct.
                const int index = static_cast<int>(board.tiles.size());
                board.tiles.push_back({{index, 0}, type});
                section.tiles.push_back(index);
            }
            for (const ESection next : track[i].next)
                section.connected.push_back(static_cast<int>(next));
            board.sections.push_back(section);
        }
        // This needs a pass of its own, because the next section doesn't exist yet while the first
        // pass builds this one. The first two rows both lead to the third, so both get its tile 10
        // at their end. Forks are left out, since their branches already took over the fork's
        // tile, and so is the last section, which has no successor.
        for (Section& section : board.sections) {
            if (section.connected.size() == 1) {
                section.tiles.push_back(
                    board.sections[static_cast<std::size_t>(section.connected[0])].tiles[0]);
            }
        }
        return board;
    }

    // Makes a parser with one set of results for each pair of result and money. The pair {1, 400}
    // pays 400 for the result 1. The type of Parser decides how a result comes about, such as a
    // rank or a colour.
    template <class Parser>
    static std::shared_ptr<ScoreParser> ByResult(std::initializer_list<std::pair<int, int>> amounts) {
        auto parser = std::make_shared<Parser>();
        for (const auto& [result, money] : amounts) {
            parser->RegisterScoreResultsSet({result})->SetScoreSet({{{0, money}}});
        }
        return parser;
    }

    // The texts are the keys of a reward, category first and then variant. The numbers in braces
    // are attribute points in the order Happiness, Knowledge, Wealth, as the three Collect rewards
    // show. Negative money is a cost.
    void AddRewards() {
        Reward("FORK", "Start", 10).Reward("FORK", "College", -100).Reward("FORK", "OnlineCourse", -150);
        // The first of the ranked pays best: 400, then 300, 200 and 100.
        Reward("FORK", "End", ByResult<ScoreParserRanked>({{1, 400}, {2, 300}, {3, 200}, {4, 100}}));
        Reward("STOP", "Graduate", 0, {0, 2, 0});
        // The money depends on the result, 50 for 1 and 100 for 0, but the point of Happiness
        // comes with either.
        Reward("STOP", "Marriage", ByResult<ScoreParserRedBlack>({{1, 50}, {0, 100}}), {1, 0, 0});
        Reward("TILE", "BONUS_MONEY", 40)
            .Reward("TILE", "JOB", 0, {0, 1, 0})
            .Reward("TILE", "FAMILY", 0, {1, 0, 0});
        Reward("House", "CollectWealth", 0, {0, 0, 1});
        // For each attribute, Collect gives one point for free and Invest gives two for 60.
        Reward("ActionCard", "CollectHappiness", 0, {1, 0, 0})
            .Reward("ActionCard", "InvestHappiness", -60, {2, 0, 0});
        Reward("ActionCard", "CollectKnowledge", 0, {0, 1, 0})
            .Reward("ActionCard", "InvestKnowledge", -60, {0, 2, 0});
        Reward("ActionCard", "CollectWealth", 0, {0, 0, 1})
            .Reward("ActionCard", "InvestWealth", -60, {0, 0, 2});
        Reward("ActionCard", "AllPlayersSpin",
            ByResult<ScoreParserRanked>({{1, 100}, {2, 50}, {3, 20}, {4, 0}}));
        Reward("ActionCard", "PickOpponent", 50);
        Reward("ActionCard", "RedBlack", ByResult<ScoreParserRedBlack>({{1, 20}, {0, 80}}));
        Reward("ActionCard", "CollegeSecondChance", -100, {0, 1, 0})
            .Reward("ActionCard", "MasterSecondChance", -150, {0, 1, 0});
        Reward("END", "PensionSpin", 30).Reward("BucketListCard", "CollectChosenAttribute", 0, {2, 0, 0});
        // A loan brings 50 and costs 60 to repay, during the game or at its end, so each one loses
        // 10.
        Reward("Loan", "TakeLoan", 50)
            .Reward("Loan", "RepayLoan", -60)
            .Reward("Loan", "RepayLoanEndGame", -60);
        Reward("Job", "Raise", 20)
            .Reward("AttributeMoney", "EndGame", 10)
            .Reward("AttributeMoney", "TokenAttribute", 50);
    }

    // Gives each spinner ten values by going round its labels until they are used up, so the list
    // of labels must not be empty. FateSpin's six labels make the first four appear twice and the
    // last two once. With three labels, the third falls on 2, 5 and 8: EndTurn has three of ten
    // values, the label before it seven.
    static std::shared_ptr<SpinnerExtensions> MakeSpinnerExtensions() {
        const auto extension = [](const char* name, std::initializer_list<const char*> labels) {
            std::vector<SpinnerExtensionValue> values;
            for (int i = 0; i < 10; ++i)
                values.emplace_back(Engine::Color(), labels.begin()[i % static_cast<int>(labels.size())]);
            return SpinnerExtension(name, std::move(values));
        };
        auto extensions = std::make_shared<SpinnerExtensions>();
        extensions->SpinnerExtensionsData = {
            extension("FateSpin", {"ACTION", "JOB", "HOUSE", "FAMILY", "BONUS_MONEY", "TAXES"}),
            extension("PensionSpin", {"Collect", "Collect", "EndTurn"}),
            extension("BucketListSpin", {"BucketListCard", "BucketListCard", "EndTurn"}),
        };
        return extensions;
    }

    // Makes one card for each action card type and puts it in each section. The weights and the
    // locations are collected in the same loop, so no section lacks an entry for a type that the
    // other table has.
    void AddCards() {
        auto weights = std::make_shared<CardWeights>();
        auto locations = std::make_shared<ActionCardLocations>();
        CardWeights::Values sectionWeights;
        ActionCardLocations::Values sectionCards;
        for (int i = 0; i < static_cast<int>(EActionCardType::NumTypes); ++i) {
            const auto type = static_cast<EActionCardType>(i);
            const std::string name = Engine::EnumName(type);
            ActionCard& card = Add<ActionCard>("card_" + name);
            card.ID = name;
            card.ActionCardType = type;
            card.Weight = 1;
            for (const EAttribute attribute :
                {EAttribute::Happiness, EAttribute::Knowledge, EAttribute::Wealth}) {
                // The attribute is read off the end of the type's name: InvestWealth gets Wealth.
                // Cards whose name ends otherwise keep the default attribute.
                if (name.ends_with(Engine::EnumName(attribute))) card.Attribute = attribute;
            }
            for (int section = 0; section < static_cast<int>(ESection::NUM); ++section) {
                // The weights go 1, 2, 3 and round again by type, the same in each section, so
                // that the draw isn't even between types.
                sectionWeights[static_cast<ESection>(section)][type] = 1.0f + static_cast<float>(i % 3);
                // The entry has to be the text that the card got as its ID above.
                sectionCards[static_cast<ESection>(section)][type] = name;
            }
        }
        // The values must be set before Serialize, or the stored form would lack them.
        weights->SetValuesDict(sectionWeights);
        weights->Serialize();
        locations->SetValuesDict(sectionCards);
        locations->Serialize();
        Add(weights).Add(locations);
        // Goes round the attributes, so that the cards are spread over them.
        for (int i = 0; i < 6; ++i) {
            Add<BucketListCard>("bucket_" + std::to_string(i)).Attribute =
                static_cast<EAttribute>(i % NUM_ATTRIBUTES);
        }
    }
};

}
