#pragma once
#include "engine/widgets/progress_bar.h"

// Shows which part of a list is visible: 0 is the start (left or top), 1 is the end.
class ScrollBar : public ProgressBar {
 public:
  static void Describe(Kind<ScrollBar>& kind);

  // Sets the visible fraction of the list, 0 to 1. At 1, the bar has nothing to show.
  void SetSeen(float part);
  float Seen() const { return seen; }

  void AddParts() override;

  bool vertical = true;

 protected:
  void Show() override;

 private:
  float seen = 1;
};
