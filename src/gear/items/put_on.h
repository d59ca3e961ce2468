#pragma once
#include "player/items/shared_item.h"

struct BaseEquipItem;

// Requests to put on an item, and shows how much power the hero gains.
void PutOn(const BaseEquipItem& piece);
// Requests to put the items into the hero's set. There may be only one item for each part.
void PutOnAll(const SharedItems& pieces, std::int32_t set);
// Waits for the hero's new power and shows the gain. Call it after a request that changes his equipment.
void ShowPowerGain();
