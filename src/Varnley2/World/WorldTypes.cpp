/*
 * Registers VehiclePath and Scenery with the engine's types in one call.
 */
#include "Varnley2/World/WorldTypes.h"
#include "Engine/Core/Types.h"
#include "Varnley2/Path/VehiclePath.h"
#include "Varnley2/World/Scenery.h"

void VRN2::RegisterWorldTypes() {
    Engine::Types::Register<VehiclePath, Scenery>();
}
