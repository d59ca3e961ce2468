#pragma once
#include <cstdint>
#include <deque>
#include <vector>

#include "engine/scene/component.h"

struct Receive_Archer_NormalAttack;

// Interface of the field for fights. It finds units by the ids that the server gave them.
class FightField : public Component {
 public:
  static inline Ref<FightField> instance; // null outside of fields
  static bool InDungeon() { return instance && instance->IsDungeon; }

  // Returns the hero or monster with that id, or null.
  virtual Ref<SceneObject> GetTarget(std::uint32_t id) const = 0;
  // Returns the monster or gadget that leaves orbs behind, or null.
  virtual Ref<SceneObject> GetOrbSource(std::uint32_t id) const = 0;
  virtual std::vector<Ref<SceneObject>> GetActiveMonsters() const = 0;
  // Returns true if the id is that of the player's own hero.
  virtual bool CheckLocalPlayer(std::uint32_t id) const = 0;
  // Returns true for dead and allied units, for players whose level protects them, and for objects that are
  // no unit.
  virtual bool IsOutOfPlay(Ref<SceneObject> node) const = 0;
  // Shows the hits of an arrow that has arrived.
  virtual bool PlayerArrowAttackHits(const Receive_Archer_NormalAttack& hit) = 0;

  // Returns the unused objects of a skill, or null if the field has no heroes yet.
  virtual std::deque<Ref<SceneObject>>* IdleSkillObjects(std::int32_t skillId) const = 0;
  virtual void ReleaseTurret(std::int32_t skillId, Ref<SceneObject> turret) const = 0;

  bool IsDungeon = false;
};
