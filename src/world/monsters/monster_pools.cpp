// Monsters are created in advance for a zone or a dungeon, and never destroyed.
#include "core/effects/effect_manager.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/queues.h"
#include "core/resources/resource_manager.h"
#include "engine/base/text_parts.h"
#include "engine/base/unicode.h"
#include "engine/drawing/visual.h"
#include "net/world_map_packet_manager.h"
#include "tables/rows/kinds/fight_rules.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/raid_tables.h"
#include "tables/table_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/monsters/world_map_monster_manager.h"
#include "world/travel/world_map_portal_manager.h"

namespace {

using Rows = std::vector<const TableDataWorldMonster*>;
using SpawnIds = const std::vector<std::int32_t>*; // null if the scene has no spawns

constexpr std::int32_t poolless = 2; // a `monsterType`; only dungeons have such monsters

// Looks up two tables, the spawn and then its monster, and returns null if either has no row.
const TableDataWorldMonster* MonsterOfSpawn(std::int32_t spawnID) {
  const auto* spawn = TableManager::instance->tableDataWorldMapRP.GetData(spawnID);
  return spawn ? TableManager::instance->tableDataWorldMonster.GetData(spawn->monsterID) : nullptr;
}

// Returns the monster's row for each wanted spawn, so a row may be repeated.
template <class Wanted>
Rows MonstersOf(SpawnIds spawnIds, const Wanted& isWanted) {
  Rows rows;
  if (!spawnIds) return rows;
  for (const std::int32_t id : *spawnIds) {
    const auto* row = MonsterOfSpawn(id);
    // The spawn can be dereferenced without a check, because `MonsterOfSpawn` gives a row only if
    // that spawn exists.
    if (row && isWanted(*TableManager::instance->tableDataWorldMapRP.GetData(id))) rows.push_back(row);
  }
  return rows;
}

// With a `mapID`, spawns are chosen by region and zone. With 0 the zone plays no part: the field
// of the session decides, and without a session all spawns are taken.
Rows MonstersOfMap(SpawnIds spawnIds, std::int32_t mapID, int zone) {
  if (zone == -1) zone = WorldMap_FieldManager::instance->currentActiveFieldArea;
  return MonstersOf(spawnIds, [&](const TableDataWorldMapRP& spawn) {
    // Zones count from 0 in the code and from 1 in the table, so zone 0 matches a
    // `worldMap_ZoneNumber` of 1.
    if (mapID != 0) return spawn.regionCode == mapID && spawn.worldMap_ZoneNumber == zone + 1;
    const auto session = WorldMap_PacketManager::instance;
    return !session || spawn.worldMap_FieldID == session->fieldMapID;
  });
}

SpawnIds SpawnsAtPortal(bool isDeparture) {
  return TableManager::instance->GetMonsterInScene(WorldMap_PortalManager::GetFieldSceneNumber(isDeparture));
}

Ref<SceneObject> TemplateOf(const TableDataWorldMonster& row) {
  return ResourceManager::instance().ResourceLoad(E_PoolType::TYPE_MONSTER, row.reference_id, row.prefabName);
}

// Changes the material of a monster. `path` is a template with a model that has the new material.
void ReplaceMaterial(const SceneObject& monster, const std::string& path) {
  // Both "0" and an empty text mean that the monster keeps the material of its template.
  if (path == "0" || path.empty()) return;
  const auto sample = ResourceManager::instance().LoadPrefabWithAssets(path);
  const auto from = sample ? sample->GetBelow<Model>(true) : nullptr;
  // Nothing changes unless the monster and the sample both have a model.
  if (const auto to = monster.GetBelow<Model>(true); to && from) to->material = from->material;
}

// Copies the fixed traits from the row to a new monster. `MakeInstance` calls this once, when the
// copy is made, so a monster reused from the pool keeps these values.
void Prepare(WorldMap_Monster_Controller& monster, const TableDataWorldMonster& row) {
  monster.SetMonterNormalAttack(row.normalattackid);
  for (const std::string& skill : {row.skillid1, row.skillid2, row.skillid3})
    monster.SetMonsterSkill(std::atoi(skill.c_str()));
  monster.grabDistance = row.grabDistance;
  // Any resistance other than 0 switches that knock off completely; there is no chance in between.
  // `KnockBack` doesn't move a monster without `m_KnockBackIs`.
  monster.m_KnockBackIs = row.resistRate_knockback == 0;
  monster.m_KnockOutIs = row.resistRate_knockout == 0;
  monster.m_KnockAirIs = row.resistRate_knockair == 0;
  // A value outside the enum leaves the type that the template has.
  if (row.exceptionType >= 0 && row.exceptionType <= static_cast<int>(e_MonsterType::BONGINSEOK))
    monster.monsterType = static_cast<e_MonsterType>(row.exceptionType);
  // Must come after the type from the row, because `isTrap` overrides it.
  if (monster.isTrap) monster.monsterType = e_MonsterType::TRAP;
  monster.noMove = row.movable == 1;
  // The speeds also drive the animations, so both are capped at MAX_ANIMRATE.
  monster.animSpeed_walk = std::min(row.movespeed, WorldMap_MonsterManager::MAX_ANIMRATE);
  monster.animSpeed_attack = std::min(row.attackspeed, WorldMap_MonsterManager::MAX_ANIMRATE);
}

} // namespace

