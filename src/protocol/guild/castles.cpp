#include "protocol/guild/castles.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddCastleMessages(MessageTable& table) {
  table.Add<Request_CastleInfo>({CM_CASTLE_INFO});
  table.Add<Receive_CastleInfo>({SM_CASTLE_INFO});
  table.Add<Request_CastleReward>({CM_CASTLE_REWARD});
  table.Add<Receive_CastleReward>({SM_CASTLE_REWARD});
  table.Add<Request_CastleAuctionBasicInfo>({CM_CASTLE_AUCTION_BASIC_INFO});
  table.Add<Receive_CastleAuctionBasicInfo>({SM_CASTLE_AUCTION_BASIC_INFO});
  table.Add<Request_CastleAuctionInfo>({CM_CASTLE_AUCTION_INFO});
  table.Add<Receive_CastleAuctionInfo>({SM_CASTLE_AUCTION_INFO});
  table.Add<Request_CastleAuctionBid>({CM_CASTLE_AUCTION_BID});
  table.Add<Receive_CastleAuctionBid>({SM_CASTLE_AUCTION_BID});
  table.Add<Request_CastleAuctionGiveup>({CM_CASTLE_AUCTION_GIVEUP});
  table.Add<Receive_CastleAuctionGiveup>({SM_CASTLE_AUCTION_GIVEUP});
  table.Add<Request_CastleWarApplicationBasicInfo>({CM_CASTLE_WAR_APPLICATION_BASIC_INFO});
  table.Add<Receive_CastleWarApplicationBasicInfo>({SM_CASTLE_WAR_APPLICATION_BASIC_INFO});
  table.Add<Request_CastleWarApplicationInfo>({CM_CASTLE_WAR_APPLICATION_INFO});
  table.Add<Receive_CastleWarApplicationInfo>({SM_CASTLE_WAR_APPLICATION_INFO});
  table.Add<Request_CastleWarApplication>({CM_CASTLE_WAR_APPLICATION});
  table.Add<Receive_CastleWarApplication>({SM_CASTLE_WAR_APPLICATION});
  table.Add<Request_CastleWarApplicationCancel>({CM_CASTLE_WAR_APPLICATION_CANCEL});
  table.Add<Receive_CastleWarApplicationCancel>({SM_CASTLE_WAR_APPLICATION_CANCEL});
  table.Add<Receive_CastleOccupyWarInfo>({SM_CASTLE_OCCUPY_WAR_INFO});
  table.Add<Receive_CastleOccupyWarPointChange>({SM_CASTLE_OCCUPY_WAR_POINT_CHANGE});
  table.Add<Receive_CastleOccupyWarWinnerNotify>({SM_CASTLE_OCCUPY_WAR_WINNER_NOTIFY});
  table.Add<Receive_CastleOccupyWarWinnerInfo>({SM_CASTLE_OCCUPY_WAR_WINNER_INFO});
  table.Add<RequestCastleUserCountInfo>({CM_CASTLE_USERCOUNT_INFO});
  table.Add<ReceiveCastleUserCountInfo>({SM_CASTLE_USERCOUNT_INFO});
}
