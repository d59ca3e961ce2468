#pragma once
#include "engine/base/game_time.h"

// The attack of the player's hero, from the press of the button until he can act again. If the server doesn't
// answer within `patience`, the attack lapses, or the hero could never attack again.
class AttackUnderWay {
 public:
  enum class Kind { None, Blow, Charge, Skill, Grab };
  static constexpr double patience = 3; // seconds

  void Await(Kind asked) {
    kind = asked;
    awaitsSince = Time().time;
  }
  void Answered() { awaitsSince.reset(); }
  // Notes that an attack has begun. It may be another one than the hero has asked for.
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
