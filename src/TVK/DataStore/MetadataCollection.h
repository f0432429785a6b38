#pragma once
#include "TVK/DataStore/Metadata.h"
#include <memory>
#include <vector>

namespace TVK {

/// One table of the content.
class MetadataCollection : public ImportableDataAsset {
public:
    std::vector<std::shared_ptr<Metadata>> Collection; ///< in the order of the table
    std::string CollectionType;                        ///< the name of the records' kind

    static void Describe(Engine::TypeBuilder<MetadataCollection>& type);

    /// The first record of that id, or none. Throws std::bad_cast where it is no T.
    template <class T>
    const T* GetMetadata(std::string_view uniqueId) const {
        const Metadata* found = Find(uniqueId);
        return found ? &dynamic_cast<const T&>(*found) : nullptr;
    }

    /// All records. Throws std::bad_cast where one is no T.
    template <class T>
    std::vector<const T*> GetCollection() const {
        std::vector<const T*> records;
        records.reserve(Collection.size());
        for (const auto& record : Collection)
            records.push_back(&dynamic_cast<const T&>(*record));
        return records;
    }

    void SetCollection(std::vector<std::shared_ptr<Metadata>> records) { Collection = std::move(records); }

protected:
    virtual const Metadata* Find(std::string_view uniqueId) const;
};

/// One of the groups into which a table is split.
class MetadataCollectionGrouped : public MetadataCollection {
public:
    std::string Group; ///< its name, unique within the table

    static void Describe(Engine::TypeBuilder<MetadataCollectionGrouped>& type);
};

/// A table of exactly one record, which answers to any id.
class MetadataSingleton : public MetadataCollection {
public:
    static void Describe(Engine::TypeBuilder<MetadataSingleton>& type);

    /// None where the record is no T. Throws where there isn't exactly one.
    template <class T>
    const T* GetMetadata(std::string_view uniqueId = {}) const {
        return dynamic_cast<const T*>(Find(uniqueId));
    }

protected:
    const Metadata* Find(std::string_view uniqueId) const override;
};

}
