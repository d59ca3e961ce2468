#pragma once

// Points at the first quest.
// Not built yet.
class UI_TutorialFinger001 {
 public:
  static inline bool showAutoQuestProcess = false; // the player is being asked, so the finger waits
};
