#pragma once
#include <cstdint>
#include <map>

enum class E_BUTTONS : std::int32_t;

// Cooldowns of the buttons on the hero's pad, measured by RealTime(). ThisHero().Of<CoolTimes>() has those of
// the current hero.
class CoolTimes {
 public:
  struct CoolTime {
    double end = 0;
    float seconds = 0; // whole length of the cooldown
  };

  void Start(E_BUTTONS button, float seconds);
  void End(E_BUTTONS button) { started.erase(button); }
  void Shorten(E_BUTTONS button, float seconds);

  // Returns true until half a second after the end, so that the server is ready, too.
  bool Cools(E_BUTTONS button) const;
  bool IsAnyCooling() const;
  // Returns true as soon as the cooldown has ended. From then on the button looks ready, and a tap counts.
  bool IsReady(E_BUTTONS button) const;
  // The last cooldown of each button, whether it has ended or not.
  const std::map<E_BUTTONS, CoolTime>& All() const { return started; }

 private:
  std::map<E_BUTTONS, CoolTime> started;
};