// Prepares the pools of a field, for the zone that is active now. Neither argument is used.
void WorldMap_MonsterManager::Initialize(std::int32_t, int) {
  Object().name = "Monster_Pool";
  isDungeon = false;
  ResetZoneMonsters(WorldMap_FieldManager::instance->currentActiveFieldArea);
}

// May be called again for another zone: existing pools stay, and only monsters without one are
// added.
void WorldMap_MonsterManager::ResetZoneMonsters(int zoneIndex) {
  const auto spawnIds =
      TableManager::instance->GetMonsterInScene(GlobalUtil::GetApplicationLoaded_SceneIndex());
  const auto isInZone = [&](const TableDataWorldMapRP& spawn) {
    return spawn.worldMap_ZoneNumber == zoneIndex + 1;
  };
  // Keyed by prefab, so ten spawns of one monster make a single pool entry. If two rows share a
  // prefab, the later one replaces the earlier, whose monster is then made on demand by
  // `TakeFromPool`.
  OrderedMap<std::string, const TableDataWorldMonster*> monsterListInZone;
  for (const auto* row : MonstersOf(spawnIds, isInZone)) monsterListInZone[row->prefabName] = row;
  for (const auto& [name, row] : monsterListInZone) CreatePool_FieldMonster_Secter(*row, 1);
}

// Fills the pools for a whole dungeon in advance. Each missing row ends the work early, and the
// dungeon then starts without these monsters.
void WorldMap_MonsterManager::InitializeDungeon(std::int32_t dungeonID) {
  Object().name = "Monster_Pool";
  isDungeon = true;
  const auto* dungeon = TableManager::instance->tableDataWorldRaidDungeon.GetData(dungeonID);
  if (!dungeon) return;
  const auto* scene = TableManager::instance->tableDataSceneInfo.GetData(dungeon->loadmapID);
  if (!scene) return LogMgr::LogWarning(LogEnum::Default, "Scene_Total has no scene {}", dungeon->loadmapID);
  // Monsters are made only if the dungeon's scene is the active one. The case of the names doesn't
  // matter.
  if (LowerCase(scene->sceneName) != LowerCase(ActiveScene())) return;
  CreatePool_DungeonMonster(false, scene->regionCode, -1);
  // The monsters of the waves belong to a group of their own, so they are added to those of the
  // scene.
  if (dungeon->boss_appear_type == appearsWithWaves)
    CreatePool_WaveDungeonMonster(dungeon->boss_appear_value, scene->regionCode, -1);
  if (const auto* boss = MonsterOfSpawn(dungeon->bossID)) FirstLoadEffect_RaidBoss(boss->reference_id);
}

// Makes one monster per spawn: a monster with three spawns gets three copies, where a field starts
// with one.
void WorldMap_MonsterManager::CreatePool_DungeonMonster(bool isDeparture, std::int32_t mapID, int zonenum) {
  for (const auto* row : MonstersOfMap(SpawnsAtPortal(isDeparture), mapID, zonenum)) CreateMonster(*row);
}

void WorldMap_MonsterManager::CreatePool_WaveDungeonMonster(std::int32_t group, std::int32_t mapID,
                                                            int zonenum) {
  for (const auto* row : MonstersOfMap(TableManager::instance->GetRaidWave_MonRp(group), mapID, zonenum))
    CreateMonster(*row);
}

