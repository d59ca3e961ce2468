#pragma once
#include "combat/units/unit_weapon_area.h"
#include "protocol/field/player_kill.h"

class WorldMap_PC_Controller;

// What the player's hero may attack in a field: monsters, and the players whom his mode allows. The list
// holds the units themselves, not their colliders' objects.
class WorldMap_UnitweaponArea : public UnitWeaponArea {
 public:
  static void Describe(Kind<WorldMap_UnitweaponArea>& kind) { kind.Extends<UnitWeaponArea>(); }
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;
  void UpdateTargets_World() override;

  void Initialize(std::int32_t pkMode, bool isLocal);
  // Both empty the list; monsters come back with the next look around.
  void SetAttackMode(std::int32_t pkMode);
  void SetPlayerKillModeEnable(bool enable);
  void AddInAllTarget(Collider& other);
  void RemoveInAllTarget(const WorldMap_PC_Controller& player);

  static bool CheckPlayer(Ref<SceneObject> t);
  static bool CheckParty(const SceneObject& t);
  static bool CheckMyGuild(const SceneObject& t);
  static bool CheckCounterAttackTarget(const SceneObject& t);

  bool isPlayerKillModeEnable = false; // players only, in all modes that have any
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
