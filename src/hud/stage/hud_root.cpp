/*
 * Keeps one growing list of tagged objects to hide and show together, and drives alpha tweens for
 * fades.
 */
#include "hud/stage/hud_root.h"

#include "engine/animation/tween.h"
#include "engine/scene/hidden_by.h"
#include "engine/scene/scene.h"

void HudRoot::CollectHideObjects() {
  for (const auto& object : FindObjectsWithTag("CutsceneHideObject")) {
    // The search can run repeatedly. Earlier finds stay listed, so that hidden ones can be shown
    // again.
    if (std::ranges::count(hideObjects, object) == 0) hideObjects.push_back(object);
  }
}

void HudRoot::ShowHideObjects(bool shown) const {
  for (const auto& object : hideObjects) SetHiddenBy(*this, object, !shown);
}

void HudRoot::Fade(Ref<SceneObject> object, bool forward, float seconds) {
  const auto tween = object ? object->Get<AlphaTween>() : nullptr;
  if (!tween) return;
  tween->duration = seconds;
  forward ? tween->Restart() : tween->PlayReverse();
}
