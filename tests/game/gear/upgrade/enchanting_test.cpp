/*
 * Tests the enchanting of a piece against the practice server, both as single attempts and as a
 * run of up to ten. A test opens the tab with a piece of a given level, starts an attempt or a
 * run, and follows the window from the enchant tab to the result and back to the bag. Chance is
 * handled in two ways: debug commands force a success or a failure, and elsewhere the checks
 * accept any level that a great success may bring. Some tests raise the level on the client alone
 * and show the tab again, which is enough to see which scrolls it chooses.
 */
#include <gmock/gmock.h>

#include "core/settings/game_option.h"
#include "engine/widgets/tap_target.h"
#include "gear/upgrade/ui_enchant_scroll_slot.h"
#include "gear/upgrade/ui_panel_enchant_item.h"
#include "kit/look.h"
#include "kit/upgrade_game.h"
#include "player/items/item_rows.h"
#include "player/stats/number_texts.h"
#include "practice/world/debug_commands.h"
#include "protocol/items/equipment_upgrade.h"
#include "tables/local_text.h"
#include "tables/rows/enchant_item_builder.h"
#include "tables/rows/item_tables.h"
#include "ui/hub/page.h"

namespace {

using enum CHAR_MANAGEMENT_TAB;

// The last path is the text of a popup that serves several messages: the chance of success, a
// missing scroll, the end of a run and the loss of the piece. Tests therefore check the words, not
// just that the popup is there.
constexpr std::string_view enchant = "Group_Enchant/Btn_Enchant", ten = "Group_Enchant/Btn_EnchantTen",
                           skip = "Group_Enchant_Result/Btn_Skip",
                           confirm = "Group_Enchant_Result/Btn_Confirm",
                           question = "UI_TitlePopup_TwoButton/Frame/SpriteFrame/LabelContent";

// The tab against the practice server, with a sword of the lowest grade.
class Enchanting : public UpgradeGame {
 public:
  static constexpr std::int32_t scroll = 53001001;

  // Stores the id in the fixture, where Sword and Level look it up, so it has to run before them.
  // Calling it again turns them to the new piece.
  void OpenWith(std::uint8_t level) {
    sword = AddPiece([level](CSPACKET_EQUIPITEMINFO& piece) { piece.enchant_level = level; });
    Open(sword, ENCHANT);
  }
  SharedItem Sword() const { return Mine(sword); }
  // A piece that has been destroyed gives -1, which fails the comparisons below without
  // dereferencing null.
  int Level() const { return Sword() ? Sword()->equip_item->enchant_level : -1; }
  // Starts one attempt.
  void Once() {
    // Call this inside ASSERT_NO_FATAL_FAILURE: a failed ASSERT leaves this function, but wouldn't
    // end the test by itself.
    Tap(enchant);
    Window().panel_enchantItem->OnClick_EnchantStart(); // a second tap opens the same question
    Confirm();
    // The skip button appears once the result is being revealed, so the attempt has been answered
    // by then.
    ASSERT_TRUE(InTime([] { return IsShown(skip); }));
  }
  // Checks that the window names the price of these levels as the most that ten tries can cost.
  static void ExpectSumOf(std::initializer_list<int> levels) {
    // A price belongs to the level that is tried for: a sword at 0 pays the price of level 1.
    std::int64_t sum = 0;
    for (const int level : levels)
      sum +=
          TableDataEnchantItemBuilder::GetData(GameItem::GetItemEnchantIndex(plainSword), level)->cost_value;
    // The spaces make sure that the whole number matches. Without them, a sum of 500 would also be
    // found in 1,500.
    EXPECT_THAT(TextAt("Group_Enchant/Btn_EnchantTen/Sum"),
                testing::HasSubstr(' ' + CommonMethod::GetCommaText(sum) + ' '));
  }

  std::int64_t sword = 0;
};

} // namespace

TEST_F(Enchanting, RaisesASwordShowsItAndLeadsBackForMore) {
  OpenWith(0);
  ExpectGoodLooks("Group_Enchant");
  const int scrolls = GameItem::instance->GetItemAmount_UniqueID(scroll);
  ASSERT_NO_FATAL_FAILURE(Once());
  Back(); // the player has to see the result
  EXPECT_EQ(Window().CurTap, ENCHANT_RESULT);
  Tap(skip);
  ExpectGoodLooks("Group_Enchant_Result");
  // A great success can raise the sword by more than one level, so the exact level is taken from
  // the server.
  EXPECT_GE(Level(), 1);
  EXPECT_EQ(Level(), ServersBag().pieces.at(static_cast<std::uint64_t>(sword)).enchant_level);
  // One scroll less, although the start was triggered twice in Once.
  EXPECT_EQ(GameItem::instance->GetItemAmount_UniqueID(scroll), scrolls - 1);
  Tap(confirm);
  EXPECT_EQ(Window().CurTap, ENCHANT);
  Back();
  EXPECT_EQ(Window().CurTap, INVEN);
}

