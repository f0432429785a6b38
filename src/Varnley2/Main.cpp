#include "Engine/Core/Log.h"

int main() { Engine::LogInfo("Varnley 2"); }
