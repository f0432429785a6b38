#pragma once

namespace VRN2 {

/// Makes the components that world scenes are made of known to templates.
void RegisterWorldTypes();

}
