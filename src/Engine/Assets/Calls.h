#pragma once
#include "Engine/Core/Values.h"
#include "Engine/Scene/Component.h"
#include <memory>
#include <string>
#include <vector>

namespace Engine {

class OperationInfo;

/// What a control calls, as its template says it: operations of components, found by name. In a file one of
/// "Close" (on the nearest object upwards that can do it), "Panel:Close", "Panel:Open(3)", or a list of them.
class CallList {
public:
    struct Call {
        Ref<Component> target;
        const OperationInfo* operation = nullptr;
        std::string constant; ///< the argument as JSON; empty to hand on the control's own value
    };

    bool IsEmpty() const { return m_Calls.empty(); }
    const std::vector<Call>& All() const { return m_Calls; }
    void Clear() { m_Calls.clear(); }

protected:
    friend class CallListValue;
    void RaiseWith(const void* value) const;

    std::vector<Call> m_Calls;
};

/// The calls of a control whose value is a T; void for one without a value.
template <class T = void>
class Calls : public CallList {
public:
    void Raise(const T& value) const { RaiseWith(&value); }
};

template <>
class Calls<void> : public CallList {
public:
    void Raise() const { RaiseWith(nullptr); }
};

class CallListValue : public ValueType {
public:
    explicit CallListValue(const ValueType* given) : ValueType(Kind::Special), m_Given(given) {}
    std::string Name() const override { return "operation to call"; }
    void Write(JsonWriter& json, const void* value) const override;
    void Read(JsonReader& json, void* value) const override;
    void Copy(const void* from, void* to, const ReferenceMap* references) const override;
    bool HasReferences() const override { return true; }

private:
    bool ReadCall(JsonReader& json, CallList::Call& call) const;

    const ValueType* m_Given; ///< the type of the control's value, or none
};

template <class T>
struct CustomValue<Calls<T>> {
    struct Type final : CallListValue {
        Type() : CallListValue(&ValueTypeOf<T>()) {}
    };
};

template <>
struct CustomValue<Calls<void>> {
    struct Type final : CallListValue {
        Type() : CallListValue(nullptr) {}
    };
};

}
