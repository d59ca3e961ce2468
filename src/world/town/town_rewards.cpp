// Shows level-ups in a town.
#include "player/account/user_info.h"
#include "ui/hub/alarm_message_manager.h"
#include "world/hero/world_hero.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"

void WorldMapLobby::ShowLevelUp(std::uint32_t id) {
  const auto player = GetPlayerInfo(id);
  // The player's own hero is left out, because ShowLevelUp_LocalCharacter handles him with an
  // alarm as well.
  if (player && !player->isLocalPlayer) ShowLevelUpOn(player->Object());
}

void WorldMapLobby::ShowLevelUp_LocalCharacter() {
  if (GetLocalPlayerController()) StartRoutine(LevelUp());
}

Routine WorldMapLobby::LevelUp() {
  co_await NextFrame();
  // Looked up again after the wait, since the hero may have been removed in that frame.
  const auto hero = GetLocalPlayerController();
  if (!hero) co_return;
  // Copies the account's level to the hero before the alarm starts.
  hero->level = GetLocalCharacter_PreLevel();
  AlarmMessageManager::instance().Start_Alarm(eAlarmGroup::CENTER_LEVELUP, eDialogType::ONLY_TIME);
  ShowLevelUpOn(hero->Object());
}
