/*
 * Defines the packets for parties: matching and creating, membership changes, invitations,
 * members' state in play, and the board. Layout fixes the wire order of each body, and small
 * records are shared where several packets carry the same data. Members are identified by 64-bit
 * keys, while invitations use 32-bit object ids or invite keys, so the two kinds must not be
 * mixed. The board works separately with its own boardID.
 */
#pragma once
#include "protocol/hero/hero_records.h"
#include "protocol/wire/packet.h"

// Forming, leading and leaving a party, invitations, members in play, and the board of open parties.
void AddPartyMessages(MessageTable& table);

// The values travel as one byte, so existing numbers must stay as they are. MAX is one past the
// last reason and not a reason itself. The enum can hold any value from 0 to 255, so a received
// byte of 6 or more fits the type without matching a reason.
enum class ePARTYLEAVE_TYPE : std::uint8_t {
  LEAVE = 0,
  PARTY_MOVE = 1,
  HOST_LEAVE = 2,
  REJECT = 3,
  BROKEN_PARTY = 4,
  CHECKOUT = 5,
  MAX = 6
};

struct CSPACKET_PARTYINFO {
  std::uint64_t partyID = 0;
  std::uint64_t partyMasterKey = 0;
  void Layout(Codec& io) { io(partyID, partyMasterKey); }
};

// Used for the full member list, for a member who enters and for an update of one member, so a
// change to it affects all three packets.
struct CSPACKET_PARTYMEMBERINFO {
  std::uint64_t partyMemberKey = 0;
  std::string nickName;
  std::uint32_t charType = 0;
  std::uint32_t charLevel = 0;
  std::uint32_t regionCode = 0;
  std::uint32_t objectID = 0;
  void Layout(Codec& io) {
    io(partyMemberKey);
    io.FixedText(nickName, 60);
    io(charType, charLevel, regionCode, objectID);
  }
};

// Smaller than CSPACKET_PARTYMEMBERINFO: it has no member key, region or object id, so a board
// entry alone does not supply the key that the deport, delegate and move requests need.
struct CSPACKET_PARTY_BOARD_MEMBERINFO {
  std::string nickname;
  std::uint32_t charType = 0;
  std::uint32_t charLevel = 0; // 0: the place is free
  void Layout(Codec& io) {
    io.FixedText(nickname, 60);
    io(charType, charLevel);
  }
};

struct CSPACKET_PARTY_BOARDINFO {
  std::uint64_t boardID = 0;
  std::string titleName;
  // The array always has four places and no count. A party of two therefore still fills four
  // records, two of them with charLevel 0, and code that counts members has to skip those.
  std::array<CSPACKET_PARTY_BOARD_MEMBERINFO, 4> memberInfo;
  void Layout(Codec& io) {
    io(boardID);
    io.FixedText(titleName, 22);
    io(memberInfo);
  }
};

struct CSPACKET_PARTY_BOARD_INSERTINFO {
  std::string titleName;
  // The title has the same width of 22 as in CSPACKET_PARTY_BOARDINFO and
  // Request_Party_Board_Insert; the three belong together.
  void Layout(Codec& io) { io.FixedText(titleName, 22); }
};

struct CSPACKET_PARTYCALLED {
  std::uint64_t partyUserKey = 0;
  void Layout(Codec& io) { io(partyUserKey); }
};

struct CSPACKET_PARTYINDUNINFO {
  std::uint16_t indunID = 0;
  bool isOpen = false;
  // A value of 90000 means a minute and a half.
  std::uint32_t remainTime = 0; // milliseconds
  // Always four entries on the wire, with no count beside them to say how many are in use.
  std::array<CSPACKET_INDUNOPENCONDITION, 4> lst_condition;
  std::uint8_t indunType = 0; // 1: the dungeon opens when its seal stones are destroyed
  void Layout(Codec& io) { io(indunID, isOpen, remainTime, lst_condition, indunType); }
};

// Has the same three fields as Request_Party_Create but remains a separate type, because the two
// are bound to different ids and only this one has an answer type.
struct Request_Party_Match : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t classType1 = 0;
  std::uint32_t classType2 = 0;
  std::uint32_t classType3 = 0;
  void Layout(Codec& io) override { io(classType1, classType2, classType3); }
};

