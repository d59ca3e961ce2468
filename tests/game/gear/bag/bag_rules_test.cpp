/*
 * Checks the bag window's choices and the packet handlers that change the bag, with no server
 * behind them. A test fills the bag through Hold or InitCostItemList, then calls the window
 * directly or passes a ready-made answer to Handle. The outcome is read back from the bag,
 * UserInfo or the window, which are shared instances, so the order of steps within a test matters.
 * The last test leaves the bag aside and drives a counting button with simulated touches and
 * frames of fixed length.
 */
#include "features/tutorial/tutorial_manager.h"
#include "gear/bag/ui_change_status_btn.h"
#include "gear/bag/ui_char_management.h"
#include "kit/inventory_game.h"
#include "kit/window_game.h"
#include "net/packet_handlers.h"
#include "player/account/unseen_gains.h"
#include "player/records_of.h"
#include "protocol/hero/skills.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/tutorial_kinds.h"
#include "ui/hub/open_windows.h"

namespace {

using enum ItemCategory;
using Sort = ItemSortType;
using enum WorldMap_SM_Protocol;

// Decisions and data of the window that don't need it to be open.
class BagRules : public WindowGame {
 public:
  static constexpr std::int32_t plainSword = 11011001, fineSword = 11012001, rareSword = 11013001;
  static constexpr std::int32_t ruby = 42001001, swordsman = 10101001;

  // Gear set 1 is the active one, so a piece made with set 1 counts as worn by this hero. Tests
  // that read worn gear through UserInfo depend on it.
  BagRules() {
    UserInfo::instance().Account().LeaderCharater = window.curCharId = swordsman;
    UserInfo::instance().GetCurrentCharacterStatus().EquipNum = 1;
    UserInfo::instance().SetLevel(60);
  }
  static GameItem& Bag() { return *GameItem::instance; }
  static std::vector<std::int64_t> Ids(const SharedItems& items) { return InventoryGame::Ids(items); }
  // A set of 0 leaves the piece unworn in the bag. Another number names the gear set in which it
  // is worn.
  static CSPACKET_EQUIPITEMINFO Piece(std::uint64_t id, std::int32_t tableId, std::uint8_t set = 0,
                                      std::uint8_t level = 1) {
    return InventoryGame::Piece(id, tableId, set, level);
  }
  // The answer is copied into a shared object of its own type, with const and reference stripped
  // by decay_t. A test can therefore change its local packet and handle it again without touching
  // what was passed before.
  static void Handle(const auto& answer) {
    PacketHandlers::OfAnyScene().Handle(std::make_shared<std::decay_t<decltype(answer)>>(answer));
  }
  static void Hold(std::initializer_list<CSPACKET_EQUIPITEMINFO> pieces) { Bag().InitEquipItemList(pieces); }

  UI_CharManagement& window = *UI_CharManagement::instance;
};

using IdList = std::vector<std::int64_t>;

class CountingButton : public UI_ChangeStatusBtn {
 public:
  static void Describe(Kind<CountingButton>& kind) { kind.Extends<UI_ChangeStatusBtn>(); }
  // Sums the signed steps instead of showing them, so that a test can read how often the button
  // fired and in which direction.
  void SetChangeCount(int change) override { count += Signed(change); }

  int count = 0;
};
// Makes the class known by name, as the markup in the last test creates it from a tag.
COMPONENT(CountingButton);

} // namespace

TEST_F(BagRules, TheSortButtonGoesRound) {
  for (int i = 0; i < 7; ++i) window.ChangeNextSortType(PROTECTOR);
  EXPECT_EQ(window.GetSortType(PROTECTOR), Sort::GRADE);
  window.ChangeNextSortType(CONSUM);
  EXPECT_EQ(window.GetSortType(CONSUM), Sort::GRADE);
  // One step ends at GRADE for CONSUM but at GACHA_DISPLAY here, so the round of orders depends on
  // the category.
  window.ChangeNextSortType(COSTUME_HEAD);
  EXPECT_EQ(window.GetSortType(COSTUME_HEAD), Sort::GACHA_DISPLAY);
  EXPECT_EQ(window.GetSortType(UNLOCKED_NFT), Sort::ID);
}

TEST_F(BagRules, NewPiecesComeFirstAndWornOnesAreLeftOut) {
  // Piece 3 is worn in set 1 and must not be listed. Piece 2 has the better row but level 1, piece
  // 1 the plain row but level 9, so the two orders below give opposite results.
  Hold({Piece(1, plainSword, 0, 9), Piece(2, fineSword, 0, 1), Piece(3, rareSword, 1, 1)});
  EXPECT_EQ(Ids(window.SortListData(ARMS)), (IdList{2, 1}));
  window.ChangeNextSortType(ARMS); // by level
  EXPECT_EQ(Ids(window.SortListData(ARMS)), (IdList{1, 2}));
  // Being new outweighs the chosen order: by level, piece 2 with its 1 would still stand behind
  // piece 1 with its 9.
  Bag().AddNewItem(Bag().GetInventoryItem(2));
  EXPECT_EQ(Ids(window.SortListData(ARMS)), (IdList{2, 1}));
}

