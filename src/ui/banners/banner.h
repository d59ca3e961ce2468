#pragma once
#include "ui/popups/common_popup.h"

// A notice that the player hasn't asked for. It can't be seen or touched while a window is open.
class Banner : public CommonPopup {
 public:
  void OnCreate() override;

  // Banners are also hidden while this object is shown. A field sets it to the choices of a dead hero, which
  // banners would cover.
  static inline Ref<SceneObject> choices;

 protected:
  // Call this in every frame. Hides the banner while a window is open, or if `isTaken` says that something
  // else is in its place. Returns true while it is hidden.
  bool YieldsToWindows(bool isTaken = false);
};
