/*
 * Drives the bag, GameItem, the way the server's lists and single gains do, and checks what it
 * holds, marks as new and puts on the hero. Init... calls replace the whole list of one kind,
 * while AddInventoryItemData changes single entries. Pieces of equipment have IDs of their own,
 * whereas a stack goes by its table ID, and much of the behaviour here follows from that
 * difference. Marks, worn sets, craftable recipes and chat notices are all drawn from the same
 * contents, so many tests change the bag and then read one of these.
 */
#include <gmock/gmock.h>

#include "features/gacha/gacha_boxes.h"
#include "kit/chat_lines.h"
#include "kit/inventory_game.h"
#include "kit/online_game.h"
#include "net/packet_handlers.h"
#include "player/items/craftable_recipes.h"
#include "player/items/item_identity.h"
#include "protocol/hero/hero_load.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/gacha_box.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;
using Inventory = InventoryGame;
using enum ItemCategory;
using enum WorldMap_SM_Protocol;

TEST_F(Inventory, EachListReplacesOnlyItsOwnKindAndMarksNothing) {
  Bag().InitSkillBookList({{.nSkillBookIdx = 5, .nID = poisonBook}});
  Bag().InitCostItemList({{herb, 3}, {ruby, 2}});
  Bag().InitEquipItemList({Piece(1, plainSword, 1), Piece(2, plainHelmet)});
  // One book, two stacks and two pieces. The shorter lists below leave one of each, and the empty
  // list of books brings the count to 2.
  EXPECT_EQ(Bag().GetInventoryAllItemCount(), 5);

  Bag().InitCostItemList({{herb, 1}});
  Bag().InitEquipItemList({Piece(3, fineSword)});
  EXPECT_THAT(Ids(Bag().GetFindItem_Category(ETC)), Contains(5));
  // Piece 1 was worn in set 1. It has gone with the old list, and no set may still name it.
  EXPECT_EQ(Bag().GetEquipItem_SlotNum(1), -1);
  Bag().InitSkillBookList({});
  EXPECT_EQ(Bag().GetInventoryAllItemCount(), 2);
  EXPECT_EQ(Bag().GetNewItemCount_All(), 0);
}

TEST_F(Inventory, LootReplacesItsStackAndTheCraftableRecipesFollow) {
  Bag().AddInventoryItemData(Stack(herb, 3), true);
  EXPECT_TRUE(Bag().CheckNewItem(ETC, ItemKind::MATERIAL, herb));
  EXPECT_THAT(CraftableRecipes(), Contains(1));

  // A gain carries the new total, so 3 herbs become 2 and not 5. Recipe 1 can be made with three
  // herbs but not with two. AddInventoryItemData_InsertAmount does add: 2 and 7 make 9.
  Bag().AddInventoryItemData(Stack(herb, 2), true);
  EXPECT_EQ(Bag().GetItemAmount_UniqueID(herb), 2);
  EXPECT_THAT(CraftableRecipes(), Not(Contains(1)));
  Bag().AddInventoryItemData_InsertAmount(Stack(herb, 7), true);
  EXPECT_EQ(Bag().GetItemCount(ProductType::MaterialItem, herb), 9);
  Bag().AddInventoryItemData(Stack(52001004, 5), true);
  const auto recipes = CraftableRecipes();
  ASSERT_THAT(recipes, Contains(2));
  EXPECT_LT(std::ranges::find(recipes, 1), std::ranges::find(recipes, 2)) << "what needs less comes first";
  // An amount of 0 removes the stack, which leaves the herbs alone in the bag for the checks
  // below.
  Bag().AddInventoryItemData(Stack(52001004, 0), true);
  constexpr auto most = std::numeric_limits<std::int32_t>::max();
  // With the largest 32-bit amount already held, 7 more must leave it there and not overflow into
  // a negative number.
  Bag().GetInventoryItem(herb, herb)->SetAmount(most);
  Bag().AddInventoryItemData_InsertAmount(Stack(herb, 7), true);
  EXPECT_EQ(Bag().GetItemAmount_UniqueID(herb), most);

  Bag().AddInventoryItemData(Stack(herb, 0), true);
  EXPECT_EQ(Bag().GetInventoryAllItemCount(), 0);
  EXPECT_EQ(Bag().GetNewItemCount_All(), 0);
}

