#pragma once
#include <cstdint>

#include "core/events/callbacks.h"
#include "net/ask_once.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/popups/questions.h"

// Asks whether the player wants to pay for a warp with tickets, which are items. Doesn't check how many he
// has.
void AskForTicket(CommonMethod::PriceQuestion question);
// Says that the player needs a ticket, and offers to open the shop.
void OfferTickets();
// Asks with the usual text. The question closes after `secondsShown`, or stays if that is 0.
void AskForTicket(std::int32_t ticketID, std::int32_t fee, VoidVoidDelegate warp, int secondsShown = 0,
                  std::string_view name = {});
// Name of the question that offers a walking hero to warp to his destination.
inline constexpr std::string_view walkQuestion = "warp instead of the walk";

// Sends a request that warps the hero, unless the last one of its kind is unanswered. Calls `leave` once the
// server has allowed the warp. Returns false if nothing was sent.
template <std::derived_from<RequestPacket> Request>
bool AskForWarp(Request request, VoidVoidDelegate leave = {}) {
  using enum WorldMap_SM_Protocol;
  return AskOnce(std::move(request), {.answered = std::move(leave), .otherwise = Nothing},
                 {LOBBY_SM_REGION_WARP, FIELD_SM_REGION_WARP, FIELD_SM_ZONE_WARP});
}

// Warps the hero to a point on the map, if the scene allows it. `point` is a row of BaseMapObject. Calls
// PrepareGuideForWarp and `leave` once the server has allowed the warp, so a refusal doesn't end the hero's
// walk.
void WarpToMapPoint(std::int32_t point, VoidVoidDelegate leave = {});
// Returns the point on the map to which the hero walks automatically. Returns 0 if he doesn't, if he follows
// a quest, or if his destination isn't on the maps.
std::int32_t MapPointOfWalk();
// If the current quest leads to that point, the hero continues the quest after the warp. Otherwise, or if he
// hunts there on the player's AUTO, the warp replaces it.
void PrepareGuideForWarp(std::int32_t point);
// Call this when a warp takes the hero where the player wants him. Ends his automatic walk and drops the
// quest that he follows, or he would walk back to it as soon as he has arrived. He takes AUTO along.
void DropQuestWalk();
// Returns true if the hero follows a quest, or walks to a place, whose next point is in that region.
bool IsGoalIn(std::int32_t region);
// Warps the hero to the start of a special map. Calls `leave` once the server has allowed the warp.
void WarpToRegion(std::int32_t region, VoidVoidDelegate leave = {});
