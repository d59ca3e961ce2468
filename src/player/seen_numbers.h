#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "player/store_key.h"

// What the player has last seen of something that a sign calls him to, as numbers: ids, days or amounts. The
// device stores them for the account or its current hero. So a sign that has gone out stays out in the next
// place and after a restart.
class SeenNumbers {
 public:
  SeenNumbers(std::string_view what, KeyOwner owner);

  // Returns an empty list if the player has seen nothing yet.
  std::vector<std::int32_t> Get() const;
  void Set(const std::vector<std::int32_t>& numbers) const;

 private:
  std::string key;
};
