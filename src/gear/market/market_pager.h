#pragma once
#include <vector>

#include "engine/scene/kind.h"

class Button;
class ChildLayout;
class Label;

// Page numbers below a list, ten at a time, with arrows at both ends.
class MarketPager : public Component {
 public:
  static void Describe(Kind<MarketPager>& kind);

  void PageSetting(int maxPage, int curPage);
  void PageButtonClick(int num); // `num` counts from 1
  void PageLeftButtonClick() { Ask(currentPageNum - 1); }
  void PageRightButtonClick() { Ask(currentPageNum + 1); }

 private:
  void Ask(int page) const;

  Ref<ChildLayout> pageGrid;
  Ref<Button> left, right;
  std::vector<Ref<Label>> PageButtonLabels;
  int currPageStartNum = 0, currMaxPageNum = 0, currentPageNum = 0;
};
