/*
 * Defines the requests for the rankings and the lists that answer them. An answer starts with the
 * value that selected the ranking, if there is one, then gives the player's own row, a 16-bit
 * count and the rows. The own row has the same type as the rows of the list, so one piece of code
 * can show both. Row types differ between rankings in their fields or order, and Layout decides
 * the wire format.
 */
#pragma once
#include "protocol/wire/packet.h"

// The rankings by power, experience, arena, free battle, raids and events. The player's own row comes first.
void AddRankingMessages(MessageTable& table);

// Shared by the battle power, experience, free battle and raid lists, so a field added here
// changes all four formats.
struct CSPACKET_RANK_CHARACTER_INFO {
  std::uint16_t nRank = 0;
  std::uint64_t nUserID = 0;
  std::uint64_t nTotalExp = 0;
  // What it measures depends on the packet around it, so scores from different rankings cannot be
  // compared.
  std::uint64_t nScore = 0; // the number that the list is sorted by
  std::string wstrNickName;
  std::string wstrGuildName;
  void Layout(Codec& io) {
    io(nRank, nUserID, nTotalExp, nScore);
    io.FixedText(wstrNickName, 60);
    io.FixedText(wstrGuildName, 50);
  }
};

struct CSPACKET_RANK_COMBAT_CHARACTER_INFO : CSPACKET_RANK_CHARACTER_INFO {
  std::uint8_t nCombatGrade = 0;
  // Hides the base Layout instead of overriding it, since neither is virtual. Called through a
  // reference to the base type, a row would lose nCombatGrade, and the following rows would be
  // read from the wrong place.
  void Layout(Codec& io) {
    // The base fields have to go first, because the grade stands at the end of the row.
    CSPACKET_RANK_CHARACTER_INFO::Layout(io);
    io(nCombatGrade);
  }
};

// Cannot derive from CSPACKET_RANK_CHARACTER_INFO as the combat row does: nCharacterType stands
// between the user id and the experience, and a derived Layout could only add fields before or
// after the base part.
struct CSPACKET_RANK_CHARACTER_ALL_INFO {
  std::uint16_t nRank = 0;
  std::uint64_t nUserID = 0;
  std::uint32_t nCharacterType = 0;
  std::uint64_t nTotalExp = 0;
  std::uint64_t nScore = 0;
  std::string wstrNickName;
  std::string wstrGuildName;
  void Layout(Codec& io) {
    io(nRank, nUserID, nCharacterType, nTotalExp, nScore);
    io.FixedText(wstrNickName, 60);
    io.FixedText(wstrGuildName, 50);
  }
};

// Has neither experience nor guild name, so an event list cannot be shown with code that expects
// these columns.
struct CSPACKET_RANK_EVENT_INFO {
  std::uint16_t nRank = 0;
  std::uint64_t nUserId = 0;
  std::uint64_t nScore = 0;
  std::string wstrNickName;
  void Layout(Codec& io) {
    io(nRank, nUserId, nScore);
    io.FixedText(wstrNickName, 60);
  }
};

struct CSPACKET_CNRANK_BASIC {
  std::uint16_t nRank = 0;
  std::uint64_t nUserID = 0;
  std::uint64_t nScore = 0;
  std::string wstrNickName;
  void Layout(Codec& io) {
    io(nRank, nUserID, nScore);
    io.FixedText(wstrNickName, 60);
  }
};

struct CSPACKET_CNPKRANK_BASIC {
  std::uint16_t nRank = 0;
  std::uint64_t nUserID = 0;
  std::uint64_t nScore = 0;
  std::string strNickName;
  void Layout(Codec& io) {
    io(nRank, nUserID, nScore);
    io.FixedText(strNickName, 60);
  }
};

struct Request_Rank_Character_Battlepower_List : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t nCharacterType = 0; // 0 for all classes
  void Layout(Codec& io) override { io(nCharacterType); }
};

