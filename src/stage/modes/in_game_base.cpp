/*
 * Picks the mode for a type of stage and gives the modes their shared tools for requests, HUD
 * events, the opening banner and revival. WaitFor keeps a timer and a send function for each
 * protocol in `waits`. An answer or a refusal stops the timer; if it runs out first, the failure
 * handler is called. SendAgain reuses the stored functions, and `exitOffered` lets a late answer
 * close the exit banner.
 */
#include "stage/modes/in_game_base.h"

#include "combat/fight_director.h"
#include "combat/team/character_manager.h"
#include "hud/in_game_events.h"
#include "hud/stage/ui_in_game.h"
#include "stage/guild_war/in_game_guild_war.h"
#include "stage/modes/in_game_adventure.h"
#include "stage/modes/in_game_pve.h"
#include "stage/modes/in_game_trials.h"
#include "stage/modes/in_game_tutorial.h"
#include "tables/rows/stage_tables.h"
#include "tables/stage_event_type.h"
#include "ui/hub/scene_change.h"
#include "ui/popups/stage_popups.h"

namespace {

constexpr double secondsForAnswer = 10;

// Takes the handler by value, because the routine outlives the call that starts it. If StopWaiting
// stops it during the wait, the handler isn't called.
Routine LosePatience(std::function<void(AskFailure)> onFailure) {
  co_await RealSeconds(secondsForAnswer);
  onFailure({.isLost = true});
}

Routine EnterAndStart(Ref<InGameManager> runner) {
  while (!CharacterManager::instance) co_await NextFrame();
  CharacterManager::instance->ActiveCharacter();
  runner->GameStart();
}

} // namespace

// The runner's stage_type must be set before this call, as the choice rests on it alone.
std::unique_ptr<InGameBase> InGameBase::Create(InGameManager& runner) {
  switch (runner.stage_type) {
    case E_StageEventType::STORY:
    case E_StageEventType::BONUS:
      return std::make_unique<InGameAdventure>(runner);
    case E_StageEventType::GUILD:
      return std::make_unique<InGameGuildWar>(runner);
    case E_StageEventType::PVE:
      return std::make_unique<InGamePVE>(runner);
    case E_StageEventType::ORDEAL:
      return std::make_unique<InGameOrdeal>(runner);
    case E_StageEventType::WARRIOR:
    case E_StageEventType::MACHO:
    case E_StageEventType::ARCHER:
    case E_StageEventType::SORCERER:
      return std::make_unique<InGameSealedMemory>(runner);
    case E_StageEventType::WAYOFASCETICISM:
      return std::make_unique<InGameWayOfAsceticism>(runner);
    case E_StageEventType::TUTORIAL:
      return std::make_unique<InGameTutorial>(runner);
    default:
      return std::make_unique<InGameBase>(runner);
  }
}

void InGameBase::EventClickedButtonLobby(EventParam&) {
  CommonMethod::GotoLobby();
}

void InGameBase::WaitFor(WorldMap_CM_Protocol request, const std::function<void()>& send,
                         const OnFailure& onFailure) {
  if (waits[request].patience.Running()) return; // the player has tapped twice
  GiveUpAsking(request); // the last attempt got no answer
  // The entry must go before the handler runs: AskForResult asks again from inside the handler,
  // and erasing afterwards would remove the entry of that new attempt.
  const auto lose = [this, request, onFailure](AskFailure failure) {
    waits.erase(request); // allows the next attempt
    onFailure(failure);
  };
  // Store the entry before sending. A refusal is reported only if its timer is running, so one
  // that came during send() would otherwise be dropped.
  waits[request] = {ingamemanager->StartRoutine(LosePatience(lose)), send};
  send();
}

void InGameBase::SendAgain() const {
  for (const auto& [request, wait] : waits) {
    // Answered requests keep their entry with a stopped timer, so this test leaves them out.
    if (wait.patience.Running()) wait.send();
  }
}

void InGameBase::OfferExit(AskFailure failure) {
  EndHud();
  exitOffered = true;
  PostInGameEvent(InGameEvent::OpenStageFailUI).param =
      std::string(failure.isLost ? "IDS_Result_NoAnswer" : "IDS_Result_NotCounted");
}

void InGameBase::WithdrawExit() {
  // Closes the banner only if OfferExit has opened it, and only once, since each answer to Ask
  // comes through here.
  if (std::exchange(exitOffered, false)) InGameManager::CreateEventCloseStageFailUI();
}

void InGameBase::ShowHud(bool shown) {
  PostInGameEvent(InGameEvent::SetEnableUI).param = shown;
}

void InGameBase::FadeHud(bool away, float seconds) {
  PostInGameEvent<EventParamUIIngamePlayAlpha>(InGameEvent::SetUIAlpha).SetInfo(away, seconds);
}

void InGameBase::EndHud() {
  if (UI_InGame::instance) UI_InGame::instance->FadeForResult();
}

InGameManager::UIComponent InGameBase::TargetFrame() const {
  using enum InGameManager::UIComponent;
  return ingamemanager->mode_type == eStageModeType::SealStone ? SealStoneInfo : SwitchMonsterInfo;
}

void InGameBase::StartAfterBanner(std::string_view top, std::string_view bottom) {
  // Captures the runner's reference instead of `this`, and tests it, because the runner may be
  // gone when the banner ends.
  CommonMethod::CreateEventOpenPopupStageStart(top, bottom, [runner = ingamemanager] {
    if (runner) runner->StartRoutine(EnterAndStart(runner));
  });
}

void InGameBase::ReviveHeroes() {
  InGameManager::instance->HoldForRevival(false);
  CharacterManager::instance->Revival();
  ShowHud(true);
  InGameManager::CreateEventCloseDecisionRevival();
}
