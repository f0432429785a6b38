/*
 * Reads a world from a folder, describes it, writes its track unless told only to check, and then
 * checks it. All steps add to one list of problems, which is printed at the end and decides the
 * exit code: 0 for none, 1 for some, 2 for a wrong call.
 */
#include "Engine/Device/Options.h"
#include "World.h"
#include <iostream>

namespace {

constexpr const char* Usage =
    "BoardBuilder FOLDER: lays the board's track along the course of a world, such as\n"
    "content/worlds/CL, and writes its road and the way of the vehicles.\n"
    "  --check    only checks them; fails where anything is wrong\n";

}

int main(int count, char** arguments) {
    Engine::Options::Set(count, arguments);
    const bool onlyChecks = Engine::Options::Has("check");
    std::string folder;
    // Starts at 1 to pass over the program's name. Of several folders the last one counts.
    for (int i = 1; i < count; ++i) {
        if (arguments[i][0] != '-') folder = arguments[i];
    }
    if (folder.empty() || Engine::Options::Has("help")) {
        std::cerr << Usage;
        return 2;
    }
    Problems problems;
    if (const auto world = World::Read(folder, problems)) {
        std::cout << world->Describe();
        // A failed write is noted as a problem, and the check still runs.
        if (!onlyChecks && !world->Write(problems)) problems.Add(folder, 0, "could not be written");
        world->Check(problems);
    }
    for (const std::string& problem : problems.Lines())
        std::cerr << problem << '\n';
    return problems.Lines().empty() ? 0 : 1;
}
