#include "hud/stage/ui_black_screen.h"

#include "ui/widgets/ui_utility.h"

COMPONENT(UI_BlackScreen);

void UI_BlackScreen::SetEnabled(bool enabled) {
  SetShown(instance, enabled);
}
