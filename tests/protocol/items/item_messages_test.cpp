/*
 * Checks how item messages are read and written, and how the helpers of some requests fill them.
 * Replies are decoded either from bytes that hold their own positions, which exposes a shifted
 * field, or from lists put together piece by piece. The request tests look at the filled fields
 * directly and encode nothing.
 */
#include <gtest/gtest.h>

#include <numeric>

#include "protocol/items/collections.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/inventory.h"
#include "protocol/items/item_making.h"
#include "protocol/wire/protocol_ids.h"

namespace {

// Returns bytes that contain their own positions. The low byte of a number then shows where it was read.
std::vector<std::uint8_t> Positions(std::size_t size) {
  // Numbers wrap after 255, so positions are unique only in messages of up to 256 bytes.
  std::vector<std::uint8_t> message(size);
  std::iota(message.begin(), message.end(), std::uint8_t{0});
  return message;
}

} // namespace

TEST(ItemMessages, ReadEquipmentFieldByField) {
  Receive_Inven_Item_Transcend reply;
  ASSERT_TRUE(Decode(reply, Positions(88)));
  const CSPACKET_EQUIPITEMINFO& item = reply.rInfo;
  // Each value is paired with the position of its first byte. Late elements such as list_jewel[3]
  // also prove the size of the elements before them.
  const std::pair<std::uint64_t, int> fields[] = {
      {reply.nResult, 8},       {item.uniqueID, 9},       {item.itemID, 17},
      {item.quality_grade, 21}, {item.level, 22},         {item.exp, 23},
      {item.enchant_level, 27}, {item.equipType, 28},     {item.list_random_option[6].statusID, 53},
      {item.attribute.id, 57},  {item.list_jewel[3], 73}, {item.equipSet, 77},
      {item.belong, 78},        {item.itemLock, 79},      {reply.nMaterialItemDBIndex, 80},
  };
  for (const auto& [value, position] : fields) EXPECT_EQ(value & 0xFF, position);
}

TEST(ItemMessages, ReadTheListsOfABoxOneAfterTheOther) {
  std::vector<std::uint8_t> message(8);
  const auto add = [&message](std::initializer_list<std::uint8_t> bytes) {
    message.insert(message.end(), bytes);
  };
  add({7, 0, 0, 0, 1, 0, /* level up */ 1, 30, 0, 0, 0});
  // A list opens with a two-byte count. The one record here has a four-byte 9, then an eight-byte
  // 5 and an eight-byte 6, which is the total.
  add({1, 0, 9, 0, 0, 0, 5, 0, 0, 0, 0, 0, 0, 0, 6, 0, 0, 0, 0, 0, 0, 0});
  // An empty list still takes the two bytes of its count. Without them the costs would be read as
  // equipment.
  add({0, 0});
  // Two costs of six bytes each, a four-byte id and a two-byte quantity: 11 with 12, then 13 with
  // 14.
  add({2, 0, 11, 0, 0, 0, 12, 0, 13, 0, 0, 0, 14, 0});
  add({0, 0});

  Receive_ItemBox_Open reply;
  ASSERT_TRUE(Decode(reply, message));
  EXPECT_EQ(reply.level, 30);
  ASSERT_EQ(reply.listWealth.size(), 1);
  EXPECT_EQ(reply.listWealth[0].total_value, 6);
  EXPECT_TRUE(reply.listEquips.empty());
  ASSERT_EQ(reply.countCosts, 2);
  EXPECT_EQ(reply.listCost[1].item_id, 13);
  EXPECT_EQ(reply.listCost[1].item_qty, 14);
  EXPECT_TRUE(reply.listBooks.empty());
}

TEST(ItemMessages, CarryTheHerosAbilitiesOnlyAfterARiseInLevel) {
  Receive_Unpacking_Gachya draw;
  EXPECT_EQ(Encode(draw).value().size(), 23);
  // The flag alone decides: it adds 37 - 23 = 14 bytes, although no ability has been filled in.
  draw.levelUp = true;
  EXPECT_EQ(Encode(draw).value().size(), 37);
}

TEST(ItemMessages, FillTheirSlotsFromLists) {
  Request_Inven_Equip_Upgrade upgrade;
  // There are two slots. A shorter list leaves 0 in the second, and a longer one loses what
  // doesn't fit, here the 7.
  FillSlots(upgrade.info.resourceItem_DB_index, {4});
  EXPECT_EQ(upgrade.info.resourceItem_DB_index, (std::array<std::uint64_t, 2>{4, 0}));
  FillSlots(upgrade.info.resourceItem_DB_index, {5, 6, 7});
  EXPECT_EQ(upgrade.info.resourceItem_DB_index, (std::array<std::uint64_t, 2>{5, 6}));
}

TEST(ItemMessages, MakeItemsFromEquipmentAndSkillBooksOnly) {
  Request_MakeItem request;
  // The material is passed over without an error and must turn up in neither list.
  request.Select(ProductType::MaterialItem, 1);
  request.Select(ProductType::SecretBook, 2);
  request.Select(ProductType::Equip, 3);
  EXPECT_EQ(request.selectedEquipItems, std::vector<std::uint64_t>{3});
  EXPECT_EQ(request.selectedSecretBookItems, std::vector<std::uint64_t>{2});
}

TEST(OptionChange, FlagsTheSlotsThatItIsGiven) {
  // The seven flags stand for slots 0 to 6. So 6 and 1 each set one, while 7 and -1 lie outside
  // and are ignored.
  const Request_Inven_Equip_Option_Change request(WorldMap_CM_Protocol::CM_INVEN_EQUIP_OPTION_CHANGE, 5,
                                                  {6, 1, 7, -1});
  EXPECT_EQ(request.info.item_DB_index, 5u);
  EXPECT_EQ(request.info.option_slot, (std::array<std::uint8_t, 7>{0, 1, 0, 0, 0, 0, 1}));
}
