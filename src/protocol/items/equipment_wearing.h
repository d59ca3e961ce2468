/*
 * Defines the packets that move equipment on and off a hero and change settings of single items. A
 * place on the hero is given by a set and a part, while a piece is given by its unique id. Answers
 * repeat the place or the piece they are about, so they can be applied without the request at
 * hand. As in the other packets, the order in Layout is the order on the wire.
 */
#pragma once
#include "protocol/wire/packet.h"

// Putting equipment on and taking it off, switching equipment sets, showing costume parts, locks and binding.
void AddEquipmentWearingMessages(MessageTable& table);

struct CSPACKET_INVEN_EQUIP_EQUIP_INFO {
  std::uint64_t item_DB_index = 0;
  // One byte here, but the request and answer for switching sets use two bytes for the same
  // number.
  std::uint8_t equip_set = 0;
  std::uint8_t equip_type = 0;
  void Layout(Codec& io) { io(item_DB_index, equip_set, equip_type); }
};

struct Request_Equip_Equip : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_INVEN_EQUIP_EQUIP_INFO info;
  void Layout(Codec& io) override { io(info); }
};

// Adds makeBelong to the fields of the request, because putting a piece on can change the piece
// itself and not just the hero.
struct CSPACKET_INVEN_EQUIP_EQUIP_RLT {
  std::uint64_t item_DB_index = 0;
  std::uint8_t equip_set = 0;
  std::uint8_t equip_type = 0;
  std::uint8_t makeBelong = 0; // not 0 when wearing the item bound it
  void Layout(Codec& io) { io(item_DB_index, equip_set, equip_type, makeBelong); }
};

struct Receive_Equip_Equip : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_INVEN_EQUIP_EQUIP_RLT info;
  void Layout(Codec& io) override { io(info); }
};

// No item id is needed, since a set and a part hold a single piece.
struct CSPACKET_EQUIPITEM_UNEQUIP_INFO {
  std::uint8_t equip_set = 0;
  std::uint8_t equip_type = 0; // the part to empty
  void Layout(Codec& io) { io(equip_set, equip_type); }
};

struct Request_EquipItem_UnEquip : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_EQUIPITEM_UNEQUIP_INFO info;
  void Layout(Codec& io) override { io(info); }
};

struct CSPACKET_EQUIPITEM_UNEQUIP_RLT {
  std::uint8_t equip_set = 0;
  std::uint8_t equip_type = 0;
  void Layout(Codec& io) { io(equip_set, equip_type); }
};

struct Receive_EquipItem_UnEquip : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_EQUIPITEM_UNEQUIP_RLT info;
  void Layout(Codec& io) override { io(info); }
};

struct CSPACKET_INVEN_EQUIP_AUTOEQUIP_INFO {
  std::uint8_t equip_set = 0;
  // The position in the array stands for the part, so there is no equip_type. An empty part must
  // keep its 0: leaving it out would move the later pieces to the wrong parts.
  std::array<std::uint64_t, 9> item_DB_index{}; // one for each part, 0 where none is given
  void Layout(Codec& io) { io(equip_set, item_DB_index); }
};

struct Request_Equip_AutoEquip : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_INVEN_EQUIP_AUTOEQUIP_INFO info;
  void Layout(Codec& io) override { io(info); }
};

struct CSPACKET_INVEN_EQUIP_AUTOEQUIP_ITEM {
  std::uint64_t itemDBIndex = 0;
  // Kept for each piece, since one request can put on several and bind only some of them.
  std::uint8_t makeBelong = 0;
  void Layout(Codec& io) { io(itemDBIndex, makeBelong); }
};

struct CSPACKET_INVEN_EQUIP_AUTOEQUIP_RLT {
  std::uint8_t equip_set = 0;
  // Has as many places as the request's array, so the piece at index 4 of the answer belongs to
  // the part at index 4 of the request.
  std::array<CSPACKET_INVEN_EQUIP_AUTOEQUIP_ITEM, 9> equipItems;
  void Layout(Codec& io) { io(equip_set, equipItems); }
};

struct Receive_Equip_AutoEquip : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_INVEN_EQUIP_AUTOEQUIP_RLT info;
  void Layout(Codec& io) override { io(info); }
};

// Selects a whole set by number and names no pieces.
struct Request_EquipItem_Set_Change : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint16_t equip_set = 0;
  void Layout(Codec& io) override { io(equip_set); }
};

struct Receive_EquipItem_Set_Change : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t equip_set = 0;
  void Layout(Codec& io) override { io(equip_set); }
};

// Changes one costume part for each message, so hiding both the head and the cloak takes two, with
// nSlotid 0 and 2.
struct Request_Inven_Costume_Setting_Change : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint8_t nSlotid = 0; // 0 head, 1 armor, 2 cloak, 3 weapon
  bool nShow = false;
  void Layout(Codec& io) override { io(nSlotid, nShow); }
};

struct Receive_Inven_Costume_Setting_Change : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint8_t nSlotId = 0;
  bool nShow = false;
  void Layout(Codec& io) override { io(nSlotId, nShow); }
};

struct Request_Inven_Equip_ItemLock : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t itemIndex = 0;
  // The wanted state, not a switch: sending true twice asks for a locked item both times.
  bool itemLock = false;
  void Layout(Codec& io) override { io(itemIndex, itemLock); }
};

struct Receive_Inven_Equip_ItemLock : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t itemIndex = 0;
  // A byte where the request has a bool, so test it against 0 instead of comparing it with a
  // particular number.
  std::uint8_t itemLock = 0;
  void Layout(Codec& io) override { io(itemIndex, itemLock); }
};

// Frees an item from its binding to the account.
struct Reuqest_Inven_Equip_Unbelong : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t itemidx = 0;
  void Layout(Codec& io) override { io(itemidx); }
};

// Carries the item but no result value or balance.
struct Receive_Inven_Equip_Unbelong : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t itemIndex = 0;
  void Layout(Codec& io) override { io(itemIndex); }
};

// The glow that a hero's weapon and armor get from their enchant levels.
struct Receive_ChangeEnchantEffect : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t nObjectID = 0;
  std::uint8_t nWeaponEnchantLevel = 0;
  std::uint8_t nArmorEnchantlevel = 0;
  void Layout(Codec& io) override { io(nObjectID, nWeaponEnchantLevel, nArmorEnchantlevel); }
};
