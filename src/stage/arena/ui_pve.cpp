/*
 * Runs the arena's lobby, from the player's standing and the rows of rivals to the request that
 * starts a battle. One state decides which panel, camera position and row of figures are shown,
 * and SetUIState is where it changes. The ready screen lies on top of a row and returns to that
 * row when it closes. Starting a battle sends one request, and its answer fills the dungeon's data
 * and both teams before the arena's scene loads. The standing and the ranking's rivals come from
 * PVE_Data, so that has to be filled before OnStart.
 */
#include "stage/arena/ui_pve.h"

#include "core/global_util.h"
#include "core/helpers/scene_name.h"
#include "core/sound/sound_manager.h"
#include "engine/widgets/button.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/scroll_view.h"
#include "hud/hud_widgets.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "player/account/skill_record.h"
#include "player/account/user_info.h"
#include "player/stats/team_statuses.h"
#include "protocol/content/arena.h"
#include "protocol/content/rivals.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/arena/ui_pve_challenge_ready.h"
#include "stage/arena/ui_pve_enemy_info.h"
#include "stage/arena/ui_pve_ready_rank_info.h"
#include "stage/arena/ui_pve_view.h"
#include "stage/events/stage_teacher.h"
#include "stage/run/entry_payment.h"
#include "stage/run/main.h"
#include "stage/run/single_dungeon_data.h"
#include "stage/top_menu/ui_top_menu.h"
#include "tables/local_text.h"
#include "ui/hub/scene_change.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"

COMPONENT(UI_PVE);

using enum PVE_READY_STATE;

namespace {

namespace CM = CommonMethod;

constexpr int arenaLesson = 204;

// An empty list counts as not beaten. all_of alone would return true for it, and the lobby would
// offer a reset to a player who has no rivals yet.
bool AreAllBeaten(const PVE_Data::Rivals& rivals) {
  return !rivals.empty() && std::ranges::all_of(rivals, [](const auto& rival) { return rival.nIsWin == 1; });
}

// Returns false and shows a message if the rival has no heroes, because such a battle would be won at once.
bool HasHeroes(std::uint64_t rival) {
  if (!PVE_Data::GetRivalData(rival).empty()) return true;
  ShowTooltipText("IDS_Arena_NoRival");
  return false;
}

// Stores both teams for the battle scene. The server's stats go into the dungeon's own record of
// each hero first, and the team then gets a copy of that record, so SetCharacterData has to come
// before emplace_back.
void KeepTeams(const Receive_Game_Start_Combat& start) {
  SingleDungeonData& dungeon = SingleDungeonData::instance();
  TeamStatuses& teams = TeamStatuses::instance();
  teams.ClearTeamStatus(); // removes heroes of an earlier battle that ended without a result
  StoreTeamsBooks(start.booksOfTeam);
  std::vector<std::pair<std::string, CharacterStatus>> team;
  for (const auto& [type, stats, skills] : start.team) {
    CharacterStatus* hero = dungeon.GetCharacterStatus(static_cast<std::int32_t>(type));
    // A class without a record in the dungeon's data is left out, and the rest of the team is
    // still stored.
    if (!hero) continue;
    dungeon.SetCharacterData(*hero, stats, skills, true);
    team.emplace_back(UserInfo::instance().Account().NickName, *hero);
  }
  teams.InitTeamPlayerStatus(team, true); // the leader makes the whole team stronger
  // The rivals' list comes from the data that the lobby already holds. The answer only adds stats
  // and skills, so the list has to be in place before the loop.
  teams.pve_listEnemyStatusData = PVE_Data::GetRivalData(start.sInfo.nRivalUserIdx);
  for (const auto& [type, stats, skills] : start.rivals) teams.SetEnemyStatusData(type, stats, skills);
}

} // namespace

