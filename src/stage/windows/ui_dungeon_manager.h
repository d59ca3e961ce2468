#pragma once
#include "engine/scene/kind.h"
#include "engine/scene/object.h"

struct Receive_Indun_AddCondition_Changed;
struct Receive_Indun_AddCondition_Info;
struct Receive_Indun_Success;
struct Receive_Indun_Success_Private;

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
  // By the keys of the party's members; 0 for who has none.
  void InitContribution(int /*row*/, std::int64_t /*memberKey*/, std::uint32_t /*value*/) {}
  void SetContribution(std::int64_t /*memberKey*/, std::uint32_t /*value*/) {}
  void InitDungeonSuccess(const Receive_Indun_Success&) {}
  void InitDungeonFail() {}
  void SetNewDungeonResult(const Receive_Indun_Success_Private&) {}
  void ShowDungeonDescTooltip(std::int32_t /*dungeon*/) {}
  void InitDungeonUI(std::int32_t /*dungeon*/, std::uint32_t /*seconds*/) {} // begins to count
  void InitAddMission(const Receive_Indun_AddCondition_Info&) {}
  void SetAddMissionValue(const Receive_Indun_AddCondition_Changed&) {}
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
