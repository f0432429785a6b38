/*
 * Sorts the loaded tables into two maps and answers typed lookups from them. Load passes the
 * subclass's tables to Init, which files plain ones by kind and grouped ones by kind and group
 * name; before that, lookups find nothing. A lookup by class first turns the class name into a
 * kind. The pointers handed out aim at records owned by the tables, so they hold only as long as
 * those do. Even const lookups may write the class-to-kind cache, so use from several threads
 * needs a lock outside.
 */
#pragma once
#include "Engine/Core/Enum.h"
#include "Engine/Core/OrderedMap.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Text.h"
#include "TVK/DataStore/MetadataCollection.h"
#include <algorithm>
#include <stdexcept>

namespace TVK {

/// Finds records of the content by kind, id, name and class. `Kind` is the enumeration of the tables; a
/// table's records are of the class that has its name. What is asked for lies in the plain table of the kind,
/// or else in its groups, in their order. All operations hand out the shared records themselves, and throw
/// std::bad_cast on records that are not of the class asked for.
template <class Kind>
class DataStore {
public:
    virtual ~DataStore() = default;
    DataStore(const DataStore&) = delete;

    // Init adds to the maps without clearing them, so loading the same tables a second time
    // throws.
    void Load() { Init(LoadMetadataCollections()); }

    /// The record of that id, or none.
    template <class T>
    const T* GetMetadata(Kind kind, std::string_view uniqueId) const {
        // This is a linear scan, so its cost grows with the number of records before the match.
        return FindFirst<T>(kind, [&](const T& record) { return record.UniqueId == uniqueId; });
    }
    template <class T>
    const T* GetMetadata(std::string_view uniqueId) const {
        return GetMetadata<T>(GetMetadataTypeFromType<T>(), uniqueId);
    }
    template <class T>
    const T* GetAssetByAssetName(std::string_view assetName) const {
        return FindFirst<T>(
            GetMetadataTypeFromType<T>(), [&](const T& record) { return record.AssetName == assetName; });
    }

    /// The one record of a table that holds exactly one.
    template <class T>
    const T* GetMetadataSingleton() const {
        // The pointer cast gives null both when there is no plain table and when the table is of
        // another class, so either case ends in null and not in an exception.
        const auto* table = dynamic_cast<const MetadataSingleton*>(Plain(GetMetadataTypeFromType<T>()));
        return table ? table->template GetMetadata<T>() : nullptr;
    }

    /// Of a table with groups, each group is as likely as the others, whatever its size.
    template <class T>
    const T* GetMetadataRandom(Kind kind) const {
        const MetadataCollection* table = Plain(kind);
        if (!table) {
            const Groups& groups = GroupsOf(kind);
            // With one group of 1 record and one of 9, the lone record comes up half of the time
            // and each of the others once in 18. Groups are considered only when the kind has no
            // plain table.
            if (!groups.empty()) table = (groups.begin() + AnyIndex(groups.size()))->second.get();
        }
        if (!table || table->Collection.empty()) return nullptr;
        // Unlike the reference casts elsewhere, this pointer cast gives null for a record of
        // another class.
        return dynamic_cast<const T*>(
            table->Collection[static_cast<std::size_t>(AnyIndex(table->Collection.size()))].get());
    }

    /// The records of those ids, in the order of the table. Throws where some are missing.
    template <class T>
    std::vector<const T*> GetMetadataByIds(const std::vector<std::string>& uniqueIds) const {
        return FindAll<T>(uniqueIds, &Metadata::UniqueId,
            "GetMetadataByIds: not all metadata was found! ids: ",
            "GetMetadataByIds: not all metadata was found! ids: ");
    }
    template <class T>
    std::vector<const T*> GetAssetsByNames(const std::vector<std::string>& assetNames) const {
        return FindAll<T>(assetNames, &Asset::AssetName,
            "GetAssetsByNames: not all assets were found! names: ",
            "GetAssetsByNames: not all metadata was found! names: ");
    }

    /// The kind whose plain table holds this very record.
    Kind GetMetadataType(const Metadata& record) const {
        for (const auto& [kind, table] : m_Metadata) {
            for (const auto& other : table->Collection) {
                // Records are matched by address, so a copy with the same id isn't found and ends
                // in the exception below.
                if (other.get() == &record) return kind;
            }
        }
        throw std::runtime_error(
            "DataStore.GetMetadataType: Metadata type was unknown! data: " + record.UniqueId);
    }

