#pragma once
#include "engine/scene/component.h"

template <class T>
class Kind;
class PositionTween;
class Widget;

// Folds the shortcut menu away, and bears one red dot for all of its. A newcomer finds it folded.
class UI_Shortcut_MMO_HideButton : public Component {
 public:
  static void Describe(Kind<UI_Shortcut_MMO_HideButton>& kind);
  void OnCreate() override;

  void OnClick();
  void SetMenuState();
  void ShowMenu() { Fold(false); }
  void HideMenu();
  void SetRedDot(bool isShow);
  void SetButtonPosition();

  bool isHide = false;

 private:
  void Fold(bool folded);

  bool isChosen = false; // the player has said how he wants it
  Ref<PositionTween> targetMenuTweenPosition, menuHideButtonTweenPosition; // both from unfolded to folded
  Ref<SceneObject> buttonObj, redDotObj;
  Ref<Widget> frame; // of the menu
};
