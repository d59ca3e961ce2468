/*
 * Switches a bulk filter on and off and shows how many spare items it would pick. InitSlot stores
 * the filter and clears the selection, and UpdateSlot counts the items again. Count combines
 * Matches with the limits of the open tab. A click adds the filter's condition to the open panel
 * or removes it, and the sell panel goes before the reinforce panel.
 */
#include "gear/items/ui_slot_sell_item.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/bag/item_sale.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_panel_sell_item.h"
#include "gear/upgrade/ui_panel_reinforce.h"
#include "player/items/game_item.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_SlotSellItem);

using CommonClass::ItemInfo;
using Window = UI_CharManagement;

namespace {

constexpr Color unselectedIcon{0.67f, 0.67f, 0.67f}, unselectedName = FromRgb(181, 181, 181);
constexpr Color nameTop = FromRgb(255, 238, 161), nameBottom = FromRgb(232, 179, 88);

bool Shows(CHAR_MANAGEMENT_TAB tab) {
  // Without the window no tab counts as open, so Count applies none of the tabs' limits.
  return Window::instance && Window::instance->CurTap == tab;
}

// Returns true if the panel's content is visible.
bool IsOpen(Ref<Component> panel) {
  // The child count is tested first, because a panel without children has no child 0. Such a panel
  // counts as closed.
  return panel && panel->Object().ChildCount() > 0 && panel->Object().Child(0).Active();
}

} // namespace

void UI_SlotSellItem::Describe(Kind<UI_SlotSellItem>& kind) {
  kind.Member("img_icon", &UI_SlotSellItem::img_icon);
  kind.Member("lb_name", &UI_SlotSellItem::lb_name);
  kind.Widget("img_select", &UI_SlotSellItem::selectObject);
  kind.Widget("Background/lb_count", &UI_SlotSellItem::countLabel);
  kind.Operation("OnClick_Select", &UI_SlotSellItem::OnClick_Select);
}

void UI_SlotSellItem::InitSlot(ItemCategory tab, SellPage_SlotType type, int value) {
  category = tab;
  slotType = type;
  index = value;
  isSelected = false;
  UpdateSlot();
}

void UI_SlotSellItem::UpdateSlot() {
  // Applies the selection again instead of clearing it, so a change of the bag keeps the player's
  // choice.
  SetSelect(isSelected);
  countLabel->SetText(std::to_string(Count()));
}

bool UI_SlotSellItem::Matches(const ItemInfo& item) const {
  switch (slotType) {
    case SellPage_SlotType::ITEM_PARTS:
      return static_cast<int>(item.item_kind) == index;
    case SellPage_SlotType::ITEM_GRADE:
      // The index is the grade minus one: index 3 matches grade 4.
      return item.grade == index + 1 && item.item_kind != ItemKind::MAPAE; // as ItemFilter chooses
    case SellPage_SlotType::ITEM_SALE:
      return item.item_variety == ItemVariety::SELL;
    case SellPage_SlotType::ITEM_EXP:
      return item.item_variety == ItemVariety::LEVLE;
  }
  return false;
}

int UI_SlotSellItem::Count() const {
  const bool takesApart = Shows(CHAR_MANAGEMENT_TAB::ALL_DISASSEMBLE);
  // Shows is only true if the window exists, so the pointer needs no test of its own here. In
  // other tabs `feeds` is null, which skips the CanBeFed test below.
  const auto feeds = Shows(CHAR_MANAGEMENT_TAB::REINFORCE) ? Window::instance->reinforcePanel : nullptr;
  const auto counts = [&](const SharedItem& item) {
    return Matches(*item) && GameItem::instance->IsSpare(*item) && (!feeds || feeds->CanBeFed(*item)) &&
           (!takesApart || CanBeTakenApart(*item));
  };
  return static_cast<int>(std::ranges::count_if(GameItem::instance->GetFindItem_Category(category), counts));
}

// Changes only the look and the flag. The panels learn of a selection from OnClick_Select alone.
void UI_SlotSellItem::SetSelect(bool isSelect) {
  isSelected = isSelect;
  SetShown(selectObject, isSelect);
  if (img_icon) img_icon->color = isSelect ? Color() : unselectedIcon;
  if (!lb_name) return;
  lb_name->color = isSelect ? Color() : unselectedName;
  lb_name->style.gradientTop = isSelect ? nameTop : Color();
  lb_name->style.gradientBottom = isSelect ? nameBottom : Color();
}

void UI_SlotSellItem::OnClick_Select() {
  SetSelect(!isSelected);
  // SetSelect has already flipped the flag, so it holds the new state here: a click on an
  // unselected filter adds the condition.
  const auto apply = [this](auto& panel) {
    isSelected ? panel.SetSellTypeCondition(slotType, index) : panel.RemoveSellTypeCondition(slotType, index);
  };
  const auto window = Window::instance;
  if (!window) return;
  // Returns, so that at most one panel gets the condition.
  if (IsOpen(window->panel_SellItem)) return apply(*window->panel_SellItem);
  if (IsOpen(window->reinforcePanel)) apply(*window->reinforcePanel);
}