TEST_F(BagRules, ALessonsItemLeadsTheList) {
  Bag().InitCostItemList({{54001001, 5}, {54003001, 5}, {54001002, 5}});
  EXPECT_EQ(window.SortListData(CONSUM).front()->GetTableID(), 54003001);
  TutorialManager::instance->IsTutorialState = true;
  // The potion lesson lifts 54001001 over 54003001, which leads the list outside a lesson.
  window.TutorialItemSetting(QuestTutorial::PotionEquip);
  EXPECT_EQ(window.SortListData(CONSUM).front()->GetTableID(), 54001001);
}

TEST_F(BagRules, OnlyABetterPieceIsOfferedToBeWorn) {
  // Nothing is worn in set 1 yet, so the better of the two spare swords is offered.
  Hold({Piece(1, plainSword), Piece(2, fineSword)});
  EXPECT_EQ(window.Find_HighRankItem(1, ItemKind::WEAPON)->GetUniqueID(), 2);
  // Now the better sword is the worn one. The plain one would be a step back, and the result is
  // null, just as for a part of which the bag has no piece.
  Hold({Piece(1, plainSword), Piece(2, fineSword, 1)});
  EXPECT_FALSE(window.Find_HighRankItem(1, ItemKind::WEAPON));
  EXPECT_FALSE(window.Find_HighRankItem(1, ItemKind::HEAD));
  // An equal piece is no gain either. Only the two enchant levels added below make the same sword
  // worth offering.
  Hold({Piece(1, plainSword, 1), Piece(2, plainSword)});
  EXPECT_FALSE(window.Find_HighRankItem(1, ItemKind::WEAPON));
  CSPACKET_EQUIPITEMINFO enchanted = Piece(2, plainSword);
  enchanted.enchant_level = 2;
  Hold({Piece(1, plainSword, 1), enchanted});
  EXPECT_TRUE(window.Find_HighRankItem(1, ItemKind::WEAPON));
  const SharedItem late = MakeItem(std::make_shared<BaseEquipItem>(35'000'000));
  EXPECT_EQ(UI_CharManagement::CompareItem_AuteEquip(*late, *Bag().GetInventoryItem(1)), 1);
}

TEST_F(BagRules, GemsMoveBetweenTheBagAndAPiece) {
  Hold({Piece(1, plainSword)});
  Bag().InitCostItemList({{ruby, 1}});
  Receive_Inven_Equip_Jewel_Mount mount(SM_INVEN_EQUIP_JEWEL_MOUNT);
  // The quantity in the answer is what remains in the bag, not what was spent. With 0 the single
  // ruby disappears, while the 4 sent later becomes the amount of the stack.
  mount.info = {.item_DB_index = 1, .jewel_slot = 1, .jewel_item_id = ruby, .jewel_item_qty = 0};
  Handle(mount);
  EXPECT_FALSE(Bag().GetInventoryItem(ruby));
  EXPECT_EQ(Bag().GetInventoryItem(1)->equip_item->UseItemGemSlot(), 1);
  mount.info.jewel_item_qty = 4; // as part of a stack that the bag didn't have
  Handle(mount);
  EXPECT_EQ(Bag().GetInventoryItem(ruby)->GetAmount(), 4);

  Receive_Inven_Equip_Jewel_Unlock unlock(SM_INVEN_EQUIP_JEWEL_UNLOCK);
  // The higher grade comes first on purpose: the second answer with 2 must not lower the 3. The
  // cash is a final balance too, so two answers with 77 leave 77 and not 154.
  for (const int sockets : {3, 2}) {
    unlock.info = {.item_DB_index = 1, .finalCashB = 77, .qualityGrade = static_cast<std::uint8_t>(sockets)};
    Handle(unlock);
  }
  EXPECT_EQ(Bag().GetInventoryItem(1)->GetQualityGrade(), 3);
  EXPECT_EQ(UserInfo::instance().GetCash(), 77);
}

