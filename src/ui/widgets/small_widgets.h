#pragma once
#include "engine/scene/kind.h"

class Button;

// Shows a button below its own as pressed while its own is pressed.
class UI_ButtonLinkChildUIButton : public Component {
 public:
  static void Describe(Kind<UI_ButtonLinkChildUIButton>& kind);
  void OnCreate() override;

  void OnPressListener(bool isPressed);

 private:
  Ref<Button> child;
};
