#pragma once
#include "practice/realm.h"
#include "protocol/hero/hero.h"

namespace practice {

// Returns true if the player has chosen to hide that from others.
bool Hides(const Player& player, ClientUserOptionSwitch what);

} // namespace practice
