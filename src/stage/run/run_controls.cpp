/*
 * Handles what the player decides during a run: pausing, continuing, leaving and reviving the
 * hero. RegisterEvents sends some events straight to the mode and others through this class first,
 * which adjusts flags, time and back key before it passes them on. Time has two reasons to stand
 * still, the pause and an awaited revival, and SetTimeFlow combines them. Revival holds the fight
 * and asks the question; the answer comes back as a posted event that the mode handles.
 */
#include "combat/fight_director.h"
#include "combat/team/character_manager.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "engine/scene/scene.h"
#include "hud/in_game_events.h"
#include "hud/stage/ui_in_game.h"
#include "player/account/user_info.h"
#include "stage/modes/in_game_base.h"
#include "stage/run/in_game_manager.h"
#include "tables/local_text.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/questions.h"

namespace {

// Row of the revival table that is used for the tenth revival and all later ones.
constexpr std::int32_t dearestRevival = 10;

// Revival checks this before it asks, and OnClickResurrectionOK again, because the stage can end
// while the question is open.
bool TooLateToRevive() {
  const bool ended = CharacterManager::instance && CharacterManager::instance->GetEndStage();
  if (ended) LogMgr::LogWarning(LogEnum::Default, "Already End Stage, Not Revival");
  return ended;
}

// Returns true if the HUD is hidden. The question whether to continue would then be invisible, while the game
// is paused.
bool HudIsAway() {
  // A scene without this HUD counts as not hidden, so it doesn't block the pause.
  const auto hud = FindInScene<UI_InGame>();
  return hud && hud->isAway;
}

} // namespace

void InGameManager::RegisterEvents() {
  using enum InGameEvent;
  // These events need nothing from the manager, so they are bound directly to the mode object. The
  // binding holds a raw pointer, which is why OnCreate creates the mode first.
  constexpr std::pair<InGameEvent, void (InGameBase::*)(EventParam&)> ofMode[] = {
      {StageFinish, &InGameBase::EventStageFinish},
      {PlayerKiller, &InGameBase::EventPlayerKiller},
      {PlayerBeHit, &InGameBase::EventPlayerBeHit},
      {MonsterDie, &InGameBase::EventMonsterDie},
      {RegisterSpawnInfo, &InGameBase::EventRegisterSpawnInfo},
      {RegisterSpawnInfoFinish, &InGameBase::EventRegisterSpawnInfoFinish},
      {ClickedButtonRevival, &InGameBase::EventClickedButtonRevival},
      {ClickedButtonRevivalGiveUp, &InGameBase::EventClickedButtonRevivalGiveUp},
      {ClickedButtonRepeat, &InGameBase::EventClickedButtonRepeat},
      {ClickedButtonNext, &InGameBase::EventClickedButtonNext},
      {SealStoneDestroy, &InGameBase::EventSealStoneDestroy}};
  for (const auto& [event, handler] : ofMode)
    OnInGameEvent(*this, event, std::bind_front(handler, inGame.get()));

  OnInGameEvent(*this, PlayerDie, &InGameManager::EventPlayerDie);
  OnInGameEvent(*this, ClickedButtonGiveUp, &InGameManager::EventClickedButtonGiveUp);
  OnInGameEvent(*this, ClickedButtonExit, &InGameManager::EventClickedButtonExit);
  OnInGameEvent(*this, ClickedButtonLobby, &InGameManager::EventClickedButtonLobby);
  OnInGameEvent(*this, ClickedButtonPause, &InGameManager::EventClickedButtonPause);
  OnInGameEvent(*this, ClickedButtonContinue, &InGameManager::EventClickedButtonContinue);
}

void InGameManager::EventPlayerDie(EventParam& event) {
  LogMgr::Log(LogEnum::Default, "InGameManager EventPlayerDie");
  inGame->EventPlayerDie(event);
}

void InGameManager::EventClickedButtonPause(EventParam& event) {
  const auto team = CharacterManager::instance;
  // A second pause is ignored while the first one lasts, so the back entry isn't opened twice.
  if (!team || team->GetEndStage() || Is(InGameStatus::Pause) || HudIsAway()) return;
  // The flag has to be set before SetTimeFlow, which derives the time scale from it.
  Set(InGameStatus::Pause, true);
  CreateEventRefresh();
  SetTimeFlow();
  inGame->EventClickedButtonPause(event);
  pauseEntry.Open(UI_POPUP_STATE::ADEVENTURE_PAUSE, {this, &InGameManager::PauseBack});
}