void UI_PVE::Describe(Kind<UI_PVE>& kind) {
  kind.Widget("Panel_TopMenu", &UI_PVE::topMenu);
  kind.Widget("RankInfo", &UI_PVE::rankInfoPanel);
  kind.Widget("ChallengeInfo", &UI_PVE::challengeInfoPanel);
  kind.Widget("ChallengeReady", &UI_PVE::challengeReadyPanel);
  kind.Widget("Plate", &UI_PVE::orgEnemyInfoObj);
  kind.Widget("Reward_Popup", &UI_PVE::rewardPopup);
  kind.Widget("Reward_Popup/Frame/List", &UI_PVE::rewardScrollView);
  kind.Widget("Reward_Popup/Frame/List/Grid", &UI_PVE::rewardGrid);
  kind.Member("PopupTabButton", &UI_PVE::PopupTabButton);
  kind.Member("PopupTabLabel", &UI_PVE::PopupTabLabel);
  kind.Member("chosenTabText", &UI_PVE::chosenTabText);
  kind.Member("otherTabText", &UI_PVE::otherTabText);
  kind.Member("pve_stage_id", &UI_PVE::pve_stage_id);

  kind.Member("uiCam", &UI_PVE::uiCam);
  kind.Member("viewCharCamera", &UI_PVE::viewCharCamera);
  kind.Member("ranking_Camera_startPos", &UI_PVE::ranking_Camera_startPos);
  kind.Member("ranking_Camera_endPos", &UI_PVE::ranking_Camera_endPos);
  kind.Member("challenge_Camera_pos", &UI_PVE::challenge_Camera_pos);
  // The layout has flat names for the values of both rows, and each is bound to a field inside the
  // RowLayout of its row.
  kind.Member("startModelPos", &UI_PVE::rankingLayout, &RowLayout::start);
  kind.Member("interval_pos", &UI_PVE::rankingLayout, &RowLayout::step);
  kind.Member("CharRotate_Y", &UI_PVE::rankingLayout, &RowLayout::yaw);
  kind.Member("modelScale", &UI_PVE::rankingLayout, &RowLayout::scale);
  kind.Member("plateScale", &UI_PVE::rankingLayout, &RowLayout::plateScale);
  // No yaw or plate scale is bound for this row, so Describe leaves them at RowLayout's defaults,
  // 180 and 1.
  kind.Member("startModelPos_Challenge", &UI_PVE::challengeLayout, &RowLayout::start);
  kind.Member("interval_pos_Challenge", &UI_PVE::challengeLayout, &RowLayout::step);
  kind.Member("modelScale_Challenge", &UI_PVE::challengeLayout, &RowLayout::scale);

  kind.Operation("BackButton", &UI_PVE::BackButton);
  kind.Operation("GotoRankingBattle", &UI_PVE::GotoRankingBattle); // no layout calls this
  kind.Operation("GotoChallengeTier", &UI_PVE::GotoChallengeTier); // no layout calls this
  kind.Operation("GotoLobby", &UI_PVE::GotoLobby);
  kind.Operation("OnClick_ChangeState_Challenge_tier", &UI_PVE::OnClick_ChangeState_Challenge_tier);
  kind.Operation("OnClick_Refresh_FightList", &UI_PVE::OnClick_Refresh_FightList);
  kind.Operation("OnClick_Refresh_ChallengeList", &UI_PVE::OnClick_Refresh_ChallengeList);
  kind.Operation("OnClick_GetDailyReward", &UI_PVE::OnClick_GetDailyReward);
  kind.Operation("OnClick_GetSeasonReward", &UI_PVE::OnClick_GetSeasonReward);
  kind.Operation("OpenRewardPopup", &UI_PVE::OpenRewardPopup);
  kind.Operation("CloseRewardPopup", &UI_PVE::CloseRewardPopup);
  kind.Operation("RewardDayButton", &UI_PVE::RewardDayButton);
  kind.Operation("RewardWeekButton", &UI_PVE::RewardWeekButton);
  kind.Operation("RewardSeasonButton", &UI_PVE::RewardSeasonButton);
}

