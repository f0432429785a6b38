/*
 * Keeps the start arguments as they came and searches them at each question, with no parsing
 * beforehand. Until Set is called there are none, so it has to run before anything that depends on
 * an option.
 */
#include "Engine/Device/Options.h"

namespace Engine::Options {

namespace {

std::vector<std::string> s_Arguments;

/// "name" or "name=value" for "-name…" and "--name…"; empty for anything else.
std::string_view Stripped(std::string_view argument) {
    if (!argument.starts_with('-')) return {};
    return argument.substr(argument.starts_with("--") ? 2 : 1);
}

}

void Set(int count, char** arguments) {
    // Skips the program's name; with a count of 0 there is none to skip and the range stays empty.
    s_Arguments.assign(arguments + (count > 0), arguments + count);
}

void Set(std::vector<std::string> arguments) {
    s_Arguments = std::move(arguments);
}

const std::vector<std::string>& All() {
    return s_Arguments;
}

bool Has(std::string_view name) {
    for (const std::string& argument : s_Arguments) {
        const std::string_view option = Stripped(argument);
        if (!option.empty() && option.substr(0, option.find('=')) == name) return true;
    }
    return false;
}

std::optional<std::string> Find(std::string_view name) {
    for (std::size_t i = 0; i < s_Arguments.size(); i++) {
        const std::string_view option = Stripped(s_Arguments[i]);
        if (!option.starts_with(name)) continue;
        // The character after the name decides: looking for "data", "--data=/tmp" gives "/tmp",
        // while "--database=x" has a "b" there and is passed over.
        if (option.size() > name.size() && option[name.size()] == '=')
            return std::string(option.substr(name.size() + 1));
        if (option.size() == name.size() && i + 1 < s_Arguments.size()) return s_Arguments[i + 1];
    }
    return std::nullopt;
}

}
