/*
 * Checks a record that arrives whole by looking up its UniqueId in the data store.
 */
#pragma once
#include "Rules/Data/FieldRules.h"
#include "Rules/Data/VRNDataStore.h"

namespace VRN2 {

/// For a record of T's table that travels whole.
template <class T>
struct KnownRecord final : RecordRule {
    explicit KnownRecord(EMetadataType type, ENone none = ENone::Refused) : type(type), none(none) {}
    bool Accepts(const void* value, const VRNDataStore& dataStore) const override {
        const auto& record = *static_cast<const std::shared_ptr<T>*>(value);
        // A null pointer has no id to look up, so the none setting alone decides.
        return record ? dataStore.GetMetadata<T>(type, record->UniqueId) != nullptr : none == ENone::Allowed;
    }
    EMetadataType type;
    ENone none;
};

}
