#pragma once
#include "engine/base/date.h"
#include "practice/memory/state_codec.h"

namespace practice {

// Generates ids that are never reused, not even after a restart.
class Numbering {
 public:
  explicit Numbering(std::uint64_t last) : last(last) {}

  // Skips all ids that may be in use if the saved number is lost. The present time in milliseconds is higher
  // than any of them.
  void PassAll() {
    const auto now = std::chrono::floor<std::chrono::milliseconds>(UniversalNow().time_since_epoch());
    last = std::max(last, static_cast<std::uint64_t>(now.count()));
  }

  std::uint64_t Next() { return ++last; }
  void Layout(StateCodec& io) {
    std::uint64_t saved = last;
    io(saved);
    last = std::max(last, saved);
  }

 private:
  std::uint64_t last;
};

} // namespace practice
