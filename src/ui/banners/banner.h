#pragma once
#include "ui/popups/common_popup.h"

// Hides banners while its object is shown. Put it on a question that appears by itself, or a banner could
// cover its buttons.
class HidesBanners : public Component {
 public:
  static void Describe(Kind<HidesBanners>&) {}
  void OnCreate() override;
  static bool IsAnyShown();
};

// A notice that the player hasn't asked for. It can't be seen or touched while a window is open.
class Banner : public CommonPopup {
 public:
  void OnCreate() override;

 protected:
  // Call this in every frame. Hides the banner while a window is open, or if `isTaken` says that something
  // else is in its place. Returns true while it is hidden.
  bool YieldsToWindows(bool isTaken = false);
};
