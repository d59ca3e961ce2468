/*
 * Runs a timed arena battle from the countdown to the result. Initialize starts CountIn, which
 * brings in the heroes, counts down and starts the run. From then on, CheckGameState asks the
 * score UI whether the battle is over. FinishBattle stops the heroes and turns the outcome into a
 * result, GameFinish reports it, and the reply starts ShowResult. The kills collected in
 * dicKillCount are added to that result.
 */
#include "stage/modes/in_game_pve.h"

#include "combat/cameras/hero_camera.h"
#include "combat/heroes/pc_state_manager.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/team/character_manager.h"
#include "core/helpers/scene_name.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "hud/hud_widgets.h"
#include "hud/in_game_events.h"
#include "player/account/user_info.h"
#include "player/stats/status_data.h"
#include "player/stats/team_statuses.h"
#include "protocol/content/arena.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/arena/pve_data.h"
#include "stage/arena/ui_pve_battle_score.h"
#include "stage/run/single_dungeon_data.h"
#include "stage/run/stage_result_info.h"
#include "ui/hub/scene_change.h"
#include "ui/popups/stage_popups.h"
#include "ui/popups/touch_cover.h"

namespace {

using enum WorldMap_CM_Protocol;

// A count from 3 takes 2.4 seconds. After the reply, the banner opens at 3 seconds and the result
// at 4.5.
constexpr double secondsPerCount = 0.8, secondsToBanner = 3, bannerSeconds = 1.5;

// Runs on the reply and on each failure, so it can run several times for one battle and must stay
// repeatable.
void ReleaseTeam() {
  UserInfo& user = UserInfo::instance();
  TeamStatuses::instance().ClearTeamStatus();
  if (user.playerStatusDatas) user.playerStatusDatas->Deactive_LeaderOption();
}

// Opens the banner without an exit button, because the result follows.
void OpenBanner(StageResult result) {
  if (result == StageResult::Success) return InGameManager::CreateEventOpenStageClearUI();
  if (result == StageResult::Draw) return InGameManager::CreateEventOpenStageDrawUI(false);
  InGameManager::CreateEventOpenStageFailUI(false);
}

void CloseBanner(StageResult result) {
  if (result == StageResult::Success) return InGameManager::CreateEventCloseStageClearUI();
  if (result == StageResult::Draw) return InGameManager::CreateEventCloseStageDrawUI();
  InGameManager::CreateEventCloseStageFailUI();
}

} // namespace

void InGamePVE::Initialize() {
  using enum InGameManager::UIComponent;
  InGameManager::InstantiateUI({UserInfo, Pause, DecisionExit, StageSuccess, StageDraw, StageFail, Action,
                                ResultPVE, MonsterHP, CutScene, PVE, PlayCount});
  PostInGameEvent(InGameEvent::SetSwapVisible).param = false;
  ingamemanager->StartRoutine(CountIn());
  if (const auto score = UI_PVE_BattleScore::instance) score->SetDefaultBattleTime(battle_time);
}

Routine InGamePVE::CountIn() {
  // Lives as long as this routine, so its destructor also runs on the early exit below.
  const TouchCover cover;
  // Wait, because the heroes hide themselves in OnStart.
  co_await NextFrame();
  co_await NextFrame();
  CharacterManager::instance->ActiveCharacter_PVE();
  CharacterManager::instance->InitUI_PVE();
  for (; currentCount > 0; --currentCount) {
    CommonMethod::CreateEventOpenPopupCount(currentCount);
    SoundManager::Play(fmt::format("Voice_PVE_Count_{}", currentCount));
    co_await Seconds(secondsPerCount);
    // Without this test after each wait, the countdown would start a run that is already finished.
    if (ingamemanager->Is(InGameManager::InGameStatus::Finish)) co_return; // the player has given up already
  }
  ingamemanager->GameStart();
  SoundManager::Play("Voice_PVE_Count_Start");
}

void InGamePVE::GameStart() {
  // The run's limit and the score UI get the same battle_time, so that both clocks agree.
  ingamemanager->SetLimitTime(battle_time);
  if (const auto score = UI_PVE_BattleScore::instance) {
    score->SetTime(battle_time);
    score->StartBattleTime(battle_time);
  }
  CharacterManager::instance->PlayPVECharacter();
}

void InGamePVE::CheckGameState() {
  // The score UI judges the battle, so there is nothing to check without it.
  if (!UI_PVE_BattleScore::instance) return;
  const PVE_Battle_State currentStatePve = UI_PVE_BattleScore::instance->CheckEndBattle();
  if (currentStatePve != PVE_Battle_State::PLAY) FinishBattle(currentStatePve);
}

