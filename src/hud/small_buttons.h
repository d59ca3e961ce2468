#pragma once
#include "combat/cameras/main_camera_manager.h"
#include "core/settings/game_option.h"

class Button;
class InterfaceCamera;
class Sprite;

// Button that switches to the next of the camera's three views.
class UI_BtnCamera : public Component {
 public:
  static inline MainCameraModeType currMainCameraModeType = MainCameraModeType::NOT_SETTED;

  static void Describe(Kind<UI_BtnCamera>& kind);
  void OnStart() override;

  static void SetMainCameraModeType(MainCameraModeType type);
  void SetBtnIcon(MainCameraModeType type);
  void OnClick_ChangeMode();

 private:
  static void BeginView();

  Ref<Sprite> spriteCamera;
};

// Button that switches between the player's own effects and the effects that he has chosen in the options.
class UI_BtnFxShortcut : public Component {
 public:
  static void Describe(Kind<UI_BtnFxShortcut>& kind);
  void OnFrame() override;

  void Open();
  void Close(); // restores the player's choice from the options
  void OnFxShortcutButton();
  void SetEffectDrawType(bool fromGameOption);

 private:
  Ref<Sprite> sprite;
  bool opened = false, isLocalEffect = false;
};

// Buttons that open the bag and the skills, and one button for each hero.
class UI_SideMenu : public Component {
 public:
  static void Describe(Kind<UI_SideMenu>& kind);

  void ShowBtnItemManagent(bool isShow); // nothing calls this
  void ShowBtnSkillManagent(bool isShow); // nothing calls this
  void OnClickItemManagement();
  void OnClickSkillManagement();
  void OnClickChar1();
  void OnClickChar2();
  void OnClickChar3();

 private:
  Ref<Button> btnItemManagent, btnSkillManagent;
};
