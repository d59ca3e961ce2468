/*
 * Turns a row of the recipe table into what the smithy shows and needs. A ProductionItem fills its
 * slots with the product and up to four added materials, and MakeKind gives it a helper, chosen by
 * product type, that answers for titles, options and the chance of success. The helpers keep no
 * results: they look up the table rows at each call, and equipment and skill books also read the
 * MainMaterial slot, so their chance follows the piece put there. A row that isn't found gives a
 * neutral text or number instead of an error.
 */
#include "features/smithy/production_item.h"

#include "features/smithy/ui_smithy_data.h"
#include "player/items/conversions.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/crafting_tables.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"

namespace {

using ItemType = UI_SmithyManager::ItemType;

// The highest chance, 100% in hundredths of a percent. A base of 9,800 with a bonus of 500 is held
// at 10,000.
constexpr int certain = 10'000;

const TableDataStatusID* Stat(std::int32_t id) {
  return TableManager::instance->tableDataStatusID.GetData(id);
}

// Rates are stored in hundredths of a percent.
std::string StatNumber(const TableDataStatusID& stat, int value) {
  // Seven significant digits hide the rounding error of the float, and trailing zeros go: 1250
  // becomes "12.5", 300 becomes "3". The percent sign is left to the caller.
  return stat.type == "rate" ? fmt::format("{:.7g}", static_cast<float>(value) * 0.01f)
                             : std::to_string(value);
}

// Options are counted from 1, the arrays from 0: 1 gives 0 and 3 gives 2. Anything outside is
// clamped, so 0 reads the first option and 7 the third, never past the end.
int OptionPlace(int optionIndex) {
  return std::clamp(optionIndex - 1, 0, 2);
}

class ProductionItemEquip : public ProductionItemInternal {
 public:
  using ProductionItemInternal::ProductionItemInternal;

  std::string GetPanelTitle() const override { return Text("IDS_MakeDetail_Title"); }
  int GetMainValue() const override {
    const auto* piece = Piece();
    return piece ? static_cast<int>(CommonMethod::GetItemMainValue(piece, 1)) : 0;
  }
  std::string GetMainValueToString() const override {
    const auto* piece = Piece();
    return piece ? CommonMethod::GetOptionText(piece->option_main_type, static_cast<float>(GetMainValue()))
                 : "0";
  }
  std::string GetMainType() const override {
    const auto* piece = Piece();
    return piece ? StatName(piece->option_main_type) : "";
  }

  std::string GetOptionToString(int optionIndex) const override {
    const int place = OptionPlace(optionIndex);
    const auto* piece = Piece();
    const auto* growth = TableManager::instance->tableDataItemLevelUpInfo.GetData(Row().output_id);
    // Needs both rows, as the value below adds them up. An option whose stat has no row gives an
    // empty text.
    const auto* stat = piece && growth ? Stat(piece->option_sub_type[place]) : nullptr;
    if (!stat) return "";
    // The growth is cut to a whole number before it is added: 120 and 5.9 make 125.
    const int value = piece->option_sub_value[place] + static_cast<int>(growth->option_sub_value[place]);
    return Text(stat->name_kor) + " " + StatNumber(*stat, value) + (stat->type == "rate" ? "%" : "");
  }

  std::string GetElementIconPath() const override { return Element(&TableDataStatusID::sprite_name); }
  std::string GetElementToString() const override { return Text(Element(&TableDataStatusID::name_kor)); }
  std::string GetElementAltToString() const override { return Text(Element(&TableDataStatusID::name_alt)); }

  // The piece being worked raises the chance by its level. Its bonus row is found at exp_id plus
  // level, so 500 and level 7 read row 507. Without a piece in the slot, or without such a row,
  // the recipe's base chance stands alone.
  int GetProbability() const override {
    const auto worked = productionItem_.GetItem(SmithyMaterial::MainMaterial);
    const auto* piece = worked ? EquipmentRow(worked->item_id) : nullptr;
    const auto* level =
        piece ? TableManager::instance->tableDataLevelUpExpItem.GetData(piece->exp_id + worked->level)
              : nullptr;
    return std::min(Row().base_prob + (level ? level->add_make_rate : 0), certain);
  }

 private:
  const TableDataBaseItem* Piece() const { return EquipmentRow(Row().output_id); }
  // One lookup for the three texts of the element; the caller names the column. The names are text
  // keys and still go through Text, while the sprite name is used as it is.
  std::string Element(std::string TableDataStatusID::* column) const {
    const auto* stat = Stat(Row().attribute_id);
    return stat ? stat->*column : "";
  }
};

// A book's options are shown as ranges, from least to most, where equipment shows a single value.
// It has no main value of its own.
class ProductionItemSkillBook : public ProductionItemInternal {
 public:
  using ProductionItemInternal::ProductionItemInternal;

