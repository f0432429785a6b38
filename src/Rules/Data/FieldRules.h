#pragma once
#include "Engine/Core/Types.h"
#include "Rules/Data/Import/MetadataType.h"
#include <cstdint>
#include <string>

namespace VRN2 {

class Game;
class GameAction;
class VRNDataStore;

// What an action from another device may hold. The rules of a field stand beside it in the description of the
// action's class:
//
//     type.WrittenField("m_HouseId", &ActionSellHouse::m_HouseId, RecordId(EMetadataType::House));
//
// A rule holds for each element of a list. Of enumerations only values with a name are taken; a rule for
// numbers can narrow them further.

/// What is wrong with an action that another device sent, or with one of its follow-on actions; empty where
/// all is well. Whoever receives an action asks before anything else.
std::string FindFault(const GameAction& action, const Game& game, const VRNDataStore& dataStore);

struct TextRule : Engine::Mark {
    virtual bool Accepts(const std::string& text, const Game& game, const VRNDataStore& dataStore) const = 0;
};

struct NumberRule : Engine::Mark {
    virtual bool Accepts(std::int32_t number, const Game& game, const VRNDataStore& dataStore) const = 0;
};

enum class ENone { Refused, Allowed };

/// One of the game's players.
struct PlayerId final : TextRule {
    explicit PlayerId(ENone none = ENone::Refused) : none(none) {}
    bool Accepts(const std::string& text, const Game& game, const VRNDataStore& dataStore) const override;
    ENone none;
};

/// A record of a content table.
struct RecordId final : TextRule {
    explicit RecordId(EMetadataType type, ENone none = ENone::Refused) : type(type), none(none) {}
    bool Accepts(const std::string& text, const Game& game, const VRNDataStore& dataStore) const override;
    EMetadataType type;
    ENone none;
};

/// Both ends included.
struct Between final : NumberRule {
    Between(std::int32_t lowest, std::int32_t highest) : lowest(lowest), highest(highest) {}
    bool Accepts(std::int32_t number, const Game&, const VRNDataStore&) const override {
        return number >= lowest && number <= highest;
    }
    std::int32_t lowest, highest;
};

/// Money, in thousands; more than any game comes to is refused before sums overflow.
inline Between Amount(std::int32_t lowest = 0) {
    return {lowest, 1'000'000};
}
/// What a player can be made to pay, at most: who runs out of money takes one loan after the other.
inline Between Payment() {
    return {0, 10'000};
}
inline Between SpinNumber() {
    return {1, 10};
}
inline Between ChoiceOfTwo() {
    return {0, 1};
}
inline Between Points() {
    return {0, 1000};
}

/// The id of an action of this type that the history holds.
struct KnownAction final : NumberRule {
    explicit KnownAction(std::string typeId) : typeId(std::move(typeId)) {}
    bool Accepts(std::int32_t number, const Game& game, const VRNDataStore&) const override;
    std::string typeId;
};

/// A record that travels whole; the content has it too.
struct RecordRule : Engine::Mark {
    virtual bool Accepts(const void* record, const VRNDataStore& dataStore) const = 0;
};

/// How many elements a list may have.
struct Length final : Engine::Mark {
    Length(std::size_t least, std::size_t most) : least(least), most(most) {}
    std::size_t least, most;
};

/// A list that names each player of the game once, as index or as id.
struct EachPlayerOnce final : Engine::Mark {};

/// On the class: the type code that its actions carry.
struct TypeCode final : Engine::Mark {
    explicit TypeCode(std::string typeId) : typeId(std::move(typeId)) {}
    std::string typeId;
};

/// On the class: the first action of a game is of it, and carries neither its code nor, on one device, a
/// player.
struct StartsGame final : Engine::Mark {};

/// On the class: its actions answer an earlier one of this type.
struct Answers final : Engine::Mark {
    explicit Answers(std::string typeId) : typeId(std::move(typeId)) {}
    std::string typeId;
};

}
