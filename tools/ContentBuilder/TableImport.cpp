/*
 * Turns tables and JSON files into content objects, with the file's name choosing the class and
 * reflection filling its fields. ImportTable sends a table of records through RecordImport, which
 * matches columns to fields once and then makes one object for each row, gathered into a
 * collection for each group. A table with two keys is rewritten as JSON and read by its class in
 * one go. Problems are reported along the way and an object may still be returned, so the caller
 * must look at the problems before using it.
 */
#include "TableImport.h"
#include "CellValue.h"
#include "Engine/Core/Json.h"
#include "Engine/Core/Text.h"
#include "TVK/DataImport/ImportAttributes.h"
#include "TVK/DataStore/MetadataCollection.h"
#include <algorithm>
#include <map>

namespace Text = Engine::Text;
using Engine::FieldInfo;
using Engine::TypeInfo;

namespace {

// The name must match exactly, and abstract classes are passed over since no object can be made of
// them. Null if there is none.
const TypeInfo* FindClass(const TypeInfo& base, std::string_view name) {
    const auto types = Engine::Types::DerivedFrom(base);
    const auto found = std::find_if(types.begin(), types.end(),
        [&](const TypeInfo* type) { return type->Name() == name && !type->IsAbstract(); });
    return found != types.end() ? *found : nullptr;
}

std::vector<std::string> ClassNames() {
    std::vector<std::string> names;
    for (const TypeInfo* base :
        {&Engine::TypeOf<TVK::Metadata>(), &Engine::TypeOf<TVK::ImportableDataAsset>()}) {
        for (const TypeInfo* type : Engine::Types::DerivedFrom(*base))
            names.emplace_back(type->Name());
    }
    return names;
}

void ReportUnknownClass(const std::filesystem::path& path, Problems& problems) {
    const std::string name = path.stem().string();
    problems.Add(path, 0, "no kind of content is called " + name + DidYouMean(name, ClassNames()));
}

template <class T>
std::shared_ptr<T> Make(const TypeInfo& type) {
    const std::shared_ptr<void> object = type.MakeShared();
    // Shares ownership with the object as it was made, but points to its T part. CastTo finds that
    // part, which needn't lie at the object's own address.
    return {object, static_cast<T*>(type.CastTo(Engine::TypeOf<T>(), object.get()))};
}

/// Fills the records of one table, row by row.
class RecordImport {
public:
    // Keeps references to all three arguments, which must outlive this object. The fields are
    // gathered first because FindColumn searches them.
    RecordImport(const TypeInfo& type, const TableFile& table, Problems& problems)
        : m_Type(type), m_Table(table), m_Problems(problems) {
        const auto isMarked = [](const FieldInfo& field) { return Mark(field) != nullptr; };
        // One marked field is enough to make marks decisive: then only marked fields can have a
        // column. Without marks, all written fields can, except UniqueId, as Import makes the id.
        const bool hasMarks = std::any_of(type.Fields().begin(), type.Fields().end(), isMarked);
        for (const FieldInfo& field : type.Fields()) {
            if (hasMarks ? isMarked(field) : field.IsWritten() && field.Name() != "UniqueId")
                m_Fields.push_back(&field);
        }
        for (std::size_t i = 0; i < table.columns.size(); ++i)
            FindColumn(i);
    }