  std::string GetPanelTitle() const override { return Text("IDS_MakeDetail_Title_SKILLBOOK"); }
  std::string GetMainType() const override {
    const auto* book = SkillBookRow(Row().output_id);
    return book ? StatName(book->status_id) : "";
  }

  std::string GetOptionToString(int optionIndex) const override {
    const auto* book = SkillBookRow(Row().output_id);
    if (!book) return "";
    struct Line {
      std::int32_t stat;
      // A reference into the table row, so a Line must not outlive the row it was made from.
      const std::string& text;
      int least, most;
    };
    // The order of SkillBook_OptionIndex: percent, life time, value. Option 2 therefore shows the
    // life time.
    const Line lines[] = {
        {book->status_per_id, book->local_status_per_makeItem, book->status_per_min, book->status_per_max},
        {book->status_lifeTime_id, book->local_status_lifeTime_makeItem, book->status_lifeTime_min,
         book->status_lifeTime_max},
        {book->status_value_id, book->local_status_value_makeItem, book->status_value_min,
         book->status_value_max}};
    const Line& line = lines[OptionPlace(optionIndex)];
    const auto* stat = Stat(line.stat);
    if (!stat) return "";
    return Text(line.text, StatNumber(*stat, line.least), StatNumber(*stat, line.most));
  }

  int GetProbability() const override {
    const auto worked = productionItem_.GetItem(SmithyMaterial::MainMaterial);
    const auto* book = worked ? SkillBookRow(worked->item_id) : nullptr;
    // Unlike equipment, the chance is 0 and not the base chance while no book lies in the slot.
    return book ? std::min(Row().base_prob + book->add_rate_make, certain) : 0;
  }
};

class ProductionItemStone : public ProductionItemInternal {
 public:
  using ProductionItemInternal::ProductionItemInternal;

  std::string GetPanelTitle() const override { return Text("IDS_Inventory_Tab_SoulStone"); }
  // The index is ignored: whatever option is asked for, the answer is the stone's whole
  // description.
  std::string GetOptionToString(int) const override {
    const auto* stone = UpgradeItemRow(Row().output_id);
    return stone ? Text(stone->item_desc) : "";
  }
};

class ProductionItemGem : public ProductionItemInternal {
 public:
  using ProductionItemInternal::ProductionItemInternal;

  std::string GetPanelTitle() const override { return Text("IDS_Inventory_Tab_Gem"); }
  int GetMainValue() const override {
    const auto* gem = UpgradeItemRow(Row().output_id);
    return gem ? gem->option_value : 0;
  }
  std::string GetMainValueToString() const override {
    const auto* gem = UpgradeItemRow(Row().output_id);
    return gem ? CommonMethod::GetOptionText(gem->option_type, static_cast<float>(GetMainValue())) : "0";
  }
  std::string GetMainType() const override {
    const auto* gem = UpgradeItemRow(Row().output_id);
    const auto* stat = gem ? Stat(gem->option_type) : nullptr;
    // A missing row gives a single space here, not an empty text, so a caller can't find it with
    // empty().
    return stat ? Text(stat->name_kor) : " ";
  }
};

class ProductionItemPotion : public ProductionItemInternal {
 public:
  using ProductionItemInternal::ProductionItemInternal;

  std::string GetPanelTitle() const override { return Text("IDS_Inventory_Tab_Consum"); }
  std::string GetOptionToString(int) const override {
    // The description is asked for only when the id has a row among the materials.
    return MaterialRow(Row().output_id) ? GameItem::GetItemDesc(Row().output_id) : "";
  }
};

// Runs while the item is still being constructed, so it may read nothing of it but the recipe row.
// A product type without a case counts as equipment, and an upgrade item that isn't a stone counts
// as a gem.
std::unique_ptr<ProductionItemInternal> MakeKind(const ProductionItem& item) {
  const TableDataMakeItem& row = item.GetMakeItemTable();
  switch (ProductType{row.output_product_type}) {
    case ProductType::MaterialItem:
      return std::make_unique<ProductionItemPotion>(item);
    case ProductType::UpgradeItem:
      if (ItemType{row.output_type} == ItemType::STONE) return std::make_unique<ProductionItemStone>(item);
      return std::make_unique<ProductionItemGem>(item);
    case ProductType::SecretBook:
      return std::make_unique<ProductionItemSkillBook>(item);
    default:
      return std::make_unique<ProductionItemEquip>(item);
  }
}

} // namespace

