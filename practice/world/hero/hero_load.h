#pragma once
#include "practice/world_service.h"
#include "protocol/hero/hero_load.h"

// Messages with which a client loads its own hero when it enters a scene, and those for later changes of
// single parts.
namespace practice {

// `TownLook` and `FieldLook` return the record of a player's leader for other clients in the scene.
CSPACKET_LOBBY_HEROINFO TownLook(const Player& player, const HeroLocation& location);
CSPACKET_HEROINFO FieldLook(const Player& player, const HeroLocation& location);
// Returns the record of any hero, without a position.
CSPACKET_LOBBY_HEROINFO TownLook(const Hero& hero);

// `SendTownLoad` and `SendFieldLoad` send the hero and then everything that he has. Keep that order:
// equipment needs the hero's set, skills and quick slots look up their items, and the list of stacks clears
// the list of tokens.
void SendTownLoad(WorldService& world, WorldClient& client, const HeroLocation& location);
void SendFieldLoad(WorldService& world, WorldClient& client, const CSPACKET_HEROINFO& look);

void SendInventory(WorldService& world, WorldClient& client); // inventory.cpp
void SendBooks(WorldService& world, WorldClient& client);
void SendItemCount(WorldService& world, WorldClient& client, std::uint32_t item, int change);
// Adds the items to their stack, or removes them if the amount is negative, and notifies the client.
void ChangeItems(WorldService& world, WorldClient& client, std::uint32_t item, int amount);
void SendWealth(WorldService& world, WorldClient& client, WealthType currency);
// Adds experience. Clients that see the hero notice a new level by themselves (looks.cpp).
void GiveExp(WorldService& world, WorldClient& client, std::uint64_t exp);
// Adds experience without notifying the hero's own client. Returns true if he has gained a level, which your
// answer then has to contain.
bool GiveExpSilently(WorldService& world, WorldClient& client, std::uint64_t exp);
// Sends what comes with a new level: points to spend, power, and sometimes a gift. Call this each time a hero
// gains a level.
void SendLevelGains(WorldService& world, WorldClient& client);
// Posts the gifts for the levels that the player's hero has reached, each of them once. Call this if he has
// gained a level while his player was offline.
void PostLevelGifts(WorldService& world, Player& player);
// Returns true if the hero was created with a high level, so that he has never gained the lower ones.
bool WasCreatedGrown(const Hero& hero);
// Sends the free and the total stat and skill points.
void SendPoints(WorldService& world, WorldClient& client);
void SendQuickSlots(WorldService& world, WorldClient& client);
void SendTokens(WorldService& world, WorldClient& client); // tokens.cpp
bool IsUnlockedToken(Hero& hero, std::uint64_t piece); // such a piece is only in the list of tokens
void SendSkills(WorldService& world, WorldClient& client); // skills/sets.cpp
// Sends the skills on the buttons, with which a hero fights in a field.
void SendButtons(WorldService& world, WorldClient& client);
void SendBattlePower(WorldService& world, WorldClient& client); // stat_window.cpp
void SendAdRewards(WorldService& world, WorldClient& client); // ads.cpp

} // namespace practice