// Creates the pool of a monster that has none yet. False means that nothing was added: the monster
// is poolless, has a pool already, or its template is missing.
bool WorldMap_MonsterManager::CreatePool_FieldMonster_Secter(const TableDataWorldMonster& row, int count) {
  constexpr std::string_view caller = "WorldMap_FieldManager : CreatePool_FieldMonster";
  if (row.monsterType == poolless || dic_MonstersPool.contains(row.reference_id)) return false;
  const Node prefab = TemplateOf(row);
  if (!prefab) {
    LogMgr::LogError(LogEnum::Default, "[{0}] Not Found Prefab {1}", caller, row.prefabName);
    return false;
  }
  // The entry is made only once the template is there. Otherwise a failed load would leave an
  // empty pool, and the check at the top would refuse a second try.
  auto& pool = dic_MonstersPool[row.reference_id];
  for (int index = 0; index < count; ++index) {
    if (const Monster made = MakeInstance(row, prefab, pool.size(), caller)) pool.push_back(made);
  }
  return true;
}

// Adds one monster, and the pool itself if there is none. Unlike the method above, it accepts
// poolless monsters, which dungeons need. A caller that has the template can pass it in.
bool WorldMap_MonsterManager::CreateMonster(const TableDataWorldMonster& row, Node prefab) {
  constexpr std::string_view caller = "WorldMap_MonsterManager : CreateMonster";
  auto& pool = dic_MonstersPool[row.reference_id];
  if (!prefab) prefab = TemplateOf(row);
  if (!prefab) {
    LogMgr::LogError(LogEnum::Default, "[{0}] Not Found Prefab {1}", caller, row.prefabName);
    return false;
  }
  const Monster made = MakeInstance(row, prefab, pool.size(), caller);
  if (made) pool.push_back(made);
  return made != nullptr;
}

// Makes a hidden copy of the template, ready for the pool. Returns null if the copy has no
// controller, so callers must check before they store it.
WorldMap_MonsterManager::Monster WorldMap_MonsterManager::MakeInstance(const TableDataWorldMonster& row,
                                                                       Node prefab, std::size_t number,
                                                                       std::string_view caller) {
  const std::string holderName = "Pool_" + row.localizeName;
  // Monsters with the same `localizeName` share a holder, which is made for the first of them.
  Node holder = Object().Find(holderName);
  if (!holder) holder = NewObject(holderName, Object());
  const Node object = prefab->CopyUnder(holder);
  // `number` is the size of the pool at this moment, so a number can occur again after monsters
  // have been taken out.
  object->name = fmt::format("{0}_{1}", number, row.prefabName);
  ReplaceMaterial(*object, row.materialname);
  const Monster monster = object->Get<WorldMap_Monster_Controller>();
  if (monster) {
    Prepare(*monster, row);
  } else {
    LogMgr::LogWarning(LogEnum::Default, "[{0}] Not Found WorldMap_Monster_Controller. name : {1}", caller,
                       row.prefabName);
  }
  // Pooled monsters stay inactive until they are needed; this one is hidden even if it has no
  // controller.
  object->SetActive(false);
  return monster;
}

// Takes a monster out of its pool, and makes one if there is none. With one monster in the pool, a
// first call takes it, and a second call before its return creates another. Null means that none
// could be made.
WorldMap_MonsterManager::Monster WorldMap_MonsterManager::TakeFromPool(const TableDataWorldMonster& row) {
  // `contains` is asked first because `operator[]` below would add an empty pool for an unknown
  // monster.
  if (!dic_MonstersPool.contains(row.reference_id) && !CreatePool_FieldMonster_Secter(row, 1)) return {};
  auto& pool = dic_MonstersPool[row.reference_id];
  // A pool can be empty because all its monsters are in use, or because its template had no
  // controller.
  if (pool.empty() && !CreateMonster(row)) return {};
  return TakeOldest(pool);
}

// Loads the effects of a raid boss by showing them far above the map, where nobody sees them.
void WorldMap_MonsterManager::FirstLoadEffect_RaidBoss(std::int32_t monsterID) const {
  constexpr Vec3 sky{0, 10000, 0};
  const auto effects = EffectManager::instance;
  // With effects hidden they won't be shown later either, so there is nothing to load.
  if (!effects || !IsEffectVisible()) return;
  effects->Fetch(EffectType::RAID_PIG_APPEAR_POINT, sky, noRotation, true);
  // The appearance effect is optional: without a row or a path, only the common one is loaded.
  const auto* row = TableManager::instance->tableDataWorldMonster.GetData(monsterID);
  if (row && !row->fx_appear_path.empty())
    effects->Fetch(LastName(row->fx_appear_path), sky, noRotation, true);
}