// Takes the cost of one production off the count: with 12 held and 5 needed, 7 remain. Where the
// slot has a material record, that record is lowered and curr_count stays as it was; otherwise
// curr_count itself is.
void ItemSlotParam::InitializeAfterProduce() {
  (material_info ? material_info->value : curr_count) -= need_count;
}

std::string ItemSlotParam::Look(IconProperty property, IconSize size) const {
  return GameItem::GetItemIconPath(product_type, item_id, property, size);
}

Color ItemSlotParam::GetItemNameColor() const {
  return GameItem::GetItemGradeColor(product_type, item_id);
}

std::string ItemSlotParam::GetStageType() const {
  const auto* row = MaterialRow(item_id);
  return row ? row->get_type : "";
}

std::string ItemSlotParam::GetStageIDToString() const {
  const auto* row = MaterialRow(item_id);
  // The id holds two numbers, the second in its last two digits: 305 gives "3-5" and 1012 gives
  // "10-12".
  return row ? fmt::format("{}-{}", row->get_id / 100, row->get_id % 100) : "0-0";
}

// For the kinds that don't override it: stones, gems and potions. What lies in the slots doesn't
// change their chance.
int ProductionItemInternal::GetProbability() const {
  return Row().base_prob;
}

const TableDataMakeItem& ProductionItemInternal::Row() const {
  return productionItem_.GetMakeItemTable();
}

// MakeKind reads the recipe through *this, so tableMakeItem must be initialized first. Members are
// initialized in the order of their declaration, not of this list; keep that order in the class.
// The MainMaterial slot isn't filled here.
ProductionItem::ProductionItem(const TableDataMakeItem& row, bool isLocked, const UI_SmithyData& data)
    : tableMakeItem(row), isLocked_(isLocked), productionItemInternal(MakeKind(*this)) {
  SetItem(SmithyMaterial::Product,
          std::make_shared<ItemSlotParam>(ItemSlotParam{.product_type = ProductType{row.output_product_type},
                                                        .guid = row.output_id,
                                                        .item_id = row.output_id}));
  const struct {
    SmithyMaterial slot;
    std::int32_t type, id, count;
  } added[] = {
      {SmithyMaterial::OpationMaterial1, row.material_product_type_1, row.material_id_1,
       row.material_value_1},
      {SmithyMaterial::OpationMaterial2, row.material_product_type_2, row.material_id_2,
       row.material_value_2},
      {SmithyMaterial::OpationMaterial3, row.material_product_type_3, row.material_id_3,
       row.material_value_3},
      {SmithyMaterial::OpationMaterial4, row.material_product_type_4, row.material_id_4,
       row.material_value_4},
  };
  for (const auto& [slot, type, id, count] : added) {
    // An id of 0 marks an unused column. Its slot stays empty, which IsSetting reports as not
    // used.
    if (id == 0) continue;
    SetItem(slot, std::make_shared<ItemSlotParam>(ItemSlotParam{.product_type = ProductType{type},
                                                                .guid = id,
                                                                .item_id = id,
                                                                .curr_count = data.GetMaterialCount(id),
                                                                .need_count = count,
                                                                .material_info = data.GetMaterial(id)}));
  }
}

// Whether the recipe uses that slot. The main material is judged by the recipe's columns and not
// by its slot, so the answer is the same before and after a piece is put in. The product is no
// material and gives false.
bool ProductionItem::IsSetting(SmithyMaterial slot) const {
  if (slot == SmithyMaterial::Product) return false;
  if (slot != SmithyMaterial::MainMaterial) return GetItem(slot) != nullptr;
  return std::ranges::any_of(MainMaterialRows(tableMakeItem), [](std::int32_t row) { return row != 0; });
}

ItemType ProductionItem::GetItemType() const {
  return ItemType{tableMakeItem.output_type};
}

std::string ProductionItem::GetCostIconPath() const {
  return GameItem::GetItemIconPath(ProductType::Goods, tableMakeItem.cost_id,
                                   ItemSlotParam::IconProperty::Icon);
}

std::string ProductionItem::GetProbabilityToString() const {
  // Whole percents, rounded down: 3575 shows as "35%", and anything under 100 as "0%".
  return fmt::format("{}%", productionItemInternal->GetProbability() / 100);
}

// Unused columns stay in the result as 0, so whoever walks through it has to skip them.
std::array<std::int32_t, 7> MainMaterialRows(const TableDataMakeItem& recipe) {
  return {recipe.base_item_id_1, recipe.base_item_id_2, recipe.base_item_id_3, recipe.base_item_id_4,
          recipe.base_item_id_5, recipe.base_item_id_6, recipe.base_item_id_7};
}
