#pragma once
#include "practice/world_service.h"

// The server's own people: they stroll about, answer when they are asked, and follow a party that they join.
namespace practice {

struct Party;
class Zone;
class ZoneHero;
class ZoneObject;

// How all of them answer. The news say how it changes.
enum class Mood { Agrees, Refuses, IsSilent };
Mood& MoodOf(WorldService& world);
// They take a moment to think. Who is silent never answers.
void AskPerson(WorldService& world, std::function<void(bool agrees)> answer);

// The first with a client; null when there is none.
std::shared_ptr<Player> WhomPeopleFollow(const Party& party);

using Company = std::vector<std::shared_ptr<Player>>;
// He keeps beside the guest, fights whatever fights one of the company, and gets up again when he has fallen.
void Accompany(WorldService& world, WorldGuest& guest, const Company& company,
               const std::shared_ptr<Player>& person, double seconds);

// A step towards the enemy, or a blow; then he waits for so long.
double Fight(Zone& zone, ZoneHero& hero, const ZoneObject& enemy);
// A step on the way; true once he is there. They know no obstacles: scenes keep the ground free.
bool Walk(WorldService& world, Place& place, Player& person, vector2 goal, double seconds);
// Beside that spot, at once, from wherever he was.
void BringTo(WorldService& world, Place& place, const std::shared_ptr<Player>& person, vector2 spot);
// Where he stands now is where he goes back to when his party ends.
void SetHome(WorldService& world, Player& person);
bool IsAtHome(Player& person, const Place& place); // whether he belongs there
void GoHome(WorldService& world, const std::shared_ptr<Player>& person);
// In the chat of his new party.
void SayHello(WorldService& world, const std::shared_ptr<Player>& person);

} // namespace practice
