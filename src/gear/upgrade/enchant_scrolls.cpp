// The scrolls that enchanting uses, and how much they add to the chance.
#include "core/settings/edition.h"
#include "engine/widgets/label.h"
#include "gear/upgrade/ui_enchant_scroll_slot.h"
#include "gear/upgrade/ui_panel_enchant_item.h"
#include "net/network_manager.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "player/items/item_rows.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"

using enum ItemCategory;

namespace {

// Ids of 0 or less mean that there is no scroll, so none is held.
int Held(std::int32_t scroll) {
  return scroll > 0 ? GameItem::instance->GetItemAmount_UniqueID(scroll) : 0;
}

// Returns true if the scroll is for that category of equipment. Only the edition KW has such scrolls.
bool IsEqualCategory(ItemCategory category, const TableDataMaterialItem& scroll) {
  // Group 0 suits all three categories; any other group suits just one.
  const std::int32_t group = scroll.enchant_ItemGroup;
  return (category == ARMS && (group == 0 || group == 1)) ||
         (category == PROTECTOR && (group == 0 || group == 4)) ||
         (category == ACCESSORY && (group == 0 || group == 5));
}

// Either condition is enough. With a probability of 5 against 3, holding one is enough; with 3
// against 5, the candidate wins only if more of it are held. If a row is missing, the chosen
// scroll stays.
bool IsBetter(std::int32_t candidate, std::int32_t chosen) {
  const auto *other = MaterialRow(candidate), *now = MaterialRow(chosen);
  if (!other || !now) return false;
  return (Held(candidate) > 0 && other->attribution_prob > now->attribution_prob) ||
         Held(candidate) > Held(chosen);
}

} // namespace

// Gives the type of scroll that a slot takes, or 0 for none. Costumes use only the first slot. For
// other items the types are in consecutive system variables, so slot 2 reads firstScrollKind + 2.
std::int32_t UI_PanelEnchantItem::GetEnchantScrollItemType(std::size_t slot) const {
  const auto isKind = [this](std::int32_t variable) {
    return SystemVariable(variable) == static_cast<std::int32_t>(itemInfo->item_kind);
  };
  if (std::ranges::any_of(VariableId::costumeKinds, isKind))
    return slot == 0 ? SystemVariable(VariableId::costumeScrollKind) : 0;
  return SystemVariable(VariableId::firstScrollKind + static_cast<std::int32_t>(slot));
}

std::int32_t UI_PanelEnchantItem::OwnScroll(std::size_t slot) const {
  if (!row) return 0;
  // The order must match the numbering of the slots, which index this array directly. Without a
  // row there is no scroll of its own to name.
  return std::array{row->enchant_item_id, row->enchant_protect_item_id, row->enchant_plus_enchant_item_id,
                    row->enchant_guard_item_id}[slot];
}

std::vector<std::int32_t> UI_PanelEnchantItem::ScrollsFor(std::size_t slot) const {
  const std::int32_t type = GetEnchantScrollItemType(slot);
  const auto* values = TableManager::instance->tableDataEnchantData.GetData(itemInfo->GetTableID());
  const bool isHardCore = NetworkManager::instance().worldType == NetworkManager::WorldType::HardCoreKW;
  std::vector<std::int32_t> scrolls;
  // A type below 1 means that the slot takes no scrolls.
  if (type < 1) return scrolls;
  for (const auto* scroll : TableManager::instance->tableMaterialItem.GetDatas()) {
    if (scroll->type != type || (IsKwEdition() && !IsEqualCategory(itemInfo->item_category, *scroll)))
      continue;
    const std::int32_t group = scroll->enchant_ItemGroup;
    // On this kind of world, a scroll with a group must match the item's enchantType. An item
    // without enchant data gets only scrolls of group 0.
    if (isHardCore && group != 0 && (!values || values->enchantType != group)) continue;
    scrolls.push_back(scroll->reference_id);
  }
  return scrolls;
}

// Chooses the scroll to offer when the player has no usable choice.
std::int32_t UI_PanelEnchantItem::BestScroll(std::size_t slot) const {
  const std::vector<std::int32_t> scrolls = ScrollsFor(slot);
  const std::int32_t own = OwnScroll(slot);
  const auto isHeld = [](std::int32_t scroll) { return Held(scroll) > 0; };
  const bool isOwnHere = std::ranges::count(scrolls, own) > 0;
  // The item's own scroll comes first if it is held. It is also the answer if no fitting scroll is
  // held, so the slot can still name what is needed.
  if (scrolls.empty() || std::ranges::none_of(scrolls, isHeld) || (isOwnHere && isHeld(own))) return own;
  // From here on, some fitting scroll is held but not the own one. If the first has 0 and the
  // second 2, the second replaces it as best.
  std::int32_t best = IsKwEdition() ? own : scrolls.front();
  for (const std::int32_t scroll : scrolls) {
    if (IsBetter(scroll, best)) best = scroll;
  }
  return best;
}

