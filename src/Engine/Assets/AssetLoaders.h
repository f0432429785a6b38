#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

namespace Engine {

/// The type under whose loader T is found: T itself, or for a family of classes their common base. Specialise
/// it for such a base: `template <std::derived_from<Record> T> struct AssetRoot<T> { using Type = Record; };`
template <class T>
struct AssetRoot {
    using Type = T;
};
template <class T>
using AssetRootOf = typename AssetRoot<T>::Type;

template <class T>
std::shared_ptr<T> AssetCast(const std::shared_ptr<void>& asset) {
    auto root = std::static_pointer_cast<AssetRootOf<T>>(asset);
    if constexpr (std::is_same_v<AssetRootOf<T>, T>) {
        return root;
    } else {
        return std::dynamic_pointer_cast<T>(root);
    }
}

/// How bytes become assets: one loader for each C++ type. Every layer registers its own types. Texts
/// (std::string) and templates, which lie in folders called "templates", are there from the start.
namespace AssetLoaders {

struct Loader {
    std::vector<std::string> endings; ///< of the names that it takes, such as ".png"; none for all
    /// On any thread: the long part of the work. None where the bytes are not such an asset.
    std::function<std::shared_ptr<void>(const std::string& name, std::string bytes)> decode;
    /// On the main thread: makes the asset of it.
    std::function<std::shared_ptr<void>(const std::string& name, std::shared_ptr<void> decoded)> make;

    bool Takes(std::string_view name) const;
};

void Add(std::type_index type, Loader loader);
const Loader* Find(std::type_index type);

/// A loader that does all its work on the main thread.
template <class T>
void Add(std::vector<std::string> endings,
    std::function<std::shared_ptr<T>(const std::string& name, std::string bytes)> load) {
    Add(typeid(T),
        {std::move(endings),
            [](const std::string&, std::string bytes) -> std::shared_ptr<void> {
                return std::make_shared<std::string>(std::move(bytes));
            },
            [load = std::move(load)](
                const std::string& name, std::shared_ptr<void> bytes) -> std::shared_ptr<void> {
                return load(name, std::move(*std::static_pointer_cast<std::string>(bytes)));
            }});
}

/// A loader with a part that any thread may do, such as decoding a picture.
template <class T, class Decoded>
void Add(std::vector<std::string> endings,
    std::function<std::shared_ptr<Decoded>(const std::string& name, std::string bytes)> decode,
    std::function<std::shared_ptr<T>(const std::string& name, std::shared_ptr<Decoded> decoded)> make) {
    Add(typeid(T),
        {std::move(endings), std::move(decode),
            [make = std::move(make)](const std::string& name, std::shared_ptr<void> decoded)
                -> std::shared_ptr<void> { return make(name, std::static_pointer_cast<Decoded>(decoded)); }});
}

}

}
