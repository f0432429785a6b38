/*
 * Hands the rules' classes to the engine's type registry in groups, roughly one for each subject.
 * The actions and the data tables follow through their own registration functions, so this one
 * call covers all three. A new record class that has to be found by name needs a place in one of
 * these lists.
 */
#include "Rules/Data/RegisterTypes.h"
#include "Rules/Data/Action/RegisterActionTypes.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/Import/Accomplishment.h"
#include "Rules/Data/Import/Audio.h"
#include "Rules/Data/Import/BoardRecords.h"
#include "Rules/Data/Import/Cards.h"
#include "Rules/Data/Import/Customization.h"
#include "Rules/Data/Import/House.h"
#include "Rules/Data/Import/InputIndicatorMapping.h"
#include "Rules/Data/Import/Job.h"
#include "Rules/Data/Import/Presence.h"
#include "Rules/Data/Import/Scores.h"
#include "Rules/Data/Import/SpinnerExtensions.h"
#include "Rules/Data/Import/World.h"
#include "TVK/DataStore/DataAssets.h"

namespace VRN2 {

void RegisterRulesTypes() {
    using Engine::Types::Register;
    // SimulationStats is nested in GamePlayer but listed in its own right, beside the class that
    // holds it.
    Register<Game, GamePlayer, GamePlayer::SimulationStats>();
    Register<World, TileData, Stop, Fork, ForkChoice, BoardAsset>();
    Register<ActionCard, BucketListCard, Job, House>();
    Register<CardWeights, SectionWeights, ActionCardLocations, SectionActionCards>();
    Register<Avatar, Outfit, Peg, Vehicle, Colour, PlayerName>();
    Register<Accomplishment, Audio, Status, StatusParameter, StatusCollection, Achievement,
        AchievementStat>();
    Register<SpinnerExtensions, InputIndicatorMapping>();
    Register<Scores, ScoreMetadata, ScoreParserCollect, ScoreParserRedBlack, ScoreParserBonus,
        ScoreParserRanked, ScoreParserRange>();
    RegisterActionTypes();
    TVK::DataAssets::Register(); // the tables that hold the records
}

}
