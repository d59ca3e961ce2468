#pragma once
#include "combat/skills/archer/archer_projectile.h"

class WorldMap_PC_Controller;
class Worldmap_PC_AllSkill;

// An archer's skill object in a field. It decides nothing: it shows what its owner's runner has heard.
class FieldProjectile : public ArcherProjectile {
 public:
  static void Describe(Kind<FieldProjectile>& kind) { kind.Extends<ArcherProjectile>(); }
  void OnCreate() override { DisableOutside(Place::Field); }

 protected:
  // None once he has left.
  Ref<WorldMap_PC_Controller> Owner() const;
  Ref<Worldmap_PC_AllSkill> Runner() const;
  // The owner's hits are counted for its skill from now on.
  void ClaimSkill() const;
};

// Flies to the target that the server has named. When its time is over it arrives wherever it is.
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
