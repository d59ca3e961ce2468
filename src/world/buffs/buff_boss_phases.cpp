// The phases of a raid boss: groggy, angry, and without a shield. Other units ignore them.
#include "core/effects/effect_manager.h"
#include "tables/rows/raid_tables.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/dungeon/raid_rules.h"
#include "world/dungeon/ui_dungeon_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/monsters/world_map_monster_state.h"

using Buffs = WorldMap_BuffState;
using RaidTexts = TableDataWorld_BossRaidLocalize;

namespace {

// Only GROGGY is told apart here. Another phase gets the angry effect, so callers must pass one of
// the two.
void ShowPhase(Buffs& buffs, StateAttribute phase, bool show) {
  if (phase == StateAttribute::GROGGY)
    return buffs.SetEffect(EffectType::RAID_PIG_GROGGY, "Groggy", "TopEffect", show, 1);
  buffs.SetEffect(EffectType::RAID_PIG_ANGRY, "Angry", "", show, 2);
}

void ShowBrokenShield(Buffs& buffs, bool crashed, bool ended) {
  buffs.SetEffect(EffectType::RAID_BOSS_SHIELD_CRASH, "Shield_Crash", "", crashed, 1);
  buffs.SetEffect(EffectType::RAID_BOSS_SHIELD_END, "Shield_End", "", ended, 1);
  // The idle shield is switched off whatever the flags are, both when the shield goes and when the
  // buff ends.
  buffs.SetEffect(EffectType::RAID_BOSS_SHIELD, "Shield_Idle", "", false, 1);
}

} // namespace

void Buffs::ApplyGroggy(const BuffInfo& info) {
  if (!IsBoss()) return;
  // The effect needs just the buffs, so it is shown even if there is no monster state to change.
  ShowPhase(*this, info.buffType, true);
  const auto boss = MonsterState();
  if (!boss) return;
  boss->ChangeState(E_MonsterState::GROGGY);
  SayInRaid(&RaidTexts::boss_grrogy);
}

void Buffs::ApplyAngry(const BuffInfo& info) {
  if (!IsBoss()) return;
  ShowPhase(*this, info.buffType, true);
  const auto boss = MonsterState();
  if (!boss) return;
  SayInRaid(&RaidTexts::boss_angry);
  boss->ChangeState(E_MonsterState::ANGRY);
}

void Buffs::ReleaseBossPhase(StateAttribute state) {
  if (!IsBoss()) return;
  ShowPhase(*this, state, false);
  // A boss that has died keeps its state. Without this test, a phase that ends after its death
  // would set it back to idle. The effect above is removed in either case.
  if (const auto boss = MonsterState(); boss && boss->curState != E_MonsterState::DIE)
    boss->ChangeState(E_MonsterState::IDLE);
}

// The buff's value says why the shield is gone: 0 if heroes broke it, 1 if it ended by itself.
void Buffs::ApplyShield(const BuffInfo& info) {
  if (!WorldMap_FieldManager::InDungeon() || !IsBoss()) return;
  SayInRaid(&RaidTexts::shield_disable_msg);
  // At most one of the two effects is shown, and a value other than 0 or 1 shows neither.
  ShowBrokenShield(*this, info.value == 0, info.value == 1);
  const auto hud = UI_DungeonManager::instance;
  // The text and effects don't depend on the dungeon's interface, so they are done before this
  // exit.
  if (!hud) return;
  hud->SwitchAddMission();
  // The timer runs for as long as the buff does, and ReleaseShield closes it.
  hud->OpenShieldTimer(info.durationTime);
}

void Buffs::ReleaseShield(StateAttribute) {
  if (!IsBoss()) return;
  // Both flags are false, so this hides whichever effect ApplyShield has shown.
  ShowBrokenShield(*this, false, false);
  if (UI_DungeonManager::instance) UI_DungeonManager::instance->CloseShieldTimer();
}
