/*
 * Describes the fields of the spinner label types to the engine's type builder, and finds the
 * labels of a special spin by its name.
 */
#include "Rules/Data/Import/SpinnerExtensions.h"
#include <algorithm>

namespace VRN2 {

void SpinnerExtensionValue::Describe(Engine::TypeBuilder<SpinnerExtensionValue>& type) {
    type.Namespace("VRN2.Data.Import");
    type.WrittenField("m_Colour", &SpinnerExtensionValue::m_Colour)
        .WrittenField("m_Label", &SpinnerExtensionValue::m_Label);
}

void SpinnerExtension::Describe(Engine::TypeBuilder<SpinnerExtension>& type) {
    type.Namespace("VRN2.Data.Import").WrittenField("m_SpinnerName", &SpinnerExtension::m_SpinnerName);
    type.WrittenField("m_SpinnerExtensionValues", &SpinnerExtension::m_SpinnerExtensionValues);
}

void SpinnerExtensions::Describe(Engine::TypeBuilder<SpinnerExtensions>& type) {
    type.Namespace("VRN2.Data.Import").Base<ImportableDataAsset>();
    type.WrittenField("SpinnerExtensionsData", &SpinnerExtensions::SpinnerExtensionsData);
}

// Compares names exactly, upper and lower case included, and takes the first match if a name
// occurs twice; null where none matches. The pointer leads into SpinnerExtensionsData, so it holds
// only until that vector is changed or destroyed.
const SpinnerExtension* SpinnerExtensions::GetSpinnerExtension(std::string_view name) const {
    const auto named = [&](const SpinnerExtension& extension) { return extension.ToString() == name; };
    const auto found = std::find_if(SpinnerExtensionsData.begin(), SpinnerExtensionsData.end(), named);
    return found != SpinnerExtensionsData.end() ? &*found : nullptr;
}

}
