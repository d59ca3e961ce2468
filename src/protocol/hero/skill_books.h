/*
 * Defines what the skill book messages contain. Equipping and unequipping wrap small CSPACKET
 * records, whose fields pass through the codec in argument order, while selling reuses the
 * inventory's equipment sale messages. Books are told apart by a 64-bit database index and skills
 * by a 32-bit id.
 */
#pragma once
#include "protocol/items/inventory.h"
#include "protocol/items/item_records.h"
#include "protocol/wire/packet.h"

// The player's skill books: the list, putting one on a skill, taking it off, selling.
void AddSkillBookMessages(MessageTable& table);

struct Receive_Inven_SkillBook_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t item_count = 0;
  std::vector<CSPACKET_SKILLBOOKITEMINFO> list;
  void Layout(Codec& io) override { io.List(item_count, list); }
};

struct CSPACKET_INVEN_SKILLBOOK_EQUIPITEM_INFO {
  std::uint64_t item_DB_index = 0;
  std::uint32_t skill_id = 0;
  void Layout(Codec& io) { io(item_DB_index, skill_id); }
};

struct Request_Inven_SkillBook_EquipItem : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_INVEN_SKILLBOOK_EQUIPITEM_INFO info;
  void Layout(Codec& io) override { io(info); }
};

// When a skill holds book 7 and book 9 is put on it, the answer has item_DB_index 9 and
// unEquipItem_DB_index 7, so one message covers both moves.
struct CSPACKET_INVEN_SKILLBOOK_EQUIPITEM_RLT {
  std::uint64_t item_DB_index = 0;
  std::uint32_t skill_id = 0;
  std::uint64_t unEquipItem_DB_index = 0; // the book that the skill held before, 0 for none
  void Layout(Codec& io) { io(item_DB_index, skill_id, unEquipItem_DB_index); }
};

struct Receive_Inven_SkillBook_EquipItem : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_INVEN_SKILLBOOK_EQUIPITEM_RLT info;
  void Layout(Codec& io) override { io(info); }
};

// Names the skill alone; the book that comes off is known from item_DB_index in the answer.
struct CSPACKET_INVEN_SKILLBOOK_UNEQUIPITEM_INFO {
  std::uint32_t skill_id = 0;
  void Layout(Codec& io) { io(skill_id); }
};

struct Request_Inven_SkillBook_UnEquipItem : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_INVEN_SKILLBOOK_UNEQUIPITEM_INFO info;
  void Layout(Codec& io) override { io(info); }
};

struct CSPACKET_INVEN_SKILLBOOK_UNEQUIPITEM_RLT {
  std::uint64_t item_DB_index = 0;
  std::uint32_t skill_id = 0;
  void Layout(Codec& io) { io(item_DB_index, skill_id); }
};

struct Receive_Inven_SkillBook_UnEquipItem : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_INVEN_SKILLBOOK_UNEQUIPITEM_RLT info;
  void Layout(Codec& io) override { io(info); }
};

// Adds nothing to the inherited request; the separate type lets the table bind it to the skill
// book ids.
struct Request_Inven_SkillBook_SellItem : Request_Inven_Equip_SellItem {
  using Request_Inven_Equip_SellItem::Request_Inven_Equip_SellItem;
};

struct Receive_Inven_SkillBook_SellItem : Receive_Inven_Equip_SellItem {
  using Receive_Inven_Equip_SellItem::Receive_Inven_Equip_SellItem;
};
