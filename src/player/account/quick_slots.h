#pragma once
#include <array>
#include <cstdint>

// The items in the quick slots, 0 in an empty one. ThisHero().Of<QuickSlots>() are those of the hero who
// plays. A slot that there isn't holds nothing and takes nothing.
class QuickSlots {
 public:
  static constexpr std::uint32_t count = 4;

  std::uint32_t ItemIn(std::uint32_t slot) const { return slot < count ? items[slot] : 0; }
  bool Holds(std::int32_t item) const;

  // For the handlers of the server's messages.
  void Put(std::uint32_t slot, std::uint32_t item);
  void TakeOut(std::uint32_t item); // wherever it lies
  void Clear();

 private:
  std::array<std::uint32_t, count> items{};
};