    int GetNumMetadatasForType(Kind kind) const {
        std::size_t count = 0;
        // Where a plain table exists the groups aren't counted, although GetMetadataIds lists
        // both.
        if (const MetadataCollection* table = Plain(kind)) {
            count = table->Collection.size();
        } else {
            for (const auto& group : GroupsOf(kind))
                count += group.second->Collection.size();
        }
        return static_cast<int>(count);
    }

    /// Those of the plain table, then those of the groups.
    std::vector<std::string> GetMetadataIds(Kind kind) const {
        std::vector<std::string> ids;
        ForEachTable(kind, [&](const MetadataCollection& table) {
            for (const auto& record : table.Collection)
                ids.push_back(record->UniqueId);
            // Answering false keeps ForEachTable going through all the tables.
            return false;
        });
        return ids;
    }

    /// The plain table of the kind, or none.
    template <class C = MetadataCollection>
    const C* GetMetadataCollection(Kind kind) const {
        const MetadataCollection* table = Plain(kind);
        // A missing table gives null, but a table of another class than C throws std::bad_cast.
        return table ? &dynamic_cast<const C&>(*table) : nullptr;
    }
    template <class C = MetadataCollectionGrouped>
    const C* GetMetadataCollection(Kind kind, std::string_view group) const {
        const Groups& groups = GroupsOf(kind);
        const auto found = groups.find(group);
        return found != groups.end() ? &dynamic_cast<const C&>(*found->second) : nullptr;
    }

    /// All records of the kind. Throws where the content has no such table.
    template <class T>
    std::vector<const T*> GetMetadataCollectionArray(Kind kind) const {
        // A plain table answers alone; groups are joined, in their order, only without one.
        if (const MetadataCollection* table = Plain(kind)) return table->template GetCollection<T>();
        const Groups& groups = GroupsOf(kind);
        if (groups.empty()) throw NoCollection(kind);
        std::vector<const T*> records;
        for (const auto& group : groups) {
            const std::vector<const T*> part = group.second->template GetCollection<T>();
            records.insert(records.end(), part.begin(), part.end());
        }
        return records;
    }
    template <class T>
    std::vector<const T*> GetMetadataCollectionArray(Kind kind, std::string_view group) const {
        const auto* table = GetMetadataCollection<MetadataCollectionGrouped>(kind, group);
        // A group name that isn't there throws as well, even if the kind has other groups.
        if (!table) throw NoCollection(kind);
        return table->template GetCollection<T>();
    }

protected:
    using Collections = std::vector<std::shared_ptr<MetadataCollection>>;

    DataStore() = default;

    /// Answers every table of the content.
    virtual Collections LoadMetadataCollections() = 0;

    virtual void Init(const Collections& collections) {
        for (const auto& collection : collections) {
            // The table's type text must be the exact name of a value of Kind, or loading stops
            // here. Tables added earlier in the loop stay in the maps.
            const auto kind = Engine::EnumFromName<Kind>(collection->CollectionType);
            if (!kind)
                throw std::invalid_argument(
                    "DataStore: there is no kind \"" + collection->CollectionType + "\"");
            const MetadataCollection& table = *collection;
            // The comparison is for the exact class, which makes the static casts below valid. A
            // class derived from MetadataCollectionGrouped would be filed as a plain table.
            const bool isGroup = typeid(table) == typeid(MetadataCollectionGrouped);
            // A kind may have many groups as long as their names differ, and a plain table beside
            // them. Only a repeated kind among plain tables, or a repeated group name within a
            // kind, counts as a duplicate.
            const bool isNew = isGroup ? Add(m_MetadataGrouped[*kind],
                                             static_cast<const MetadataCollectionGrouped&>(*collection).Group,
                                             std::static_pointer_cast<MetadataCollectionGrouped>(collection))
                                       : Add(m_Metadata, *kind, collection);
            if (!isNew)
                throw std::invalid_argument(
                    "DataStore: there are two tables of \"" + collection->CollectionType + "\"");
        }
    }