void InGameManager::PauseBack() {
  // Takes the same way as the continue button, so the back key also clears the flag, restores time
  // and informs the mode.
  PostInGameEvent(InGameEvent::ClickedButtonContinue);
}

void InGameManager::EventClickedButtonContinue(EventParam& event) {
  Set(InGameStatus::Pause, false);
  CreateEventRefresh();
  // Time stays at 0 here if a revival is still awaited.
  SetTimeFlow();
  inGame->EventClickedButtonContinue(event);
  ResetJoystick();
  pauseEntry.Remove();
}

void InGameManager::EventClickedButtonGiveUp(EventParam& event) {
  // Sets the scale directly, because the Pause flag may still be set and SetTimeFlow would then
  // keep time stopped.
  Time().scale = 1;
  ResetJoystick();
  pauseEntry.Remove();
  inGame->EventClickedButtonGiveUp(event);
}

void InGameManager::EventClickedButtonExit(EventParam& event) {
  inGame->EventClickedButtonExit(event);
}

void InGameManager::EventClickedButtonLobby(EventParam& event) {
  inGame->EventClickedButtonLobby(event);
}

void InGameManager::SetTimeFlow() {
  // Either reason is enough to stop time. If the player pauses while a revival is awaited, ending
  // just one of the two leaves the scale at 0; only after both have ended does it return to 1.
  Time().scale = Is(InGameStatus::Pause) || awaitsRevival ? 0 : 1;
}

// Stops time, too: everything that has begun continues after the revival, such as a boss's entrance, a
// catapult, poison and cool-times. The player may pause the game and continue while the server hasn't
// answered.
void InGameManager::HoldForRevival(bool held) {
  awaitsRevival = held;
  CommonMethod::MonsterPause(held);
  SetTimeFlow();
}

void InGameManager::Revival() {
  if (TooLateToRevive()) return;
  // Rows are counted from 1: with no revivals so far the price comes from row 1, after 3 from row
  // 4, and after 12 still from row 10.
  const auto* price =
      TableManager::instance->tableDataRevival.GetData(std::min(revival_count + 1, dearestRevival));
  // Leaves before the fight is held, since without a price no question would open that could
  // release it.
  if (!price) return;

  HoldForRevival(true);
  const std::string title = Text("IDS_System_Msg_ChaDeath");
  const auto accept =
      std::bind_front(&EventDelegate::Execute, EventDelegate(this, &InGameManager::OnClickResurrectionOK));
  const auto refuse = std::bind_front(&EventDelegate::Execute,
                                      EventDelegate(this, &InGameManager::OnClickResurrectionCancel));
  // A player who can't pay gets a single button, and it leads to the same handler as refusing.
  // Having exactly the price is enough to be offered the revival.
  if (UserInfo::instance().GetGoods(WealthType{price->wealthID}) < price->value) {
    return CommonMethod::CreateEventOpenTitlePopup_OneBtn({.title = title,
                                                           .text = Text("IDS_System_Revival_shortage"),
                                                           .yes = Text("IDS_System_Button_Accept"),
                                                           .outcome = refuse,
                                                           .hasCloseButton = false,
                                                           .backKey = BackKey::AsksForTap});
  }
  const bool inDungeon = GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::DUNGEON;
  CommonMethod::CreateEventOpenPopupTwoButtonCost(
      {.title = title,
       .text = Text(inDungeon ? "IDS_System_Msg_ChaDeathNoticeIndun" : "IDS_System_Msg_ChaDeathNotice"),
       .yes = Text("IDS_System_Msg_Revival"),
       .onYes = accept,
       .onNo = refuse,
       .cost = price->value,
       .costId = price->wealthID,
       .showsOwn = true,
       .backKey = BackKey::AsksForTap,
       .name = std::string(revivalQuestion)});
}

void InGameManager::OnClickResurrectionOK() {
  // Paying for a revival makes no sense once the stage has ended, so the answer is dropped here.
  // Refusing needs no such check.
  if (TooLateToRevive()) return;
  PostInGameEvent(InGameEvent::ClickedButtonRevival);
}

void InGameManager::OnClickResurrectionCancel() {
  PostInGameEvent(InGameEvent::ClickedButtonRevivalGiveUp);
}