void InGamePVE::FinishBattle(PVE_Battle_State outcome) {
  if (const auto team = CharacterManager::instance) team->StopCharacters_PVE();
  switch (outcome) {
    // CheckGameState filters out PLAY before calling; the case is here to cover the whole enum.
    case PVE_Battle_State::PLAY:
      return;
    case PVE_Battle_State::WIN:
      return ingamemanager->GameFinish(StageResult::Success);
    case PVE_Battle_State::DRAW:
      return ingamemanager->GameFinish(StageResult::Draw);
    case PVE_Battle_State::LOSE:
      return ingamemanager->GameFinish(StageResult::Fail);
  }
}

void InGamePVE::GameFinish(StageResult result) {
  Request_Game_Finish_Combat request(CM_GAME_FINISH_COMBAT);
  // Designated initialisers must follow the order in which the struct declares its fields.
  request.info = {.nStartTocken = SingleDungeonData::instance().dungeonStartToken,
                  .nCombatType = static_cast<std::uint8_t>(PVE_Data::pve_battleType),
                  .nRivalUserIdx = static_cast<std::uint64_t>(PVE_Data::pve_enemy_user_idx),
                  .nStageClearTime = Truncate<std::uint16_t>(ingamemanager->GetPlayTime()),
                  .nIsStageClear = static_cast<std::uint8_t>(result),
                  .nStagePauseTime = Truncate<std::uint16_t>(ingamemanager->GetPauseTime())};
  // Both handlers hold `this`, so the mode has to live until the answer comes. The team is
  // released on a failure too, because the player may then leave without any reply.
  AskForResult<Receive_Game_Finish_Combat>(
      request, std::bind_front(&InGamePVE::PacketResultStageResult, this), [this](AskFailure failure) {
        ReleaseTeam();
        OfferExit(failure);
      });
}

void InGamePVE::PacketResultStageResult(const Receive_Game_Finish_Combat& reply) {
  if (const auto camera = HeroCamera::Current()) camera->JoysticReset();
  EndHud();
  ReleaseTeam();
  CommonClass::StageResultInfo result(reply);
  result.dicKillCount = dicKillCount;
  ingamemanager->StartRoutine(ShowResult(std::move(result)));
}

// Takes the result by value, because the routine goes on after PacketResultStageResult has
// returned and its local is gone.
Routine InGamePVE::ShowResult(CommonClass::StageResultInfo result) {
  if (const auto hero = OfStageHero<PlayerUnitController2>(); hero && hero->stateMgr)
    hero->stateMgr->SetState(E_PC_State::IDLE);
  co_await Seconds(secondsToBanner);

  // Read once, so that CloseBanner gets the same result as OpenBanner and closes the banner that
  // is open.
  const StageResult outcome = ingamemanager->GetStageResult();
  OpenBanner(outcome);
  co_await Seconds(bannerSeconds);

  // Comes before SetVictoryAction, so that the action starts from the reset positions.
  CharacterManager::instance->ResetCharPosition_PVE();
  if (outcome == StageResult::Success) ingamemanager->SetVictoryAction();
  CloseBanner(outcome);
  ingamemanager->CreateEventOpenStageResultUI(std::move(result));
}

void InGamePVE::EventPlayerKiller(EventParam& event) {
  const auto* kill = dynamic_cast<const PlayerKillerInfo*>(&event);
  if (!kill) return;
  // Each defeated hero counts once, for the first killer reported. If 7 defeats 21 and a later
  // event names 8 as the killer of 21, the list of 7 stays {21} and 8 gets nothing.
  for (const auto& [hero, defeated] : dicKillCount) {
    if (std::ranges::count(defeated, kill->die_id) > 0) return;
  }
  dicKillCount[kill->killer_id].push_back(kill->die_id);
}

void InGamePVE::EventClickedButtonGiveUp(EventParam&) {
  // Giving up counts as a defeat here, not as the draw of InGamePausable, and goes through
  // FinishBattle so that the heroes stop as well.
  FinishBattle(PVE_Battle_State::LOSE);
  InGameManager::CreateEventCloseDecisionExit();
}

void InGamePVE::EventClickedButtonExit(EventParam&) {
  // The arena scene loads only after its data has arrived; if the request fails, the lobby is the
  // way out, so the player isn't stuck.
  Ask<Receive_Basic_Info_Combat>(
      Request_Basic_Info_Combat(CM_BASIC_INFO_COMBAT),
      [](const auto&) { CommonMethod::LoadLevel(SceneName::PVE_READY, false); },
      [](AskFailure) { CommonMethod::GotoLobby(); });
}
