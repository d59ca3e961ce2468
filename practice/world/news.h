#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// What the real servers of world and chat say unasked in the course of a day, and these when a test or a
// person wants it.
namespace practice {

class WorldService;
struct Player;
struct WorldGuest;

// A feature has one of these for each thing that it can say.
struct News {
  using Tell = void (*)(WorldService&, WorldGuest&);
  News(std::string_view name, Tell tell);
};

// To all whose hero stands in a place. False for a name that no news has.
bool TellNews(WorldService& world, std::string_view name);
std::string NewsNames();

// Buffs of an event, which change the shop for a while. 1 lowers prices, 2 lifts a limit.
bool HasSpecialBuff(Player& player, std::uint16_t buff);
// Returns false if the player doesn't have the buff.
bool EndSpecialBuff(Player& player, std::uint16_t buff);

} // namespace practice
