#pragma once

// The Battle of Worlds: heroes of all worlds fight the Sealed King, who is as strong as they are.
namespace practice {

struct Place;
struct Player;
class WorldService;

bool IsBattleOfWorlds(const Place& place);
// Lets a bot attack the king while he fights a player. Returns the seconds to wait before the next call, or 0
// if there is nothing to do for the bot.
double HelpAgainstKing(WorldService& world, Place& place, Player& person);

} // namespace practice