void UI_PVE::OnStart() {
  if (SoundManager::instance)
    SoundManager::instance->PlayConnection(GlobalUtil::GetApplicationLoaded_SceneBgmName(), true);
  topMenu->backMenu = [window = Ref(*this)] { window->BackButton(); };
  // Has to be read before InitPVE, because SetPVECamera turns the camera away for the challenge
  // row and uses this value to turn it back.
  if (viewCharCamera) rankingCameraRot = viewCharCamera->Object().Rotation();
  if (StageTeacher::instance) StageTeacher::instance->ContentDungeonTutorialStart(arenaLesson);
  InitPVE();
  // The outer function notes the current fighter, and the function it returns puts him back once
  // the new data is there.
  StartRoutine(FollowDays([this] {
    return [window = Ref(*this), fighter = PVE_Data::control_char_type] {
      // The server's new data has chosen the team's leader as fighter. Restore the player's choice.
      PVE_Data::control_char_type = fighter;
      // The fighter is restored even if the lobby has closed in the meantime, since he is kept in
      // PVE_Data. Only the panels need the window.
      if (!window) return;
      window->ShowStanding();
      window->challengeReadyPanel->InitGameStartBtn();
    };
  }));
}

void UI_PVE::InitPVE() {
  topMenu->GameCountSetting(SingleDungeonType::HEROCOMBAT);
  // With all rivals beaten the old row isn't built. The message has one button and no close
  // button, so it leads on to new rivals, which are requested as unpaid.
  if (AreAllBeaten(PVE_Data::listRivals)) {
    const auto allWinResetRival = [window = Ref(*this)] {
      if (window) window->AskForRivals(PVE_RANKING, false);
    };
    CM::CreateEventOpenTitlePopup_OneBtn({.title = Text("IDS_System_Chat_Notice_001"),
                                          .text = Text("IDS_Battle_AllVictiory"),
                                          .yes = Text("IDS_Battle_Reset"),
                                          .outcome = allWinResetRival,
                                          .hasCloseButton = false});
  } else {
    SetRivalData(PVE_RANKING, PVE_Data::listRivals);
  }
  ShowStanding();
  rankInfoPanel->EnabledRefreshBtn(true);
  SetUIState(PVE_RANKING);
}

// Reads everything from PVE_Data again, so it can be called whenever that data has changed, as
// after a change of day.
void UI_PVE::ShowStanding() {
  rankInfoPanel->InitRankInfo(PVE_Data::curCharId, PVE_Data::curTierId, PVE_Data::curGroupRank,
                              PVE_Data::curRankPoint, PVE_Data::curWinCount, PVE_Data::curWinStreakCount,
                              PVE_Data::curBattleRewardCnt, PVE_Data::curSeasonRewardCnt,
                              Truncate<int>(PVE_Data::curTeamPower));
  rankInfoPanel->EnabledChallengeBtn(PVE_Data::isChallenge);
  ShowClaims();
}

void UI_PVE::SetUIState(PVE_READY_STATE state) {
  // The ready screen is never stored as the previous state. Going from the ranking to the
  // challenge row and then to the ready screen leaves the challenge row in preUIstate, and that is
  // where BackButton returns.
  if (curUIstate != PVE_BATTLE_READY) preUIstate = curUIstate;
  curUIstate = state;
  SetShown(topMenu, state != PVE_BATTLE_READY);
  SetShown(rankInfoPanel, state == PVE_RANKING);
  SetShown(challengeInfoPanel, state == PVE_CHALLENGE_TIER_UP);
  SetShown(challengeReadyPanel, state == PVE_BATTLE_READY);
  SetVisibleCharInfoObject(state);
  SetPVECamera(state);
  // The ready screen keeps the battle type of the row it was opened from, which PVE_START then
  // sends to the server.
  if (state == PVE_BATTLE_READY) return;
  PVE_Data::pve_battleType = state;
  topMenu->SetPageName(state == PVE_RANKING ? "IDS_Battle_Title" : "IDS_Battle_Tier");
  if (state == PVE_CHALLENGE_TIER_UP) challengeInfoPanel->InitChallengeInfo(PVE_Data::curTierId);
}

// The ready screen uses the ranking's start position too, whichever row it was opened from, but
// the camera can be moved only in the ranking.
void UI_PVE::SetPVECamera(PVE_READY_STATE state) {
  if (!viewCharCamera) return;
  const bool challenges = state == PVE_CHALLENGE_TIER_UP;
  viewCharCamera->SetCameraFlag(challenges ? ClearMode::Depth : ClearMode::Sky);
  viewCharCamera->SetCameraPos(challenges ? challenge_Camera_pos : ranking_Camera_startPos);
  viewCharCamera->SetCameraRot(challenges ? noRotation : rankingCameraRot);
  if (state == PVE_RANKING) viewCharCamera->SetMoveLimit(ranking_Camera_startPos, ranking_Camera_endPos);
  SetCameraMove(state == PVE_RANKING);
}