TEST_F(BagRules, EnchantingCanDestroyWhatNothingGuards) {
  Hold({Piece(1, plainSword, 1)});
  Receive_Inven_Equip_Enchant answer(SM_INVEN_EQUIP_ENCHANT);
  const auto enchant = [&](ITEM_ENCHANT_RESULT result, int level, int guard) {
    // The whole info is replaced on each call, so no value of the previous attempt is carried into
    // the next one.
    answer.info = {.item_DB_index = 1,
                   .new_enchant_level = static_cast<std::uint8_t>(level),
                   .result_type = static_cast<std::uint8_t>(result),
                   .guard = static_cast<std::uint8_t>(guard)};
    Handle(answer);
  };
  enchant(ITEM_ENCHANT_RESULT::SUCCESS, 4, 0);
  // The piece is worn, so the new level has to be visible through the hero's gear as well as
  // through the bag.
  EXPECT_EQ(UserInfo::instance().GetEquipItem_PartsType(3)->enchant_level, 4);
  // The guard saves the piece and also its level: it stays at 4 although the answer carries 0.
  enchant(ITEM_ENCHANT_RESULT::PERFECT_FAIL, 0, 1);
  EXPECT_EQ(Bag().GetInventoryItem(1)->equip_item->enchant_level, 4);
  // Without a guard the piece must vanish from both places. If only the bag dropped it, the hero
  // would still wear something that no longer exists.
  enchant(ITEM_ENCHANT_RESULT::PERFECT_FAIL, 0, 0);
  EXPECT_FALSE(Bag().GetInventoryItem(1) || UserInfo::instance().GetEquipItem_PartsType(3));
  EXPECT_TRUE(MayBeInterrupted()); // no result is shown, so the back key must work
}

TEST_F(BagRules, ACombinedPieceIsWhatItsNewRowSays) {
  // The old level 9 makes a difference visible: the combined piece has to start at level 1 again.
  // Piece 2 is the material and is used up.
  Hold({Piece(1, plainSword, 0, 9), Piece(2, plainSword)});
  Receive_Inven_Equip_Upgrade answer(SM_INVEN_EQUIP_UPGRADE);
  answer.info.item_DB_index = 1;
  answer.info.item_new_index = fineSword;
  answer.info.item_option = {.option_id = 201, .option_value = 5, .option_slot = 0};
  answer.info.resourceItem_DB_index = {2, 0};
  Handle(answer);
  // The expected grade and set come from an item freshly made from the same row, so the test
  // doesn't depend on the numbers in the table.
  const SharedItem made = Bag().GetInventoryItem(1), fresh = MakeItem(fineSword);
  EXPECT_EQ(std::tuple(made->grade, made->set_item_id, made->GetLevel()),
            std::tuple(fresh->grade, fresh->set_item_id, 1));
  EXPECT_EQ(made->equip_item->RandomAbility.size(), 1);
  EXPECT_FALSE(Bag().GetInventoryItem(2));
}

TEST_F(BagRules, ASoldStackIsntTakenForAPieceOfItsNumber) {
  // Stacks are looked up by their table number, so this sword gets the ruby's number as its unique
  // id. One number then fits two items, and only the second argument of GetInventoryItem tells
  // them apart.
  Hold({Piece(ruby, plainSword)});
  Bag().InitCostItemList({{ruby, 5}});
  Receive_Inven_Count_SellItem answer(SM_INVEN_COUNT_SELLITEM);
  answer.info.item_id = ruby;
  answer.info.item_value = 0;
  Handle(answer);
  EXPECT_TRUE(Bag().GetInventoryItem(ruby, plainSword));
  EXPECT_FALSE(Bag().GetInventoryItem(ruby, ruby));
  EXPECT_EQ(Bag().GetItemAmount_UniqueID(ruby), 0);
}

TEST_F(BagRules, TheMarkForPointsGoesWithTheLastOne) {
  Receive_Hero_Stat_Set answer(SM_HERO_STAT_SET);
  // The 3 has to come first, since otherwise there would be no mark for the 0 to clear.
  for (const std::uint32_t left : {3u, 0u}) {
    answer.remain_point = left;
    Handle(answer);
    EXPECT_EQ(ThisHero().Of<UnseenGains>().statPoints, left != 0);
  }
}

TEST_F(BagRules, AHeldButtonCountsOnAtItsRhythm) {
  const auto ui = Interface(R"(<widget at="Plus" size="60 60"/> <CountingButton at="Plus" isBtnPlus="0"/>)");
  // This is a reference into the component, so later reads see the current sum. It is valid only
  // as long as the interface lives.
  const int& count = ui->Find("Plus")->Get<CountingButton>()->count;
  Tap("Plus");
  EXPECT_EQ(count, -1);
  Press("Plus");
  // 24 frames of 0.02 seconds make 0.48 seconds. In this time a held button has made just its
  // first step, from -1 to -2.
  Frame(24, 0.02);
  EXPECT_EQ(count, -2);
  // Another 32 frames at one step in three give ten or eleven steps, hence about -12.
  Frame(32, 0.02);
  EXPECT_NEAR(count, -12, 1); // a step comes every third frame
  Release();
  // At the held rhythm, ten frames would bring about three steps, so the second ten would reveal a
  // button that goes on after its release.
  Frame(10, 0.02);
  const int last = count;
  Frame(10, 0.02);
  EXPECT_EQ(count, last);
  ui->Find("Plus")->Get<CountingButton>()->SetEnabled(false);
  Tap("Plus");
  EXPECT_EQ(count, last);
}
