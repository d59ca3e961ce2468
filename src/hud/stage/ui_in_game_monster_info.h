#pragma once
#include "hud/stage/ui_monster_info.h"

struct EventParam;

// Shows the monster that was hit last. Disappears some seconds after its gauges have stopped moving.
class UI_InGameMonsterInfo : public MonsterGauges {
 public:
  static void Describe(Kind<UI_InGameMonsterInfo>& kind);

  void SetHp(int currentHp, int nextHp, int hpMax, std::string_view name, bool isattack);
  void SetSeen(bool seen);

 private:
  Routine Linger() override;

  Ref<Label> hpLabel;
};

// Shows each hit in the frame for soldiers or in the frame for generals.
class UI_InGameSwtichMonsterInfo : public Component {
 public:
  static void Describe(Kind<UI_InGameSwtichMonsterInfo>& kind);
  void OnCreate() override;
  // Hide both frames: the routine that would have hidden them ends when this object is hidden.
  void OnDisable() override { HideBoth(); }

 private:
  void HideBoth();
  void EventGameInitialize(EventParam&) { HideBoth(); }
  void EventMonsterHit(EventParam& event);

  Ref<UI_InGameMonsterInfo> soldier, general;
};
