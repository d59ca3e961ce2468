/*
 * Runs three dungeon modes that one hero plays from a lobby: the tower, the sealed memories and
 * the weekly trials. A mode's Initialize creates its interface and passes its clock, score and
 * texts to Open, which starts the stage after a banner. At the end, GameFinish goes through
 * Finish, which adds the common report to the mode's request and waits for the reply. The mode
 * stores the reply in its lobby's data before it returns the routine that shows the result. From
 * there the buttons lead out of the stage, or to Repeat and Next unless a start is already
 * awaited.
 */
#include "stage/modes/in_game_trials.h"

#include "combat/fight_director.h"
#include "combat/team/character_manager.h"
#include "core/events/notices.h"
#include "engine/base/game_time.h"
#include "hud/in_game_events.h"
#include "player/account/unseen_gains.h"
#include "player/account/user_info.h"
#include "protocol/content/sealed_memories.h"
#include "protocol/content/trial_tower.h"
#include "protocol/content/weekly_trials.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/map/ui_stage_ready.h"
#include "stage/modes/sealed_memory_data.h"
#include "stage/run/entry_payment.h"
#include "stage/run/main.h"
#include "stage/run/single_dungeon_data.h"
#include "stage/run/stage_info.h"
#include "stage/run/stage_result_info.h"
#include "stage/run/start_request.h"
#include "stage/trials/tower_lobby.h"
#include "stage/trials/weekly_lobby.h"
#include "tables/local_text.h"
#include "tables/rows/result_tables.h"
#include "tables/stage_event_info.h"
#include "tables/table_manager.h"
#include "ui/hub/scene_change.h"
#include "ui/popups/alerts.h"

namespace CM = CommonMethod;
using Tower = UI_TowerOfOrdealData;
using Trials = WayOfAsceticismData;
using CommonClass::StageResultInfo;
using Account = UserInfo; // needed because a part of the interface is also called UserInfo
using enum WorldMap_CM_Protocol;

namespace {

constexpr int usualFloorSeconds = 180;

std::string UpTheme() {
  return Text(Main::Stage().ingame_uptheme);
}

std::string DownTheme() {
  return Text(Main::Stage().ingame_downtheme);
}

// Null if the stage has no row in the table, so callers have to test the result.
const TableDataStageResultSeal* PlayedMemory() {
  return TableManager::instance->tableDataStageResultSeal.GetData(Main::stageId);
}

std::string NumberOf(const SharedFloor& floor) {
  return floor ? std::to_string(floor->table_data->Floor) : "";
}

// 0 stands both for an unknown floor and for a floor that has no successor.
std::int32_t StageAfter(const SharedFloor& floor) {
  return floor ? floor->table_data->NextStage : 0;
}

// Takes the routine by value, so that this coroutine owns it while it waits. The floors are looked
// up after the wait, from data that PacketResultExitTowerOfOrdeal has stored by then. A missing
// floor leaves its number empty in the text.
Routine NameFloorsAfter(Routine stageClear) {
  co_await std::move(stageClear);
  const SharedFloor floor = Tower::GetStartingFloorInfo();
  PostInGameEvent<EventParamInGameResult>(InGameEvent::SetResultUI)
      .SetInfo(Text("IDS_Result_Ordeal_Clear", NumberOf(floor)),
               Text("IDS_Result_Ordeal_Retry", NumberOf(floor)),
               Text("IDS_Result_Ordeal_NextStage", NumberOf(Tower::GetFloorInfo(StageAfter(floor)))));
}

void StartMemory(std::int32_t stageId) {
  UI_StageReady::GameStart(UI_StageReady::table_data, Main::Stage(), stageId);
}

// Returns true if the player has come from the story's map, which also offers the memories.
bool IsFromMap() {
  return SingleDungeonData::instance().lobby == SingleDungeonType::STORY;
}

// Adds the points here. The server sends the totals only in a town or a field, but the lobby lets the player
// use the points at once.
void TakePoints(const CSPACKET_SINGLE_DUNGEON_MEMORY_FINISH_RESULT& won) {
  CharacterStatus& hero = Account::instance().GetCurrentCharacterStatus();
  hero.StatPoint += won.nCharacterRewardStatPoint;
  hero.SkillPoint += won.nCharacterRewardSkillPoint;
  hero.TotalSkillPoint += won.nCharacterRewardSkillPoint;
  if (won.nCharacterRewardStatPoint != 0) {
    NoteGain(&UnseenGains::statPoints, true);
  } else if (won.nCharacterRewardSkillPoint != 0) {
    NoteGain(&UnseenGains::skillPoints, true);
  }
}

} // namespace

void InGameTrial::Open(const Opening& opening) {
  InGameManager::InstantiateUI({TargetFrame()});
  ingamemanager->SetLimitTime(static_cast<float>(opening.limit));
  ingamemanager->SetScore(opening.score);
  FadeHud(true, 0.1f);
  if (opening.hidesSwap) PostInGameEvent(InGameEvent::SetSwapVisible).param = false;
  PostInGameEvent(InGameEvent::SetStageInfo).param = opening.title;
  StartAfterBanner(opening.headline, DownTheme());
}

