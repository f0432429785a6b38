/*
 * Checks how a data store finds, lists, counts and draws records, and how tables are read from
 * bundles and JSON. Small record types and the helpers Table, Group and Record build the tables,
 * and Store loads them in its constructor. Most tests use Shop, whose plain table and groups
 * overlap on purpose: the id t1 stands in both, which shows where a lookup goes first. Failures
 * are checked by their exact message through Message.
 */
#include "Engine/Assets/Bundle.h"
#include "Engine/Core/Json.h"
#include "LogCapture.h"
#include "TVK/DataImport/ImportAttributes.h"
#include "TVK/DataStore/DataAssets.h"
#include "TVK/DataStore/DataStore.h"
#include "TVK/DataStore/MetadataMultidimensionalArrays.h"
#include <gtest/gtest.h>

using namespace TVK;

namespace {

// The names must match those of the record types and the kind given to a table: a table of kind
// "Tools" is refused.
enum class EKind { Tool, Animal, Plant, Rule };

struct Tool : Asset {
    Tool() = default;
    Tool(const std::string& id, std::string name) {
        Init(id);
        AssetName = std::move(name);
    }
    // The namespace plays no part in finding the table, which goes by the bare name Tool.
    static void Describe(Engine::TypeBuilder<Tool>& type) { type.Namespace("Shop.Data").Base<Asset>(); }
};
struct Animal : Asset {
    static void Describe(Engine::TypeBuilder<Animal>& type) { type.Base<Asset>(); }
};
// A kind that Shop has no table for, used to see what each method does then.
struct Plant : Metadata {
    static void Describe(Engine::TypeBuilder<Plant>& type) { type.Base<Metadata>(); }
};
struct Rule : Metadata {
    static void Describe(Engine::TypeBuilder<Rule>& type) { type.Base<Metadata>(); }
};
// Has no entry in EKind, so asking for it by type alone throws.
struct Nameless : Metadata {
    static void Describe(Engine::TypeBuilder<Nameless>& type) { type.Base<Metadata>(); }
};

using Tables = std::vector<std::shared_ptr<MetadataCollection>>;

struct Store final : DataStore<EKind> {
    // The tables have to be in place before Load, which fetches them through
    // LoadMetadataCollections. Errors in them are thrown out of this constructor.
    explicit Store(Tables tables) : m_Tables(std::move(tables)) { Load(); }
    Tables LoadMetadataCollections() override { return m_Tables; }

private:
    Tables m_Tables;
};

template <class T = MetadataCollection>
std::shared_ptr<T> Table(std::string kind, std::vector<std::shared_ptr<Metadata>> records) {
    auto table = std::make_shared<T>();
    table->CollectionType = std::move(kind);
    table->SetCollection(std::move(records));
    return table;
}

// Like Table, but with a group name; several groups of one kind may stand side by side if their
// names differ.
std::shared_ptr<MetadataCollection> Group(
    std::string kind, std::string name, std::vector<std::shared_ptr<Metadata>> records) {
    auto table = Table<MetadataCollectionGrouped>(std::move(kind), std::move(records));
    table->Group = std::move(name);
    return table;
}

template <class T = Tool>
std::shared_ptr<Metadata> Record(const std::string& id, std::string name = {}) {
    auto record = std::make_shared<T>();
    record->Init(id);
    // Records that aren't assets have no name, so for them the argument is dropped.
    if constexpr (std::is_base_of_v<Asset, T>) record->AssetName = std::move(name);
    return record;
}

// Puts a space after each id, also the last, so expected texts end with one.
template <class T>
std::string Ids(const std::vector<const T*>& records) {
    std::string ids;
    for (const T* record : records)
        ids += record->UniqueId + " ";
    return ids;
}

/// Tools stand in a plain table and in two groups, animals in groups only.
Store Shop() {
    return Store({Table("Tool", {Record("t0", "saw"), Record("t1", "axe")}),
        Group("Tool", "old", {Record("t1", "old axe"), Record("t2", "pick")}),
        Group("Animal", "wild", {Record<Animal>("a0", "fox")}),
        Group("Animal", "tame", {Record<Animal>("a1", "cat"), Record<Animal>("a2", "dog")})});
}

// Gives the text of the expected kind of exception. One of another type passes through and fails
// the test.
template <class Failure, class Function>
std::string Message(const Function& function) {
    try {
        function();
    } catch (const Failure& failure) {
        return failure.what();
    }
    return "nothing was thrown";
}

}

