#pragma once

namespace VRN2 {

/// Makes the classes of the rules known by name: the state of a game, the content records and the actions.
/// Saved games, messages and content files can name only registered classes. May be called again.
void RegisterRulesTypes();

}
