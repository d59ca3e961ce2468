#pragma once
#include "hud/stage/ui_monster_info.h"

struct EventParam;

// The monster that was hit last. It goes some seconds after its gauges have come to rest.
class UI_InGameMonsterInfo : public MonsterGauges {
 public:
  static void Describe(Kind<UI_InGameMonsterInfo>& kind);

  void SetHp(int currentHp, int nextHp, int hpMax, std::string_view name, bool isattack);
  void SetSeen(bool seen);

 private:
  Routine Linger() override;

  Ref<Label> lbl_hp;
};

// Shows each hit on the frame for soldiers or on that for generals.
class UI_InGameSwtichMonsterInfo : public Component {
 public:
  static void Describe(Kind<UI_InGameSwtichMonsterInfo>& kind);
  void OnCreate() override;
  // Hiding has ended the routine that would take the frame away.
  void OnDisable() override { HideBoth(); }

 private:
  void HideBoth();
  void EventGameInitialize(EventParam&) { HideBoth(); }
  void EventMonsterHit(EventParam& event);

  Ref<UI_InGameMonsterInfo> soldier, general;
};
