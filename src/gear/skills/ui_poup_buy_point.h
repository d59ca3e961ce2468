#pragma once
#include "gear/skills/skill_popup.h"

class Button;
class Label;
class Price;
class UI_ChangeBuyPointBtn;
struct TableDataWealthCost;

// Buys skill points. Each hero may buy a limited number.
class UI_PoupBuyPoint : public SkillPopup {
 public:
  static void Describe(Kind<UI_PoupBuyPoint>& kind);

  void OpenPopup(int maxPoint);
  void SetAddNum(int change); // keeps the number within the limit

  void OnClick_Min() { SetAddNum(-curUsePoint); }
  void OnClick_Max() { SetAddNum(orgRemainPoint - curUsePoint); }
  void OnClick_BuyPoint();

  int curUsePoint = 0; // number of points that the player has chosen to buy

 private:
  Ref<UI_ChangeBuyPointBtn> minusButton, plusButton;
  Ref<Label> pointLabel;
  Ref<Price> cost;
  const TableDataWealthCost* tableWealthCost = nullptr;
  int orgRemainPoint = 0;
};
