#pragma once
#include <cstdint>

// A pause of AUTO after an order of the player, or a window, has stopped the hero. If the order leads him
// nowhere because it is refused or over at once, he goes on after some seconds.
class Interruption {
 public:
  Interruption(); // remembers the quest that the hero follows

  // Returns true once the hero may go on. Call this in each frame.
  bool IsOver(float seconds, bool isInFight);
  // Makes the hero follow his quest again, which the order may have ended. Returns false if he has none, or
  // if it has been rewarded.
  bool FollowQuestAgain() const;

 private:
  // The hero counts as fighting for 3 seconds. Who reads that he can't leave during a fight can still do it.
  static constexpr float length = 3.5f;

  float secondsLeft = length;
  std::int32_t quest;
};
