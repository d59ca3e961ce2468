#pragma once
#include <array>
#include <cstdint>

namespace CommonMethod {

// Show the skills that the player has chosen, or the given ones, on the buttons of the pad.
void UpdateActionButtons(std::int32_t heroId);
void UpdateActionButtons(const std::array<std::uint32_t, 5>& skillIds);

} // namespace CommonMethod
