/*
 * Checks which items NamesOfPrecious picks out of a list and how it orders and words their names.
 * An empty text means that nothing in the list is precious.
 */
#include "gear/items/using_up.h"

#include "kit/inventory_game.h"
#include "tables/local_text.h"

using UsedUp = InventoryGame;

// All steps that use items up ask by this list.
TEST_F(UsedUp, PreciousItemsAreNamed) {
  constexpr std::int32_t mythicSword = 11016001, costume = 31011009;
  auto enchanted = Piece(1, plainSword);
  enchanted.enchant_level = 1;
  // A plain sword and a stack of herbs aren't precious, but a single enchant level is enough to
  // make the same sword so.
  for (const auto& [item, isPrecious] : {std::pair(MakeItem(Piece(2, plainSword)), false),
                                         {MakeItem(enchanted), true},
                                         {MakeItem(Piece(3, mythicSword)), true},
                                         {MakeItem(Piece(4, costume)), true},
                                         {Stack(herb, 5), false}})
    EXPECT_EQ(!NamesOfPrecious({item}).empty(), isPrecious) << item->GetTableID();
}

TEST_F(UsedUp, AHeroicPieceIsPreciousUntilTheHeroCanWearIt) {
  constexpr std::int32_t rareSword = 11013001, heroicSword = 11014001;
  const std::int32_t wornFrom = EquipmentRow(heroicSword)->item_equiplevel;
  UserInfo::instance().Account().LeaderCharater = EquipmentRow(heroicSword)->job;
  // Two levels short, the heroic sword is named with the level for which it is kept. At exactly
  // that level the result is empty.
  Hero().Level = wornFrom - 2;
  EXPECT_EQ(NamesOfPrecious({MakeItem(Piece(1, rareSword)), MakeItem(Piece(2, heroicSword))}),
            fmt::format("{} ({})", GameItem::GetItemName(ProductType::Equip, heroicSword),
                        Text("IDS_UseUp_KeptForLevel", wornFrom)));
  Hero().Level = wornFrom;
  EXPECT_EQ(NamesOfPrecious({MakeItem(Piece(2, heroicSword))}), "");
}

// The question before feeding has room for only one name.
TEST_F(UsedUp, TheMostPreciousPieceIsNamedFirst) {
  auto enchanted = Piece(1, fineSword);
  enchanted.enchant_level = 15;
  auto levelled = Piece(2, fineSword, 0, 10);
  levelled.enchant_level = 4;
  const std::string name = GameItem::GetItemName(ProductType::Equip, fineSword);
  // The piece with +15 is passed second, so it comes first by its rank and not by its place.
  EXPECT_TRUE(NamesOfPrecious({MakeItem(levelled), MakeItem(enchanted)}).starts_with(name + " +15"));
}
