/*
 * Keeps a pool of hidden monsters for each kind in the stage's table and lends them out. OnCreate
 * fills the pools; Place and Spawn go through Fetch and Take to get an object, then fill its unit
 * data from the table row. Fetch also lists the object in dic_activateUnits, which Release and
 * GetActivateMonster use. Seal stones come straight from Take, so they share the pools but stay
 * out of that list. An object must go back under the id with which it was taken.
 */
#include "combat/monsters/spawn_manager.h"

#include "combat/fight_field.h"
#include "combat/monsters/monster_state_manager.h"
#include "combat/monsters/stage_row_type.h"
#include "core/global_util.h"
#include "core/helpers/queues.h"
#include "core/resources/resource_manager.h"
#include "engine/animation/mesh_model.h"
#include "hud/in_game_events.h"
#include "hud/stage/ui_monster_info.h"
#include "tables/local_text.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/table_manager.h"

COMPONENT(SpawnManager);

namespace {

constexpr std::string_view tempstagename = "Data/Table/StageMonster/StageMonster_testmap";
// Unit id for the data of a monster placed without a table row.
constexpr std::int32_t placeholderUnit = 1501;
constexpr int madeBeforehand = 3;

// Returns null and leaves the unit unchanged if the table has no such row.
const TableDataStageMonsters* InitializeFromRow(UnitData& unit, std::int32_t index) {
  const auto* row = TableManager::instance->tableDataStageMonsters.GetData(index);
  if (!row) return nullptr;
  unit.Initialize(row->monster_id, 1, "", row, nullptr);
  unit.spawn_index = index;
  return row;
}

} // namespace

// Null entries are skipped too, so Spawn can pass on the result of Place unchecked.
void ActivateMonsters(const std::vector<Ref<MonsterController>>& monsters) {
  for (const auto& monster : monsters) {
    if (!monster || monster->IsDie) continue;
    monster->stateMgr->IsActivate = true;
    monster->ActivateBodyCollider(true);
  }
}

void SpawnManager::OnCreate() {
  instance = *this;
  SceneObject& folder = NewObject("Pool_Monster");
  if (!TableManager::instance) return;
  const auto& table = TableManager::instance->tableDataStageMonsters;
  // An empty table is filled with the test map's monsters, so that there is something to pool.
  if (table.GetCount() == 0) TableManager::instance->LoadStageMonster(tempstagename);
  for (const auto* row : table.GetEnumerator()) {
    // Several rows can name the same monster. The first one creates the pool, and the key in
    // dic_activateUnits makes the later ones skip it.
    if (row->monster_type != StageRowType::gadget && !dic_activateUnits.contains(row->monster_id))
      CreatePool(*row, folder);
  }
}

void SpawnManager::CreatePool(const TableDataStageMonsters& row, SceneObject& folder) {
  // Adds an empty list for this id. This comes before the prefab is looked up, so a missing prefab
  // is reported once and not again for further rows with the same monster.
  dic_activateUnits[row.monster_id];
  const auto* monster = TableManager::instance->tableBaseMonster.GetData(row.monster_id);
  const auto original = monster ? ResourceManager::instance().ResourceLoad(
                                      E_PoolType::TYPE_MONSTER, row.monster_id, monster->prefabname)
                                : nullptr;
  if (!original)
    return LogError("[SpawnManager : Awake] Not Found Prefab{}",
                    monster ? monster->prefabname : std::to_string(row.monster_id));

  // From here on `monster` isn't null, because `original` is null without it. The pool keeps a
  // pointer into the table, so the row has to outlive it.
  Pool& pool = unitPools[row.monster_id] = {&row, original, NewObject("Pool_" + monster->name_kor, folder)};
  for (int i = 0; i < madeBeforehand; ++i) pool.idle.push_back(pool.Make());
}

// Copies the template into the pool's group and hides the copy. The size comes from the pool's
// first row, even if a later row for the same monster has another one.
Ref<SceneObject> SpawnManager::Pool::Make() const {
  const auto& monster = *TableManager::instance->tableBaseMonster.GetData(row->monster_id);
  const auto made = original->CopyUnder(group);
  made->SetActive(false);
  made->name = monster.name_kor;
  // The row's size multiplies the template's scale: a template scaled 1.5 with size 2 gives 3.
  made->SetLocalScale(made->LocalScale() * row->size);
  // A material name of "0" means that the model keeps its own material.
  if (const auto body = made->GetBelow<MeshModel>(true); body && monster.material_name != "0")
    body->Dye(monster.material_name);
  return made;
}

Ref<SceneObject> SpawnManager::Take(std::int32_t id, const Vec3& position, const Quat& rotation) {
  const auto found = unitPools.find(id);
  if (found == unitPools.end()) return {};
  Pool& pool = found->second;
  Ref<SceneObject> taken = TakeIdle(pool.idle);
  // A pool grows when it runs out: the fourth monster taken while three are out is made on the
  // spot.
  if (!taken) taken = pool.Make();
  // The object gets its place before it is shown, so it doesn't appear for a moment where it was
  // last used.
  taken->SetPosition(position);
  taken->SetRotation(rotation);
  taken->SetActive(true);
  return taken;
}

