/*
 * Checks what an item holds after it is built from a server record, a table id, a packet or
 * another item. MakeItem turns the record of a Piece into a shared item, and the tests then change
 * that item and read its equip_item again. The last test passes constructor arguments straight to
 * ItemInfo and compares kind, unique id, amount, level and trade flag.
 */
#include <gmock/gmock.h>

#include "kit/inventory_game.h"
#include "protocol/hero/hero_records.h"
#include "protocol/shop/auction.h"
#include "tables/rows/enchant_item_builder.h"
#include "tables/table_manager.h"

using testing::ElementsAre;
using testing::FieldsAre;
using ItemRecords = InventoryGame;

TEST_F(ItemRecords, EquipmentWorksOutItsStatsFromLevelAndEnchantLevel) {
  const SharedItem sword = MakeItem(Piece(7, plainSword, 0, 3));
  const BaseEquipItem& piece = *sword->equip_item;
  EXPECT_EQ(piece.MainAbility->Value, 19);
  EXPECT_EQ(piece.Maxdamage, 28);
  EXPECT_THAT(piece.Abilitys, ElementsAre(FieldsAre(206, 36), FieldsAre(320, 16), FieldsAre(2005, 28)));

  const auto gain = *TableDataEnchantItemBuilder::GetData(plainSword, 4);
  // If the gain were zero, the sums below would also hold for a sword that ignores its
  // enchantment.
  ASSERT_GT(gain.atkDmg_min, 0);
  sword->UpdateEnchantEquipItemAbillity(4);
  sword->SetLevel(4);
  EXPECT_EQ(piece.MainAbility->Value, 21 + gain.atkDmg_min);
  EXPECT_EQ(piece.Maxdamage, 30 + gain.atkDmg_max);
  EXPECT_EQ(piece.Abilitys[0].Value, 39 + gain.list_option_sub_value[0]);
}

TEST_F(ItemRecords, WithoutALevelRowNothingIsEnchanted) {
  ExpectError("NOT SETTING LevelUpINfo Item ID = 11011001");
  // With an empty table, no level row can be found, so the enchant level is kept but no main
  // ability is worked out.
  TableManager::instance->tableDataItemLevelUpInfo = {};
  auto sent = Piece(7, plainSword);
  sent.enchant_level = 4;
  const SharedItem sword = MakeItem(sent);
  EXPECT_FALSE(sword->equip_item->MainAbility);
  EXPECT_EQ(sword->equip_item->enchant_level, 4);
}

TEST_F(ItemRecords, OptionsAndGemsKeepTheirSlotsAndACopySharesNothing) {
  auto sent = Piece(7, plainSword);
  sent.list_random_option[2] = {206, 15};
  sent.list_jewel[1] = ruby;
  sent.belong = 3;
  const SharedItem sword = MakeItem(sent);
  // The copy is made before the gems change, so it must still show the ruby in slot 2 afterwards.
  const SharedItem copy = MakeItem(*sword);
  EXPECT_THAT(sword->equip_item->RandomAbility, ElementsAre(FieldsAre(206, 15, 2)));

  sword->EquipItem_SetGem(42002001, 2);
  sword->EquipItem_SetGem(ruby, 3);
  // Slot 1 is empty, so this leaves both gems in place. Gem slots count from 1: list_jewel[1]
  // became slot 2.
  sword->EquipItem_RemoveGem(1);
  EXPECT_THAT(sword->equip_item->Jewels, ElementsAre(FieldsAre(42002001, 10, 2), FieldsAre(ruby, 5, 3)));
  EXPECT_THAT(copy->equip_item->Jewels, ElementsAre(FieldsAre(ruby, 1, 2)));
  EXPECT_EQ(copy->equip_item->belong, 1);
  EXPECT_EQ(sword->equip_item->Copy().belong, 0);
}

TEST_F(ItemRecords, EachSourceGivesItsOwnShape) {
  using enum ProductType;
  const auto shape = [](const auto&... from) {
    const CommonClass::ItemInfo item(from...);
    return std::tuple(item.GetProductType(), item.GetUniqueID(), item.GetAmount(), item.GetLevel(),
                      item.GetTrade());
  };
  EXPECT_THAT(shape(plainSword), FieldsAre(Equip, plainSword, 1, 1, true));
  EXPECT_THAT(shape(Equip, 9, plainSword, 5), FieldsAre(Equip, 9, 1, 1, false));
  // Equipment keeps unique id 9 and amount 1, whereas a material goes by its table id and keeps
  // the amount 5.
  EXPECT_THAT(shape(MaterialItem, 9, herb, 5), FieldsAre(MaterialItem, herb, 5, 0, true));
  EXPECT_THAT(shape(SecretBook, 9, poisonBook, 5), FieldsAre(SecretBook, 9, 1, 0, true));
  EXPECT_THAT(shape(CSPACKET_INVEN_COUNT_INFO{poisonBook, 5}), FieldsAre(SecretBook, poisonBook, 5, 0, true));
  EXPECT_THAT(shape(CSPACKET_AUCTION_SKILLBOOKITEMINFO{poisonBook}), FieldsAre(SecretBook, 0, 1, 0, false));
  EXPECT_THAT(shape(ShopItem, 9, 10001, 5), FieldsAre(MAX, 0, 1, 0, false));

  // Both amounts need more than 32 bits: GetAmount gives only the low part, 5, and the wealth
  // fields keep the whole value.
  const SharedItem gold = MakeItem(CSPACKET_WEALTHINFO{50000001, (1ull << 32) + 5, 1ull << 33});
  EXPECT_EQ(gold->item_kind, ItemKind::GOODS);
  EXPECT_EQ(gold->GetAmount(), 5);
  EXPECT_EQ(gold->wealth_add_value, (1ll << 32) + 5);
  EXPECT_EQ(gold->wealth_final_value, 1ll << 33);
}
