#pragma once
#include <string_view>

#include "combat/team/stage_hero.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "ui/widgets/ui_utility.h"

// Small functions for the widgets of the HUD. They accept null, since a layout may omit any widget.

// Shows or hides only the widget; its object stays active.
void SetDrawn(Ref<Component> widget, bool drawn);
void SetFill(Ref<Sprite> gauge, float fill);
float FillOf(Ref<Sprite> gauge);
// Empties the gauge over several frames. A full gauge takes that many seconds.
Routine Drain(Ref<Sprite> gauge, float seconds);
void SetText(Ref<Label> label, std::string_view text);
// Returns a text such as "1,234/5,000".
std::string HealthText(int hp, int hpMax);
// Shows the text until the balloon has faded. If the balloon is shown already, it keeps its old text.
void ShowBalloon(Ref<SceneObject> balloon, std::string_view text);
// Returns the path of a picture in the atlas "HUD" or "HUD01". Prefers the picture whose name ends with the
// language's suffix, in either atlas.
std::string TranslatedSpritePath(std::string_view atlas, std::string_view name, std::string_view ending);