TEST_F(Inventory, APieceThatComesAgainKeepsItsPlaceAndIsNotNew) {
  Bag().InitEquipItemList({Piece(1, plainSword), Piece(2, plainSword)});
  // Piece 1 is known, so it turns into the better sword in its old place and isn't marked. Only
  // piece 3 is new. The herbs are returned for showing but don't enter the bag, as the missing
  // stack below confirms.
  const SharedItems shown =
      Bag().AddInventoryItemData({Piece(1, fineSword), Piece(3, plainSword)}, {{herb, 4}}, {});
  EXPECT_THAT(Ids(shown), ElementsAre(1, 3, herb));
  EXPECT_THAT(Ids(Bag().GetFindItem_Category(ARMS)), ElementsAre(1, 2, 3));
  EXPECT_THAT(Ids(Bag().GetFindItemsFromTableID(plainSword)), ElementsAre(2, 3));
  EXPECT_EQ(Bag().GetNewItemCount_All(), 1);
  EXPECT_FALSE(Bag().GetInventoryItem(herb));
  // Piece 3 is listed again and keeps its mark. The next list lacks it, so the mark goes too and
  // would not come back with the piece.
  Bag().InitEquipItemList({Piece(2, plainSword), Piece(3, plainSword)});
  EXPECT_EQ(Bag().GetNewItemCount_All(), 1);
  Bag().InitEquipItemList({Piece(2, plainSword), Piece(4, plainSword)}); // equipment of another hero
  EXPECT_EQ(Bag().GetNewItemCount_All(), 0);
  Bag().InitEquipItemList({Piece(2, plainSword), Piece(3, plainSword)});

  EXPECT_EQ(Bag().RemoveInventoryItemData_GetName(3), GameItem::GetItemName(ProductType::Equip, plainSword));
  // The piece is already gone, and a second removal gives an empty name instead of failing.
  EXPECT_EQ(Bag().RemoveInventoryItemData_GetName(3), "");
  Bag().RemoveInventoryItemData(2);
  EXPECT_THAT(Bag().GetFindItemsFromTableID(plainSword), IsEmpty());
}

TEST_F(Inventory, AnotherHerosStackIsNotNewBecauseTheLastOneWas) {
  Bag().AddInventoryItemData(Stack(herb, 3), true);
  Receive_Lobby_HeroDetailInfo load(LOBBY_SM_HERO_LOADINFO);
  load.heroInfo.nickName = "Ann";
  // Both heroes' herbs have the same ID. Unless the load of another hero clears the marks, the old
  // mark would fit Ann's stack.
  UserInfo::instance().SetPacketData(load);
  Bag().InitCostItemList({{herb, 2}});
  EXPECT_EQ(Bag().GetNewItemCount_All(), 0);
}

TEST_F(Inventory, TheMarkOfANewStackGoesOutWithItsTab) {
  constexpr std::int32_t scroll = 53001001;
  Bag().InitCostItemList({{scroll, 3}});
  // The item is given as a MaterialItem, but its mark must be found under CONSUM, the tab where
  // the scroll is shown.
  Bag().AddNewItem(BaseItem(static_cast<std::int32_t>(ProductType::MaterialItem), scroll, 1));
  EXPECT_EQ(Bag().GetNewItemCount_All(), 1);
  Bag().ClearNewItemCount(CONSUM);
  EXPECT_EQ(Bag().GetNewItemCount_All(), 0);
}

TEST_F(Inventory, CountsLeaveOutWornAndLockedPiecesAsAsked) {
  Bag().InitEquipItemList({Piece(1, plainSword, 1), Piece(2, plainSword), Piece(3, fineSword)});
  Bag().GetInventoryItem(2)->SetLock(true);
  // Counting the worn pieces counts the locked one too, hence 3. Leaving out only the worn one
  // gives 2, and by default just piece 3 remains.
  EXPECT_EQ(Bag().GetCategoryItemCount(ARMS, {.ignoresWorn = false}), 3);
  EXPECT_EQ(Bag().GetCategoryItemCount(ARMS, {.ignoresLocked = false}), 2);
  EXPECT_EQ(Bag().GetCategoryItemCount(ARMS), 1);
}

