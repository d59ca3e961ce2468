/*
 * Drives two popups with item details and the timed offer to put on a piece of equipment, all
 * opened and closed by events. Describe binds the widgets by their paths, RegisterEventObject
 * connects the events, and each open handler keeps a copy of the event's data before it fills the
 * widgets. The popups finish by entering the stack with their close function. The offer ends with
 * a click or a delayed call instead, and OnFrame restarts that delay while the offer is hidden.
 */
#include "gear/items/item_popups.h"

#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/items/item_head.h"
#include "gear/items/put_on.h"
#include "gear/items/ui_gem_info.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/items/ui_item_options.h"
#include "gear/items/ui_item_status_info.h"
#include "player/items/conversions.h"
#include "player/items/game_item.h"
#include "tables/system_values.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Popup_DetailItem);
COMPONENT(UI_Popup_SimpleItem);
COMPONENT(UI_Panel_ImmediatelyEquipItem);

using enum CommonEvent;

void UI_Popup_DetailItem::Describe(Kind<UI_Popup_DetailItem>& kind) {
  using Self = UI_Popup_DetailItem;
  kind.Widget("Frame", &Self::popupObject);
  kind.Widget("Frame/Popup_ItemInfo/LB_ItemName", &Self::nameLabel);
  kind.Widget("Frame/Popup_ItemInfo/BgGroup/Bg_Head", &Self::bgGrade);
  kind.Widget("Frame/Popup_ItemInfo/StatusGroup", &Self::statusInfo);
  kind.Widget("Frame/Popup_ItemInfo/RandomGroup", &Self::randomOptionInfo);
  kind.Widget("Frame/Popup_ItemInfo/GemInfo", &Self::gemInfo);
  kind.Widget("Frame/Popup_ItemInfo/SetItemGroup", &Self::setOptionInfo);
  kind.Operation("OnClick_ClosePopupDetailItem", &Self::OnClick_ClosePopupDetailItem);
}

void UI_Popup_DetailItem::RegisterEventObject() {
  Listen(OpenPopup_DetailItem, &UI_Popup_DetailItem::EventOpenPopupDetailItem);
  Listen(ClosePopup_DetailItem, &UI_Popup_DetailItem::Close);
}

void UI_Popup_DetailItem::EventOpenPopupDetailItem(const EventParamPopupDetailItem& param) {
  // An event without an item leaves the popup as it is, even if it is open.
  if (!param.itemInfo) return;
  data = param;
  Show();
  popupObject->SetLocalPosition(data.popup_position);
  const SharedItem item = MakeItem(data.itemInfo);
  ShowItemHead(*item, bgGrade, nameLabel);
  statusInfo->InitItemStatusInfo(item);
  // There is no second item to compare with, so the added values are switched off after the status
  // has been filled.
  statusInfo->SetAddValue(false);
  randomOptionInfo->InitItemRandomStatusInfo(*data.itemInfo);
  gemInfo->InitGemInfo(item);
  // The set bonus is worked out from the worn set pieces that came with the event.
  setOptionInfo->InitItemSetOption_OtherCharacter(data.listEquipSetItemTypes, *item);
  Stack(UI_POPUP_STATE::RANK_USER_ITEM_INFO, {this, &UI_Popup_DetailItem::OnClick_ClosePopupDetailItem});
}

void UI_Popup_SimpleItem::Describe(Kind<UI_Popup_SimpleItem>& kind) {
  using Self = UI_Popup_SimpleItem;
  kind.Widget("Frame/Popup_ItemInfo/LB_ItemName", &Self::nameLabel);
  kind.Widget("Frame/Popup_ItemInfo/BgGroup/Bg_Head", &Self::bgGrade);
  kind.Widget("Frame/Popup_ItemInfo/EquipStatusGroup", &Self::equipStatusInfo);
  kind.Widget("Frame/Popup_ItemInfo/BaseItemGroup", &Self::baseItemInfo);
  kind.Widget("Frame/Popup_ItemInfo/BaseItemGroup/LB_Desc", &Self::baseItemDesc);
  kind.Widget("Frame/Popup_ItemInfo/BaseItemGroup/Item_Parent/ItemObjectSlot_Small", &Self::baseItemSlot);
  kind.Operation("OnClick_ClosePopupSimpleItem", &Self::OnClick_ClosePopupSimpleItem);
}

void UI_Popup_SimpleItem::RegisterEventObject() {
  Listen(OpenPopup_SimpleItem, &UI_Popup_SimpleItem::EventOpenPopupSimpleItem);
  Listen(ClosePopup_SimpleItem, &UI_Popup_SimpleItem::Close);
}

// Equipment takes precedence if the event carries both kinds. The two groups share the popup, so
// one is hidden whenever the other is shown.
void UI_Popup_SimpleItem::EventOpenPopupSimpleItem(const EventParamPopupSimpleItem& param) {
  if (!param.equipItemInfo && !param.baseItemInfo) return;
  data = param;
  Show();
  Object().SetLocalPosition(data.popup_position);
  SetShown(equipStatusInfo, data.equipItemInfo != nullptr);
  SetShown(baseItemInfo, data.equipItemInfo == nullptr);
  // Equipment is built from its own data, but a base item from its id alone, which is why its
  // amount is set separately below.
  const SharedItem item = data.equipItemInfo ? MakeItem(data.equipItemInfo) : MakeItem(data.baseItemInfo->ID);
  ShowItemHead(*item, bgGrade, nameLabel);
  if (data.equipItemInfo) {
    equipStatusInfo->InitItemStatusInfo(item);
    equipStatusInfo->SetAddValue(false);
  } else {
    baseItemDesc->SetText(GameItem::GetItemDesc(data.baseItemInfo->ID));
    baseItemSlot->ShowViewOnly(item, ItemSlotSize::Small);
    baseItemSlot->SetItemCount(true, data.baseItemInfo->Value, ItemSlotSize::Small);
  }
  Stack(UI_POPUP_STATE::POPUP_SIMPLE_ITEM, {this, &UI_Popup_SimpleItem::OnClick_ClosePopupSimpleItem});
}