struct Request_Party_Create : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t classType1 = 0;
  std::uint32_t classType2 = 0;
  std::uint32_t classType3 = 0;
  void Layout(Codec& io) override { io(classType1, classType2, classType3); }
};

struct Request_Party_Halt : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_PartyInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_PARTYINFO partyInfo;
  std::uint16_t listCount = 0;
  std::vector<CSPACKET_PARTYMEMBERINFO> lst_info;
  // The party's own data precedes the members, and the 16-bit count allows an empty list.
  void Layout(Codec& io) override {
    io(partyInfo);
    io.List(listCount, lst_info);
  }
};

struct Receive_Party_MemberEnter : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_PARTYMEMBERINFO memberInfo;
  void Layout(Codec& io) override { io(memberInfo); }
};

struct Receive_PartyMemberInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_PARTYMEMBERINFO info;
  void Layout(Codec& io) override { io(info); }
};

struct Request_Party_Leave : RequestPacket {
  using RequestPacket::RequestPacket;
};

// Only the member to be removed is named; neither the party nor the sender is part of this body.
struct Request_Party_Deport : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t partyMemberKey = 0;
  void Layout(Codec& io) override { io(partyMemberKey); }
};

// Identical in fields to Receive_Party_Leave_Field, yet unrelated to it as a type, so a change to
// the body or to its handling has to be made in both.
struct Receive_Party_Leave_Lobby : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // The empty braces set the value to 0, which is LEAVE, so a packet that has not been filled in
  // looks like an ordinary departure.
  ePARTYLEAVE_TYPE reson{};
  std::uint64_t partyMemberKey = 0;
  // Travels with every reason, not just HOST_LEAVE, because Layout has no branch on the reason.
  std::uint64_t newMasterKey = 0;
  void Layout(Codec& io) override { io(reson, partyMemberKey, newMasterKey); }
};

struct Receive_Party_Leave_Field : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  ePARTYLEAVE_TYPE reson{};
  std::uint64_t partyMemberKey = 0;
  std::uint64_t newMasterKey = 0;
  void Layout(Codec& io) override { io(reson, partyMemberKey, newMasterKey); }
};

struct Request_Party_Delegate : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t partyMemberKey = 0;
  void Layout(Codec& io) override { io(partyMemberKey); }
};

struct Receive_Party_Delegate : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t partyMemberKey = 0;
  void Layout(Codec& io) override { io(partyMemberKey); }
};

// Invitations to players on the same map identify them by object, invitations to players elsewhere by
// nickname. The `reply` to either is 1 when accepted and 0 when refused. The server may also send the number
// of an error.
struct Request_Party_Invite_InServer : RequestPacket {
  using RequestPacket::RequestPacket;
  // The request names the invited player, while the invitation names the party's master. If object
  // 10 invites object 20, the request carries 20 and the invitation carries 10.
  std::uint32_t destObjectId = 0;
  void Layout(Codec& io) override { io(destObjectId); }
};

struct Receive_Party_Invite_InServer : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t masterObjectID = 0;
  void Layout(Codec& io) override { io(masterObjectID); }
};

struct Request_Party_InviteReply_InServer : RequestPacket {
  using RequestPacket::RequestPacket;
  // Takes the masterObjectID from the invitation. In the example of objects 10 and 20, accepting
  // sends 10 with reply 1, and the inviter's answer then names 20 with reply 1.
  std::uint32_t masterObjectID = 0;
  std::uint16_t reply = 0;
  void Layout(Codec& io) override { io(masterObjectID, reply); }
};

struct Receive_Party_InviteReply_InServer : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t destObjectID = 0;
  // Needs a check for more than 0 and 1, since an error number arrives in this same field.
  // Treating every value other than 0 as acceptance would take an error for a new member.
  std::uint16_t reply = 0;
  void Layout(Codec& io) override { io(destObjectID, reply); }
};

