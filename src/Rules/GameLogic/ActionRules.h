#pragma once
#include "Rules/Data/Action/GameAction.h"
#include <any>

namespace VRN2 {

class Game;

/// A condition for game actions. A kind of action that needs one asks it in CanDo; so far none does.
class IActionRule {
public:
    using Arguments = std::vector<std::any>;

    virtual ~IActionRule() = default;

    virtual bool Check(const GameAction& action, const Game& game, const Arguments& args) const = 0;
    virtual EActionErrorCode GetCode() const = 0; ///< what is wrong where the check fails
};

/// A rule with its arguments.
struct GameRule {
    EActionErrorCode Check(const GameAction& action, const Game& game) const {
        return Rule->Check(action, game, Args) ? EActionErrorCode::None : Rule->GetCode();
    }

    std::shared_ptr<const IActionRule> Rule;
    IActionRule::Arguments Args;
};

/// Holds always: the engine itself lets nobody act once the game has ended.
class GameHasNotEndedRule : public IActionRule {
public:
    bool Check(const GameAction&, const Game&, const Arguments&) const override { return true; }
    EActionErrorCode GetCode() const override { return EActionErrorCode::GameHasNotEndedRule; }
};

class MustBePlayersTurnRule : public IActionRule {
public:
    bool Check(const GameAction& action, const Game& game, const Arguments& args) const override;
    EActionErrorCode GetCode() const override { return EActionErrorCode::MustBePlayersTurnRule; }
};

}
