#pragma once
#include "Engine/Core/TypeName.h"
#include "Engine/Core/ValueType.h"
#include "Engine/Core/Values.h"
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

namespace Engine {

/// Something said about a field, an operation or a class: an object with values, found by its class or a base
/// class.
struct Mark {
    virtual ~Mark() = default;
};

/// The member is part of the class's JSON form.
struct Written : Mark {};

class Marked {
public:
    template <class M>
    const M* Find() const {
        for (const auto& mark : m_Marks) {
            if (const auto* found = dynamic_cast<const M*>(mark.get())) return found;
        }
        return nullptr;
    }
    const std::vector<std::shared_ptr<const Mark>>& Marks() const { return m_Marks; }

protected:
    std::vector<std::shared_ptr<const Mark>> m_Marks;
};

class FieldInfo : public Marked {
public:
    const std::string& Name() const { return m_Name; }
    const ValueType& Type() const { return *m_Type; }
    bool IsWritten() const { return m_Written; }

    void* In(void* object) const { return static_cast<char*>(object) + m_Offset; }
    const void* In(const void* object) const { return static_cast<const char*>(object) + m_Offset; }

private:
    template <class T>
    friend class TypeBuilder;
    friend class TypeInfo;

    std::string m_Name;
    const ValueType* m_Type = nullptr;
    std::ptrdiff_t m_Offset = 0;
    bool m_Written = false;
};

/// Something that a control in a template can call by name, with the control's value as argument.
class OperationInfo {
public:
    const std::string& Name() const { return m_Name; }
    /// The type of the one argument, or none.
    const ValueType* Argument() const { return m_Argument; }
    void Call(void* object, const void* argument) const { m_Call(object, argument); }
    /// With an argument that stands in a file.
    void CallWithJson(void* object, std::string_view argument) const { m_CallWithJson(object, argument); }
    bool Accepts(std::string_view argument) const { return m_CallWithJson(nullptr, argument); }

private:
    template <class T>
    friend class TypeBuilder;
    friend class TypeInfo;

    std::string m_Name;
    const ValueType* m_Argument = nullptr;
    std::function<void(void*, const void*)> m_Call;
    std::function<bool(void*, std::string_view)>
        m_CallWithJson; ///< without an object it only looks at the argument
};

/// A static function that developers call by name with arguments typed as text.
class FunctionInfo {
public:
    struct Parameter {
        std::string name;
        const ValueType* type;
    };

    const std::string& Name() const { return m_Name; }
    const std::string& Description() const { return m_Description; }
    const std::vector<Parameter>& Parameters() const { return m_Parameters; }

    /// Answers what the function returned as text. Throws std::invalid_argument, naming the argument, where
    /// the texts don't fit.
    std::string Call(const std::vector<std::string>& arguments) const;

private:
    template <class T>
    friend class TypeBuilder;

    std::string m_Name;
    std::string m_Description;
    std::vector<Parameter> m_Parameters;
    std::function<std::string(const std::vector<std::string>&)> m_Call;
};

/// What the program knows of one of its classes. The class says it itself, in `static void Describe
/// (TypeBuilder<T>&)`, once for all uses: templates and scenes, JSON with type names, content tables, the
/// developer menu and remote commands.
class TypeInfo : public Marked {
public:
    /// The hooks of the frame that a component class overrides.
    enum Hook : std::uint8_t { FixedStepHook = 1, UpdateHook = 2, LateUpdateHook = 4 };

    const std::string& FullName() const { return m_FullName; } ///< "VRN2.Data.Action.ActionMove"
    std::string_view Name() const;                             ///< "ActionMove"
    const std::string& Module() const { return m_Module; }
    /// The text of "$type": "VRN2.Data.Action.ActionMove, Varnley2".
    const std::string& TypeText() const { return m_TypeText; }

    const TypeInfo* Base() const { return m_Bases.empty() ? nullptr : m_Bases.front().type; }
    /// The class itself or one derived from the other.
    bool Is(const TypeInfo& other) const;
    template <class T>
    bool Is() const;
    bool IsAbstract() const { return !m_MakeShared; }

    /// Its own fields, then those of its bases.
    std::span<const FieldInfo> Fields() const { return m_Fields; }
    std::span<const FieldInfo> OwnFields() const { return std::span(m_Fields).first(m_OwnFields); }
    const FieldInfo* FindField(std::string_view name, bool ignoreCase = false) const;
    std::vector<std::string> FieldNames() const;
    std::span<const OperationInfo> Operations() const { return m_Operations; }
    const OperationInfo* FindOperation(std::string_view name) const;
    std::span<const FunctionInfo> Functions() const { return m_Functions; }

