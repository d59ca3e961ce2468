/*
 * Moves the mark onto the chosen page's dot and swaps which dot is hidden, ignoring numbers out of
 * range.
 */
#include "ui/widgets/ui_page_dot.h"

COMPONENT(UI_PageDot);

void UI_PageDot::Describe(Kind<UI_PageDot>& kind) {
  kind.Member("trs_selectDot", &UI_PageDot::trs_selectDot);
  kind.Member("arr_dots", &UI_PageDot::arr_dots);
}

void UI_PageDot::UpdateDotState(int stageNumber) {
  if (stageNumber < 0 || stageNumber >= std::ssize(arr_dots)) return;
  trs_selectDot->SetLocalPosition(arr_dots[stageNumber]->LocalPosition());
  // Showing the old dot first keeps the dot hidden if the same page is chosen again.
  arr_dots[currentStageNumber]->SetActive(true);
  arr_dots[stageNumber]->SetActive(false);
  currentStageNumber = stageNumber;
}