    std::shared_ptr<TVK::Metadata> Import(std::size_t row) {
        const std::shared_ptr<void> object = m_Type.MakeShared();
        // The id grows from the class, the row and the fields marked AppendToName, in the order of
        // the fields. With class Job, row 3 and the name "Rolling Pin" it becomes
        // "job_3_rollingpin". The row is counted through the whole table, so equal names in two
        // groups still get different ids.
        std::string id = Text::ToLower(m_Type.Name()) + "_" + std::to_string(row);
        for (const FieldInfo* field : m_Fields) {
            // This field holds the name of the class and takes no column, so it is filled here.
            if (field->Find<TVK::MetadataTypeAttribute>()) {
                *static_cast<std::string*>(field->In(object.get())) = m_Type.Name();
                continue;
            }
            const auto columns = m_Columns.find(field);
            // A field without a column keeps its default.
            if (columns == m_Columns.end()) continue;
            const std::string text = ReadField(*field, columns->second, row, object.get());
            if (!Mark(*field) || !Mark(*field)->AppendToName) continue;
            if (text.empty()) Report(row, columns->second[0], "the name of the row is missing");
            id += "_" + Text::ToLower(Text::Replace(text, " ", ""));
        }
        std::shared_ptr<TVK::Metadata> record(object,
            static_cast<TVK::Metadata*>(m_Type.CastTo(Engine::TypeOf<TVK::Metadata>(), object.get())));
        // Comes last, when the id is complete and the fields have been read.
        record->Init(id);
        return record;
    }

    /// Compares what was written by hand with the rows that it follows.
    void CheckGenerated() {
        // Only fields that have a column are checked, and of a run of columns only the first.
        for (const auto& [field, columns] : m_Columns) {
            if (const auto* mark = field->Find<TVK::CreateEnumAttribute>()) CheckEnum(*mark, columns[0]);
            if (const auto* mark = field->Find<TVK::CreateConstantsAttribute>())
                CheckNames(mark->ClassName, mark->Values, Cells(*mark, columns[0]), columns[0]);
        }
    }

private:
    using Columns = std::vector<std::size_t>;

    static const TVK::SimpleImportAttribute* Mark(const FieldInfo& field) {
        return field.Find<TVK::SimpleImportAttribute>();
    }

    // The heading a field goes by in the table: the override in its mark, or else its own name.
    static const std::string& ColumnName(const FieldInfo& field) {
        const auto* mark = Mark(field);
        return mark && !mark->ColumnNameOverride.empty() ? mark->ColumnNameOverride : field.Name();
    }

    /// "SalePrices.1" and "SalePrices.2" are a run of columns that fill one list.
    void FindColumn(std::size_t column) {
        const TableFile::Cell& cell = m_Table.columns[column];
        // Without a dot, find gives npos and the whole text is the name.
        const std::string name = cell.text.substr(0, cell.text.find('.'));
        std::vector<std::string> names;
        for (const FieldInfo* field : m_Fields) {
            if (field->Find<TVK::MetadataTypeAttribute>()) continue; // is filled by itself
            names.push_back(ColumnName(*field));
            if (names.back() != name) continue;
            // Creates the entry at the first match and adds to it at once, so a list in m_Columns
            // is never empty and its first element can be used unchecked.
            Columns& columns = m_Columns[field];
            columns.push_back(column);
            // Several columns for one field are fine as long as the later ones have a suffix:
            // "SalePrices.2" after "SalePrices.1" passes, a second plain "SalePrices" is reported.
            if (columns.size() > 1 && name == cell.text)
                m_Problems.Add(m_Table.path, cell.line, "there are two columns " + name);
            return;
        }
        m_Problems.Add(m_Table.path, cell.line,
            m_Table.Name() + " has no column \"" + name + "\"" + DidYouMean(name, names));
    }

    /// Answers the text that was read.
    std::string ReadField(const FieldInfo& field, const Columns& columns, std::size_t row, void* object) {
        const auto& cells = m_Table.rows[row].cells;
        std::string text = cells[columns[0]].text;
        // A run of columns reads like one cell with a list: "10" and "20" become "10,20".
        for (std::size_t i = 1; i < columns.size(); ++i)
            text += "," + cells[columns[i]].text;
        // Nothing but commas means that all cells of the run were empty, so the default stays.
        if (text.find_first_not_of(',') == std::string::npos) return {};
        try {
            // A new object's lists are empty, unless their length is fixed.
            const std::size_t places = field.Type().Count(field.In(object));
            std::string json = CellToJson(field.Type(), text);
            // Has to happen before the read below, which gets the list at its full length.
            if (places > 0) json = Fitted(field, text, std::move(json), places);
            Engine::JsonReader reader(json);
            field.Type().Read(reader, field.In(object));
            if (reader.HasFailed())
                throw std::invalid_argument("\"" + text + "\" is no " + field.Type().Name());
            // Checked on the JSON that was just read, so a list adjusted by Fitted is judged in
            // its final form.
            if (const auto* clamp = field.Find<TVK::ClampImportAttribute>()) CheckClamp(*clamp, json);
        } catch (const std::invalid_argument& problem) {
            Report(row, columns[0], problem.what());
        }
        // Returned even after a problem, so that Import can still build the id and doesn't also
        // report the name as missing.
        return text;
    }

