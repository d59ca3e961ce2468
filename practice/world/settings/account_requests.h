#pragma once
#include "practice/world_service.h"

namespace practice {

// Returns true if the client's account has registered an e-mail address.
bool HasEmail(const WorldService& world, const WorldClient& client);

} // namespace practice
