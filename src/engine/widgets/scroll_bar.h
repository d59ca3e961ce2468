#pragma once
#include "engine/widgets/progress_bar.h"

// Shows where in a list its window stands: 0 at the start, left or top, 1 at the end.
class ScrollBar : public ProgressBar {
 public:
  static void Describe(Kind<ScrollBar>& kind);

  // The part of the list that can be seen, 0 to 1; with all of it the bar has nothing to show.
  void SetSeen(float part);
  float Seen() const { return seen; }

  void AddParts() override;

  bool vertical = true;

 protected:
  void Show() override;

 private:
  float seen = 1;
};
