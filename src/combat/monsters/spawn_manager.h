#pragma once
#include <deque>
#include <map>
#include <vector>

#include "engine/base/ordered_map.h"
#include "engine/scene/object.h"

class MonsterController;
struct TableDataStageMonsters;

// Lets these monsters fight from now on. Skips dead ones.
void ActivateMonsters(const std::vector<Ref<MonsterController>>& monsters);

// Creates the monsters in the stage's table before the fight, then provides them and takes them back.
class SpawnManager : public Component {
 public:
  static inline Ref<SpawnManager> instance;

  static void Describe(Kind<SpawnManager>&) {}
  void OnCreate() override;

  // Returns the monster in the row `monsterIndex` of the stage's table. It stands still until it is
  // activated. This function and the next three return null if there is no pool for the monster.
  Ref<MonsterController> Place(std::int32_t monsterIndex, const Vec3& pos, const Quat& rot);
  // Like Place, but the monster fights at once.
  Ref<MonsterController> Spawn(std::int32_t monsterIndex, const Vec3& pos, const Quat& rot);
  // Only shows and places the monster; the caller has to initialise and activate it.
  Ref<SceneObject> Fetch(std::int32_t monsterid, const Vec3& pos, const Quat& rot);
  // Seal stones aren't listed among the active monsters.
  Ref<SceneObject> FetchSealStone(std::int32_t monsterid, const Vec3& pos, const Quat& rot,
                                  std::int32_t monsterIndex);
  void Release(std::int32_t id, SceneObject& obj);
  void ReleaseSealStone(std::int32_t id, SceneObject& object);

  std::vector<Ref<SceneObject>> GetActivateMonster() const;
  void ClearCurState(); // kills all active monsters

  OrderedMap<std::int32_t, std::vector<Ref<SceneObject>>> dic_activateUnits; // active monsters by monster id

 private:
  struct Pool {
    Ref<SceneObject> Make() const;

    const TableDataStageMonsters* row = nullptr; // first row in the table with this monster
    Ref<SceneObject> original, group;
    std::deque<Ref<SceneObject>> idle{};
  };

  void CreatePool(const TableDataStageMonsters& row, SceneObject& folder);
  Ref<SceneObject> Take(std::int32_t id, const Vec3& position, const Quat& rotation);

  std::map<std::int32_t, Pool> unitPools;
};
