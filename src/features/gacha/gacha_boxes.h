#pragma once
#include <cstdint>
#include <span>

struct Receive_ItemGet;

// Store boxes and beads that monsters have dropped (`userGachaInventoryInfo`). Also update the window of
// boxes and its red dot.
void AddBead(std::span<const std::uint8_t> beads);
void AddItemBox(const Receive_ItemGet& box);
void GachaBoxCheck();