    /// The kind that has the name of the class.
    template <class T>
    Kind GetMetadataTypeFromType() const {
        const Engine::TypeInfo& type = Engine::TypeOf<T>();
        // The answer is remembered for each class, so the lookup by name runs once. A class
        // without a kind throws before anything is stored.
        const auto known = m_MetadataTypeDictionary.find(&type);
        if (known != m_MetadataTypeDictionary.end()) return known->second;
        const auto kind = Engine::EnumFromName<Kind>(type.Name());
        if (!kind)
            throw std::invalid_argument(
                "DataStore: no kind of content has the name of the class " + type.FullName());
        return m_MetadataTypeDictionary[&type] = *kind;
    }

private:
    using Groups = Engine::OrderedMap<std::string, std::shared_ptr<MetadataCollectionGrouped>>;

    template <class Map>
    static bool Add(Map& map, const typename Map::key_type& key, typename Map::mapped_type table) {
        // The table that came first stays; the caller turns false into an error.
        if (map.contains(key)) return false;
        map[key] = std::move(table);
        return true;
    }

    // The size must be above zero, as an empty list has no index to give; both callers check that
    // first.
    static int AnyIndex(std::size_t size) { return Engine::Random::Range(0, static_cast<int>(size)); }

    static std::runtime_error NoCollection(Kind kind) {
        return std::runtime_error("Could not find collection for type " + Engine::EnumName(kind));
    }

    const MetadataCollection* Plain(Kind kind) const {
        const auto found = m_Metadata.find(kind);
        return found != m_Metadata.end() ? found->second.get() : nullptr;
    }
    const Groups& GroupsOf(Kind kind) const {
        // One shared empty map lets the method return a reference for a kind without groups, so
        // callers can loop over it or search it without a null test.
        static const Groups none;
        const auto found = m_MetadataGrouped.find(kind);
        return found != m_MetadataGrouped.end() ? found->second : none;
    }

    /// The plain table, then the groups, until the function answers true.
    template <class Function>
    void ForEachTable(Kind kind, const Function& function) const {
        const MetadataCollection* plain = Plain(kind);
        if (plain && function(*plain)) return;
        for (const auto& group : GroupsOf(kind)) {
            if (function(*group.second)) return;
        }
    }

    template <class T, class Test>
    const T* FindFirst(Kind kind, const Test& test) const {
        const T* found = nullptr;
        ForEachTable(kind, [&](const MetadataCollection& table) {
            for (const auto& entry : table.Collection) {
                // The cast comes before the test, so a record of another class throws even if it
                // wouldn't have matched. Records after the first match aren't looked at.
                const T& record = dynamic_cast<const T&>(*entry);
                if (!test(record)) continue;
                found = &record;
                return true;
            }
            return false;
        });
        return found;
    }

    template <class T, class Class>
    std::vector<const T*> FindAll(const std::vector<std::string>& texts, std::string Class::* field,
        std::string_view plainFailure, std::string_view groupFailure) const {
        const Kind kind = GetMetadataTypeFromType<T>();
        const bool isPlain = Plain(kind) != nullptr;
        // Content without any table of the kind gives an empty list, even when texts were asked
        // for; the check for missing records applies only where a table exists.
        if (!isPlain && GroupsOf(kind).empty()) return {};
        std::vector<const T*> records = GetMetadataCollectionArray<T>(kind);
        // The table is filtered instead of looking up each text, which keeps its order: asking for
        // "b" and "a" in a table of a, b, c drops c and returns a, b.
        std::erase_if(records, [&](const T* record) {
            return std::find(texts.begin(), texts.end(), record->*field) == texts.end();
        });
        // Only the counts are compared. A text given twice matches one record but counts as two,
        // so a list with repeats can throw although each record exists.
        if (records.size() < texts.size()) {
            throw std::invalid_argument("DataStore: " + std::string(isPlain ? plainFailure : groupFailure) +
                Engine::Text::Join(texts, ", "));
        }
        return records;
    }

    // The maps share ownership of the tables, and their order of insertion is the order in which
    // groups are searched and listed.
    Engine::OrderedMap<Kind, std::shared_ptr<MetadataCollection>> m_Metadata;
    Engine::OrderedMap<Kind, Groups> m_MetadataGrouped;
    // Mutable because const lookups fill it. The key is the address of the class's description,
    // not its name.
    mutable Engine::OrderedMap<const Engine::TypeInfo*, Kind> m_MetadataTypeDictionary;
};

}
