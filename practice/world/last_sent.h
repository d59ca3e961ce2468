#pragma once
#include <optional>
#include <utility>
#include <vector>

#include "protocol/wire/packet.h"

namespace practice {

// Stores which content of a list a client has received last. The server compares the list with it, and sends
// the list again after a change. Get it with `client.Of<LastSent<List>>()`.
template <class List>
class LastSent {
 public:
  // Call this at each update. Returns true once a second.
  bool IsDue(double seconds) {
    if ((secondsToNext -= seconds) > 0) return false;
    secondsToNext = 1;
    return true;
  }
  // Stores the content, and returns true if it has changed. Leave out what changes all the time.
  bool Store(List content) {
    auto now = Encode(content);
    return std::exchange(bytes, now) != now;
  }
  bool IsEmpty() const { return !bytes; } // true until `Store` was called

 private:
  double secondsToNext = 0;
  std::optional<std::vector<std::uint8_t>> bytes;
};

} // namespace practice
