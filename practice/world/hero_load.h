#pragma once
#include "practice/world_service.h"
#include "protocol/hero/hero_load.h"

// What a client is told of its own hero on entering a scene, and the parts of that for later changes.
namespace practice {

// A player's leader as all in the scene see it.
CSPACKET_LOBBY_HEROINFO TownLook(const Player& player, const Placing& placing);
CSPACKET_HEROINFO FieldLook(const Player& player, const Placing& placing);
// Any hero, in no place.
CSPACKET_LOBBY_HEROINFO TownLook(const Hero& hero);

// The hero, then all that it has. The order matters: equipment needs the hero's set, skills and quick slots
// look their items up, and the list of stacks empties that of the tokens.
void SendTownLoad(WorldService& world, WorldGuest& guest, const Placing& placing);
void SendFieldLoad(WorldService& world, WorldGuest& guest, const CSPACKET_HEROINFO& look);

void SendInventory(WorldService& world, WorldGuest& guest); // inventory.cpp
void SendBooks(WorldService& world, WorldGuest& guest);
void SendItemCount(WorldService& world, WorldGuest& guest, std::uint32_t item, int change);
// Puts them on their stack and tells the client.
void ChangeItems(WorldService& world, WorldGuest& guest, std::uint32_t item, int amount);
void SendWealth(WorldService& world, WorldGuest& guest, WealthType currency);
// A new level shows to all who are there.
void GiveExp(WorldService& world, WorldGuest& guest, std::uint64_t exp);
// For an answer that tells the client itself of the new level, if there is one: then this is true.
bool GiveExpSilently(WorldService& world, WorldGuest& guest, std::uint64_t exp);
// What a new level brings, however it was reached: points to spend, power, and now and then a gift.
void SendLevelGains(WorldService& world, WorldGuest& guest);
// The stat and skill points: those that are free, and all.
void SendPoints(WorldService& world, WorldGuest& guest);
void SendQuickSlots(WorldService& world, WorldGuest& guest);
void SendTokens(WorldService& world, WorldGuest& guest); // tokens.cpp
bool IsUnlockedToken(Hero& hero, std::uint64_t piece); // which is listed with the tokens alone
void SendSkills(WorldService& world, WorldGuest& guest); // skills/sets.cpp
// Those on the buttons, with which a hero in a field then fights.
void SendButtons(WorldService& world, WorldGuest& guest);
void SendBattlePower(WorldService& world, WorldGuest& guest); // stat_window.cpp
void SendAdRewards(WorldService& world, WorldGuest& guest); // ads.cpp

} // namespace practice
