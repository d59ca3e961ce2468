#include "player/seen_numbers.h"

#include <fmt/ranges.h>

#include <sstream>

#include "engine/host/store.h"

SeenNumbers::SeenNumbers(std::string_view what, KeyOwner owner) : key(StoreKey(what, owner)) {}

std::vector<std::int32_t> SeenNumbers::Get() const {
  std::istringstream stored(Store().GetText(key));
  std::vector<std::int32_t> numbers;
  for (std::int32_t number = 0; stored >> number;) numbers.push_back(number);
  return numbers;
}

void SeenNumbers::Set(const std::vector<std::int32_t>& numbers) const {
  Store().SetText(key, fmt::to_string(fmt::join(numbers, " ")));
}
