#pragma once
#include <cstdint>
#include <map>

enum class E_BUTTONS : std::int32_t;

// What cools on the hero's pad, by RealTime(). ThisHero().Of<CoolTimes>() is that of the hero who plays.
class CoolTimes {
 public:
  struct CoolTime {
    double end = 0;
    float seconds = 0; // all of it
  };

  void Start(E_BUTTONS button, float seconds);
  void End(E_BUTTONS button) { started.erase(button); }

  // Also for half a second afterwards, so that the server is ready too.
  bool Cools(E_BUTTONS button) const;
  bool IsAnyCooling() const;
  // Whether its button looks ready, without that half second: from then on a tap counts.
  bool IsReady(E_BUTTONS button) const;
  // Since the last of each button, whether it has ended or not.
  const std::map<E_BUTTONS, CoolTime>& All() const { return started; }

 private:
  std::map<E_BUTTONS, CoolTime> started;
};
