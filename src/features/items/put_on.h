#pragma once
#include "player/items/shared_item.h"

struct BaseEquipItem;

// Puts on a piece where it was offered, and tells how much power that brings.
void PutOn(const BaseEquipItem& piece);
// One for each part at most, into that set.
void PutOnAll(const SharedItems& pieces, std::int32_t set);
// What has just been put on is about to change the hero's power.
void ShowPowerGain();
