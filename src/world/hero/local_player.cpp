#include "core/common_method.h"
#include "core/effects/effect_type.h"
#include "engine/scene/object.h"
#include "features/hero/level_unlocks.h"
#include "features/quest/quest_guide_manager.h"
#include "hud/ui_button_icons.h"
#include "hud/ui_buttons.h"
#include "hud/ui_user_info_mmo.h"
#include "player/account/user_info.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/hub/notice_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/common_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/vehicle_manager.h"

namespace {

void ShowActionButtons(std::int32_t heroId, const std::array<std::int32_t, 5>& skills) {
  if (UI_ButtonIcons::instance) UI_ButtonIcons::instance->SetButtonIcon(heroId, skills);
}

} // namespace

Vec3 CommonMethod::GetLocalPlayerPosition() {
  const auto* hero = WorldHero();
  return hero ? hero->Figure().Position() : Vec3(0);
}

bool CommonMethod::GetLocalPlayerBattleState() {
  const auto hero = FieldHero();
  return hero && hero->IsBattleState;
}

void CommonMethod::UpdatePlayersWing() {
  if (const auto field = WorldMap_FieldManager::instance) {
    if (const auto players = field->GetPlayerManager()) players->UpdatePlayersWing();
  } else if (WorldMapLobby::instance) {
    WorldMapLobby::instance->UpdatePlayersWing();
  }
}

VehicleInfo CommonMethod::GetVehicleInfo(std::int32_t id) {
  const auto vehicles = VehicleManager::OfScene();
  return vehicles ? vehicles->GetVehicleInfo(id) : VehicleInfo();
}

void CommonMethod::UpdateActionButtons(std::int32_t heroId) {
  const CharacterStatus& hero = UserInfo::instance().GetCurrentCharacterStatus();
  std::array<std::int32_t, skillSlots> skills{};
  for (int slot = 0; slot < skillSlots; ++slot) skills[slot] = UserInfo::GetSkill(&hero, slot);
  ShowActionButtons(heroId, skills);
  if (UI_Buttons::instance) UI_Buttons::instance->SetVehicleLock();
}

void CommonMethod::UpdateActionButtons(const std::array<std::uint32_t, 5>& skillIds) {
  std::array<std::int32_t, 5> skills{};
  std::ranges::copy(skillIds, skills.begin());
  ShowActionButtons(UserInfo::instance().Account().LeaderCharater, skills);
}

void CommonMethod::LocalPlayer_LevelUp(int nextLevel, std::int32_t completedQuestId) {
  const auto guide = QuestGuideManager::instance;
  if (!guide) return;
  const auto frame = UI_UserInfo_mmo::instance;
  if (frame) frame->SetLevel(nextLevel);
  AlarmMessageManager::instance().Start_Alarm(eAlarmGroup::CENTER_LEVELUP, eDialogType::ONLY_TIME);
  guide->GuestPalyer_LevelUP(nextLevel);
  if (completedQuestId > 0) guide->Call_Display_Episode(completedQuestId);
  guide->LevelUP_FX(nextLevel);
  if (completedQuestId != 0) guide->Call_UnlockMessage(completedQuestId, nextLevel);
  // And what the levels themselves bring: a quest may raise him by several.
  TellUnlocks(frame ? frame->GetLevel_Old() : nextLevel - 1, nextLevel);
  guide->Refresh_LocalPlayerLevel(nextLevel);
  if (NoticeManager::instance) NoticeManager::instance->UpdateNewNotice(NoticeType::NONE); // more is open now
}
