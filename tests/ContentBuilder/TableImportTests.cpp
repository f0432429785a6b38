/*
 * Gives small tables to the importer and checks both the assets it builds and the wording of its
 * complaints. The types below describe their fields with import attributes, and the fixture
 * registers them so that a table finds its type by name, as tables/Boat.table finds Boat. Reading
 * the text and building the assets are two steps that report into one list of problems, which
 * grows during a test.
 */
#include "Engine/Core/Math.h"
#include "TVK/DataImport/ImportAttributes.h"
#include "TVK/DataStore/MatrixMetadata.h"
#include "TVK/DataStore/MetadataCollection.h"
#include "TableImport.h"
#include <gmock/gmock.h>

using namespace TVK;
using testing::HasSubstr;

namespace {

enum class ESize { Small, Medium, Large };
// Each value is a bit of its own, so a cell can name several: "Wheel,Bell" gives 1 + 4 = 5.
enum class EParts { Wheel = 1, Sail = 2, Bell = 4 };
// Count follows the real entries. A complete Fruit table has no row for it.
enum class EFruit { GreenApple, Pear, Count };

// Has a field for each form of cell that the tests try. Size and Price start with values other
// than the first entry and zero, so that a cell left empty can be told from one that was read as
// nothing.
struct Boat : Asset {
    std::string Title;
    ESize Size = ESize::Medium;
    EParts Parts{};
    int Price = 7;
    bool Afloat = false;
    Engine::Color Paint;
    std::vector<std::string> Crew;
    std::array<int, 3> Levels{};
    std::array<float, 2> Tilt{};
    int Hidden = 0;

    static void Describe(Engine::TypeBuilder<Boat>& type) {
        // Title alone is marked with true, and its empty cell is the one reported as a missing
        // name; an empty Size or Cost is fine. The unique id of a row is built from it too.
        type.Base<Asset>().WrittenField("Title", &Boat::Title, SimpleImportAttribute(true));
        type.WrittenField("Size", &Boat::Size, SimpleImportAttribute())
            .WrittenField("Parts", &Boat::Parts, SimpleImportAttribute());
        // The column is called Cost in tables and in problems, while the field stays Price.
        type.WrittenField("Price", &Boat::Price, SimpleImportAttribute(false, "Cost"));
        type.WrittenField("Afloat", &Boat::Afloat, SimpleImportAttribute())
            .WrittenField("Paint", &Boat::Paint, ColorImportAttribute());
        // Levels can be filled from three columns, Levels.1 to Levels.3, or from one cell. That
        // cell holds either one value for all places or exactly three.
        type.WrittenField("Crew", &Boat::Crew, SimpleImportAttribute())
            .WrittenField("Levels", &Boat::Levels, RangedImportAttribute());
        // Both conditions are checked after reading: "1, 2" differs but doesn't span zero, "0, 0"
        // is reported because its ends are equal, and "-1, 1" passes.
        type.WrittenField("Tilt", &Boat::Tilt, RangedImportAttribute(),
            ClampImportAttribute(ClampImportAttribute::MustDiffer | ClampImportAttribute::MustSpanZero));
        type.WrittenField("Hidden", &Boat::Hidden);
    }
};

struct Fruit : Metadata {
    std::string Name;
    static void Describe(Engine::TypeBuilder<Fruit>& type) {
        using namespace StringUtils;
        // Ties the rows to EFruit: they must come in the order of its entries, and in this style
        // "Green Apple" in a cell stands for GreenApple.
        type.Base<Metadata>().WrittenField("Name", &Fruit::Name, SimpleImportAttribute(),
            CreateEnumAttribute(Engine::EnumOf<EFruit>(), EStringCase::Retain, EStringStyle::CamelCase));
    }
};

/// None of its fields is marked: all of them are columns.
struct Bird : Metadata {
    std::string Song;
    static void Describe(Engine::TypeBuilder<Bird>& type) {
        type.Base<Metadata>().WrittenField("Song", &Bird::Song);
    }
};
// Nothing but its name links it to Bird. The importer takes it for Bird tables, while Boat, which
// has no such type, gets one of the general collections.
struct BirdCollection : MetadataCollection {
    static void Describe(Engine::TypeBuilder<BirdCollection>& type) { type.Base<MetadataCollection>(); }
};

struct PriceRow : Matrixvalues<float> {
    static void Describe(Engine::TypeBuilder<PriceRow>& type) { type.Base<Matrixvalues<float>>(); }
};
// Keyed by size down the rows and by fruit across the columns, so the heading of its table holds
// entries of EFruit instead of names of fields.
struct Prices : MatrixMetadata<ESize, EFruit, float, PriceRow> {
    static void Describe(Engine::TypeBuilder<Prices>& type) {
        type.Base<MatrixMetadata<ESize, EFruit, float, PriceRow>>();
    }
};

class TableImport : public testing::Test {
protected:
    TableImport() {
        Engine::Types::Register<Boat, Fruit, Bird, BirdCollection, Prices, MetadataCollection,
            MetadataCollectionGrouped, MetadataSingleton>();
    }

