/*
 * Keeps the monsters of a field in two places: pools by monster id, and an active map by object
 * id. A spawn message goes through `ActivateMonsters_Pool`, which finds the table row, to `Fetch`,
 * which fills in a pooled monster and puts it in the active map; `ReleaseMonsters` takes the
 * opposite way. Each frame `OnFrame` shows or hides active monsters by their distance from the
 * hero, so being active doesn't mean being shown. The remaining functions look up or search the
 * active map.
 */
#include "world/monsters/world_map_monster_manager.h"

#include "combat/units/hit_colliders.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/nearest.h"
#include "core/settings/game_option.h"
#include "player/account/user_info.h"
#include "protocol/field/field_objects.h"
#include "tables/local_text.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/kinds/fight_rules.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/table_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_nick_name_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/maps/icon_info.h"
#include "world/messages/receivers.h"
#include "world/monsters/monster_of_spawn.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/panels/ui_select_player_for_pk_scan.h"

using Monster = WorldMap_MonsterManager::Monster;
using Node = WorldMap_MonsterManager::Node;

COMPONENT(WorldMap_MonsterManager);

namespace {

// Monsters that `isWanted` turns down are given to `Nearest` as null, so a filter needs no second
// list. Filters receive the controller itself and see hidden monsters too.
template <class Wanted>
Node NearestToHero(const OrderedMap<std::uint32_t, Monster>& monsters, float within, const Wanted& isWanted) {
  const Vec3 hero = WorldMap_FieldManager::instance->GetLocalPlayerPosition();
  return Nearest(hero, within, monsters | std::views::values, [&](const Monster& monster) {
    return isWanted(*monster) ? Node(monster->Object()) : nullptr;
  });
}

// The class is tested before the type, so a guardian of a higher class gets a boss icon. Outside
// dungeons and fields such monsters get NONE. Traps count as normal here, because `Fetch`
// overrides their class.
eICON_TYPE IconOf(const WorldMap_Monster_Controller& monster) {
  if (monster.monsterClass != TABLE_CLASS_NORMAL) {
    const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
    if (scene == E_SceneType::DUNGEON) return eICON_TYPE::RAIDBOSS_MONSTER;
    return scene == E_SceneType::FIELD ? eICON_TYPE::BOSS_MONSTER : eICON_TYPE::NONE;
  }
  if (monster.monsterType == e_MonsterType::BONGINSEOK) return eICON_TYPE::BONGINSECK;
  return monster.monsterType == e_MonsterType::GUARDIAN ? eICON_TYPE::GUARDIAN : eICON_TYPE::MONSTER;
}

void RegisterPlate(const WorldMap_Monster_Controller& monster, const TableDataWorldMonster& row) {
  const auto plates = GlobalUtil::GetNickNameManager();
  // Wholly immune monsters get no plate, and neither does any monster while there is no plate
  // manager.
  if (!plates || row.immuneRate == whollyImmune) return;
  const int heroLevel = UserInfo::instance().GetLevel();
  // The level difference is positive when the hero is stronger: a hero of level 50 and a monster
  // of level 45 give 5.
  plates->RegisterMonsterNickInfo(monster.objectID, monster.Object(), Text(row.localizeName),
                                  heroLevel - row.level, row);
}

} // namespace

void WorldMap_MonsterManager::OnFrame() {
  const auto hero = FieldHero();
  if (!hero) return;
  const Vec3 eye = hero->Object().Position();
  // AUTO only attacks monsters that are shown, so the setting for other heroes mustn't hide those near him.
  constexpr int reachOfAuto = 20;
  // With a maxEyesight of 12 the sight is 20; with 35 it is 35. The comparison below is strict, so
  // a monster exactly at that distance is hidden.
  const auto sight = static_cast<float>(std::max(GameOption::instance->maxEyesight, reachOfAuto));
  std::vector<Monster> dying;
  for (const auto& [id, monster] : activeMonsters) {
    SceneObject& object = monster->Object();
    const bool isInSight = !monster->awaitsEntrance && glm::distance(eye, object.Position()) < sight;
    // Only a change of visibility goes further, so a dying monster is collected once, in the frame
    // in which it is hidden.
    if (isInSight == object.Active()) continue;
    object.SetActive(isInSight);
    if (!isInSight && (monster->receiveDie || monster->IsDie)) dying.push_back(monster);
  }
  // Finishing a death can return the monster to its pool, which erases it from `activeMonsters`.
  // That would upset the loop above, so it waits until the loop is over; the list's references
  // keep the monsters alive meanwhile.
  for (const Monster& monster : dying) monster->FinishDeath();
}

