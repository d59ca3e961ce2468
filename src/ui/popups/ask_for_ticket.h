#pragma once
#include <cstdint>

#include "core/events/callbacks.h"

// Asks whether the player gives so many tickets, an item, for a warp. It closes itself after so many seconds;
// never at 0.
void AskForTicket(std::int32_t ticketID, std::int32_t fee, VoidVoidDelegate warp, int secondsShown = 0);
