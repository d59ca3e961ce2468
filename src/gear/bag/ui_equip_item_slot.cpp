/*
 * Shows the item worn in one equipment slot and, on a touch, opens its details or tells the
 * costume shop. SetSlot stores the item that OnClick and TouchEquipItem later read, so it decides
 * what a touch can do. The button that switches between equipment and costumes is implemented here
 * too; its look follows from currentViewType alone.
 */
#include "gear/bag/ui_equip_item_slot.h"

#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_equip_view_type_selector.h"
#include "gear/items/ui_item_object_slot.h"
#include "player/items/game_item.h"
#include "tables/local_text.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_EquipItemSlot);
COMPONENT(UI_EquipViewTypeSelector);

using CharWindow = UI_CharManagement;

void UI_EquipItemSlot::Describe(Kind<UI_EquipItemSlot>& kind) {
  kind.Widget("Bg_Default", &UI_EquipItemSlot::bgDefault);
  kind.Member("partType", &UI_EquipItemSlot::partType);
  kind.Member("IsCostumeShopCheck", &UI_EquipItemSlot::IsCostumeShopCheck);
  kind.Operation("OnClick", &UI_EquipItemSlot::OnClick);
}

void UI_EquipItemSlot::SetSlot(const SharedItem& item) {
  itemInfo = item;
  const bool isWorn = item && item->GetTableID() > 0;
  // The inner slot is made for the first worn item and then reused; emptying the slot only hides
  // it.
  if (isWorn && !itemSlot) itemSlot = UI_ItemObjectSlot::MakeUnder(Object(), ItemSlotSize::Small);
  SetShown(bgDefault, !isWorn);
  SetShown(itemSlot, isWorn);
  if (!isWorn || !itemSlot) return;
  itemSlot->ShowViewOnly(item, ItemSlotSize::Small);
}

void UI_EquipItemSlot::OnClick() {
  if (!itemInfo || itemInfo->GetTableID() <= 0) ShowTooltipText("IDS_Inventory_EmptySlot");
  if (!itemInfo) return;
  if (IsCostumeShopCheck)
    return EventManager::instance().PostEvent(eEventMainKey::EMK_COSTUME_SHOP,
                                              CommonEvent::CostumeShopEquipSlotClick,
                                              static_cast<std::int32_t>(partType));
  const auto window = CharWindow::instance;
  if (!window || !window->IsInventory) return;
  // Costumes have one fixed set, while other items are looked up in the set chosen in the window.
  // The popup opens only if that set has an item for partType.
  const std::int32_t set = itemInfo->isCostume ? CharWindow::costume_quick_equip : window->select_quick_equip;
  if (GameItem::instance->GetQuickEquipItemData(set, partType)) TouchEquipItem();
}

void UI_EquipItemSlot::TouchEquipItem() {
  // Needs an item and an open window; OnClick checks both before it calls this.
  if (itemInfo->GetUniqueID() > 0) CharWindow::instance->OpenEquipPopup(itemInfo, eITEM_POPUP_TYPE::EQUIP);
}

void UI_EquipViewTypeSelector::Describe(Kind<UI_EquipViewTypeSelector>& kind) {
  kind.Member("changeButtonSprite", &UI_EquipViewTypeSelector::changeButtonSprite);
  kind.Member("changeButtonLabel", &UI_EquipViewTypeSelector::changeButtonLabel);
}

void UI_EquipViewTypeSelector::Change(View newViewType) {
  // Stored first, because IsCotumeViewType reads it for the sprite and the label below.
  currentViewType = newViewType;
  changeButtonSprite->SetSprite(Button::State::Normal,
                                IsCotumeViewType() ? "Btn_Inven_01" : "Btn_Costume_01");
  changeButtonLabel->SetText(Text(IsCotumeViewType() ? "IDS_System_Button_Armor" : "IDS_costume"));
}
