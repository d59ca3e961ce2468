/*
 * Defines what the friend and report packets carry. A packet with a body overrides Layout, which
 * hands its fields to the Codec in wire order, so moving a field there changes the format. One
 * record describes a player in the lists, the notifications and the answers alike, so an edit to
 * it reaches all of them. Requests that act on one player identify that player by name, not by a
 * number.
 */
#pragma once
#include "protocol/wire/packet.h"

// The player's friends and friend requests, finding players, and reporting one.
void AddFriendMessages(MessageTable& table);

// A plain record without a base class, so its Layout is not virtual. Packets embed it by passing
// it to io, or to io.List for a whole list. It has no player id, which leaves nickName as the
// value to put into an accept, reject or delete request.
struct CSPACKET_FRIENDINFO {
  std::string nickName;
  std::uint32_t nCharacter = 0;
  std::uint32_t nCharacterLevel = 0;
  std::uint8_t nIsLogon = 0;
  std::uint64_t nLastLogoffTime = 0; // seconds since 1970
  void Layout(Codec& io) {
    // The friend requests below use the same width of 60 for a nickname, so a change here has to
    // be made there too.
    io.FixedText(nickName, 60);
    io(nCharacter, nCharacterLevel, nIsLogon, nLastLogoffTime);
  }
};

struct Request_FriendInfo : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_FriendInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t nCountFriends = 0;
  std::vector<CSPACKET_FRIENDINFO> m_list;
  std::uint16_t nCountFriendRequest = 0;
  std::vector<CSPACKET_FRIENDINFO> m_listRequest; // players who have sent a friend request
  void Layout(Codec& io) override {
    // The order matters more than it seems: both lists hold the same record, so swapping them
    // would still decode, but friends would appear as requests. Each list has its own 16-bit
    // count, which limits it to 65535 entries.
    io.List(nCountFriends, m_list);
    io.List(nCountFriendRequest, m_listRequest);
  }
};

struct Request_FriendRequest : RequestPacket {
  using RequestPacket::RequestPacket;
  std::string nickName;
  void Layout(Codec& io) override { io.FixedText(nickName, 60); }
};

// Without a body of its own, this answer does not repeat the nickname, unlike the answers to
// accept, reject and delete, which return the player's record.
struct Receive_FriendRequest : ReceivePacket {
  using ReceivePacket::ReceivePacket;
};

struct Receive_FriendRequestNotify : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_FRIENDINFO m_newfriend;
  void Layout(Codec& io) override { io(m_newfriend); }
};

struct Request_FriendAccept : RequestPacket {
  using RequestPacket::RequestPacket;
  std::string nickName;
  void Layout(Codec& io) override { io.FixedText(nickName, 60); }
};

struct Receive_FriendAccept : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_FRIENDINFO m_newfriend;
  void Layout(Codec& io) override { io(m_newfriend); }
};

// Has the same body as Receive_FriendAccept but stays a type of its own, because it is registered
// without a request.
struct Receive_FriendAcceptNotify : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_FRIENDINFO m_newfriend;
  void Layout(Codec& io) override { io(m_newfriend); }
};

struct Request_FriendReject : RequestPacket {
  using RequestPacket::RequestPacket;
  std::string nickName;
  void Layout(Codec& io) override { io.FixedText(nickName, 60); }
};

struct Receive_FriendReject : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_FRIENDINFO m_delFriendRequest;
  void Layout(Codec& io) override { io(m_delFriendRequest); }
};

struct Request_FriendDelete : RequestPacket {
  using RequestPacket::RequestPacket;
  std::string nickName;
  void Layout(Codec& io) override { io.FixedText(nickName, 60); }
};

struct Receive_FriendDelete : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_FRIENDINFO m_delFriend;
  void Layout(Codec& io) override { io(m_delFriend); }
};

struct Receive_FriendDeleteNotify : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_FRIENDINFO m_delFriend;
  void Layout(Codec& io) override { io(m_delFriend); }
};

struct Request_FriendFind : RequestPacket {
  using RequestPacket::RequestPacket;
  std::string nickName;
  void Layout(Codec& io) override { io.FixedText(nickName, 60); }
};

// The answer is a list, so a search can bring back no player, one or several.
struct Receive_FriendFind : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t nCountFriends = 0;
  std::vector<CSPACKET_FRIENDINFO> m_list;
  void Layout(Codec& io) override { io.List(nCountFriends, m_list); }
};

struct Request_RecommendFriendInfo : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint16_t m_nRefresh = 0; // 1: suggest other players than the last time
  void Layout(Codec& io) override { io(m_nRefresh); }
};

struct Receive_RecommendFriendInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t nCountFriends = 0;
  std::vector<CSPACKET_FRIENDINFO> m_list;
  void Layout(Codec& io) override { io.List(nCountFriends, m_list); }
};

struct Receive_FriendRequestInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  bool bExist = false; // whether someone waits for the player's answer
  void Layout(Codec& io) override { io(bExist); }
};

struct Request_User_Report : RequestPacket {
  using RequestPacket::RequestPacket;
  std::string strUsername;
  std::string strMsg; // the player's reason
  std::string strChat; // text that the reported player wrote
  // These strings go to io directly and not through FixedText, so no width is set for them here,
  // not even for the name.
  void Layout(Codec& io) override { io(strUsername, strMsg, strChat); }
};

struct Receive_User_Report : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::string username;
  void Layout(Codec& io) override { io(username); }
};
