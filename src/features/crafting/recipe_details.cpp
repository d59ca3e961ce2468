// Details of the selected recipe, and the player's choices for it.
#include "engine/widgets/label.h"
#include "features/crafting/material_popup.h"
#include "features/crafting/ui_normal_make_item.h"
#include "net/ask_once.h"
#include "player/items/craftable_recipes.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "player/stats/number_texts.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/crafting_tables.h"
#include "ui/widgets/price.h"
#include "ui/widgets/ui_utility.h"

using Recipe = TableDataNormal_MakeItem;

namespace {

constexpr int markedLimit = 2; // value of MakeLimitType: a tag and a note point out the limit
constexpr int neverMade = -1; // value of MakeLimit

// The order matches `runes`: index 0 is the protecting rune, 1 and 2 raise the success rate.
// SuccessRate and RuneButtonClick rely on these positions.
std::array<std::int32_t, 3> RunesOf(const Recipe& recipe) {
  return {recipe.protect_ItemId, recipe.Success_ItemId, recipe.Success_ItemId_2};
}

std::string CountText(std::string_view key, std::int64_t count) {
  return fmt::format("({} : {})", Text(key), CommonMethod::GetCommaText(count));
}

} // namespace

// Gives 0 without a recipe, which RuneSetting treats like a rune that the recipe doesn't take.
// `rune` must be 0 to 2.
std::int32_t UI_NormalMakeItem::RuneId(std::size_t rune) const {
  return recipe ? RunesOf(*recipe)[rune] : 0;
}

// Redraws the details from `recipe`, `itemCount` and the rune switches, and leaves `hasMaterials`
// and `isUnpicked` behind for WhyNotMake. It has to run again after a change of the count, the bag
// or the picked items.
void UI_NormalMakeItem::SelectItem() {
  if (!recipe) return;
  const ProductType type{recipe->Product_itemType};
  ShowItemIcon(productSlot, *productPlace, type, recipe->Item_Idx);
  productName->SetText(Text(recipe->Category_group_desc));
  productAmount->SetText(fmt::format("x{}", recipe->Item_Value));
  std::string held = CountText("MakeItemCount_01", GameItem::instance->GetItemCount(type, recipe->Item_Idx));
  if (const std::int32_t level = WornFrom(recipe->Item_Idx); level > 0)
    held += fmt::format("  [FF6A5A]{}[-]", Text("IDS_Gacha_WearFrom", level));
  productHeld->SetText(held);
  limitTag->SetActive(recipe->MakeLimitType == markedLimit);
  limitNote->SetActive(recipe->MakeLimitType == markedLimit);
  // Comes before the count is read below, because it clamps `itemCount` to what the limit allows.
  ShowLimit();
  RuneSetting();

  // If nothing can be crafted any more, still show the materials for one.
  const int count = std::max(itemCount, 1);
  hasMaterials = true;
  // Show stands first in the condition so that each row is drawn even after an earlier one was
  // short.
  for (std::size_t slot = 0; slot < materials.size(); ++slot)
    hasMaterials = materials[slot]->Show(*recipe, slot, count) && hasMaterials;
  // Tells apart a player who owns enough but hasn't picked the pieces from one who really lacks
  // them. WhyNotMake has a message for each.
  isUnpicked = !hasMaterials && HoldsMaterials(*recipe, count);
  ShowCosts(count);
  makeLabel->SetText(
      Text(recipe->MakeLimit == neverMade ? "IDS_MakeItem_CantMake" : "IDS_MakeDetail_SelectByTouchoff"));
}

// Returns the first reason that applies, or an empty text if crafting is allowed. The recipe is
// tested before the rest, because the later answers are left over from the last SelectItem and
// mean nothing without one.
std::string UI_NormalMakeItem::WhyNotMake() const {
  if (isMakeButtonLocked) return Text("IDS_Jewelry_AutodelayTime_Desc");
  if (!recipe || recipe->MakeLimit == neverMade) return Text("IDS_MakeItem_CantMake");
  if (itemCount < 1) return Text("IDS_MakeItem_LimitReached");
  if (!hasMaterials) return Text(isUnpicked ? "IDS_NMake_PickFirst" : "IDS_NMake_Fail Desc");
  // The second price counts only if the recipe has one. Otherwise `secondCost` still holds what an
  // earlier recipe showed.
  const bool isAffordable = cost->CanPay() && (recipe->SecCost_Idx < 1 || secondCost->CanPay());
  return isAffordable ? std::string() : Text("IDS_Status_Msg_NotEnoughCash");
}

