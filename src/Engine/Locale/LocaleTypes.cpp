/*
 * Registers the components that show translated terms, in one call.
 */
#include "Engine/Locale/LocaleTypes.h"
#include "Engine/Core/Types.h"
#include "Engine/Locale/TermLabel.h"

namespace Engine {

void RegisterLocaleTypes() {
    Types::Register<TermLabel, TermValues>();
}

}
