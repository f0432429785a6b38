#pragma once
#include "Engine/Core/ValueType.h"
#include <memory>

namespace Engine::Detail {

/// A texture, sprite, material or mesh, which files name and everybody shares: see Content.h.
template <class T>
class ContentValue final : public ValueType {
public:
    ContentValue() : ValueType(Kind::Special) {}
    std::string Name() const override;
    void Write(JsonWriter& json, const void* value) const override;
    void Read(JsonReader& json, void* value) const override;
    void Copy(const void* from, void* to, const ReferenceMap*) const override {
        *static_cast<std::shared_ptr<T>*>(to) = *static_cast<const std::shared_ptr<T>*>(from);
    }
    bool IsNone(const void* value) const override { return !*static_cast<const std::shared_ptr<T>*>(value); }
};

}
