/*
 * Holds the rules of the smithy behind the scene: which products are listed, whether the chosen
 * one can be made, and what a production takes and gives. Choosing a product comes first, then
 * InitSelectedProductionMainMaterial turns the owned items into candidates, and the checks read
 * that list and the product's slots. After a production, InitializeAfterProduce uses up the
 * materials and TakeProducedItem puts the result among them, so that it can serve as material
 * again. Candidates share their MaterialInfo with dic_main_material, so a changed amount shows in
 * both.
 */
#include "features/smithy/ui_smithy_data.h"

#include "core/helpers/log_mgr.h"
#include "engine/base/replaced.h"
#include "engine/base/text_parts.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/crafting_tables.h"
#include "tables/table_manager.h"

namespace {

using enum SmithyMaterial;

// The main material is left out, because it is checked and used up by rules of its own.
constexpr SmithyMaterial optionSlots[] = {OpationMaterial1, OpationMaterial2, OpationMaterial3,
                                          OpationMaterial4};

// The failed speech has no case of its own and takes the default, so a key is returned for each
// occasion.
std::string_view SpeechKey(SmithySpeech speech) {
  switch (speech) {
    case SmithySpeech::BubbleSpeechEnter:
      return "IDS_MakeItem_NPCScript_Enter";
    case SmithySpeech::BubbleSpeechLocked:
      return "IDS_MakeItem_NPCScript_locked";
    case SmithySpeech::BubbleSpeechUnlockedPossible:
      return "IDS_MakeItem_NPCScript_MakeAva";
    case SmithySpeech::BubbleSpeechUnlockedImpossible:
      return "IDS_MakeItem_NPCScript_MakeUnava";
    case SmithySpeech::BubbleSpeechSuccess:
      return "IDS_MakeItem_NPCScript_MakeSuccess";
    default:
      return "IDS_MakeItem_NPCScript_JobDiff";
  }
}

} // namespace

void ProducedResult::SetByEquipResult(const RES_MAKE_ITEM_EQUIP& result) {
  Set(result.IsSuccess, result.ItemInfo, nullptr, nullptr);
}

void ProducedResult::SetBySecretBookResult(const RES_MAKE_ITEM_SECRETBOOK& result) {
  Set(result.IsSuccess, nullptr, result.ItemInfo, nullptr);
}

void ProducedResult::SetByCostResult(const RES_MAKE_ITEM_COST& result) {
  Set(result.IsSuccess, nullptr, nullptr, result.ItemInfo);
}

// The number decides which field of the result is read. With 7 only skill_book is taken, with 3
// only base_item, and with 0 all three stay null even if the result carries an item.
void ProducedResult::SetByResult(int success, const CommonClass::ItemInfo& result, bool isGreat) {
  constexpr int equipment = 1, skillBook = 7;
  Set(success != 0, success == equipment ? result.equip_item : nullptr,
      success == skillBook ? result.skill_book : nullptr,
      success == 0 || success == equipment || success == skillBook ? nullptr : result.base_item);
  is_great = isGreat;
}

// Replaces all three pointers at once, so that no item of an earlier production stays beside the
// new one. GetProducedItemToSlotParam relies on this, because it returns the first that is set.
void ProducedResult::Set(bool success, std::shared_ptr<BaseEquipItem> piece, std::shared_ptr<SecretBook> book,
                         std::shared_ptr<BaseItem> stack) {
  is_success = success;
  equip_item = std::move(piece);
  book_item = std::move(book);
  cost_item = std::move(stack);
}

std::string UI_SmithyData::ItemTypeToString(ItemType itemType) {
  using enum UI_SmithyManager::ItemType;
  // A map and not an array, because the values have gaps: HANDS is 7, STONE is 12 and ENTIRE is
  // 100. The number in each key equals the value of the enum. A value that is not listed gives an
  // empty string.
  static const std::map<ItemType, std::string_view> names = {
      {HEAD, "IDS_Smithy_Type_0"},     {ARMOR, "IDS_Smithy_Type_1"},      {CLOAK, "IDS_Smithy_Type_2"},
      {WEAPON, "IDS_Smithy_Type_3"},   {RING, "IDS_Smithy_Type_4"},       {NECKLACE, "IDS_Smithy_Type_5"},
      {BOOTS, "IDS_Smithy_Type_6"},    {HANDS, "IDS_Smithy_Type_7"},      {STONE, "IDS_Smithy_Type_12"},
      {GEM, "IDS_Smithy_Type_13"},     {SKILLBOOK, "IDS_Smithy_Type_14"}, {CONSUM, "IDS_Smithy_Type_15"},
      {ENTIRE, "IDS_Smithy_Type_100"},
  };
  const auto found = names.find(itemType);
  return found != names.end() ? Text(found->second) : "";
}

