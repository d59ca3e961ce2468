#pragma once
#include "player/items/shared_item.h"

struct Receive_OpenGacha;

// Contents of boxes from the field. The bag has them at once; the player sees them after the animation.
struct OpenedBoxes {
  SharedItems contents;
  bool hasGrown = false; // true if the hero has reached a new level by opening the boxes
};

OpenedBoxes TakeContents(const Receive_OpenGacha& opened);
void ShowContents(const OpenedBoxes& boxes);
