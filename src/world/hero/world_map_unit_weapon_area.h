#pragma once
#include "combat/units/unit_weapon_area.h"
#include "protocol/field/player_kill.h"

class WorldMap_PC_Controller;

// Targets that the player's hero may attack in a field: monsters, and the players whom his mode allows. The
// list contains the units themselves, not the objects of their colliders.
class WorldMap_UnitweaponArea : public UnitWeaponArea {
 public:
  static void Describe(Kind<WorldMap_UnitweaponArea>& kind) { kind.Extends<UnitWeaponArea>(); }
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;
  void UpdateTargets_World() override;

  void Initialize(std::int32_t pkMode, bool isLocal);
  // These two clear the list. Monsters are added again at the next search.
  void SetAttackMode(std::int32_t pkMode);
  void SetPlayerKillModeEnable(bool enable);
  void AddInAllTarget(Collider& other);
  void RemoveInAllTarget(const WorldMap_PC_Controller& player);

  static bool CheckPlayer(Ref<SceneObject> t);
  static bool CheckParty(const SceneObject& t);
  static bool CheckMyGuild(const SceneObject& t);
  static bool CheckCounterAttackTarget(const SceneObject& t);

  // if true, only players are targets in modes that allow attacks on players
  bool isPlayerKillModeEnable = false;
  bool isLocalPlayer = false;

 protected:
  void DropTarget(const Collider& other);

 private:
  void ForgetLeftPlayers();
  void JudgePlayers();
  void Judge(Collider& other);
  bool IsTarget(SceneObject& player) const;

  PK_MODE triggerMode = PKM_NORMAL;
  std::vector<Ref<Collider>> playerColliders;
};