TEST_F(Inventory, TheChatHearsOfEachTenFromHalfFullOn) {
  NewObject("Chat").Add<ChattingManager>().InitChattingManager();
  // With room for 100, the number of pieces is also the percentage.
  Bag().SetMaxInvenSize(100);
  const auto notice = [](const char* tens) { return Text("IDS_Notice2_Usage", tens); };
  const std::string full = Text("IDS_Notice2_Usage100");
  // The last tens told are remembered. At 58 they fall from 60 to 50, so 63 tells of 60 again. At
  // 30, below half, they stay at 50, so 55 is silent. A full bag is told of each time, at 100 and
  // at 101.
  const std::pair<int, std::string> steps[] = {{45, ""},           {50, notice("50")}, {30, ""},
                                               {55, ""},           {67, notice("60")}, {58, ""},
                                               {63, notice("60")}, {100, full},        {101, full}};
  for (const auto& [count, expected] : steps) {
    std::vector<CSPACKET_EQUIPITEMINFO> pieces;
    for (int id = 1; id <= count; ++id) pieces.push_back(Piece(id, plainSword));
    // Takes away the lines of the former step, so that only this step's notice can be read below.
    TakeChatLines();
    Bag().InitEquipItemList(pieces);
    // The marks are cleared first so that piece 1 counts as new in each round.
    Bag().ClearNewItemCount_All();
    Bag().AddNewItem(Bag().GetInventoryItem(1));
    Frame();
    const auto lines = TakeChatLines();
    EXPECT_EQ(lines.empty() ? "" : lines.back(), expected) << count;
  }
}

TEST_F(Inventory, ASetHoldsOnePieceForEachPartAndTheHeroFollows) {
  const auto onHero = [] {
    std::vector<std::int64_t> ids;
    for (const auto& piece : Hero().Equip) ids.push_back(piece->ID);
    return ids;
  };
  Bag().InitEquipItemList({Piece(1, plainSword, 1), Piece(2, plainHelmet, 2)});
  // The helmet belongs to set 2, and the hero wears only set 1.
  EXPECT_THAT(onHero(), ElementsAre(1));

  Bag().AddInventoryItemData(std::vector{Piece(3, fineSword)});
  // Piece 3 is for the same part as piece 1 and pushes it out of the set. Putting it on also
  // leaves it without a mark.
  Bag().SetQuickEquipItemData(1, Bag().GetInventoryItem(3));
  EXPECT_THAT(Ids(Bag().GetQuickEquipList(1)), ElementsAre(3));
  EXPECT_THAT(onHero(), ElementsAre(3));
  EXPECT_FALSE(Bag().GetInventoryItem(1)->isEquip);
  EXPECT_EQ(Bag().GetNewItemCount_All(), 0);

  // Removing a worn piece must also take it from the hero and the set, or both would refer to
  // something no longer in the bag.
  Bag().RemoveInventoryItemData(3);
  EXPECT_THAT(onHero(), IsEmpty());
  EXPECT_EQ(Bag().GetEquipItem_SlotNum(3), -1);
}

TEST_F(Inventory, BoxesWaitUntilTheyAreOpened) {
  Receive_ItemGet box(WorldMap_SM_Protocol{});
  box.itemID = 101;
  // Must simply do no harm: whatever it left behind is overwritten by the assignment below.
  AddItemBox(box); // before the hero's data has arrived
  Bag().userGachaInventoryInfo = {10, 0, {102}};
  AddItemBox(box);
  EXPECT_THAT(Bag().userGachaInventoryInfo.lstItem, ElementsAre(102, 101));
  const auto opened = std::make_shared<Receive_OpenGacha>(SM_INVEN_GACHA_BOX_OPEN);
  opened->nextOpenTime = 99;
  // Opening empties the whole list, and the nextOpenTime of the answer is kept as preOpenTime.
  PacketHandlers::OfAnyScene().Handle(opened);
  EXPECT_THAT(Bag().userGachaInventoryInfo.lstItem, IsEmpty());
  EXPECT_EQ(Bag().userGachaInventoryInfo.preOpenTime, 99);
}

