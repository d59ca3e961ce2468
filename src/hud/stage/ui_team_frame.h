#pragma once
#include "hud/ui_hero_frame.h"

class Button;
class PositionTween;
class UnitData;

// Frame that shows the hero in play, and the partner to swap with.
class UI_TeamFrame : public UI_HeroFrame {
 public:
  static void Describe(Kind<UI_TeamFrame>& kind);
  void OnCreate() override;
  void OnStart() override;

  // Updates the frame with the data of the hero in play.
  virtual void SetCurrentUnitInfoData() = 0;
  void ChangeProfile_DemonForm(E_CHARACTER character);

  // `from` has left the fight, and is the partner now.
  void Swap(E_CHARACTER from, E_CHARACTER to);
  void VisibleSwap(bool isVisible);
  void EnableSwapButton(bool isEnabled);
  void SetBtnSwapSprite(std::string_view spriteName);

 protected:
  Ref<Sprite> faceSwapSprite, hpGageSwap;
  Ref<Sprite> coolTimeSwapSprite, bgCoolTimeSwapSprite;
  Ref<Button> swapButton;
  Ref<PositionTween> twn_info, infoSwapTween;

 private:
  // Returns the component that runs routines which must continue while the frame is hidden.
  Component& Stage();
  void OnClickSwap();
  Routine ShowSwap(E_CHARACTER from, E_CHARACTER to);
  static Routine CoolSwap(Ref<UI_TeamFrame> frame);
  static Routine HealPartner(Ref<UnitData> partner, Ref<Sprite> gauge);

  RoutineHandle swapCooling, partnerHealing;
};