// Fills the slots for scrolls. Keeps the player's choice as long as he has that scroll.
void UI_PanelEnchantItem::InitEnchantSlots() {
  for (std::size_t i = 0; i < list_enchant_scroll_slots.size(); ++i) {
    UI_EnchantScrollSlot& slot = *list_enchant_scroll_slots[i];
    // The first slot needs only a type. The others also need a scroll named in the item's row,
    // unless there is no row.
    const bool hasKind = GetEnchantScrollItemType(i) > 0 && (i == 0 || !row || OwnScroll(i) > 0);
    const std::int32_t scroll = slot.Held() > 0 ? slot.Scroll() : BestScroll(i);
    // The last argument is true if there is more than one scroll to switch between.
    slot.SetSlot(hasKind ? scroll : 0, i == 0, ScrollsFor(i).size() > 1);
  }
  list_enchant_scroll_slots[FortuneScroll]->SetRule(next.enchant_rate >= certain);
  UI_EnchantScrollSlot& guard = *list_enchant_scroll_slots[GuardScroll];
  // Without the risk of a great failure, the guard scroll would be wasted. Don't use it, even if the player
  // has switched it on.
  if (next.perfect_fail_rate < 1 && guard.IsUsed()) guard.ForgetChoice();
  guard.SetRule(next.perfect_fail_rate < 1);
}

void UI_PanelEnchantItem::ShowScrolls() {
  // The slots must be filled first: the chance adds up the scrolls in use, and MostOfTen reads how
  // many main scrolls are held.
  InitEnchantSlots();
  CalculateEnchantRate();
  const std::int64_t most = MostOfTen();
  tenSumLabel->SetText(most == 0 ? ""
                                 : Text("IDS_Enchant_TenSum", CommonMethod::GetCommaText(most),
                                        GameItem::GetItemName(ProductType::Goods, next.cost_id)));
}

void UI_PanelEnchantItem::ChangeEnchantSlot(UI_EnchantScrollSlot& slot) {
  // Finds the slot by its address, so it has to be one from this list.
  const auto place = std::ranges::find(list_enchant_scroll_slots, &slot, &Ref<UI_EnchantScrollSlot>::Get);
  const auto index = static_cast<std::size_t>(place - list_enchant_scroll_slots.begin());
  std::vector<std::int32_t> scrolls = ScrollsFor(index);
  const auto now = std::ranges::find(scrolls, slot.Scroll());
  // Puts the shown scroll last, so the search starts with the one after it and wraps round. With
  // A, B, C and B shown, the order becomes C, A, B. B is thus found again only if no other is
  // held.
  if (now != scrolls.end()) std::ranges::rotate(scrolls, now + 1);
  const auto other = std::ranges::find_if(scrolls, [](std::int32_t scroll) { return Held(scroll) > 0; });
  // Nothing is held, so the slot keeps what it shows.
  if (other == scrolls.end()) return;
  slot.SetSlot(*other, index == 0, true);
  CalculateEnchantRate();
}

// Adds the bonuses of the scrolls in use to the chance of the next level. Only the two kinds of
// rate scroll count; other scrolls leave it unchanged.
void UI_PanelEnchantItem::CalculateEnchantRate() {
  int rate = next.enchant_rate;
  for (const auto& slot : list_enchant_scroll_slots) {
    const auto* scroll = slot->IsUsed() ? MaterialRow(slot->Scroll()) : nullptr;
    if (scroll && (ItemKind{scroll->type} == ItemKind::ENCHANT_RATE_SCROLL ||
                   ItemKind{scroll->type} == ItemKind::TRANSCENDENCE_RATE_SCROLL))
      rate += scroll->plus_enchant_rate;
  }
  // Rates are in hundredths of a percent: 2550 gives 25.5. The cap keeps surplus bonuses out of
  // the shown value.
  successRate = std::min(rate, certain) / 100.0;
  // Uses the rate with bonuses, so switching a rate scroll on or off can change this rule.
  list_enchant_scroll_slots[ProtectionScroll]->SetRule(!next.CanLowerLevel(rate));
  // The edition KW only says whether success is certain.
  successRateLabel->SetText(!IsKwEdition() ? fmt::format("{}%", successRate)
                                           : Text(rate >= certain ? "IDS_Inventory_EnchantRateValueDescKW"
                                                                  : "IDS_Inventory_EnchantRateValueDescKW2"));
}

// Gives the first scroll of the last request that is now used up, or 0 if none is. Entries of 0
// stand for slots without a scroll. The answer is right only once the bag's amounts are up to
// date.
std::int32_t UI_PanelEnchantItem::ScrollThatRanOut() const {
  for (const std::uint32_t scroll : sent) {
    if (scroll != 0 && Held(static_cast<std::int32_t>(scroll)) < 1) return static_cast<std::int32_t>(scroll);
  }
  return 0;
}
