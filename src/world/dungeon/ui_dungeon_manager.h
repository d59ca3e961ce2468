#pragma once
#include <cstdint>

#include "engine/scene/object.h"

template <class T>
class Kind;
class UI_Dungeon_AddMission;
class UI_Dungeon_Contribution;
class UI_Dungeon_RechargeShield;
class UI_Dungeon_Result;
class UI_Dungeon_Timer;
class UI_Dungeon_ViewSealStone;
class UI_Dungeon_WatchMode;
struct Receive_Indun_AddCondition_Changed;
struct Receive_Indun_AddCondition_Info;
struct Receive_Indun_Success;

enum class E_UIResultDungeon : std::int32_t { NONE, FAIL, SUCCESS, RESURRECTION };

// The panels above the HUD in a field dungeon, from the hero's arrival until he leaves.
class UI_DungeonManager : public Component {
 public:
  static inline Ref<UI_DungeonManager> instance;

  static void Describe(Kind<UI_DungeonManager>& kind);
  void OnCreate() override { instance = *this; }
  void OnDestroy() override;

  // If `isDie` is true, hides the joystick, the pad and the hero's name.
  void SetDungeonDie(bool isDie);
  void ActiveWatchMode(bool active);
  std::uint32_t WatchedID() const; // 0 for the player himself
  void OnClick_LeaveDungeon();
  static void SendFieldAccept();

  // The course of the dungeon: its tasks, contributions and seal stones.
  void BeginDungeon(std::int32_t dungeon) const;
  void ShowDungeonDescTooltip(std::int32_t dungeon) const;
  void InitAddMission(const Receive_Indun_AddCondition_Info& missions);
  void SetAddMissionValue(const Receive_Indun_AddCondition_Changed& change);
  // `memberKey` is the key of a party's member, or 0 for the player himself.
  void InitContribution(int index, std::int64_t memberKey) const;
  void SetContribution(std::int64_t memberKey, std::uint32_t value) const;
  void AddActivateSealStone(std::uint32_t objectID, std::int32_t dungeon, std::uint32_t gimmickID) const;
  void SetActivateSealStone(std::uint32_t objectID, bool isOn) const;

  // The boss. The gauge of his shield replaces the extra tasks.
  void SwitchAddMission() const { ShowShield(false); }
  void SwitchShieldGauge() const { ShowShield(true); }
  void SetUI_ShieldHp(int hp, int maxHp) const;
  void OpenShieldTimer(std::uint32_t seconds) const;
  void CloseShieldTimer() const;

  // The dungeon's end and its result.
  void InitDungeonSuccess(const Receive_Indun_Success& success);
  void InitDungeonFail();
  void ActiveResult(E_UIResultDungeon result);
  void DestroyDungeonManager() { Object().Destroy(); }

  Ref<UI_Dungeon_AddMission> ui_addMission;
  std::uint32_t boss_object_id = 0;
  bool isWatch = false;
  bool isDungeonClear = false; // the dungeon has been won or lost

 private:
  void ShowShield(bool isShield) const;
  void ShowClearMessage() const;

  Ref<UI_Dungeon_WatchMode> watchMode;
  Ref<UI_Dungeon_Result> resultPanel;
  Ref<UI_Dungeon_RechargeShield> shieldGauge;
  Ref<UI_Dungeon_Contribution> contributionPanel;
  Ref<UI_Dungeon_ViewSealStone> sealStonePanel;
  Ref<UI_Dungeon_Timer> shieldTimer;
  Ref<SceneObject> courseObject; // everything that is hidden to show the result
  E_UIResultDungeon result = E_UIResultDungeon::NONE;
  bool isDead = false;
};
