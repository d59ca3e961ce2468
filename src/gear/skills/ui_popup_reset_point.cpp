/*
 * Lets the player choose between resetting one skill and resetting all, and shows the points and
 * the price of each choice. OpenPopup stores the skill and fills both slots, then
 * OnClick_SelectSlot moves the mark and works out the price. OnClick_Confirm relies on that state:
 * it asks the price widget whether the player can pay and sends the choice to the server.
 */
#include "gear/skills/ui_popup_reset_point.h"

#include "engine/widgets/label.h"
#include "gear/skills/skill_figures.h"
#include "gear/skills/ui_skill_management.h"
#include "net/ask_once.h"
#include "player/account/skill_record.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/skill_tables.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/price.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_PopupResetPoint);
COMPONENT(UI_ResetPointSlot);

using enum SKILL_RESETSLOT_TYPE;

void UI_PopupResetPoint::Describe(Kind<UI_PopupResetPoint>& kind) {
  using Self = UI_PopupResetPoint;
  kind.Extends<SkillPopup>();
  kind.Widget("Group_Popup/Frame/Part", &Self::resetPartSlot);
  kind.Widget("Group_Popup/Frame/All", &Self::resetAllSlot);
  kind.Widget("Group_Popup/Frame/Btn_Confirm/Price", &Self::cost);
  kind.Operation("OnClick_SelectSlot", &Self::OnClick_SelectSlot);
  kind.Operation("OnClick_Confirm", &Self::OnClick_Confirm);
}

// `skill` must not be null, as it is dereferenced here and again for the price. It has to be
// stored before OnClick_SelectSlot, which reads it.
void UI_PopupResetPoint::OpenPopup(const SharedSkill& skill) {
  selectSkill = skill;
  resetPartSlot->InitSlot(PointsIn(*skill));
  const UI_SkillManagement& window = *UI_SkillManagement::instance;
  // The points to get back are those already spent: with a maximum of 40 and 12 remaining, the
  // slot shows 28.
  resetAllSlot->InitSlot(window.maxSkillpoint - window.curRemainSkillpoint);
  // Applies the last choice again, which is Part at first, so that the mark and the price fit the
  // new skill.
  OnClick_SelectSlot(selectSlotType);
  Open(UI_POPUP_STATE::SKILL_RESET);
}

void UI_PopupResetPoint::OnClick_SelectSlot(SKILL_RESETSLOT_TYPE type) {
  selectSlotType = type;
  resetPartSlot->SetSelectMark(type == Part);
  resetAllSlot->SetSelectMark(type == All);
  // The currency comes from the selected skill's row for both choices, even when NeedCost adds up
  // the prices of all skills.
  if (const auto* level = LevelRow(*selectSkill)) cost->Show({level->reset_costType, NeedCost()});
}

std::int32_t UI_PopupResetPoint::NeedCost() const {
  if (selectSlotType == Part) return ResetPriceOf(*selectSkill);
  std::int32_t sum = 0;
  for (const SharedSkill& skill : UI_SkillManagement::instance->GetSkillGroup(SKILL_GROUP::ALL_SKILL))
    sum += ResetPriceOf(*skill);
  return sum;
}

void UI_PopupResetPoint::OnClick_Confirm() {
  if (!cost->CanPay()) return ShowTooltipText("IDS_Skill_Point_Reset_Fail");
  // Only a single skill is tested for having no points to give back.
  if (selectSlotType == Part && resetPartSlot->point == 0)
    return ShowTooltipText("IDS_Skill_Reset_Part_Noting");
  Request_Skill_Point_Init request(WorldMap_CM_Protocol::CM_SKILL_POINT_INIT);
  // The enum is sent as a number, 0 for Part and 1 for All, so the order of its values is part of
  // the protocol.
  request.type = static_cast<std::uint8_t>(selectSlotType);
  request.skill_id = selectSlotType == Part ? static_cast<std::uint32_t>(selectSkill->ID) : 0;
  AskOnce(request, NoCallbacks());
}

void UI_ResetPointSlot::Describe(Kind<UI_ResetPointSlot>& kind) {
  kind.Widget("Selected", &UI_ResetPointSlot::selectMark);
  kind.Widget("LB_Point", &UI_ResetPointSlot::usePointLabel);
}

// The number is kept besides the label because OnClick_Confirm tests it.
void UI_ResetPointSlot::InitSlot(std::int32_t points) {
  point = points;
  usePointLabel->SetText(std::to_string(points));
}

void UI_ResetPointSlot::SetSelectMark(bool isSelected) {
  SetShown(selectMark, isSelected);
}
