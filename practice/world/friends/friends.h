#pragma once
#include "practice/world_service.h"

namespace practice {

// Sends a friend request. Bots answer it after a moment.
void AskToBeFriends(WorldService& world, const std::shared_ptr<Player>& asker,
                    const std::shared_ptr<Player>& other);
bool AreFriends(WorldService& world, const std::shared_ptr<Player>& player,
                const std::shared_ptr<Player>& other);

} // namespace practice
