/*
 * Lets the player choose how many skill points to buy, shows the total price and sends the
 * purchase. The count in curUsePoint changes through SetAddNum, which keeps it in range and
 * updates the label, the price and the two buttons together. OpenPopup must set the price row and
 * the limit before the first such call.
 */
#include "gear/skills/ui_poup_buy_point.h"

#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "gear/bag/ui_change_status_btn.h"
#include "net/ask_once.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/price.h"

COMPONENT(UI_PoupBuyPoint);

void UI_PoupBuyPoint::Describe(Kind<UI_PoupBuyPoint>& kind) {
  using Self = UI_PoupBuyPoint;
  kind.Extends<SkillPopup>();
  kind.Widget("Group_Popup/Frame/Btn_Minus", &Self::minusButton);
  kind.Widget("Group_Popup/Frame/Btn_Plus", &Self::plusButton);
  kind.Widget("Group_Popup/Frame/LB_Point", &Self::pointLabel);
  kind.Widget("Group_Popup/Frame/Btn_Buy/Price", &Self::cost);
  kind.Operation("OnClick_Min", &Self::OnClick_Min);
  kind.Operation("OnClick_Max", &Self::OnClick_Max);
  kind.Operation("OnClick_BuyPoint", &Self::OnClick_BuyPoint);
}

void UI_PoupBuyPoint::OpenPopup(int maxPoint) {
  tableWealthCost = TableManager::instance->tableDataWealthCost.GetData(
      static_cast<std::int32_t>(WealthType::SkillPoint), 1);
  // Without a price row the limit is 0, so no points can be chosen.
  orgRemainPoint = tableWealthCost ? maxPoint : 0;
  minusButton->InitBtn_BuyPoint(*this, false);
  plusButton->InitBtn_BuyPoint(*this, true);
  // Taking away the whole count brings it to 0 and redraws everything for the new limit.
  SetAddNum(-curUsePoint);
  Open(UI_POPUP_STATE::SKILL_BUY_POINT);
}

void UI_PoupBuyPoint::SetAddNum(int change) {
  // With a limit of 12, a count of 7 and a change of 10 give 12. The limit must not be negative,
  // because std::clamp needs its lower bound to be no greater than the upper one.
  curUsePoint = std::clamp(curUsePoint + change, 0, orgRemainPoint);
  pointLabel->SetText(std::to_string(curUsePoint));
  // The count is widened first so that the product is worked out in 64 bits: 3 points at 50 each
  // cost 150.
  if (tableWealthCost)
    cost->Show({tableWealthCost->wealth_type, std::int64_t{curUsePoint} * tableWealthCost->cost_value});
  minusButton->Object().Get<Button>()->SetTouchable(curUsePoint > 0);
  plusButton->Object().Get<Button>()->SetTouchable(curUsePoint < orgRemainPoint);
}

void UI_PoupBuyPoint::OnClick_BuyPoint() {
  // A limit of 0 also means a count of 0, so it must be tested first or its message would never
  // appear.
  if (orgRemainPoint < 1) return ShowTooltipText("IDS_Skill_Point_Buy_Max");
  if (curUsePoint < 1) return ShowTooltipText("IDS_Skill_Point_NotSelet");
  if (!cost->CanPay()) return ShowTooltipText("IDS_Skill_Point_Buy_Fail");
  Request_Skill_Point_Buy request(WorldMap_CM_Protocol::CM_SKILL_POINT_BUY);
  request.skill_ponit = static_cast<std::uint32_t>(curUsePoint);
  // The count returns to 0 only if AskOnce reports success; otherwise the player's choice stays.
  if (AskOnce(request, NoCallbacks())) SetAddNum(-curUsePoint);
}
