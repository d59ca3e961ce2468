#pragma once
#include <optional>
#include <utility>
#include <vector>

#include "protocol/wire/packet.h"

namespace practice {

// State of a client: the last content of a list that the server sends again after each change. Features then
// only change their data, and notify nobody.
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
