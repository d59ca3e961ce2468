/*
 * Shows an item and three places for added materials. InitObject makes the four slots once, and
 * both setters call it first, so they also work before OnCreate. InitSlotData shows the item and
 * empties the places, while SetSlotData uses PlaceOf to refill them.
 */
#include "gear/items/ui_transcendence_item_info.h"

#include "gear/items/ui_item_object_slot.h"
#include "player/items/item_info.h"

COMPONENT(UI_TranscendenceItemInfo);

namespace {

constexpr std::size_t material = 0;

std::optional<std::size_t> PlaceOf(const CommonClass::ItemInfo& item) {
  // Equipment is placed by its product type, before its kind is looked at. Scrolls for rate and
  // enchant share place 1, so only one of them can show. Other kinds have no place and are left
  // out.
  if (item.GetProductType() == ProductType::Equip) return material;
  switch (item.item_kind) {
    case ItemKind::TRANSCENDENCE_RATE_SCROLL:
    case ItemKind::TRANSCENDENCE_ENCHANT_SCROLL:
      return 1;
    case ItemKind::TRANSCENDENCE_PROTECT_SCROLL:
      return 2;
    default:
      return std::nullopt;
  }
}

} // namespace

void UI_TranscendenceItemInfo::InitObject() {
  if (currentItemSlot) return;
  currentItemSlot =
      UI_ItemObjectSlot::MakeUnder(*Object().Find("CurrentItem/Item_Parent"), ItemSlotSize::Small);
  for (std::size_t i = 0; i < addItemSlots.size(); ++i) {
    const auto parent = Object().Find(fmt::format("MaterialInfo_AddItem/Group_AddItem_{}/Item_Parent", i));
    addItemSlots[i] = UI_ItemObjectSlot::MakeUnder(*parent, ItemSlotSize::Small);
  }
}

void UI_TranscendenceItemInfo::InitSlotData(const SharedItem& item) {
  InitObject();
  currentItemSlot->ShowViewOnly(item, ItemSlotSize::Small);
  SetSlotData({});
}

// Shows the last one, if there are several materials for a slot. Only the slot of the other item reacts to
// touches.
void UI_TranscendenceItemInfo::SetSlotData(const SharedItems& materials) {
  InitObject();
  // Starts with null everywhere, so a place without a material doesn't keep its earlier item.
  std::array<SharedItem, 3> placed;
  for (const SharedItem& item : materials) {
    if (const auto place = PlaceOf(*item)) placed[*place] = item;
  }
  for (std::size_t i = 0; i < placed.size(); ++i) {
    addItemSlots[i]->SettingSlot(CHAR_MANAGEMENT_TAB::TRANSCENDENCE);
    addItemSlots[i]->SetSlotData(placed[i], ItemSlotSize::Small);
    addItemSlots[i]->SetViewOnly(i != material || !placed[i]);
  }
}
