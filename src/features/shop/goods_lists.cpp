/*
 * Fills the shop's scrolling lists and moves them with arrows. Each list's Show first switches its
 * own object on or off and stops there if it is hidden. Otherwise it hands the goods to the base
 * class, and the length of allInfos then decides whether the text for an empty list appears. The
 * arrows keep no state of their own: they look up the visible list on each frame and each touch.
 */
#include "features/shop/goods_lists.h"

#include "core/settings/edition.h"
#include "engine/widgets/scroll_view.h"
#include "features/shop/shown_goods.h"
#include "ui/hub/hub_hooks.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_StoreGoodsList);
COMPONENT(UI_StoreScrollViewType3);
COMPONENT(UI_StoreArrows);

void UI_StoreGoodsList::Describe(Kind<UI_StoreGoodsList>& kind) {
  kind.Extends<UI_ScrollView>();
  kind.Member("empty", &UI_StoreGoodsList::empty);
  kind.Member("layout", &UI_StoreGoodsList::layout);
}

// In the edition KW, the second layout shows all goods in the order of the server.
void UI_StoreGoodsList::Show(int category, int shownLayout) {
  Object().SetActive(shownLayout == layout);
  if (shownLayout != layout) return;
  // Layouts 1 and 4 share one source. Only layout 2 depends on the edition.
  SetListInfo(layout != 2     ? ShownGoods(category)
              : IsKwEdition() ? StoreData::GoodsOf(category)
                              : ShownGoodsByGroup(category));
  SetShown(empty, allInfos.empty());
  Reset();
  Object().Get<ScrollView>()->SetEnabled(!IsLessonRunning());
}

// The capacity is 0 until the list has started. Since the loop waits before it checks, the search
// runs one frame later at the earliest. If no goods match, the list stays where it is.
Routine UI_StoreGoodsList::Reveal(std::int32_t id) {
  do co_await NextFrame();
  while (itemCapacityCount == 0);
  const auto found = std::ranges::find_if(
      allInfos, [id](const auto& goods) { return goods->id == id || goods->product_id == id; });
  if (found != allInfos.end()) ScrollTo(static_cast<int>(found - allInfos.begin()));
}

void UI_StoreScrollViewType3::Describe(Kind<UI_StoreScrollViewType3>& kind) {
  kind.Extends<UI_ScrollView>();
  kind.Member("empty", &UI_StoreScrollViewType3::empty);
}

void UI_StoreScrollViewType3::Show(bool isChosen) {
  const bool wasShown = Object().Active();
  Object().SetActive(isChosen);
  if (!isChosen) return;
  SetListInfo(ShownPopularGoods());
  SetShown(empty, allInfos.empty());
  // A repeated call on an open list only refreshes the goods. Reset runs just on the change from
  // hidden to active.
  if (!wasShown) Reset();
  // If the list isn't shown yet, OnShown starts the centring later.
  if (Object().Shown()) StartRoutine(CenterFirst());
}

// The goods may have changed while another window covered the shop.
void UI_StoreScrollViewType3::OnShown(bool shown) {
  if (shown) StartRoutine(CenterFirst());
}

// Centres the first card, as the list does after each scrolling.
Routine UI_StoreScrollViewType3::CenterFirst() {
  co_await NextFrame();
  co_await NextFrame(); // wait until the list has placed its cards
  Object().Get<SnapToCenter>()->Recenter();
}

void UI_StoreArrows::Describe(Kind<UI_StoreArrows>& kind) {
  kind.Member("layouts", &UI_StoreArrows::layouts);
  kind.Member("left", &UI_StoreArrows::left);
  kind.Member("right", &UI_StoreArrows::right);
  kind.Operation("OnClickLeft", &UI_StoreArrows::OnClickLeft);
  kind.Operation("OnClickRight", &UI_StoreArrows::OnClickRight);
}

Ref<ScrollView> UI_StoreArrows::Goods() const {
  const auto goods = std::ranges::find_if(layouts, [](const auto& view) { return view->Object().Shown(); });
  return goods == layouts.end() ? nullptr : *goods;
}

void UI_StoreArrows::OnFrame() {
  const auto goods = Goods();
  const bool isLonger = goods && goods->Movable().x > 0;
  const float place = isLonger ? goods->Fraction().x : 0;
  // The margin of 1% at each end absorbs rounding, so an arrow doesn't stay lit at the very edge.
  left->SetActive(place > 0.01f);
  right->SetActive(isLonger && place < 0.99f);
}

void UI_StoreArrows::Turn(int pages) const {
  const auto goods = Goods();
  if (!goods) return;
  if (const auto snap = goods->Object().Get<SnapToCenter>()) return snap->Turn(pages);
  // A second touch continues from the target of the first one.
  const auto spring = goods->Object().Get<PanelSpring>();
  const Vec2 here(goods->Object().LocalPosition()),
      goal = spring && spring->Enabled() ? spring->Target() : here;
  goods->Stop();
  const float page = goods->ClippedPanel()->Size().x, all = goods->Bounds().width - page;
  // Moving towards later goods lowers the panel's x. With a page of 500 and goods 1500 wide, `all`
  // is 1000. At fraction 0.25 with the spring still 100 short of its target, the place is 250 +
  // 100 = 350. One page on gives 850, so the way is 500. The next touch would reach 1350, is cut
  // to 1000 and moves only 150.
  const float place = goods->Fraction().x * all + here.x - goal.x;
  const float way = std::clamp(place + static_cast<float>(pages) * page, 0.0f, all) - place;
  PanelSpring::Begin(*goods->ClippedPanel(), goal - Vec2(way, 0));
}
