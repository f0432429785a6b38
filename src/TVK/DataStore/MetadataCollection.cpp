/*
 * Describes the table classes to the engine and holds the lookups behind GetMetadata, which casts
 * whatever the virtual Find returns.
 */
#include "TVK/DataStore/MetadataCollection.h"
#include <algorithm>
#include <stdexcept>

namespace TVK {

void MetadataCollection::Describe(Engine::TypeBuilder<MetadataCollection>& type) {
    type.Namespace("TVK.DataStore").Base<ImportableDataAsset>();
    type.WrittenField("Collection", &MetadataCollection::Collection)
        .WrittenField("CollectionType", &MetadataCollection::CollectionType);
}

// Walks the records in table order, so the first of two equal ids wins. Each entry is
// dereferenced, so none may be null.
const Metadata* MetadataCollection::Find(std::string_view uniqueId) const {
    const auto found = std::find_if(Collection.begin(), Collection.end(),
        [&](const auto& record) { return record->UniqueId == uniqueId; });
    return found != Collection.end() ? found->get() : nullptr;
}

void MetadataCollectionGrouped::Describe(Engine::TypeBuilder<MetadataCollectionGrouped>& type) {
    type.Namespace("TVK.DataStore")
        .Base<MetadataCollection>()
        .WrittenField("Group", &MetadataCollectionGrouped::Group);
}

void MetadataSingleton::Describe(Engine::TypeBuilder<MetadataSingleton>& type) {
    type.Namespace("TVK.DataStore").Base<MetadataCollection>();
}

const Metadata* MetadataSingleton::Find(std::string_view) const {
    // The id plays no part. An empty table throws just like one of two records, so front() always
    // has a record to give.
    if (Collection.size() != 1)
        throw std::runtime_error("MetadataSingleton: Collection did not contain exactly one record");
    return Collection.front().get();
}

}
