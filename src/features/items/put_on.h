#pragma once

struct BaseEquipItem;

// Puts on a piece where it was offered, and tells how much power that brings.
void PutOn(const BaseEquipItem& piece);
// What has just been put on is about to change the hero's power.
void TellPowerRise();
