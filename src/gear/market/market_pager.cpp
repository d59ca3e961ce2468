/*
 * Shows a block of page numbers and turns touches on numbers and arrows into page requests to the
 * UI_Market above it. PageSetting stores the state that later touches are computed from, so it
 * must run for each new page.
 */
#include "gear/market/market_pager.h"

#include "engine/base/color.h"
#include "engine/widgets/button.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"
#include "gear/market/ui_market.h"

COMPONENT(MarketPager);

void MarketPager::Describe(Kind<MarketPager>& kind) {
  kind.Widget("Grid", &MarketPager::pageGrid);
  kind.Widget("btn_Left", &MarketPager::left);
  kind.Widget("btn_Right", &MarketPager::right);
  kind.Member("PageButtonLabels", &MarketPager::PageButtonLabels);
  kind.Operation("PageButtonClick", &MarketPager::PageButtonClick);
  kind.Operation("PageLeftButtonClick", &MarketPager::PageLeftButtonClick);
  kind.Operation("PageRightButtonClick", &MarketPager::PageRightButtonClick);
}

void MarketPager::PageSetting(int maxPage, int curPage) {
  const int inBlock = static_cast<int>(PageButtonLabels.size());
  currMaxPageNum = maxPage;
  currentPageNum = curPage;
  // Integer division finds the start of the block. With ten labels, page 10 gives 0 (numbers 1 to
  // 10) and page 11 gives 10. PageButtonLabels must not be empty, since its size is the divisor.
  currPageStartNum = std::max(curPage - 1, 0) / inBlock * inBlock;
  Object().SetActive(maxPage > 0);
  left->SetTouchable(curPage > 1);
  right->SetTouchable(curPage < maxPage);
  for (int page = currPageStartNum; const Ref<Label>& label : PageButtonLabels) {
    ++page;
    label->Object().Parent()->SetActive(page <= maxPage);
    label->SetText(std::to_string(page));
    label->color = page == curPage ? Color() : Color(0.5f, 0.5f, 0.5f, 1);
  }
  pageGrid->Reposition();
}

void MarketPager::PageButtonClick(int num) {
  // In the block that starts at 10, the third button asks for page 13.
  Ask(currPageStartNum + num);
}

void MarketPager::Ask(int page) const {
  // Drops pages outside the list, such as 0 from the left arrow on page 1.
  if (page >= 1 && page <= currMaxPageNum) Object().GetAbove<UI_Market>()->AskForPage(page);
}
