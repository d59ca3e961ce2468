/*
 * Gives each kind of result its buttons and its way of opening, on top of ResultWindow. SetUp
 * binds buttons to the events that they raise, and the EventActivate overrides choose what
 * surrounds the playing of the result: panels that slide in, a crash effect, the back key, a delay
 * or a conversion from the web format.
 */
#include "stage/results/result_windows.h"

#include "stage/results/ui_sequence_manager.h"
#include "stage/run/in_game_manager.h"
#include "stage/run/stage_result_info.h"
#include "stage/run/web_stage_results.h"
#include "stage/trials/ui_tower_of_ordeal_data.h"
#include "tables/rows/result_tables.h"
#include "tables/stage_event_type.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_InGameResultTypeA);
COMPONENT(UI_InGameResultTypeB);
COMPONENT(UI_InGameResultPVE);
COMPONENT(UI_InGameResultGuildWar);
COMPONENT(UI_InGameResultAdventure);
COMPONENT(UI_InGameResultSealedMemory);
COMPONENT(UI_InGameResultOrdeal);
COMPONENT(UI_InGameResultWayOfAsceticism);
COMPONENT(UI_InGameResultInfo);

using CommonClass::StageResultInfo;
using enum InGameEvent;

void ReplayResultWindow::SetUp() {
  BindButton(BT_EXIT, ClickedButtonExit);
  BindButton(BT_LOBBY, ClickedButtonLobby);
  BindButton(BT_REPEAT, ClickedButtonRepeat);
  BindButton(BT_NEXT, ClickedButtonNext);
  Listen(SetResultUIStageName, [this](EventParam& event) { EventSetStageName(event); });
}

void ReplayResultWindow::EventInActivate() {
  // Gives the key back before the window hides, so that GoBack opens the pause again instead of
  // leaving the stage.
  ReleaseBackKey();
  Hide();
}

void ReplayResultWindow::EventSetStageName(const EventParam& event) const {
  const std::string name = ValueIn<std::string>(event);
  SetLabel(LB_STAGE_NAME, name);
  SetShown(Object().Find(LB_STAGE_NAME), !name.empty());
}

void UI_InGameResultTypeA::EventActivate(const EventParam& event) {
  Show();
  SlidePanelsIn();
  TakeBackKey();
  if (!sequenceManager) return;
  // A wrong payload is only logged. ResultOf then returns an empty result, and the sequence plays
  // with that.
  if (!PayloadOf<StageResultInfo>(event))
    LogMgr::LogWarning(LogEnum::Default, "Change Fail. CommonClass.StageResultInfo");
  Crash();
  Play(ResultOf(event));
}

void UI_InGameResultTypeB::SetUp() {
  // This override replaces the inherited one, so it has to call it, or the four buttons and the
  // stage name would stay unbound.
  ReplayResultWindow::SetUp();
  Listen(SetResultUI, [this](EventParam& event) { EventSetResultUI(event); });
}

void UI_InGameResultTypeB::EventActivate(const EventParam& event) {
  ResultWindow::EventActivate(event);
  TakeBackKey();
  const Ref<InGameManager> runner = InGameManager::instance;
  // Other modes keep the buttons as they are. Only the tower decides here which of them to show.
  if (!runner || runner->GetSingleStageType() != E_StageEventType::ORDEAL) return;
  const auto floor = UI_TowerOfOrdealData::GetStartingFloorInfo();
  // A NextStage of 0 hides the button that leads on. Without floor data, this button and the one
  // for repeating are both hidden.
  SetShown(Object().Find(BT_NEXT), floor && floor->table_data->NextStage != 0);
  SetShown(Object().Find(BT_REPEAT), floor && floor->IsRepeat());
}

void UI_InGameResultTypeB::EventSetResultUI(const EventParam& event) const {
  // An event of another type leaves the texts unchanged.
  const auto* texts = dynamic_cast<const EventParamInGameResult*>(&event);
  if (!texts) return;
  SetLabel(LB_TITLE, texts->title);
  SetLabel(LB_REPEAT, texts->repeat);
  SetLabel(LB_NEXT, texts->next);
}

void DuelResultWindow::EventActivate(const EventParam& event) {
  ResultWindow::EventActivate(event);
  TakeBackKey();
}

void LeavingResultWindow::BindWaysOut(std::string_view exitButton) {
  BindButton(exitButton, ClickedButtonExit);
  BindButton("btn_Exit_lobby", ClickedButtonLobby);
}

void UI_InGameResultAdventure::EventActivate(const EventParam& event) {
  Show();
  SlidePanelsIn();
  StartRoutine(PlayOnceSlidIn(event));
}

// Takes the event by value, because the routine goes on after EventActivate has returned. A
// reference could be dangling when ResultOf reads it after the wait.
Routine UI_InGameResultAdventure::PlayOnceSlidIn(EventParam event) {
  // Stop the sequence until it has its data.
  if (sequenceManager) sequenceManager->SetEnabled(false);
  co_await Seconds(0.4);
  if (sequenceManager) sequenceManager->SetEnabled(true);
  Crash();
  Play(ResultOf(event));
}

void UI_InGameResultInfo::EventActivate(const EventParam& event) {
  Show();
  StageResultInfo result;
  // Without an attack result in the event, the result keeps its defaults and is still played.
  if (const auto attack = PayloadOf<RES_GUILDWAR_ENEMY_ATTACK_RESULT>(event)) result.SetData(*attack);
  Play(result);
}

void UI_InGameResultInfo::OnFrame() {
  ResultWindow::OnFrame();
  if (sequenceManager) sequenceManager->OnFrame();
}
