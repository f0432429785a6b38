/*
 * Writes a starter JSON file for one component class, which is named on the command line. The
 * types are registered first, since the name is looked up among them; then the target path is
 * built, checked and written. Wrong usage ends with 2, while an unusable class, an existing file
 * or a failed write ends with 1.
 */
#include "Engine/Assets/FirstTemplate.h"
#include "Engine/Core/Text.h"
#include "Engine/Core/Types.h"
#include "Engine/Device/Folders.h"
#include "Engine/Scene/Component.h"
#include "Varnley2/App/Program.h"
#include <iostream>

// Writes a plain first template for a class, for people to refine.

using namespace Engine;

int main(int count, char** arguments) {
    if (count != 2) {
        std::cerr << "NewTemplate CLASS: writes content/templates/CLASS.json, with all fields of the class\n";
        return 2;
    }
    VRN2::RegisterTypes();
    const TypeInfo* const type = Types::Find(arguments[1]);
    if (!type || !type->Is<Component>() || type->IsAbstract()) {
        std::vector<std::string> names;
        for (const TypeInfo* component : Types::DerivedFrom(TypeOf<Component>()))
            names.emplace_back(component->Name());
        const std::string nearest = Text::Nearest(arguments[1], names);
        std::cerr << "There is no component " << arguments[1]
                  << (nearest.empty() ? "" : "; did you mean " + nearest + "?") << '\n';
        return 1;
    }
    // The file takes its name from the type that was found. A file that exists is left alone, so
    // refinements made by hand are not overwritten.
    const auto path = Folders::Content() / "templates" / (std::string(type->Name()) + ".json");
    if (std::filesystem::exists(path)) {
        std::cerr << path.string() << " is there already\n";
        return 1;
    }
    if (!WriteFile(path, FirstTemplate(*type), WriteSafety::Quick)) return 1;
    std::cout << path.string() << '\n';
}
