/*
 * Ties the castle message numbers to their packet types: hunting ground and reward, auction,
 * application for the siege, and the siege itself. Most requests are paired with a reply, while
 * news of the siege is only received.
 */
#include "protocol/guild/castles.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddCastleMessages(MessageTable& table) {
  table.Add<Request_CastleInfo, Receive_CastleInfo>({{CM_CASTLE_INFO, SM_CASTLE_INFO}});
  // Costs is passed for the reward, the bid, giving up a bid and applying, but not for the calls
  // that merely read.
  table.Add<Request_CastleReward, Receive_CastleReward>({{CM_CASTLE_REWARD, SM_CASTLE_REWARD}}, Costs);
  table.Add<Request_CastleAuctionBasicInfo, Receive_CastleAuctionBasicInfo>(
      {{CM_CASTLE_AUCTION_BASIC_INFO, SM_CASTLE_AUCTION_BASIC_INFO}});
  table.Add<Request_CastleAuctionInfo, Receive_CastleAuctionInfo>(
      {{CM_CASTLE_AUCTION_INFO, SM_CASTLE_AUCTION_INFO}});
  table.Add<Request_CastleAuctionBid, Receive_CastleAuctionBid>(
      {{CM_CASTLE_AUCTION_BID, SM_CASTLE_AUCTION_BID}}, Costs);
  table.Add<Request_CastleAuctionGiveup, Receive_CastleAuctionGiveup>(
      {{CM_CASTLE_AUCTION_GIVEUP, SM_CASTLE_AUCTION_GIVEUP}}, Costs);
  table.Add<Request_CastleWarApplicationBasicInfo, Receive_CastleWarApplicationBasicInfo>(
      {{CM_CASTLE_WAR_APPLICATION_BASIC_INFO, SM_CASTLE_WAR_APPLICATION_BASIC_INFO}});
  table.Add<Request_CastleWarApplicationInfo, Receive_CastleWarApplicationInfo>(
      {{CM_CASTLE_WAR_APPLICATION_INFO, SM_CASTLE_WAR_APPLICATION_INFO}});
  table.Add<Request_CastleWarApplication, Receive_CastleWarApplication>(
      {{CM_CASTLE_WAR_APPLICATION, SM_CASTLE_WAR_APPLICATION}}, Costs);
  // Registered without Costs, although giving up an auction bid has it.
  table.Add<Request_CastleWarApplicationCancel, Receive_CastleWarApplicationCancel>(
      {{CM_CASTLE_WAR_APPLICATION_CANCEL, SM_CASTLE_WAR_APPLICATION_CANCEL}});
  // From here to the winner's name nothing is requested: these four messages can arrive at any
  // time, so their handlers can't count on a request before them.
  table.Add<Receive_CastleOccupyWarInfo>({SM_CASTLE_OCCUPY_WAR_INFO});
  table.Add<Receive_CastleOccupyWarPointChange>({SM_CASTLE_OCCUPY_WAR_POINT_CHANGE});
  table.Add<Receive_CastleOccupyWarWinnerNotify>({SM_CASTLE_OCCUPY_WAR_WINNER_NOTIFY});
  table.Add<Receive_CastleOccupyWarWinnerInfo>({SM_CASTLE_OCCUPY_WAR_WINNER_INFO});
  // Request and reply are written without the underscore that the other types here have.
  table.Add<RequestCastleUserCountInfo, ReceiveCastleUserCountInfo>(
      {{CM_CASTLE_USERCOUNT_INFO, SM_CASTLE_USERCOUNT_INFO}});
}
