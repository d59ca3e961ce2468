#pragma once
#include <deque>
#include <string>

#include "engine/scene/object.h"

struct TableDataSkillInfo;

// Creates the objects of one unit's skills, and keeps unused ones below a holder object. All functions that
// load objects return null if the skill has no row, effects or template.
class SkillManager {
 public:
  // Kinds of holder objects.
  static constexpr int ofHero = 1, ofMonster = 2, ofOwnedObject = 3;

  // Creates the holder. Only the first call has an effect.
  void init(SceneObject& parent, int objectType);
  void Destroy();

  // Skill objects of heroes. In a field, LoadSkillPrefabs_Character prefers an unused object from the pool
  // that all players share.
  Ref<SceneObject> LoadSkillPrefabs_Character(std::int32_t id, bool isWorld);
  Ref<SceneObject> CreateSkillObject_Character(std::int32_t skillId, bool isWorld);
  static void ReleaseSkillPrefab(std::int32_t skillID, Ref<SceneObject> object);
  // Skill objects of monsters and other owners. An object that exists already is shown again.
  Ref<SceneObject> LoadSkillPrefabs(std::int32_t id) { return CreateSkillObject(id); }
  Ref<SceneObject> CreateSkillObject(std::int32_t skillId);

  static Ref<SceneObject> LoadSkillPrefabs_Turret(std::int32_t id, SceneObject& prefab);
  static Ref<SceneObject> CreateTurretObject(std::int32_t id, SceneObject& prefab);
  // Returns a turret. In a stage, only two turrets can exist at a time; a third one replaces the oldest.
  Ref<SceneObject> FetchTurretObject(SceneObject& prefab);

  Ref<SceneObject> CheckSkillObject(std::string_view name) const;
  void SetParent(SceneObject& object) const { object.SetParent(m_SkillObject); } // nothing calls this

  Ref<SceneObject> m_Parent; // null for heroes
  Ref<SceneObject> m_SkillObject; // the holder object
  std::deque<std::string> que_turret; // names of the standing turrets, oldest first

 private:
  Ref<SceneObject> EffectParent() const;
  Ref<SceneObject> WearPassive(SceneObject& made) const;
};
