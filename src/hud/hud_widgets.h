#pragma once
#include <string_view>

#include "combat/team/stage_hero.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "ui/widgets/ui_utility.h"

// What the pieces of the HUD do to their widgets. A layout may leave any of them out.

// Only the widget: its object stays as it is.
void SetDrawn(Ref<Component> widget, bool drawn);
void SetFill(Ref<Sprite> gauge, float fill);
float FillOf(Ref<Sprite> gauge);
// Empties it from frame to frame; a full one takes so many seconds.
Routine Drain(Ref<Sprite> gauge, float seconds);
void SetText(Ref<Label> label, std::string_view text);
// "1,234/5,000".
std::string HealthText(int hp, int hpMax);
// Shows the text until the balloon has faded. One that is shown keeps its text.
void ShowBalloon(Ref<SceneObject> balloon, std::string_view text);
// Of a picture in the atlas "HUD" or "HUD01". One whose name has that ending wins, in whichever of them it
// lies.
std::string TranslatedSpritePath(std::string_view atlas, std::string_view name, std::string_view ending);
