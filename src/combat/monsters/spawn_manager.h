#pragma once
#include <deque>
#include <map>
#include <vector>

#include "engine/base/ordered_map.h"
#include "engine/scene/object.h"

class MonsterController;
struct TableDataStageMonsters;

// They fight from now on. The dead among them stay as they are.
void ActivateMonsters(const std::vector<Ref<MonsterController>>& monsters);

// Makes the monsters of a stage's table before the fight, hands them out and takes them back.
class SpawnManager : public Component {
 public:
  static inline Ref<SpawnManager> instance;

  static void Describe(Kind<SpawnManager>&) {}
  void OnCreate() override;

  // The monster of a row, which stands still until it is activated. Like the three below, none for an id
  // without a pool.
  Ref<MonsterController> Place(std::int32_t monsterIndex, const Vec3& pos, const Quat& rot);
  // The same, ready to fight.
  Ref<MonsterController> Spawn(std::int32_t monsterIndex, const Vec3& pos, const Quat& rot);
  // Only shown and placed: the caller initialises and activates it.
  Ref<SceneObject> Fetch(std::int32_t monsterid, const Vec3& pos, const Quat& rot);
  // Seal stones don't count as active monsters.
  Ref<SceneObject> FetchSealStone(std::int32_t monsterid, const Vec3& pos, const Quat& rot,
                                  std::int32_t monster_index_);
  void Release(std::int32_t id, SceneObject& obj);
  void ReleaseSealStone(std::int32_t id_, SceneObject& obj_);

  std::vector<Ref<SceneObject>> GetActivateMonster() const;
  void ClearCurState(); // kills them

  OrderedMap<std::int32_t, std::vector<Ref<SceneObject>>> dic_activateUnits; // by monster id

 private:
  struct Pool {
    Ref<SceneObject> Make() const;

    const TableDataStageMonsters* row = nullptr; // the first of its monster
    Ref<SceneObject> original, group;
    std::deque<Ref<SceneObject>> idle{};
  };

  void CreatePool(const TableDataStageMonsters& row, SceneObject& folder);
  Ref<SceneObject> Take(std::int32_t id, const Vec3& position, const Quat& rotation);

  std::map<std::int32_t, Pool> dic_unitPools;
};
