#pragma once
#include "engine/scene/kind.h"

class Button;

// Passes the pressed look of its button on to a button below it.
class UI_ButtonLinkChildUIButton : public Component {
 public:
  static void Describe(Kind<UI_ButtonLinkChildUIButton>& kind);
  void OnCreate() override;

  void OnPressListener(bool isPressed);

 private:
  Ref<Button> child;
};
