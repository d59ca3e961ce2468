#pragma once
#include "engine/base/game_time.h"

// What the player's hero has begun in a fight, from the press until his hands are free again. What the server
// leaves unanswered lapses, or he would never strike again.
class AttackUnderWay {
 public:
  enum class Kind { None, Blow, Charge, Skill, Grab };
  static constexpr double patience = 3; // seconds

  void Await(Kind asked) {
    kind = asked;
    awaitsSince = Time().time;
  }
  void Answered() { awaitsSince.reset(); }
  // Whatever he has asked for.
  void Begin(Kind begun) {
    kind = begun;
    Answered();
  }
  void End() { Begin(Kind::None); }
  template <class... Kinds>
  void EndOf(Kinds... kinds) {
    if (Is(kinds...)) End();
  }

  explicit operator bool() const { return kind != Kind::None; }
  template <class... Kinds>
  bool Is(Kinds... kinds) const {
    return ((kind == kinds) || ...);
  }
  bool Awaits() const { return awaitsSince.has_value(); }
  bool HasLapsed() const { return awaitsSince && Time().time - *awaitsSince > patience; }

 private:
  Kind kind = Kind::None;
  std::optional<double> awaitsSince;
};
