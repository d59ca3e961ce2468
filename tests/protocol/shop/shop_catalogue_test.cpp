/*
 * Checks how the shop's large reply and its costumes are read. The reply has a plain head and a
 * compressed catalogue behind it, which ShopReply builds from raw bytes for the tests of reading
 * and refusing. The other tests fill a message, encode it and decode the result, because they look
 * at rows whose length or content depends on the edition, a count in the message or the buyer's
 * class.
 */
#include "protocol/shop/shop_catalogue.h"

#include <gtest/gtest.h>

#include "engine/base/compression.h"

namespace {

using Bytes = std::vector<std::uint8_t>;

Bytes Joined(std::initializer_list<Bytes> pieces) {
  Bytes bytes;
  for (const Bytes& piece : pieces) bytes.insert(bytes.end(), piece.begin(), piece.end());
  return bytes;
}

// Returns the server's answer: a head without tickets, packages and limits, then the catalogue.
Bytes ShopReply(const Bytes& catalogue) {
  const Bytes version = {7, 0, 0, 0};
  const Bytes flags = {1, 1};
  const Bytes refillTime = {9, 0, 0, 0, 0, 0, 0, 0};
  // Four two-byte counts, all zero.
  const Bytes fourEmptyLists(8);
  // Only the catalogue is compressed. The pieces before it stay plain.
  return Joined({Bytes(PACKETHEADER::size), version, flags, refillTime, fourEmptyLists, Deflate(catalogue)});
}

std::size_t SizeOf(CSPACKET_SHOP_TBL_SHOP row, e_Server_Mode servermode) {
  // Writing the row without Encode leaves out the header, so the result is the length of the row
  // alone.
  ByteWriter writer;
  writer.servermode = servermode;
  writer(row);
  return writer.bytes.size();
}

} // namespace

TEST(ShopCatalogue, LiesCompressedBehindThePlayersOwnState) {
  // The second of these bytes is the number of rewards of a mission.
  const Bytes mostCounts = {7, 3};
  const Bytes fourEmptyLists(8);
  // One item: the numbers 5, 2 and 6, then a text whose count of 1 includes no NUL.
  const Bytes onePopularItem = {1, 0, 5, 0, 0, 0, 2, 0, 6, 0, 0, 0, 1, 0, 'i', 0};
  // Bytes after the last known field must not make the reading fail.
  const Bytes unknown = {99, 99};
  Receive_Shop_All_Infos reply;
  ASSERT_TRUE(Decode(reply, ShopReply(Joined({mostCounts, fourEmptyLists, onePopularItem, unknown}))));
  EXPECT_EQ(reply.nShopVersion, 7u);
  EXPECT_EQ(reply.nextRefillTime, 9u);
  EXPECT_EQ(reply.MAX_MISSION_PACKAGE_REWARD_COUNT, 3);
  ASSERT_EQ(reply.listPopularItem.size(), 1u);
  EXPECT_EQ(reply.listPopularItem[0].m_nGoodsID, 6u);
  EXPECT_EQ(reply.listPopularItem[0].m_wstrImage, "i");
}

TEST(ShopCatalogue, IsRefusedWhenDamagedOrBeyondMeasure) {
  // Twelve zeros are a complete, empty catalogue: two counts of one byte, four empty lists and the
  // empty list of popular items, 2 + 8 + 2.
  Bytes damaged = ShopReply(Bytes(12));
  // The changed bit lies in the compressed part, so the head is still intact.
  damaged.back() ^= 1;
  Receive_Shop_All_Infos reply;
  EXPECT_FALSE(Decode(reply, damaged));
  // Nine MiB of zeros shrink to some kilobytes, so the refusal depends on the unpacked size and
  // not on the length of the message.
  EXPECT_FALSE(Decode(reply, ShopReply(Bytes(9 << 20))));
  EXPECT_TRUE(Decode(reply, ShopReply(Bytes(12))));
}

TEST(ShopCatalogue, GoodsAreLongerInTheKwEdition) {
  EXPECT_EQ(SizeOf({}, e_Server_Mode::GLOBAL), 128u);
  EXPECT_EQ(SizeOf({}, e_Server_Mode::KW), 132u);

  Receive_Shop_All_Infos sent;
  sent.listShop.resize(2);
  sent.listShop[0].m_nRepurchaseDay = 3;
  sent.listShop[1].nID = 4;
  Receive_Shop_All_Infos received;
  ASSERT_TRUE(Decode(received, Encode(sent, e_Server_Mode::KW).value(), e_Server_Mode::KW));
  EXPECT_EQ(received.listShop[0].m_nRepurchaseDay, 3);
  // The second row would be shifted if the first were read with a wrong length.
  EXPECT_EQ(received.listShop[1].nID, 4u);
}

TEST(ShopCatalogue, MissionsHaveAsManyRewardsAsTheMessageSays) {
  Receive_Shop_All_Infos sent;
  sent.MAX_MISSION_PACKAGE_REWARD_COUNT = 3;
  sent.listMissionPackage.resize(2);
  for (auto& mission : sent.listMissionPackage) {
    mission.m_nRewardType = {-1, 0, 0};
    mission.m_nRewardItemID = mission.m_nRewardCount = {4, 5, 6};
  }
  Receive_Shop_All_Infos received;
  ASSERT_TRUE(Decode(received, Encode(sent).value()));
  EXPECT_EQ(received.listMissionPackage[1].m_nRewardType, (std::vector<std::int32_t>{-1, 0, 0}));
  EXPECT_EQ(received.listMissionPackage[1].m_nRewardCount, (std::vector<std::uint32_t>{4, 5, 6}));
  sent.MAX_MISSION_PACKAGE_REWARD_COUNT = 2;
  // The lists still hold three rewards each. A length other than the announced one is refused, not
  // cut.
  EXPECT_FALSE(Encode(sent));
}

TEST(ShopCatalogue, CostumesAreThoseOfTheClassThatBuysThem) {
  Receive_Shop_Costume_Infos sent;
  sent.listCostume.resize(2);
  for (auto& costume : sent.listCostume) costume.m_nGoods_Value = {1001, 1002, 1003, 1004, 1005};
  sent.listCostume[0].m_nBuy_Job = 10103001;
  sent.listCostume[1].m_nBuy_Job = 10101001;
  Receive_Shop_Costume_Infos received;
  ASSERT_TRUE(Decode(received, Encode(sent).value()));
  using Contents = std::array<std::uint32_t, 7>;
  // For job 10103001 the first four contents come back 20000 higher, 1001 as 21001, while the
  // fifth and the empty slots stay as they were. Job 10101001 changes nothing.
  EXPECT_EQ(received.listCostume[0].m_nGoods_Value, (Contents{21001, 21002, 21003, 21004, 1005}));
  EXPECT_EQ(received.listCostume[1].m_nGoods_Value, (Contents{1001, 1002, 1003, 1004, 1005}));
}
