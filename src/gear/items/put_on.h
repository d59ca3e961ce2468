#pragma once
#include "player/items/shared_item.h"

struct BaseEquipItem;

// Returns true if wearing the piece would bind it to the player's account.
bool BindsWhenWorn(const BaseEquipItem& piece);
bool AnyBindsWhenWorn(const SharedItems& pieces);
// Requests to put on an item, and shows how much power the hero gains. Doesn't ask the player first, so the
// window must already show a note if the item `BindsWhenWorn`.
void PutOn(const BaseEquipItem& piece);
// Requests to put the items into the hero's set. There may be only one item for each part.
void PutOnAll(const SharedItems& pieces, std::int32_t set);
// Same, but asks the player first if wearing them would bind a piece to him.
void AskToPutOnAll(const SharedItems& pieces, std::int32_t set);
// Waits for the hero's new power and shows the gain. Call it after a request that changes his equipment.
void ShowPowerGain();