    /// A list of fixed length takes exactly that many values, or one for all places.
    static std::string Fitted(
        const FieldInfo& field, const std::string& text, std::string json, std::size_t places) {
        // Each value is kept as raw JSON, so this works for any type of element. For three places,
        // one value 5 becomes 5, 5, 5, while two values are refused.
        std::vector<Engine::RawJson> values;
        Engine::FromJson(json, values);
        if (values.size() == 1) values.resize(places, values[0]);
        if (values.size() != places) {
            throw std::invalid_argument("\"" + text + "\" has " + std::to_string(values.size()) +
                " values, " + std::to_string(places) + " were expected");
        }
        return Engine::ToJson(values, Engine::SettingsJson);
    }

    static void CheckClamp(const TVK::ClampImportAttribute& clamp, const std::string& json) {
        std::vector<double> ends;
        if (!Engine::FromJson(json, ends) || ends.size() != 2)
            throw std::invalid_argument("a range has two ends");
        // ClampRules is a set of bits, so both rules can hold for one field.
        if (clamp.ClampRules & TVK::ClampImportAttribute::MustDiffer && ends[0] == ends[1])
            throw std::invalid_argument("the ends of the range must differ");
        // The product is negative only if the signs differ: -2 and 5 give -10 and pass, 0 and 5
        // give 0 and are refused, so an end at zero isn't enough.
        if (clamp.ClampRules & TVK::ClampImportAttribute::MustSpanZero && ends[0] * ends[1] >= 0) {
            throw std::invalid_argument("the ends of the range must lie on both sides of zero");
        }
    }

    std::vector<std::string> Cells(const TVK::GeneratorAttribute& mark, std::size_t column) const {
        std::vector<std::string> texts;
        for (const TableFile::Row& row : m_Table.rows) {
            // Empty cells are left out only where the mark says so; otherwise they are compared
            // like any other text.
            if (!mark.SkipNullOrEmptyEntries || !row.cells[column].text.empty())
                texts.push_back(row.cells[column].text);
        }
        return texts;
    }

    // Cells hold readable text, so they are first brought into the style and case of the
    // enumeration's names. With AddCount, the closing "Count" is expected in code though no row
    // stands for it.
    void CheckEnum(const TVK::CreateEnumAttribute& mark, std::size_t column) {
        std::vector<std::string> names;
        for (const std::string& text : Cells(mark, column))
            names.push_back(
                TVK::StringUtils::ApplyStringSettings(text, mark.EnumTextStyle, mark.EnumTextCase));
        if (mark.AddCount) names.emplace_back("Count");
        CheckNames(mark.Enumeration->Name(), mark.Enumeration->Names(), names, column);
    }

    void CheckNames(const std::string& code, const std::vector<std::string>& inCode,
        const std::vector<std::string>& inTable, std::size_t column) {
        // Runs to the end of the longer list, so that names missing or left over at the end are
        // found too. Real names are put in quotes, which keeps a name that reads nothing apart
        // from a missing one.
        for (std::size_t i = 0; i < std::max(inCode.size(), inTable.size()); ++i) {
            const std::string expected = i < inCode.size() ? "\"" + inCode[i] + "\"" : "nothing";
            const std::string found = i < inTable.size() ? "\"" + inTable[i] + "\"" : "nothing";
            if (expected == found) continue;
            // The code may have more names than the table has rows. With three rows and a fourth
            // name in code, i is 3 and the problem is placed at row 2, the last.
            Report(std::min(i, m_Table.rows.size() - 1), column,
                found + " stands where " + code + " has " + expected);
            return; // what follows is only shifted
        }
    }