TEST(DataStore, FindsInThePlainTableThenInTheGroups) {
    const Store store = Shop();
    // Both tables with a t1 could answer; the plain one wins over "old axe". The id t2 stands only
    // in a group and is still found.
    EXPECT_EQ(store.GetMetadata<Tool>(EKind::Tool, "t1")->AssetName, "axe");
    EXPECT_EQ(store.GetMetadata<Tool>("t2")->AssetName, "pick");
    EXPECT_EQ(store.GetMetadata<Tool>("T2"), nullptr);
    EXPECT_EQ(store.GetMetadata<Plant>("p0"), nullptr);
    EXPECT_EQ(store.GetAssetByAssetName<Animal>("dog")->UniqueId, "a2");

    // If there is a plain table, the list is that table alone. Animals have none, so their groups
    // are joined in order. The count below follows the same rule.
    EXPECT_EQ(Ids(store.GetMetadataCollectionArray<Tool>(EKind::Tool)), "t0 t1 ");
    EXPECT_EQ(Ids(store.GetMetadataCollectionArray<Metadata>(EKind::Animal)), "a0 a1 a2 ");
    EXPECT_EQ(Ids(store.GetMetadataCollectionArray<Animal>(EKind::Animal, "tame")), "a1 a2 ");
    EXPECT_EQ(store.GetNumMetadatasForType(EKind::Tool), 2);
    EXPECT_EQ(store.GetNumMetadatasForType(EKind::Animal), 3);
    // The ids, unlike the list above, come from the plain table and the groups together, so t1
    // appears twice.
    EXPECT_EQ(store.GetMetadataIds(EKind::Tool), (std::vector<std::string>{"t0", "t1", "t1", "t2"}));
    EXPECT_EQ(store.GetMetadataCollection(EKind::Animal), nullptr);
    EXPECT_EQ(store.GetMetadataCollection(EKind::Animal, "sold"), nullptr);
    EXPECT_EQ(Message<std::runtime_error>([&] { store.GetMetadataCollectionArray<Plant>(EKind::Plant); }),
        "Could not find collection for type Plant");
}

TEST(DataStore, FindsSeveralAtOnce) {
    const Store store = Shop();
    // The order is that of the table, not of the request.
    EXPECT_EQ(Ids(store.GetMetadataByIds<Tool>({"t1", "t0"})), "t0 t1 ");
    EXPECT_EQ(Ids(store.GetAssetsByNames<Animal>({"dog", "fox"})), "a0 a2 ");
    // Without a table the result is empty, while an id missing from an existing table throws.
    EXPECT_TRUE(store.GetMetadataByIds<Plant>({"p0"}).empty());
    // The name pick exists only in a group, and with a plain table present the groups aren't
    // searched here. The message names all that were asked for, not just the missing one.
    EXPECT_EQ(Message<std::invalid_argument>([&] { store.GetAssetsByNames<Tool>({"saw", "axe", "pick"}); }),
        "DataStore: GetAssetsByNames: not all assets were found! names: saw, axe, pick");
    EXPECT_EQ(Message<std::invalid_argument>([&] { store.GetMetadataByIds<Animal>({"a9"}); }),
        "DataStore: GetMetadataByIds: not all metadata was found! ids: a9");
}

TEST(DataStore, KnowsTheKindOfARecord) {
    const Store store = Shop();
    EXPECT_EQ(store.GetMetadataType(*store.GetMetadata<Tool>("t1")), EKind::Tool);
    // The record t2 can be found by id, but its kind can't be told, because it stands only in a
    // group.
    EXPECT_EQ(Message<std::runtime_error>([&] { store.GetMetadataType(*store.GetMetadata<Tool>("t2")); }),
        "DataStore.GetMetadataType: Metadata type was unknown! data: t2");
    // A record that exists but has another type is an error, not a null.
    EXPECT_THROW(store.GetMetadata<Animal>(EKind::Tool, "t0"), std::bad_cast);
    EXPECT_THROW(store.GetMetadata<Nameless>("n"), std::invalid_argument);
}

TEST(DataStore, DrawsEachGroupAsOften) {
    const Store store = Shop();
    // A fixed seed makes the draws the same on each run.
    Engine::Random::Seed(1);
    int wild = 0;
    for (int i = 0; i < 1000; ++i) {
        // The draw picks a group first and then a record in it. So a0, alone in its group, comes
        // up about 500 times in 1000. An even draw over the three animals would give about 333,
        // which is outside the tolerance.
        wild += store.GetMetadataRandom<Animal>(EKind::Animal)->UniqueId == "a0";
        // Tools have a plain table, so the groups, and with them t2, take no part.
        EXPECT_NE(store.GetMetadataRandom<Tool>(EKind::Tool)->UniqueId, "t2");
    }
    EXPECT_NEAR(wild, 500, 100);
    EXPECT_EQ(store.GetMetadataRandom<Tool>(EKind::Animal), nullptr);
    EXPECT_EQ(store.GetMetadataRandom<Plant>(EKind::Plant), nullptr);
}

