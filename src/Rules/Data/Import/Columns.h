#pragma once
#include "TVK/DataImport/ImportAttributes.h"

// How the columns of the content tables fill the fields of the records.

namespace VRN2::Columns {

inline TVK::SimpleImportAttribute Simple() {
    return {};
}
inline TVK::SimpleImportAttribute Name() {
    return TVK::SimpleImportAttribute(true);
} ///< names the row
inline TVK::LocalisationKeyImportAttribute Key() {
    return {};
}
inline TVK::ColorImportAttribute Color() {
    return {};
}
inline TVK::AssetImportAttribute Sound() {
    return TVK::AssetImportAttribute(true, "AudioClip");
} ///< as the text of its path
inline TVK::RangedImportAttribute Ranged() {
    return {};
}
/// The enumeration has one value for each row, named after this column.
template <class E>
TVK::CreateEnumAttribute Enumerated(
    TVK::StringUtils::EStringStyle style = TVK::StringUtils::EStringStyle::Retain,
    TVK::StringUtils::EStringCase letterCase = TVK::StringUtils::EStringCase::Retain) {
    return TVK::CreateEnumAttribute(Engine::EnumOf<E>(), letterCase, style);
}
inline TVK::ClampImportAttribute AroundZero() {
    return TVK::ClampImportAttribute(
        TVK::ClampImportAttribute::MustDiffer | TVK::ClampImportAttribute::MustSpanZero);
}

}