    // Rows count from 0 without the heading, as in the ids; the line is that of the cell in the
    // file.
    void Report(std::size_t row, std::size_t column, const std::string& problem) {
        m_Problems.Add(m_Table.path, m_Table.rows[row].cells[column].line,
            m_Table.Name() + ", row " + std::to_string(row) + ", column " + m_Table.columns[column].text +
                ": " + problem);
    }

    const TypeInfo& m_Type;
    const TableFile& m_Table;
    Problems& m_Problems;
    std::vector<const FieldInfo*> m_Fields;
    // The indices of the columns that fill a field, in the order of the table, which is also the
    // order of the values in a list.
    std::map<const FieldInfo*, Columns> m_Columns;
};

/// The class that has the name of the table and "Collection", where there is one.
const TypeInfo& CollectionClass(const TableFile& table) {
    if (const TypeInfo* own =
            FindClass(Engine::TypeOf<TVK::MetadataCollection>(), table.Name() + "Collection"))
        return *own;
    // Asked before the groups, so a singleton stays one even if its table has groups.
    if (table.singleton) return Engine::TypeOf<TVK::MetadataSingleton>();
    return table.groups.empty() ? Engine::TypeOf<TVK::MetadataCollection>()
                                : Engine::TypeOf<TVK::MetadataCollectionGrouped>();
}

std::vector<ImportedAsset> ImportRecords(const TypeInfo& type, const TableFile& table, Problems& problems) {
    // One import serves all groups, so the headings are matched, and their problems reported, only
    // once.
    RecordImport import(type, table, problems);
    std::vector<std::string> groups = table.groups;
    // A plain table is handled as a single group without a name, which is also the group that its
    // rows carry.
    if (groups.empty()) groups.emplace_back();
    std::vector<ImportedAsset> assets;
    for (const std::string& group : groups) {
        const auto collection = Make<TVK::MetadataCollection>(CollectionClass(table));
        collection->CollectionType = table.Name();
        for (std::size_t row = 0; row < table.rows.size(); ++row) {
            // Passes the row's place in the whole table, not in its group, since cells and ids go
            // by it.
            if (table.rows[row].group == group) collection->Collection.push_back(import.Import(row));
        }
        // A table's own collection class needn't be a grouped one; then only the asset's name
        // tells the group, such as "Job_Summer".
        if (auto* grouped = dynamic_cast<TVK::MetadataCollectionGrouped*>(collection.get()))
            grouped->Group = group;
        assets.push_back({group.empty() ? table.Name() : table.Name() + "_" + group, collection});
    }
    import.CheckGenerated();
    return assets;
}

/// The first row and the first column hold the keys.
std::shared_ptr<TVK::ImportableDataAsset> ImportTwoKeyTable(
    const TypeInfo& type, const TableFile& table, Problems& problems) {
    // A cell that can't be read is reported and replaced by null, so that the remaining cells are
    // still checked and the lists keep their length.
    const auto json = [&](const Engine::ValueType& cellType, const TableFile::Cell& cell,
                          const std::string& place) -> std::string {
        try {
            return CellToJson(cellType, cell.text);
        } catch (const std::invalid_argument& problem) {
            problems.Add(table.path, cell.line, table.Name() + ", " + place + ": " + problem.what());
            return "null";
        }
    };
    // The types of keys and values come from the class itself. It must have the lists m_Keys1,
    // m_Keys2 and m_MatrixData, the last with elements of a class that has a list named Values.
    const Engine::ValueType& rowKey = *type.FindField("m_Keys1")->Type().Element();
    const Engine::ValueType& columnKey = *type.FindField("m_Keys2")->Type().Element();
    const Engine::ValueType& value =
        *type.FindField("m_MatrixData")->Type().Element()->Class()->FindField("Values")->Type().Element();

    // Problems may already hold entries from elsewhere; only those added from here on count
    // against this table.
    const std::size_t problemsBefore = problems.Lines().size();
    std::vector<Engine::RawJson> keys1;
    std::vector<Engine::RawJson> keys2;
    std::string rows;
    // Starts at 1 because column 0 holds the row keys; the text in the corner isn't used.
    for (std::size_t i = 1; i < table.columns.size(); ++i)
        keys2.push_back({json(columnKey, table.columns[i], "column " + std::to_string(i))});
    for (std::size_t i = 0; i < table.rows.size(); ++i) {
        const auto& cells = table.rows[i].cells;
        const std::string row = "row " + std::to_string(i);
        keys1.push_back({json(rowKey, cells[0], row)});
        std::vector<Engine::RawJson> values;
        for (std::size_t j = 1; j < cells.size(); ++j) {
            // An empty cell becomes null instead of being dropped, or later values would slip
            // under the wrong column key.
            values.push_back(
                {cells[j].text.empty() ? "null"
                                       : json(value, cells[j], row + ", column " + table.columns[j].text)});
        }
        // One object for each row: cells "1", "" and "3" of a table of numbers give
        // {"Values":[1,null,3]}.
        rows += (i > 0 ? "," : "") + ("{\"Values\":" + Engine::ToJson(values, Engine::SettingsJson) + "}");
    }
    const std::string text = "{\"m_Keys1\":" + Engine::ToJson(keys1, Engine::SettingsJson) +
        ",\"m_Keys2\":" + Engine::ToJson(keys2, Engine::SettingsJson) + ",\"m_MatrixData\":[" + rows + "]}";
    const std::shared_ptr<void> object = type.MakeShared();
    Engine::JsonReader reader(text);
    // After a bad cell the text holds nulls in place of content, so it isn't read and the object
    // stays as it was made.
    const bool isSound = problems.Lines().size() == problemsBefore;
    if (isSound && reader.EnterObject()) type.ReadMembers(reader, object.get());
    if (reader.HasFailed()) problems.Add(table.path, 0, reader.Failure());
    return {object,
        static_cast<TVK::ImportableDataAsset*>(
            type.CastTo(Engine::TypeOf<TVK::ImportableDataAsset>(), object.get()))};
}

}

