/*
 * Shows two steps of the arena's result: the outcome with the tier and its bonuses, and the heroes
 * with their levels and kills. SetData stores the values, Activate writes them into the widgets,
 * and SequenceUpdate ends the step when its waiting time is over. So SetData has to come before
 * Activate. When the step with the heroes ends, it also opens the panel for a change of tier.
 */
#include "stage/results/arena_steps.h"

#include "engine/widgets/label.h"
#include "hud/stage/ui_manager.h"
#include "player/account/user_info.h"
#include "player/stats/status_data.h"
#include "player/stats/team_statuses.h"
#include "stage/arena/pve_data.h"
#include "stage/arena/pve_teams.h"
#include "stage/arena/ui_pve_change_rank.h"
#include "stage/arena/ui_pve_result_char_info.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/result_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Sequence_PVE_ResultInfo);
COMPONENT(UI_Sequence_PVE_CharInfo);

using enum PVE_Battle_State;

namespace {

// The value is in hundredths of a percent: 250 is shown as 2.5%. An unknown status leaves the
// label as it is.
void ShowBonus(Ref<Label> label, std::int32_t statusId, std::int32_t hundredths) {
  const auto* status = TableManager::instance->tableDataStatusID.GetData(statusId);
  if (!status || !label) return;
  label->SetText(Format("[FFFFFF]{0} [7FFA2D]{1:0.##}%[FFFFFF]{2}", Text(status->name_kor), hundredths * 0.01,
                        Text("IDS_Status_Inc")));
}

} // namespace

void UI_Sequence_PVE_ResultInfo::Describe(Kind<UI_Sequence_PVE_ResultInfo>& kind) {
  using Self = UI_Sequence_PVE_ResultInfo;
  kind.Extends<UI_Sequence>();
  kind.Member("lb_tierName", &Self::lb_tierName);
  kind.Member("lb_option_1", &Self::lb_option_1);
  kind.Member("lb_option_2", &Self::lb_option_2);
  kind.Member("title_win", &Self::title_win);
  kind.Member("title_draw", &Self::title_draw);
  kind.Member("title_lose", &Self::title_lose);
}

void UI_Sequence_PVE_ResultInfo::SetData(std::int64_t id, int isClear, int /*combatType*/) {
  // The order is that of isClear: 0 is a win, 1 a loss, 2 a draw. Other numbers leave the state
  // unchanged.
  constexpr std::array states{WIN, LOSE, DRAW};
  tierId = static_cast<std::int32_t>(id);
  if (isClear >= 0 && isClear < std::ssize(states)) battleState = states[isClear];
}

void UI_Sequence_PVE_ResultInfo::Activate() {
  // PLAY means that no valid outcome has arrived, and the titles are then left alone.
  if (battleState != PLAY) {
    SetShown(title_win, battleState == WIN);
    SetShown(title_draw, battleState == DRAW);
    SetShown(title_lose, battleState == LOSE);
  }
  const auto* tier = TableManager::instance->tableDataRankTier.GetData(tierId);
  if (!tier) return;
  if (lb_tierName) lb_tierName->SetText(Text(tier->name_kor));
  ShowBonus(lb_option_1, tier->rank_buff_id[0], tier->rank_buff_value[0]);
  ShowBonus(lb_option_2, tier->rank_buff_id[1], tier->rank_buff_value[1]);
}

void UI_Sequence_PVE_ResultInfo::SequenceUpdate() {
  if (HasWaited(completedWait)) Deacitvate();
}

void UI_Sequence_PVE_CharInfo::Describe(Kind<UI_Sequence_PVE_CharInfo>& kind) {
  kind.Extends<UI_Sequence>();
  kind.Member("listCharInfo", &UI_Sequence_PVE_CharInfo::listCharInfo);
}

void UI_Sequence_PVE_CharInfo::SetData(std::int64_t id, const Statuses& status, const Kills& killCounts) {
  resultTierId = static_cast<std::int32_t>(id);
  listStat = status;
  dicKillCount = killCounts;
}

int UI_Sequence_PVE_CharInfo::LevelOf(std::int32_t heroClass) const {
  const auto hero = std::ranges::find(listStat, heroClass, &CharacterStatus::ID);
  if (hero != listStat.end()) return hero->Level;
  // Heroes missing from the list are looked up in the team by a key of nickname and class: Ann and
  // 3 give Ann3. If that fails too, the level is 0.
  const auto status = TeamStatuses::instance().GetTeamCharacterStatusData(
      UserInfo::instance().Account().NickName + std::to_string(heroClass));
  return status ? status->unitLevel : 0;
}

void UI_Sequence_PVE_CharInfo::Activate() {
  using enum E_CHARACTER;
  constexpr std::array classes{LONG_SWARD, Macho, BOW, SORCERER};
  // Panels and classes are matched by position, and the shorter list sets the end.
  for (std::size_t slot = 0; slot < std::min(classes.size(), listCharInfo.size()); ++slot) {
    const auto id = static_cast<std::int32_t>(classes[slot]);
    listCharInfo[slot]->Object().SetActive(FightsInArena(id));
    // Indexing adds an empty list for a hero without kills, so he gets 0.
    listCharInfo[slot]->InitInfo(id, LevelOf(id), static_cast<int>(dicKillCount[id].size()));
  }
}

void UI_Sequence_PVE_CharInfo::SequenceUpdate() {
  // Without the second test, the step could end again on later updates and restart the change of
  // tier.
  if (HasWaited(completedWait) && !currentSequenceComplete) Deacitvate();
}

void UI_Sequence_PVE_CharInfo::Deacitvate() {
  // Comes first, so the step ends even if no panel is needed or can be loaded.
  UI_Sequence::Deacitvate();
  if (PVE_Data::pve_startTierId == resultTierId || !UIManager::instance) return;
  // The panel is created once and then reused.
  if (!changeRankObj) {
    const Ref<SceneObject> panel = LoadTemplate("Prefabs/OutGame/PVE/Panel_PVE_ChangeRank");
    if (!panel) return;
    changeRankObj = panel->CopyUnder(UIManager::instance->Object())->Get<UI_PVE_ChangeRank>();
  }
  changeRankObj->InitChangeRank(PVE_Data::pve_startTierId, resultTierId);
}
