/*
 * Runs a story stage from its banner to the way out. Initialize builds the HUD and grants three
 * stars, CheckScore takes stars away as time passes, and GameFinish reports the run. The reply
 * leads to Celebrate or the defeat banner, a failed request to PacketResultFailExitInGame. When
 * the player's hero dies, the one in reserve takes over, or else a revival is offered. Repeat and
 * next both go through Restart, which fetches the player's progress first.
 */
#include "stage/modes/in_game_adventure.h"

#include "combat/heroes/player_unit_controller2.h"
#include "combat/team/character_manager.h"
#include "hud/in_game_events.h"
#include "hud/ui_shinmu.h"
#include "net/web/cmd_result.h"
#include "player/account/user_info.h"
#include "protocol/content/story.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/map/ui_stage_ready.h"
#include "stage/run/main.h"
#include "stage/run/single_dungeon_data.h"
#include "stage/run/stage_info.h"
#include "stage/run/stage_result_info.h"
#include "stage/run/start_request.h"
#include "tables/local_text.h"
#include "tables/rows/result_tables.h"
#include "tables/stage_event_info.h"
#include "tables/table_manager.h"

namespace {

using enum WorldMap_CM_Protocol;

constexpr double secondsToForcedExit = 3;

SingleDungeonData& Dungeon() {
  return SingleDungeonData::instance();
}

// Callers must test for null. Without a row, Initialize sets no time limit, the three stars stay,
// and there is no next stage.
const TableDataStageResult* GradesOf(std::int32_t stageId) {
  return TableManager::instance->tableDataStageResult.GetData(stageId);
}

// Returns true if the player has swapped out a hero who is still alive.
bool IsHeroInReserve(const CharacterManager& team) {
  const auto hero = team.GetSwapCharacter();
  return hero && !hero->Shown() && !hero->Get<PlayerUnitController2>()->IsDie;
}

} // namespace

void InGameAdventure::Initialize() {
  using enum InGameManager::UIComponent;
  InGameManager::InstantiateUI({UserInfo, Pause, DecisionExit, StageSuccess, DecisionRevival, StageFail,
                                Action, ResultTypeA, MonsterHP, Shinmu, CutScene, StageInfoTypeA, PlayCount,
                                TargetFrame()});
  if (const auto* grades = GradesOf(Main::stageId))
    ingamemanager->SetLimitTime(static_cast<float>(grades->clear_grade_3));
  ingamemanager->SetScore(3);
  // The HUD stays faded out during the banner; GameStart in InGamePaidRun fades it in again.
  FadeHud(true, 0.1f);

  const StageEventInfo& stage = Main::Stage();
  PostInGameEvent(InGameEvent::SetStageInfo).param = stage.NumberedTitle();
  StartAfterBanner(fmt::format("{} {} - {}", Text(stage.ingame_uptheme), stage.themeIndex, stage.stageIndex),
                   Text(stage.ingame_downtheme));
}

void InGameAdventure::CheckScore() {
  // With bounds of 60 and 90, a run keeps three stars through second 60, has two from 61 and one
  // from 91. Fractions are cut off, so 60.9 still counts as 60.
  if (const auto* grades = GradesOf(Main::stageId)) ScoreByTime(grades->clear_grade_3, grades->clear_grade_2);
}

void InGameAdventure::GameFinish(StageResult result) {
  Request_Game_Finish_Grow request(CM_GAME_FINISH_GROW);
  request.info.nStartTocken = Dungeon().dungeonStartToken;
  request.info.nStageID = static_cast<std::uint32_t>(Main::stageId);
  request.info.nStageClearTime = Truncate<std::uint16_t>(ingamemanager->GetPlayTime());
  request.info.nIsStageClear = static_cast<std::uint8_t>(result);
  request.info.nStagePauseTime = Truncate<std::uint16_t>(ingamemanager->GetPauseTime());
  AskForResult<Receive_Game_Finish_Grow>(
      request, [this](const auto& reply) { ShowOutcome([&] { return Celebrate(reply); }); },
      [this](AskFailure failure) { PacketResultFailExitInGame(failure); });
}

// This is a plain function, not a coroutine: ShowOutcome calls it while the reply still exists.
// With a co_await in here, the reference could outlive the reply.
Routine InGameAdventure::Celebrate(const Receive_Game_Finish_Grow& reply) {
  const auto& info = reply.sInfo;
  SingleDungeonData& dungeon = Dungeon();
  dungeon.CurrentStage = static_cast<std::int32_t>(info.nStageID);
  dungeon.nextStageId = static_cast<std::int32_t>(info.nNextStageID);
  dungeon.clearStageInfo = StageInfo(dungeon.CurrentStage, 0, info.nIsStageClearGrade, info.nStageClearTime,
                                     info.nIsStageClear == 0);
  return ingamemanager->StageClear(CommonClass::StageResultInfo(reply));
}

void InGameAdventure::PacketResultFailExitInGame(AskFailure failure) {
  // ShowOutcome, which otherwise releases the team, doesn't run if the request fails.
  ReleaseTeam();
  const Ref_CmdResult code{failure.error};
  // Only these two refusals end in the automatic exit of FailExit. Other failures leave the player
  // a button, and after a lost answer AskForResult keeps asking meanwhile.
  if (code != Ref_CmdResult::STAGE_MIN_PLAY_TIME && code != Ref_CmdResult::STAGE_MAX_PLAY_TIME)
    return OfferExit(failure);
  ingamemanager->StartRoutine(FailExit());
}

Routine InGameAdventure::FailExit() {
  ingamemanager->StopFighting();
  if (const auto team = CharacterManager::instance) team->StopAI(team->GetSwapCharacter());
  co_await Seconds(secondsToForcedExit);
  ExitToMap();
}

void InGameAdventure::EventPlayerDie(EventParam& event) {
  if (!IsOwnHero(event)) return;
  CharacterManager& team = *CharacterManager::instance;
  if (!team.GetEndStage() && IsHeroInReserve(team)) {
    team.CancelCalls("DeactivateDemonForm"); // the dead hero has scheduled this call
    // Has to happen before StartSwap, while the dead hero is still the current one.
    if (UI_Shinmu::instance && team.IsCurrentCharacterDemonform()) UI_Shinmu::instance->Cancel();
    return team.StartSwap();
  }
  ShowHud(false);
  ingamemanager->Revival();
  team.StopAI(team.GetSwapCharacter());
}

void InGameAdventure::EventClickedButtonRepeat(EventParam&) {
  // A tap is ignored while a start is already awaited, so one start can't overtake another.
  if (!StartIsAwaited()) Restart(Main::stageId);
}

void InGameAdventure::EventClickedButtonNext(EventParam&) {
  if (StartIsAwaited()) return;
  const auto* grades = GradesOf(Main::stageId);
  // A next_stage of 0 marks the last stage, so the player gets a message instead of a restart.
  if (grades && grades->next_stage != 0) return Restart(grades->next_stage);
  SayThereIsNoNext();
}

void InGameAdventure::Restart(std::int32_t stageId) {
  // The ID is captured by value because the answer comes after this function has returned. If no
  // answer comes, WithProgress goes to the lobby and nothing restarts.
  WithProgress([this, stageId] {
    ReStartGame(TableManager::instance->stageEventBaseData.GetStageEventData(stageId), stageId);
  });
}

void InGameAdventure::ReStartGame(const StageEventInfo& stage, std::int32_t stageId) {
  UI_StageReady::GameStart(UI_StageReady::table_data, stage, stageId);
}
