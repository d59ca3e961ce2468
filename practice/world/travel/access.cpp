/*
 * Puts the question of access to castles, guild raids and portal gates in turn, and returns the
 * first refusal. The check for tickets adds the regions with an entrance and then asks the same
 * rules.
 */
#include "practice/world/travel/access.h"

#include "practice/castles/castles.h"
#include "practice/raids/gates.h"
#include "practice/shared_tables.h"
#include "tables/rows/map_tables.h"

namespace practice {

namespace {

bool IsIn(const Player& player, std::int32_t region) {
  return player.whereabouts && player.whereabouts->region == region;
}

} // namespace

std::optional<Refusal> WhyClosed(WorldService& world, Player& player, std::int32_t region) {
  // Comes first, so a place that closes while the player is inside doesn't hinder his moves there.
  if (IsIn(player, region)) return {};
  if (castleTable->GetData(region) && !LetsIn(world, player, static_cast<std::uint32_t>(region)))
    return Refusal::PlaceClosed;
  if (IsGuildRaid(region) && !IsOpenToGuildOf(world, player, region)) return Refusal::PlaceClosed;
  const TableDataPortal* gate = GateInto(region);
  return gate ? WhyShut(world, player, *gate) : std::nullopt;
}

std::optional<Refusal> WhyNotByTicket(WorldService& world, Player& player, std::int32_t region) {
  const auto* row = regionTable->GetData(region);
  // A daily limit of 0 means that entries aren't counted.
  const bool hasEntrance = (row && row->max_daily_entercnt > 0) || GateInto(region);
  if (hasEntrance && !IsIn(player, region)) return Refusal::OnlyByEntrance;
  return WhyClosed(world, player, region);
}

} // namespace practice
