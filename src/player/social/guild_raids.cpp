/*
 * Keeps the guild's raids in static fields: Set replaces them all, Unlock adds one raid to the
 * list, and Open changes only the open raid and its closing time.
 */
#include "player/social/guild_raids.h"

#include <algorithm>

#include "core/helpers/dates.h"
#include "core/helpers/ui_server_time.h"
#include "protocol/guild/guild_raid.h"

void GuildRaids::Set(const Receive_GuildRaidInfo& raids) {
  unlocked = raids.lst_GuildRaidUnlock;
  openRaid = static_cast<std::int32_t>(raids.guildRaidID);
  finishTime = raids.finishTime;
}

void GuildRaids::Unlock(const Receive_GuildRaid_Unlock& raid) {
  unlocked.push_back(raid.guildRaidID);
}

void GuildRaids::Open(const Receive_GuildRaid_Open& raid) {
  openRaid = static_cast<std::int32_t>(raid.guildRaidID);
  finishTime = raid.finishTime;
}

bool GuildRaids::IsUnlocked(std::int32_t raid) {
  return std::ranges::count(unlocked, static_cast<std::uint32_t>(raid)) > 0;
}

std::int64_t GuildRaids::SecondsOpen() {
  if (openRaid == 0) return 0;
  // Rounds up, so a raid with 0.2 seconds left gives 1 and still counts as open, while 5 seconds
  // past the end gives -5, raised to 0.
  const auto left = CommonMethod::ConvertTimeStampToDateTime(finishTime) - UI_ServerTime::UniversalNow();
  return std::max<std::int64_t>(std::chrono::ceil<std::chrono::seconds>(left).count(), 0);
}
