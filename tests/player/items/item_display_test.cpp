/*
 * Checks the shipped item data and the GameItem functions that turn an item into texts, sprites
 * and sort orders. The first two tests go through the real tables, so a faulty row or a missing
 * sprite fails them without any change to code. The others use a few chosen items and compare
 * exact results, which therefore depend on those tables as well.
 */
#include <gmock/gmock.h>

#include <fstream>
#include <regex>

#include "engine/widgets/atlas.h"
#include "kit/inventory_game.h"
#include "tables/table_manager.h"

using testing::ElementsAre;
using testing::HasSubstr;
using ItemDisplay = InventoryGame;
using Item = CommonClass::ItemInfo;

namespace {

// Splits at the last slash: "a/b_1" means the sprite b_1 in the atlas a. A missing atlas and a
// missing sprite both give false.
bool Resolves(const std::string& path) {
  const auto slash = path.rfind('/');
  const auto atlas = LoadAssetAs<Atlas>(path.substr(0, slash), ".atlas");
  return atlas && atlas->SizeOf(path.substr(slash + 1));
}

} // namespace

TEST_F(ItemDisplay, EverySpriteThatATableNamesIsThere) {
  // Matches a whole cell with exactly one slash and only small letters before it. Cells that look
  // different are passed over, not reported.
  const std::regex sprite(R"([a-z]+/\w+)");
  std::set<std::string> named;
  for (const auto& file : std::filesystem::recursive_directory_iterator(ASSETS "/Data/Table")) {
    if (file.path().extension() != ".csv") continue;
    std::ifstream table(file.path());
    for (std::string line; std::getline(table, line);) {
      std::istringstream cells(line);
      for (std::string cell; std::getline(cells, cell, ',');) {
        // The search for a slash comes first because it spares most cells the slower regular
        // expression. The set keeps a sprite that many rows name from being checked again.
        if (cell.find('/') != std::string::npos && std::regex_match(cell, sprite)) named.insert(cell);
      }
    }
  }
  // Without this, a wrong folder or pattern would find no names, and the loop below would pass
  // without checking anything.
  EXPECT_GT(named.size(), 500u);
  for (const std::string& path : named) EXPECT_TRUE(Resolves(path)) << path;
}

TEST_F(ItemDisplay, EveryItemHasItsTextsAndTheSpritesOfItsGrade) {
  const TableManager& tables = *TableManager::instance;
  for (const auto& ids :
       {tables.tableBaseItemInfo.GetIDList(), tables.tableMaterialItem.GetIDList(),
        tables.tableDataUpgradeItem.GetIDList(), tables.tableDataSkillSecretBook.GetIDList()}) {
    for (const int id : ids) {
      const ProductType type = GameItem::GetItemType_ProductType(id);
      if (type == ProductType::ShopItem) continue; // these items only serve to dress models
      EXPECT_NE(GameItem::GetItemName(type, id), "") << id;
      EXPECT_THAT(GameItem::GetItemSubName(type, id) + GameItem::GetItemDesc(id), Not(HasSubstr("[n"))) << id;
      EXPECT_NE(GameItem::GetItemIconPath(type, id, Item::IconProperty::GradeName), "") << id;
      EXPECT_TRUE(Resolves(GameItem::GetItemIconPath(type, id, Item::IconProperty::GradeRankPath))) << id;
      EXPECT_TRUE(Resolves(GameItem::GetItemGradeHeadLineSpriteName(GameItem::GetItemGrade(type, id)))) << id;
    }
  }
}

TEST_F(ItemDisplay, IdsLeadToTheirRelatives) {
  EXPECT_EQ(GameItem::GetItemEnchantIndex(11015001), plainSword);
  EXPECT_EQ(GameItem::GetItemEnchantIndex(31015009), 31015009);
  // The ten-thousands digit follows the hero and the other digits stay: 3,012,345 becomes
  // 3,032,345 for the hero 10103001 and 3,002,345 for 10105001.
  EXPECT_EQ(GameItem::GetItemID_CharacterType(3'012'345, 10103001), 3'032'345);
  EXPECT_EQ(GameItem::GetItemID_CharacterType(3'012'345, 10105001), 3'002'345);
  // This item only serves to give experience.
  EXPECT_EQ(GameItem::GetItemID_CharacterType(11001002, 10103001), 11001002);
  EXPECT_EQ(GameItem::GetItemCategory(ItemKind::JOURNAL, 59000001), ItemCategory::NONE);
  EXPECT_EQ(GameItem::GetItemCategory(ItemKind::MATERIAL, herb), ItemCategory::ETC);
}