// Repeats the requested class, which lets the receiver tell a late answer for one class from the
// answer for the class now selected.
struct Receive_Rank_Character_Battlepower_List : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t nCharacterType = 0;
  CSPACKET_RANK_CHARACTER_INFO sMyInfo;
  std::uint16_t nCount = 0;
  std::vector<CSPACKET_RANK_CHARACTER_INFO> listRank;
  void Layout(Codec& io) override {
    io(nCharacterType, sMyInfo);
    io.List(nCount, listRank);
  }
};

struct Request_Rank_Character_Exp_List : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t nCharacterType = 0;
  void Layout(Codec& io) override { io(nCharacterType); }
};

// Inherits fields and Layout unchanged and exists to give the experience list a type of its own. A
// change to the battle power answer therefore changes this one as well.
struct Receive_Rank_Character_Exp_List : Receive_Rank_Character_Battlepower_List {
  using Receive_Rank_Character_Battlepower_List::Receive_Rank_Character_Battlepower_List;
};

// Follows the pattern of the battle power answer but uses the rows with a character type, so
// players of different classes can be told apart in one list.
struct Receive_Rank_Character_BattlePower_All_List : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t CharacterType = 0;
  CSPACKET_RANK_CHARACTER_ALL_INFO MyInfo;
  std::uint16_t Count = 0;
  std::vector<CSPACKET_RANK_CHARACTER_ALL_INFO> listRank;
  void Layout(Codec& io) override {
    io(CharacterType, MyInfo);
    io.List(Count, listRank);
  }
};

struct Request_Rank_Combat_List : RequestPacket {
  using RequestPacket::RequestPacket;
};

// The own row and the list both use the combat row, so the grade is present in each.
struct Receive_Rank_Combat_List : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_RANK_COMBAT_CHARACTER_INFO sMyInfo;
  std::uint16_t nCount = 0;
  std::vector<CSPACKET_RANK_COMBAT_CHARACTER_INFO> listRank;
  void Layout(Codec& io) override {
    io(sMyInfo);
    io.List(nCount, listRank);
  }
};

// Has no selector, so its answer begins directly with the player's own row.
struct Request_Rank_Freebattle_List : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Rank_Freebattle_List : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_RANK_CHARACTER_INFO sMyInfo;
  std::uint16_t nCount = 0;
  std::vector<CSPACKET_RANK_CHARACTER_INFO> listRank;
  void Layout(Codec& io) override {
    io(sMyInfo);
    io.List(nCount, listRank);
  }
};

struct Request_Rank_Raid_Group_List : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint8_t nGroupId = 0;
  void Layout(Codec& io) override { io(nGroupId); }
};

// The group id comes back first, so an answer can be assigned to its raid group without
// remembering the request.
struct Receive_Rank_Raid_Group_List : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint8_t nGroupId = 0;
  CSPACKET_RANK_CHARACTER_INFO sMyInfo;
  std::uint16_t nCount = 0;
  std::vector<CSPACKET_RANK_CHARACTER_INFO> listRank;
  void Layout(Codec& io) override {
    io(nGroupId, sMyInfo);
    io.List(nCount, listRank);
  }
};

struct Request_Rank_Event_List : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t eventId = 0;
  void Layout(Codec& io) override { io(eventId); }
};

struct Receive_Rank_Event_List : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t eventId = 0;
  CSPACKET_RANK_EVENT_INFO myInfo;
  std::uint16_t count = 0;
  std::vector<CSPACKET_RANK_EVENT_INFO> listRank;
  void Layout(Codec& io) override {
    io(eventId, myInfo);
    io.List(count, listRank);
  }
};

struct Request_CNRank_List : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t nEventCNRankID = 0; // id of the ranking; each day of the event has its own
  void Layout(Codec& io) override { io(nEventCNRankID); }
};

// The ranking id returned here tells the days of an event apart, since the rows themselves contain
// no day.
struct Receive_CNRank_List : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t nEventCNRankID = 0;
  CSPACKET_CNRANK_BASIC sMyInfo;
  std::uint16_t nCount = 0;
  std::vector<CSPACKET_CNRANK_BASIC> listRank;
  void Layout(Codec& io) override {
    io(nEventCNRankID, sMyInfo);
    io.List(nCount, listRank);
  }
};
