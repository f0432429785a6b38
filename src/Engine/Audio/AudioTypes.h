#pragma once

namespace Engine {

/// Makes the components and assets of this folder known, so that templates, bundles and commands find them.
void RegisterAudioTypes();

}