void UI_PVE::SetCameraMove(bool isMove) {
  if (viewCharCamera) viewCharCamera->SetPossibleMove(isMove);
}

// Goes back one step: from the ready screen to its row, from the challenge row to the ranking, and
// from the ranking to the main lobby.
void UI_PVE::BackButton() {
  if (curUIstate == PVE_RANKING) return GotoLobby();
  SetUIState(curUIstate == PVE_BATTLE_READY ? preUIstate : PVE_RANKING);
}

void UI_PVE::GotoLobby() {
  CM::GotoLobby();
}

// The screen changes only when the rivals have arrived, so the player stays on the current one
// while the request runs or if it fails.
void UI_PVE::OnClick_ChangeState_Challenge_tier() {
  Request_Rival_Info request(WorldMap_CM_Protocol::CM_RIVAL_INFO);
  request.nRivalType = static_cast<std::uint8_t>(PVE_CHALLENGE_TIER_UP);
  AskOnce(request, {*this,
                    [this](const Receive_Rival_Info& info) {
                      SetUIState(PVE_CHALLENGE_TIER_UP);
                      SetRivalData(PVE_CHALLENGE_TIER_UP, info.listRival);
                    },
                    Nothing});
}

void UI_PVE::OpenBattleReady(const std::string& nick) {
  if (curUIstate == PVE_BATTLE_READY) return;
  // The row has to be looked up before SetUIState, because curUIstate then no longer names a row.
  const auto& teams = RowOf(curUIstate).teams;
  const auto rival = std::ranges::find(teams, nick, &PVE_ChallengeReadyInfo::team_name);
  // A name that isn't in the current row leaves the screen as it is.
  if (rival == teams.end()) return;
  SetUIState(PVE_BATTLE_READY);
  challengeReadyPanel->InitChallengeReady(*rival, OwnTeam());
  // CloseEvent calls BackButton, so closing this entry brings back the row in preUIstate.
  readyEntry.Open(UI_POPUP_STATE::PVE_READY, {this, &UI_PVE::CloseEvent});
}

void UI_PVE::CloseChallengeReady() {
  readyEntry.Close();
}

void UI_PVE::PVE_START(std::int64_t userIndex, const std::string& nick) {
  if (!HasHeroes(userIndex)) return;
  // Stays disabled until the answer or a failure, so that a second press can't start another
  // battle.
  challengeReadyPanel->StartButtonEnable(false);
  PVE_Data::pve_enemy_user_idx = userIndex;
  PVE_Data::pve_enemy_nick_name = nick;
  PVE_Data::pve_startTierId = PVE_Data::curTierId;

  Request_Game_Start_Combat request(WorldMap_CM_Protocol::CM_GAME_START_COMBAT);
  request.nCombatType = static_cast<std::uint8_t>(PVE_Data::pve_battleType);
  request.nRivalUserIdx = userIndex;
  const auto allow = [this] { challengeReadyPanel->StartButtonEnable(true); };
  const auto start = [this](const Receive_Game_Start_Combat& started) {
    PacketResultHeroCombatStart(started);
  };
  // If the request isn't taken, no answer will enable the button again, so that happens here.
  if (!AskOnce(request, {*this, start, allow})) allow();
}

void UI_PVE::PacketResultHeroCombatStart(const Receive_Game_Start_Combat& start) {
  challengeReadyPanel->StartButtonEnable(true);
  // The entries are stored before the check below, so they match the server's count even if the
  // battle doesn't open.
  KeepEntries(SingleDungeonType::HEROCOMBAT, start.sInfo);
  // Checks again with the rival named in the answer, because KeepTeams takes the heroes from that
  // one.
  if (!HasHeroes(start.sInfo.nRivalUserIdx)) return;
  SingleDungeonData::instance().dungeonStartToken = start.sInfo.nStartTocken;
  KeepTeams(start);
  // The token, the teams and the stage are all set before LoadLevel, so the new scene finds them
  // complete.
  Main::SetStageInfo(pve_stage_id);
  readyEntry.Remove();
  CM::LoadLevel(SceneName::PVE, true);
}