// The counts and times travel in 16 bits, so values above 65535 don't fit. The result is sent as
// the number of its StageResult value.
CSPACKET_SINGLE_DUNGEON_FINISH_INFO InGameTrial::Report(StageResult result) const {
  return {.nStartTocken = SingleDungeonData::instance().dungeonStartToken,
          .nStageID = static_cast<std::uint32_t>(Main::stageId),
          .nMonsterKillCount = static_cast<std::uint16_t>(CharacterManager::instance->GetMonsterKillCount()),
          .nStageClearTime = Truncate<std::uint16_t>(ingamemanager->GetPlayTime()),
          .nIsStageClear = static_cast<std::uint8_t>(result),
          .nStagePauseTime = Truncate<std::uint16_t>(ingamemanager->GetPauseTime())};
}

// Mode is the class whose GameFinish calls this, which makes the cast of this to Mode valid. The
// template's body is in this file, so other files can't instantiate it. A reply leads to
// celebrate; a failed request releases the team and offers the exit instead.
template <class Request, class Reply, class Mode>
void InGameTrial::Finish(Request request, StageResult result, Routine (Mode::*celebrate)(const Reply&)) {
  request.info = Report(result);
  AskForResult<Reply>(
      request,
      [this, celebrate](const Reply& reply) {
        // The inner function borrows reply and celebrate, so it has to run before this callback
        // returns.
        ShowOutcome([&] { return (static_cast<Mode*>(this)->*celebrate)(reply); });
      },
      [this](AskFailure failure) {
        ReleaseTeam();
        OfferExit(failure);
      });
}

void InGameTrial::OfferRevival() const {
  ShowHud(false);
  ingamemanager->Revival();
}

void InGameTrial::EventClickedButtonExit(EventParam&) {
  // Tells the server that the hero has left the stage. Otherwise it would lead him from the lobby into the
  // town instead of the field from which he came.
  AskForEntries({});
  CM::LoadLevel(lobby, false);
}

// While an earlier press still waits for its start, another one is ignored, so that the stage
// isn't requested twice.
void InGameTrial::EventClickedButtonRepeat(EventParam&) {
  if (!StartIsAwaited()) Repeat();
}

void InGameTrial::EventClickedButtonNext(EventParam&) {
  if (!StartIsAwaited()) Next();
}

void InGameOrdeal::Initialize() {
  using enum InGameManager::UIComponent;
  InGameManager::InstantiateUI({UserInfo, Pause, DecisionExit, StageSuccess, StageFail, StageInfoTypeB,
                                Action, ResultTypeB, MonsterHP, Shinmu, CutScene, PlayCount});
  const auto* floor = TableManager::instance->tableDataStageResultTrial.GetData(Main::stageId);
  const std::string label = floor ? std::to_string(floor->Floor) + UpTheme() : "";
  // A floor with a TypeValue of 240 gets 240 seconds; an unknown floor gets 180 and an empty
  // label.
  Open({.limit = floor ? floor->TypeValue : usualFloorSeconds,
        .title = DownTheme() + " " + label,
        .headline = label});
}

void InGameOrdeal::EventPlayerDie(EventParam& event) {
  if (IsOwnHero(event)) ingamemanager->GameFinish(StageResult::Fail);
}

void InGameOrdeal::GameFinish(StageResult result) {
  Finish(Request_Game_Finish_Endless(CM_GAME_FINISH_ENDLESS), result,
         &InGameOrdeal::PacketResultExitTowerOfOrdeal);
}

// Not a coroutine itself: it reads the reply at once and returns a routine for the rest. SetData
// comes first, because NameFloorsAfter takes its floors from the tower's data.
Routine InGameOrdeal::PacketResultExitTowerOfOrdeal(const Receive_Game_Finish_Endless& reply) {
  Tower::SetData(reply);
  return NameFloorsAfter(ingamemanager->StageClear(StageResultInfo(reply)));
}

void InGameOrdeal::Repeat() {
  UI_TowerOfOrdealManager::OrdealStart(Tower::GetFloorInfo(Main::stageId));
}

void InGameOrdeal::Next() {
  const std::int32_t next = StageAfter(Tower::GetFloorInfo(Main::stageId));
  const SharedFloor floor = Tower::GetFloorInfo(next);
  // 0 means that no next stage is known. The other message is for a stage that is named but has no
  // floor data.
  if (next == 0) {
    SayThereIsNoNext();
  } else if (!floor) {
    CM::CreateEventOpenTooltip(Text("IDS_Ordeal_NoStage", next));
  }
  UI_TowerOfOrdealManager::OrdealStart(floor);
}

