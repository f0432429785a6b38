#include "Engine/Core/Random.h"
#include "Engine/Core/Time.h"
#include "Games.h"
#include "LogCapture.h"
#include "TVK/Debugging/M.h"
#include "TemporaryData.h"
#include <gtest/gtest.h>
#include <regex>

using namespace VRN2;

namespace {

/// Gives members of a saved game values that other places in it have for the same member.
class Shuffler {
public:
    explicit Shuffler(const std::string& saved) : m_Saved(saved) {
        const std::regex member("\"([$\\w]+)\":(\\[[^\\[\\]{}]*\\]|\"[^\"]*\"|[\\w.-]+)");
        for (std::sregex_iterator found(saved.begin(), saved.end(), member), end; found != end; ++found) {
            const std::string name = found->str(1);
            m_Places.push_back({found->position(2), found->length(2), name});
            m_Values[name].push_back(found->str(2));
        }
    }

    std::string Change(int count) {
        std::map<std::ptrdiff_t, std::pair<std::ptrdiff_t, std::string>, std::greater<>> changes;
        while (static_cast<int>(changes.size()) < count) {
            const Place& place = Draw(m_Places);
            changes[place.start] = {place.length, Draw(m_Values[place.name])};
        }
        std::string text = m_Saved;
        m_Story.clear();
        for (const auto& [start, change] : changes) {
            const auto at = static_cast<std::size_t>(start), length = static_cast<std::size_t>(change.first);
            m_Story += "\n" + text.substr(std::max<std::size_t>(at, 160) - 160, length + 160) + " became " + change.second;
            text.replace(at, length, change.second);
        }
        return text;
    }

    const std::string& Story() const { return m_Story; }

private:
    struct Place {
        std::ptrdiff_t start, length;
        std::string name;
    };

    template <class T>
    static const T& Draw(const std::vector<T>& from) {
        return from[static_cast<std::size_t>(Engine::Random::Range(0, static_cast<int>(from.size())))];
    }

    std::string m_Saved;
    std::vector<Place> m_Places;
    std::map<std::string, std::vector<std::string>> m_Values;
    std::string m_Story;
};

bool Ends(RunningGame& running) {
    running.Start();
    const float frameTime = Engine::Time::FixedFrameTime();
    Engine::Time::SetFixedFrameTime(3);
    for (int frame = 0; frame < 3000 && !running.GetGame().HasGameFinished(); ++frame) {
        Engine::Time::Advance();
        running.Update();
    }
    Engine::Time::SetFixedFrameTime(frameTime);
    return running.GetGame().HasGameFinished();
}

}

TEST(DamagedGame, IsRefusedOrComesToItsEnd) {
    TemporaryData data;
    LogCapture log;
    TVK::M::Init();
    TVK::M::SetOnlyProblems(true);
    TVK::SaveSystem::Init(std::make_unique<MemorySaves>());
    const char* n = getenv("FUZZ"); const char* s = getenv("SEED");
    int refused = 0, ended = 0, bad = 0;
    for (int seed = s ? atoi(s) : 0; seed < (s ? atoi(s) : 0) + (n ? atoi(n) : 40); ++seed) {
        SCOPED_TRACE(seed);
        Engine::Random::Seed(static_cast<std::uint64_t>(seed));
        GameSetupParams setup = MakeSetup(2 + seed % 3);
        RunningGame running(CreateGame(setup), GetTestWorld());
        const std::size_t cut = static_cast<std::size_t>(Engine::Random::Range(2, 250));
        running.Start();
        Engine::Time::SetFixedFrameTime(3);
        while (!running.GetGame().HasGameFinished() && running.GetGame().GetGameHistory().Actions().size() < cut) {
            Engine::Time::Advance();
            running.Update();
        }
        Shuffler shuffler(SavedGames::GameToJSON(running.GetGame()));
        for (int i = 0; i < 20; ++i) {
            const std::string text = shuffler.Change(1 + i % 3);
            auto game = SavedGames::JSONToGame(text, GetTestWorld());
            if (!game) { ++refused; continue; }
            RunningGame restored(std::move(*game), GetTestWorld());
            if (Ends(restored)) { ++ended; continue; }
            ++bad;
            if (bad > 12) continue;
            const Game& g = restored.GetGame();
            std::string state = "rounds " + std::to_string(g.Rounds()) + " actions " + std::to_string(g.GetGameHistory().Actions().size());
            for (const GamePlayer& p : g.Players()) state += " | " + p.PlayerId() + " " + p.CurrentBoardLocation().ToString() + " " + p.LogicState() + " $" + std::to_string(p.Money()) + " ret " + std::to_string(int(p.RetirementState()));
            ADD_FAILURE() << state << "\n" << shuffler.Story() << "\nlast: " << [&]{ std::string t; auto& a = g.GetGameHistory().Actions(); for (std::size_t k = a.size() > 8 ? a.size()-8 : 0; k < a.size(); ++k) t += a[k]->ToString() + "; "; return t; }();
        }
    }
    printf("refused %d ended %d bad %d\n", refused, ended, bad);
    TVK::SaveSystem::Init(nullptr);
    TVK::M::SetOnlyProblems(false);
}
