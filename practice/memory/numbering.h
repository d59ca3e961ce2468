#pragma once
#include "practice/memory/state_codec.h"

namespace practice {

// Numbers that are given once, also by the servers to come.
class Numbering {
 public:
  explicit Numbering(std::uint64_t last) : last(last) {}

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
