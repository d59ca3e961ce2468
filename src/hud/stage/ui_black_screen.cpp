/*
 * Forwards static calls to the screen object created last, so callers need no reference of their
 * own.
 */
#include "hud/stage/ui_black_screen.h"

#include "engine/widgets/widget.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_BlackScreen);

void UI_BlackScreen::SetEnabled(bool enabled) {
  SetShown(instance, enabled);
}

float UI_BlackScreen::Alpha() {
  const auto panel = instance ? instance->Object().Get<Panel>() : nullptr;
  // An object without a Panel counts as transparent too.
  return panel ? panel->Alpha() : 0;
}

void UI_BlackScreen::SetAlpha(float alpha) {
  if (const auto panel = instance ? instance->Object().Get<Panel>() : nullptr) panel->SetAlpha(alpha);
}
