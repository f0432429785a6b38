#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// What the program was started with: "-name value", "--name=value" or "-name" alone.
namespace Options {

void Set(int count, char** arguments);
/// For tests.
void Set(std::vector<std::string> arguments);

/// As they were given, without the program's name.
const std::vector<std::string>& All();

/// Whether the option was given, with or without a value.
bool Has(std::string_view name);
/// The value of the option; none where it was not given, or stands last without one.
std::optional<std::string> Find(std::string_view name);

}

}
