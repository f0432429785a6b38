/*
 * Gathers one task for each collection under a shared tag, waits for them together, then reads
 * every result so that a failure reaches the caller.
 */
#include "TVK/ResourceSystem/ResourceLoadHandler.h"

namespace TVK {

Engine::Task<> ResourceLoadHandler::LoadCollectionsAsync(
    std::string contextTag, std::vector<std::string> collections) {
    std::vector<Engine::Task<>> loading;
    for (const std::string& collection : collections)
        loading.push_back(LoadCollectionAsync(collection, contextTag));
    co_await Engine::WhenAll(loading);
    for (const auto& each : loading)
        each.Result();
}

}