TEST_F(Enchanting, ItIsAskedForAndAGuardShows) {
  OpenWith(5);
  // Makes the attempt fail, so that the guard has something to protect from.
  practice::RunDebugCommand(server.world, "mischance");
  Tap(enchant);
  Frame(2);
  ExpectGoodLooks("UI_TitlePopup_TwoButton");
  EXPECT_THAT(TextAt(question), testing::StartsWith("Chance of success: "));
  EXPECT_THAT(TextAt(question), testing::EndsWith(Text("IDS_Enchant_WarningMsgDesc", "5")));
  // The back key only closes the question. Once then has to be able to ask it again.
  Back();
  ASSERT_NO_FATAL_FAILURE(Once());
  Tap(skip);
  EXPECT_TRUE(IsShown("Group_Enchant_Result/Effects/Protect"));
}

TEST_F(Enchanting, WithoutAScrollTheButtonsSayWhatIsMissing) {
  OpenWith(0);
  // Empties the stacks on the client alone. That is enough here, since no attempt is sent.
  GameItem::instance->InitCostItemList({});
  Frame(2);
  for (const std::string_view button : {enchant, ten}) {
    // The tap goes to the dimmed image that covers the button, as it is the one that explains what
    // is missing.
    Tap(fmt::format("{}/Btn_Image/img_dimmed", button));
    Frame(2);
    EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_Enchant_ScollDesc"));
  }
  // With five scrolls back in the client's bag, the button has to work again and the slot has to
  // show the new amount.
  GameItem::instance->AddInventoryItemData(MakeItem(ProductType::MaterialItem, scroll, scroll, 5), true);
  Window().RefreshInventory();
  Frame(2);
  EXPECT_EQ(TapTarget(enchant).problem, "");
  EXPECT_EQ(TextAt("Group_Enchant/Scroll1/Amount"), "x5");
}

TEST_F(Enchanting, ACostumeKeepsItsLevelAtAFailure) {
  constexpr std::int32_t costume = 31011009;
  // OpenWith would add the usual sword, so the costume is added here. It goes into the same
  // member, which lets Level work as before.
  sword = AddPiece([](CSPACKET_EQUIPITEMINFO& piece) { piece.enchant_level = 4; }, costume);
  Open(sword, ENCHANT);
  practice::RunDebugCommand(server.world, "mischance");
  Tap(enchant);
  Frame(2);
  ExpectGoodLooks("UI_TitlePopup_TwoButton");
  Confirm();
  ASSERT_TRUE(InTime([] { return IsShown(skip); }));
  Tap(skip);
  // The forced failure has to leave the level at 4, and the message says that the piece was
  // protected.
  EXPECT_EQ(Level(), 4);
  EXPECT_EQ(TextAt("Group_Enchant_Result/Info/Message"), Text("IDS_Enchant_Protected"));
}

// A great success can skip a level, and so leave a scroll for a dearer level.
TEST_F(Enchanting, ARunWithFewScrollsNamesWhatItCanCost) {
  GameItem::instance->AddInventoryItemData(MakeItem(ProductType::MaterialItem, scroll, scroll, 2), false);
  OpenWith(0);
  // Two scrolls allow two tries. The first pays for level 1, and a great success takes the sword
  // to 2, so the second try pays for level 3. That is more than the sum of levels 1 and 2.
  ExpectSumOf({1, 3});
}

TEST_F(Enchanting, ARunRevealsEachResultAndShowsItsSum) {
  OpenWith(0);
  // Five prices and not ten, because the try for level 5 is the last one that can't fail.
  ExpectSumOf({1, 2, 3, 4, 5}); // the run ends where a try can fail
  Tap(ten);
  ASSERT_TRUE(InTime([] { return IsShown(skip); }));
  // While the run goes on, a reveal can be skipped but not yet confirmed.
  EXPECT_FALSE(IsShown(confirm));
  Tap(skip);
  EXPECT_TRUE(TextAt("Group_Enchant_Result/Info/Run").starts_with(Text("IDS_Enchant_RunTries", 1, 1)));
  ExpectGoodLooks("Group_Enchant_Result");
}

