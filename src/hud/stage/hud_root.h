#pragma once
#include "engine/scene/object.h"

// Base of the two roots of a stage's HUD: hides or fades the whole HUD.
class HudRoot : public Component {
 protected:
  // Remembers the visible objects with the tag "CutsceneHideObject".
  void CollectHideObjects();
  void ShowHideObjects(bool shown) const;
  // Plays the object's fade, if it has one: forward from its start, or backward from its present opacity.
  static void Fade(Ref<SceneObject> object, bool forward, float seconds);

  std::vector<Ref<SceneObject>> hideObjects;
};
