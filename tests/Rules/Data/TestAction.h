#pragma once
#include "Rules/Data/Action/GameAction.h"

namespace VRN2 {

/// An action that does nothing, with any code, id and follow-on actions.
class TestAction : public GameAction {
public:
    TestAction() = default;
    TestAction(std::string tid, std::string pid, int id) : GameAction(std::move(tid), std::move(pid)) {
        aid = id;
    }

    static void Describe(Engine::TypeBuilder<TestAction>& type) {
        type.Base<GameAction>().WrittenField("m_Value", &TestAction::m_Value);
    }

    TestAction& Follow(std::shared_ptr<GameAction> action) {
        m_Consequences.push_back(std::move(action));
        return *this;
    }

    std::int32_t m_Value = 0;
};

}