    /// A new object of this class. The pointer is one to this very class; CastTo leads to a base.
    std::shared_ptr<void> MakeShared() const { return m_MakeShared ? m_MakeShared() : nullptr; }
    /// The same without an owner, for whoever keeps it by other means.
    void* Make() const { return m_Make ? m_Make() : nullptr; }
    void* CastTo(const TypeInfo& base, void* object) const;

    /// Components of lower order get their updates first; the same order runs as the components were enabled.
    int UpdateOrder() const { return m_UpdateOrder; }
    std::uint8_t Hooks() const { return m_Hooks; }

    std::size_t Size() const { return m_Size; }
    /// Other described classes derive from it.
    bool HasDerived() const { return m_HasDerived; }

    /// Writes the object's written members between braces that stand already.
    void WriteMembers(JsonWriter& json, const void* object) const;
    /// Reads members up to the end of the object that was entered.
    /// `read` collects the fields that were found, where somebody wants to know.
    void ReadMembers(JsonReader& json, void* object, std::vector<const FieldInfo*>* read = nullptr) const;

private:
    template <class T>
    friend class TypeBuilder;
    template <class T>
    friend const TypeInfo& TypeOf();

    struct BaseClass {
        const TypeInfo* type;
        void* (*cast)(void*);
    };

    void Inherit();

    std::string m_FullName;
    std::string m_Module;
    std::string m_TypeText;
    std::vector<BaseClass> m_Bases;
    std::vector<FieldInfo> m_Fields;
    std::size_t m_OwnFields = 0;
    std::vector<OperationInfo> m_Operations;
    std::vector<FunctionInfo> m_Functions;
    std::shared_ptr<void> (*m_MakeShared)() = nullptr;
    void* (*m_Make)() = nullptr;
    std::size_t m_Size = 0;
    int m_UpdateOrder = 0;
    std::uint8_t m_Hooks = 0;
    mutable bool m_HasDerived = false;
};

/// The description of T, made on first use.
template <class T>
const TypeInfo& TypeOf();

/// The registered classes, found by name. Data from outside chooses only among them.
namespace Types {

void Register(const TypeInfo& type);

template <class... T>
void Register() {
    (Register(TypeOf<T>()), ...);
}

/// By the full name, by the text of "$type", or by a simple name that only one class has.
const TypeInfo* Find(std::string_view name);
/// All registered classes that are or derive from this one, in the order of registration.
std::vector<const TypeInfo*> DerivedFrom(const TypeInfo& base);
std::vector<const TypeInfo*> All();

/// The class that an object really has; none where nobody described it. `object` becomes a pointer to it.
const TypeInfo* Find(const std::type_info& type);

}

namespace Detail {
/// Stands in for an object where the distance between its parts is measured.
inline constexpr std::uintptr_t AnyAddress = 1 << 16;

void NoteType(const std::type_info& type, const TypeInfo& info);

template <class T>
std::uint8_t HooksOf();
}

/// Collects what a class says of itself.
template <class T>
class TypeBuilder {
public:
    explicit TypeBuilder(TypeInfo& info) : m_Info(info) {}

    /// Its stored name, where it differs from the C++ name.
    TypeBuilder& Name(std::string fullName) {
        m_Info.m_FullName = std::move(fullName);
        return *this;
    }
    /// The namespace that its stored name has, where the code's own is flatter: "VRN2.Data.Action".
    TypeBuilder& Namespace(std::string_view space) {
        return Name(std::string(space) + "." + std::string(m_Info.Name()));
    }
    TypeBuilder& Module(std::string module) {
        m_Info.m_Module = std::move(module);
        return *this;
    }

    /// Takes over the fields and operations of a base class.
    template <class B>
        requires std::is_base_of_v<B, T>
    TypeBuilder& Base() {
        m_Info.m_Bases.push_back(
            {&TypeOf<B>(), [](void* object) -> void* { return static_cast<B*>(static_cast<T*>(object)); }});
        return *this;
    }

    template <class Class, class Value, class... Marks>
    TypeBuilder& Field(std::string name, Value Class::* member, Marks... marks) {
        FieldInfo field;
        field.m_Name = std::move(name);
        field.m_Type = &ValueTypeOf<Value>();
        T* object = reinterpret_cast<T*>(Detail::AnyAddress); // never read: only the distance counts
        field.m_Offset = reinterpret_cast<char*>(&(object->*member)) - reinterpret_cast<char*>(object);
        (field.m_Marks.push_back(std::make_shared<const Marks>(std::move(marks))), ...);
        field.m_Written = field.template Find<Written>() != nullptr;
        m_Info.m_Fields.push_back(std::move(field));
        return *this;
    }

    /// For records all of whose members are written: `.WrittenField ("tid", &GameAction::tid)`.
    template <class Class, class Value, class... Marks>
    TypeBuilder& WrittenField(std::string name, Value Class::* member, Marks... marks) {
        return Field(std::move(name), member, Written{}, std::move(marks)...);
    }

