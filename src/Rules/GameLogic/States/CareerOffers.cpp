/*
 * Builds the choices for a player's career and family: jobs, a raise or a new job, a spouse, and a
 * baby or a pet. Jobs come from the draw recorded in the history, the rest from fixed lists of
 * options. Every option becomes a finished action with its place; the weights matter when a
 * computer player draws.
 */
#include "Rules/Data/Action/ForkActions.h"
#include "Rules/Data/Action/LifeActions.h"
#include "Rules/Data/Action/TurnActions.h"
#include "Rules/Data/Game.h"
#include "Rules/Data/VRNDataStore.h"
#include "Rules/GameLogic/GameContext.h"
#include "Rules/GameLogic/States/Offers.h"
#include "TVK/Debugging/M.h"
#include <algorithm>
#include <limits>

namespace VRN2 {

Offer OfferJobs(const Chooser& chooser) {
    const GamePlayer& player = chooser.player;
    const auto* drawn = chooser.gc.GetGameData().GetGameHistory().FindLast<ActionDetermineJobChoices>(
        ActionStartTurn::TYPE_ID);
    if (!drawn) {
        TVK::M::LogError("HPickJobState", "couldn't find ActionDetermineJobChoices action");
        return {};
    }
    // Gaps in the draw are skipped. All jobs that share the lowest taxes get the higher weight
    // below, not just the first.
    int lowestTaxes = std::numeric_limits<int>::max();
    for (const Job* job : drawn->Jobs()) {
        if (job) lowestTaxes = std::min(lowestTaxes, job->Taxes);
    }
    const bool mindsTaxes = player.CurrentBoardLocation().section >= ESection::Adult;
    Offer offer;
    for (int i = 0; const Job* job : drawn->Jobs()) {
        // The place is the position in the draw, gaps included, so it still fits what was drawn.
        const int place = i++;
        if (!job) continue;
        const float weight = mindsTaxes && job->Taxes == lowestTaxes ? 1.3f : 1;
        offer.choices.push_back(
            {std::make_shared<ActionPickJob>(player.PlayerId(), job->UniqueId, place), place, weight});
    }
    return offer;
}

Offer OfferJobOrRaise(const Chooser& chooser) {
    const GamePlayer& player = chooser.player;
    // Stays at the maximum if no job fits the education level, so an ordinary salary then doesn't
    // count as top dollar.
    int bestSalary = std::numeric_limits<int>::max();
    const auto jobs = chooser.gc.GetDataStore().GetJobsForEducationLevel(player.EducationLevel());
    if (!jobs.empty()) bestSalary = (*std::ranges::max_element(jobs, {}, &Job::Salary))->Salary;
    // With a best salary of 100, a player earning 100 weighs the raise at 1.2 against 1 for a new
    // job; at 90 both weigh 1.
    const bool isEarningTopDollar = player.GetSalary(chooser.gc) >= bestSalary;

    const auto option = [&](EJobUpgrade upgrade, float weight) -> Choice {
        const int place = static_cast<int>(upgrade);
        return {std::make_shared<ActionPickJobOrRaise>(player.PlayerId(), place, upgrade), place, weight};
    };
    return {
        {option(EJobUpgrade::Raise, isEarningTopDollar ? 1.2f : 1), option(EJobUpgrade::NewJob, 1)}, nullptr};
}

Offer OfferSpouses(const Chooser& chooser) {
    const auto* peg = chooser.gc.GetDataStore().GetThemeableAssetMetadata<Peg>(chooser.player.PegId());
    Offer offer;
    for (const EGender gender : {EGender::Blue, EGender::Pink, EGender::Purple}) {
        // A spouse of the peg's own gender weighs half as much as each other: 0.2 out of 1.0 in
        // total. Without a known peg all three weigh the same.
        const float weight = peg && peg->Gender == gender ? 0.2f : 0.4f;
        offer.choices.push_back({std::make_shared<ActionPickSpouse>(chooser.player.PlayerId(), gender),
            static_cast<int>(gender), weight});
    }
    return offer;
}

Offer OfferFamilyMembers(const Chooser& chooser) {
    Offer offer;
    for (const EFamilyMember member : {EFamilyMember::Baby, EFamilyMember::Pet}) {
        offer.choices.push_back({std::make_shared<ActionPickFamilyMember>(chooser.player.PlayerId(), member),
            static_cast<int>(member)});
    }
    return offer;
}

}
