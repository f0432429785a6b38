#pragma once
#include "TVK/DataStore/Metadata.h"

namespace TVK {

/// A record that keeps its lists of lists as texts, for stored forms that have none.
class MetadataMultidimensionalArrays : public Metadata {
public:
    static void Describe(Engine::TypeBuilder<MetadataMultidimensionalArrays>& type);

    void OnBeforeSerialize();
    void OnAfterDeserialize();

private:
    std::vector<std::string> m_ArrayData;
    std::vector<std::string> m_ArrayFieldNames; ///< in the same order
};

}