// Returns how often the recipe can still be used, or `nullopt` if there is no limit.
std::optional<int> UI_NormalMakeItem::Remaining() const {
  if (recipe->MakeLimit < 1) return {};
  const auto record =
      std::ranges::find(makeItemQuantityList, static_cast<std::uint32_t>(recipe->reference_id),
                        &CSPACKET_MAKEITEM_LIMIT_INFO::MakeItemIndex);
  const int made = record == makeItemQuantityList.end() ? 0 : static_cast<int>(record->MakeQuantity);
  // A recipe without a record counts as never made. With a limit of 5, 3 made leave 2, and 6 made
  // leave 0 rather than -1.
  return std::max(recipe->MakeLimit - made, 0);
}

// Keeps `itemCount` at 1 or more, except that it becomes 0 when the limit is used up. It is raised
// to 1 first, so a count of 0 recovers once uses are left: with 2 left, 0 becomes 1 and 5 becomes
// 2.
void UI_NormalMakeItem::ShowLimit() {
  const auto remaining = Remaining();
  itemCount = std::max(itemCount, 1);
  if (remaining) itemCount = std::min(itemCount, *remaining);
  countLabel->SetText(std::to_string(itemCount));
  if (!remaining) return limitLabel->SetText(Text("IDS_MakeItem_No_Limit"));
  // The server's answer says how often the player has used the recipe.
  const bool isKnown = !IsAsked(WorldMap_CM_Protocol::CM_MAKE_ITEM_LIMIT_INFO);
  limitLabel->SetText(isKnown ? Text("IDS_MakeItem_Limit_value", recipe->MakeLimit, *remaining) : "");
}

void UI_NormalMakeItem::ShowCosts(int count) {
  // Widened before multiplying, so that a price of 50,000,000 for 50 pieces gives 2,500,000,000
  // instead of overflowing 32 bits.
  cost->Show({recipe->Cost_Idx, std::int64_t{recipe->Cost_Value} * count});
  costTitle->SetText(GameItem::GetItemName(ProductType::Goods, recipe->Cost_Idx));
  secondCostGroup->SetActive(recipe->SecCost_Idx > 0);
  if (recipe->SecCost_Idx < 1) return;
  secondCost->Show({recipe->SecCost_Idx, std::int64_t{recipe->SecCost_Value} * count});
  secondCostTitle->SetText(GameItem::GetItemName(ProductType{recipe->SecCost_Type}, recipe->SecCost_Idx));
}

// The count wraps around at both ends. With 3 uses left, up from 3 gives 1 and down from 1 gives
// 3. With none left `most` is still 1, and ShowLimit sets the count back to 0.
void UI_NormalMakeItem::ItemCountSetting(bool up) {
  if (!recipe) return;
  const int most = std::max(Remaining().value_or(MAX_ITEM_COUNT), 1);
  const int next = itemCount + (up ? 1 : -1);
  itemCount = next > most ? 1 : next < 1 ? most : next;
  SelectItem();
}

// Rates are in hundredths of a percent: 7000 with a rune worth 500 gives 7500, shown as 75.00%.
// The sum is capped at `certain`.
int UI_NormalMakeItem::SuccessRate() const {
  int rate = recipe->Success_Rate;
  if (runes[1].isUsed) rate += recipe->Success_ItemRate;
  if (runes[2].isUsed) rate += recipe->Success_ItemRate_2;
  return std::min(rate, certain);
}

void UI_NormalMakeItem::RuneSetting() {
  rateLabel->SetText(fmt::format("{:.2f}%", SuccessRate() / 100.0));
  for (std::size_t i = 0; i < runes.size(); ++i) {
    Rune& rune = runes[i];
    const std::int32_t id = RuneId(i);
    rune.group->SetActive(id > 0);
    rune.check->SetActive(rune.isUsed);
    if (id <= 0) continue;
    const ProductType type = GameItem::GetItemType_ProductType(id);
    ShowItemIcon(rune.slot, *rune.itemPlace, type, id);
    rune.label->SetText(fmt::format("{} ({})", GameItem::GetItemName(type, id),
                                    GameItem::instance->GetItemAmount_UniqueID(id)));
  }
}

// Switches the rune on or off. Only one of the two runes for luck can be used.
void UI_NormalMakeItem::RuneButtonClick(int num) {
  if (!recipe) return;
  Rune& touched = runes[static_cast<std::size_t>(num)];
  touched.isUsed = !touched.isUsed;
  // Turns 1 into 2 and 2 into 1. Rune 0 is independent of both.
  if (num > 0) runes[static_cast<std::size_t>(3 - num)].isUsed = false;
  RuneSetting();
}

void UI_NormalMakeItem::OpenSubItemPopup(std::int32_t material) {
  subItemPopup->OpenSubItemPopup(material);
}
