#pragma once
#include "practice/realm.h"
#include "protocol/hero/hero.h"

namespace practice {

// What a player has chosen to hide from others.
bool Hides(const Player& player, ClientUserOptionSwitch what);

} // namespace practice
