#pragma once
#include "combat/skills/archer/archer_projectile.h"

class WorldMap_PC_Controller;
class Worldmap_PC_AllSkill;

// An archer's skill object in a field. It decides nothing, but shows the hits that the server has sent to its
// owner's Worldmap_PC_AllSkill.
class FieldProjectile : public ArcherProjectile {
 public:
  static void Describe(Kind<FieldProjectile>& kind) { kind.Extends<ArcherProjectile>(); }
  void OnCreate() override { DisableOutside(Place::Field); }

 protected:
  // These return null once the owner has left.
  Ref<WorldMap_PC_Controller> Owner() const;
  Ref<Worldmap_PC_AllSkill> Runner() const;
  // Counts the owner's hits for this object's skill from now on.
  void ClaimSkill() const;
};

// An arrow that flies to the target that the server has chosen. When its time is over, it counts as arrived.
class HomingArrow : public FieldProjectile {
 public:
  static void Describe(Kind<HomingArrow>& kind) { kind.Extends<FieldProjectile>(); }
  void OnFrame() override;
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider&) override {}
  void Release() override;

 protected:
  void Aim(std::uint32_t objectID);
  virtual void Impact(SceneObject& /*target*/) {}
};
