#pragma once
#include "engine/scene/component.h"

template <class T>
class Kind;
class PositionTween;
class Widget;

// Button that folds the shortcut menu. Its red dot stands for all dots of the menu. The menu is folded at
// first for players of a low level.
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

  // Whether the menu is folded. Both fields are static, because single play destroys the menu.
  static inline bool isHide = false;
  static inline bool isChosen = false; // the player has folded or unfolded the menu himself

 private:
  void Fold(bool folded);

  Ref<PositionTween> targetMenuTweenPosition,
      menuHideButtonTweenPosition; // from the unfolded to the folded position
  Ref<SceneObject> buttonObj, redDotObj;
  Ref<Widget> frame; // the menu's frame
};
