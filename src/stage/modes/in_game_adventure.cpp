#include "stage/modes/in_game_adventure.h"

#include "combat/heroes/player_unit_controller2.h"
#include "combat/team/character_manager.h"
#include "combat/units/unit_data.h"
#include "core/common_method.h"
#include "core/helpers/log_mgr.h"
#include "hud/in_game_events.h"
#include "hud/ui_shinmu.h"
#include "net/web/cmd_result.h"
#include "net/web/tcp_manager.h"
#include "player/account/user_info.h"
#include "protocol/content/story.h"
#include "stage/map/ui_stage_ready.h"
#include "stage/run/main.h"
#include "stage/run/single_dungeon_data.h"
#include "stage/run/stage_info.h"
#include "stage/run/stage_result_info.h"
#include "tables/rows/result_tables.h"
#include "tables/stage_event_info.h"
#include "tables/table_manager.h"

namespace {

using enum WorldMap_CM_Protocol;

constexpr double secondsToForcedExit = 3;

SingleDungeonData& Dungeon() {
  return *UserInfo::instance().singleDungeon;
}

const TableDataStageResult* GradesOf(std::int32_t stageId) {
  return TableManager::instance->tableDataStageResult.GetData(stageId);
}

void ReleaseTeam() {
  Dungeon().ClearTeamStatus();
  TcpManager::guildChatLock = false;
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
  FadeHud(true, 0.1f);

  const StageEventInfo& stage = Main::Stage();
  PostInGameEvent(InGameEvent::SetStageInfo).param = stage.NumberedTitle();
  StartAfterBanner(fmt::format("{} {} - {}", CommonMethod::GetLocalText(stage.ingame_uptheme),
                               stage.themeIndex, stage.stageIndex),
                   CommonMethod::GetLocalText(stage.ingame_downtheme));
}

void InGameAdventure::GameStart() {
  FadeHud(false, 0.5f);
}

void InGameAdventure::CheckScore() {
  const auto* grades = GradesOf(Main::stageId);
  const int seconds = Truncate<int>(ingamemanager->GetPlayTime());
  if (!grades) return;
  if (seconds > grades->clear_grade_2) {
    ingamemanager->SetScore(1);
  } else if (seconds > grades->clear_grade_3) {
    ingamemanager->SetScore(2);
  }
}

void InGameAdventure::GameFinish(StageResult result) {
  Request_Game_Finish_Grow request(CM_GAME_FINISH_GROW);
  request.info.nStartTocken = Dungeon().dungeonStartTocken;
  request.info.nStageID = static_cast<std::uint32_t>(Main::stageId);
  request.info.nStageClearTime = Truncate<std::uint16_t>(ingamemanager->GetPlayTime());
  request.info.nIsStageClear = static_cast<std::uint8_t>(result);
  request.info.nStagePauseTime = Truncate<std::uint16_t>(ingamemanager->GetPauseTime());
  Ask<Receive_Game_Finish_Grow>(std::move(request), "SM_GAME_FINISH_GROW",
                                std::bind_front(&InGameAdventure::PacketResultStageResult, this),
                                std::bind_front(&InGameAdventure::PacketResultFailExitInGame, this));
}

void InGameAdventure::PacketResultStageResult(const Receive_Game_Finish_Grow& reply) {
  ShowHud(false);
  if (ingamemanager->GetStageResult() == StageResult::Success) {
    Celebrate(reply);
  } else {
    InGameManager::CreateEventOpenStageFailUI(true);
  }
  ReleaseTeam();
}

void InGameAdventure::Celebrate(const Receive_Game_Finish_Grow& reply) {
  const auto& info = reply.sInfo;
  SingleDungeonData& dungeon = Dungeon();
  dungeon.CurrentStage = static_cast<std::int32_t>(info.nStageID);
  dungeon.nextStageId = static_cast<std::int32_t>(info.nNextStageID);
  dungeon.clearStageInfo = StageInfo(dungeon.CurrentStage, 0, info.nIsStageClearGrade, info.nStageClearTime,
                                     info.nIsStageClear == 0);

  if (UI_Shinmu::instance) UI_Shinmu::instance->EndReleaseEffect();
  CharacterManager::instance->CancelCalls("DeactivateDemonForm");
  ingamemanager->StartRoutine(ingamemanager->StageClear(CommonClass::StageResultInfo(reply)));
}

void InGameAdventure::PacketResultFailExitInGame(Ref_CmdResult code) {
  ReleaseTeam();
  if (code != Ref_CmdResult::STAGE_MIN_PLAY_TIME && code != Ref_CmdResult::STAGE_MAX_PLAY_TIME)
    return OfferExit();
  ingamemanager->StartRoutine(FailExit());
}

Routine InGameAdventure::FailExit() {
  ingamemanager->StopFighting();
  if (const auto team = CharacterManager::instance) team->StopAI(team->GetSwapCharacter());
  co_await Seconds(secondsToForcedExit);
  Exit();
}

void InGameAdventure::EventPlayerDie(EventParam& event) {
  const auto unit = ValueIn<Ref<UnitData>>(event);
  const auto hero = unit ? unit->Object().Get<PlayerUnitController2>() : nullptr;
  if (!hero || hero->isAutoChar) return;
  if (unit->unitName().find(UserInfo::instance().Account().NickName) == std::string::npos) return;
  ShowHud(false);
  ingamemanager->Revival();
  CharacterManager::instance->StopAI(CharacterManager::instance->GetSwapCharacter());
}

void InGameAdventure::EventClickedButtonRevival(EventParam&) {
  Ask<Receive_Dungeon_Resurrection>(Request_Dungeon_Resurrection(CM_DUNGEON_RESURRECTION),
                                    "SM_DUNGEON_RESURRECTION",
                                    std::bind_front(&InGameAdventure::PacketResultRevival, this),
                                    [this](Ref_CmdResult) { ingamemanager->Revival(); });
}

void InGameAdventure::PacketResultRevival(const Receive_Dungeon_Resurrection& reply) {
  UserInfo::instance().SetGoods(WealthType::Crystal,
                                static_cast<std::int64_t>(reply.sInfo.nFinalCrystalGreen));
  ++ingamemanager->revival_count;
  if (ingamemanager->Is(InGameManager::InGameStatus::Finish)) return;
  CommonMethod::CreateEventClosePopupTwoButtonCost(); // a late answer finds the offer open again
  ReviveHeroes();
}

void InGameAdventure::WithProgress(std::function<void()> goOn) {
  Ask<Receive_Basic_Info_Grow>(
      Request_Basic_Info_Grow(CM_BASIC_INFO_GROW), "SM_BASIC_INFO_GROW", [goOn](const auto&) { goOn(); },
      [](Ref_CmdResult) { CommonMethod::GotoLobby(); });
}

void InGameAdventure::Exit() {
  WithProgress([] { CommonMethod::LoadLevel("StageSelectTemp4", false); });
}

void InGameAdventure::EventClickedButtonRepeat(EventParam&) {
  if (!IsRestarting()) Restart(Main::stageId);
}

void InGameAdventure::EventClickedButtonNext(EventParam&) {
  if (IsRestarting()) return;
  const auto* grades = GradesOf(Main::stageId);
  if (grades && grades->next_stage != 0) return Restart(grades->next_stage);
  CommonMethod::CreateEventOpenTooltip(CommonMethod::GetLocalText("IDS_System_NextFail"));
}

bool InGameAdventure::IsRestarting() const {
  if (isSendPacket_StageRestart) LogMgr::LogWarning(LogEnum::Default, "이미 시작한다고 패킷 보냄.");
  return isSendPacket_StageRestart;
}

void InGameAdventure::Restart(std::int32_t stageId) {
  WithProgress([this, stageId] {
    ReStartGame(TableManager::instance->stageEventBaseData.GetStageEventData(stageId), stageId);
  });
}

void InGameAdventure::ReStartGame(const StageEventInfo& stage, std::int32_t stageId) {
  isSendPacket_StageRestart = UI_StageReady::GameStart(UI_StageReady::table_data, stage, stageId);
}
