#pragma once
#include "stage/windows/scale_popup.h"
#include "ui/hub/back_entry.h"

class Button;
class Tween;

// Asks the player whether to continue or to give up. The game may be paused meanwhile.
class UI_Menu_mmo : public ScalePopup {
 public:
  static inline Ref<UI_Menu_mmo> instance;

  static void Describe(Kind<UI_Menu_mmo>& kind);
  void OnCreate() override;

  void Activate();
  void ActivateNonStop() { Grow(); }
  void Deactivate() { Shrink(); }

 private:
  void _Deactive() override;
  void OnClickBtnContinue();
  void OnClickBtnGiveup();
  void OnTouch_Close() {} // a touch beside the menu leaves it open

  Ref<Button> btn_continue, btn_giveup;
};

// The exits of a town or field. Only the one from the field to the town works, and not during a fight.
class UI_SceneExit : public Component {
 public:
  static inline Ref<UI_SceneExit> instance;

  static void Describe(Kind<UI_SceneExit>& kind);
  void OnCreate() override;

  // Also called when another window hides the HUD. The menu must be closed then, because it has no back entry
  // any more.
  void OnDisable() override {
    backEntry.Remove();
    Hide();
  }

  // Shows or hides the menu.
  void OnClickedExit();

 private:
  void Hide() { Object().SetActive(false); }
  void OnClicked_Switch_Top();
  void OnClicked_Switch_Bottom();
  void OnClickGoToLobby();
  void OnClickGoToWorldLobby();
  void OnClickGoToGuildLobby();

  Ref<Tween> alphaLobbyTween;
  BackEntry backEntry;
};

// A menu in the lobby of a game mode. It opens to show the four other game modes.
class UI_SelectStageMenu : public Component {
 public:
  static void Describe(Kind<UI_SelectStageMenu>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 private:
  void OnClick_StageMenu();

  Ref<Tween> scaleMenu;
  BackEntry backEntry;
  bool isOpen = false;
  bool isChangingMode = false; // a change of the game mode has begun
};