std::int32_t WorldMap_MonsterManager::GetMonsterID(std::int32_t zenID) const {
  // Outside dungeons a spawn id of 0 or less means no monster and isn't logged. In a dungeon such
  // ids are still looked up.
  if (zenID <= 0 && !isDungeon) return 0;
  const auto id = MonsterIdOfSpawn(zenID);
  if (!id) {
    LogMgr::LogWarning(LogEnum::Default,
                       "[WorldMap_MonsterManager : ActivateMonsters_Pool] Table Data Not Found. "
                       "TableDataRandomBossRegion {0}",
                       zenID);
    return 0;
  }
  // An id is returned only if it has a row in the monster table, so callers can take a positive
  // result as usable.
  if (TableManager::instance->tableDataWorldMonster.GetData(*id)) return *id;
  LogMgr::LogError(LogEnum::Default, "Not Found MonsterID {0}", *id);
  return 0;
}

void WorldMap_MonsterManager::ActivateMonsters_Pool(const CSPACKET_OBJINFO_MONSTER& record, bool) {
  const auto id = MonsterIdOfSpawn(static_cast<std::int32_t>(record.zenID));
  // This matches only a lookup that succeeded with the value 0. A lookup that found nothing leaves
  // `row` null below, and the message is dropped without a warning.
  if (id == 0)
    return LogMgr::LogWarning(LogEnum::Default,
                              "[WorldMap_MonsterManager : ActivateMonsters_Pool] _monsterid == 0 ????? {0}",
                              record.zenID);
  const auto* row = id ? TableManager::instance->tableDataWorldMonster.GetData(*id) : nullptr;
  // The order of the tests matters: a monster that is already active stops the chain before
  // `Fetch`, so a repeated message takes nothing from the pool and doesn't reset the monster.
  if (row && !CheckMonster(record.objectID) && !Fetch(record, *row))
    LogMgr::LogWarning(LogEnum::Default, "[WorldMap_FieldManager : Pool Fetch] Get Pool Monster Fail: {0}",
                       row->prefabName);
}

Monster WorldMap_MonsterManager::Fetch(const CSPACKET_OBJINFO_MONSTER& record,
                                       const TableDataWorldMonster& row) {
  // The object may have served for another spawn, so the identity, place, speeds and health are
  // overwritten before `Activate`. If the pool yields nothing, no state has changed yet.
  const Monster monster = TakeFromPool(row);
  if (!monster) return {};
  SceneObject& object = monster->Object();
  object.name = fmt::format("{0}_{1}", record.objectID, row.reference_id);
  object.SetPosition(GlobalUtil::GetWorldPosition(record.pos.x, record.pos.z));
  object.SetRotation(noRotation);
  monster->zenID = record.zenID;
  monster->objectID = record.objectID;
  monster->m_WalkSpeed = record.moveSpeed;
  monster->animSpeed_attack = record.attackSpeed;
  monster->monsterClass = monster->isTrap ? TABLE_CLASS_NORMAL : row.monsterclass;

  UnitData& data = *monster->unitData;
  // This reads the class from the row, not from `monsterClass`, so a trap whose row has a boss
  // class is still a BOSS unit although its own class is normal.
  const bool isBoss =
      row.monsterclass == TABLE_CLASS_FIELD_BOSS_HIGH || row.monsterclass == TABLE_CLASS_RAID_BOSS;
  data.unitType = isBoss ? UnitDataType::BOSS : UnitDataType::MONSTER;
  data.SetUnitHP(static_cast<int>(record.hp), static_cast<int>(record.maxHp));
  data.SetUnitRechargeShieldHP(static_cast<int>(record.shieldHp), static_cast<int>(record.shieldMaxHp));
  // Must follow `SetUnitHP`, since it passes on the maximum that is now held in the unit data.
  monster->UpdateMaxHP(data.maxHp);
  monster->SetEnableBackHold(row.movable);
  monster->Activate();

  RegisterPlate(*monster, row);
  if (monster->isTrap) {
    monster->ActiveTrap(row);
    monster->monsterType = e_MonsterType::TRAP;
  } else if (const auto check = object.GetBelow<CheckCollider>()) {
    check->CheckCountReset(monster);
  }
  if (monster->monsterType == e_MonsterType::GUARDIAN)
    monster->state->ChangeState(E_MonsterState::HOLD_START);
  // Until this line lookups by object id don't find the monster, so the steps above work on the
  // reference they hold.
  activeMonsters[record.objectID] = monster;
  return monster;
}