Ref<SceneObject> SpawnManager::Fetch(std::int32_t monsterid, const Vec3& pos, const Quat& rot) {
  const auto taken = Take(monsterid, pos, rot);
  if (!taken) return {};
  // The pool exists here, because Take has just found it; otherwise the index operator would add
  // an empty one.
  const TableDataStageMonsters& row = *unitPools[monsterid].row;
  // Draws a new value at each fetch, so monsters of one kind don't all attack in the same rhythm.
  if (const auto monster = taken->Get<MonsterController>())
    monster->m_AttackMaxCoolTime = Random(row.normalattack_min, row.normalattack_max);
  return dic_activateUnits[monsterid].emplace_back(taken);
}

Ref<MonsterController> SpawnManager::Place(std::int32_t monsterIndex, const Vec3& pos, const Quat& rot) {
  const auto& table = TableManager::instance->tableDataStageMonsters;
  const auto* row = table.GetData(monsterIndex);
  // A missing row is an error only if the table has rows.
  if (!row && table.GetCount() > 0) return {};
  // If the stage has no table, the index is the monster's id.
  const auto taken = Fetch(row ? row->monster_id : monsterIndex, pos, rot);
  const auto monster = taken ? taken->Get<MonsterController>() : nullptr;
  if (!monster) return {};
  // Pooled objects still carry the data of their last use, so the unit data is filled anew before
  // Setinfo is called.
  monster->unitData->Initialize(row ? row->monster_id : placeholderUnit, 1, "", row, nullptr);
  monster->unitData->spawn_index = monsterIndex;
  monster->Setinfo();
  monster->m_KnockBackIs = row ? row->monster_IsKnockback : 1;
  // A reused monster may still be active from its last fight; ActivateMonsters sets this again.
  monster->stateMgr->IsActivate = false;
  return monster;
}

Ref<MonsterController> SpawnManager::Spawn(std::int32_t monsterIndex, const Vec3& pos, const Quat& rot) {
  const auto monster = Place(monsterIndex, pos, rot);
  ActivateMonsters({monster});
  return monster;
}

// `monsterid` selects the pool, while `monsterIndex` selects the row for the unit data. The stone
// is returned even if it has no unit data or the row is missing, but then no panel is filled and
// no event is posted.
Ref<SceneObject> SpawnManager::FetchSealStone(std::int32_t monsterid, const Vec3& pos, const Quat& rot,
                                              std::int32_t monsterIndex) {
  const auto stone = Take(monsterid, pos, rot);
  const auto unit = stone ? stone->Get<UnitData>() : nullptr;
  if (!unit || !InitializeFromRow(*unit, monsterIndex)) return stone;
  if (const auto panel = UI_MonsterInfo::instance) {
    panel->Activate(unit->unitId, Text(stone->name));
    panel->SetHp(unit->hp, unit->hp, unit->maxHp, unit->unitId, 0, false);
  }
  PostInGameEvent<EventParamSwitchMonsterInfo>(InGameEvent::MonsterHit).SetInfo(unit->hp, unit->hp, *unit);
  return stone;
}

void SpawnManager::Release(std::int32_t id, SceneObject& obj) {
  // The check keeps the index operator from adding an empty list for an unknown id.
  if (dic_activateUnits.contains(id)) std::erase(dic_activateUnits[id], Ref<SceneObject>(obj));
  ReleaseSealStone(id, obj);
}

// An object with an unknown id is just hidden. Release an object once for each time it was taken:
// a second call would queue it twice, and two callers could then get the same one.
void SpawnManager::ReleaseSealStone(std::int32_t id, SceneObject& object) {
  if (unitPools.contains(id)) unitPools[id].idle.emplace_back(object);
  object.SetActive(false);
}

std::vector<Ref<SceneObject>> SpawnManager::GetActivateMonster() const {
  std::vector<Ref<SceneObject>> all;
  for (const auto& [id, monsters] : dic_activateUnits)
    all.insert(all.end(), monsters.begin(), monsters.end());
  return all;
}

void SpawnManager::ClearCurState() {
  // Loops over a copy of the lists, so a monster that is released in response to the message can't
  // disturb the loop.
  for (const auto& monster : GetActivateMonster()) monster->Send("Killed");
}

// The stage's monsters take precedence over the field's; without either manager the result is
// empty.
std::vector<Ref<SceneObject>> GlobalUtil::GetActiveMonster() {
  if (SpawnManager::instance) return SpawnManager::instance->GetActivateMonster();
  if (FightField::instance) return FightField::instance->GetActiveMonsters();
  return {};
}
