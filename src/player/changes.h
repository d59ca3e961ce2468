#pragma once
#include <cstdint>
#include <functional>

class Component;

// What has changed of what is known of the player. It says no more: whoever shows it reads the record.
enum class Change : std::int32_t {
  Purse,
  Bag, // also what is worn, locked or marked as new
  NewItem,
  QuickSlots,
  Level, // also the experience within it
  Power,
  Skills,
  Titles,
  Gains, // points or a class step that the player hasn't seen yet
  Friends,
  Party,
  PartyHealth,
  Guild,
  GuildWar,
  Quests,
  Journal, // what it has, and of what it takes
  Shop
};

// For whoever keeps such a record. Heard in the next frame, once, however often it is told until then.
void NotifyChanged(Change what);

// Hears for as long as it lives, also while it is hidden.
void OnChange(Component& hearer, Change what, std::function<void()> show);
