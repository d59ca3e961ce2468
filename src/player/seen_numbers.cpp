/*
 * Stores lists of numbers as text on the device, and uses one such number to remember whether the
 * present notice was seen.
 */
#include "player/seen_numbers.h"

#include <fmt/ranges.h>

#include <sstream>

#include "engine/host/store.h"

SeenNumbers::SeenNumbers(std::string_view what, KeyOwner owner) : key(StoreKey(what, owner)) {}

std::vector<std::int32_t> SeenNumbers::Get() const {
  std::istringstream stored(Store().GetText(key));
  std::vector<std::int32_t> numbers;
  // Stops at the end or at the first text that isn't a number, so an empty text gives an empty
  // list.
  for (std::int32_t number = 0; stored >> number;) numbers.push_back(number);
  return numbers;
}

void SeenNumbers::Set(const std::vector<std::int32_t>& numbers) const {
  Store().SetText(key, fmt::to_string(fmt::join(numbers, " ")));
}

void SeenNotice::Follow(bool isOn, DateTime moment, std::chrono::minutes step) {
  // Numbers the steps since the epoch, with 0 for "off". With a step of 60 minutes, 150 minutes
  // after the epoch gives 2, and so does 179.
  const auto occasion = isOn ? static_cast<std::int32_t>(moment.time_since_epoch() / step) : 0;
  // The store is read only when the number changes, which keeps calls in each frame cheap.
  if (std::exchange(present, occasion) == occasion) return;
  isSeen = present != 0 && Stored().Get() == std::vector{present};
}

void SeenNotice::See() {
  // Without a notice, isSeen stays as it is. The exchange makes repeated calls write to the store
  // just once.
  if (present == 0 || std::exchange(isSeen, true)) return;
  Stored().Set({present});
}