TEST_F(Enchanting, ARunGoesOnByItselfUntilThePlayerStopsIt) {
  OpenWith(0);
  Tap(ten);
  // Nothing is skipped here: the reveals have to end and the next attempts have to start by
  // themselves.
  ASSERT_TRUE(Within(20, [&] { return Level() >= 2; }));
  Back(); // the back key is disabled
  EXPECT_TRUE(Window().panel_enchantItem->isAutoEnchant);
  ASSERT_TRUE(InTime([] { return IsShown(confirm); }));
  Tap(confirm);
  // Read after the run was stopped. If another attempt started during the long wait, the level
  // would differ afterwards.
  const int level = Level();
  Wait(15);
  EXPECT_EQ(Level(), level);
  EXPECT_EQ(Window().CurTap, ENCHANT);
}

TEST_F(Enchanting, ARunThatReachesTheHighestLevelSaysWhatItHasBrought) {
  const auto highest = static_cast<std::uint8_t>(EquipmentRow(plainSword)->enchant_max_level);
  // One level below the highest, so that a single forced success reaches it and the run has to end
  // after one try.
  OpenWith(highest - 1);
  practice::RunDebugCommand(server.world, "luck");
  Tap(ten);
  ASSERT_TRUE(InTime([] { return IsShown("UI_TitlePopup_OneButton"); }));
  EXPECT_THAT(TextAt("UI_TitlePopup_OneButton/Frame/SpriteFrame/LabelContent"),
              testing::StartsWith(Text("IDS_Enchant_RunTries", 1, 1)));
  ExpectGoodLooks("UI_TitlePopup_OneButton");
  EXPECT_EQ(Level(), highest);
  // The piece can't be enchanted any further, so the player is taken back to the bag.
  EXPECT_EQ(Window().CurTap, INVEN);
}

TEST_F(Enchanting, ARunThatHasSpentTheGoldSaysWhatItHasBrought) {
  OpenWith(0);
  practice::Purse& purse = ServersHero().purse;
  const std::int64_t price =
      TableDataEnchantItemBuilder::GetData(GameItem::GetItemEnchantIndex(plainSword), 1)->cost_value;
  // Leaves exactly the price of one attempt. If the purse held 1,000 and the price were 300, 700
  // would be spent here. After the first try nothing is left for a second.
  purse.Spend(WealthType::Gold, purse.Amount(WealthType::Gold) - static_cast<std::uint64_t>(price));
  // The server's purse was changed directly, so the client has to be told, or it would go on
  // counting with the old gold.
  UserInfo::instance().SetGold(purse.Amount(WealthType::Gold));
  Tap(ten);
  ASSERT_TRUE(InTime([] { return IsShown("UI_TitlePopup_TwoButton"); }));
  EXPECT_THAT(TextAt(question), testing::StartsWith(Text("IDS_Enchant_RunTries", 1, 1)));
  ExpectGoodLooks("UI_TitlePopup_TwoButton");
}

TEST_F(Enchanting, ARunStopsWhereThePieceIsAtRisk) {
  OpenWith(4);
  Tap(ten);
  TapWhenShown("UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK");
  // The try from 4 can't fail, but a great success may lead past 5. From there on a try can fail,
  // so the run has to have ended.
  EXPECT_GE(Level(), 5);
  EXPECT_FALSE(Window().panel_enchantItem->isAutoEnchant);
}

// Above the safe level an attempt can fail. There the guard scroll is used again.
TEST_F(Enchanting, ScrollsAreSparedOnlyWhereNothingCanFail) {
  OpenWith(4);
  const auto& slots = Window().panel_enchantItem->Object().GetAllBelow<UI_EnchantScrollSlot>(true);
  // The tests reach the slots by their index, so a changed number of slots has to stop them here.
  // Index 1 is the protection scroll, 2 the fortune scroll and 3 the guard scroll.
  ASSERT_EQ(slots.size(), 4);
  EXPECT_FALSE(slots[1]->IsUsed() || slots[3]->IsUsed());
  // Changes the client's copy alone. The slots choose anew when the tab is shown again.
  Window().SelectedItem->UpdateEnchantEquipItemAbillity(5);
  Window().ShowTap(ENCHANT, false);
  EXPECT_TRUE(slots[3]->IsUsed());
  // Giving up the guard at a level with a risk has to be confirmed in a popup first.
  slots[3]->OnClick_SetNotUse();
  TapWhenShown("UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonTwo");
  EXPECT_FALSE(slots[3]->IsUsed());
  // Showing the tab again at the same level must not undo what the player has just confirmed.
  Window().ShowTap(ENCHANT, false);
  EXPECT_FALSE(slots[3]->IsUsed());
}

