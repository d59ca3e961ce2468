/*
 * Passes the press and release of one button on to another below it. OnCreate finds that button
 * and listens to the touch area of its own object.
 */
#include "ui/widgets/small_widgets.h"

#include "engine/host/input.h"
#include "engine/widgets/button.h"
#include "engine/widgets/touch_area.h"

COMPONENT(UI_ButtonLinkChildUIButton);

void UI_ButtonLinkChildUIButton::Describe(Kind<UI_ButtonLinkChildUIButton>& kind) {
  kind.Operation("OnPressListener", &UI_ButtonLinkChildUIButton::OnPressListener);
}

void UI_ButtonLinkChildUIButton::OnCreate() {
  for (const Ref<Button>& button : Object().GetAllBelow<Button>(true)) {
    // Skips the object's own button. If there are several others, the last one found is used.
    if (&button->Object() != &Object()) child = button;
  }
  const auto area = Object().Get<TouchArea>();
  if (!area) return;
  area->press.Add(*this, [this] { OnPressListener(true); });
  area->release.Add(*this, [this] { OnPressListener(false); });
}

void UI_ButtonLinkChildUIButton::OnPressListener(bool isPressed) {
  if (child) isPressed ? child->OnPress({}) : child->OnRelease({});
}
