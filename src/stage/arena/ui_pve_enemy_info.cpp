/*
 * Fills a team's name plate in the lobby and keeps it at the team's figure, and also writes the
 * caption with the name of a tier. InitEnemyInfo sets the contents, SetTargetPos gives the figure
 * to follow, and OnLateFrame moves the plate there. Pressing the plate stops the camera, and
 * releasing it passes the nick to UI_PVE::OpenBattleReady.
 */
#include "stage/arena/ui_pve_enemy_info.h"

#include "engine/drawing/camera.h"
#include "engine/drawing/text_layout.h"
#include "engine/widgets/button.h"
#include "hud/hud_widgets.h"
#include "player/stats/number_texts.h"
#include "stage/arena/ui_pve.h"
#include "tables/local_text.h"
#include "tables/rows/result_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_PVE_EnemyInfo);
COMPONENT(UI_PVE_ChallengeInfo);

void UI_PVE_EnemyInfo::Describe(Kind<UI_PVE_EnemyInfo>& kind) {
  using Self = UI_PVE_EnemyInfo;
  kind.Widget("Name", &Self::nickLabel);
  kind.Widget("Power", &Self::powerLabel);
  kind.Widget("Points", &Self::rankPointLabel);
  kind.Widget("First", &Self::firstRank);
  kind.Widget("First/Label", &Self::firstRankLabel);
  kind.Widget("Rank", &Self::rankNormal);
  kind.Widget("Rank/Label", &Self::rankNormalLabel);
  kind.Widget("Own", &Self::myCharacter);
  kind.Widget("Beaten", &Self::winObject);
  kind.Widget("Fight", &Self::startButton);
  kind.Member("lb_cost", &Self::lb_cost);
  kind.Operation("SetCost", &Self::SetCost); // no layout calls this
  kind.Operation("OnPress_EnemySelect", &Self::OnPress_EnemySelect);
  kind.Operation("OnRelease_EnemySelect", &Self::OnRelease_EnemySelect);
  kind.Operation("OnClick_EnemySelect", &Self::OnClick_EnemySelect);
}

void UI_PVE_EnemyInfo::OnCreate() {
  mainCam = Camera::Main();
  // UI_PVE must exist before the plate is created. Without uiCam, OnLateFrame does not move the
  // plate.
  if (UI_PVE::instance) uiCam = UI_PVE::instance->uiCam;
  CommonMethod::SetSprite(winObject->Get<Sprite>(), "UI/prefab/Dungeon_picture/Icon_PvP_Win");
}

void UI_PVE_EnemyInfo::OnLateFrame() {
  if (!targetPos || !mainCam || !uiCam) return;
  // Figure and plate belong to different cameras. The position goes to the screen through mainCam,
  // loses its depth, and comes back through uiCam into the space of the plate.
  Object().SetPosition(uiCam->FromScreen({Vec2(mainCam->ToScreen(targetPos->Position())), 0}));
}

void UI_PVE_EnemyInfo::InitEnemyInfo(int tier_, const std::string& nick_, int power, int rank,
                                     std::int64_t point, bool isWin, PVE_READY_STATE state, bool isMyChar) {
  tier = tier_;
  // The nick is kept as it came, because OpenBattleReady is given it later. Just the label gets
  // the escaped text.
  nick = nick_;
  SetText(nickLabel, EscapeMarkup(nick));
  SetText(powerLabel, CommonMethod::GetCommaText(power));
  SetText(rankPointLabel, CommonMethod::GetCommaText(point));
  const bool isRanked = state == PVE_READY_STATE::PVE_RANKING;
  // A rank is visible just in the state PVE_RANKING. Rank 1 has a badge of its own, and the other
  // ranks share the second one.
  SetShown(firstRank, isRanked && rank == 1);
  SetShown(rankNormal, isRanked && rank != 1);
  SetText(rank == 1 ? firstRankLabel : rankNormalLabel,
          Text("IDS_Guild_Main_RankUnit", std::to_string(rank)));
  SetShown(myCharacter, isMyChar);
  SetWin(isWin, isMyChar);
}

// A beaten rival has the victory mark in place of the button, and the player's own plate has
// neither.
void UI_PVE_EnemyInfo::SetWin(bool isWin, bool isMyChar) {
  SetShown(winObject, !isMyChar && isWin);
  SetShown(startButton, !isMyChar && !isWin);
}

void UI_PVE_EnemyInfo::SetCost() {
  if (const auto* row = TableManager::instance->tableDataRankTier.GetData(tier))
    SetText(lb_cost, std::to_string(row->cost));
}

void UI_PVE_EnemyInfo::OnPress_EnemySelect() {
  LogMgr::Log(LogEnum::Default, "OnPress_EnemySelect()");
  // UI_PVE_ChallengeReady::CancelPveBattle lets the camera move again.
  if (UI_PVE::instance) UI_PVE::instance->SetCameraMove(false);
}

void UI_PVE_EnemyInfo::OnRelease_EnemySelect() {
  LogMgr::Log(LogEnum::Default, "OnRelease_EnemySelect()");
  OnClick_EnemySelect();
}

void UI_PVE_EnemyInfo::OnClick_EnemySelect() {
  if (UI_PVE::instance) UI_PVE::instance->OpenBattleReady(nick);
}

void UI_PVE_ChallengeInfo::Describe(Kind<UI_PVE_ChallengeInfo>& kind) {
  kind.Member("lb_tierName", &UI_PVE_ChallengeInfo::lb_tierName);
}

void UI_PVE_ChallengeInfo::InitChallengeInfo(int tierId) {
  if (const auto* tier = TableManager::instance->tableDataRankTier.GetData(tierId))
    SetText(lb_tierName, Text(tier->name_kor));
}
