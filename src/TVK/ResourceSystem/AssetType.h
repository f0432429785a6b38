#pragma once
#include "Engine/Assets/Bundle.h"
#include "Engine/Assets/Template.h"

namespace TVK {

/// What an asset is asked for as. Handlers pass assets on without knowing their types: a pointer that comes
/// from here is one to the very type.
struct AssetType {
    using Asset = std::shared_ptr<void>;

    std::type_index loader; ///< under which AssetLoaders has the loader
    Asset (*cast)(const Asset& loaded);
    Asset (*load)(Engine::Bundle& bundle, std::string_view name);
    Engine::Task<Asset> (*loadLater)(std::shared_ptr<Engine::Bundle> bundle, std::string name);
    /// The component of the type on an object template; it keeps the template alive.
    Asset (*ofTemplate)(const std::shared_ptr<Engine::Template>& objects);

    template <class T>
    static const AssetType& Of() {
        static const AssetType type{
            typeid(Engine::AssetRootOf<T>), Cast<T>, Load<T>, LoadLater<T>, OfTemplate<T>};
        return type;
    }

private:
    template <class T>
    static Asset Cast(const Asset& loaded) {
        return Engine::AssetCast<T>(loaded);
    }
    template <class T>
    static Asset Load(Engine::Bundle& bundle, std::string_view name) {
        return bundle.Load<T>(name);
    }
    template <class T>
    static Engine::Task<Asset> LoadLater(std::shared_ptr<Engine::Bundle> bundle, std::string name) {
        co_return co_await bundle->LoadAsync<T>(std::move(name));
    }
    template <class T>
    static Asset OfTemplate(const std::shared_ptr<Engine::Template>& objects) {
        if constexpr (std::is_polymorphic_v<T>) {
            T* const component = objects ? objects->Original().Get<T>() : nullptr;
            return component ? std::shared_ptr<T>(objects, component) : nullptr;
        } else {
            return nullptr;
        }
    }
};

}