    template <class Class, class Result>
    TypeBuilder& Operation(std::string name, Result (Class::*operation)()) {
        OperationInfo info;
        info.m_Name = std::move(name);
        info.m_Call = [operation](void* object, const void*) { (static_cast<T*>(object)->*operation)(); };
        m_Info.m_Operations.push_back(std::move(info));
        return *this;
    }
    template <class Class, class Result, class Argument>
    TypeBuilder& Operation(std::string name, Result (Class::*operation)(Argument)) {
        using Value = std::decay_t<Argument>;
        OperationInfo info;
        info.m_Name = std::move(name);
        info.m_Argument = &ValueTypeOf<Value>();
        info.m_Call = [operation](void* object, const void* argument) {
            (static_cast<T*>(object)->*operation)(*static_cast<const Value*>(argument));
        };
        info.m_CallWithJson = [operation](void* object, std::string_view text) {
            Value value{};
            if (!Detail::ReadValue(ValueTypeOf<Value>(), text, &value)) return false;
            if (object) (static_cast<T*>(object)->*operation)(value);
            return true;
        };
        m_Info.m_Operations.push_back(std::move(info));
        return *this;
    }

    template <class Result, class... Arguments>
    TypeBuilder& Function(std::string name, Result (*function)(Arguments...), std::string description,
        std::vector<std::string> parameters = {}) {
        FunctionInfo info;
        info.m_Name = std::move(name);
        info.m_Description = std::move(description);
        parameters.resize(sizeof...(Arguments));
        auto parameter = parameters.begin();
        (info.m_Parameters.push_back({std::move(*parameter++), &ValueTypeOf<std::decay_t<Arguments>>()}),
            ...);
        info.m_Call = [function](const std::vector<std::string>& texts) {
            return CallWithTexts(function, texts, std::index_sequence_for<Arguments...>());
        };
        m_Info.m_Functions.push_back(std::move(info));
        return *this;
    }

    TypeBuilder& UpdateOrder(int order) {
        m_Info.m_UpdateOrder = order;
        return *this;
    }

    template <class M>
    TypeBuilder& With(M mark) {
        m_Info.m_Marks.push_back(std::make_shared<const M>(std::move(mark)));
        return *this;
    }

private:
    template <class Result, class... Arguments, std::size_t... Index>
    static std::string CallWithTexts(Result (*function)(Arguments...), const std::vector<std::string>& texts,
        std::index_sequence<Index...>) {
        std::tuple<std::decay_t<Arguments>...> values;
        (Detail::ReadArgument(ValueTypeOf<std::decay_t<Arguments>>(), texts, Index, &std::get<Index>(values)),
            ...);
        if constexpr (std::is_void_v<Result>) {
            function(std::get<Index>(values)...);
            return {};
        } else {
            const std::decay_t<Result> result = function(std::get<Index>(values)...);
            return Detail::ResultText(ValueTypeOf<std::decay_t<Result>>(), &result);
        }
    }

    TypeInfo& m_Info;
};

template <class T>
const TypeInfo& TypeOf() {
    static const TypeInfo* const info = [] {
        auto* made = new TypeInfo; // lives as long as the program
        made->m_FullName = Detail::DottedName(Detail::CompilerName<T>());
        if constexpr (std::is_default_constructible_v<T> && !std::is_abstract_v<T>) {
            made->m_MakeShared = []() -> std::shared_ptr<void> { return std::make_shared<T>(); };
            made->m_Make = []() -> void* { return new T(); };
        }
        made->m_Size = sizeof(T);
        made->m_Hooks = Detail::HooksOf<T>();
        TypeBuilder<T> builder(*made);
        T::Describe(builder);
        made->Inherit();
        Detail::NoteType(typeid(T), *made);
        return made;
    }();
    return *info;
}

template <class T>
bool TypeInfo::Is() const {
    return Is(TypeOf<T>());
}

namespace Detail {

template <class T>
std::uint8_t HooksOf() {
    if constexpr (requires { typename T::HookBase; }) {
        using Base = typename T::HookBase;
        std::uint8_t hooks = 0;
        // A hook that is private or has overloads can't be looked at: only an overriding one can be either.
        if constexpr (!requires { requires std::is_same_v<decltype(&T::FixedStep), void (Base::*)(float)>; })
            hooks |= TypeInfo::FixedStepHook;
        if constexpr (!requires { requires std::is_same_v<decltype(&T::Update), void (Base::*)(float)>; })
            hooks |= TypeInfo::UpdateHook;
        if constexpr (!requires { requires std::is_same_v<decltype(&T::LateUpdate), void (Base::*)(float)>; })
            hooks |= TypeInfo::LateUpdateHook;
        return hooks;
    }
    return 0;
}

}

}
