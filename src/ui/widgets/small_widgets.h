#pragma once
#include "engine/scene/kind.h"

class Button;

// Sits on a button. While that button is pressed, also shows the button below its object as pressed.
class UI_ButtonLinkChildUIButton : public Component {
 public:
  static void Describe(Kind<UI_ButtonLinkChildUIButton>& kind);
  void OnCreate() override;

  void OnPressListener(bool isPressed);

 private:
  Ref<Button> child;
};
