#include "world/hero/attention.h"

#include "world/hero/errands.h"

void Attention::Update(const HeroNow& now, double seconds) {
  newsSeconds = now.hasNews ? newsSeconds + seconds : 0;
  sinceInput = now.hasInput ? 0 : sinceInput + seconds;
  peace = now.isScreenTaken ? 0 : peace + seconds;
  isInFight = now.isInFight;
}

bool Attention::HasReadNews() const {
  constexpr double secondsToRead = 8;
  return newsSeconds == 0 || newsSeconds > secondsToRead;
}

// A hero who is only being hit has to leave, or he stands there until he dies.
bool Attention::FightsByHand() const {
  constexpr double longestPause = 6; // seconds between two of the player's blows
  return isInFight && sinceInput < longestPause;
}

bool Attention::IsFree(double secondsOfPeace) const {
  constexpr double secondsToNextTap = 3; // a window would take the taps of a player who taps through the menu
  return peace > secondsOfPeace && sinceInput > secondsToNextTap && !FightsByHand();
}
