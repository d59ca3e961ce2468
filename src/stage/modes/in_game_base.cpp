#include "stage/modes/in_game_base.h"

#include "combat/team/character_manager.h"
#include "core/common_method.h"
#include "hud/in_game_events.h"
#include "net/send_request.h"
#include "net/web/cmd_result.h"
#include "stage/events/stage_event_type.h"
#include "stage/guild_war/in_game_guild_war.h"
#include "stage/modes/in_game_adventure.h"
#include "stage/modes/in_game_pve.h"
#include "stage/modes/in_game_trials.h"
#include "stage/modes/in_game_tutorial.h"
#include "tables/rows/stage_tables.h"
#include "ui/hub/support_manager.h"

namespace {

constexpr double secondsForAnswer = 10;

Routine LosePatience(ExceptionFunction onFailure) {
  co_await RealSeconds(secondsForAnswer);
  onFailure(Ref_CmdResult::SERVER_TIMEOUT);
}

Routine EnterAndStart(Ref<InGameManager> runner) {
  while (!CharacterManager::instance) co_await NextFrame();
  CharacterManager::instance->ActiveCharacter();
  runner->GameStart();
}

} // namespace

std::unique_ptr<InGameBase> InGameBase::Create(InGameManager& runner) {
  switch (runner.stage_type) {
    case E_StageEventType::STORY:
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

void InGameBase::Ask(RequestPacket& request, std::string_view replyName, EventFunction onReply,
                     ExceptionFunction onFailure) {
  const std::string key(replyName);
  RoutineHandle& waiting = patience[key];
  if (waiting.Running()) return; // a second tap
  waiting = ingamemanager->StartRoutine(LosePatience([this, key, onFailure](Ref_CmdResult code) {
    patience.erase(key); // so that it can ask again
    onFailure(code);
  }));
  PacketProcessResult::RegisterCallBack(
      replyName, ingamemanager,
      [this, waiting, onReply](const std::shared_ptr<ReceivePacket>& reply) {
        waiting.Stop();
        WithdrawExit();
        onReply(reply);
      },
      [waiting, onFailure](Ref_CmdResult code) {
        waiting.Stop();
        onFailure(code);
      });
  SendRequest(request);
}

void InGameBase::OfferExit(Ref_CmdResult code) {
  ShowHud(false);
  exitOffered = true;
  PostInGameEvent(InGameEvent::OpenStageFailUI).param =
      std::string(IsLost(code) ? "IDS_Result_NoAnswer" : "IDS_Result_NotCounted");
}

bool InGameBase::IsLost(Ref_CmdResult code) {
  return code == Ref_CmdResult::SUCCESS || code == Ref_CmdResult::SERVER_TIMEOUT;
}

void InGameBase::WithdrawExit() {
  SupportManager& hub = *SupportManager::instance;
  if (!std::exchange(exitOffered, false) || !hub.GetSingleFailCheck()) return;
  hub.CloseUI(bySubCloseEvent);
  hub.SetSingleFailCheck(false);
  InGameManager::CreateEventCloseStageFailUI();
}

void InGameBase::ShowHud(bool shown) {
  PostInGameEvent(InGameEvent::SetEnableUI).param = shown;
}

void InGameBase::FadeHud(bool away, float seconds) {
  PostInGameEvent<EventParamUIIngamePlayAlpha>(InGameEvent::SetUIAlpha).SetInfo(away, seconds);
}

InGameManager::UIComponent InGameBase::TargetFrame() const {
  using enum InGameManager::UIComponent;
  return ingamemanager->mode_type == eStageModeType::SealStone ? SealStoneInfo : SwitchMonsterInfo;
}

void InGameBase::StartAfterBanner(std::string_view top, std::string_view bottom) {
  CommonMethod::CreateEventOpenPopupStageStart(top, bottom, [runner = ingamemanager] {
    if (runner) runner->StartRoutine(EnterAndStart(runner));
  });
}

void InGameBase::ReviveHeroes() {
  CharacterManager::instance->Revival();
  ShowHud(true);
  InGameManager::CreateEventCloseDecisionRevival();
}
