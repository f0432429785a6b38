/*
 * Tells the engine's type system which fields of the basic content classes are stored and under
 * which names; the attributes on Asset's two fields mark them for the import, and UniqueId comes
 * from its base.
 */
#include "TVK/DataStore/Metadata.h"
#include "TVK/DataImport/ImportAttributes.h"

namespace TVK {

void Metadata::Describe(Engine::TypeBuilder<Metadata>& type) {
    type.Namespace("TVK.DataStore").WrittenField("UniqueId", &Metadata::UniqueId);
}

void Asset::Describe(Engine::TypeBuilder<Asset>& type) {
    type.Namespace("TVK.DataStore").Base<Metadata>();
    type.WrittenField("AssetName", &Asset::AssetName, SimpleImportAttribute());
    type.WrittenField("AssetType", &Asset::AssetType, MetadataTypeAttribute());
}

void ImportableDataAsset::Describe(Engine::TypeBuilder<ImportableDataAsset>& type) {
    type.Namespace("TVK.DataStore");
}

}
