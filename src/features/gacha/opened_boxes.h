#pragma once
#include "player/items/shared_item.h"

struct Receive_OpenGacha;

// What boxes from the field have held. The player has it at once, and sees it when they have opened.
struct OpenedBoxes {
  SharedItems contents;
  bool hasGrown = false; // the hero has risen by them
};

OpenedBoxes TakeContents(const Receive_OpenGacha& opened);
void ShowContents(const OpenedBoxes& boxes);
