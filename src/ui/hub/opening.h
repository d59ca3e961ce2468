#pragma once

// When a window opened, and whether the player had just touched something. Otherwise the window has opened by
// itself, and closes by itself if he is away: after a minute, and after some seconds if he has left another
// one unanswered.
class Opening {
 public:
  Opening();
  // For what always opens by itself, such as the result of a stage.
  static Opening ByItself();

  // Returns true if the window has opened by itself, and the player has had his time to answer.
  bool IsUnanswered() const { return SecondsLeft() <= 0; }
  // Returns the seconds until then, if the player stays away. Returns a minute or more if the window only
  // closes by the player's hand.
  double SecondsLeft() const;

 private:
  double openedAt;
  bool cameByItself;
};
