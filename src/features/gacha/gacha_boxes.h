#pragma once
#include <cstdint>
#include <span>

struct Receive_ItemGet;

// Boxes and beads that monsters left. The bag keeps them (`userGachaInventoryInfo`); their window and the red
// dot follow.
void AddBead(std::span<const std::uint8_t> beads);
void AddItemBox(const Receive_ItemGet& box);
void GachaBoxCheck();
