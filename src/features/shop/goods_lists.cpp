#include "features/shop/goods_lists.h"

#include "core/settings/edition.h"
#include "engine/widgets/scroll_view.h"
#include "features/shop/shown_goods.h"
#include "features/shop/store_event.h"
#include "features/tutorial/tutorial_manager.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_StoreGoodsList);
COMPONENT(UI_StoreScrollViewType3);

void UI_StoreGoodsList::Describe(Kind<UI_StoreGoodsList>& kind) {
  kind.Extends<UI_ScrollView>();
  kind.Member("empty", &UI_StoreGoodsList::empty);
  kind.Member("layout", &UI_StoreGoodsList::layout);
}

void UI_StoreGoodsList::OnCreate() {
  const StoreState state{static_cast<int>(StoreState::ScrollViewType1) + layout - 1};
  OnStoreEvent(*this, StoreEvent::SetMenuTypeButton, state,
               [this](EventParam& event) { Show(event.param.As<int>()); });
  HideOutside(*this, state);
}

// In the edition KW the second layout shows them all, as the server has them.
void UI_StoreGoodsList::Show(int category) {
  Object().SetActive(true);
  SetListInfo(layout != 2     ? ShownGoods(category)
              : IsKwEdition() ? StoreData::GoodsOf(category)
                              : ShownGoodsByGroup(category));
  SetShown(empty, lst_infos.empty());
  Reset();
  if (scroll_view) scroll_view->SetEnabled(!TutorialManager::IsRunning());
  PostStoreEvent(StoreEvent::ShopEventSetting, layout == 2 ? 2 : 1);
}

void UI_StoreScrollViewType3::Describe(Kind<UI_StoreScrollViewType3>& kind) {
  kind.Extends<UI_ScrollView>();
  kind.Member("empty", &UI_StoreScrollViewType3::empty);
  kind.Member("left", &UI_StoreScrollViewType3::left);
  kind.Member("right", &UI_StoreScrollViewType3::right);
}

void UI_StoreScrollViewType3::OnCreate() {
  OnStoreEvent(*this, StoreEvent::SetMenuTypeButton, StoreState::ScrollViewType3,
               [this](EventParam&) { Show(); });
  HideOutside(*this, StoreState::ScrollViewType3);
}

void UI_StoreScrollViewType3::Show() {
  Object().SetActive(true);
  SetListInfo(ShownPopularGoods());
  SetShown(empty, lst_infos.empty());
  Reset();
  PostStoreEvent(StoreEvent::ShopEventSetting, 3);
}

void UI_StoreScrollViewType3::OnDisable() {
  for (const auto& arrow : {left, right}) SetShown(arrow, false);
}

void UI_StoreScrollViewType3::OnFrame() {
  UI_ScrollView::OnFrame();
  if (!scroll_view) return;
  const float place = scroll_view->Fraction().x;
  left->SetActive(place > 0.01f);
  right->SetActive(lst_infos.size() > 1 && place < 0.99f);
}
