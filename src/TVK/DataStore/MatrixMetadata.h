#pragma once
#include "Engine/Core/Json.h"
#include "Engine/Core/OrderedMap.h"
#include "TVK/DataStore/Metadata.h"
#include <algorithm>
#include <optional>
#include <stdexcept>
#include <vector>

namespace TVK {

/// A stored row of a two-key table.
template <class Value>
struct Matrixvalues {
    std::vector<Value> Values; ///< one for each second key

    static void Describe(Engine::TypeBuilder<Matrixvalues>& type) {
        type.WrittenField("Values", &Matrixvalues::Values);
    }
};

/// A table that holds one value for each pair of keys, such as a weight for every section and type of card.
template <class Key1, class Key2, class Value, class Row>
    requires std::is_base_of_v<Matrixvalues<Value>, Row>
class MatrixMetadata : public ImportableDataAsset {
public:
    using Values = Engine::OrderedMap<Key1, Engine::OrderedMap<Key2, Value>>;

    static void Describe(Engine::TypeBuilder<MatrixMetadata>& type) {
        type.template Base<ImportableDataAsset>();
        type.WrittenField("m_Keys1", &MatrixMetadata::m_Keys1)
            .WrittenField("m_Keys2", &MatrixMetadata::m_Keys2);
        type.WrittenField("m_MatrixData", &MatrixMetadata::m_MatrixData);
        type.WrittenField("m_MatrixDataJson", &MatrixMetadata::m_MatrixDataJson);
    }

    const Values& ValuesDict() const { return m_ValuesDict; }
    void SetValuesDict(Values values) { m_ValuesDict = std::move(values); }

    /// Writes the table into the stored form.
    void Serialize() {
        m_MatrixData = ToRows();
        if constexpr (Engine::Detail::IsList<Value> && !std::is_same_v<Value, std::string>) {
            m_MatrixDataJson = Engine::ToJson(m_MatrixData, Engine::SettingsJson);
        }
    }

    /// Builds the table from the stored form.
    void Deserialize() {
        if constexpr (Engine::Detail::IsList<Value> && !std::is_same_v<Value, std::string>) {
            std::string failure;
            if (!Engine::FromJson(m_MatrixDataJson, m_MatrixData, &failure))
                throw std::runtime_error("MatrixMetadata: " + failure);
        }
        FromRows();
    }

protected:
    using Rows = std::vector<std::optional<Row>>;

    MatrixMetadata() = default;

    /// The values stand in the column order of the first row.
    Rows ToRows() {
        m_Keys1.clear();
        m_Keys2.clear();
        if (!m_ValuesDict.empty()) {
            for (const auto& column : m_ValuesDict.begin()->second)
                m_Keys2.push_back(column.first);
        }
        Rows rows;
        for (const auto& [key, values] : m_ValuesDict) {
            m_Keys1.push_back(key);
            rows.emplace_back();
            if (values.empty()) continue;
            rows.back().emplace();
            rows.back()->Values.resize(m_Keys2.size());
            for (const auto& [column, value] : values) {
                const auto place = std::find(m_Keys2.begin(), m_Keys2.end(), column);
                if (place == m_Keys2.end())
                    throw std::invalid_argument(
                        "MatrixMetadata: a row has a column that the first row lacks");
                rows.back()->Values[static_cast<std::size_t>(place - m_Keys2.begin())] = value;
            }
        }
        return rows;
    }

    void FromRows() {
        m_ValuesDict.clear();
        if (m_MatrixData.size() > m_Keys1.size())
            throw std::runtime_error("MatrixMetadata: there are more rows than keys");
        for (std::size_t i = 0; i < m_MatrixData.size(); ++i) {
            if (!m_MatrixData[i] || m_MatrixData[i]->Values.empty()) continue;
            const std::vector<Value>& values = m_MatrixData[i]->Values;
            if (values.size() > m_Keys2.size())
                throw std::runtime_error("MatrixMetadata: a row has more values than there are keys");
            auto& row = m_ValuesDict[m_Keys1[i]];
            for (std::size_t j = 0; j < values.size(); ++j)
                row[m_Keys2[j]] = values[j];
        }
    }

private:
    std::vector<Key1> m_Keys1;
    std::vector<Key2> m_Keys2;
    Rows m_MatrixData;            ///< one for each first key; none for a key without values
    std::string m_MatrixDataJson; ///< the same as text, for values that are lists themselves
    Values m_ValuesDict;
};

}
