#pragma once
#include <cstdint>

#include "engine/base/ref.h"

class NavController;
class SceneObject;
class WorldMap_PC_Controller;
enum class QuestTitleType : std::int32_t;

enum class E_AutoHuntingMode : std::int32_t { NONE, NORMAL, USE_SKILL, GATHER };

// Lets the player's hero hunt and gather by himself.
// Not built yet.
class WorldMap_PC_AutoHunting {
 public:
  void Initialize(WorldMap_PC_Controller& /*hero*/, Ref<NavController> /*navigation*/) {}
  void Update() {}
  void Start(QuestTitleType /*questType*/, std::int32_t /*targetID*/) {}
  void Stop() {}
  void Pause() {}
  void AutoRestart() {}
  void Reset(bool /*all*/) {}
  void DestroyEffect() {}
  void ChangeTarget(Ref<SceneObject> /*target*/) {}
  void UpdateTargetList() {}
  void UpdateAutoHuntingMode() {}
  void UpdateAutoCollect() {}
  void UpdateFindMode(bool /*questMonsters*/) {}
  void SetHuntingMode(int /*battleType*/) {}
  bool IsAutoHuntingMode() const { return false; }
  bool IsAutoMode() const { return false; }

  Ref<SceneObject> GetTarget() const { return {}; }
  void ShortAttack() {}
  void LongAttack() {}

  bool isAuto = false, isPause = false;
  E_AutoHuntingMode huntingMode = E_AutoHuntingMode::NONE;
};
