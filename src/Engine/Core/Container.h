#pragma once
#include "Engine/Core/TypeName.h"
#include <exception>
#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeindex>
#include <utility>
#include <vector>

namespace Engine {

class Container;

/// An object that takes what it needs from a container after it was made, because somebody else made it.
class IInjected {
public:
    virtual ~IInjected() = default;
    virtual void Inject(Container& container) = 0;
};

/// Makes the services of a program when they are first asked for, and hands each what its constructor takes:
/// `ChatManager(IMessageBus& bus, ILocalDataStore& store)`. Services go in the reverse order of their making.
class Container {
public:
    /// How one class is made.
    class Binding {
    public:
        /// Made by MakeEager, whether or not anybody asks for it.
        Binding& Eager() {
            m_IsEager = true;
            return *this;
        }

    private:
        friend class Container;
        std::string m_Name;
        std::function<std::shared_ptr<void>(Container&)> m_Make;
        std::function<void(void*)> m_Throw; ///< throws the pointer with its own type
        std::shared_ptr<void> m_Single;
        bool m_IsSingle = true;
        bool m_IsEager = false;
        bool m_IsBeingMade = false;
    };

    Container() = default;
    Container(const Container&) = delete;
    ~Container() {
        m_Contracts.clear();
        m_Bindings.clear();
        while (!m_Made.empty())
            m_Made.pop_back();
    }

    /// One instance, found under each of the contracts; under its own class where none is given.
    template <class Concrete, class... Contracts>
    Binding& BindSingle() {
        return Bind<Concrete, Contracts...>(
            [](Container& container) { return container.Create<Concrete>(); });
    }

    /// One instance that the function makes and somebody else owns, such as a component of a new object.
    template <class Concrete, class... Contracts>
    Binding& BindSingleFrom(std::function<Concrete*(Container&)> make) {
        return Bind<Concrete, Contracts...>([make = std::move(make)](Container& container) {
            return std::shared_ptr<Concrete>(make(container), [](Concrete*) {});
        });
    }

    template <class Concrete, class... Contracts>
    Binding& BindInstance(Concrete& instance) {
        return BindSingleFrom<Concrete, Contracts...>([&instance](Container&) { return &instance; });
    }

    /// A new instance each time.
    template <class Concrete, class... Contracts>
    Binding& BindEach() {
        Binding& binding = BindSingle<Concrete, Contracts...>();
        binding.m_IsSingle = false;
        return binding;
    }

    template <class Contract>
    bool IsBound() const {
        return m_Contracts.contains(typeid(Contract));
    }

    /// Throws std::runtime_error where nothing is bound to the contract, or its making needs itself.
    template <class Contract>
    std::shared_ptr<Contract> Resolve() {
        const Entry& entry = Find(typeid(Contract), Detail::CompilerName<Contract>());
        return std::static_pointer_cast<Contract>(entry.cast(Get(*entry.binding)));
    }

    /// The same by a class that is only known at run time, as one of its bases.
    template <class Base>
    std::shared_ptr<Base> Resolve(std::type_index contract) {
        Binding& binding = *Find(contract, contract.name()).binding;
        const std::shared_ptr<void> object = Get(binding);
        // Catching is the one thing in the language that finds a base without knowing the class.
        try {
            binding.m_Throw(object.get());
        } catch (Base* base) {
            return {object, base};
        } catch (...) {
        }
        throw std::runtime_error(binding.m_Name + " is no " + std::string(Detail::CompilerName<Base>()));
    }

    /// A new object, its constructor's arguments resolved by their types.
    template <class T>
    std::shared_ptr<T> Create() {
        return CreateWith<T>(std::make_index_sequence<MostArguments>());
    }

    void MakeEager() {
        for (std::size_t i = 0; i < m_Bindings.size(); i++) {
            if (m_Bindings[i]->m_IsEager) Get(*m_Bindings[i]);
        }
    }

private:
    static constexpr std::size_t MostArguments = 12;

    struct Entry {
        Binding* binding = nullptr;
        std::function<std::shared_ptr<void>(const std::shared_ptr<void>&)>
            cast; ///< from the class to the contract
    };

    /// Turns into whatever a constructor of T takes, except into another T.
    template <class T>
    struct Argument {
        Container& container;

        template <class Contract>
            requires(std::is_class_v<Contract> && !std::is_same_v<std::remove_const_t<Contract>, T>)
        operator Contract&() const {
            if constexpr (std::is_same_v<std::remove_const_t<Contract>, Container>) {
                return container;
            } else {
                return container.Keep(container.Resolve<std::remove_const_t<Contract>>());
            }
        }
    };

    template <class T, std::size_t... Index>
    std::shared_ptr<T> CreateWith(std::index_sequence<Index...>) {
        if constexpr (std::is_constructible_v<T,
                          decltype((void)Index, Argument<T>{std::declval<Container&>()})...>) {
            return std::make_shared<T>(((void)Index, Argument<T>{*this})...);
        } else {
            static_assert(
                sizeof...(Index) > 0, "The class has no constructor that takes references to services");
            return CreateWith<T>(std::make_index_sequence<sizeof...(Index) - 1>());
        }
    }

    template <class Concrete, class... Contracts, class Make>
    Binding& Bind(Make make) {
        Binding& binding = *m_Bindings.emplace_back(std::make_unique<Binding>());
        binding.m_Name = Detail::CompilerName<Concrete>();
        binding.m_Make = std::move(make);
        binding.m_Throw = [](void* object) { throw static_cast<Concrete*>(object); };
        if constexpr (sizeof...(Contracts) == 0) {
            AddContract<Concrete, Concrete>(binding);
        } else {
            (AddContract<Concrete, Contracts>(binding), ...);
        }
        return binding;
    }

    template <class Concrete, class Contract>
    void AddContract(Binding& binding) {
        static_assert(std::is_base_of_v<Contract, Concrete>);
        m_Contracts[typeid(Contract)] = {
            &binding, [](const std::shared_ptr<void>& object) -> std::shared_ptr<void> {
                return std::static_pointer_cast<Contract>(std::static_pointer_cast<Concrete>(object));
            }};
    }

    const Entry& Find(std::type_index contract, std::string_view name) const {
        const auto found = m_Contracts.find(contract);
        if (found == m_Contracts.end()) throw std::runtime_error("Nothing is bound to " + std::string(name));
        return found->second;
    }

    std::shared_ptr<void> Get(Binding& binding) {
        if (binding.m_Single) return binding.m_Single;
        if (binding.m_IsBeingMade)
            throw std::runtime_error("Making " + binding.m_Name + " needs " + binding.m_Name);
        binding.m_IsBeingMade = true;
        std::shared_ptr<void> object;
        try {
            object = binding.m_Make(*this);
        } catch (...) {
            binding.m_IsBeingMade = false;
            throw;
        }
        binding.m_IsBeingMade = false;
        if (binding.m_IsSingle) {
            binding.m_Single = object;
            m_Made.push_back(object);
        }
        return object;
    }

    /// A constructor that takes a reference relies on the container to hold what it leads to.
    template <class T>
    T& Keep(std::shared_ptr<T> object) {
        if (object.use_count() == 1) m_Made.push_back(object);
        return *object;
    }

    std::vector<std::unique_ptr<Binding>> m_Bindings;
    std::map<std::type_index, Entry> m_Contracts;
    std::vector<std::shared_ptr<void>> m_Made; ///< in the order of their making
};

}