    // A table that can't be read gives an empty list. That is why callers take assets with at(0),
    // which throws and fails the test instead of reaching past the end.
    std::vector<ImportedAsset> Import(const std::string& name, std::string_view text) {
        const auto table = TableFile::Read("tables/" + name + ".table", text, problems);
        return table ? ImportTable(*table, problems) : std::vector<ImportedAsset>();
    }

    // Casting to references makes a wrong type throw, so the test fails instead of reading a
    // foreign record. The result refers into the asset, which the caller has to keep alive as long
    // as it uses the record.
    template <class T>
    static const T& RecordOf(const ImportedAsset& asset, std::size_t row) {
        return dynamic_cast<const T&>(
            *dynamic_cast<const MetadataCollection&>(*asset.asset).Collection.at(row));
    }

    // Never emptied within a test, so a later check sees the lines of earlier imports as well.
    Problems problems;
};

}

TEST_F(TableImport, CellsFillTheFields) {
    // Empty lines, the line with # and the indentation don't count as rows. A backslash keeps the
    // next sign from dividing: "Bob\, junior" is one name of the crew and "A\|B" one cell.
    const auto assets = Import("Boat", R"(
        # Two of them
        Title        | AssetName | Size  | Parts      | Cost | Afloat | Paint   | Crew              | Levels.1 | Levels.2 | Levels.3 | Tilt
        Merry Widow  | merry     | Large | Wheel,Bell | -12  | yes    | #FF0000 | Ann, Bob\, junior | 1        | 2        | 3        | -1.5, 2
        A\|B         |           |       |            |      |        | 0,1,0   |                   |          |          |          |
    )");
    EXPECT_THAT(problems.Lines(), testing::IsEmpty());
    ASSERT_EQ(assets.size(), 1u);
    EXPECT_EQ(assets[0].name, "Boat");
    EXPECT_EQ(dynamic_cast<MetadataCollection&>(*assets[0].asset).CollectionType, "Boat");

    const Boat& first = RecordOf<Boat>(assets[0], 0);
    // Made of the type, the number of the row from 0 and the title, all in small letters and
    // without the space.
    EXPECT_EQ(first.UniqueId, "boat_0_merrywidow");
    EXPECT_EQ(first.AssetName, "merry");
    EXPECT_EQ(first.AssetType, "Boat");
    EXPECT_EQ(first.Size, ESize::Large);
    EXPECT_EQ(static_cast<int>(first.Parts), 5);
    EXPECT_EQ(first.Price, -12);
    EXPECT_TRUE(first.Afloat);
    // A colour may be written as #FF0000 or as numbers like 0,1,0; without a fourth value the
    // alpha is 1.
    EXPECT_EQ(first.Paint, (Engine::Color{1, 0, 0, 1}));
    EXPECT_EQ(first.Crew, (std::vector<std::string>{"Ann", "Bob, junior"}));
    EXPECT_EQ(first.Levels, (std::array{1, 2, 3}));
    EXPECT_EQ(first.Tilt, (std::array{-1.5f, 2.f}));

    const Boat& second = RecordOf<Boat>(assets[0], 1);
    EXPECT_EQ(second.UniqueId, "boat_1_a|b");
    // Empty cells leave the field as the type initialises it: Medium and 7.
    EXPECT_EQ(second.Size, ESize::Medium);
    EXPECT_EQ(second.Price, 7);
    EXPECT_EQ(second.Paint, (Engine::Color{0, 1, 0, 1}));
}

TEST_F(TableImport, ReportsEveryWrongCell) {
    const auto assets = Import("Boat",
        "Title | Size   | Cost | Afloat | Levels | Tilt | Hiden\n"
        "A     | Lage   | 1x   | maybe  | 1, 2   | 1, 2 |\n"
        "      | Small  | 99999999999 | no | 5   | 0, 0 |\n"
        "C     | Small  | 5    | no     | 5      | -1, 1 | | too much\n");
    const std::vector<std::string> expected{
        "tables/Boat.table:1: Boat has no column \"Hiden\"",
        "tables/Boat.table:4: Boat, row 2: there are 8 cells for 7 columns",
        "row 0, column Size: \"Lage\" is no (anonymous namespace).ESize; did you mean Large?",
        "row 0, column Cost: \"1x\" is no whole number",
        "row 0, column Afloat: \"maybe\" is no true or false: yes or no was expected",
        "row 0, column Levels: \"1, 2\" has 2 values, 3 were expected",
        "row 0, column Tilt: the ends of the range must lie on both sides of zero",
        "tables/Boat.table:3: Boat, row 1, column Title: the name of the row is missing",
        "row 1, column Cost: \"99999999999\" is no whole number",
        "row 1, column Tilt: the ends of the range must differ",
    };
    for (const std::string& problem : expected)
        EXPECT_THAT(problems.Lines(), testing::Contains(HasSubstr(problem)));
    // The loop finds each expected line in any order; the equal number makes sure that no further
    // problem was reported.
    EXPECT_EQ(problems.Lines().size(), expected.size());
    // Wrong cells don't drop their rows: the third row is still at index 2, although the second
    // has no name.
    EXPECT_EQ(RecordOf<Boat>(assets.at(0), 2).Levels, (std::array{5, 5, 5})); // one value for all places
}

