#pragma once
#include "Engine/Core/Enum.h"
#include "Engine/Core/Types.h"
#include "TVK/DataImport/StringUtils.h"
#include <string>
#include <vector>

// The marks by which a record's class tells the content builder how the columns of its table fill its fields.

namespace TVK {

/// The field is filled from one column.
struct SimpleImportAttribute : Engine::Mark {
    bool AppendToName;              ///< the value becomes part of the record's id
    std::string ColumnNameOverride; ///< where the column is not named like the field

    SimpleImportAttribute(bool appendToName = false, std::string columnNameOverride = {})
        : AppendToName(appendToName), ColumnNameOverride(std::move(columnNameOverride)) {}
};

struct ColorImportAttribute : SimpleImportAttribute {};

/// The column names an asset.
struct AssetImportAttribute : SimpleImportAttribute {
    bool SerializeAsString; ///< the field holds the asset's name, not the asset
    std::string AssetType;

    AssetImportAttribute(
        bool serializeAsString = false, std::string assetType = {}, std::string columnNameOverride = {})
        : SimpleImportAttribute(false, std::move(columnNameOverride)), SerializeAsString(serializeAsString),
          AssetType(std::move(assetType)) {}
};

struct FileImportAttribute : SimpleImportAttribute {
    FileImportAttribute(std::string columnNameOverride = {})
        : SimpleImportAttribute(false, std::move(columnNameOverride)) {}
};

/// The column holds a key of the language package.
struct LocalisationKeyImportAttribute : SimpleImportAttribute {
    LocalisationKeyImportAttribute(std::string columnNameOverride = {})
        : SimpleImportAttribute(false, std::move(columnNameOverride)) {}
};

/// The field takes one part of a cell such as "Collect(3,5)".
struct MethodImportAttribute : SimpleImportAttribute {
    enum class EMethodPortion { Name, Parameters };
    EMethodPortion MethodPortion;

    MethodImportAttribute(EMethodPortion methodPortion, std::string columnNameOverride = {})
        : SimpleImportAttribute(false, std::move(columnNameOverride)), MethodPortion(methodPortion) {}
};

/// The field is a list, filled from neighbouring columns.
struct RangedImportAttribute : SimpleImportAttribute {};

/// The field receives the name of the record's kind.
struct MetadataTypeAttribute : SimpleImportAttribute {};

/// The field is a range whose ends obey the rules.
struct ClampImportAttribute : Engine::Mark {
    enum EClampRules { MustDiffer = 1, MustSpanZero = 2 };
    int ClampRules;

    ClampImportAttribute(int clampRules) : ClampRules(clampRules) {}
};

struct NameOverrideAttribute : Engine::Mark {};
struct ArrayImportAttribute : Engine::Mark {};

/// Code follows the rows of this column. It is written by hand; the content builder compares the two.
struct GeneratorAttribute : Engine::Mark {
    bool SkipNullOrEmptyEntries = false;
};

/// The enumeration has one value for each row, in their order, then `Count`.
struct CreateEnumAttribute : GeneratorAttribute {
    const Engine::EnumInfo* Enumeration;
    StringUtils::EStringCase EnumTextCase;
    StringUtils::EStringStyle EnumTextStyle;
    bool AddCount;

    CreateEnumAttribute(const Engine::EnumInfo& enumeration, StringUtils::EStringCase textCase,
        StringUtils::EStringStyle textStyle, bool addCount = true)
        : Enumeration(&enumeration), EnumTextCase(textCase), EnumTextStyle(textStyle), AddCount(addCount) {}
};

/// A class of constants has one for each row, with the text of the row as its value.
struct CreateConstantsAttribute : GeneratorAttribute {
    std::string ClassName;
    std::vector<std::string> Values;

    CreateConstantsAttribute(std::string className, std::vector<std::string> values)
        : ClassName(std::move(className)), Values(std::move(values)) {}
};

}
