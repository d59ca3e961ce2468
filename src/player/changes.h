#pragma once
#include <cstdint>
#include <functional>

class Component;

// A part of the player's data that has changed. The new values aren't passed along: read them from the
// record.
enum class Change : std::int32_t {
  Purse,
  Bag, // including which items are worn, locked or marked as new
  NewItem,
  QuickSlots,
  Level, // including the experience within the level
  Power,
  Skills,
  Titles,
  Goal, // where the hero goes: a quest or a place
  Gains, // points or a class step that the player hasn't seen yet
  Friends,
  Party,
  PartyHealth,
  Guild,
  GuildWar,
  Journal, // registered items and received rewards
  Shop,
  OtherPlayers, // the server has sent a notice about other players, so lists of them may be out of date
  Attendance, // days on which the player has come
  Day // a new day has begun on the server, or may have while the connection was lost (new_day.h)
};

// Reports that a record has changed. The callbacks for that change run once in the next frame, however often
// this is called before.
void NotifyChanged(Change what);

// Calls `show` after each change, as long as the component exists, even while it is hidden.
void OnChange(Component& hearer, Change what, std::function<void()> show);