TEST(DataStore, Singletons) {
    // The store made here is a temporary that lasts until the end of the whole expression, which
    // is long enough to read the record's id from it.
    const auto singleton = [](std::vector<std::shared_ptr<Metadata>> records) {
        return std::make_unique<Store>(Tables{
            Table<MetadataSingleton>("Rule", std::move(records)), Table("Plant", {Record<Plant>("p0")})});
    };
    EXPECT_EQ(singleton({Record<Rule>("r0")})->GetMetadataSingleton<Rule>()->UniqueId, "r0");
    // A record of the wrong type gives null, and so does a plain table that isn't a singleton, on
    // the next line.
    EXPECT_EQ(singleton({Record<Plant>("p1")})->GetMetadataSingleton<Rule>(), nullptr);
    EXPECT_EQ(singleton({Record<Rule>("r0")})->GetMetadataSingleton<Plant>(), nullptr);
    // The singleton table gives its one record whatever id is asked for.
    EXPECT_EQ(singleton({Record<Rule>("r0")})
                  ->GetMetadataCollection<MetadataSingleton>(EKind::Rule)
                  ->GetMetadata<Rule>("any")
                  ->UniqueId,
        "r0");
    EXPECT_EQ(Message<std::runtime_error>(
                  [&] { singleton({Record<Rule>("r0"), Record<Rule>("r1")})->GetMetadataSingleton<Rule>(); }),
        "MetadataSingleton: Collection did not contain exactly one record");
}

TEST(DataStore, RefusesTablesThatDoNotFit) {
    // In turn: a kind that isn't in EKind, two plain tables of one kind, and two groups with the
    // same kind and name.
    for (const Tables& tables : {Tables{Table("Tools", {})}, Tables{Table("Tool", {}), Table("Tool", {})},
             Tables{Group("Tool", "a", {}), Group("Tool", "a", {})}}) {
        EXPECT_THROW(Store store(tables), std::invalid_argument);
    }
}

TEST(DataAssets, TablesComeOutOfBundlesByTheirClass) {
    // The classes must be registered before the bundle is read, since its assets name them in
    // $type.
    DataAssets::Register();
    Engine::Types::Register<Tool>();
    Engine::BundleWriter writer;
    writer.Add("DataStore/Tool.asset",
        DataAssets::ToBytes(Table("Tool", {Record("t0", "saw"), Record("t1", "axe")})));
    // An asset of an unknown class is left out with a line in the log and doesn't stop the others
    // from loading.
    writer.Add("DataStore/Other.asset", R"({"$type":"Unknown, Varnley2"})");
    writer.Add("DataStore/Notes.txt", "no asset");
    const auto bundle = Engine::Bundle::FromMemory(writer.Finish());

    const LogCapture log;
    const auto tables = bundle->LoadAll<MetadataCollection>();
    ASSERT_EQ(tables.size(), 1u);
    EXPECT_EQ(Ids(tables[0]->GetCollection<Tool>()), "t0 t1 ");
    // The same pointer as before: an asset already loaded isn't made a second time. Asking for it
    // as a class that it doesn't have gives null.
    EXPECT_EQ(bundle->Load<ImportableDataAsset>("DataStore/Tool.asset"), tables[0]);
    EXPECT_EQ(bundle->Load<MetadataSingleton>("DataStore/Tool.asset"), nullptr);
    EXPECT_TRUE(log.Contains("The content DataStore/Other.asset can't be read"));
}

namespace {

// Three lists with different import attributes, to show which of them is kept as text.
struct Puzzle : MetadataMultidimensionalArrays {
    std::vector<std::vector<int>> Grid;
    std::vector<std::vector<int>> Unmarked;
    std::vector<int> Flat;

    static void Describe(Engine::TypeBuilder<Puzzle>& type) {
        // The nested list with the ranged attribute is the one that gets stored; Unmarked is
        // nested as well but has another attribute.
        type.Base<MetadataMultidimensionalArrays>().Field("Grid", &Puzzle::Grid, RangedImportAttribute());
        type.Field("Unmarked", &Puzzle::Unmarked, ArrayImportAttribute())
            .Field("Flat", &Puzzle::Flat, SimpleImportAttribute());
    }
};

}

TEST(MetadataMultidimensionalArrays, KeepsNestedListsAsTexts) {
    Engine::Types::Register<Puzzle>();
    Puzzle puzzle;
    puzzle.Grid = {{1, 2}, {3}};
    puzzle.Unmarked = {{4}};
    // Has to run before ToJson, because it writes the nested lists into m_ArrayData, with the
    // field's name at the same position in m_ArrayFieldNames. {{1, 2}, {3}} becomes the text
    // [[1,2],[3]].
    puzzle.OnBeforeSerialize();
    const std::string stored = Engine::ToJson(puzzle, Engine::SettingsJson);
    EXPECT_EQ(stored, R"({"m_ArrayData":["[[1,2],[3]]"],"m_ArrayFieldNames":["Grid"],"UniqueId":""})");
    Puzzle loaded;
    ASSERT_TRUE(Engine::FromJson(stored, loaded));
    // Reading brings back just the texts; this step turns them into Grid again. Unmarked was never
    // written, so it stays empty.
    loaded.OnAfterDeserialize();
    EXPECT_EQ(loaded.Grid, puzzle.Grid);
    EXPECT_TRUE(loaded.Unmarked.empty());
}