UI_SmithyData::ProductionItems UI_SmithyData::GetProductionItemList(ItemType itemType) const {
  // Filters a copy of the list, so the full list remains for the next choice of type or filter.
  // The products themselves are shared, not copied.
  ProductionItems shown = lst_production_item;
  std::erase_if(shown, [&](const auto& item) {
    return (itemType != ItemType::ENTIRE && item->GetItemType() != itemType) ||
           (is_checked_enable && item->IsLocked());
  });
  return shown;
}

// The type has no effect here; only the checkbox of the special list filters.
UI_SmithyData::ProductionItems UI_SmithyData::GetSpecialProductionItemList(ItemType) const {
  ProductionItems shown = lst_special_production_item;
  if (is_checked_enable_special) std::erase_if(shown, [](const auto& item) { return item->IsLocked(); });
  return shown;
}

bool UI_SmithyData::IsMaterialFull(SmithyMaterial slot) const {
  if (!selected_production_item) return false;
  // A slot that the product does not use counts as full. A product with two option materials
  // therefore passes the other two slots without any item.
  if (!selected_production_item->IsSetting(slot)) return true;
  const auto& item = selected_production_item->GetItem(slot);
  return item && item->IsFull();
}

bool UI_SmithyData::IsProduce() const {
  return IsMaterialFull(MainMaterial) &&
         std::ranges::all_of(optionSlots, [this](SmithyMaterial slot) { return IsMaterialFull(slot); });
}

// Differs from IsProduce in the main material: one candidate in lst_main_material is enough, even
// if none is placed yet. InitSelectedProductionMainMaterial must have run for the current product,
// otherwise the answer rests on the candidates of the previous one.
bool UI_SmithyData::CheckProduceMaterial() const {
  if (!selected_production_item) return false;
  if (!selected_production_item->IsSetting(MainMaterial)) return true;
  return !lst_main_material.empty() &&
         std::ranges::all_of(optionSlots, [this](SmithyMaterial slot) { return IsMaterialFull(slot); });
}

std::shared_ptr<MaterialInfo> UI_SmithyData::GetMaterial(std::int32_t materialId) const {
  const auto found = dic_option_material.find(materialId);
  return found != dic_option_material.end() ? found->second : nullptr;
}

// A material that the player does not own counts as 0.
int UI_SmithyData::GetMaterialCount(std::int32_t materialId) const {
  const auto material = GetMaterial(materialId);
  return material ? material->value : 0;
}

// The key is the guid. A stack uses its item id as guid, so a second batch finds the first: 5
// owned and 3 added give 8. For a known stack the level and the lock stay as they were.
bool UI_SmithyData::AddMainMaterial(std::int64_t guid, std::int32_t itemId, ProductType productType,
                                    int count, int level, bool locked) {
  LogMgr::Log(LogEnum::Default,
              "UI_SmithyData AddMainMaterial guild : {0}, item_id : {1}, product_type : {2}, locked : {3}",
              guid, itemId, NameOf(productType), locked ? "True" : "False");
  const auto owned = dic_main_material.find(guid);
  if (owned == dic_main_material.end()) {
    dic_main_material[guid] =
        std::make_shared<MaterialInfo>(MaterialInfo{itemId, productType, count, level, locked});
    return true;
  }
  if (productType != ProductType::MaterialItem) return false;
  owned->second->value += count;
  return true;
}

// Rebuilds the candidates from nothing, so it can be called again whenever the product or the
// owned items change. Without a product the list stays empty.
void UI_SmithyData::InitSelectedProductionMainMaterial() {
  lst_main_material.clear();
  if (!selected_production_item) return;
  for (const std::int32_t row : MainMaterialRows(selected_production_item->GetMakeItemTable()))
    AddCandidates(row);
}

// Appends one candidate for each owned item whose id is in the table row. If the row names one
// sword and the player owns two with different guids, both are added. Candidates follow the order
// of the row, not that of the owned items. An unknown row adds nothing.
void UI_SmithyData::AddCandidates(std::int32_t listRow) {
  const auto* list = TableManager::instance->tableDataMakeItemListBaseItem.GetData(listRow);
  if (!list) return;
  for (std::size_t i = 0; i < list->id.size(); ++i) {
    for (const auto& [guid, owned] : dic_main_material) {
      if (owned->item_id != list->id[i]) continue;
      // The type comes from the table at the same index as the id, so both columns must have the
      // same length. The row is kept in the slot, because a product can have several rows.
      lst_main_material.push_back(
          std::make_shared<ItemSlotParam>(ItemSlotParam{.product_type = ProductType{list->type[i]},
                                                        .guid = guid,
                                                        .item_id = owned->item_id,
                                                        .level = owned->level,
                                                        .material_info = owned,
                                                        .make_item_colum_id = listRow}));
    }
  }
}

