#pragma once
#include "Rules/Data/VRNDataStore.h"

namespace VRN2 {

/// A small world with a whole board and a few records of each kind: enough to play games to their end.
std::unique_ptr<VRNDataStore> MakeTestWorld();

}
