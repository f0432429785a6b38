/*
 * Test data is built up row by row and handed to a store in the same form as imported assets. The
 * constructor makes the score table and one world, Add<T> and Reward fill in more, and Load passes
 * the list on. The tables are held by m_Tables for lookup and by m_Assets for loading, both
 * pointing to the same objects, so rows added later show up in either.
 */
#pragma once
#include "Rules/Data/Import/Scores.h"
#include "Rules/Data/VRNDataStore.h"
#include "TVK/DataStore/MetadataCollection.h"

namespace VRN2 {

/// A few content records made in code, and a data store that loads them.
class TestContent {
public:
    TestContent() : m_Scores(std::make_shared<Scores>()) {
        m_Scores->ScoreData = std::make_shared<ScoreMetadata>();
        m_Assets.push_back(m_Scores);
        World& world = Add<World>("world_0");
        world.WorldCode = "CL";
        world.Available = true;
        world.AssetName = "Classic";
    }

    /// A new row of T's table.
    template <class T>
    T& Add(const std::string& uniqueId) {
        const std::string table(Engine::TypeOf<T>().Name());
        // The reference goes into the map itself, so a table made here is stored under its name at
        // once. The second row of a type finds it there and doesn't add the asset again.
        std::shared_ptr<TVK::MetadataCollection>& collection = m_Tables[table];
        if (!collection) {
            collection = std::make_shared<TVK::MetadataCollection>();
            collection->CollectionType = table;
            m_Assets.push_back(collection);
        }
        auto record = std::make_shared<T>();
        record->UniqueId = uniqueId;
        collection->Collection.push_back(record);
        // The table keeps the record on the heap, so the reference stays good when more rows are
        // added.
        return *record;
    }

    // Looking up an unknown name leaves an empty entry in the map, which Add later fills like a
    // missing one.
    int NumRows(const std::string& table) {
        return m_Tables[table] ? static_cast<int>(m_Tables[table]->Collection.size()) : 0;
    }

    TestContent& Add(std::shared_ptr<TVK::ImportableDataAsset> asset) {
        m_Assets.push_back(std::move(asset));
        return *this;
    }

    TestContent& Reward(
        const std::string& category, const std::string& variant, int money, AttributePoints attributes = {}) {
        auto parser = std::make_shared<ScoreParserCollect>();
        parser->SetScoreSet({{{0, money}}});
        return Reward(category, variant, parser, attributes);
    }
    TestContent& Reward(const std::string& category, const std::string& variant,
        std::shared_ptr<ScoreParser> parser, AttributePoints attributes = {}) {
        m_Scores->ScoreData->RegisterScoreCategory(category).RegisterVariant(
            variant, std::move(parser), attributes);
        return *this;
    }

    /// In their stored form.
    const std::vector<std::shared_ptr<TVK::ImportableDataAsset>>& Assets() const {
        // Scores may have been registered since the last call, so they are serialized anew each
        // time.
        m_Scores->Serialize();
        return m_Assets;
    }

    std::unique_ptr<VRNDataStore> Load() const {
        // The loader holds its own copy of the list and with it a share in each asset, so the
        // store can outlive this object.
        auto dataStore = std::make_unique<VRNDataStore>([assets = m_Assets] { return assets; });
        dataStore->Load();
        return dataStore;
    }

private:
    std::shared_ptr<Scores> m_Scores;
    std::vector<std::shared_ptr<TVK::ImportableDataAsset>> m_Assets;
    Engine::OrderedMap<std::string, std::shared_ptr<TVK::MetadataCollection>> m_Tables;
};

}
