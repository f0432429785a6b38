#pragma once
#include "Engine/Core/Math.h"

namespace Engine {

/// A component that has a colour and can be made transparent: pictures, texts, groups, what stands in the
/// world.
class ITinted {
public:
    virtual ~ITinted() = default;
    virtual Color GetColor() const = 0;
    virtual void SetColor(const Color& color) = 0;
};

}
