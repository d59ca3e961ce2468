#pragma once
#include "hud/stage/ui_team_frame.h"

struct EventParam;

// The player's frame in a stage. Heroes, team and game modes send it events instead of calling it.
class UI_InGameUserInfo : public UI_TeamFrame {
 public:
  static void Describe(Kind<UI_InGameUserInfo>& kind);
  void OnCreate() override;
  void OnStart() override;

  void SetHp(int hp, int hpMax, bool isattack) { ReportHealth(hp, hpMax, isattack); }
  void SetHp_Sub(int hp, int hpMax, bool isattack);
  // Updates the frame if `target` is the active hero or null. Ignores other heroes.
  void SetCurrentUnitInfoData(Ref<SceneObject> target);
  void SetCurrentUnitInfoData() override { SetCurrentUnitInfoData(nullptr); }

 private:
  void EventSwap(EventParam& event);
  void EventVisibleSwap(EventParam& event);
  void EventEnableSwapButton(EventParam& event);
  void EventSetCurrentUnitInfoData(EventParam& event);
  void EventSetHP(EventParam& event);
  void EventSetHPSub(EventParam& event);
  void EventRegisterBuffIcon(EventParam& event);
  void EventUnRegisterBuffIcon(EventParam& event);
  void EventChangeProfile(EventParam& event);
  void EventChangeProfileDemonForm(EventParam& event);
  void EventUpdateBattlePower(EventParam& event);

  Ref<UI_HeroFrame> partner;
  Ref<Label> combatLabel, combatSwapLabel, levelSwapLabel;
};