void UI_Panel_ImmediatelyEquipItem::Describe(Kind<UI_Panel_ImmediatelyEquipItem>& kind) {
  using Self = UI_Panel_ImmediatelyEquipItem;
  kind.Widget("Frame/SpriteFrame/SpriteItem", &Self::icon);
  kind.Widget("Frame/SpriteFrame/SpriteItemBG", &Self::background);
  kind.Widget("Frame/SpriteFrame/LabelItemName", &Self::itemName);
  kind.Widget("Frame/SpriteFrame/Binds", &Self::bindsNote);
  kind.Member("appearance", &Self::appearance);
  kind.Operation("OnClicked_ChangeItem", &Self::OnClicked_ChangeItem);
  kind.Operation("OnClicked_Close", &Self::OnClicked_Close);
  // The delayed call finds this operation by its name, so the string has to match the ones in
  // BeginTime.
  kind.Operation("InvokeClosePanel", &Self::InvokeClosePanel);
}

void UI_Panel_ImmediatelyEquipItem::RegisterEventObject() {
  instance = *this;
  Listen(OpenImmediatelyEquipItem, &UI_Panel_ImmediatelyEquipItem::EventOpen);
  Listen(CloseImmediatelyEquipItem, &UI_Panel_ImmediatelyEquipItem::OnClicked_Close);
}

namespace {

// Client command with two numbers: whether the item is put on automatically, and after how many seconds.
constexpr std::int32_t offerCommand = 53, usualSeconds = 10;

} // namespace

// An event without a piece is ignored, and an offer that is still running goes on.
void UI_Panel_ImmediatelyEquipItem::EventOpen(const EventParamImmediatelyEquipItem& param) {
  using enum CommonClass::ItemInfo::IconProperty;
  if (!param.equip_Item) return;
  InvokeClosePanel(); // end the offer of the previous item
  // Replace the old offer only after it has ended, since ending it may still put on the piece
  // stored here.
  offered = param;
  Show();
  const auto sprite = [id = param.table_id](auto property) {
    return GameItem::GetItemIconPath(ProductType::Equip, id, property);
  };
  CommonMethod::SetSprite(icon, sprite(Icon));
  CommonMethod::SetSprite(background, sprite(Background));
  itemName->color = GameItem::GetItemGradeColor(ProductType::Equip, param.table_id);
  itemName->SetText(GameItem::GetItemName(ProductType::Equip, param.table_id));
  SetShown(bindsNote, BindsWhenWorn(*param.equip_Item));
  appearance->Restart();
  BeginTime();
}

// Cancelling first keeps a single call pending, or an older one would end the offer early. The
// delay is the command's second number, or 10 seconds if there is none.
void UI_Panel_ImmediatelyEquipItem::BeginTime() {
  CancelCalls("InvokeClosePanel");
  CallLater("InvokeClosePanel", CommandNumber(offerCommand, 1).value_or(usualSeconds));
}

// Returns false if the item was sold or something better put on while a window hid the offer.
bool UI_Panel_ImmediatelyEquipItem::IsWanted() const {
  const auto& piece = offered.equip_Item;
  return piece && GameItem::instance->GetInventoryItem(piece->ID) && CommonMethod::CheckAbilityUP(*piece);
}

// Hides the offer while a window is open or a message about a quest's reward or a new level is shown.
void UI_Panel_ImmediatelyEquipItem::OnFrame() {
  const bool isHidden = YieldsToWindows(AlarmMessageManager::instance().IsTellingInCenter());
  // The time starts anew in each hidden frame. An offer that is covered after 8 of 10 seconds gets
  // the full 10 again when it reappears.
  if (isHidden) BeginTime();
  // The exchange stores the present state and returns that of the last frame, so the check runs
  // just in the frame in which the offer reappears.
  if (std::exchange(wasHidden, isHidden) && !isHidden && !IsWanted()) Close();
}

void UI_Panel_ImmediatelyEquipItem::OnClicked_ChangeItem() {
  // InvokeClosePanel also comes here, and EventOpen calls that even if no offer is open. The
  // stored piece may then be an old one, which the check for a visible panel keeps from being put
  // on.
  if (!Object().Active() || !offered.equip_Item) return;
  PutOn(*offered.equip_Item);
  Close();
}

// Runs when the time is up and before a new offer. If the command's first number is 1, a piece
// that is still wanted is put on; otherwise the offer lapses. After putting on, Close runs a
// second time, so it has to tolerate that.
void UI_Panel_ImmediatelyEquipItem::InvokeClosePanel() {
  if (CommandNumber(offerCommand) == 1 && IsWanted()) OnClicked_ChangeItem();
  Close();
}
