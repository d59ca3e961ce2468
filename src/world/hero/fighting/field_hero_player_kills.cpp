// Fights between heroes: their relations, and places where nobody may fight.
#include "core/global_util.h"
#include "core/settings/game_option.h"
#include "core/settings/present_region.h"
#include "engine/drawing/text_layout.h"
#include "hud/ui_button_icons.h"
#include "player/social/guild_badge.h"
#include "player/social/guild_data.h"
#include "protocol/field/player_kills.h"
#include "tables/rows/field_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"
#include "world/dungeon/ui_dungeon_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_network_controller.h"
#include "world/hero/world_map_unit_detect_area.h"
#include "world/maps/ui_world_mini_map.h"
#include "world/panels/ui_user_info_mmo.h"
#include "world/windows/ui_monster_info_mmo.h"
#include "world/windows/ui_world_map_nick_name.h"

namespace {

constexpr double safeZoneInterval = 0.5; // seconds

bool IsPlayer(Ref<SceneObject> unit) {
  return WorldMap_FieldManager::instance->CheckPlayer(unit);
}

void ShowSafety(bool isSafe) {
  if (UI_WorldMiniMap::instance) UI_WorldMiniMap::instance->UpdateSafeZone(isSafe);
}

} // namespace

void WorldMap_PC_Controller::SetPKState(std::int32_t state) {
  pkState = state;
  RefreshPKState();
}

void WorldMap_PC_Controller::SetGuild(const GuildBadge& guild) {
  guildID = guild.id;
  guildName = guild.name;
  if (nickCom) nickCom->SetGuildInfo(guild.name, guild.mark);
  RefreshPKState(); // the guild may be hostile
  SetGroup(GroupOf(*this));
}

void WorldMap_PC_Controller::RefreshPKState() {
  if (pkState == PKS_NORMAL || pkState == PKS_HOSTILE_GUILD)
    pkState = GuildData::IsHostileGuild(guildID) ? PKS_HOSTILE_GUILD : PKS_NORMAL;
  if (nickCom) nickCom->SetPKState(pkState);
}

Color WorldMap_PC_Controller::GetPKStateColor() const {
  if (pkState == PKS_ATTACKER) return CommonData::color_player_state_pvp;
  if (pkState == PKS_MURDERER) return CommonData::color_player_state_murderer;
  return pkState == PKS_HOSTILE_GUILD ? CommonData::color_player_state_hostile_guild
                                      : CommonData::color_player_state_normal;
}

void WorldMap_PC_Controller::SetPKMode(std::int32_t mode) {
  pkMode = mode;
  if (nickCom) nickCom->SetPKMode(mode);
  UpdateWeaponArea();
  if (!isLocalPlayer) return;
  if (UI_UserInfo_mmo::instance) UI_UserInfo_mmo::instance->ReceivePKModeChange(mode);
  UI_ButtonIcons::SetPKModeIcon(mode);
  SetPlayerKillModeEnable(GameOption::instance && GameOption::instance->isPKTargetMode);
}

void WorldMap_PC_Controller::UpdateWeaponArea() {
  for (const auto& area : Object().GetAllBelow<WorldMap_UnitweaponArea>()) area->SetAttackMode(pkMode);
  SparePicked();
}

void WorldMap_PC_Controller::SparePicked() {
  const auto isSpared = [this](Ref<SceneObject> unit) {
    const auto player = unit ? unit->Get<WorldMap_PC_Controller>() : nullptr;
    return player && Spares(*player);
  };
  if (isSpared(pickingTarget)) SetPickingTarget({});
  if (isSpared(target)) target = {};
}

void WorldMap_PC_Controller::SetPkPoint(std::int32_t point) {
  pkPoint = pkTime = point;
  RefreshPKTime();
}

void WorldMap_PC_Controller::RefreshPKTime() {
  if (nickCom) nickCom->SetPKTime(pkTime);
}

bool WorldMap_PC_Controller::SetRevengeTarget(Ref<SceneObject> attacker, std::int32_t playerKillMode) {
  return IsPlayer(attacker) && SetTarget(attacker, playerKillMode, true);
}

bool WorldMap_PC_Controller::SetTarget(Ref<SceneObject> attacker, std::int32_t playerKillMode, bool attack) {
  const bool isMonster =
      WorldMap_FieldManager::instance->CheckMonster(WorldMap_FieldManager::GetTargetObjectID(attacker));
  if (!isMonster && (playerKillMode == PKM_NORMAL || !IsPlayer(attacker))) return false;
  SetPickingTarget(attacker);
  if (attack) HuntPickingTarget();
  return true;
}

void WorldMap_PC_Controller::ShowPvpUserInfo(Ref<SceneObject> attacker, int damage, int damageType, int hp,
                                             const std::string& name) const {
  const auto frame = UI_MonsterInfo_MMO::instance;
  const auto own = attacker ? attacker->Get<WorldMap_PC_Controller>() : nullptr;
  if (isLocalPlayer || !frame || !own || !own->isLocalPlayer) return;
  const std::uint32_t aimedAt = own->CurrentTargetID();
  if (aimedAt != 0 && aimedAt != objectID && !frame->CheckObjectID(0)) return;

  if (ui_nickName) frame->ActivateUserInfo(name, GetPKStateColor(), aimedAt == 0 ? objectID : aimedAt);
  if (!HasFlag(damageType, HpType::SHIELD)) {
    frame->SetHp(Convert<int>(std::int64_t{damage} + hp), hp, unitData->maxHp, 0, objectID, true, true);
  } else if (UI_DungeonManager::instance) {
    UI_DungeonManager::instance->SetUI_ShieldHp(unitData->rechargeShieldHp, unitData->rechargeShieldMaxHp);
  }
}

Routine WorldMap_PC_Controller::UpdatePKZone() {
  auto zones = TableManager::instance->tableDataSafeZone.GetDatas();
  std::erase_if(zones, [region = PresentRegion()](auto zone) { return zone->regionCode != region; });
  const auto isSafeHere = [this, &zones] { return GlobalUtil::IsSafeZone(zones, Object().Position()); };
  bool isSafe = isSafeHere();
  for (ShowSafety(isSafe);;) {
    co_await Seconds(safeZoneInterval);
    if (isSafeHere() == isSafe) continue;
    ShowSafety(isSafe = !isSafe);
    // In the free battle, a hero who has fallen rises in the safe yard and has to go out again by himself.
    const bool isInYard =
        isSafe && GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) == E_FIELDSCENE_SUBTYPE::PVP;
    ShowTooltipText(isInYard ? "IDS_Auto_BeyondTheGate" : isSafe ? "IDS_Map_MsgSafe" : "IDS_Map_MsgPK");
  }
}
