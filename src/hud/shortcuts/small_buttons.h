/*
 * Declares the button that switches the camera's view and shows the mode as an icon.
 */
#pragma once
#include "combat/cameras/main_camera_manager.h"
#include "core/settings/game_option.h"

class Button;
class InterfaceCamera;
class Sprite;

// Goes round the camera's three views.
class UI_BtnCamera : public Component {
 public:
  // Static, so the mode belongs to no single button and outlasts each of them.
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
