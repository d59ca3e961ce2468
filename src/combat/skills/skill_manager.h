#pragma once
#include <deque>
#include <string>

#include "engine/scene/object.h"

struct TableDataSkillInfo;

// Builds the skill objects of one unit, and keeps them below a holder while they wait. All loaders answer
// none for a skill without a row, effects or template.
class SkillManager {
 public:
  // The kinds of holder.
  static constexpr int ofHero = 1, ofMonster = 2, ofOwnedObject = 3;

  // Only the first call counts.
  void init(SceneObject& parent_, int objectType);
  void Destroy();

  // In a field, from the pool that all players share when it has one.
  Ref<SceneObject> LoadSkillPrefabs_Character(std::int32_t id, bool isWorld);
  Ref<SceneObject> CreateSkillObject_Character(std::int32_t skillId, bool isWorld);
  static void ReleaseSkillPrefab(std::int32_t _skillID, Ref<SceneObject> _obj);
  // For monsters and other owners. One that was made before is shown again.
  Ref<SceneObject> LoadSkillPrefabs(std::int32_t id) { return CreateSkillObject(id); }
  Ref<SceneObject> CreateSkillObject(std::int32_t skillId);

  static Ref<SceneObject> LoadSkillPrefabs_Turret(std::int32_t _id, SceneObject& _prefab);
  static Ref<SceneObject> CreateTurretObject(std::int32_t _id, SceneObject& _prefab);
  // In a stage two stand at most: a third takes the place of the oldest.
  Ref<SceneObject> FetchTurretObject(SceneObject& prefab_);

  Ref<SceneObject> CheckSkillObject(std::string_view _name) const;
  void SetParent(SceneObject& _obj) const { _obj.SetParent(m_SkillObject); }

  Ref<SceneObject> m_Parent; // none for a hero
  Ref<SceneObject> m_SkillObject; // the holder
  std::deque<std::string> que_turret; // the oldest first

 private:
  Ref<SceneObject> EffectParent() const;
  Ref<SceneObject> WearPassive(SceneObject& made) const;
};
