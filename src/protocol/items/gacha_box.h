/*
 * Defines the packets for opening item boxes and for enlarging the space that holds them. Unlike
 * most requests, the two here set their own message id, which is why this header needs the
 * protocol ids; those ids must match the rows in AddGachaBoxMessages.
 */
#pragma once
#include "protocol/items/item_records.h"
#include "protocol/wire/packet.h"
#include "protocol/wire/protocol_ids.h"

// Opening the item boxes that heroes collect in the field, and buying room for more.
void AddGachaBoxMessages(MessageTable& table);

struct Request_OpenGacha : RequestPacket {
  // A free opening is sent as 0 and a paid one as 1, so the flag is inverted on the wire. Without
  // an argument the request is a free one.
  explicit Request_OpenGacha(bool freeOpen = true)
      : RequestPacket(WorldMap_CM_Protocol::CM_INVEN_GACHA_BOX_OPEN), openType(freeOpen ? 0 : 1) {}
  std::uint8_t openType;
  void Layout(Codec& io) override { io(openType); }
};

struct Receive_OpenGacha : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint8_t openType = 0;
  std::uint32_t level = 0; // the leading hero's, after the opening
  std::uint64_t totalExp = 0;
  // The amount gained, next to the total in totalExp. Adding it to that total would count it
  // twice.
  std::uint64_t addExp = 0;
  std::uint64_t addGold = 0;
  std::uint64_t cashGreen = 0;
  std::uint64_t nextOpenTime = 0;
  std::uint16_t equipsCount = 0;
  std::vector<CSPACKET_EQUIPITEMINFO> lst_equip;
  std::uint16_t countInfoCount = 0;
  std::vector<CSPACKET_INVEN_COUNT_INFO> lst_countItemInfo;
  std::uint16_t skillBookCount = 0;
  std::vector<CSPACKET_SKILLBOOKITEMINFO> lst_skillBook;
  void Layout(Codec& io) override {
    io(openType, level, totalExp, addExp, addGold, cashGreen, nextOpenTime);
    io.List(equipsCount, lst_equip);
    io.List(countInfoCount, lst_countItemInfo);
    io.List(skillBookCount, lst_skillBook);
  }
};

struct CSPACKET_OPEN_GACHYA {
  std::uint32_t itemID = 0;
  std::uint32_t itemLevel = 0;
  std::uint32_t itemType = 0;
  std::uint16_t randomOptionSize = 0;
  std::vector<CSPACKET_ITEM_RANDOM_OPTION> itemOptions;
  std::uint16_t setGroup = 0;
  void Layout(Codec& io) {
    io(itemID, itemLevel, itemType);
    // The options vary in number, so setGroup has no fixed offset and can be reached only after
    // the whole list.
    io.List(randomOptionSize, itemOptions);
    io(setGroup);
  }
};

// Carries no amount or price, just its id.
struct Request_GachaInventorySlot_Open : RequestPacket {
  Request_GachaInventorySlot_Open() : RequestPacket(WorldMap_CM_Protocol::CM_INVEN_MMO_BUYSLOT) {}
};

struct Receive_GachaInventorySlot_Open : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t gachaInventorySize = 0;
  std::uint64_t crystalGreen = 0; // the player's balance after paying
  void Layout(Codec& io) override { io(gachaInventorySize, crystalGreen); }
};
