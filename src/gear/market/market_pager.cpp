#include "gear/market/market_pager.h"

#include "engine/base/color.h"
#include "engine/widgets/button.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"
#include "gear/market/ui_market.h"

COMPONENT(MarketPager);

void MarketPager::Describe(Kind<MarketPager>& kind) {
  kind.Widget("Grid", &MarketPager::PageGrid);
  kind.Widget("btn_Left", &MarketPager::left);
  kind.Widget("btn_Right", &MarketPager::right);
  kind.Member("PageButtonLabels", &MarketPager::PageButtonLabels);
  kind.Operation("PageButtonClick", &MarketPager::PageButtonClick);
  kind.Operation("PageLeftButtonClick", &MarketPager::PageLeftButtonClick);
  kind.Operation("PageRightButtonClick", &MarketPager::PageRightButtonClick);
}

void MarketPager::PageSetting(int MaxPage, int curPage) {
  const int inBlock = static_cast<int>(PageButtonLabels.size());
  currMaxPageNum = MaxPage;
  CurrPageNum = curPage;
  currPageStartNum = std::max(curPage - 1, 0) / inBlock * inBlock;
  Object().SetActive(MaxPage > 0);
  left->SetTouchable(curPage > 1);
  right->SetTouchable(curPage < MaxPage);
  for (int page = currPageStartNum; const Ref<Label>& label : PageButtonLabels) {
    ++page;
    label->Object().Parent()->SetActive(page <= MaxPage);
    label->SetText(std::to_string(page));
    label->color = page == curPage ? Color() : Color(0.5f, 0.5f, 0.5f, 1);
  }
  PageGrid->Reposition();
}

void MarketPager::PageButtonClick(int num) {
  Ask(currPageStartNum + num);
}

void MarketPager::Ask(int page) const {
  if (page >= 1 && page <= currMaxPageNum) Object().GetAbove<UI_Market>()->AskForPage(page);
}
