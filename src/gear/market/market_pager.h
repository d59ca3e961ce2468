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

  void PageSetting(int MaxPage, int curPage);
  void PageButtonClick(int num); // `num` counts from 1
  void PageLeftButtonClick() { Ask(CurrPageNum - 1); }
  void PageRightButtonClick() { Ask(CurrPageNum + 1); }

 private:
  void Ask(int page) const;

  Ref<ChildLayout> PageGrid;
  Ref<Button> left, right;
  std::vector<Ref<Label>> PageButtonLabels;
  int currPageStartNum = 0, currMaxPageNum = 0, CurrPageNum = 0;
};
