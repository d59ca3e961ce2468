#pragma once
#include <array>
#include <cstdint>

// Items in the hero's quick slots; 0: the slot is empty. ThisHero().Of<QuickSlots>() has those of the current
// hero. Slots that don't exist are always empty.
class QuickSlots {
 public:
  static constexpr std::uint32_t count = 4;

  std::uint32_t ItemIn(std::uint32_t slot) const { return slot < count ? items[slot] : 0; }
  bool Holds(std::int32_t item) const;

  // Only message handlers call these.
  void Put(std::uint32_t slot, std::uint32_t item);
  void TakeOut(std::uint32_t item); // removes the item from every slot
  void Clear();

 private:
  std::array<std::uint32_t, count> items{};
};
