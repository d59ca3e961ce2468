/*
 * Describes the packets for leaving one place and arriving at another. A request names its goal by
 * a number, such as a portal, a way point, a region or a boss, and the server answers with a place
 * or with the address of the server to go on with. Moves within the party take several steps: an
 * ask arrives, a reply is sent, and the replies or timeouts of members come back with their object
 * ids.
 */
#pragma once
#include "protocol/hero/hero_records.h"
#include "protocol/wire/packet.h"

// Travelling: portals, way points, warps between servers, bosses and shared positions.
void AddTravelMessages(MessageTable& table);

struct Request_AdjustStartPosition : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_AdjustStartPosition : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t result = 0;
  void Layout(Codec& io) override { io(result); }
};

// Goes to a map or way point from a town.
struct Request_ReserveField : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t mapId = 0;
  void Layout(Codec& io) override { io(mapId); }
};

// Goes through a portal of the town.
struct Request_MapPortalWarp : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t portalIndex_Event = 0;
  void Layout(Codec& io) override { io(portalIndex_Event); }
};

struct Request_PortalWarp : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t portalIndex_Event = 0;
  void Layout(Codec& io) override { io(portalIndex_Event); }
};

struct Receive_PortalWarp : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // The address comes before the portal index on the wire. It is the server's answer to where the
  // journey goes on, so it is needed before the portal is of use.
  SOCKADDR_INET sockaddr_inet;
  std::uint32_t portalIndex = 0;
  void Layout(Codec& io) override { io(sockaddr_inet, portalIndex); }
};

struct Receive_RegionWarp : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  SOCKADDR_INET sockaddr_inet;
  std::uint32_t regionCode = 0;
  // Receive_PortalWarp leaves the position out and gives a portal instead; here the region and the
  // exact spot are both sent.
  vector2 pos;
  std::uint16_t warptype = 0; // 3 follows the party to its channel
  void Layout(Codec& io) override { io(sockaddr_inet, regionCode, pos, warptype); }
};

// Carries a region and a position but no server address, unlike Receive_RegionWarp.
struct Receive_Zone_Warp : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  vector2 pos;
  std::uint32_t regionCode = 0;
  void Layout(Codec& io) override;
};

struct Receive_Zone_Warp_In : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  vector2 pos;
  vector2 dir;
  void Layout(Codec& io) override;
};

// Says only who has gone, through the inherited objectID.
struct Receive_Zone_Warp_Out : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  void Layout(Codec& io) override { io(objectID); }
};

struct Request_Portal_ReturnToTown : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Request_DirectMove : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t baseMapObjIndex = 0;
  void Layout(Codec& io) override { io(baseMapObjIndex); }
};

struct Request_DungeonPortalWarp : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t nRegionCode = 0;
  void Layout(Codec& io) override { io(nRegionCode); }
};

// Unlike Request_DungeonPortalWarp it names no region; the message number is the entire request.
struct Request_DungeonLeavePortalWarp : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Request_WayPointArrive : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t nWayPointIndex = 0;
  void Layout(Codec& io) override { io(nWayPointIndex); }
};

struct Receive_WayPointArrive : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Repeats a way point index, so the reply can be matched to its way point without remembering
  // the request.
  std::uint32_t nWayPointIndex = 0;
  void Layout(Codec& io) override { io(nWayPointIndex); }
};

struct Request_WayPointMove : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t nWayPointIndex = 0;
  void Layout(Codec& io) override { io(nWayPointIndex); }
};

struct Receive_WayPointInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Sent as a 16-bit field before the indices, so one message holds at most 65,535 way points.
  std::uint16_t nCount = 0;
  std::vector<std::uint32_t> arrWayPoint;
  void Layout(Codec& io) override { io.List(nCount, arrWayPoint); }
};

struct Request_RandomBoss_Move : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t nRandomBossIndex = 0;
  void Layout(Codec& io) override { io(nRandomBossIndex); }
};

struct Receive_RANDOMBOSS_INFO : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t BossID = 0;
  void Layout(Codec& io) override { io(BossID); }
};

struct Request_Position_Sharing : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint8_t nChatType = 0; // 0 channel, 1 party
  void Layout(Codec& io) override { io(nChatType); }
};

struct Request_Position_Sharing_Move : RequestPacket {
  using RequestPacket::RequestPacket;
  // Goes along with nRegistNo, so both values of a shared position have to be kept until someone
  // wants to travel there.
  std::uint8_t nChatType = 0;
  std::uint32_t nRegistNo = 0;
  void Layout(Codec& io) override { io(nChatType, nRegistNo); }
};

// A member of the party asks the others to come along.
struct Receive_PortalWarp_PartyMove_Ask : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t portalID = 0;
  std::uint32_t indunID = 0;
  // Counts from the sending of the message, so note the time of arrival: 30 read ten seconds later
  // leaves about 20.
  std::uint32_t remainOpenTime = 0; // in seconds
  void Layout(Codec& io) override { io(objectID, portalID, indunID, remainOpenTime); }
};

struct Request_Portal_PartyMove_Reply : RequestPacket {
  using RequestPacket::RequestPacket;
  // Starts as a refusal, so a packet that is sent without setting this field declines the
  // invitation.
  std::uint8_t reply = 0; // 1 accept, 0 refuse
  void Layout(Codec& io) override { io(reply); }
};

// Differs from the outgoing reply by the objectID in front, which tells the answers of several
// members apart.
struct Receive_PortalWarp_PartyMove_Reply : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint8_t reply = 0; // 1 accept, 0 refuse
  void Layout(Codec& io) override { io(objectID, reply); }
};

// Has no reply field, so a member whose time ran out is reported by this type and not as a
// refusal.
struct Receive_PortalWarp_PartyMove_Timeout : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  void Layout(Codec& io) override { io(objectID); }
};