void UI_SmithyData::InitializeAfterProduce() {
  if (!selected_production_item) return;
  // The option slots come first, because the code below returns early for a product without a main
  // material.
  for (const SmithyMaterial slot : optionSlots) {
    if (const auto& item = selected_production_item->GetItem(slot)) item->InitializeAfterProduce();
  }
  // A copy of the pointer, not a reference, so the slot's data outlives the removal from the
  // product below.
  const auto worked = selected_production_item->GetItem(MainMaterial);
  if (!worked) return;
  worked->InitializeAfterProduce();
  // A stack with some amount left stays owned and placed. Only a used-up item is removed, first
  // from the owned items by its guid and then from the product.
  if (!worked->IsEmpty()) return;
  RemoveMainMaterial(worked->guid);
  selected_production_item->SetItem(MainMaterial, nullptr);
}

// Returns null if the last production gave no item. Books and stacks get level 1, and a stack has
// the same number as guid and as item id.
std::shared_ptr<ItemSlotParam> UI_SmithyData::GetProducedItemToSlotParam() const {
  const auto slot = [](ProductType type, std::int64_t guid, std::int32_t id, int level = 1) {
    return std::make_shared<ItemSlotParam>(
        ItemSlotParam{.product_type = type, .guid = guid, .item_id = id, .level = level});
  };
  const auto& piece = produced_result.equip_item;
  const auto& book = produced_result.book_item;
  const auto& stack = produced_result.cost_item;
  if (piece) return slot(ProductType::Equip, piece->ID, piece->ItemID, piece->ItemLevel);
  if (book) return slot(ProductType::SecretBook, book->UniqueID, book->ID);
  if (stack) return slot(ProductType{stack->Type}, stack->ID, stack->ID);
  return nullptr;
}

// Call it once for each result. The result is not cleared, so a second call would add the amount
// of a stack again, while a piece or book would be refused as already owned.
void UI_SmithyData::TakeProducedItem() {
  const auto& piece = produced_result.equip_item;
  const auto& book = produced_result.book_item;
  const auto& stack = produced_result.cost_item;
  if (piece) AddMainMaterial(piece->ID, piece->ItemID, ProductType::Equip, 1, piece->ItemLevel);
  if (book) AddMainMaterial(book->UniqueID, book->ID, ProductType::SecretBook, 1, book->Value);
  if (stack) AddMainMaterial(stack->ID, stack->ID, ProductType{stack->Type}, stack->Value, 1);
}

std::string UI_SmithyData::GetSpecialItemTerm() const {
  std::vector<std::string> parts;
  // The text gets four values: month and day of the start, then month and day of the end. A term
  // from 3 May to 12 June gives 5, 3, 6, 12. The time of day is cut off first.
  for (const DateTime date : {special_start_date, special_end_date}) {
    const std::chrono::year_month_day day(std::chrono::floor<std::chrono::days>(date));
    parts.push_back(std::to_string(static_cast<unsigned>(day.month())));
    parts.push_back(std::to_string(static_cast<unsigned>(day.day())));
  }
  return Text("IDS_Make_Period", parts);
}

std::string UI_SmithyData::GetSpecialLogoTitle() const {
  return Text(special_logo_title);
}

// Empty if the table has no class with this id, so the suffix does not appear alone.
std::string UI_SmithyData::GetSpecialItemJob() const {
  const auto* heroClass = TableManager::instance->tableBaseCharacter.GetData(special_item_jod_id);
  return heroClass ? Text(heroClass->name_kor) + Text("IDS_Make_JobSuffix") : "";
}

std::vector<std::string> UI_SmithyData::GetBubbleSpeech() const {
  // The text marks a new page with "[c]". It becomes a single character to split at: "Hello[c]Bye"
  // turns into "Hello#Bye" and then into two pages. A "#" in the text itself also starts a new
  // page.
  const std::string text = Replaced(Text(SpeechKey(currentSpeech), lockedUntil), "[c]", "#");
  const auto pages = SplitAt(text, '#');
  return {pages.begin(), pages.end()};
}
