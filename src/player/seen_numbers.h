#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/date.h"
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

// Whether the player has been where a notice leads since it began, also before a restart. Keep it in the
// account's records.
class SeenNotice {
 public:
  explicit SeenNotice(std::string_view name) : name(name) {}

  // Call this at least when the notice begins and ends; it may be called in each frame. The step of time in
  // which `moment` lies tells this notice from the next one.
  void Follow(bool isOn, DateTime moment, std::chrono::minutes step);
  void See();
  bool IsSeen() const { return isSeen; }

 private:
  SeenNumbers Stored() const { return {name, KeyOwner::Account}; }

  std::string_view name;
  std::int32_t present = 0;
  bool isSeen = false;
};
