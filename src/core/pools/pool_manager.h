#pragma once
#include <cstdint>
#include <deque>
#include <map>
#include <vector>

#include "engine/base/enum_names.h"
#include "engine/scene/object.h"

NAMED_ENUM(E_PoolObjectType, std::int32_t, SKILL_TURRET, UI_DAMAGE = 20, UI_HPBAR, UI_MONSTERDAMAGE,
           UI_CRITICALDAMAGE, UI_BLEEDINGDAMAGE, UI_POSIONDAMAGE, UI_NICKNAME, UI_SKILLHPUP,
           UI_ELECTRICDAMAGE, UI_FREEZDAMAGE, UI_RACE, UI_GUARD, UI_WEAKNESS_HUMAN, UI_WEAKNESS_DRAGON,
           UI_WEAKNESS_DEMON, UI_WEAKNESS_TAOIST, UI_NPC_MARK, UI_CRITICALDAMAGE_MONSTER,
           UI_BLEEDINGDAMAGE_MONSTER, UI_POSIONDAMAGE_MONSTER, UI_ELECTRICDAMAGE_MONSTER,
           UI_FREEZDAMAGE_MONSTER, UI_RACE_MONSTER, UI_WEAKNESS_HUMAN_MONSTER, UI_WEAKNESS_DRAGON_MONSTER,
           UI_WEAKNESS_DEMON_MONSTER, UI_WEAKNESS_TAOIST_MONSTER)

// The small objects that a fight needs many times a second: numbers, bars and tags. A scene lists their
// templates:
//   <PoolManager at="PoolManager"><objectPool type="UI_DAMAGE" obj="@Prefabs/InGame/Damage"/></PoolManager>
class PoolManager : public Component {
 public:
  struct PoolObjectInfo {
    static void Describe(RecordMembers<PoolObjectInfo>& members);

    E_PoolObjectType type{};
    Ref<SceneObject> obj;
    std::int32_t count = 0;
  };

  // The manager of the active scene; null in scenes without fights.
  static inline Ref<PoolManager> instance;

  static void Describe(Kind<PoolManager>& kind);
  void OnCreate() override;
  void OnDestroy() override;

  // Returns a visible object, which the caller has to release later. Returns null for a type that the scene
  // doesn't list.
  Ref<SceneObject> Fetch(E_PoolObjectType objectType, const Vec3& position = Vec3(0),
                         const Quat& rotation = noRotation);
  void Release(E_PoolObjectType objectType, Ref<SceneObject> obj);

  std::vector<PoolObjectInfo> objectPool;

 private:
  std::map<E_PoolObjectType, std::deque<Ref<SceneObject>>> objectPools; // unused objects, the oldest first
  Ref<SceneObject> folders;
};
