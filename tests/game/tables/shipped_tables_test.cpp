/*
 * Checks that the rows of the shipped tables fit together, so that ids lead to rows, keys lead to
 * texts and the numbers used by code exist. The fixture creates the TableManager from its
 * template, and the tests read its tables through Tables(). Refers, Products and Texts walk a
 * table with Rows and collect broken references in one set, which the fixture's destructor reports
 * after the test body. Rules that aren't plain references, such as price, order or scene, are
 * checked directly in the tests. Some tests load further tables into the same manager, so what
 * they read depends on the last load.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <cctype>
#include <concepts>
#include <filesystem>
#include <map>
#include <ranges>
#include <regex>
#include <set>
#include <tuple>

#include "core/global_util.h"
#include "core/settings/game_option.h"
#include "engine/base/type_name.h"
#include "engine/scene/assets.h"
#include "engine/widgets/atlas.h"
#include "kit/headless_game.h"
#include "net/network_manager.h"
#include "player/place/world_map_area.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/collection_tables.h"
#include "tables/rows/crafting_tables.h"
#include "tables/rows/enchant_item_builder.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/event_tables.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/guide_tables.h"
#include "tables/rows/guild_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/quest_tables.h"
#include "tables/rows/raid_tables.h"
#include "tables/rows/result_tables.h"
#include "tables/rows/shop_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/rows/system_tables.h"
#include "tables/rows/text_tables.h"
#include "tables/table_manager.h"
#include "world/travel/point_info.h"

using testing::IsEmpty;
using testing::IsSupersetOf;

namespace {

// The three overloads give the same kind of list for a table with one key, a table with two keys
// and rows picked by hand. Refers and Column can therefore be written once for all of them.
template <class T>
std::vector<const T*> Rows(const TableParser<T>& table) {
  return table.GetDatas();
}
template <class T>
std::vector<const T*> Rows(const TableParserTwokey<T>& table) {
  return table.GetAllList();
}
// Lets a test check a few chosen rows, as MaterialsLeadToTheirUse does with one material at a
// time.
template <class T>
std::vector<const T*> Rows(const std::vector<const T*>& rows) {
  return rows;
}

// Returns true if the table has that id: as a row, a group of rows, the second key of a row, or an item of
// any kind.
template <class T, class Key>
bool Has(const TableParser<T>& table, const Key& key) {
  return table.GetData(key) != nullptr;
}
// In a table with two keys a plain id means the first key, which names a group. The group counts
// as present once it has at least one row.
template <class T>
bool Has(const TableParserTwokey<T>& table, std::int32_t id) {
  return !table.GetGroupData(id).empty();
}
// Wrapping a table in this type selects the overload of Has that searches the second key. It holds
// only a reference, so the table has to outlive it.
template <class T>
struct SecondKeys {
  const TableParserTwokey<T>& table;
};
template <class T>
bool Has(const SecondKeys<T>& keys, std::int32_t key) {
  return keys.table.GetDataTwoKey(key) != nullptr;
}
// Returns true if a column that isn't its table's key has that value.
template <class Key>
bool Has(const std::set<Key>& keys, const Key& key) {
  return keys.contains(key);
}
// Collects the distinct values of one column, for targets that aren't found by a table's key.
// Unlike Refers it keeps 0 and empty values. Duplicates collapse, which Stages uses to prove that
// stage ids are unique.
template <class Table, class Row, class Key>
std::set<Key> Column(const Table& table, Key Row::* field) {
  std::set<Key> keys;
  for (const auto* row : Rows(table)) keys.insert(row->*field);
  return keys;
}
// Empty tag that stands for "an item of some kind" as a target of Refers, for columns that hold
// ids without a kind beside them.
struct AnyItem {};

// The kind selects the table in which the id has to exist, so the same id can be right for one
// kind and wrong for another. Kind 6 and other kinds without a case give false, which makes each
// nonzero id of such a kind a fault. TableManager::instance must be set before the call.
bool HasProduct(std::int32_t kind, std::int32_t id) {
  const auto& tables = *TableManager::instance;
  switch (kind) {
    case 0:
      return Has(tables.tableDataWealth, id);
    case 1:
      return Has(tables.tableBaseItemInfo, id);
    case 2:
      return Has(tables.tableMaterialItem, id);
    case 3:
      return Has(tables.tableDataUpgradeItem, id);
    case 4:
      return Has(tables.tableDataGachaItem, id);
    case 5:
      return Has(tables.tableDataShopItem, id);
    case 7:
      return Has(tables.tableDataSkillSecretBook, id);
    default:
      return false;
  }
}
// Tries kinds 0 to 7, as the end of iota is exclusive. A new kind from 8 on needs a larger range
// here as well as a case in HasProduct. This check is weaker than Products, because an id found
// under a different kind passes too.
bool Has(AnyItem, std::int32_t id) {
  return std::ranges::any_of(std::views::iota(0, 8), [id](auto kind) { return HasProduct(kind, id); });
}

// The tables that ship with the client. Each id must belong to an existing row, and each key to a text. 0 and
// "" stand for nothing.
class ShippedTables : public HeadlessGame {
 protected:
  // The server mode is set first, so that it is already in place when the TableManager comes to
  // life. Copying the template also sets TableManager::instance, on which Tables() and HasProduct
  // rely.
  ShippedTables() {
    NewObject("GameOption").Add<GameOption>().servermode = e_Server_Mode::KW;
    LoadTemplate("prefabs/dontdestroy/TableManager")->Copy();
  }
  // Runs after each test body, so one run lists every broken reference that the test collected
  // instead of stopping at the first. The two log checks apply to every test as well, including
  // files that a test loads itself. A test without a visible expectation can therefore still fail
  // here.
  ~ShippedTables() override {
    EXPECT_THAT(faults, IsEmpty());
    EXPECT_FALSE(Logged("is not exist"));
    EXPECT_FALSE(Logged("is no "));
  }

  // The reference stays valid when a test loads other tables into the manager, and then shows the
  // new content.
  const TableManager& Tables() const { return *TableManager::instance; }

  // The column may hold a number, a string or a list of them, as Check unpacks it. The lambda is
  // generic because the key can be a number or a string, and the type of the key and target
  // selects the overload of Has. A field of a base class works too, as with
  // ITableData::reference_id.
  template <class Table, class Row, class Value, class Target>
  void Refers(const Table& table, Value Row::* field, const Target& target) {
    for (const auto* row : Rows(table))
      Check(*row, row->*field, [&](const auto& key) { return Has(target, key); });
  }

  // Checks ids whose kind of product is in another column.
  template <class Table, class Row, class Kinds, class Ids>
  void Products(const Table& table, Kinds Row::* kinds, Ids Row::* ids) {
    // Both columns must have the same shape: a single kind with a single id, or lists in which
    // equal positions belong together.
    for (const auto* row : Rows(table)) CheckProducts(*row, row->*kinds, row->*ids);
  }

  // Runs Refers once for each field against the common texts. Quest texts are in
  // tableLocalizeQuest, so columns with their keys must call Refers with that table instead.
  template <class Table, class Row, class... Keys>
  void Texts(const Table& table, Keys Row::*... fields) {
    (Refers(table, fields, Tables().tableLocalize), ...);
  }

 private:
  // Numbers and strings are looked up, and other values are treated as lists and checked element
  // by element, however deeply nested. For a column {0, 5} only 5 is looked up. Strings need their
  // own branch before the last one: otherwise they would be walked letter by letter, and each
  // letter would count as a number.
  template <class Row, class Value, class Known>
  void Check(const Row& row, const Value& value, const Known& known) {
    if constexpr (std::integral<Value>) {
      if (value != 0 && !known(value)) Fault(row, std::to_string(value));
    } else if constexpr (std::same_as<Value, std::string>) {
      // Text columns can write "nothing" as "0" as well as "", so both are skipped.
      if (!value.empty() && value != "0" && !known(value)) Fault(row, value);
    } else {
      for (const auto& element : value) Check(row, element, known);
    }
  }

  // Walks both values by the same index until a single id is left. With kinds {1, 0} and ids {7,
  // 0}, it looks for 7 among the kind 1 items and skips the second pair because its id is 0. The
  // list of kinds must be at least as long as the list of ids, since the ids set the length.
  template <class Row, class Kind, class Id>
  void CheckProducts(const Row& row, const Kind& kind, const Id& id) {
    if constexpr (std::integral<Id>)
      Check(row, id, [kind](auto product) { return HasProduct(kind, product); });
    else
      for (std::size_t i = 0; i < id.size(); ++i) CheckProducts(row, kind[i], id[i]);
  }

  // Names the row's type, its id and the missing value, which is enough to find the cell in the
  // data. Equal messages merge in the set, for example when several rows of one group share an id
  // and miss the same target.
  void Fault(const ITableData& row, const std::string& missing) {
    faults.insert(fmt::format("{} {} names {}", TypeName(typeid(row)), row.reference_id, missing));
  }

  std::set<std::string> faults;
};

} // namespace

// Equipment, materials, stones, currencies and boxes refer to each other and to status ids. After
// the plain references come rules on options and enchanting that a lookup alone can't express.
TEST_F(ShippedTables, Items) {
  const auto& t = Tables();
  using Item = TableDataBaseItem;
  Texts(t.tableBaseItemInfo, &Item::name_kor, &Item::sub_name, &Item::unEquipItem_Desc);
  Refers(t.tableBaseItemInfo, &Item::job, t.tableBaseCharacter);
  Refers(t.tableBaseItemInfo, &Item::exp_id, t.tableDataLevelUpExpItem);
  Refers(t.tableBaseItemInfo, &Item::setGroup, t.tableDataSetOption);
  Refers(t.tableBaseItemInfo, &Item::dropitem_link, t.tableDropLink);
  Refers(t.tableBaseItemInfo, &Item::rand_wealth_type, t.tableDataWealth);
  Refers(t.tableBaseItemInfo, &Item::disassemble_item, AnyItem());
  Refers(t.tableBaseItemInfo, &Item::option_main_type, t.tableDataStatusID);
  Refers(t.tableBaseItemInfo, &Item::option_sub_type, t.tableDataStatusID);
  // One loop can cover these columns because their member pointers share one type. All six have to
  // name materials.
  for (auto scroll : {&Item::enchant_item_id, &Item::enchant_protect_item_id,
                      &Item::enchant_plus_enchant_item_id, &Item::enchant_guard_item_id,
                      &Item::transcendence_rate_item_id, &Item::transcendence_protect_item_id})
    Refers(t.tableBaseItemInfo, scroll, t.tableMaterialItem);
  // Together with the check of upgrade_id below, this covers both directions: each item has
  // level-up data, and each upgrade leads to an existing item.
  Refers(t.tableBaseItemInfo, &Item::id, t.tableDataItemLevelUpInfo);
  for (const Item* item : t.tableBaseItemInfo.GetDatas()) {
    // An item may not give the same option twice, counting its main option. The multiset keeps
    // duplicates and sorts them side by side, where adjacent_find sees them. Main option 3 with
    // sub options {5, 3, 0, 0} becomes {3, 3, 5} and fails.
    std::multiset<std::int32_t> options(item->option_sub_type.begin(), item->option_sub_type.end());
    options.insert(item->option_main_type);
    // Removes every 0 at once. Otherwise two empty option slots would look like a duplicate.
    options.erase(0);
    EXPECT_TRUE(std::ranges::adjacent_find(options) == options.end()) << item->reference_id;
  }

  // `safe_enchant_grade` has to be the level up to which no great failure can destroy the item.
  for (const Item* item : t.tableBaseItemInfo.GetDatas()) {
    // Counting down leaves the value set by the lowest risky level. If levels 5 and 8 can destroy
    // the item, safe is first 7 and then 4. Without a risky level it stays 0, so the column must
    // hold 0 in that case too.
    int safe = 0;
    for (int level = item->enchant_max_level; level > 0; --level) {
      const auto step = TableDataEnchantItemBuilder::GetData(item->reference_id, level);
      if (step && step->perfect_fail_rate > 0) safe = level - 1;
    }
    // Items without a first enchant step can't be enchanted, so their column isn't compared.
    if (TableDataEnchantItemBuilder::GetData(item->reference_id, 1))
      EXPECT_EQ(item->safe_enchant_grade, safe) << item->reference_id;
  }

  using Step = TableDataItemLevelUpInfo;
  Refers(t.tableDataItemLevelUpInfo, &Step::upgrade_id, t.tableBaseItemInfo);
  Refers(t.tableDataItemLevelUpInfo, &Step::upgrade_stone_id, t.tableDataUpgradeItem);
  Refers(t.tableDataEnchantData, &TableDataEnchantData::reference_id, t.tableBaseItemInfo);
  // One edition uses the first grade's values for all grades, the other one has values for each grade.
  for (const auto* item : t.tableBaseItemInfo.GetDatas()) {
    // The thousands of an id rise with the grade, so subtracting (grade - 1) * 1000 gives the
    // item's first grade: 11013001 of grade 3 leads to 11011001. If that one has enchant values
    // and the item names a guard item, the item needs a row under its own id.
    const auto& values = t.tableDataEnchantData;
    if (item->enchant_guard_item_id != 0 && values.GetData(item->reference_id - (item->grade - 1) * 1000))
      EXPECT_TRUE(values.GetData(item->reference_id)) << item->reference_id;
  }
  Refers(t.tableDataEnchantDefine, &TableDataEnchantDefine::costIndex, t.tableDataWealth);
  Refers(t.tableDataEnchantDefine, &TableDataEnchantDefine::effectGrade, t.tableDataClientEnchantEffectColor);
  Refers(t.tableDataEnchantAddAbility, &TableDataEnchantAddAbility::option1type, t.tableDataStatusID);
  Refers(t.tableDataRandomOption, &TableDataRandomOption::reference_id, t.tableDataStatusID);
  Refers(t.tableDataSetOption, &TableDataSetOption::option_id, t.tableDataStatusID);
  Refers(t.tableDataOptionSlot, &TableDataOptionSlot::openCost_Types, t.tableDataWealth);
  Refers(t.tableDataOptionSlot, &TableDataOptionSlot::openItem_Types, AnyItem());
  Refers(t.tableDataItemAttribution, &TableDataItemAttribution::fee_value, t.tableDataWealth);

  using Material = TableDataMaterialItem;
  Texts(t.tableMaterialItem, &Material::name_kor, &Material::item_desc, &Material::sub_name,
        &Material::Specal_Materia_Localize);
  Refers(t.tableMaterialItem, &Material::questID, t.tableDataQuestScroll);
  // MovePortal names one place, which is the second key of the map objects. Their first key is the
  // map.
  Refers(t.tableMaterialItem, &Material::MovePortal, SecondKeys{t.tableDataBaseMapObject});
  using Stone = TableDataUpgradeItem;
  Texts(t.tableDataUpgradeItem, &Stone::name_kor, &Stone::item_desc, &Stone::sub_name);
  Refers(t.tableDataUpgradeItem, &Stone::upgrade_id, t.tableDataUpgradeItem);
  Refers(t.tableDataUpgradeItem, &Stone::option_type, t.tableDataStatusID);
  using Wealth = TableDataWealth;
  Texts(t.tableDataWealth, &Wealth::name_kor, &Wealth::wealth_usage, &Wealth::wealth_usage100,
        &Wealth::desc_idx);
  Texts(t.tableDataGachaItem, &TableDataGachaItem::name, &TableDataGachaItem::desc);
  using Content = TableDataGachaPackageReward;
  Products(t.tableGachaPackageReward, &Content::product_type, &Content::item_id);
  // A box's group of contents has the id of the box itself, so each group must also be an item.
  Refers(t.tableGachaPackageReward, &Content::group_id, AnyItem());

  // A known value shows that the builder really combines the tables for a level. A level out of
  // range and an unknown item both give an empty result instead of a row with zeros.
  EXPECT_EQ(TableDataEnchantItemBuilder::GetData(11011001, 10)->atkDmg_min, 144);
  EXPECT_FALSE(TableDataEnchantItemBuilder::GetData(11011001, 99));
  EXPECT_FALSE(TableDataEnchantItemBuilder::GetData(99, 10));
}

// The meaning of some columns depends on the kind of material.
TEST_F(ShippedTables, MaterialsLeadToTheirUse) {
  const auto& t = Tables();
  using Material = TableDataMaterialItem;
  // Values of the column type for which other columns change their meaning.
  constexpr int soul = 25, buff = 26, box = 28;
  for (const auto* material : t.tableMaterialItem.GetDatas()) {
    // A list with a single row, so that Refers can be given a different target for each material.
    const std::vector row{material};
    // For buff materials the column names a world buff, for the others a status id. Checking the
    // whole column against one table would report false faults.
    if (material->type == buff)
      Refers(row, &Material::consum_statusID, t.tableDataWorldBuff);
    else
      Refers(row, &Material::consum_statusID, t.tableDataStatusID);

    // The order of the cases matters: type is tested before Fatory_Type, so a soul or a box is
    // never read as a ticket or a recipe. For a soul JopId1 is a journal page, and for a box its
    // own id must be a group of contents. With Fatory_Type 1, JopId4 is a place. For the rest all
    // four columns name recipes.
    if (material->type == soul)
      Refers(row, &Material::JopId1, t.tableDataJournalStat);
    else if (material->type == box)
      Refers(row, &Material::id, Column(t.tableGachaPackageReward, &TableDataGachaPackageReward::group_id));
    else if (material->Fatory_Type == 1)
      Refers(row, &Material::JopId4, SecondKeys{t.tableDataBaseMapObject});
    else
      for (auto recipe : {&Material::JopId1, &Material::JopId2, &Material::JopId3, &Material::JopId4})
        Refers(row, recipe, t.tableDataNormalMakeItem);
  }
}

// Guards against the loss of a whole type from the data, which the reference checks wouldn't
// notice.
TEST_F(ShippedTables, HoldAnItemOfEveryKind) {
  const auto& t = Tables();
  // A superset is enough, so the data may add new types without a change here. Column keeps 0, so
  // type 0 must really occur among the items.
  EXPECT_THAT(Column(t.tableBaseItemInfo, &TableDataBaseItem::item_type),
              IsSupersetOf({0, 1, 2, 3, 4, 5, 6, 7, 8, 100, 101, 102, 103, 104, 105, 106, 107}));
  EXPECT_THAT(Column(t.tableMaterialItem, &TableDataMaterialItem::type),
              IsSupersetOf({10, 11, 15, 16, 17, 18, 19, 20, 21, 23, 24, 25, 26, 27, 28, 30, 31, 32,
                            33, 34, 35, 37, 38, 39, 40, 41, 50, 51, 52, 53, 54, 55, 56, 57, 60}));
  EXPECT_THAT(Column(t.tableDataUpgradeItem, &TableDataUpgradeItem::type), IsSupersetOf({12, 13, 36}));
  EXPECT_THAT(Column(t.tableDataSkillSecretBook, &TableDataSkillSecretBook::type), IsSupersetOf({14}));
  EXPECT_GT(t.tableDataWealth.GetCount(), 0); // kind 22 needs no column, because it includes every currency
}

// Covers what shops sell and charge, and what recipes make and use up. Prices name currencies,
// while products carry their kind in a second column.
TEST_F(ShippedTables, ShopsAndRecipes) {
  const auto& t = Tables();
  Texts(t.tableDataShopCategory, &TableDataShopCategory::category_name);
  Refers(t.tableDataShopCategory, &TableDataShopCategory::wealth_id, t.tableDataWealth);
  Refers(t.tableDataShopCategory, &TableDataShopCategory::wealth_id2, t.tableDataWealth);
  Texts(t.tableDataProductNotice, &TableDataProductNotice::itemName, &TableDataProductNotice::itemDesc);
  Texts(t.tableDataEventMissionLimitShop, &TableDataEventMissionLimitShop::desc);
  Texts(t.tableDataTradeCategory, &TableDataTradeCategory::Category_Name);
  Texts(t.tableDataItemCategory, &TableDataItemCategory::Name_Kor, &TableDataItemCategory::Item_Desc);
  Refers(t.tableDataBoxSlotInfo, &TableDataBoxSlotInfo::buy_wealth, t.tableDataWealth);
  Refers(t.tableDataBoxSlotInfo, &TableDataBoxSlotInfo::open_wealth, t.tableDataWealth);
  Refers(t.tableDataWealthCost, &TableDataWealthCost::wealth_type, t.tableDataWealth);
  Refers(t.tableDataResetWealth, &TableDataResetWealth::wealth_type, t.tableDataWealth);

  using Recipe = TableDataNormal_MakeItem;
  Texts(t.tableDataNormalMakeItem, &Recipe::Main_tap_desc, &Recipe::Category_desc,
        &Recipe::Category_group_desc);
  Products(t.tableDataNormalMakeItem, &Recipe::Product_itemType, &Recipe::Item_Idx);
  Refers(t.tableDataNormalMakeItem, &Recipe::JobId, t.tableBaseCharacter);
  Refers(t.tableDataNormalMakeItem, &Recipe::Npc_Id, t.tableDataNPCPlayer);
  // The materials have no column for their kind, so an item of any kind will do. The products
  // above do have one and are checked more strictly.
  Refers(t.tableDataNormalMakeItem, &Recipe::Material_idx, AnyItem());
  Refers(t.tableDataNormalMakeItem, &Recipe::Cost_Idx, t.tableDataWealth);
  Refers(t.tableDataNormalMakeItem, &Recipe::Success_ItemId, t.tableMaterialItem);
}

TEST_F(ShippedTables, FieldsAndCollections) {
  const auto& t = Tables();
  // The columns checked against this name a single place and not the map that contains it, so the
  // second key has to be searched.
  const SecondKeys places{t.tableDataBaseMapObject};
  using Area = TableDataFieldArea;
  Refers(t.tableDataFieldArea, &Area::regionCode, t.tableDataWorldRegion);
  Refers(t.tableDataFieldArea, &Area::sceneNumber, t.tableDataSceneInfo);
  Refers(t.tableDataFieldArea, &Area::basemap_id, t.tableDataBaseMap);
  Refers(t.tableDataSafeZone, &TableDataSafeZone::regionCode, t.tableDataWorldRegion);
  using Gimmick = TableDataWorld_Gimmick;
  Texts(t.tableDataWorldGimmick, &Gimmick::gimmick_name, &Gimmick::openLocalize, &Gimmick::cancleLocalize);
  Refers(t.tableDataWorldGimmickRP, &TableDataWorldGimmickRP::gimmickID, t.tableDataWorldGimmick);
  Refers(t.tableDataWorldGimmickRP, &TableDataWorldGimmickRP::worldMapID, t.tableDataSceneInfo);
  Refers(t.tableDataRandomBossRegion, &TableDataRandomBossRegion::boss_id, t.tableDataWorldMonster);
  Refers(t.tableDataRandomBossRegion, &TableDataRandomBossRegion::wp_id, t.tableDataWayPoint);
  Refers(t.tableDataPKChinaSystem, &TableDataPKChinaSystem::id_color, t.tableDataPKIndicator);

  using Drop = TableDataDropItemGroup;
  Products(t.tableDataDropItemGroup, &Drop::produtType, &Drop::productID);
  Texts(t.tableDataDropItemGroup, &Drop::display_id);
  Refers(t.tableDropLink, &TableDataDropLink::base_map_object_id, places);
  Texts(t.tableDataOrbInfo, &TableDataOrbInfo::name_kor);
  Texts(t.tableDataCollectionBookItem, &TableDataCollectBookItem::categoryName);
  // A category is itself a row of the same table, so each one needs a row with its number.
  Refers(t.tableDataCollectionBookItem, &TableDataCollectBookItem::category, t.tableDataCollectionBookItem);
  Refers(t.tableDataCollectionBookItem, &TableDataCollectBookItem::startItemIdx, t.tableBaseItemInfo);

  using Group = TableDataJournalItem;
  Texts(t.tableDataJournalItem, &Group::mainDesc, &Group::subDesc, &Group::groupDesc,
        &Group::groupRewardDesc);
  using Entry = TableDataJournalItemList;
  Refers(t.tableDataJournalItemList, &Entry::reference_id, t.tableDataJournalItem);
  Products(t.tableDataJournalItemList, &Entry::itemType, &Entry::itemId);
  Refers(t.tableDataJournalItemList, &Entry::mailPath, t.tableDataMailPath);
  using Beast = TableDataJournalStat;
  Texts(t.tableDataJournalStat, &Beast::world_map_string, &Beast::journal_group_name,
        &Beast::journal_monster_name);
  // Links a page to another page of the same table. The last level has 0 here, which Refers skips.
  Refers(t.tableDataJournalStat, &Beast::journal_next_lv, t.tableDataJournalStat);
  Refers(t.tableDataJournalStat, &Beast::item_id, t.tableMaterialItem);
  Refers(t.tableDataJournalStat, &Beast::reward_index, t.tableDataStatusID);
  Refers(t.tableDataJournalStat, &Beast::basemap_id, t.tableDataBaseMap);
  Refers(t.tableDataJournalStat, &Beast::world_portal_id, t.tableDataPortal);
  Refers(t.tableDataJournalStat, &Beast::BaseMapObject_id, places);
  Refers(t.tableDataJournalStat, &Beast::MonsterId, t.tableDataWorldMonster);
  for (const Beast* page : t.tableDataJournalStat.GetDatas()) {
    // Null if the page names no place. A place that doesn't exist is already reported by the
    // reference check above, so skipping it here hides nothing.
    const auto* point = t.tableDataBaseMapObject.GetDataTwoKey(page->BaseMapObject_id);
    // The server only uses the point's price.
    if (point) EXPECT_EQ(page->Move_Ticket_Cnt, point->material_type_count) << page->reference_id;
  }
  Refers(t.tableDataZoneReward, &TableDataZoneReward::reference_id, t.tableDataBaseMap);
  Refers(t.tableDataZoneReward, &TableDataZoneReward::Reward_Item_ID, AnyItem());
}

// Stage results, rewards and next stages all have to lead back to the stage list, which is read
// here from its own file and isn't taken from the TableManager.
TEST_F(ShippedTables, Stages) {
  const auto& t = Tables();
  const TableParser<TableDataStageEvent> stages("Data/Table/GameData/Kestrix/StageEvent");
  using Stage = TableDataStageEvent;
  Texts(stages, &Stage::theme_title, &Stage::theme_story, &Stage::stage_name, &Stage::ingame_uptheme,
        &Stage::ingame_downtheme, &Stage::drop_info_desc);
  Refers(stages, &Stage::id_stageicon, t.tableBaseMonster);
  // Stages name their scene by its name and not by its number, so the names are collected as a
  // column first.
  Refers(stages, &Stage::scene_name, Column(t.tableDataSceneInfo, &TableDataSceneInfo::sceneName));
  // The ids of the stages, used below as the target for every column that names a stage.
  const auto known = Column(stages, &Stage::stageid);
  // The set drops duplicates, so equal sizes mean that no two stages share an id. The signed size
  // avoids comparing signed with unsigned numbers.
  EXPECT_EQ(std::ssize(known), stages.GetCount());
  Refers(stages, &Stage::nextstageid, known);
  for (const Stage* stage : stages.GetDatas()) {
    if (stage->monster_table.empty()) continue; // only heroes fight in the arena
    // The monsters of a stage are in a file of their own, which has to be loaded before its
    // enemies can be checked. The reference t belongs to the same manager and sees the loaded
    // rows.
    TableManager::instance->LoadStageMonster(stage->monster_table);
    EXPECT_GT(t.tableDataStageMonsters.GetCount(), 0) << stage->monster_table;
    // An enemy id of 0 is an empty slot.
    for (const std::int32_t enemy : stage->enemy_id)
      EXPECT_TRUE(enemy == 0 || t.tableDataStageMonsters.GetData(enemy)) << stage->stageid;
    using Monster = TableDataStageMonsters;
    for (const Monster* row : t.tableDataStageMonsters.GetDatas()) {
      // Gadgets don't need a monster row or a status row. Every other entry needs both: one for
      // the monster itself and one for its strength.
      const bool isGadget = row->monster_type == 3;
      EXPECT_TRUE(isGadget || (t.tableBaseMonster.GetData(row->monster_id) &&
                               t.tableMonsterInfo.GetData(row->status_index)))
          << stage->monster_table << " " << row->reference_id;
    }
    for (auto skill : {&Monster::monster_skill1, &Monster::monster_skill2})
      Refers(t.tableDataStageMonsters, skill, t.tableDataSkillInfo);
  }
  // Results have the id of their stage as their own id, so the key column itself is checked. The
  // field is named through ITableData, where it is declared for all rows.
  Refers(t.tableDataStageResult, &ITableData::reference_id, known);
  Refers(t.tableDataStageResult, &TableDataStageResult::next_stage, known);
  Refers(t.tableDataStageResult, &TableDataStageResult::rewardItem, AnyItem());
  Refers(t.tableDataStageResultTrial, &ITableData::reference_id, known);
  Refers(t.tableDataStageResultTrial, &TableDataStageResultTrial::NextStage, known);
  Refers(t.tableDataStageResultSeal, &ITableData::reference_id, known);
  Refers(t.tableDataStageResultSeal, &TableDataStageResultSeal::next_stage, known);
  Refers(t.tableDataStageResultDayDungeon, &ITableData::reference_id, known);
  Refers(t.tableDataStageResultDayDungeon, &TableDataStageResultDayDungeon::NextStageID, known);
  Refers(t.tableDataBattleFieldInfo, &ITableData::reference_id, known);

  using Memory = TableDataStageResultSeal;
  Texts(t.tableDataStageResultSeal, &Memory::stage_main_title, &Memory::stage_story, &Memory::stage_title);
  // Despite its name, this column holds the id of a hero.
  Refers(t.tableDataStageResultSeal, &Memory::stage_type, t.tableBaseCharacter);
  Refers(t.tableDataStageResultSeal, &Memory::cost_id, AnyItem());
  Products(t.tableDataStageResultDayDungeon, &TableDataStageResultDayDungeon::RewardType,
           &TableDataStageResultDayDungeon::RewardID);
  using Floor = TableDataStageResultTrial;
  Products(t.tableDataStageResultTrial, &Floor::FirstRewardType, &Floor::FirstRewardID);
  Products(t.tableDataStageResultTrial, &Floor::RepeatRewardType, &Floor::RepeatRewardID);

  using Dungeon = TableDataSingleDungeon;
  Texts(t.tableDataSingleDungeon, &Dungeon::localize_name, &Dungeon::description);
  Refers(t.tableDataSingleDungeon, &Dungeon::ticket_id, t.tableMaterialItem);
  Refers(t.tableDataSingleDungeon, &Dungeon::cash_id, t.tableDataWealth);
  Refers(t.tableDataSingleDungeon, &Dungeon::cash_id2, t.tableDataWealth);
  Refers(t.tableDataSingleAtk, &TableDataSingleAtk::jobID, t.tableBaseCharacter);
  Refers(t.tableDataRevival, &TableDataRevival::wealthID, t.tableDataWealth);
  // A guild raid has the same id as the scene in which it takes place.
  Refers(t.tableDataGuildRaid, &TableDataGuildRaid::reference_id, t.tableDataSceneInfo);
  Refers(t.tableDataGuildRaid, &TableDataGuildRaid::portalIndex, t.tableDataWayPoint);
  Texts(t.tableDataGuildRaid, &TableDataGuildRaid::raidName);
}

// A raid is spread over several tables: its rules, texts, openings, conditions and waves. The
// checks follow the ids between them and out to scenes, monsters and rewards.
TEST_F(ShippedTables, Raids) {
  const auto& t = Tables();
  using Raid = TableDataWorld_BossRaid;
  Refers(t.tableDataWorldRaidDungeon, &Raid::loadmapID, t.tableDataSceneInfo);
  Refers(t.tableDataWorldRaidDungeon, &Raid::switchID_1, t.tableDataWorldGimmick);
  // The boss is named by its spawn point and not by its monster id.
  Refers(t.tableDataWorldRaidDungeon, &Raid::bossID, t.tableDataWorldMapRP);
  Refers(t.tableDataWorldRaidDungeon, &Raid::boss_angry_buff_id, t.tableDataWorldBuff);
  Refers(t.tableDataWorldRaidDungeon, &Raid::addCondition_id, t.tableDataWorldRaidAddCondition);
  Refers(t.tableDataWorldRaidDungeon, &Raid::clear_reward_group, t.tableDataDropItemGroup);
  // A raid and its texts share one id, so a raid without a row of texts is reported here.
  Refers(t.tableDataWorldRaidDungeon, &Raid::reference_id, t.tableDataWorldRaidLocal);
  using Words = TableDataWorld_BossRaidLocalize;
  Texts(t.tableDataWorldRaidLocal, &Words::dungeon_name, &Words::dunegeon_story, &Words::boss_appear,
        &Words::gimmick_buffApply, &Words::dungeon_win, &Words::view_item_desc, &Words::shield_enable_msg,
        &Words::noti_boss_alarm_desc, &Words::open_time_desc);
  Refers(t.tableDataWorldRaidLocal, &Words::msg_close, t.tableLocalize);
  using Opening = TableDataWorld_BossRaidLotation;
  Refers(t.tableDataWorldRaidLotation, &Opening::indun_id, t.tableDataWorldRaidDungeon);
  Refers(t.tableDataWorldRaidLotation, &Opening::npc_id, t.tableDataNPCPlayer);
  Texts(t.tableDataWorldRaidAddCondition, &TableDataWorld_BossRaidAddCondition::addCondition_local);
  using Condition = TableDataWorld_BossRaidOpenCondition;
  Refers(t.tableDataWorldRaidOpenCondition, &Condition::region_code, t.tableDataWorldRegion);
  Refers(t.tableDataWorldRaidOpenCondition, &Condition::entryMon_1, t.tableDataWorldMonster);
  Refers(t.tableDataWorldRaidWave, &TableDataWorld_BossRaidWave::map_rp_id, t.tableDataWorldMapRP);
  Refers(t.tableDataMMOBossRaidClientMove, &TableDataMMOBossRaidClientMove::baseMapObjectId,
         SecondKeys{t.tableDataBaseMapObject});
  // The number of the row is also the number of its text, so the key is checked against the texts.
  Refers(t.tableDataMMOBossRaidClientMove, &ITableData::reference_id, t.tableLocalize);
  // These two lines check both directions: no monster without a result, and no result for a
  // monster that doesn't exist.
  Refers(t.tableDataWorldMonster, &ITableData::reference_id, t.tableDataMMOResult);
  Refers(t.tableDataMMOResult, &TableDataMMOResult::reference_id, t.tableDataWorldMonster);
  Refers(t.tableDataMMOResult, &TableDataMMOResult::DropItems, t.tableDataDropItemGroup);
}

// Rewards are written in two ways. Where a column gives the kind, Products checks the exact table.
// Where only an id is given, AnyItem accepts an item of any kind.
TEST_F(ShippedTables, RewardsOfGuildsRankingsAndEvents) {
  const auto& t = Tables();
  using Castle = TableDataBaseCastle;
  // A castle, its battle and its region share one id, so the castle's key is looked up in both
  // other tables.
  Refers(t.tableDataBaseCastle, &Castle::reference_id, t.tableDataBaseCastleBattle);
  Refers(t.tableDataBaseCastle, &Castle::reference_id, t.tableDataWorldRegion);
  Refers(t.tableDataBaseCastle, &Castle::rankRewardGroupID, t.tableDataBaseCastleRankReward);
  Refers(t.tableDataBaseCastle, &Castle::scoreRewardmailPath, t.tableDataMailPath);
  Refers(t.tableDataBaseCastle, &Castle::occupyGuildBuffID, t.tableDataWorldBuff);
  Products(t.tableDataBaseCastle, &Castle::scoreRewardType, &Castle::scoreRewardID);
  Texts(t.tableDataBaseCastle, &Castle::desc);
  Texts(t.tableDataBaseCastleBattle, &TableDataBaseCastleBattle::name, &TableDataBaseCastleBattle::desc);
  using Place = TableDataBaseCastleRankReward;
  Products(t.tableDataBaseCastleRankReward, &Place::rewardItemType, &Place::rewardItemID);
  using Daily = TableDataGuildDailyReward;
  Products(t.tableDataGuildDailyReward, &Daily::reward_type, &Daily::reward_id);
  Texts(t.tableDataMailPath, &TableDataMailPath::Mail_title, &TableDataMailPath::Mail_sub);

  using Tier = TableDataRankTier;
  Texts(t.tableDataRankTier, &Tier::name_kor, &Tier::rank_name, &Tier::rank_desc);
  Refers(t.tableDataRankTier, &Tier::rank_buff_id, t.tableDataStatusID);
  using Arena = TableDataResultRank;
  Refers(t.tableDataResultRank, &Arena::rankTierType, t.tableDataRankTier);
  Products(t.tableDataResultRank, &Arena::resultItemType, &Arena::resultItemId);
  Texts(t.tableDataResultRank, &Arena::desc);
  using Season = TableDataResultRankSeason;
  Refers(t.tableDataResultRankSeason, &Season::redruby_id, t.tableDataWealth);
  Refers(t.tableDataResultRankSeason, &Season::mail_path_id, t.tableDataMailPath);
  using Board = TableDataResultRankBoardReward;
  Refers(t.tableDataResultRankBoardReward, &Board::rewardBuffId, t.tableDataWorldBuff);
  // This column holds item ids in spite of its name, and has no kind beside it.
  Refers(t.tableDataResultRankBoardReward, &Board::rewardItemType, AnyItem());
  using Free = TableDataFreeBattleReward;
  Products(t.tableDataFreeBattleReward, &Free::reward_item_type, &Free::reward_item_id);
  Texts(t.tableDataFreeBattleReward, &Free::item_name);

  using Slot = TableDataEventRoulette;
  Refers(t.tableDataEventRoulette, &Slot::resultId, AnyItem());
  Refers(t.tableDataEventRoulette, &Slot::conditionId, t.tableDataWealth);
  Texts(t.tableDataEventRoulette, &Slot::eventDesc);
  Texts(t.tableDataEventRouletteType6, &TableDataEventRouletteType6::LocalText);
  Texts(t.tableDataChinaRankEvent, &TableDataChinaRankEvent::eventtab_name,
        &TableDataChinaRankEvent::event_desc);
  using Ranked = TableDataChinaRankReward;
  Products(t.tableDataChinaRankReward, &Ranked::rewardtype_01, &Ranked::rewardId_01);
  Products(t.tableDataChinaRankReward, &Ranked::rewardtype_02, &Ranked::rewardId_02);
  using Panel = TableDataEventRankBoardReward;
  Products(t.tableDataEventRankBoardReward, &Panel::resultType, &Panel::resultId);
  Texts(t.tableDataEventRankBoardReward, &Panel::eventTitleStr, &Panel::eventDescStr, &Panel::rankDescStr);
  Texts(t.tableDataEventBitCoinScore, &TableDataEventBitCoinScore::missionTitleDesc,
        &TableDataEventBitCoinScore::missionInfoDesc);
  Products(t.tableDataAttendNormal, &TableDataAttendNormal::productType, &TableDataAttendNormal::rewardId);
  Products(t.tableDataAttendContinue, &TableDataAttendContinue::resultItemType,
           &TableDataAttendContinue::resultItemID);
  Products(t.tableDataMarketingReward, &TableDataMarketingReward::itemType,
           &TableDataMarketingReward::itemTableID);
  Refers(t.tableDataMarketingReward, &TableDataMarketingReward::questID, t.tableDataQuestPeriod);
}

// A menu entry names the level from which the hero can enter.
TEST_F(ShippedTables, NoMenuEntryOpensBeforeAllOfItsGameModes) {
  const auto& t = Tables();
  for (const auto* entry : Rows(t.tableDataUIMainCategory)) {
    // The levels of the active game modes behind this entry. A mode belongs to it if both name the
    // same event, and modes whose usecontents isn't 1 don't count.
    std::vector<int> levels;
    for (const auto* mode : Rows(t.tableDataSingleDungeon)) {
      if (mode->eventId == entry->event_delegate && mode->usecontents == 1) levels.push_back(mode->openValue);
    }
    // The entry may open with its earliest mode or later. With modes at levels 20 and 35, an entry
    // at 20 passes and one at 15 fails, because it would lead to nothing but locked modes. Entries
    // without a mode are skipped, since an empty list has no minimum.
    if (!levels.empty()) EXPECT_GE(entry->unlockLevel, std::ranges::min(levels)) << entry->reference_id;
  }
}

// Heroes, their classes, skills, titles and mounts meet mostly in the skill and status tables.
// Besides the references, the order in which skills unlock has to agree between tables.
TEST_F(ShippedTables, HeroesAndSkills) {
  const auto& t = Tables();
  using Hero = TableDataBaseCharacter;
  Texts(t.tableBaseCharacter, &Hero::name_eng, &Hero::name_kor);
  Refers(t.tableBaseCharacter, &Hero::baseWeaponIndex, t.tableBaseItemInfo);
  for (auto skill : {&Hero::attackStart_ID, &Hero::specialActionID, &Hero::chargeAttackID, &Hero::demonformID,
                     &Hero::bTypeAttackStartID, &Hero::leader_skill_id})
    Refers(t.tableBaseCharacter, skill, t.tableDataSkillInfo);
  Refers(t.tableBaseCharacter, &Hero::default_status_id, t.tableDataStatusID);
  // Each hero needs a row under the same id in these three tables: values by level, points to
  // spend and resources.
  Refers(t.tableBaseCharacter, &Hero::reference_id, t.tableStatusInfo);
  Refers(t.tableBaseCharacter, &Hero::reference_id, t.tableDataStatusPoint);
  Refers(t.tableBaseCharacter, &Hero::reference_id, t.tableResources);
  Refers(t.tableDataStatusPoint, &TableDataStatusPoint::target_Id, t.tableDataStatusID);
  using Step = TableDataJobStep;
  Texts(t.tableDataJobStep, &Step::stepName, &Step::stepDesc, &Step::stepStatusDesc,
        &Step::stepSpecialActionDesc);
  Refers(t.tableDataJobStep, &Step::unlockActiveSkill, t.tableDataSkillInfo);
  Refers(t.tableDataJobStep, &Step::unlockPassiveSkill, t.tableDataSkillInfo);
  Refers(t.tableDataJobStep, &Step::specialActionID, t.tableDataSkillInfo);
  using Title = TableDataBaseTitle;
  Texts(t.tableDataBaseTitle, &Title::name, &Title::title_desc, &Title::title_get_desc);
  Refers(t.tableDataBaseTitle, &Title::option_type, t.tableDataStatusID);
  Texts(t.tableDataNPCPlayer, &TableDataNPCPlayer::localize_title, &TableDataNPCPlayer::localize_nickname);
  Refers(t.tableDataNPCPlayer, &TableDataNPCPlayer::sceneName,
         Column(t.tableDataSceneInfo, &TableDataSceneInfo::sceneName));

  using Skill = TableDataSkillInfo;
  Texts(t.tableDataSkillInfo, &Skill::name_kor, &Skill::desc);
  Refers(t.tableDataSkillInfo, &Skill::skill_job, t.tableBaseCharacter);
  Refers(t.tableDataSkillInfo, &Skill::prefabs, t.tableDataInfoSkillEffect);
  Refers(t.tableDataSkillInfo, &Skill::max_skill_id, t.tableDataSkillInfo);
  // A skill without levels and a level without a skill are both faults, so this reference is
  // checked in both directions.
  Refers(t.tableDataSkillInfo, &Skill::reference_id, t.tableSkillLevelUp);
  using Level = TableDataSkillLevelUp;
  Refers(t.tableSkillLevelUp, &Level::reference_id, t.tableDataSkillInfo);
  Refers(t.tableSkillLevelUp, &Level::upgradeID, t.tableDataSkillInfo);
  Refers(t.tableSkillLevelUp, &Level::runeID, t.tableDataBaseRune);
  Refers(t.tableSkillLevelUp, &Level::status_id, t.tableDataStatusID);
  Refers(t.tableSkillLevelUp, &Level::material_id, t.tableMaterialItem);
  Refers(t.tableSkillLevelUp, &Level::wealth_id, t.tableDataWealth);
  Refers(t.tableDataSkillList, &TableDataSkillList::skillID, t.tableDataSkillInfo);
  for (const auto* row : Rows(t.tableDataSkillList)) {
    // Null if the skill builds on no other one, or on one that isn't in the list of skills to
    // learn. In both cases there is no level to compare.
    const auto* needed =
        t.tableDataSkillList.GetData(t.tableDataSkillInfo.GetData(row->skillID)->needSkillIndex);
    // Equal levels fail too: the needed skill has to open strictly earlier.
    if (needed) EXPECT_LT(needed->unlockLevel, row->unlockLevel) << row->skillID << " builds on a later one";
  }
  // The step at which a skill opens is stored twice, in the class step and in the skill list. Both
  // have to agree, or the window would announce a skill at the wrong step.
  for (const auto* step : Rows(t.tableDataJobStep)) {
    // Pointers to both lists let one loop handle active and passive skills without copying them.
    for (const auto* skills : {&step->unlockActiveSkill, &step->unlockPassiveSkill}) {
      for (const std::int32_t skill : *skills) {
        // Skills that aren't in the list have no second value to compare, so they are skipped.
        if (const auto* row = t.tableDataSkillList.GetData(skill))
          EXPECT_EQ(row->unlockJobStep, step->step) << skill << " opens at another step than the window says";
      }
    }
  }
  Refers(t.tableDataCommonSkill, &TableDataCommonSkill::char_id, t.tableBaseCharacter);
  Texts(t.tableDataBaseRune, &TableDataBaseRune::name_kor, &TableDataBaseRune::desc);
  Refers(t.tableDataBaseRune, &TableDataBaseRune::statusID, t.tableDataStatusID);
  using Book = TableDataSkillSecretBook;
  Texts(t.tableDataSkillSecretBook, &Book::local_name, &Book::item_desc, &Book::local_status_per_title,
        &Book::local_status_lifeTime_notation, &Book::local_status_value_makeItem);
  for (auto stat : {&Book::status_per_id, &Book::status_lifeTime_id, &Book::status_value_id})
    Refers(t.tableDataSkillSecretBook, stat, t.tableDataStatusID);

  Texts(t.tableDataStatusID, &TableDataStatusID::name_kor, &TableDataStatusID::desc,
        &TableDataStatusID::ui_notation);
  using Element = TableDataAttribute;
  Texts(t.tableDataAttribute, &Element::grade1_ui, &Element::grade4_ui);
  Refers(t.tableDataAttribute, &Element::advantage, t.tableDataAttribute);
  Refers(t.tableDataAttribute, &Element::weakness, t.tableDataAttribute);
  Texts(t.tableDataWorldBuff, &TableDataWorldBuff::messageLocalize);
  Refers(t.tableDataWorldBuff, &TableDataWorldBuff::statusID, t.tableDataStatusID);
  Texts(t.tableDataWorldBuffSpecial, &TableDataWorldBuffSpecial::buffName,
        &TableDataWorldBuffSpecial::buffDesc);
  // The special buff's id is searched as the second key of the buff events and not as one of their
  // groups.
  Refers(t.tableDataWorldBuffSpecial, &TableDataWorldBuffSpecial::reference_id,
         SecondKeys{t.tableDataWorldBuffEvent});
  Refers(t.tableDataBuffContinueDefine, &TableDataBuffContinueDefine::reference_id, t.tableDataWorldBuff);
  Refers(t.tableDataBuffContinueDefine, &TableDataBuffContinueDefine::materialID, t.tableMaterialItem);
  using Mount = TableDataVehicleInfo;
  Texts(t.tableDataVehicleInfo, &Mount::name);
  Refers(t.tableDataVehicleInfo, &Mount::unlockItemID, t.tableMaterialItem);
  Refers(t.tableDataVehicleInfo, &Mount::upgradeItemID, t.tableMaterialItem);
  Refers(t.tableDataVehicleInfo, &Mount::nextGradeID, t.tableDataVehicleInfo);
  Refers(t.tableDataVehicleInfo, &Mount::id, t.tableDataVehicleStatus);
  Refers(t.tableDataVehicleStatus, &TableDataVehicleStatus::levelupItemID, t.tableMaterialItem);
  Refers(t.tableDataVehicleStatus, &TableDataVehicleStatus::statusID, t.tableDataStatusID);
}

// Follows the world from its regions and maps down to portals, places and monsters.
// LeadTheHeroToEachPlace builds on these references and checks whether the links also make sense
// as a route.
TEST_F(ShippedTables, PlacesAndMonsters) {
  const auto& t = Tables();
  Texts(t.tableDataSceneInfo, &TableDataSceneInfo::localizeName);
  Refers(t.tableDataSceneInfo, &TableDataSceneInfo::regionCode, t.tableDataWorldRegion);
  Texts(t.tableDataBaseMap, &TableDataBaseMap::name);
  Refers(t.tableDataBaseMap, &TableDataBaseMap::region_group_id, t.tableDataRegionMap);
  using Point = TableDataBaseMapObject;
  Texts(t.tableDataBaseMapObject, &Point::name, &Point::name_tag_id);
  // The first key of a place is the map on which it is shown, so each group of places needs its
  // map.
  Refers(t.tableDataBaseMapObject, &Point::reference_id, t.tableDataBaseMap);
  Refers(t.tableDataBaseMapObject, &Point::world_potal_id, t.tableDataPortal);
  Refers(t.tableDataBaseMapObject, &Point::material_type, t.tableMaterialItem);
  Refers(t.tableDataBaseMapObject, &Point::monster_id, t.tableDataWorldMonster);
  Texts(t.tableDataRegionMap, &TableDataRegionMap::name);
  Refers(t.tableDataRegionMap, &TableDataRegionMap::basmap_id, t.tableDataBaseMap);
  Refers(t.tableDataRegionMap, &TableDataRegionMap::regionCode, t.tableDataWorldRegion);
  Refers(t.tableDataWorld, &TableDataWorld::region_id, t.tableDataRegionMap);
  Refers(t.tableDataWorldList, &TableDataWorldList::world_id, t.tableDataWorld);
  using Portal = TableDataPortal;
  Texts(t.tableDataPortal, &Portal::nameTag);
  Refers(t.tableDataPortal, &Portal::departure_region, t.tableDataWorldRegion);
  Refers(t.tableDataPortal, &Portal::arrival_region, t.tableDataWorldRegion);
  Refers(t.tableDataPortal, &Portal::sceneNum, t.tableDataSceneInfo);
  Refers(t.tableDataPortal, &Portal::targetPortalIndex, t.tableDataPortal);
  Refers(t.tableDataPortal, &Portal::dungeonID, t.tableDataWorldRaidDungeon);
  Texts(t.tableDataWayPoint, &TableDataWayPoint::name);
  Refers(t.tableDataWayPoint, &TableDataWayPoint::world_potal_id, t.tableDataPortal);
  Refers(t.tableDataWayPoint, &TableDataWayPoint::wealth_type, t.tableDataWealth);
  Refers(t.tableDataRegionWP, &TableDataRegionWP::departure_region_code, t.tableDataWorldRegion);
  Refers(t.tableDataMapPathWay_Multiple, &TableDataMapPathWayMultiple::pathWay, t.tableDataSceneInfo);
  Refers(t.tableDataWorldMiniMap, &TableDataWorldMiniMap::scenetotalID, t.tableDataSceneInfo);
  Texts(t.tableDataLoadingInfo, &TableDataBaseLoadingInfo::localize_id,
        &TableDataBaseLoadingInfo::sub_localize_Id);

  using Monster = TableDataWorldMonster;
  Texts(t.tableDataWorldMonster, &Monster::localizeName, &Monster::weakAttribute);
  Refers(t.tableDataWorldMonster, &Monster::normalattackid, t.tableDataSkillInfo);
  for (auto skill : {&Monster::skillid1, &Monster::skillid2, &Monster::skillid3})
    Refers(t.tableDataWorldMonster, skill, t.tableDataSkillInfo);
  Refers(t.tableDataWorldMapRP, &TableDataWorldMapRP::monsterID, t.tableDataWorldMonster);
  Refers(t.tableDataWorldMapRP, &TableDataWorldMapRP::regionCode, t.tableDataWorldRegion);
  Refers(t.tableDataWorldMapRP, &TableDataWorldMapRP::worldMap_SceneNumber, t.tableDataSceneInfo);
  Texts(t.tableBaseMonster, &TableDataBaseMonster::name_kor);
  Texts(t.tableDataBaseGadget, &TableDataBaseGadget::name_kor);
  // The orbs are structs with an id inside. Refers can only unpack numbers, strings and lists of
  // them, so this needs a loop of its own.
  for (const auto* strength : t.tableMonsterInfo.GetDatas())
    for (const auto& orb : strength->lst_orbInfo) EXPECT_TRUE(t.tableDataOrbInfo.GetData(orb.id)) << orb.id;
  using Unit = TableDataLevelUpExpWarUnit;
  Texts(t.tableDataBaseInfoWarUnit, &TableDataBaseInfoWarUnit::desc);
  // A war unit is a monster with the same id, and the rows for its levels carry that id as well.
  Refers(t.tableDataBaseInfoWarUnit, &TableDataBaseInfoWarUnit::reference_id, t.tableBaseMonster);
  Refers(t.tableDataLevelUpExpWarUnit, &Unit::reference_id, t.tableDataBaseInfoWarUnit);
  Refers(t.tableDataLevelUpExpWarUnit, &Unit::skillid_01, t.tableDataSkillInfo);
  Refers(t.tableDataLevelUpExpWarUnit, &Unit::status_id, t.tableMonsterInfo);
  Refers(t.tableDataLevelUpExpWarUnit, &Unit::material_id, t.tableMaterialItem);
}

// Below level 35, each main quest pays enough experience for the level of the next one.
TEST_F(ShippedTables, FromLevel35OnAMainQuestSaysForWhichLevelTheStoryWaits) {
  // The id of the main quest at which the walk along the story starts.
  constexpr std::int32_t ofLevel35 = 11134;
  const auto& quests = Tables().tableDataQuestMMO;
  const auto* quest = quests.GetData(ofLevel35);
  // Follows next_quest_id until no row is found. level is what the hero is known to have reached,
  // starting with the first quest's own level.
  for (int level = quest->quest_level; quest; quest = quests.GetData(quest->next_quest_id)) {
    EXPECT_LE(quest->quest_level, level) << quest->questID;
    // Only a LEVELUP quest raises the known level, to the one it asks for. If the story stands at
    // 35, a quest for level 36 fails unless a LEVELUP quest with count_condition 36 comes before
    // it. The update follows the check because that quest itself is taken at the old level.
    if (QuestTitleType{quest->questType} == QuestTitleType::LEVELUP) level = quest->count_condition;
  }
}

// Quests tie most tables together: people, places, rewards, talks and tutorials. Their texts are
// mostly in the separate quest texts, so Refers is used for them where other tests use Texts.
TEST_F(ShippedTables, QuestsAndGuides) {
  const auto& t = Tables();
  const SecondKeys points{t.tableDataBaseMapObject};
  using Quest = TableDataQuestMMO;
  for (auto text : {&Quest::localize_questtitle, &Quest::localize_title, &Quest::localize_description})
    Refers(t.tableDataQuestMMO, text, t.tableLocalizeQuest);
  for (auto npc : {&Quest::npc_start_id, &Quest::npc_end_id, &Quest::npcid_condition})
    Refers(t.tableDataQuestMMO, npc, t.tableDataNPCPlayer);
  for (auto quest : {&Quest::questid_prequest, &Quest::next_quest_id})
    Refers(t.tableDataQuestMMO, quest, t.tableDataQuestMMO);
  Products(t.tableDataQuestMMO, &Quest::reward1_type, &Quest::reward1_id);
  Products(t.tableDataQuestMMO, &Quest::reward2_type, &Quest::reward2_id);
  Products(t.tableDataQuestMMO, &Quest::reward3_type, &Quest::reward3_id);
  for (auto talk : {&Quest::start_conversation_id, &Quest::end_conversation_id})
    Refers(t.tableDataQuestMMO, talk, t.tableConversation_Quest);
  Refers(t.tableDataQuestMMO, &Quest::OverRefID, t.tableDataQuestOverType);
  for (auto point : {&Quest::WorldMapTargetID, &Quest::WorldMapCompleteID})
    Refers(t.tableDataQuestMMO, point, points);
  for (auto place :
       {&Quest::ready_npc_portalID, &Quest::progress_npc_portalID, &Quest::complete_npc_portalID})
    Refers(t.tableDataQuestMMO, place, t.tableDataPortal);
  // Conversations only start at these kinds of places.
  for (const Quest* quest : t.tableDataQuestMMO.GetDatas()) {
    // Other types of quest may end at a different kind of place.
    if (QuestTitleType{quest->questType} != QuestTitleType::MEET) continue;
    const auto* place = t.tableDataPortal.GetData(quest->complete_npc_portalID);
    EXPECT_EQ(PathType{place->pathfind_Category}, PathType::NPC) << quest->questID;
  }
  auto tutorials = Column(t.tableDataTutorial, &ITableData::reference_id);
  tutorials.insert(1); // 1 is no tutorial, but only marks the quest
  Refers(t.tableDataQuestMMO, &Quest::tutorial, tutorials);
  Refers(t.tableDataQuestMMO, &Quest::episode_refID, t.tableDataQuestEpisode);
  Refers(t.tableDataQuestMMO, &Quest::helper_id, t.tableDataHelper);
  Refers(t.tableDataQuestMMO, &Quest::directMoveTicketID, t.tableMaterialItem);
  using Scroll = TableDataQuestScroll;
  Refers(t.tableDataQuestScroll, &Scroll::localize_title, t.tableLocalizeQuest);
  Refers(t.tableDataQuestScroll, &Scroll::exception_condition, t.tableDataWorldMonster);
  Products(t.tableDataQuestScroll, &Scroll::reward1_type, &Scroll::reward1_id);
  // The title is needed in both text tables, so it is checked here and again in the next line.
  Refers(t.tableDataQuestPeriod, &QuestMission::localize_title, t.tableLocalizeQuest);
  Texts(t.tableDataQuestPeriod, &QuestMission::localize_title); // the reward window uses the common texts
  Products(t.tableDataQuestPeriod, &QuestMission::reward2_type, &QuestMission::reward2_id);
  Refers(t.tableDataQuestAchieve, &QuestMission::localize_description, t.tableLocalizeQuest);
  Refers(t.tableDataQuestAchieve, &TableDataQuestAchieve::preQuest, t.tableDataQuestAchieve);
  Refers(t.tableDataQuestCategory, &TableDataQuestCategory::localize_name, t.tableLocalizeQuest);
  Refers(t.tableDataQuestEpisode, &TableDataQuestEpisode::localize_description, t.tableLocalizeQuest);

  Texts(t.tableDataUnlockMessage, &TableDataUnlockMessage::localize_str);
  Refers(t.tableDataUnlockMessage, &TableDataUnlockMessage::questId, t.tableDataQuestMMO);
  using Guide = TableDataGradeGuide;
  // The boss guides have the columns of the grade guides, so the same member pointers serve both
  // tables.
  for (auto text : {&Guide::tab_localize_id, &Guide::desc_localize_id}) {
    Texts(t.tableDataGradeGuide, text);
    Texts(t.tableDataBossGuide, text);
  }
  Refers(t.tableDataGradeGuide, &Guide::baseMapObject_id, points);
  Refers(t.tableDataBossGuide, &Guide::baseMapObject_id, points);
  Refers(t.tableDataBossGuide, &TableDataBossGuide::regionMap_id, t.tableDataWorldRegion);
  Refers(t.tableDataGradeGuide, &Guide::move_ticket_id, t.tableMaterialItem);
  Texts(t.tableDataUIMainCategory, &TableDataUIMainCategory::name);
  Texts(t.tableDataHelper, &TableDataHelper::localizeName);
  Refers(t.tableDataTutorial, &TableDataTutorial::cutscene_group_id, t.tableConversation);
  Texts(t.tableDataChat, &TableDataChat::default_input_text);
}

// In a field, the client looks for level 1 of a skill, whatever its grade. All other code looks for the first
// level of the grade.
TEST_F(ShippedTables, HoldTheLevelsOfEachHeroAndSkill) {
  const auto& t = Tables();
  // Grades are five levels apart: grade 1 starts at level 1, grade 2 at 6 and grade 3 at 11. A
  // grade of 0 would give -4, which max lifts to 1. Gaps between these levels aren't reported
  // here.
  for (const auto* skill : t.tableDataSkillInfo.GetDatas())
    for (const auto level : {1, std::max(1, skill->skill_grade * 5 - 4)})
      EXPECT_TRUE(t.tableSkillLevelUp.GetData(skill->reference_id, level)) << skill->reference_id;
  // The highest level is included, and a single missing level is a fault.
  for (const auto* hero : t.tableBaseCharacter.GetDatas())
    for (int level = 1; level <= hero->limiteLevel; ++level)
      EXPECT_TRUE(t.tableStatusInfo.GetData(hero->reference_id, level)) << hero->reference_id;
}

// Code that reads these tables counts through the ids.
TEST_F(ShippedTables, AreNumberedWithoutGaps) {
  const auto& t = Tables();
  // Compares the ids in their stored order with first, first + 1 and so on, for as many numbers as
  // there are rows. Three rows from 1 must be 1, 2, 3, while 1, 2, 4 and 2, 1, 3 fail.
  const auto countsFrom = [](std::int32_t first, const auto& table) {
    return std::ranges::equal(table.GetIDList(), std::views::iota(first, first + table.GetCount()));
  };
  EXPECT_TRUE(countsFrom(1, TableParser<TableDataStageEvent>("Data/Table/GameData/Kestrix/StageEvent")));
  EXPECT_TRUE(countsFrom(1, t.tableDataAttendNormal));
  EXPECT_TRUE(countsFrom(1, t.tableDataAttendContinue));
  EXPECT_TRUE(countsFrom(1, t.tableDataRevival));
  EXPECT_TRUE(countsFrom(1, t.tableDataFieldArea));
  EXPECT_TRUE(countsFrom(1, t.tableDataSafeZone));
  EXPECT_TRUE(countsFrom(1, t.tableDataMine));
  EXPECT_TRUE(countsFrom(1, t.tableDataGuildFlag));
  // This table starts at 0, unlike the others.
  EXPECT_TRUE(countsFrom(0, t.tableDataPartyBonus));
}

// The hero must be able to walk automatically to each place on the maps, and from each scene to the next.
TEST_F(ShippedTables, LeadTheHeroToEachPlace) {
  const auto& t = Tables();
  // Finds the name of the scene in which a portal stands. If the portal or its scene is missing
  // the name is empty, which shows up as a mismatch in the comparison below instead of a crash.
  const auto scene = [&t](std::int32_t portal) {
    const auto* row = t.tableDataPortal.GetData(portal);
    const auto* info = row ? t.tableDataSceneInfo.GetData(row->sceneNum) : nullptr;
    return info ? info->sceneName : "";
  };
  // A place and the portal that leads to it must be in the same scene. Otherwise the hero would be
  // sent to a different map from the one on which the player chose the place.
  for (const auto* point : t.tableDataBaseMapObject.GetAllList())
    EXPECT_EQ(scene(point->world_potal_id), t.tableDataBaseMap.GetData(point->reference_id)->scene_name)
        << point->two_key;

  // Pairs of scene numbers, from and to. The direction counts: a door from 3 to 7 says nothing
  // about the way back. Portals without a target lead nowhere and are left out.
  std::set<std::pair<std::int32_t, std::int32_t>> doors;
  for (const auto* portal : t.tableDataPortal.GetDatas())
    if (const auto* target = t.tableDataPortal.GetData(portal->targetPortalIndex))
      doors.emplace(portal->sceneNum, target->sceneNum);
  // Each step of a route needs a door. The route 3, 7, 9 needs 3 to 7 and 7 to 9. Starting at 1
  // gives each scene its predecessor, and routes with fewer than two scenes pass.
  for (const auto* route : t.tableDataMapPathWay_Multiple.GetDatas())
    for (std::size_t i = 1; i < route->pathWay.size(); ++i)
      EXPECT_TRUE(doors.contains({route->pathWay[i - 1], route->pathWay[i]})) << route->reference_id;

  // Only for this value of boss_appear_type is boss_appear_value the group of the waves. The waves
  // must then appear in the scene that the raid loads, or the hero would wait for them in vain.
  constexpr std::int32_t withWaves = 4;
  for (const auto* raid : t.tableDataWorldRaidDungeon.GetDatas())
    for (const auto* wave : t.tableDataWorldRaidWave.GetDatas())
      if (raid->boss_appear_type == withWaves && wave->group_id == raid->boss_appear_value)
        EXPECT_EQ(t.tableDataWorldMapRP.GetData(wave->map_rp_id)->worldMap_SceneNumber, raid->loadmapID)
            << wave->reference_id;
}

// Scenes that the client finds by the region's code, and those that it loads by name for single play.
TEST_F(ShippedTables, KnowTheScenesThatTheClientGoesTo) {
  using enum E_SceneType;
  for (const auto& [region, scene, type] : {std::tuple(1000, "Lobby", PRIVATELOBBY),
                                            {1100, "Level_GuildLobby_A(KW)", GUILDLOBBY},
                                            {2100, "Level_ComLobby_A", LOBBY}}) {
    // The lookup takes a position as well as a region, so a point in the field is given. The row
    // is used below, hence the assertion that ends the test if it is missing.
    const auto* there = WorldMap_Area::GetFieldAreaSceneInfo(region, Vec3(100, 0, 100));
    ASSERT_TRUE(there) << scene;
    EXPECT_EQ(there->sceneName, scene);
    EXPECT_EQ(there->sceneType, static_cast<int>(type)) << scene;
    // Compares pointers: the lookup by position and the one by region must give the very same row,
    // not just equal ones.
    EXPECT_EQ(Tables().GetRegionScene(region), there) << scene;
  }
  // For these scenes only the name is given, so the type has to come from the row found by that
  // name.
  for (const auto& [scene, type] : {std::pair("StageSelectTemp4", ADEVENTURE),
                                    {"SealedMemory", SEALSTONE},
                                    {"WayOfAsceticism", PERFORM},
                                    {"TowerOfOrdeal", INFERNO},
                                    {"Level_Pve_01", MUTU}}) {
    const auto* row = GlobalUtil::GetApplicationLoaded_SceneInfo(scene);
    ASSERT_TRUE(row) << scene;
    EXPECT_EQ(row->sceneType, static_cast<int>(type)) << scene;
  }
}

// Quests, missions and titles that ask for wolves also count Pinewood Wolves. Monsters with the same
// description count as one species.
TEST_F(ShippedTables, GiveMonstersOfOneSpeciesTheSameDescription) {
  // Every monster is compared with every other one and with itself, which does no harm.
  const auto monsters = Tables().tableDataWorldMonster.GetDatas();
  for (const auto* wolf : monsters) {
    for (const auto* pinewoodWolf : monsters) {
      const std::string name = Text(pinewoodWolf->localizeName);
      // The shorter name decides: "Pinewood Wolf" ends with "Wolf", so both need the same korName.
      // Only the end counts, so a name that merely begins with the other one isn't compared.
      if (name.ends_with(Text(wolf->localizeName))) EXPECT_EQ(pinewoodWolf->korName, wolf->korName) << name;
    }
  }
}

// Rows that the client opens by number must exist.
TEST_F(ShippedTables, HoldTheRowsThatTheClientOpens) {
  const auto& t = Tables();
  // The category number isn't the key of its table, so the numbers are collected for the lookups
  // below.
  std::set<std::int32_t> shop;
  for (const auto* category : t.tableDataShopCategory.GetDatas()) shop.insert(category->category_id);
  for (const auto category : {2, 5, 7, 9, 10, 14, 35}) EXPECT_TRUE(shop.contains(category)) << category;
  // The first parameter of these commands is the shop category that they open.
  for (const auto command : {2, 7, 42, 43, 45})
    EXPECT_TRUE(shop.contains(t.tableDataSystemClientCommand.GetData(command)->listParams[0])) << command;
  constexpr std::int32_t potion = 16, talisman = 17;
  // The two parameters are materials whose order matters: first the potion, then the talisman.
  const auto& fillSlots = t.tableDataSystemClientCommand.GetData(54)->listParams;
  EXPECT_EQ(t.tableMaterialItem.GetData(fillSlots[0])->type, potion);
  EXPECT_EQ(t.tableMaterialItem.GetData(fillSlots[1])->type, talisman);
  for (const auto entry : {6, 10, 11, 13, 104})
    EXPECT_TRUE(t.tableDataUIMainCategory.GetData(entry)) << entry;
  EXPECT_TRUE(t.tableDataQuestCategory.GetData(10000));
  for (const auto quest : {11006, 11008, 11009, 11010, 11012, 11017, 11020, 11023, 20014, 30105, 30204, 30208,
                           30209, 30507, 31111, 31123, 90001})
    EXPECT_TRUE(t.tableDataQuestMMO.GetData(quest)) << quest;
  for (const auto tutorial : {100, 101, 200, 201, 202, 203, 204, 205, 206, 207, 209,
                              211, 212, 213, 214, 217, 218, 219, 238, 239, 997})
    EXPECT_EQ(t.tableDataTutorial.GetCount(tutorial), 2) << tutorial; // a conversation and the end
  for (const auto buff : {1, 106, 2001, 2002, 2003, 3001, 3002, 4005, 9000, 9001, 9002, 10006, 10021, 20000,
                          20001, 20002, 20003, 20004, 60007})
    EXPECT_TRUE(t.tableDataWorldBuff.GetData(buff)) << buff;
  EXPECT_TRUE(t.tableDataSkillInfo.GetData(1409));
  EXPECT_TRUE(t.stageEventBaseData.CheckStage(40000001)); // the arena
  // Ids are built from the hero's number, so a new hero has to follow the same pattern. Skill 1 of
  // hero 2 is 6010 + 200 + 1 = 6211, and part 4 of hero 3 is 30004.
  for (const auto hero : {1, 2, 3, 4}) {
    for (const auto skill : {0, 1, 2}) // the first battle gives these skills at level 10
      EXPECT_TRUE(t.tableSkillLevelUp.GetData(6010 + 100 * hero + skill, 10)) << hero;
    for (const auto part : {1, 2, 3, 4}) // the hero wears these items at a change of class
      EXPECT_TRUE(t.tableBaseItemInfo.GetData(10000 * hero + part)) << hero;
  }
  // Recipes with Npc_Id 0 belong to no NPC. They and those of NPC 9002 must each have at least one
  // recipe.
  for (const auto npc : {0, 9002})
    EXPECT_TRUE(std::ranges::any_of(t.tableDataNormalMakeItem.GetDatas(),
                                    [npc](const auto* recipe) { return recipe->Npc_Id == npc; }));
}

// All files must exist, and contain numbers where numbers belong. Both languages must have the same texts.
TEST_F(ShippedTables, AreWhole) {
  // Reads the keys of both text tables as they are loaded at the moment of the call, so the same
  // lambda serves before and after a change of language.
  const auto keys = [this] {
    std::set<std::string> found;
    for (const auto* text : Tables().tableLocalize.GetDatas()) found.insert(text->reference_code);
    for (const auto* text : Tables().tableLocalizeQuest.GetDatas()) found.insert(text->reference_code);
    return found;
  };
  // Has to be taken before the tables are loaded again in English below.
  const auto korean = keys();
  // A particle fits the word before it only if both are in one text.
  for (const auto* text : Tables().tableLocalize.GetDatas()) {
    for (const std::string_view particle : {"을(를)", "이(가)", "(으)로"})
      EXPECT_FALSE(text->text.starts_with(particle)) << text->reference_code;
    // These forms may not occur anywhere in a text, while the three above are only barred from its
    // start.
    for (const std::string_view unknown : {"은(는)", "와(과)", "과(와)", "(이)"})
      EXPECT_EQ(text->text.find(unknown), text->text.npos) << text->reference_code;
  }
  // The language can also be changed in a hard-core world, which has separate tables.
  NetworkManager::instance().worldType = NetworkManager::WorldType::HardCore;
  // The load functions take no language but use the applied one, so it has to be set first.
  GameOption::appliedLanguage = e_Game_language::ENGLISH;
  TableManager::instance->LoadLocalizedTable();
  TableManager::instance->LoadPublisherAndLocalizedTable();
  // The applied language is static, so it is set back for whatever runs next. The loaded tables
  // stay English, and it is their keys that are compared now.
  GameOption::appliedLanguage = e_Game_language::KOREA;
  EXPECT_EQ(keys(), korean);
  // The tables have to hold rows after loading for the hard-core world too.
  EXPECT_GT(Tables().tableDataSystemVariable.GetCount(), 0);
  EXPECT_GT(Tables().tableDataSystemClientCommand.GetCount(), 0);
}

// A thing has one name in each language.
TEST_F(ShippedTables, CallEachThingByOneName) {
  struct Name {
    std::string_view english, korean;
  };
  // The English names are in lower case because the texts are lowered before the search. Some are
  // only the start of a word, so that "sealed memor" finds both "memory" and "memories".
  constexpr std::array names{Name{"waypoint", "이정표"},           Name{"quick slot", "퀵슬롯"},
                             Name{"quest scroll", "의뢰서"},       Name{"teleport ticket", "순간이동권"},
                             Name{"power tonic", "힘의 영약"},     Name{"catalyst stone", "촉매석"},
                             Name{"hunters' hour", "사냥의 시간"}, Name{"friend request", "친구 요청"},
                             Name{"ad mission", "광고 미션"},      Name{"safe zone", "안전 지역"},
                             Name{"enchant level", "강화 단계"},   Name{"random option", "랜덤 옵션"},
                             Name{"free battle", "난투전"},        Name{"seal stone", "봉인석"},
                             Name{"spirit dust", "영혼 가루"},     Name{"soul stone", "영혼석"},
                             Name{"sealed king", "봉인된 왕"},     Name{"sealed memor", "봉인된 기억"},
                             Name{"old mine", "오래된 광산"},      Name{"bandit", "도적"}};
  // Switches the language, loads its texts and returns copies, because the next call loads other
  // texts into the same tables. If a key is in both tables, the quest text wins.
  const auto texts = [this](e_Game_language language) {
    GameOption::appliedLanguage = language;
    TableManager::instance->LoadLocalizedTable();
    std::map<std::string, std::string> found;
    for (const auto* text : Tables().tableLocalize.GetDatas()) found[text->reference_code] = text->text;
    for (const auto* text : Tables().tableLocalizeQuest.GetDatas()) found[text->reference_code] = text->text;
    return found;
  };
  const auto korean = texts(e_Game_language::KOREA);
  // Taken by value, since the text is changed to lower case below.
  for (auto [key, text] : texts(e_Game_language::ENGLISH)) {
    // tolower needs a value that fits an unsigned char. The parameter's type keeps bytes above 127
    // from turning negative.
    std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::tolower(letter); });
    for (const Name& name : names) {
      // Only goes from English to Korean: a Korean name without its English counterpart isn't
      // reported.
      if (text.find(name.english) == text.npos) continue;
      // at throws if the key has no Korean text, which also fails the test. AreWhole checks that
      // the keys agree.
      EXPECT_TRUE(korean.at(key).find(name.korean) != std::string::npos)
          << key << ": " << name.english << ", " << korean.at(key);
    }
  }
}

// Small slots show an item's picture without its name.
TEST_F(ShippedTables, GiveEachItemAPictureOfItsOwn) {
  const auto icons = LoadAssetAs<Atlas>("icon", ".atlas");
  // Maps what the player sees to the name of the first item that shows it. A picture is identified
  // by its texture and position there, so two sprite names for the same spot count as one picture.
  // The background belongs to the key, so the same picture on another background is allowed.
  std::map<std::tuple<const Texture*, float, float, std::string>, std::string> names;
  const auto compare = [&](std::string_view name, std::string_view picture, const std::string& background) {
    // Drops the folder before the first slash: "icon/sword" becomes "sword". Without a slash, find
    // gives npos, and adding 1 wraps it to 0, so the whole name is used.
    const auto sprite = icons->Find(picture.substr(picture.find('/') + 1));
    // Leaves only the lambda, so the remaining items are still compared.
    ASSERT_TRUE(sprite) << picture;
    // try_emplace keeps the first name if the picture is already known, and the next line compares
    // with it. Items that share a picture therefore have to share a name as well.
    const auto [other, isNew] = names.try_emplace(
        {sprite->part.texture.get(), sprite->part.area.x, sprite->part.area.y, background}, Text(name));
    EXPECT_EQ(other->second, Text(name));
  };
  const auto& t = Tables();
  // All four tables fill the same map, so a material can't look like a piece of equipment with
  // another name either.
  for (const auto* item : t.tableBaseItemInfo.GetDatas())
    compare(item->name_kor, item->spriteName, item->bg_small);
  for (const auto* item : t.tableMaterialItem.GetDatas())
    compare(item->name_kor, item->spriteName, item->sprite_name_bg_small);
  for (const auto* stone : t.tableDataUpgradeItem.GetDatas())
    compare(stone->name_kor, stone->sprite_fullpath, stone->sprite_bg_small);
  for (const auto* currency : t.tableDataWealth.GetDatas())
    compare(currency->name_kor, currency->IconImage, currency->small_bg);
}

// Every key in the code must have a text in the tables.
TEST_F(ShippedTables, HoldTheTextsThatTheCodeAsksFor) {
  // Finds whole keys in quotes. The last character can't be an underscore, so a prefix such as
  // "IDS_Quest_", to which code adds the rest at run time, isn't taken for a key.
  const std::regex key("\"((IDS|SysMsg)_[A-Za-z0-9_]*[A-Za-z0-9])\"");
  std::set<std::string> missing;
  // The paths are relative, so the test has to run in the folder that contains these three.
  for (const auto folder : {"src", "assets", "bundles"}) {
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
      const auto ending = file.path().extension();
      // Headers aren't searched, so a key that occurs only in a header isn't checked.
      if (ending != ".cpp" && ending != ".template" && ending != ".scene") continue;
      // The matches point into this string, so it has to be kept in a variable while the loop
      // runs.
      const auto text = *ReadTextFile(file.path());
      // Group 1 is the key without its quotes. The set reports a key once, however many files use
      // it.
      for (std::sregex_iterator found(text.begin(), text.end(), key), end; found != end; ++found)
        if (!Tables().tableLocalize.GetData((*found)[1].str())) missing.insert((*found)[1]);
    }
  }
  EXPECT_THAT(missing, IsEmpty());
}
