#pragma once
#include "protocol/items/item_records.h"
#include "protocol/wire/packet.h"

// Making items from recipes.
void AddItemMakingMessages(MessageTable& table);

struct CSPACKET_MAKEITEM_LIMIT_INFO {
  std::uint32_t MakeItemIndex = 0; // the recipe
  std::uint32_t MakeQuantity = 0; // how many the player has made within its limit
  void Layout(Codec& io) { io(MakeItemIndex, MakeQuantity); }
};

struct Request_MakeItemLimitInfo : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_MakeItemLimitInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t listCount = 0;
  std::vector<CSPACKET_MAKEITEM_LIMIT_INFO> listInfo;
  void Layout(Codec& io) override { io.List(listCount, listInfo); }
};

struct Request_MakeItem : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t m_nID = 0; // the recipe
  std::uint32_t m_nValue = 0; // number of items to make
  std::uint8_t m_nUseProtectItem = 0; // 1 to use the recipe's rune for protection
  std::uint8_t m_nUserSuccessItem = 0;
  std::uint8_t m_nUserSuccessItem2 = 0;
  std::vector<std::uint64_t> selectedEquipItems;
  std::vector<std::uint64_t> selectedSecretBookItems;
  void Layout(Codec& io) override {
    io(m_nID, m_nValue, m_nUseProtectItem, m_nUserSuccessItem, m_nUserSuccessItem2, selectedEquipItems,
       selectedSecretBookItems);
  }

  // Puts a chosen material into its list. Only equipment and skill books can be chosen.
  void Select(ProductType type, std::uint64_t uniqueID) {
    if (type == ProductType::Equip) selectedEquipItems.push_back(uniqueID);
    if (type == ProductType::SecretBook) selectedSecretBookItems.push_back(uniqueID);
  }
};

struct Receive_MakeItem : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t nID = 0;
  std::uint16_t nCountResult = 0;
  std::vector<std::uint8_t> listResult; // for each item 0 failure, 1 success, 2 great success
  std::uint16_t nCountEquips = 0;
  std::vector<CSPACKET_EQUIPITEMINFO> listEquips;
  std::uint16_t nCountBooks = 0;
  std::vector<CSPACKET_SKILLBOOKITEMINFO> listBooks;
  std::vector<std::uint64_t> usedEquipMaterialItems;
  std::vector<std::uint64_t> usedSecretBookMaterialItems;
  void Layout(Codec& io) override {
    io(nID);
    io.List(nCountResult, listResult);
    io.List(nCountEquips, listEquips);
    io.List(nCountBooks, listBooks);
    io(usedEquipMaterialItems, usedSecretBookMaterialItems);
  }
};
