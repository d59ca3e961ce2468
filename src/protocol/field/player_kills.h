/*
 * Describes the packets that set a hero's fighting mode, report changes of state and points, list
 * past fights and settle what changes hands after a kill. Modes and states travel as single bytes
 * whose values are those of PK_MODE and PK_STATE. After a fight the two sides get different
 * messages: the loser learns what went and to whom, the winner what came and from whom. The item
 * records are nested in the packets, so their Layout runs as part of the packet's.
 */
#pragma once
#include "protocol/items/item_records.h"
#include "protocol/social/rankings.h"
#include "protocol/wire/packet.h"

// Fights between heroes: modes, states, points, records, and what the loser loses to the winner.
void AddPlayerKillMessages(MessageTable& table);

struct Request_Hero_PKMode : RequestPacket {
  using RequestPacket::RequestPacket;
  // The values of PK_MODE run from PKM_NORMAL, 0, to PKM_PARTY, 4. PKM_MAX, 5, is their count and
  // not a mode.
  std::uint8_t pkMode = 0;
  void Layout(Codec& io) override { io(pkMode); }
};

struct Receive_Hero_PkMode : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint8_t pkMode = 0;
  void Layout(Codec& io) override;
};

struct Receive_Hero_PKState_Changed : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // A byte is wide enough for PK_STATE, whose values aren't consecutive: PKS_HOSTILE_GUILD is 100.
  std::uint8_t pkState = 0;
  void Layout(Codec& io) override;
};

struct Receive_Hero_PK_State_Changed : Receive_Hero_PKState_Changed {
  using Receive_Hero_PKState_Changed::Receive_Hero_PKState_Changed;
};

struct Receive_PKPoint_Change : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t pkPoint = 0;
  void Layout(Codec& io) override { io(pkPoint); }
};

struct Receive_Hero_CNPkTime_Changed : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // The hero concerned is named here; this Layout leaves the inherited objectID unfilled.
  std::uint32_t nObjectID = 0;
  std::uint32_t nPKTime = 0;
  void Layout(Codec& io) override { io(nObjectID, nPKTime); }
};

// Empty, because the message number it is built with says everything: it asks for either the
// history or the ranking.
struct Request_PK_History : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct CSPACKET_PK_HISTROY {
  std::uint8_t type = 0; // 0 killed by that player, 1 killed that player
  std::string nickName;
  void Layout(Codec& io);
};

struct Receive_PK_History : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // The number of entries is a separate 16-bit field, while Receive_Hero_CNPK_Rank hands its list
  // straight to the codec.
  std::uint16_t count = 0;
  std::vector<CSPACKET_PK_HISTROY> lstHistory;
  void Layout(Codec& io) override;
};

struct Receive_Hero_CNPK_Rank : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::vector<CSPACKET_CNPKRANK_BASIC> listRank;
  void Layout(Codec& io) override { io(listRank); }
};

struct Request_PKRevengeMove_CN : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t nUserID = 0;
  void Layout(Codec& io) override { io(nUserID); }
};

struct CSPACKET_CNPK_ITEM_DROPINFO {
  std::string nickName; // the winner
  std::uint32_t nDropCashB = 0;
  // Only the item's 64-bit key is sent to the loser; the winner's message holds the whole
  // equipment record instead.
  std::uint64_t nDropEquipItemDBIdx = 0; // 0 when no equipment was lost
  std::uint8_t nItemDropType = 0;
  void Layout(Codec& io) { io(nickName, nDropCashB, nDropEquipItemDBIdx, nItemDropType); }
};

struct Receive_PK_Item_Drop : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_CNPK_ITEM_DROPINFO info;
  void Layout(Codec& io) override { io(info); }
};

struct CSPACKET_CNPK_DROPITEM_GET_INFO {
  std::string nickName; // the loser
  // Test the item inside this record before adding it to the winner's equipment, since the record
  // is present even when only nGetCashB was won.
  CSPACKET_EQUIPITEMINFO equipiteminfo; // item 0 when no equipment was won
  std::uint32_t nGetCashB = 0;
  void Layout(Codec& io) { io(nickName, equipiteminfo, nGetCashB); }
};

struct Receive_PK_DropItem_Get : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_CNPK_DROPITEM_GET_INFO info;
  void Layout(Codec& io) override { io(info); }
};

struct Receive_PK_Item_Reward : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t rInfo_item_id = 0;
  void Layout(Codec& io) override;
};

struct CSPACKET_PK_RESULT_INFO {
  // Both sides are named by object id, so the same message can be read from either hero's point of
  // view by comparing the two with one's own id.
  std::uint32_t attacker_object_id = 0;
  std::uint32_t target_object_id = 0;
  std::uint32_t pk_gold = 0;
  void Layout(Codec& io) { io(attacker_object_id, target_object_id, pk_gold); }
};

struct Receive_PK_Result_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_PK_RESULT_INFO info;
  void Layout(Codec& io) override { io(info); }
};