// Fortune scrolls prevent ordinary failures first. At +5 they leave only great ones, which lower no level.
TEST_F(Enchanting, AProtectionScrollIsUsedOnlyAgainstOrdinaryFailures) {
  OpenWith(5);
  const auto& slots = Window().panel_enchantItem->Object().GetAllBelow<UI_EnchantScrollSlot>(true);
  EXPECT_TRUE(slots[2]->IsUsed());
  EXPECT_FALSE(slots[1]->IsUsed());
  slots[2]->OnClick_SetNotUse();
  TapWhenShown("UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonTwo");
  // Without the fortune scroll, ordinary failures are possible again, so the protection scroll
  // switches itself on. It goes off again as soon as the fortune scroll is back.
  EXPECT_TRUE(slots[1]->IsUsed());
  slots[2]->OnClick_SetUse();
  EXPECT_FALSE(slots[1]->IsUsed());
  // At 6 the fortune scroll no longer prevents all ordinary failures, so both scrolls are needed.
  Window().SelectedItem->UpdateEnchantEquipItemAbillity(6);
  Window().ShowTap(ENCHANT, false);
  EXPECT_TRUE(slots[1]->IsUsed() && slots[2]->IsUsed());
}

TEST_F(Enchanting, ARefusalOrALostConnectionFreesTheButtons) {
  OpenWith(0);
  // The client still believes that it has scrolls and sends the request, which the server then has
  // to refuse.
  ServersBag().stacks.erase(scroll);
  Tap(ten);
  Wait(2);
  EXPECT_FALSE(Window().panel_enchantItem->isAutoEnchant);
  EXPECT_EQ(Window().CurTap, ENCHANT);
  EXPECT_EQ(Level(), 0);
  ServersBag().AddToStack(scroll, 9);
  // A full attempt proves that the refusal has left nothing locked.
  ASSERT_NO_FATAL_FAILURE(Once());
}

TEST_F(Enchanting, ARunThatDestroysThePieceLeadsToItsRestoration) {
  // The first pass lets the run end by itself, the second one presses the confirm button while the
  // result is still coming.
  for (const bool isImpatient : {false, true}) {
    SCOPED_TRACE(isImpatient);
    OpenWith(5);
    const auto& slots = Window().panel_enchantItem->Object().GetAllBelow<UI_EnchantScrollSlot>(true);
    // The guard scroll would save the piece, so it has to be off before the failure is forced.
    slots[3]->OnClick_SetNotUse();
    TapWhenShown("UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonTwo");
    practice::RunDebugCommand(server.world, "mischance");
    Tap(ten);
    if (isImpatient) TapWhenShown(confirm);
    // The popup alone wouldn't be enough as a sign, since the same one has just asked about the
    // guard scroll. The bag must be showing as well.
    ASSERT_TRUE(InTime([] { return IsShown("UI_TitlePopup_TwoButton") && Window().CurTap == INVEN; }));
    EXPECT_THAT(TextAt(question), testing::HasSubstr("Plain Sword has been destroyed"));
    ExpectGoodLooks("UI_TitlePopup_TwoButton");
    TapWhenShown("UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonTwo");
    EXPECT_TRUE(InTime([] { return IsOpen(Page::LostItems); }));
    // The next pass opens the window anew and must not find the page of lost items or a popup in
    // its way.
    AllClose();
    Frame(3);
  }
}

TEST_F(Enchanting, ARunNamesAMissingScrollBeforeItBegins) {
  OpenWith(5);
  const auto& slots = Window().panel_enchantItem->Object().GetAllBelow<UI_EnchantScrollSlot>(true);
  // Each pass removes the kind of scroll that the slot offers, so the loop ends when no kind is
  // held any more.
  while (slots[3]->Held() > 0) {
    GameItem::instance->RemoveInventoryItemData(slots[3]->Scroll());
    Window().ShowTap(ENCHANT, false); // the slot offers the next kind
  }
  Tap(ten);
  ASSERT_TRUE(InTime([] { return IsShown("UI_TitlePopup_TwoButton"); }));
  EXPECT_EQ(TextAt(question), Text("IDS_Enchant_WanningMsg_02", std::string("Guard Scroll")));
  ExpectGoodLooks("UI_TitlePopup_TwoButton");
  // Declining must neither start the run nor lead to the shop. After the second tap the player
  // agrees, and the run begins without a guard.
  Back();
  Wait(1);
  EXPECT_FALSE(IsShown(skip) || IsOpen(Page::Shop));
  Tap(ten);
  Confirm();
  EXPECT_TRUE(InTime([] { return IsShown(skip); }));
}