struct Request_Party_Invite_OutServer : RequestPacket {
  using RequestPacket::RequestPacket;
  std::string nickName;
  void Layout(Codec& io) override { io.FixedText(nickName, 60); }
};

struct Receive_Party_Invite_OutServer : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Stands in for the object id used on the same map. The reply has to send this key back, because
  // it contains no nickname that could tell which invitation is meant.
  std::uint32_t partyInviteKey = 0;
  std::string nickName;
  void Layout(Codec& io) override {
    io(partyInviteKey);
    io.FixedText(nickName, 60);
  }
};

struct Request_Party_InviteReply_OutServer : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t partyInviteKey = 0;
  std::uint16_t reply = 0;
  void Layout(Codec& io) override { io(partyInviteKey, reply); }
};

struct Receive_Party_InviteReply_OutServer : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // The inviter gets the nickname and not the invite key, so an answer is matched to an invitation
  // by the name that was entered.
  std::string nickName;
  std::uint16_t reply = 0;
  void Layout(Codec& io) override {
    io.FixedText(nickName, 60);
    io(reply);
  }
};

struct Receive_Party_Member_CheckIN : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t partyMemberKey = 0;
  std::uint32_t charType = 0;
  std::uint32_t charLevel = 0;
  std::uint32_t regionCode = 0;
  void Layout(Codec& io) override { io(partyMemberKey, charType, charLevel, regionCode, objectID); }
};

// Carries the key alone, so whatever else is to be shown about the member must come from data
// received earlier.
struct Receive_Party_Member_CheckOUT : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t partyMemberKey = 0;
  void Layout(Codec& io) override { io(partyMemberKey); }
};

// Sends current and maximum HP together, so a health bar can be drawn from this packet alone.
// MaxHP starts at 0, so a ratio needs a check before dividing.
struct Receive_Party_Member_HP_Changed : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t partyUserKey = 0;
  std::uint32_t HP = 0;
  std::uint32_t MaxHP = 0;
  void Layout(Codec& io) override { io(partyUserKey, HP, MaxHP); }
};

// The call for help has no fields; the packet that arrives for it carries the key of a party user.
struct Request_Party_Call : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_PartyCalled : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_PARTYCALLED info;
  void Layout(Codec& io) override { io(info); }
};

struct Request_Party_Moveto_Member : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t partyMemberKey = 0;
  void Layout(Codec& io) override { io(partyMemberKey); }
};

struct Receive_Party_IndunInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_PARTYINDUNINFO partyIndunInfo;
  void Layout(Codec& io) override { io(partyIndunInfo); }
};

struct Request_Party_Board_List : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t boardID = 0; // always 0, because the client requests the whole list
  void Layout(Codec& io) override { io(boardID); }
};

// The pageID comes before the count and the entries. Each entry in turn contains four member
// places, so a list of 3 boards brings 12 member records, free places included.
struct Receive_Party_Board_List : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t pageID = 0;
  std::uint16_t listCount = 0;
  std::vector<CSPACKET_PARTY_BOARDINFO> lstboardinfo;
  void Layout(Codec& io) override {
    io(pageID);
    io.List(listCount, lstboardinfo);
  }
};

struct Request_Party_Board_Insert : RequestPacket {
  using RequestPacket::RequestPacket;
  std::string titleName;
  void Layout(Codec& io) override { io.FixedText(titleName, 22); }
};

// Returns the complete board entry, including the boardID, which the request could not know
// because it sends only a title.
struct Receive_Party_Board_Insert : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_PARTY_BOARDINFO boardinfo;
  void Layout(Codec& io) override { io(boardinfo); }
};

// Sends no boardID, unlike Request_Party_Board_Subscribe; the answer says which entry is
// concerned.
struct Request_Party_Board_Delete : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Party_Board_Delete : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t boardID = 0;
  void Layout(Codec& io) override { io(boardID); }
};

struct Request_Party_Board_Subscribe : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t boardID = 0;
  void Layout(Codec& io) override { io(boardID); }
};

struct Receive_Party_Board_Subscribe : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_PARTY_BOARDINFO boardinfo;
  void Layout(Codec& io) override { io(boardinfo); }
};
