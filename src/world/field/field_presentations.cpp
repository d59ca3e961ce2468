// Shows the entrance of a dungeon's boss, and level-ups.
#include "combat/cutscenes/cut_scene_manager.h"
#include "core/effects/effect_manager.h"
#include "core/events/notices.h"
#include "engine/base/text_parts.h"
#include "player/account/user_info.h"
#include "protocol/field/field_dungeons.h"
#include "protocol/items/inventory.h"
#include "tables/local_text.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/raid_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/alarm_message_manager.h"
#include "world/dungeon/ui_dungeon_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_nick_name_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/world_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/monsters/world_map_monster_manager.h"
#include "world/windows/ui_monster_info_mmo.h"

namespace {

// The caller must pass a boss whose unitData is set, because it is read without a test.
void ShowBossFrame(const WorldMap_FieldManager& field, const WorldMap_Monster_Controller& boss) {
  const auto frame = UI_MonsterInfo_MMO::instance;
  if (!frame) return;
  // The frame takes the boss's name from his name plate. Without a plate Activate is skipped, but
  // the hp below is still set.
  if (const auto plate = field.nickNameMgr ? field.nickNameMgr->GetNickInfo(boss.objectID) : nullptr)
    frame->Activate(boss.monsterClass, plate->nickName, 0, boss.objectID, 0);
  const UnitData& data = *boss.unitData;
  frame->SetHp(data.hp, data.hp, data.maxHp, boss.monsterClass, boss.objectID, true, false);
}

// Chooses what the dungeon windows show by the shield's hp: above 0 the shield gauge, otherwise
// the additional mission. The effect on the boss doesn't depend on the windows, so it comes before
// the test for them.
void ShowShield(WorldMap_Monster_Controller& boss) {
  const UnitData& data = *boss.unitData;
  if (data.rechargeShieldHp > 0) boss.SetBuffEffect(EffectType::RAID_BOSS_SHIELD);
  const auto windows = UI_DungeonManager::instance;
  if (!windows) return;
  if (data.rechargeShieldHp <= 0) return windows->SwitchAddMission();
  // Set before the switch, so that the gauge already has its numbers when it comes up.
  windows->SetUI_ShieldHp(data.rechargeShieldHp, data.rechargeShieldMaxHp);
  windows->SwitchShieldGauge();
}

// `effect` is the type or the name of an effect.
void ShowEffectAt(const Ref<SceneObject>& anchor, const auto& effect) {
  if (!anchor || !EffectManager::instance) return;
  // Only x and z come from the anchor; the height is fixed at 1. An anchor at (4, 7, 9) puts the
  // effect at (4, 1, 9).
  const Vec3 place = anchor->Position();
  EffectManager::instance->Fetch(effect, Vec3(place.x, 1, place.z), anchor->Rotation(), true);
}

} // namespace

// Stops the opening cutscene first, then shows the frame, the announcement and the shield. If the
// boss isn't found, the cutscene still stops and the announcement still appears.
void WorldMap_FieldManager::AppearBoss_UI(std::uint32_t bossId, int dungeonId) {
  const auto boss = GetMonsterController(bossId);
  if (CutSceneManager::instance)
    CutSceneManager::instance->StopCutScene(E_EVENT_CUT_SCENE_TYPE::RAID_OPENING);
  if (boss) ShowBossFrame(*this, *boss);
  if (const auto* texts = TableManager::instance->tableDataWorldRaidLocal.GetData(dungeonId))
    CommonMethod::CreateEventOpenTooltip_Hilight(Text(texts->boss_appear));
  if (boss) ShowShield(*boss);
}

// Marks the place, hides the boss, waits, then shows him with his own effect. The waits add up:
// appearTime passes first, and a cutscene that is still playing then delays him further.
Routine WorldMap_FieldManager::coAppearDungeonBoss(Ref<WorldMap_Monster_Controller> mon, int /*dungeonId*/,
                                                   float appearTime) {
  if (mon) {
    ShowEffectAt(mon->skillEffectParent, EffectType::RAID_PIG_APPEAR_POINT);
    // Tells the part after the waits that the entrance is still due. Clearing the flag in the
    // meantime cancels it.
    mon->awaitsEntrance = true;
    mon->Object().SetActive(false);
  }
  co_await Seconds(appearTime);
  // Wait for the cutscene that opens the dungeon, because it shows an entrance of its own.
  co_await Until([] { return !CutSceneManager::instance || !CutSceneManager::instance->IsPlaying(); });
  // Reads and clears the flag in one step, so a second routine for the same monster finds it false
  // and doesn't repeat the entrance.
  if (!mon || !std::exchange(mon->awaitsEntrance, false)) co_return;
  mon->Object().SetActive(true);
  const auto* row =
      TableManager::instance->tableDataWorldMonster.GetData(monsterMgr->GetMonsterID(mon->zenID));
  // The effect is optional: by now the boss is visible, with or without one.
  if (!row || row->fx_appear_path.empty()) co_return;
  ShowEffectAt(mon->skillEffectParent, LastName(row->fx_appear_path));
}

// Ignores the id and shows the effect on the local hero, whoever was named.
void WorldMap_FieldManager::ShowLevelUp(std::uint32_t /*objectID*/) {
  if (const auto hero = GetLocalPlayerController()) ShowLevelUpOn(hero->Object());
}

void WorldMap_FieldManager::ShowLevelUp_LocalCharacter() {
  if (GetLocalPlayerController()) StartRoutine(LocalPlayerLevelUp());
}

// Without a hero there is no wait and no effect, but the alarm still starts.
Routine WorldMap_FieldManager::LocalPlayerLevelUp() {
  const auto hero = GetLocalPlayerController();
  if (hero) co_await NextFrame();
  AlarmMessageManager::instance().Start_Alarm(eAlarmGroup::CENTER_LEVELUP, eDialogType::ONLY_TIME);
  // Read after the wait for the next frame, so it is the account's level at that moment that ends
  // up on the hero.
  const int level = UserInfo::instance().GetCurrentCharacterStatus().Level;
  if (!hero) co_return;
  ShowLevelUp(hero->objectID);
  hero->level = level;
}
