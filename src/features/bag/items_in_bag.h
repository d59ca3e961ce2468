#pragma once
#include "player/items/game_item.h"

// What the player owns, for the sources of the bag's window.
inline GameItem& Bag() {
  return *GameItem::instance;
}