// The form with three arguments also hands out the value through its last one, and the full text
// is the name followed directly by that value. An id without an option gives an empty text.
TEST_F(ItemDisplay, AnOptionIsItsNameAndItsValue) {
  std::string value;
  const std::string name = GameItem::GetItemOptionText(206, 36, value);
  EXPECT_THAT(value, HasSubstr("36"));
  EXPECT_EQ(GameItem::GetItemOptionText(206, 36), name + value);
  EXPECT_EQ(GameItem::GetItemOptionText(206, 36, {.name = false}), value);
  EXPECT_EQ(GameItem::GetItemOptionText(1, 36), "");
}

TEST_F(ItemDisplay, EachOrderPutsItsOwnKeyFirst) {
  using G = GameItem;
  UserInfo::instance().Account().LeaderCharater = 10101001;
  constexpr int rareHammer = 11023001, whetting = 11001002, forSale = 17002003;
  // The first number of each piece is the one that the expected lists below show. The stack has no
  // such number and appears as herb.
  const SharedItems items{MakeItem(Piece(1, plainSword, 0, 9)),
                          MakeItem(Piece(2, fineSword)),
                          MakeItem(Piece(3, plainHelmet)),
                          MakeItem(Piece(4, rareHammer)),
                          MakeItem(Piece(5, whetting)),
                          MakeItem(Piece(6, forSale)),
                          Stack(herb, 5)};
  const auto sorted = [&](auto compare, auto... more) {
    // Sorting a copy lets every order start from the same list, so no result depends on the sort
    // before it.
    SharedItems list = items;
    G::SortItems(list, [&](const Item& left, const Item& right) { return compare(left, right, more...); });
    return Ids(list);
  };
  // Piece 4 is a handy check on the direction: it comes first here and in the gacha order, and
  // last in all the others.
  EXPECT_THAT(sorted(G::CompareItem), ElementsAre(4, 6, 2, 1, 3, 5, herb));
  EXPECT_THAT(sorted(G::CompareItem_Job), ElementsAre(1, 2, 3, 5, 6, herb, 4));
  EXPECT_THAT(sorted(G::CompareItem_ID), ElementsAre(3, 2, 1, herb, 6, 5, 4));
  EXPECT_THAT(sorted(G::CompareItem_Grade, true), ElementsAre(2, 1, 3, 6, 5, herb, 4));
  EXPECT_THAT(sorted(G::CompareItem_GachaDisplay, false), ElementsAre(4, 6, 2, 1, 3, 5, herb));
  EXPECT_THAT(sorted(G::CompareItem_Level), ElementsAre(1, 2, 3, 6, 5, herb, 4));
  EXPECT_THAT(sorted(G::CompareItem_Amount), ElementsAre(1, 2, 3, herb, 6, 5, 4));
  EXPECT_THAT(sorted(G::CompareItem_MainAbility), ElementsAre(3, 2, 1, 6, 5, herb, 4));
  // The two kinds steer the order. HEAD with MAX puts the helmet 3 in front, while MATERIAL with
  // WEAPON puts the swords 2 and 1 there.
  EXPECT_THAT(sorted(G::CompareItem_Type, ItemKind::HEAD, ItemKind::MAX),
              ElementsAre(3, 2, 1, 6, 5, herb, 4));
  EXPECT_THAT(sorted(G::CompareItem_Type, ItemKind::MATERIAL, ItemKind::WEAPON),
              ElementsAre(2, 1, 3, herb, 5, 6, 4));
  EXPECT_THAT(sorted(G::CompareItem_Sell), ElementsAre(6, herb, 5, 3, 1, 2, 4));
  EXPECT_THAT(sorted(G::CompareItem_Exp), ElementsAre(5, 1, 3, herb, 2, 6, 4));
}
