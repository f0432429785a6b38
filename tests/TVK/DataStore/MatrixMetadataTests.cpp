/*
 * Checks that a table keyed by two enums survives saving and loading as JSON. Serialize turns the
 * dictionary into key lists and rows of values, and Deserialize rebuilds it from them after
 * loading, so both have to be called around the JSON step.
 */
#include "TVK/DataStore/MatrixMetadata.h"
#include <gtest/gtest.h>

using namespace TVK;

namespace {

enum class EPlace { Town, Farm, Lake };
enum class EThing { Boat, Cow, Bus };

template <class Value>
struct Row : Matrixvalues<Value> {
    static void Describe(Engine::TypeBuilder<Row>& type) { type.template Base<Matrixvalues<Value>>(); }
};

template <class Value>
struct Matrix : MatrixMetadata<EPlace, EThing, Value, Row<Value>> {
    using Base = MatrixMetadata<EPlace, EThing, Value, Row<Value>>;
    static void Describe(Engine::TypeBuilder<Matrix>& type) { type.template Base<Base>(); }
};

// Takes values through a whole save and load. The second Deserialize must leave the same
// dictionary as the first.
template <class Value>
Matrix<Value> Stored(typename Matrix<Value>::Values values) {
    Matrix<Value> table;
    table.SetValuesDict(std::move(values));
    table.Serialize();
    Matrix<Value> loaded;
    EXPECT_TRUE(Engine::FromJson(Engine::ToJson(table, Engine::SavedGameJson), loaded));
    loaded.Deserialize();
    loaded.Deserialize();
    return loaded;
}

}

TEST(MatrixMetadata, ComesBackInTheColumnOrderOfTheFirstRow) {
    // Lake's row sets the column order Boat, Cow, so Farm's Cow 8, Boat 2 returns as Boat 2, Cow
    // 8. Town has no values and is dropped.
    const auto table = Stored<float>({{EPlace::Lake, {{EThing::Boat, 9.f}, {EThing::Cow, 1.f}}},
        {EPlace::Town, {}}, {EPlace::Farm, {{EThing::Cow, 8.f}, {EThing::Boat, 2.f}}}});
    const Matrix<float>::Values expected{{EPlace::Lake, {{EThing::Boat, 9.f}, {EThing::Cow, 1.f}}},
        {EPlace::Farm, {{EThing::Boat, 2.f}, {EThing::Cow, 8.f}}}};
    EXPECT_EQ(table.ValuesDict(), expected);
    EXPECT_TRUE(Stored<float>({{EPlace::Town, {}}}).ValuesDict().empty());
}

TEST(MatrixMetadata, ListsAsValues) {
    using Lists = std::vector<int>;
    const Matrix<Lists>::Values values{{EPlace::Town, {{EThing::Bus, {1, 2}}, {EThing::Cow, {3}}}}};
    const auto table = Stored<Lists>(values);
    EXPECT_EQ(table.ValuesDict(), values);
    EXPECT_NE(Engine::ToJson(table, Engine::SettingsJson)
                  .find(R"("m_MatrixDataJson":"[{\"Values\":[[1,2],[3]]}]")"),
        std::string::npos);
}

TEST(MatrixMetadata, RefusesRowsThatDoNotFit) {
    Matrix<float> table;
    // Both rows have one value, but under different columns, so equal lengths are not enough.
    table.SetValuesDict({{EPlace::Town, {{EThing::Bus, 1.f}}}, {EPlace::Farm, {{EThing::Cow, 1.f}}}});
    EXPECT_THROW(table.Serialize(), std::invalid_argument);
    // One column key meets a row of two values: the text loads, and Deserialize throws.
    ASSERT_TRUE(
        Engine::FromJson(R"({"m_Keys1":[0],"m_Keys2":[0],"m_MatrixData":[{"Values":[1,2]}]})", table));
    EXPECT_THROW(table.Deserialize(), std::runtime_error);
}
