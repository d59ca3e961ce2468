#pragma once
#include "player/seen_numbers.h"

// Isn't empty if the player has pressed AUTO on one of his heroes. He needs no lesson on it then.
inline SeenNumbers SeenAutoButton() {
  return {"autoButton", KeyOwner::Account};
}
