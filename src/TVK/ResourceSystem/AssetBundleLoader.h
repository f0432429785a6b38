#pragma once
#include "Engine/Assets/Bundle.h"
#include <map>
#include <memory>
#include <string>

namespace TVK {

/// Finds asset bundles by their names and opens them.
class AssetBundleLoader {
public:
    virtual ~AssetBundleLoader() = default;

    /// Called once, by the handler that uses it, with the name of the platform's bundle folder.
    virtual void Init(const std::string& platform) { m_Platform = platform; }
    /// None where it can't be opened.
    virtual std::shared_ptr<Engine::Bundle> Load(const std::string& assetBundleName) = 0;
    virtual Engine::Task<std::shared_ptr<Engine::Bundle>> LoadAsync(std::string assetBundleName) = 0;
    virtual bool IsAssetBundleAvailable(const std::string& assetBundleName) const = 0;

protected:
    std::string m_Platform;
};

/// Lets the loads of one bundle follow each other, in the order in which they were asked for. Different
/// bundles don't wait for each other.
class LoadsInTurn {
public:
    using Loading = Engine::Task<std::shared_ptr<Engine::Bundle>>;

    Loading Run(const std::string& assetBundleName, std::function<Loading()> load);

private:
    std::map<std::string, Engine::Task<>> m_Latest; ///< by bundle: done when its last load so far has ended
};

}