void WorldMap_MonsterManager::ReleaseMonsters(std::uint32_t objectID, bool stopRoutines) {
  const Monster monster = GetMonsterController(objectID);
  // A monster whose death has been received stays in the active map, and its plate and scan entry
  // stay with it.
  if (!monster || monster->receiveDie) return;
  if (const std::int32_t id = GetMonsterID(static_cast<std::int32_t>(monster->zenID)); id > 0) {
    monster->Deactivate(stopRoutines);
    // The pool is chosen by the monster id derived from the spawn id, and the index operator
    // creates it if it doesn't exist.
    dic_MonstersPool[id].push_back(monster);
  }
  activeMonsters.erase(objectID);
  if (const auto plates = GlobalUtil::GetNickNameManager()) plates->UnRegisterNickInfo(objectID);
  if (const auto scan = UI_SelectPlayerForPKScan::instance) scan->RemoveTarget(objectID);
}

void WorldMap_MonsterManager::ReleaseAllMonster() {
  // Walks a copy, because each release erases from `activeMonsters`. Dying monsters are still
  // active afterwards.
  for (const auto& [id, monster] : OrderedMap<std::uint32_t, Monster>(activeMonsters))
    ReleaseMonsters(id, false);
  LogMgr::Log(LogEnum::Default, "Release All Monster");
}

void WorldMap_MonsterManager::MonsterAllClear() {
  // The active map is emptied before any monster is deactivated, so lookups made during the loop
  // find nothing. Unlike `ReleaseAllMonster`, this takes dying monsters too, and it adds only to
  // pools that already exist.
  for (const auto& [objectID, monster] : std::exchange(activeMonsters, {})) {
    if (!monster) continue;
    const auto pool = dic_MonstersPool.find(GetMonsterID(static_cast<std::int32_t>(monster->zenID)));
    monster->Deactivate(true);
    if (pool != dic_MonstersPool.end()) pool->second.push_back(monster);
  }
}

Monster WorldMap_MonsterManager::GetMonsterController(std::uint32_t objectID) const {
  const auto found = activeMonsters.find(objectID);
  return found == activeMonsters.end() ? nullptr : found->second;
}

Monster WorldMap_MonsterManager::ShownMonster(std::uint32_t objectID) const {
  const Monster monster = GetMonsterController(objectID);
  // `OnFrame` hides distant monsters, so one can be found by `GetMonsterController` and still give
  // null here.
  return monster && monster->Object().Active() ? monster : nullptr;
}

Node WorldMap_MonsterManager::GetMonsterTransform(std::uint32_t objectID) const {
  const Monster monster = GetMonsterController(objectID);
  return monster ? Node(monster->Object()) : nullptr;
}

Node WorldMap_MonsterManager::GetMonster(const std::function<bool(const Node&)>& counts) const {
  // Dead monsters are dropped before `counts` is called, so the caller's test needn't check for
  // death.
  return NearestToHero(activeMonsters, 999, [&](const WorldMap_Monster_Controller& monster) {
    return !monster.IsDie && counts(monster.Object());
  });
}

Node WorldMap_MonsterManager::GetQuestMonster(std::int32_t monsterID) const {
  return NearestToHero(activeMonsters, 99999, [&](const WorldMap_Monster_Controller& monster) {
    const auto* spawn =
        TableManager::instance->tableDataWorldMapRP.GetData(static_cast<std::int32_t>(monster.zenID));
    return spawn && spawn->monsterID == monsterID && !monster.IsObjectDie();
  });
}

std::vector<Node> WorldMap_MonsterManager::GetActivateMonster() const {
  std::vector<Node> objects;
  // Includes monsters that are hidden or dying; callers that need visible ones must filter.
  for (const auto& [id, monster] : activeMonsters) objects.emplace_back(monster->Object());
  return objects;
}

const TableDataWorldMonster* WorldMap_MonsterManager::RowOf(std::uint32_t objectID) const {
  const Monster monster = GetMonsterController(objectID);
  if (!monster) return nullptr;
  return TableManager::instance->tableDataWorldMonster.GetData(
      GetMonsterID(static_cast<std::int32_t>(monster->zenID)));
}

std::int32_t WorldMap_MonsterManager::IsBossMonster(std::uint32_t objectID) const {
  const auto* row = RowOf(objectID);
  return row ? row->monsterclass : 0;
}

bool WorldMap_MonsterManager::IsEffectVisible() {
  // Effects count as visible while the options don't exist yet.
  return !GameOption::instance || GameOption::instance->GetEffectDrawType() == EffectDrawType::ALL;
}

void WorldMap_MonsterManager::ActiveMonster_PosList(std::vector<IconInfo>& list) const {
  for (const auto& [objectID, monster] : activeMonsters) {
    // Only monsters that `OnFrame` currently shows are listed, so the icons follow the hero's
    // sight.
    if (monster->Object().Active())
      ListIcon(list, IconOf(*monster), monster->zenID, monster->Object().Position());
  }
}
