#pragma once
#include "engine/scene/component.h"

template <class T>
class Kind;
class PositionTween;
class Widget;

// Button that folds the shortcut menu. Its red dot stands for all dots of the menu.
class UI_Shortcut_MMO_HideButton : public Component {
 public:
  static void Describe(Kind<UI_Shortcut_MMO_HideButton>& kind);
  void OnCreate() override;

  void OnClick();
  void SetMenuState();
  void ShowMenu() { Fold(false); }
  void HideMenu() { Fold(true); }
  void SetRedDot(bool isShow);
  void SetButtonPosition();

  static inline bool isHide = false; // the menu is folded; static, because single play destroys the menu

 private:
  void Fold(bool folded);

  Ref<PositionTween> targetMenuTweenPosition,
      menuHideButtonTweenPosition; // from the unfolded to the folded position
  Ref<SceneObject> buttonObj, redDotObj;
  Ref<Widget> frame; // the menu's frame
};
