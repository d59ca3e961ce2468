#pragma once
#include "engine/base/date.h"
#include "practice/memory/state_codec.h"

namespace practice {

// Numbers that are given once, also by the servers to come.
class Numbering {
 public:
  explicit Numbering(std::uint64_t last) : last(last) {}

  // For when nobody knows which have been given: no server gives as many as milliseconds pass.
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