TEST_F(TableImport, TablesTakeSeveralForms) {
    // Here each line is a column and each further cell a row, so B is row 1. Cost has a single
    // cell, and its 3 holds for B too; otherwise B would keep the default of 7.
    const auto sideways = Import("Boat",
        "@sideways\n"
        "Title | A | B\n"
        "Cost  | 3\n"
        "Size  | Small | Large\n");
    EXPECT_EQ(RecordOf<Boat>(sideways.at(0), 1).Price, 3);
    EXPECT_EQ(RecordOf<Boat>(sideways.at(0), 1).Size, ESize::Large);

    // Each @group begins an asset of its own, but the rows are numbered through the whole table: C
    // is at index 1 of the group New and still gets boat_2_c.
    const auto groups = Import("Boat", "Title\n@group Old\nA\n@group New\nB\nC\n");
    ASSERT_EQ(groups.size(), 2u);
    EXPECT_EQ(groups[1].name, "Boat_New");
    EXPECT_EQ(dynamic_cast<MetadataCollectionGrouped&>(*groups[1].asset).Group, "New");
    EXPECT_EQ(RecordOf<Boat>(groups[1], 1).UniqueId, "boat_2_c");

    EXPECT_TRUE(
        std::dynamic_pointer_cast<MetadataSingleton>(Import("Boat", "@singleton\nTitle\nA").at(0).asset));
    const auto birds = Import("Bird", "Song\ntweet");
    EXPECT_TRUE(std::dynamic_pointer_cast<BirdCollection>(birds.at(0).asset));
    EXPECT_EQ(RecordOf<Bird>(birds[0], 0).Song, "tweet");
    EXPECT_THAT(problems.Lines(), testing::IsEmpty());

    // Three imports give four problems, because the misspelt mark in the last one is reported and
    // the table is then found to have no rows as well.
    Import("Boat", "@singleton\nTitle\nA\nB");
    Import("Boats", "Title\nA");
    Import("Boat", "@grup A\n");
    EXPECT_THAT(problems.Lines(),
        testing::ElementsAre(HasSubstr("a singleton has exactly one row"),
            HasSubstr("no kind of content is called Boats; did you mean Boat?"),
            HasSubstr("\"@grup A\" is none of"), HasSubstr("the table has no rows")));
}

TEST_F(TableImport, TwoKeyTables) {
    const auto prices = std::dynamic_pointer_cast<Prices>(
        Import("Prices", "Size | GreenApple | Pear\nSmall | 1 | 2.5\nLarge | 3 |\n").at(0).asset);
    prices->Deserialize();
    // The empty cell for Large and Pear becomes an entry with 0, not a missing entry. Medium has
    // no row and so no entry either, and that is no problem.
    const Prices::Values expected{{ESize::Small, {{EFruit::GreenApple, 1.f}, {EFruit::Pear, 2.5f}}},
        {ESize::Large, {{EFruit::GreenApple, 3.f}, {EFruit::Pear, 0.f}}}};
    EXPECT_EQ(prices->ValuesDict(), expected);
    EXPECT_THAT(problems.Lines(), testing::IsEmpty());

    // A wrong key in the heading, a wrong key of a row and a wrong value are all reported in one
    // go. Columns count from 0, so Apple, after Size, is column 1.
    Import("Prices", "Size | Apple | Pear\nSmal | 1 | x\n");
    EXPECT_THAT(problems.Lines(),
        testing::ElementsAre(HasSubstr(R"(column 1: "Apple" is no)"), HasSubstr("did you mean Small?"),
            HasSubstr(R"(row 0, column Pear: "x" is no number)")));
}

TEST_F(TableImport, EnumerationsFollowTheirTable) {
    Import("Fruit", "Name\nGreen Apple\nPear");
    EXPECT_THAT(problems.Lines(), testing::IsEmpty());
    // Plum pushes itself between the two entries and is reported at row 1. The next table ends too
    // early, which is reported with the word Count though no cell contains it.
    Import("Fruit", "Name\nGreen Apple\nPlum\nPear");
    Import("Fruit", "Name\nGreen Apple");
    EXPECT_THAT(problems.Lines(),
        testing::ElementsAre(HasSubstr(R"(Fruit, row 1, column Name: "Plum" stands where)"),
            HasSubstr(R"("Count" stands where)")));
}
