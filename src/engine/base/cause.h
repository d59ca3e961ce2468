#pragma once
#include <cstdint>

// The player's touch or key that has caused what runs now. Routines, delayed calls and callbacks of requests
// remember it. So code that runs later still knows whether two taps have caused the same thing.
struct Cause {
  std::int64_t number = 0; // counts touches and keys; 0: the player hasn't caused this
  double at = 0; // by Time().unscaledTime
};

inline Cause& PresentCause() {
  static Cause cause;
  return cause;
}

// Sets the present cause until this object is destroyed.
class CausedBy {
 public:
  explicit CausedBy(const Cause& cause) : before(PresentCause()) { PresentCause() = cause; }
  ~CausedBy() { PresentCause() = before; }
  CausedBy(const CausedBy&) = delete;
  CausedBy& operator=(const CausedBy&) = delete;

 private:
  Cause before;
};
