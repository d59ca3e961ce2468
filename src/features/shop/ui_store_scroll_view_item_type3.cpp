#include "features/shop/ui_store_scroll_view_item_type3.h"

#include "core/common_method.h"
#include "engine/widgets/label.h"
#include "features/shop/store_event.h"

COMPONENT(UI_StoreScrollViewItemType3);

void UI_StoreScrollViewItemType3::Describe(Kind<UI_StoreScrollViewItemType3>& kind) {
  kind.Widget("LabelName", &UI_StoreScrollViewItemType3::name);
  kind.Widget("BuyButton/Label", &UI_StoreScrollViewItemType3::buyText);
  kind.Operation("OnClickBuy", &UI_StoreScrollViewItemType3::OnClickBuy);
}

void UI_StoreScrollViewItemType3::SetScrollItem(const StoreData::PopularItem& popular) {
  item = popular;
  const auto goods = StoreData::Find(static_cast<std::int32_t>(item.m_nGoodsID));
  name->SetText(
      goods ? CommonMethod::GetLocalText(goods->title, CommonMethod::GetCommaText(goods->product_amount))
            : "");
  const bool leadsAway = item.m_nGoodsGetType == 4 || item.m_nGoodsGetType == 5;
  buyText->SetText(CommonMethod::GetLocalText(leadsAway ? "IDS_Shop_Move_Button_01" : "IDS_Trade_Btn_Buy"));
}

void UI_StoreScrollViewItemType3::OnClickBuy() {
  PostStoreEvent(StoreEvent::ClickedBuyPopularItem, item);
}
