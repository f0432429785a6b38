#pragma once
#include "Engine/Core/Types.h"
#include <string>

namespace TVK {

/// A record of the content: one row of a table.
class Metadata {
public:
    std::string UniqueId; ///< unique within its table, such as "job_7_baker"

    Metadata() = default;
    explicit Metadata(std::string uniqueId) : UniqueId(std::move(uniqueId)) {}
    virtual ~Metadata() = default;

    static void Describe(Engine::TypeBuilder<Metadata>& type);

    virtual std::string ToString() const { return UniqueId; }
    /// For whoever makes records: the content builder, and tests.
    virtual void Init(const std::string& uniqueId) { UniqueId = uniqueId; }
};

/// A record that names an asset.
class Asset : public Metadata {
public:
    std::string AssetName;
    std::string AssetType; ///< the record's kind, such as "Vehicle"

    static void Describe(Engine::TypeBuilder<Asset>& type);

protected:
    Asset() = default;
};

/// Content that is more than a record: a table, or something with a form of its own.
class ImportableDataAsset {
public:
    virtual ~ImportableDataAsset() = default;

    static void Describe(Engine::TypeBuilder<ImportableDataAsset>& type);
};

}
