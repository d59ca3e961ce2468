#include "core/global_util.h"
#include "hud/stage/ui_black_screen.h"
#include "player/account/user_info.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/fighting/hero_quick_slots.h"
#include "world/hero/fighting/revenge.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/panels/ui_user_info_mmo.h"
#include "world/windows/ui_world_die.h"
#include "world/world_hooks.h"

void WorldMap_PC_Controller::Die() {
  revenge->Withdraw();
  AnyFieldHero::Die();
}

void WorldMap_PC_Controller::PlayerRevival() {
  if (isLocalPlayer) SetIsWarp(true, warpWithoutRequest);
  AnyFieldHero::PlayerRevival();
  ClearPickingTarget();
  quickSlotUse->ReadSettings();
  ResetQuickSlotPacket();
  if (isLocalPlayer) ReviveOnHud();
}

// Updates the HUD after a revival. A paid revival is complete now; any other ends with the warp that follows.
void WorldMap_PC_Controller::ReviveOnHud() {
  UI_BlackScreen::SetEnabled(false);
  if (UI_WorldDie::instance) UI_WorldDie::instance->Deactivate();
  if (UI_UserInfo_mmo::instance) UI_UserInfo_mmo::instance->SetHp(unitData->hp, unitData->maxHp, true);
  SetAutoQuickSlot();
  if (immediatelyDeadGuide) {
    ShowDeadGuid();
    SetIsWarp(false, noWarp);
  } else if (GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) != E_FIELDSCENE_SUBTYPE::PVP) {
    UserInfo::instance().revival = true;
  }
}

void WorldMap_PC_Controller::ShowDeadGuid() {
  if (WorldMap_FieldManager::InDungeon()) {
    // The window would cover the fight, so it waits until the hero has left the dungeon.
    immediatelyDeadGuide = false;
    UserInfo::instance().revival = true;
    return;
  }
  if (ShowDeathGuide()) immediatelyDeadGuide = false;
}

void WorldMap_PC_Controller::AddCashRevivalCount(int count) {
  constexpr int mostCounted = 10;
  if (!isLocalPlayer) return;
  immediatelyDeadGuide = true;
  UserInfo::instance().revival = false;
  // A payment that is lost with the connection is taken back after the count has begun again.
  cashRevivalCount = std::clamp(cashRevivalCount + count, 0, mostCounted);
}
