#pragma once
#include "engine/scene/component.h"

template <class T>
class Kind;
class PositionTween;

// Folds the shortcut menu away, and bears one red dot for all of its.
class UI_Shortcut_MMO_HideButton : public Component {
 public:
  static void Describe(Kind<UI_Shortcut_MMO_HideButton>& kind);
  void OnCreate() override;

  void OnClick() { Fold(!isHide); }
  void SetMenuState() { Fold(isHide); }
  void ShowMenu() { Fold(false); }
  void HideMenu() { Fold(true); }
  void SetRedDot(bool isShow);
  void SetButtonPosition();

  bool isHide = false;

 private:
  void Fold(bool folded);

  Ref<PositionTween> targetMenuTweenPosition, menuHideButtonTweenPosition; // both from unfolded to folded
  Ref<SceneObject> buttonObj, redDotObj;
};
