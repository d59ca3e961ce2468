#pragma once
#include "practice/world_service.h"

namespace practice {

// The server's own people answer by themselves.
void AskToBeFriends(WorldService& world, const std::shared_ptr<Player>& asker,
                    const std::shared_ptr<Player>& other);
bool AreFriends(Player& player, const Player& other);

} // namespace practice
