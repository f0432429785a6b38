#pragma once

namespace Engine {

/// Makes the components of this folder known to templates. At the start of the program, once.
void RegisterLocaleTypes();

}
