/*
 * Gives the kinds of action short text codes, one constant for each, so that action classes and
 * whoever looks for them share a single spelling. An action class takes its constant as TYPE_ID
 * and hands it to its base class on construction. The codes must stay distinct, and changing one
 * cuts the tie to histories that hold the old text. Being inline, the constants can be included in
 * many source files without clashing.
 */
#pragma once

/// The codes by which the kinds of game actions are known in histories and messages.
namespace VRN2::ActionId {

// These are plain character pointers, so == between two of them compares addresses; compare the
// text instead.
inline constexpr const char* ACTION_DETERMINE_ORDER_OF_PLAY = "DOOP";
inline constexpr const char* ACTION_START_TURN = "ST";
inline constexpr const char* ACTION_SET_PLAYER_STATE = "SPS";
inline constexpr const char* ACTION_END_TURN = "ET";
inline constexpr const char* ACTION_END_GAME = "EG";

inline constexpr const char* ACTION_SPIN_TO_MOVE = "SM";
inline constexpr const char* ACTION_MOVE = "MV";
inline constexpr const char* ACTION_FATE_SPIN = "FS";
inline constexpr const char* ACTION_SPIN_RETIREMENT = "SR";
inline constexpr const char* ACTION_SPIN_TO_WIN = "STW";
inline constexpr const char* ACTION_SPIN_RED_BLACK = "SRB";
inline constexpr const char* ACTION_MULTIPLE_PLAYERS_SPIN_START = "MPSS";
inline constexpr const char* ACTION_MULTIPLE_PLAYERS_SPIN_RESULT = "MPSR";

inline constexpr const char* ACTION_DETERMINE_ACTION_CARD_CHOICES = "DAC";
inline constexpr const char* ACTION_PICK_ACTION_CARD = "PAC";
inline constexpr const char* ACTION_DETERMINE_BUCKET_LIST_CARD_CHOICES = "DBLCC";
inline constexpr const char* ACTION_PICK_BUCKET_LIST_CARD = "PBLC";
inline constexpr const char* ACTION_DETERMINE_FORK_CHOICES = "DFC";
inline constexpr const char* ACTION_PICK_FORK_CHOICE = "PFC";
inline constexpr const char* ACTION_DETERMINE_JOB_CHOICES = "DJC";
inline constexpr const char* ACTION_PICK_JOB = "PJ";
inline constexpr const char* ACTION_PICK_JOB_OR_RAISE = "PJOR";
// Codes are not always the initials of the name: this one is PSP, graduating is AG and paying
// taxes is TP.
inline constexpr const char* ACTION_PICK_SPOUSE = "PSP";
inline constexpr const char* ACTION_PICK_FAMILY_MEMBER = "PFM";
inline constexpr const char* ACTION_PICK_OPPONENT = "PO";
inline constexpr const char* ACTION_PICK_RETIREMENT_OPTION = "PRO";
inline constexpr const char* ACTION_GRADUATE = "AG";

inline constexpr const char* ACTION_PICK_HOUSE_ACTION = "PHA";
inline constexpr const char* ACTION_DETERMINE_HOUSE_CHOICES = "DHC";
// PH is also the beginning of PHA and PHS, as PJ is of PJOR, so codes have to be compared whole
// and not by prefix.
inline constexpr const char* ACTION_PICK_HOUSE = "PH";
inline constexpr const char* ACTION_PICK_HOUSE_SELL = "PHS";
inline constexpr const char* ACTION_PICK_SALE_ENVELOPE = "PSE";
inline constexpr const char* ACTION_SELL_HOUSE = "SH";

inline constexpr const char* ACTION_PAY_BANK = "PB";
inline constexpr const char* ACTION_COLLECT_BANK = "CB";
inline constexpr const char* ACTION_PAY_PLAYER = "PP";
inline constexpr const char* ACTION_PAY_TAXES = "TP";
inline constexpr const char* ACTION_TAKE_LOAN = "TL";
inline constexpr const char* ACTION_REPAY_LOAN = "RL";

// Collecting and investing both queue an action with this code to add the actual points.
inline constexpr const char* ACTION_GAIN_ATTRIBUTE = "GA";
inline constexpr const char* ACTION_COLLECT_ATTRIBUTE = "CA";
inline constexpr const char* ACTION_INVEST_ATTRIBUTE = "IA";
inline constexpr const char* ACTION_COLLECT_BONUS_TOKEN = "CBT";
inline constexpr const char* ACTION_PLAYERS_COLLECT_START = "PCS";
inline constexpr const char* ACTION_PLAYERS_COLLECT = "PC";
inline constexpr const char* ACTION_DETERMINE_RETIREMENT_BONUS = "DRB";

inline constexpr const char* ACTION_VIEW_MAP = "VM";
inline constexpr const char* ACTION_MAP_ZOOM = "MZ";
inline constexpr const char* ACTION_MAP_UNZOOM = "MUZ";
inline constexpr const char* ACTION_RETURN_FROM_MAP = "RFM";

}
