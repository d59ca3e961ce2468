#pragma once
#include "ui/popups/questions.h"

// Blocks all touches as long as it exists. Keep it in an optional to lower it earlier, but never in a popup's
// callback: the event of the popup keeps that for longer.
// The nearer `alpha` is to 1, the darker the cover.
class TouchCover {
 public:
  explicit TouchCover(float alpha = lightest) {
    CommonMethod::CreateEventControllInputLimitation(true, alpha);
  }
  TouchCover(const TouchCover&) = delete;
  TouchCover& operator=(const TouchCover&) = delete;
  ~TouchCover() { CommonMethod::CreateEventControllInputLimitation(false, lightest); }

 private:
  static constexpr float lightest = 0.1f;
};
