#pragma once
#include <algorithm>

#include "engine/base/enum_names.h"
#include "protocol/wire/codec.h"

// Items, in the form that several families of messages use.

// The kind of an item.
NAMED_ENUM(ProductType, std::int32_t, Goods = 0, Equip = 1, MaterialItem = 2, UpgradeItem = 3, Gacha = 4,
           ShopItem = 5, SecretBook = 7, MAX = 8)

struct CSPACKET_RANDOMOPTION {
  std::uint16_t statusID = 0; // 0 where the slot is empty
  std::uint16_t value = 0;
  void Layout(Codec& io) { io(statusID, value); }
};

struct CSPACKET_ATTRIBUTE {
  std::uint16_t id = 0;
  std::uint16_t value = 0;
  void Layout(Codec& io) { io(id, value); }
};

// A piece of equipment.
struct CSPACKET_EQUIPITEMINFO {
  std::uint64_t uniqueID = 0;
  std::uint32_t itemID = 0;
  std::uint8_t quality_grade = 0; // how many jewel sockets are open
  std::uint8_t level = 0;
  std::uint32_t exp = 0;
  std::uint8_t enchant_level = 0;
  std::uint8_t equipType = 0; // the part that it is worn on
  std::array<CSPACKET_RANDOMOPTION, 7> list_random_option;
  CSPACKET_ATTRIBUTE attribute;
  std::array<std::uint32_t, 4> list_jewel{}; // 0 where the socket is empty
  std::uint8_t equipSet = 0;
  std::uint8_t belong = 0; // not 0: bound to the account
  std::uint8_t itemLock = 0;
  void Layout(Codec& io) {
    io(uniqueID, itemID, quality_grade, level, exp, enchant_level, equipType, list_random_option, attribute,
       list_jewel, equipSet, belong, itemLock);
  }
};

// An amount of items that are all alike, such as potions.
struct CSPACKET_INVEN_COUNT_INFO {
  std::uint32_t item_id = 0;
  std::uint16_t item_qty = 0; // held or gained
  void Layout(Codec& io) { io(item_id, item_qty); }
};

struct CSPACKET_SKILLBOOKITEMINFO {
  std::uint64_t nSkillBookIdx = 0;
  std::uint32_t nID = 0;
  std::uint16_t nPercent = 0;
  std::uint16_t nLifeTime = 0;
  std::uint16_t nValue = 0;
  std::uint8_t belong = 0; // not 0: bound to the account
  void Layout(Codec& io) { io(nSkillBookIdx, nID, nPercent, nLifeTime, nValue, belong); }
};

// A skill book with the skill that holds it.
struct CSPACKET_SKILLBOOK {
  std::uint64_t nSkillBookIdx = 0;
  std::uint32_t nID = 0;
  std::uint32_t nPercent = 0;
  std::uint32_t nLifeTime = 0;
  std::uint32_t nValue = 0;
  std::uint64_t nEquipSkillIdx = 0;
  void Layout(Codec& io) { io(nSkillBookIdx, nID, nPercent, nLifeTime, nValue, nEquipSkillIdx); }
};

// Equipment whose drop is announced to everyone.
struct CSPACKET_REWARD_EQUIPITEMINFO {
  std::uint32_t item_ID = 0;
  std::uint32_t quality_grade = 0;
  CSPACKET_ATTRIBUTE _attribute;
  void Layout(Codec& io) { io(item_ID, quality_grade, _attribute); }
};

struct CSPACKET_REWARDITEMINFO {
  std::uint64_t itemDBIndex = 0; // only set for equipment and skill books
  std::uint32_t itemID = 0;
  ProductType itemType{};
  std::uint32_t itemValue = 0; // number of items
  void Layout(Codec& io) { io(itemDBIndex, itemID, itemType, itemValue); }
};

struct CSPACKET_REWARDCOLLECTITEM {
  std::uint32_t itemID = 0;
  std::uint32_t itemType = 0;
  std::uint32_t itemCount = 0;
  void Layout(Codec& io) { io(itemID, itemType, itemCount); }
};

struct CSPACKET_ITEM_RANDOM_OPTION {
  std::uint16_t statusID = 0;
  std::uint16_t statusValue = 0;
  void Layout(Codec& io) { io(statusID, statusValue); }
};

// An item that an unpacking draw gave.
struct CSPACKET_ITEMINFO {
  std::uint32_t itemID = 0;
  std::uint32_t itemLevel = 0;
  std::uint32_t itemEquipType = 0;
  std::array<CSPACKET_ITEM_RANDOM_OPTION, 7> lst_randomOption;
  std::uint16_t setGroup = 0;
  void Layout(Codec& io) { io(itemID, itemLevel, itemEquipType, lst_randomOption, setGroup); }
};

// A piece of equipment to enchant, and the materials for it.
struct CSPACKET_INVEN_EQUIP_ENCHANT_INFO {
  std::uint64_t item_DB_index = 0;
  std::array<std::uint32_t, 4> resource_item_id{}; // 0 where a slot is empty
  void Layout(Codec& io) { io(item_DB_index, resource_item_id); }
};

// Fills an array of fixed length with the first entries of a list, and 0 where the list is shorter.
template <class T, std::size_t N>
void FillSlots(std::array<T, N>& slots, const std::vector<T>& list) {
  slots = {};
  std::copy_n(list.begin(), std::min(N, list.size()), slots.begin());
}
