/*
 * Defines the messages for video rewards and coupon codes. A client reports a video and claims its
 * reward in separate requests with the same kind of id, and the server answers the claim with that
 * id and a time.
 */
#pragma once
#include "protocol/wire/packet.h"

// Rewards for videos watched and for coupon codes.
void AddAdvertAndCouponMessages(MessageTable& table);

struct RequestAdWatch : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t nAdvertisementRewardID = 0;
  void Layout(Codec& io) override { io(nAdvertisementRewardID); }
};

struct RequestAdReward : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t nAdvertisementRewardID = 0;
  void Layout(Codec& io) override { io(nAdvertisementRewardID); }
};

struct CPACKET_ADVERTISEMENT_INFO {
  std::uint32_t nAdvertisementID = 0;
  std::uint64_t nGetTime = 0; // when the player last got the reward, in seconds since 1970
  void Layout(Codec& io) { io(nAdvertisementID, nGetTime); }
};

struct ReceiveAdRewardList : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::vector<CPACKET_ADVERTISEMENT_INFO> listAdvertisementInfo;
  void Layout(Codec& io) override { io(listAdvertisementInfo); }
};

struct ReceiveAdReward : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Repeats the id from the request, so the receiver can tell which reward was granted without
  // remembering what it asked for.
  std::uint32_t nAdvertisementRewardID = 0;
  std::uint64_t nRewardTime = 0;
  void Layout(Codec& io) override { io(nAdvertisementRewardID, nRewardTime); }
};

struct Request_Coupon_Use : RequestPacket {
  using RequestPacket::RequestPacket;
  std::string Coupon;
  // Takes up a fixed size of 33, however short the code is.
  void Layout(Codec& io) override { io.FixedUtf8(Coupon, 33); }
};

// Has no fields, so it doesn't tell what the coupon gave.
struct Receive_Coupon_Use : ReceivePacket {
  using ReceivePacket::ReceivePacket;
};
