/*
 * Keeps the begin and end of a siege for the current account and asks the server again when they
 * no longer serve. Both kinds of server message are reduced to seconds from now, which Keep()
 * turns into points on the server's clock. SiegeTimes() and UpdateSiegeTimes() then judge this one
 * record by its guild and by whether the answer came after the begin.
 */
#include "features/castles/siege_times.h"

#include "core/helpers/ui_server_time.h"
#include "net/ask_once.h"
#include "player/records_of.h"
#include "player/social/guild_data.h"
#include "protocol/guild/castles.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/widgets/countdown.h"

using enum WorldMap_SM_Protocol;

namespace {

constexpr std::chrono::minutes shortestWait(5); // between two requests without a reason

struct Siege {
  DateTime begin, end, lastAsked, lastAnswered;
  std::int64_t guild = 0; // the player's guild when the server sent the times

  // While guilds can still apply, the server sends the same times to all. So ask again when the siege begins.
  bool IsCertain() const { return begin <= lastAnswered; }
};

// Request whose answer opens no window.
struct Request_SiegeTimes : Request_CastleWarApplicationBasicInfo {
  using Request_CastleWarApplicationBasicInfo::Request_CastleWarApplicationBasicInfo;
};

bool Keep(std::uint64_t secondsToBegin, std::uint64_t secondsToEnd) {
  Siege& siege = ThisAccount().Of<Siege>();
  siege.begin = ServerTimeIn(static_cast<double>(secondsToBegin));
  siege.end = ServerTimeIn(static_cast<double>(secondsToEnd));
  siege.lastAnswered = UI_ServerTime::ServerNow();
  siege.guild = GuildData::GuildGuid();
  return !Asked<Request_SiegeTimes>();
}

} // namespace

CheckDateTimeRange::Range SiegeTimes() {
  const Siege& siege = ThisAccount().Of<Siege>();
  if (!siege.IsCertain() || siege.guild != GuildData::GuildGuid()) return {};
  return {siege.begin, siege.end};
}

void UpdateSiegeTimes() {
  Siege& siege = ThisAccount().Of<Siege>();
  const DateTime now = UI_ServerTime::ServerNow();
  // With a begin at 20:00 and an answer from 19:50, this turns true at 20:00. An answer from 20:01
  // makes it false again.
  const bool hasBegun = siege.begin <= now && !siege.IsCertain();
  const bool isKnown = siege.guild == GuildData::GuildGuid() && !hasBegun;
  // The five minutes apply only to known times that have passed. A changed guild or a siege that
  // has just begun doesn't wait for them.
  if (isKnown && (now < siege.end || now < siege.lastAsked + shortestWait)) return;
  if (AskOnce(Request_SiegeTimes(WorldMap_CM_Protocol::CM_CASTLE_WAR_APPLICATION_BASIC_INFO), NoCallbacks(),
              {SM_CASTLE_WAR_APPLICATION_BASIC_INFO, SM_CASTLE_AUCTION_BASIC_INFO}))
    siege.lastAsked = now;
}

void ForgetSiegeTimes() {
  ThisAccount().Of<Siege>().guild = 0;
}

bool KeepSiegeTimes(const Receive_CastleAuctionBasicInfo& auction) {
  // The begin counts from the end of the bids, so 600 and 300 seconds make 900. The end already
  // counts from now.
  return Keep(auction.auctionFinishTime + auction.occupyWarEnterRemainTime, auction.occupyWarEnterEndTime);
}

bool KeepSiegeTimes(const Receive_CastleWarApplicationBasicInfo& applications) {
  return Keep(applications.occupyWarEnterRemainTime, applications.occupyWarEnterFinishRemainTime);
}