// A guard scroll is used if the item is at risk, whatever the player has chosen at lower levels.
TEST_F(Enchanting, TheGuardScrollIsUsedWhereThePieceIsAtRisk) {
  OpenWith(0);
  const auto& slots = Window().panel_enchantItem->Object().GetAllBelow<UI_EnchantScrollSlot>(true);
  // At level 0 the scroll can be switched on by hand, but the choice is dropped when the tab is
  // shown again. At 5 the slot switches it on without being asked.
  slots[3]->OnClick_SetUse();
  EXPECT_TRUE(slots[3]->IsUsed());
  Window().ShowTap(ENCHANT, false);
  EXPECT_FALSE(slots[3]->IsUsed());
  Window().SelectedItem->UpdateEnchantEquipItemAbillity(5);
  Window().ShowTap(ENCHANT, false);
  EXPECT_TRUE(slots[3]->IsUsed());
}

TEST_F(Enchanting, OneEditionTellsInWordsWhetherItIsCertainAndRepeatsOnlyThat) {
  GameOption::instance->servermode = e_Server_Mode::KW;
  OpenWith(0);
  ExpectGoodLooks("Group_Enchant");
  EXPECT_EQ(TextAt("Group_Enchant/Rate/Value"), Text("IDS_Inventory_EnchantRateValueDescKW"));
  EXPECT_TRUE(IsShown(ten));
  // One level fewer than in the run from 0 above, which sums up the prices to level 5.
  ExpectSumOf({1, 2, 3, 4});
  Window().SelectedItem->UpdateEnchantEquipItemAbillity(5);
  Window().ShowTap(ENCHANT, false);
  EXPECT_EQ(TextAt("Group_Enchant/Rate/Value"), Text("IDS_Inventory_EnchantRateValueDescKW2"));
  EXPECT_FALSE(IsShown(ten));
}

// In the edition KW, each grade has its own price.
TEST_F(Enchanting, OneEditionTakesThePriceThatItShows) {
  constexpr std::int32_t heroicSword = 11014001;
  GameOption::instance->servermode = e_Server_Mode::KW;
  // Client and server each have their own setting. Both must change, or the price shown and the
  // price taken could come from different editions.
  server.SetEdition(e_Server_Mode::KW);
  sword = AddPiece({}, heroicSword);
  Open(sword, ENCHANT);
  ExpectGoodLooks("Group_Enchant");
  // Read before the attempt, because the result takes the place of this tab.
  const std::string price = TextAt("Group_Enchant/Price");
  const std::int64_t gold = ServersHero().purse.Amount(WealthType::Gold);
  ASSERT_NO_FATAL_FAILURE(Once());
  // The gold is taken from the server's purse and formatted like the label, so the two texts can
  // be compared directly.
  EXPECT_EQ(CommonMethod::GetCommaText(gold - ServersHero().purse.Amount(WealthType::Gold)), price);
}

TEST_F(Enchanting, ALateAnswerTellsOfALostPieceWithoutTakingThePlayerBack) {
  OpenWith(7);
  // The player is back in the bag before the answer arrives.
  Back();
  Receive_Inven_Equip_Enchant answer(WorldMap_SM_Protocol::SM_INVEN_EQUIP_ENCHANT);
  answer.info.item_DB_index = static_cast<std::uint64_t>(sword);
  // This result means that the piece is lost. The client has to remove it and say so, but stay in
  // the bag without showing the reveal.
  answer.info.result_type = static_cast<std::uint8_t>(ITEM_ENCHANT_RESULT::PERFECT_FAIL);
  Handle(answer);
  EXPECT_FALSE(Sword());
  Frame(3);
  EXPECT_EQ(Window().CurTap, INVEN);
  EXPECT_FALSE(IsShown(skip));
  EXPECT_TRUE(TextAt(question).starts_with("Plain Sword has been destroyed"));
}
