#pragma once
#include <cstdint>

#include "core/events/callbacks.h"
#include "ui/popups/questions.h"

// Asks whether the player gives so many tickets, an item, for a warp. Whoever has too few is offered the shop
// in its place.
void AskForTicket(CommonMethod::PriceQuestion question);
void OfferTickets();
// The usual question. It closes itself after so many seconds; never at 0.
void AskForTicket(std::int32_t ticketID, std::int32_t fee, VoidVoidDelegate warp, int secondsShown = 0);

// Warps the hero to that row of BaseMapObject, where the scene allows it.
void WarpToMapPoint(std::int32_t point);
// The row to which he walks; 0 while he follows a quest, walks to a place that isn't on the maps, or stands.
std::int32_t MapPointOfWalk();
// The walk for a quest that leads to that point goes on after the warp; any other ends.
void PrepareGuideForWarp(std::int32_t point);
// To the start of a special map.
void WarpToRegion(std::int32_t region);
