#pragma once
#include "engine/scene/object.h"

// What both roots of a stage's HUD do to all of it at once.
class HudRoot : public Component {
 protected:
  // Takes note of what is shown and has the tag "CutsceneHideObject".
  void CollectHideObjects();
  void ShowHideObjects(bool shown) const;
  // Plays the object's fade, if it has one: forward over the whole way, or back from where it stands.
  static void Fade(Ref<SceneObject> object, bool forward, float seconds);

  std::vector<Ref<SceneObject>> lst_hideObject;
};
