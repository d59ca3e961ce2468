/*
 * Opens a popup that lists what some goods contain. Open creates the window from its prefab and
 * hands the goods to OpenPopup, which fills the title and the rows and then stacks the popup with
 * a callback that destroys the window's object.
 */
#include "features/limited_offers/ui_popup_store_item_info.h"

#include "engine/widgets/label.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/open_windows.h"

COMPONENT(UI_PopupStoreItemInfo);

void UI_PopupStoreItemInfo::Describe(Kind<UI_PopupStoreItemInfo>& kind) {
  using Self = UI_PopupStoreItemInfo;
  kind.Widget("Frame/LabelTitle", &Self::title);
  kind.Widget("Frame/List/Grid", &Self::grid);
  kind.Operation("ClosePopup", &Self::ClosePopup);
}

void UI_PopupStoreItemInfo::Open(const StoreData::Goods& goods) {
  if (IsLessonRunning()) return;
  const auto made = CreateWindow("Prefabs/OutGame/OutGameEtc/Popup_StoreItem_Info");
  // If CreateWindow gives no window, the call ends without a popup.
  if (made) made->Get<UI_PopupStoreItemInfo>()->OpenPopup(*goods);
}

void UI_PopupStoreItemInfo::OpenPopup(const StoreData::StoreItem& goods) {
  title->SetText(Text(goods.title, CommonMethod::GetCommaText(goods.product_amount)));
  ShowContents(rows, ContentsOf(goods), *grid);
  Stack(UI_POPUP_STATE::STOREITEM_INFO, {this, [this] { Object().Destroy(); }});
}
