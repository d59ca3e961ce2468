#pragma once
#include <array>

#include "engine/scene/routine.h"
#include "world/hero/quick_slot_owner.h"

class WorldMap_PC_Controller;
enum class E_BUTTONS : std::int32_t;

// Uses the potion in the first quick slot of a hero in a field, and the talismans in the others, by a tap or
// automatically.
class HeroQuickSlots : public QuickSlotOwner {
 public:
  explicit HeroQuickSlots(WorldMap_PC_Controller& owner) : hero(owner) {}

  // The player has tapped the slot's button.
  void TapPotion();
  void TapTalisman(E_BUTTONS button, std::uint32_t slot);

  void StartAuto();
  void StopAuto();
  // Both choose whether the hero uses talismans automatically. `ReadSettings` has no effect before the next
  // `StartAuto`.
  void ReadSettings();
  void SwitchTalismans(bool on);
  bool UsesTalismans() const { return usesTalismans; }

  std::array<bool, quickSlots> isRequested{}; // true if the request was sent and isn't answered yet

 private:
  bool Use(std::uint32_t slot);
  bool NeedsPotion() const;
  float HealingIsBlocked();
  bool RenewTalisman(std::uint32_t slot);
  Routine UsePotions();
  Routine UseTalismans();

  WorldMap_PC_Controller& hero; // owns this object
  bool usesTalismans = false; // automatically
  RoutineHandle potions, talismans;
};
