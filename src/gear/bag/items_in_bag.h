#pragma once
#include "player/items/game_item.h"

// The player's items. For the sources of the character window.
inline GameItem& Bag() {
  return *GameItem::instance;
}
