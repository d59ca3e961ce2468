// Relations between heroes, and how their name plates and target frames show them.
#include "player/social/guild_badge.h"
#include "player/social/guild_data.h"
#include "world/dungeon/ui_dungeon_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_network_controller.h"
#include "world/maps/ui_world_mini_map.h"
#include "world/windows/ui_monster_info_mmo.h"
#include "world/windows/ui_world_map_nick_name.h"

// The name plate isn't told directly: RefreshPKState may first replace the stored value, because a
// normal state turns into the hostile one if the hero's guild is hostile.
void AnyFieldHero::SetPKState(std::int32_t state) {
  pkState = state;
  RefreshPKState();
}

void AnyFieldHero::SetGuild(const GuildBadge& guild) {
  guildID = guild.id;
  guildName = guild.name;
  if (nickCom) nickCom->SetGuildInfo(guild.name, guild.mark);
  RefreshPKState(); // the guild may be hostile
  SetGroup(GroupOf(*this));
}

void AnyFieldHero::RefreshPKState() {
  // Only these two states are derived from the guild. An attacker or a murderer keeps that state
  // even if his guild is hostile, so the guild can change without hiding it.
  if (pkState == PKS_NORMAL || pkState == PKS_HOSTILE_GUILD)
    pkState = GuildData::IsHostileGuild(guildID) ? PKS_HOSTILE_GUILD : PKS_NORMAL;
  if (nickCom) nickCom->SetPKState(pkState);
}

Color AnyFieldHero::GetPKStateColor() const {
  if (pkState == PKS_ATTACKER) return CommonData::color_player_state_pvp;
  if (pkState == PKS_MURDERER) return CommonData::color_player_state_murderer;
  return pkState == PKS_HOSTILE_GUILD ? CommonData::color_player_state_hostile_guild
                                      : CommonData::color_player_state_normal;
}

void AnyFieldHero::SetPKMode(std::int32_t mode) {
  pkMode = mode;
  if (nickCom) nickCom->SetPKMode(mode);
}

// Points restart the shown time as well, whereas SetPKTime changes the time and leaves the points
// alone.
void AnyFieldHero::SetPkPoint(std::int32_t point) {
  pkPoint = pkTime = point;
  RefreshPKTime();
}

void AnyFieldHero::SetPKTime(std::int32_t time) {
  pkTime = time;
  RefreshPKTime();
}

void AnyFieldHero::RefreshPKTime() {
  if (nickCom) nickCom->SetPKTime(pkTime);
}

void AnyFieldHero::ShowPvpUserInfo(Ref<SceneObject> attacker, int damage, int damageType, int hp,
                                   const std::string& name) const {
  const auto frame = UI_MonsterInfo_MMO::instance;
  const auto own = attacker ? attacker->Get<WorldMap_PC_Controller>() : nullptr;
  // The target frame belongs to the local player, so only his own hits on other heroes may change
  // it.
  if (isLocalPlayer || !frame || !own || !own->isLocalPlayer) return;
  const std::uint32_t aimedAt = own->CurrentTargetID();
  // While the attacker aims at somebody else, a hit on this hero leaves the frame alone unless
  // CheckObjectID(0) holds.
  if (aimedAt != 0 && aimedAt != objectID && !frame->CheckObjectID(0)) return;

  if (ui_nickName) frame->ActivateUserInfo(name, GetPKStateColor(), aimedAt == 0 ? objectID : aimedAt);
  if (!HasFlag(damageType, HpType::SHIELD)) {
    // The first value is the HP before the hit: 50 damage that leaves 300 HP gives 350 and 300.
    // The sum has 64 bits, so large numbers can't overflow it.
    frame->SetHp(Convert<int>(std::int64_t{damage} + hp), hp, unitData->maxHp, 0, objectID, true, true);
  } else if (UI_DungeonManager::instance) {
    UI_DungeonManager::instance->SetUI_ShieldHp(unitData->rechargeShieldHp, unitData->rechargeShieldMaxHp);
  }
}
