#pragma once
#include "engine/scene/kind.h"
#include "engine/scene/object.h"

// The windows of a field dungeon.
// Not built yet.
class UI_DungeonManager : public Component {
 public:
  static inline Ref<UI_DungeonManager> instance;

  static void Describe(Kind<UI_DungeonManager>&) {}
  void OnCreate() override { instance = *this; }
  void SetDungeonDie(bool /*isDead*/) {}
  void SetUI_ShieldHp(int /*hp*/, int /*maxHp*/) {}
  void SwitchShieldGauge() {}
  void ActiveWatchMode(bool on) { isWatch = on; }
  void InitContribution(int /*row*/, std::uint32_t /*objectID*/, std::uint32_t /*value*/) {}
  void InitShieldGauge(int /*hp*/, int /*maxHp*/) {}
  void ShowShieldGauge() {}
  void AddActivateSealStone(std::uint32_t /*objectID*/, std::int32_t /*dungeonID*/,
                            std::uint32_t /*gimmickID*/) {}
  void SetActivateSealStone(std::uint32_t /*objectID*/, bool /*isOn*/) {}
  std::uint32_t WatchedID() const { return 0; } // the player whom a dead hero watches
  void ShowAddMission() {}
  void SwitchAddMission() {}
  void OpenShieldTimer(std::uint32_t /*seconds*/) {}
  void CloseShieldTimer() {}
  void ShowResultWindow() {}
  void DestroyDungeonManager() { Object().Destroy(); }
  std::uint32_t boss_object_id = 0;
  bool isWatch = false;
  bool isDungeonClear = false; // it has ended, one way or the other
};
