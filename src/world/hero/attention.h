#pragma once

struct HeroNow;

// Tracks what keeps the player busy. The hero opens no window by himself while the player reads, taps or
// fights.
class Attention {
 public:
  static constexpr double ordinaryPeace = 10; // seconds

  // Call this several times a second, with the seconds since the last call.
  void Update(const HeroNow& now, double seconds);
  void EnteredScene() { peace = 0; }

  bool HasReadNews() const; // also returns true if he has had enough time for that
  bool FightsByHand() const;
  // Returns true if he has had some peace since the last page, talk, lesson or question.
  bool HasPeace() const { return peace > ordinaryPeace; }
  // Returns true if he neither fights nor taps, and has had that many seconds of peace.
  bool IsFree(double secondsOfPeace = ordinaryPeace) const;

 private:
  double newsSeconds = 0; // seconds for which he has had news to read; 0: he has none
  double sinceInput = 0;
  double peace = 0; // seconds since the last page, talk, lesson or question ended
  bool isInFight = false;
};
