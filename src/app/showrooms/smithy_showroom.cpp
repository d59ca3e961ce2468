// Fills the old smithy with products and materials, and returns the results of productions.
#include "app/showrooms/exhibits.h"
#include "engine/base/game_time.h"
#include "features/smithy/ui_smithy_data.h"
#include "tables/rows/crafting_tables.h"
#include "tables/rows/kinds/status_option_type.h"
#include "tables/table_manager.h"

namespace {

using ItemType = UI_SmithyManager::ItemType;

constexpr std::int32_t ironOre = 52001001, leather = 52001002, herb = 52001003;
constexpr std::int32_t fireAttack = static_cast<std::int32_t>(StatusOptionType::ATTRIBUTE_FIRE_ATT);
// `swords` and `books` are not items: they are the ids of the two base-item lists that OnStart
// adds, and recipes refer to them in `takes`.
constexpr std::int32_t plainSword = 11011001, fineSword = 11012001, firstBook = 1001001, swords = 1,
                       books = 2;

// A short form of a recipe, which Row() expands into a full table row.
struct Recipe {
  ProductType product;
  std::int32_t item;
  ItemType type;
  std::int32_t takes; // table row that lists the items which the recipe improves; 0: the recipe improves none
  std::int32_t material, count;
  int rate; // chance of success; unit: 1/10,000
  int level = 1; // level from which the recipe is open
  bool isSpecial = false;
};

// The entries cover different cases against the stock in FillShelves: 5 of 30 iron ore can be
// paid, while 40 herbs exceed the 9 in stock. Rates run from 0 to 10'000, and levels 30 and 45 lie
// above the level that OnStart assumes for the player.
constexpr Recipe recipes[] = {
    {ProductType::Equip, fineSword, ItemType::WEAPON, swords, ironOre, 5, 10'000},
    {ProductType::Equip, 12012001, ItemType::HEAD, 0, ironOre, 3, 9'000},
    {ProductType::Equip, 13012001, ItemType::ARMOR, 0, leather, 8, 0},
    {ProductType::Equip, 11013001, ItemType::WEAPON, swords, ironOre, 20, 5'000, 30},
    {ProductType::UpgradeItem, 41002001, ItemType::STONE, 0, ironOre, 2, 10'000},
    {ProductType::UpgradeItem, 42002001, ItemType::GEM, 0, ironOre, 4, 7'500},
    {ProductType::SecretBook, 1001002, ItemType::SKILLBOOK, books, herb, 3, 9'900},
    {ProductType::MaterialItem, 54001001, ItemType::CONSUM, 0, herb, 2, 10'000},
    {ProductType::MaterialItem, 54003001, ItemType::CONSUM, 0, herb, 40, 2'000},
    {ProductType::Equip, 11014001, ItemType::WEAPON, swords, ironOre, 10, 3'000, 1, true},
    {ProductType::Equip, 11015001, ItemType::WEAPON, swords, ironOre, 30, 1'000, 45, true},
};

TableDataMakeItem Row(std::int32_t id, const Recipe& recipe) {
  TableDataMakeItem row;
  row.reference_id = id;
  row.output_product_type = static_cast<std::int32_t>(recipe.product);
  row.output_id = recipe.item;
  row.output_type = static_cast<std::int32_t>(recipe.type);
  row.cost_id = shownGold;
  // The price grows with the material: a recipe that takes 5 iron ore costs 500.
  row.cost_value = 100 * recipe.count;
  row.base_item_id_1 = recipe.takes;
  row.material_product_type_1 = static_cast<std::int32_t>(ProductType::MaterialItem);
  row.material_id_1 = recipe.material;
  row.material_value_1 = recipe.count;
  row.unclock_level = recipe.level;
  // Deliver() tests this id against 0 to decide whether the finished piece gets an attribute, so
  // ordinary recipes leave it unset.
  if (recipe.isSpecial) row.attribute_id = fireAttack;
  row.base_prob = recipe.rate;
  return row;
}

// Makes a list with a single base item, in the first slot; `id` is what a recipe's `takes` refers
// to.
TableDataMakeItemListBaseItem List(std::int32_t id, ProductType type, std::int32_t item) {
  TableDataMakeItemListBaseItem row;
  row.reference_id = id;
  row.type[0] = static_cast<std::int32_t>(type);
  row.id[0] = item;
  return row;
}

} // namespace

class SmithyShowroom : public Component {
 public:
  static void Describe(Kind<SmithyShowroom>&) {}
  void OnStart() override;

 private:
  void FillShelves(UI_SmithyData& data) const;
  void Deliver() const;
};

COMPONENT(SmithyShowroom);

// Puts the stock and the tables in place before it makes the production items, which receive
// `data`, and refreshes the window last, when there is something to show.
void SmithyShowroom::OnStart() {
  UI_SmithyData& data = UI_SmithyManager::instance->Data();
  FillShelves(data);
  TableManager& tables = *TableManager::instance;
  tables.tableDataMakeItemListBaseItem.AddData(List(swords, ProductType::Equip, plainSword));
  tables.tableDataMakeItemListBaseItem.AddData(List(books, ProductType::SecretBook, firstBook));
  // Ids count from 1 in the order of `recipes`, so the fourth recipe becomes row 4.
  for (std::int32_t id = 1; const Recipe& recipe : recipes) {
    tables.tableDataMakeItem.AddData(Row(id, recipe));
    auto& list = recipe.isSpecial ? data.lst_special_production_item : data.lst_production_item;
    constexpr int playersLevel = 20;
    // The row was added under this same id just above, so the lookup finds it; only then does `id`
    // move on. The second argument is true for a recipe above the player's level: 30 gives true, 1
    // gives false.
    list.push_back(std::make_shared<ProductionItem>(*tables.tableDataMakeItem.GetData(id++),
                                                    recipe.level > playersLevel, data));
  }
  // Both events are answered on the spot, with no server: an order gets a random result from
  // Deliver(), and a request to equip is simply confirmed.
  UI_SmithyManager::instance->ordered.Add(*this, [this] { Deliver(); });
  UI_SmithyManager::instance->equipped.Add(*this,
                                           [] { UI_SmithyManager::instance->PacketResultEquipItem(); });
  UI_SmithyManager::instance->Refresh();
}

void SmithyShowroom::FillShelves(UI_SmithyData& data) const {
  // The map's key repeats the id inside the MaterialInfo, so the two must stay the same.
  for (const auto& [id, count] : {std::pair(ironOre, 30), std::pair(leather, 12), std::pair(herb, 9)})
    data.dic_option_material[id] =
        std::make_shared<MaterialInfo>(MaterialInfo{id, ProductType::MaterialItem, count, 1, false});
  // These are the items that the `swords` and `books` lists name, so recipes with a `takes` find a
  // base item here.
  data.AddMainMaterial(1, plainSword, ProductType::Equip, 1, 1, true);
  data.AddMainMaterial(2, plainSword, ProductType::Equip, 1, 10);
  data.AddMainMaterial(3, firstBook, ProductType::SecretBook, 1, 1);
  using namespace std::chrono;
  // Both ends are local midnights, at the start of the day named.
  data.special_start_date = DateTime(local_days(2026y / 12 / 14));
  data.special_end_date = DateTime(local_days(2026y / 12 / 31));
  data.special_logo_title = "IDS_Smithy_Special";
  data.special_logo_sprite_path = "icon/hero_10101001";
  data.special_item_jod_id = 10101001;
}

// Returns a random result, as a server would.
void SmithyShowroom::Deliver() const {
  UI_SmithyManager& smithy = *UI_SmithyManager::instance;
  const ProductionItem& product = *smithy.Data().GetSelectedProductionItem();
  const TableDataMakeItem& recipe = product.GetMakeItemTable();
  // A probability of 7'500 succeeds for rolls from 0 to 7'499, and 0 can't succeed.
  const bool works = Random(0, 10'000) < product.Kind().GetProbability();
  // Static, so the count goes on between calls and no two pieces or books share an id; the first
  // gets 101. Failed attempts use up an id too.
  static std::int64_t lastId = 100;
  const ProductType type{recipe.output_product_type};
  if (type == ProductType::Equip) {
    // The piece is made even when the production fails, because SetByResult below needs its item
    // information; the packet then carries a null pointer instead.
    const auto made = std::make_shared<BaseEquipItem>(++lastId, recipe.output_id, 1);
    if (recipe.attribute_id != 0) made->Attribute = {recipe.attribute_id, 12};
    smithy.PacketResultProduceEquipItem({works, works ? made : nullptr});
    // Even ids count as great, so the piece with id 101 is ordinary and the one with 102 is great.
    const bool isGreat = made->ID % 2 == 0;
    return smithy.Data().produced_result.SetByResult(works, CommonClass::ItemInfo(made), isGreat);
  }
  if (type == ProductType::SecretBook) {
    const auto made = std::make_shared<SecretBook>(++lastId, recipe.output_id);
    // Fixed values, so finished books differ only in their id and item.
    made->Percent = 1'500;
    made->LifeTime = 4;
    made->Value = 2'000;
    return smithy.PacketResultProduceSecretBookItem({works, works ? made : nullptr});
  }
  // Upgrade items and materials end up here; they are made as a single item and take no id from
  // `lastId`.
  const auto made = std::make_shared<BaseItem>(recipe.output_product_type, recipe.output_id, 1);
  smithy.PacketResultProduceCostItem({works, works ? made : nullptr});
}
