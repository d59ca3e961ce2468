/*
 * Connects the run with its interface. InstantiateUI copies the parts that a mode asks for from
 * templates into the HUD, and the CreateEvent functions tell the HUD what has happened by posting
 * events. Most of them are static and touch no state of the run; opening the result also sets a
 * status flag. Values travel in the event's `param`, whose type the receiver has to know.
 */
#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "hud/in_game_events.h"
#include "stage/run/in_game_manager.h"
#include "ui/popups/stage_popups.h"

namespace {

// Returns the template's name in Prefabs/InGameUIPart.
std::string_view TemplateOf(InGameManager::UIComponent part) {
  using enum InGameManager::UIComponent;
  // Built at the first call and kept. The names become part of the asset path, so irregular
  // spellings such as "UI_InGamelStageDraw" have to match the assets and can't be tidied up here
  // alone.
  static const std::map<InGameManager::UIComponent, std::string_view> templates{
      {Action, "UI_InGameAction"},
      {Count, "UI_InGameCount"},
      {DecisionExit, "UI_InGameDecisionExit"},
      {DecisionRevival, "UI_InGameDecisionRevival"},
      {StageDraw, "UI_InGamelStageDraw"},
      {StageFail, "UI_InGamelStageFail"},
      {StageSuccess, "UI_InGameStageSuccess"},
      {MonsterInfo, "UI_InGameMonsterInfo"},
      {SwitchMonsterInfo, "UI_InGameSwitchMonsterInfo"},
      {SealStoneInfo, "UI_InGameSealStoneInfo"},
      {MyTeamStatus, "UI_InGameMyTeamStatus"},
      {Pause, "UI_InGamePause"},
      {Score, "UI_InGameScore"},
      {StageInfo, "UI_InGameStageInfo"},
      {Timer, "UI_InGameTimer"},
      {UserInfo, "UI_InGameUserInfo"},
      {ResultGuildWar, "UI_InGameResultGuildWar"},
      {ResultOrdeal, "UI_InGameResultOrdeal"},
      {ResultWayOfAsceticism, "UI_InGameResultWayOfAsceticism"},
      {ResultAdventure, "UI_InGameResultAdventure"},
      {ResultSealedMemory, "UI_InGameResultSealedMemory"},
      {ResultPVE, "UI_InGameResultPVE"},
      {ResultTypeA, "UI_InGameResultTypeA"},
      {ResultTypeB, "UI_InGameResultTypeB"},
      {Shade, "UI_InGameShade"},
      {MonsterHP, "UI_InGameMonsterHP"},
      {Shinmu, "UI_InGameShinmu"},
      {CutScene, "UI_InGameCutScene"},
      {StageInfoTypeA, "UI_InGameStageInfoTypeA"},
      {StageInfoTypeB, "UI_InGameStageInfoTypeB"},
      {PVE, "UI_InGamePVE"},
      {PlayCount, "UI_InGamePlayCount"},
  };
  // `at` throws for a part without an entry, so a new UIComponent needs a line in the map as well.
  return templates.at(part);
}

} // namespace

void InGameManager::InstantiateUI(std::initializer_list<UIComponent> parts) {
  // Without the HUD or its "UI" child there is no place for the parts, and the call does nothing.
  const auto hud = FindObject("UI_InGame");
  const auto parent = hud ? hud->Find("UI") : nullptr;
  if (!parent) return;
  for (const UIComponent part : parts) {
    // A template that can't be loaded is skipped, and the remaining parts are still created.
    // Nothing looks for an existing copy, so a part that is requested twice appears twice. The
    // copy takes over the template's name, so it can be found by that name.
    if (const auto pattern = LoadTemplate(fmt::format("Prefabs/InGameUIPart/{}", TemplateOf(part))))
      pattern->CopyUnder(parent)->name = pattern->name;
  }
}

void InGameManager::CreateEventSetCount(std::int32_t n) {
  // Unlike its neighbours, the countdown goes through a popup and not through an InGameEvent.
  CommonMethod::CreateEventOpenPopupCount(n);
}

void InGameManager::CreateEventRefresh() {
  PostInGameEvent(InGameEvent::GameRefresh);
}

void InGameManager::CreateEventInitialize() {
  PostInGameEvent(InGameEvent::GameInitialize);
}

void InGameManager::CreateEventStart() {
  PostInGameEvent(InGameEvent::GameStart);
}

void InGameManager::CreateEventFinish() {
  PostInGameEvent(InGameEvent::GameFinish);
}

void InGameManager::CreateEventSetTimer(float seconds) {
  // The parameter can be filled in after posting, because the event is handled only in the next
  // frame.
  PostInGameEvent(InGameEvent::SetTimer).param = seconds;
}

void InGameManager::CreateEventOpenDecisionExit() {
  PostInGameEvent(InGameEvent::OpenDecisionExit);
}

void InGameManager::CreateEventCloseDecisionExit() {
  PostInGameEvent(InGameEvent::CloseDecisionExit);
}

void InGameManager::CreateEventCloseDecisionRevival() {
  PostInGameEvent(InGameEvent::CloseDecisionRevival);
}

void InGameManager::CreateEventOpenStageClearUI() {
  PostInGameEvent(InGameEvent::OpenStageClearUI);
}

void InGameManager::CreateEventCloseStageClearUI() {
  PostInGameEvent(InGameEvent::CloseStageClearUI);
}

void InGameManager::CreateEventOpenStageFailUI(bool exitButton) {
  PostInGameEvent(InGameEvent::OpenStageFailUI).param = exitButton;
}

void InGameManager::CreateEventCloseStageFailUI() {
  PostInGameEvent(InGameEvent::CloseStageFailUI);
}

void InGameManager::CreateEventOpenStageDrawUI(bool exitButton) {
  PostInGameEvent(InGameEvent::OpenStageDrawUI).param = exitButton;
}

void InGameManager::CreateEventCloseStageDrawUI() {
  PostInGameEvent(InGameEvent::CloseStageDrawUI);
}

void InGameManager::CreateEventDamageMultiflierChanaged(std::int32_t tableDataSystemClientCommandIndex) {
  // Carries the id of the command, such as 10, and not the factor itself.
  PostInGameEvent(InGameEvent::DamageMultiflierChanaged).param = tableDataSystemClientCommandIndex;
}

void InGameManager::CreateEventOpenStageResultUI(Value result) {
  // The flag holds from now on, while the event is handled a frame later, so the state can already
  // be true before the result is visible.
  Set(InGameStatus::OpendStageResultInfoUI, true);
  PostInGameEvent(InGameEvent::OpenStageResultUI).param = std::move(result);
}