TEST_F(Inventory, TokensCountOnceTheirListsHaveCome) {
  using enum CommonClass::ItemInfo::NftItemState;
  // This piece isn't put in the bag. Its state is looked up by its ID, so it changes as the lists
  // arrive.
  const SharedItem sword = MakeItem(Piece(1, plainSword));
  // A single token before the first list has no effect: the piece still counts as an ordinary one
  // that can be spared.
  Bag().AddNftLockedItem(1, "a");
  EXPECT_EQ(sword->GetNftItemState(), NonNftItem);
  EXPECT_TRUE(Bag().IsSpare(*sword));
  Bag().InitNftLockedItems({{1, "a"}});
  EXPECT_EQ(sword->GetNftItemState(), LockedNftItem);
  EXPECT_FALSE(Bag().IsSpare(*sword));
  Bag().InitNftUnlockedItems({Piece(1, plainSword)}, {{1, "a"}});
  EXPECT_EQ(sword->GetNftItemState(), UnlockedNftItem);
  EXPECT_TRUE(Bag().CheckNewCategory(UNLOCKED_NFT));
  EXPECT_TRUE(IsMarkedNew(*Bag().GetFindItem_Category(UNLOCKED_NFT).front()));
  Bag().ClearNewItemCount(UNLOCKED_NFT); // the player has looked at the page
  Bag().InitNftUnlockedItems({Piece(1, plainSword)}, {{1, "a"}});
  EXPECT_FALSE(Bag().CheckNewCategory(UNLOCKED_NFT));
  // The piece is already there as an unlocked token, so it is replaced and the count stays 1.
  Bag().AddInventoryItemData(MakeItem(Piece(1, plainSword)), true); // as after an improvement
  EXPECT_EQ(Bag().GetInventoryAllItemCount(), 1);

  // The list of equipment doesn't touch unlocked tokens. They go with the list of stacks, as the
  // next call shows.
  Bag().InitEquipItemList({});
  EXPECT_THAT(Ids(Bag().GetFindItem_Category(UNLOCKED_NFT)), ElementsAre(1));
  Bag().InitCostItemList({});
  EXPECT_THAT(Bag().GetFindItem_Category(UNLOCKED_NFT), IsEmpty());
}

using InventoryOnline = OnlineGame;

TEST_F(InventoryOnline, EvenAnEmptyListOfEquipmentAsksForWhatWasLost) {
  Connect();
  // Called for its effect alone: the account has to exist before GameItem::instance is used.
  UserInfo::instance();
  GameItem::instance->InitEquipItemList({});
  const auto asked = [this] {
    return server.Received<Request_Inven_Equip_RestoreBox_List>(
               WorldMap_CM_Protocol::CM_INVEN_EQUIP_RESTOREBOX_LIST) != nullptr;
  };
  EXPECT_TRUE(Soon(asked));
  // Received hands out a message once. The wait above has taken the request, so a second one here
  // would mean that it was sent twice.
  EXPECT_FALSE(asked());
}

TEST_F(Inventory, APieceMayHaveTheNumberOfAStack) {
  Bag().InitEquipItemList({Piece(herb, plainSword)});
  Bag().InitCostItemList({{herb, 1}});
  // The bare number finds the piece; together with the table ID it finds the stack. Removing by
  // the item itself must take the stack and leave the piece of the same number.
  EXPECT_EQ(Bag().GetInventoryItem(herb)->GetTableID(), plainSword);
  EXPECT_EQ(Bag().GetInventoryItem(herb, herb)->GetTableID(), herb);
  Bag().RemoveInventoryItemData(Bag().GetInventoryItem(herb, herb));
  EXPECT_THAT(Ids(Bag().GetFindItem_Category(ARMS)), ElementsAre(herb));
}
