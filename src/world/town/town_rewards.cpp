// How a town shows level-ups, and what a box has held.
#include "core/common_method.h"
#include "features/gacha/unpacked_box.h"
#include "features/quest/quest_guide_manager.h"
#include "player/account/user_info.h"
#include "ui/hub/alarm_message_manager.h"
#include "world/hero/world_hero.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/windows/box_opening.h"

void WorldMapLobby::ShowLevelUp(std::uint32_t id) {
  const auto player = GetPlayerInfo(id);
  if (player && !player->localUser) ShowLevelUpOn(player->Object());
}

void WorldMapLobby::ShowLevelUp_LocalCharacter() {
  if (GetLocalPlayerController()) StartRoutine(LevelUp());
}

Routine WorldMapLobby::LevelUp() {
  co_await NextFrame();
  const auto hero = GetLocalPlayerController();
  if (!hero) co_return;
  hero->level = GetLocalCharacter_PreLevel();
  AlarmMessageManager::instance().Start_Alarm(eAlarmGroup::CENTER_LEVELUP, eDialogType::ONLY_TIME);
  if (QuestGuideManager::instance) QuestGuideManager::instance->GuestPalyer_LevelUP(hero->level);
  ShowLevelUpOn(hero->Object());
}

void WorldMapLobby::ShowOpenInvenBox(std::shared_ptr<RES_UNPACKAGE_GACHA> data) {
  StartRoutine(OpenBox(data, [this, data] { ShowGetItemList(data); }));
}

void WorldMapLobby::ShowGetItemList(const std::shared_ptr<RES_UNPACKAGE_GACHA>& data) {
  if (!data) return;
  const auto hero = GetLocalPlayerController();
  const int level = data->Characters ? data->Characters->Level : 0;
  const bool isLevelUp = hero && hero->level < level;
  if (data->Characters) UserInfo::instance().Character = data->Characters;
  const auto goOn = [town = Ref<WorldMapLobby>(*this), isLevelUp] {
    if (!town) return;
    town->CloseBlackCurtain();
    if (isLevelUp) town->ShowLevelUp_LocalCharacter();
  };
  ShowBoxItems(*data, isLevelUp ? level : 0, goOn);
}

void WorldMapLobby::CloseBlackCurtain() {
  CommonMethod::CreateEventControllInputLimitation(false, 0.1f);
}
