#pragma once
#include "ui/popups/common_popup.h"

// A notice that came unasked: while something is open, it can be neither seen nor touched.
class Banner : public CommonPopup {
 protected:
  // To be asked in every frame; true meanwhile. Also while something else has its place.
  bool YieldsToWindows(bool isTaken = false);
};
