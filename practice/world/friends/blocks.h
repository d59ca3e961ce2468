#pragma once
#include "practice/world_service.h"

// Players who have blocked one another. `ChatService::HasBlocked` says who has blocked whom.
namespace practice {

// Returns true if one of them has blocked the other. Don't bring them together then.
bool AreApart(WorldService& world, Player& one, Player& other);
// Returns true if the newcomer has blocked a member of the host's party, or a member has blocked him. Then
// he can only join by an invitation. Returns false for its members, who still see their own party.
bool IsShutOut(WorldService& world, Player& host, Player& newcomer);

} // namespace practice
