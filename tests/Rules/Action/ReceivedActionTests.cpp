/*
 * Passes actions as JSON text through TestGame::Receive, the way a game takes them from another
 * device, and checks the answer. Receive parses the text, has FindFault compare the action with
 * the running game, and applies it only if neither step objects; an empty answer means it was
 * applied. Because a refused action must leave nothing behind, all the bad cases share one game,
 * whose snapshot has to be the same before and after.
 */
#include "Engine/Core/Text.h"
#include "Rules/Data/Action/ForkActions.h"
#include "Rules/Data/Action/SpinOffActions.h"
#include "TestGame.h"
#include <gmock/gmock.h>

using namespace VRN2;

namespace {

// Wraps raw JSON members in the fields these actions have in common: class name, code, player p0
// and action id 5. Action("ActionEndTurn", "EG", "") ends in "tid":"EG","pid":"p0","aid":5 with no
// trailing comma, while non-empty members are appended after a comma, unescaped, so they must
// already be valid JSON.
std::string Action(const std::string& name, const std::string& code, const std::string& members) {
    return "{\"$type\":\"VRN2.Data.Action." + name + ", Varnley2\",\"tid\":\"" + code +
        "\",\"pid\":\"p0\",\"aid\":5" + (members.empty() ? "" : "," + members) + "}";
}

}

TEST(ReceivedActions, AreRefusedWhereTheyDontFit) {
    // Used both on its own and inside m_Consequences of an end of turn: the check has to descend
    // into the follow-on actions too, even when the outer action is in order.
    const std::string setState = Action("ActionSetPlayerState", "SPS", "\"m_State\":99");
    const struct {
        std::string json;
        // Only a part of the expected message, matched with HasSubstr.
        const char* fault;
    } cases[] = {
        {"{\"$type\":\"VRN2.Data.Import.Job, Varnley2\"}", "no class that can stand here"},
        {"{\"$type\":\"VRN2.Data.Action.ActionSpin, Varnley2\"}", "no class that can stand here"},
        {"{\"$type\":\"VRN2.Data.Action.ActionEndTurn, Varnley2\",\"tid\":\"ET\",\"pid\":\"p9\"}",
            "\"p9\" is unknown"},
        {"{\"$type\":\"VRN2.Data.Action.ActionEndTurn, Varnley2\",\"tid\":\"ET\"}", "it has no player"},
        {Action("ActionEndTurn", "EG", ""), "its code is \"EG\""},
        {Action("ActionEndTurn", "NA", ""), "its code is \"NA\""},
        {setState, "99 is no"},
        {Action("ActionEndTurn", "ET", "\"m_Consequences\":[" + setState + "]"), "99 is no"},
        {Action("ActionEndTurn", "ET", "\"m_Consequences\":[null]"), "an action is missing"},
        {Action("ActionSpinToMove", "SM", "\"m_SpinResult\":11"), "11 is not possible"},
        {Action("ActionMove", "MV", "\"m_NumAttempt\":2000000"), "2000000 is not possible"},
        {Action("ActionCollectBank", "CB", "\"m_Amount\":-5"), "-5 is not possible"},
        {Action("ActionPayBank", "PB", "\"m_Amount\":20000"), "20000 is not possible"},
        {Action("ActionPayPlayer", "PP", "\"m_Amount\":5"), "m_ReceivingPlayerId"},
        {Action("ActionCollectAttribute", "CA", "\"m_Attribute\":3"), "3 is no"},
        {Action("ActionGainAttribute", "GA", "\"m_AttributePoints\":[0,-1,0]"), "-1 is not possible"},
        {Action("ActionRepayLoans", "RL", "\"m_NumLoans\":1"), "1 is not possible"},
        {Action("ActionPickHouse", "PH", "\"m_ChoiceId\":\"castle\""), "\"castle\" is unknown"},
        {Action("ActionPickHouseSaleEnvelope", "PSE", "\"m_HouseId\":\"house_1\""), "0 elements"},
        {Action("ActionPickActionCard", "PAC", "\"m_ChoiceId\":\"card_RedBlack\",\"m_ChoiceIdx\":2"),
            "2 is not possible"},
        {Action("ActionPickJob", "PJ", "\"m_ChoiceId\":\"job_1_test\""), "it answers no \"DJC\""},
        {Action("ActionSpinRedBlack", "SRB", "\"m_SpinResult\":1"), "it answers no \"STW\""},
        {Action("ActionMultiplePlayersSpinResult", "MPSR", "\"m_SpinResult\":1,\"sid\":-1"), "sid"},
        {Action("ActionPickFamilyMember", "PFM", "\"m_Peg\":{\"UniqueId\":\"peg_dragon\"}"),
            "no such record"},
        {Action("ActionPickRetirementOption", "PRO", "\"m_Choice\":-1"), "-1 is no"},
        {Action("ActionDetermineOrderOfPlay", "NA", "\"m_OrderOfPlay\":[0,0]"),
            "does not name each player once"},
        {Action("ActionDetermineOrderOfPlay", "NA", "\"m_OrderOfPlay\":[0,1,2]"),
            "does not name each player once"},
    };
    // Two players, p0 and p1. That makes "p9" unknown, [0,0] a repeated seat and [0,1,2] one seat
    // too many.
    TestGame test(2);
    const std::string before = test.Snapshot();
    for (const auto& [json, fault] : cases)
        EXPECT_THAT(test.Receive(json), testing::HasSubstr(fault)) << json;
    // Compared once after all cases, so a difference says that some refused action changed the
    // game, not which one.
    EXPECT_EQ(test.Snapshot(), before);
}

TEST(ReceivedActions, AJobThatTheContentHasNoLongerStillFits) {
    TestGame test(2);
    // The offer has to come first: in the table above the same kind of pick is refused in a game
    // where no job choices were determined.
    test.Do<ActionDetermineJobChoices>("p0", ActionDetermineJobChoices::EReason::BoardSpace);
    EXPECT_EQ(test.Receive(Action("ActionPickJob", "PJ", "\"m_ChoiceId\":\"job_3_lamplighter\"")), "");
    EXPECT_EQ(test.Player(0).JobId(), "job_3_lamplighter");
}