void InGameSealedMemory::Initialize() {
  using enum InGameManager::UIComponent;
  InGameManager::InstantiateUI({UserInfo, Pause, DecisionExit, DecisionRevival, StageSuccess, StageFail,
                                Action, ResultTypeA, MonsterHP, Shinmu, CutScene, StageInfoTypeA, PlayCount});
  // The clock opens at the limit for three stars, which matches the starting score. Without a
  // table row it gets 0.
  Open({.limit = PlayedMemory() ? PlayedMemory()->clear_grade_03 : 0,
        .score = 3,
        .hidesSwap = false,
        .title = UpTheme(),
        .headline = UpTheme()});
}

// GameUpdate calls this on every update, since the stars fall as time passes. Without a table row
// it leaves the score alone.
void InGameSealedMemory::CheckScore() {
  if (const auto* limits = PlayedMemory()) ScoreByTime(limits->clear_grade_03, limits->clear_grade_02);
}

void InGameSealedMemory::EventPlayerDie(EventParam& event) {
  if (IsOwnHero(event)) OfferRevival();
}

void InGameSealedMemory::GameFinish(StageResult result) {
  Finish(Request_Game_Finish_Memory(CM_GAME_FINISH_MEMORY), result, &InGameSealedMemory::Celebrate);
}

Routine InGameSealedMemory::Celebrate(const Receive_Game_Finish_Memory& reply) {
  // Update compares the new grade with the stored one to find a first clear, so it has to run once
  // per reply.
  SealedMemoryData::Update(reply);
  TakePoints(reply.sInfo);
  // The story's map gets its own record of the clear, as it is the map and not the lobby that
  // opens on exit.
  if (IsFromMap()) {
    SingleDungeonData::instance().clearStageInfo.emplace(Main::stageId, 0, reply.sInfo.nStageClearGrade,
                                                         reply.sInfo.nStageClearTime, true);
  }
  return ingamemanager->StageClear(StageResultInfo(reply));
}

// On the way to the map, the base's AskForEntries and its jump to the lobby are skipped.
// contentType is set to the story before the map opens.
void InGameSealedMemory::EventClickedButtonExit(EventParam& event) {
  if (!IsFromMap()) return InGameTrial::EventClickedButtonExit(event);
  SingleDungeonData::instance().contentType = SingleDungeonType::STORY;
  ExitToMap();
}

void InGameSealedMemory::Repeat() {
  StartMemory(Main::stageId);
}

void InGameSealedMemory::Next() {
  if (PlayedMemory() && PlayedMemory()->next_stage != 0) return StartMemory(PlayedMemory()->next_stage);
  SayThereIsNoNext();
}

void InGameWayOfAsceticism::Initialize() {
  using enum InGameManager::UIComponent;
  InGameManager::InstantiateUI({UserInfo, Pause, DecisionExit, DecisionRevival, StageSuccess, StageFail,
                                Action, ResultTypeB, MonsterHP, Shinmu, CutScene, StageInfoTypeB, PlayCount});
  played = Main::stageId;
  const auto* stage = Trials::GetSelectedTableData();
  Open({.limit = stage ? stage->LimitTime : 0, .title = DownTheme(), .headline = UpTheme()});
}

void InGameWayOfAsceticism::EventPlayerDie(EventParam& event) {
  if (IsOwnHero(event)) OfferRevival();
}

void InGameWayOfAsceticism::EventSealStoneDestroy(EventParam&) {
  constexpr double burstSeconds = 1;
  // Set before GameFinish, so that the second for the stone's burst counts from its destruction.
  // At time 120 this gives 121.
  defeatFrom = Time().time + burstSeconds;
  ingamemanager->GameFinish(StageResult::Fail);
}

void InGameWayOfAsceticism::GameFinish(StageResult result) {
  Finish(Request_Game_Finish_Week(CM_GAME_FINISH_WEEK), result, &InGameWayOfAsceticism::Celebrate);
}

Routine InGameWayOfAsceticism::Celebrate(const Receive_Game_Finish_Week& reply) {
  Trials::SetData(reply);
  return ingamemanager->StageClear(StageResultInfo(reply));
}

// Repeat and Next start from the stage that was played, because another one may be selected: after a clear,
// or after a recharge that Next had to wait for.
void InGameWayOfAsceticism::Repeat() {
  Trials::SelectStage(played);
  UI_WayOfAsceticismManager::StageStart(played);
}

void InGameWayOfAsceticism::Next() {
  if (!UI_WayOfAsceticismManager::IsOpen(played)) return; // the kind may be closed since midnight
  // The calls below work on the selection, so it has to be the played stage before they run.
  Trials::SelectStage(played);
  const int number = Trials::NumberOf(played);
  // Both checks come before SetNextState, so a refusal leaves the played stage selected.
  if (!Trials::CheckIsNextStage(number)) return SayThereIsNoNext();
  if (!Trials::CheckIsRemainEnterCount()) return ShowTooltipText("IDS_SingleDungeon_Lack_Msg");
  Trials::SetNextState(number);
  // Read after SetNextState, since the id is that of the newly selected stage.
  UI_WayOfAsceticismManager::StageStart(Trials::GetSelectedStageReferenceId());
}