// Classes of records are looked up first. Any other class is taken for a table with two keys if it
// has a field m_MatrixData; for the rest, the name is reported and nothing is returned.
std::vector<ImportedAsset> ImportTable(const TableFile& table, Problems& problems) {
    if (const TypeInfo* type = FindClass(Engine::TypeOf<TVK::Metadata>(), table.Name()))
        return ImportRecords(*type, table, problems);
    const TypeInfo* type = FindClass(Engine::TypeOf<TVK::ImportableDataAsset>(), table.Name());
    if (type && type->FindField("m_MatrixData"))
        return {{table.Name(), ImportTwoKeyTable(*type, table, problems)}};
    ReportUnknownClass(table.path, problems);
    return {};
}

std::vector<ImportedAsset> ImportJson(
    const std::filesystem::path& path, std::string_view text, Problems& problems) {
    const TypeInfo* type = FindClass(Engine::TypeOf<TVK::ImportableDataAsset>(), path.stem().string());
    if (!type) {
        ReportUnknownClass(path, problems);
        return {};
    }
    // The members are read straight into a new object, so those that the file doesn't mention keep
    // their defaults.
    const std::shared_ptr<void> object = type->MakeShared();
    auto json = Engine::JsonReader::ForContent(text);
    if (json.EnterObject()) type->ReadMembers(json, object.get());
    // The reader gathers its problems, and they are passed on after the read. The asset is
    // returned in any case.
    for (const std::string& problem : json.Problems())
        problems.Add(path, 0, problem);
    return {{path.stem().string(),
        {object,
            static_cast<TVK::ImportableDataAsset*>(
                type->CastTo(Engine::TypeOf<TVK::ImportableDataAsset>(), object.get()))}}};
}
