#pragma once
#include <string>

namespace Engine {

class TypeInfo;

/// A plain first template for a component class, made of its declared fields with their defaults. For each
/// object or component that a field refers to there is a child. People refine it from there.
std::string FirstTemplate(const TypeInfo& type);

}
