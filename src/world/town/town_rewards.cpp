// How a town shows level-ups, and what a box has held.
#include "core/common_method.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "features/quest/quest_guide_manager.h"
#include "features/shop/ui_world_map_inventory.h"
#include "features/shop/unpacked_box.h"
#include "hud/ui_panel_exp.h"
#include "hud/ui_user_info_mmo.h"
#include "player/account/user_info.h"
#include "ui/hub/alarm_message_manager.h"
#include "world/town/world_map_lobby.h"
#include "world/town/world_map_pc_lobby_controller.h"

namespace {

constexpr std::string_view levelUpEffect = "FX_CH_LevelUp";
constexpr double openingSeconds = 2;

} // namespace

void WorldMapLobby::ShowLevelUp(std::uint32_t id) {
  const auto player = GetPlayerInfo(id);
  if (player && !player->localUser) CommonMethod::AttachEffect(player->Object(), levelUpEffect);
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
  CommonMethod::AttachEffect(hero->Object(), levelUpEffect);
}

void WorldMapLobby::ShowOpenInvenBox(std::shared_ptr<RES_UNPACKAGE_GACHA> data) {
  StartRoutine(OpenInvenBox(std::move(data)));
}

Routine WorldMapLobby::OpenInvenBox(std::shared_ptr<RES_UNPACKAGE_GACHA> data) {
  const auto bag = UI_WorldMap_Inventory::instance;
  const Ref<SceneObject> effect = bag ? bag->GetClearEffect() : nullptr;
  if (effect) effect->SetActive(true);
  if (bag) SoundManager::Play(SoundDefine::FX::MMO_REWARD_BOX_OPEN);
  co_await Seconds(bag ? openingSeconds : 0);
  if (effect) effect->SetActive(false);
  ShowGetItemList(data);
  if (data && data->Characters && UI_PanelEXP::instance)
    UI_PanelEXP::instance->SetEXPGauge(data->Characters->Exp, data->Characters->ID, data->Characters->Level);
  if (bag) bag->ClearItemBoxInventory();
}

void WorldMapLobby::ShowGetItemList(const std::shared_ptr<RES_UNPACKAGE_GACHA>& data) {
  if (!data) return;
  const auto hero = GetLocalPlayerController();
  const int level = data->Characters ? data->Characters->Level : 0;
  const bool isLevelUp = hero && hero->level < level;
  if (data->Characters) UserInfo::instance().Character = data->Characters;
  if (isLevelUp && UI_UserInfo_mmo::instance) UI_UserInfo_mmo::instance->SetLevel(level);
  const auto goOn = [town = Ref<WorldMapLobby>(*this), isLevelUp] {
    if (!town) return;
    town->CloseBlackCurtain();
    if (isLevelUp) town->ShowLevelUp_LocalCharacter();
  };
  CommonMethod::CreateEventControllInputLimitation(true, 0.5f);
  CommonMethod::CreateEventOpenDirectGetItem(data->EquipItems, data->RewardItems, data->BookItems, goOn);
  if (!data->HasItems()) goOn();
  if (isLevelUp && QuestGuideManager::instance) QuestGuideManager::instance->Call_UnlockMessage(0, level);
}

void WorldMapLobby::CloseBlackCurtain() {
  CommonMethod::CreateEventControllInputLimitation(false, 0.1f);
}
