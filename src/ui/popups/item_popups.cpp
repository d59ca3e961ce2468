/*
 * Packs items and callbacks into payloads and posts them as requests to show, gain or choose
 * items. Pointers and callbacks are moved on, so the payload takes over the share that the caller
 * passed in. The reward and the combine result have a cover over the screen, which opening raises
 * and closing lowers; the other popups are requested without one.
 */
#include "ui/popups/item_popups.h"

#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/events/event_params.h"
#include "player/items/item_identity.h"
#include "player/items/item_info.h"
#include "ui/popups/questions.h"

using CommonClass::ItemInfo;
using enum CommonEvent;

namespace {

// Fills the payload that both kinds of gain share. The event alone decides whether the plain
// window or the roulette one is asked to show the items.
void OpenGainedItems(CommonEvent event, std::vector<std::shared_ptr<ItemInfo>> items,
                     OnClickConfirm onConfirm) {
  auto& param = CommonPayload<EventParamDirectGetItem>(event);
  param.listGetItemsInfo = std::move(items);
  param.onConfirmMethod = std::move(onConfirm);
}

} // namespace

void CommonMethod::CreateEventOpenDirectGetItem(std::vector<std::shared_ptr<ItemInfo>> listItems,
                                                OnClickConfirm onConfirm) {
  OpenGainedItems(OpenDirect_GetItem, std::move(listItems), std::move(onConfirm));
}

void CommonMethod::CreateEventOpenDirectGetItem_Roulette(std::vector<std::shared_ptr<ItemInfo>> listItems,
                                                         OnClickConfirm onConfirm) {
  OpenGainedItems(OpenDirect_GetItem_Roulette, std::move(listItems), std::move(onConfirm));
}

void CommonMethod::CreateEventOpenPopupReward(std::shared_ptr<ItemInfo> info) {
  // The cover comes first, so that it is requested before the popup. Its alpha is 0.1 here, but
  // 0.5 for the combine result.
  CreateEventControllInputLimitation(true, 0.1f);
  PostCommonEvent(OpenPopup_Reward, std::move(info));
}

void CommonMethod::CreateEventClosePopupReward() {
  // Undoes the raise in CreateEventOpenPopupReward(). Code that only posts ClosePopup_Reward
  // leaves this step out.
  CreateEventControllInputLimitation(false, 0.1f);
  PostCommonEvent(ClosePopup_Reward);
}

void CommonMethod::CreateEventOpenPopupCombineResult(std::shared_ptr<BaseEquipItem> beforeInfo,
                                                     std::shared_ptr<BaseEquipItem> afterInfo) {
  CreateEventControllInputLimitation(true, 0.5f);
  auto& param = CommonPayload<EventParamCombineResult>(OpenPopup_CombineResult);
  param.before = std::move(beforeInfo);
  param.after = std::move(afterInfo);
}

void CommonMethod::CreateEventClosePopupCombineResult() {
  // The flag, not the alpha, makes this the counterpart of the opening call: the cover was raised
  // with 0.5 and is lowered with 0.1.
  CreateEventControllInputLimitation(false, 0.1f);
  PostCommonEvent(ClosePopup_CombineResult);
}

void CommonMethod::CreateEventOpenPopupDetailItem(std::shared_ptr<BaseEquipItem> info, const Vec3& popupPos,
                                                  std::vector<ItemKind> listEquipSetTypes,
                                                  OnClickConfirm onConfirm) {
  auto& param = CommonPayload<EventParamPopupDetailItem>(OpenPopup_DetailItem);
  param.onConfirmMethod = std::move(onConfirm);
  param.itemInfo = std::move(info);
  param.popup_position = popupPos;
  param.listEquipSetItemTypes = std::move(listEquipSetTypes);
}

void CommonMethod::CreateEventOpenPopupSimpleItem(std::shared_ptr<BaseEquipItem> info, const Vec3& popupPos,
                                                  OnClickConfirm onConfirm) {
  auto& param = CommonPayload<EventParamPopupSimpleItem>(OpenPopup_SimpleItem);
  param.onConfirmMethod = std::move(onConfirm);
  param.equipItemInfo = std::move(info);
  // Both overloads use one payload type, so a listener can tell equipment from other items by the
  // pointer that is set. The other one is cleared explicitly. If info is null, both are null.
  param.baseItemInfo = nullptr;
  param.popup_position = popupPos;
}

void CommonMethod::CreateEventOpenPopupSimpleItem(std::shared_ptr<BaseItem> info, const Vec3& popupPos,
                                                  OnClickConfirm onConfirm) {
  auto& param = CommonPayload<EventParamPopupSimpleItem>(OpenPopup_SimpleItem);
  param.onConfirmMethod = std::move(onConfirm);
  // The mirror case: the item goes into baseItemInfo, and equipItemInfo is null.
  param.equipItemInfo = nullptr;
  param.baseItemInfo = std::move(info);
  param.popup_position = popupPos;
}

void CommonMethod::CreateEventOpenSelectUseItem(ePopupSelectItemType popupType,
                                                std::shared_ptr<ItemInfo> itemInfo, WealthType wealthType,
                                                OnClickCancel onClose) {
  auto& param = CommonPayload<EventParamSelectUseItem>(OpenPopupSelectUseItem);
  // This callback is stored for closing, unlike the onConfirm of the detail and simple popups.
  param.onCloseMethod = std::move(onClose);
  param.popup_type = popupType;
  param.itemInfo = std::move(itemInfo);
  param.wealthType = wealthType;
}

void CommonMethod::CreateEventClosePopupSimpleItem() {
  PostCommonEvent(ClosePopup_SimpleItem);
}
