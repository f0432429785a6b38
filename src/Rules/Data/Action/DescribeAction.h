#pragma once
#include "Rules/Data/Action/GameAction.h"
#include "Rules/Data/FieldRules.h"

namespace VRN2 {

/// What the description of every kind of action begins with.
template <class Base = GameAction, class T>
Engine::TypeBuilder<T>& DescribeAction(Engine::TypeBuilder<T>& type) {
    return type.Namespace("VRN2.Data.Action").template Base<Base>().With(TypeCode(T::TYPE_ID));
}

}
