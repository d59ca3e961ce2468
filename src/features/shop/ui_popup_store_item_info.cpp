/*
 * Shows the localised description of goods in a popup with one button, under their title.
 */
#include "features/shop/ui_popup_store_item_info.h"

#include "core/common_method.h"

void UI_PopupStoreItemInfo::Open(const StoreData::Goods& goods) {
  CommonMethod::CreateEventOpenTitlePopup_OneBtn(CommonMethod::GetLocalText(goods->desc),
                                                 CommonMethod::GetLocalText(goods->title));
}
