// Skill points and their use.
#include "combat/skills/skill_info.h"
#include "core/settings/edition.h"
#include "engine/base/game_time.h"
#include "engine/widgets/label.h"
#include "gear/skills/skill_figures.h"
#include "gear/skills/ui_popup_reset_point.h"
#include "gear/skills/ui_poup_buy_point.h"
#include "gear/skills/ui_skill_management.h"
#include "net/ask_once.h"
#include "player/account/skill_record.h"
#include "player/account/user_info.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"

namespace {

constexpr double secondsBetweenRequests = 0.5;
// CheckCash refuses from this level on, so a skill at level 9 can still be raised with crystals,
// but one at level 10 can't.
constexpr int lastLevelForCrystals = 10;

// Returns true if the skill's level has cost points. Active skills above the hero's level haven't.
bool BindsPoints(const CSkillV& skill) {
  const auto* row = SkillRow(skill.ID);
  if (!row) return false;
  if (row->type.starts_with("active")) return UserInfo::instance().GetLevel() >= skill.UnlockLv;
  // Covers both "passive_character" and "passive_transform", whatever the hero's level is.
  return row->type.starts_with("passive");
}

} // namespace

void UI_SkillManagement::SetCharacterSkillPoint() {
  const CharacterStatus& hero = UserInfo::instance().GetCurrentCharacterStatus();
  curRemainSkillpoint = hero.SkillPoint;
  maxSkillpoint = hero.TotalSkillPoint;
  // Starts from zero because the loop adds up all skills again. OnClick_ResetPoint relies on this
  // sum.
  curUseSkillPoint = 0;
  for (const SharedSkill& skill : hero.Skills) {
    if (BindsPoints(*skill)) curUseSkillPoint += PointsIn(*skill);
  }
  curHavePoint->SetText(fmt::format("{}/{}", curRemainSkillpoint, maxSkillpoint));
}

bool UI_SkillManagement::CanSpend(std::int32_t cost) const {
  // Uses the numbers that SetCharacterSkillPoint has stored, so that must run after each change.
  // Having no points at all gets another message than having too few for this cost.
  if (curRemainSkillpoint < 1 || maxSkillpoint < 1) {
    ShowTooltipText("IDS_Skill_Point_Lack");
    return false;
  }
  if (FreePoints() >= cost) return true;
  ShowTooltipText("IDS_Inventory_Msg_ReachLimit");
  return false;
}

bool UI_SkillManagement::CheckCash(std::int32_t cost) const {
  if (UserInfo::instance().GetCrystal() < cost) {
    ShowTooltipText("IDS_Skill_Upgrade_Fail");
    return false;
  }
  // Reads the chosen skill without a test, so the caller must make sure that there is one.
  if (selectSkill->Lv < lastLevelForCrystals) return true;
  ShowTooltipText("IDS_Inventory_Msg_ReachLimit");
  return false;
}

bool UI_SkillManagement::SetSendPacket() {
  // Sends nothing itself, but grants a turn and starts the wait for the next. After a turn at 10.0
  // seconds, calls are refused until 10.5, and a refused call doesn't prolong the wait.
  if (RealTime() < nextSendTime) return false;
  nextSendTime = RealTime() + secondsBetweenRequests;
  return true;
}

void UI_SkillManagement::OnClick_OpenUpgradeSkill() {
  // In the edition KW, one button serves all kinds of payment.
  const auto* level = selectSkill && curTab != SKILLTAB::Rune ? LevelRow(*selectSkill) : nullptr;
  // `level` is null on the rune tab, so runes always get the general question. Crystals have their
  // own question, which names the price.
  if (level && level->upgradeSkillPointType == CASH_SKILL_POINT_TYPE)
    return OnClick_OpenUpgradeCashPassiveSkill();
  // A lesson would cover the question.
  IsLessonRunning() ? UpgradeSkillLevel() : AskForLevelUp(Text("IDS_Skill_Tab_2_Desc"));
}

void UI_SkillManagement::OnClick_OpenUpgradeCashPassiveSkill() {
  const auto* level = selectSkill ? LevelRow(*selectSkill) : nullptr;
  if (level) AskForLevelUp(Text("IDS_Skill_Upgrade_Buy", std::to_string(level->upgrade_skillPoint_value)));
}

void UI_SkillManagement::AskForLevelUp(std::string_view text) {
  if (!selectSkill) return;
  AskPlayer({.title = "IDS_Skill_Tab_2",
             .text = std::string(text),
             .onYes = AnswerTo(*this, [this, skill = selectSkill->ID, rune = selectRune] {
               // The player may choose something else before answering, and UpgradeSkillLevel
               // works on the present choice. Comparing with the skill and rune from the time of
               // the question keeps a late "yes" from raising the wrong one. It compares IDs
               // because Refresh may replace the object.
               if (selectSkill && selectSkill->ID == skill && selectRune == rune) UpgradeSkillLevel();
             })});
}

void UI_SkillManagement::UpgradeSkillLevel() {
  // The turn is taken before the checks below, so an attempt that fails there also uses up the
  // half second.
  if (!selectSkill || !SetSendPacket()) return;
  const VInfo* rune = curTab == SKILLTAB::Rune ? FindRune(*selectSkill, selectRune) : nullptr;
  const auto* runeLevel = rune ? RuneRow(rune->ID, rune->Value) : nullptr;
  const auto* level = LevelRow(*selectSkill);
  // The cost comes from the row of whatever is to be raised, so that row must exist.
  if (rune ? !runeLevel : !level) return;
  const std::int32_t cost = rune ? runeLevel->upgrade_skillPoint_value : level->upgrade_skillPoint_value;
  const bool costsCrystals = !rune && level->upgradeSkillPointType == CASH_SKILL_POINT_TYPE;
  const bool costsMaterials = !rune && !costsCrystals && IsKwEdition();
  // There are three ways to pay. Crystals go through CheckCash and points through CanSpend. Skills
  // in KW that don't cost crystals need materials, so neither balance applies to them. Runes
  // always cost points.
  if (!costsMaterials && !(costsCrystals ? CheckCash(cost) : CanSpend(cost))) return;
  Request_Skill_LevelUp request(WorldMap_CM_Protocol::CM_SKILL_LEVELUP);
  request.type = rune ? 1 : 0;
  request.skill_id = static_cast<std::uint32_t>(selectSkill->ID);
  request.rune_id = rune ? static_cast<std::uint32_t>(rune->ID) : 0;
  AskOnce(request, NoCallbacks());
}

void UI_SkillManagement::OnClick_OpenBuyPoint() {
  const auto* row = TableManager::instance->tableBaseCharacter.GetData(curCharId);
  // With a limit of 10 and 8 points bought, 2 are left. A hero without a row gets 0 and therefore
  // the message that the limit is reached.
  const int left =
      row ? row->skillPoint_buyLimit - UserInfo::instance().GetCurrentCharacterStatus().BuySkillPoint : 0;
  if (left <= 0) return ShowTooltipText("IDS_Skill_Point_Buy_Max");
  popupBuyPoint->OpenPopup(left);
}

void UI_SkillManagement::OnClick_ResetPoint() {
  // The sum covers all skills, so the popup also opens for a chosen skill without points if
  // another one has some.
  if (curUseSkillPoint == 0 || !selectSkill) return ShowTooltipText("IDS_Skill_Reset_Noting");
  popupResetPoint->OpenPopup(selectSkill);
}
