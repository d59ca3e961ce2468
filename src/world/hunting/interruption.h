#pragma once
#include <cstdint>

// Pause of AUTO, the mode in which the hero hunts or gathers automatically. It begins when a window or an
// order of the player stops the hero. If the order doesn't lead him away, he continues after some seconds.
class Interruption {
 public:
  Interruption(); // remembers the quest that the hero follows

  // Returns true once the hero may continue. Call this in each frame, with the frame's length.
  // A running lesson restarts the time. So does a question to the player, unless the hero is in a fight.
  bool IsOver(float seconds, bool isInFight);
  // Makes the hero follow that quest again, because the order may have ended it. Doesn't do so if he follows
  // another one whose monsters are here. Returns false if he doesn't follow the old quest afterwards.
  bool FollowQuestAgain() const;

 private:
  // The hero counts as fighting for 3 seconds after the last hit. The pause is longer, so a player who reads
  // that the hero can't leave during a fight has time to try again.
  static constexpr float length = 3.5f;

  float secondsLeft = length;
  std::int32_t quest; // quest that the hero followed when the pause began
};
