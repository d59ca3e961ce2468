#pragma once
#include "practice/world_service.h"

// Behaviour of bots: they stroll, answer players, and follow the party that they join.
namespace practice {

struct Party;
class Zone;
class ZoneHero;
class ZoneObject;

// Gives a bot that was only a name until now the equipment of its level.
void Dress(Player& person);
// Gives the bot a new hero of that level and of the same class, with the usual equipment and a title.
void BringUp(Player& person, int level);
// Returns true for a bot that has beaten bosses and found treasures.
bool IsSeasoned(const Player& person);

// How all bots answer. Debug commands change it.
enum class Mood { Agrees, Refuses, IsSilent };
Mood& MoodOf(WorldService& world);
// Calls `answer` after a moment, as if the bot had thought about it. Never calls it if the mood is IsSilent.
void AskPerson(WorldService& world, std::function<void(bool agrees)> answer);

// Returns the first member who is a player, or null if the party has only bots.
std::shared_ptr<Player> LeaderOfBots(const Party& party);

using Company = std::vector<std::shared_ptr<Player>>;
// Keeps the bot beside the client's hero. The bot fights monsters that attack someone in the company, and
// gets up again after a defeat.
void Accompany(WorldService& world, WorldClient& client, const Company& company,
               const std::shared_ptr<Player>& person, double seconds);

// Takes one step towards the enemy or hits it. Returns the seconds to wait before the next call.
double Fight(Zone& zone, ZoneHero& hero, const ZoneObject& enemy);
// Takes one step towards the goal. Returns true when the bot has arrived. Bots don't avoid obstacles, so
// scenes keep the ground free.
bool Walk(WorldService& world, Place& place, Player& person, vector2 goal, double seconds);
// Puts the bot beside that position, from any other place.
void BringTo(WorldService& world, Place& place, const std::shared_ptr<Player>& person, vector2 spot);
// Stores the bot's present position. It returns there when its party ends.
void SetHome(WorldService& world, Player& person);
bool IsAtHome(Player& person, const Place& place); // true if the bot's home is in that place
std::int32_t HomeRegionOf(Player& person); // 0 if the bot has no home yet
void GoHome(WorldService& world, const std::shared_ptr<Player>& person);
// Greets the bot's new party in the chat.
void SayHello(WorldService& world, const std::shared_ptr<Player>& person);

} // namespace practice
