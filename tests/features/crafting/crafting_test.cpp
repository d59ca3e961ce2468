/*
 * Plays through the smithy's crafting window against the practice server. The client's inventory
 * and the server's bag are separate, and much here depends on changing one, the other or both: a
 * piece added on the server alone needs a reload, a material erased there alone makes the server
 * refuse. SetUp opens the window at the potion recipe; a typical run then selects a recipe, taps
 * Make, waits for the result popup, closes it and compares the counts.
 */
#include "features/crafting/ui_normal_make_item.h"

#include <gmock/gmock.h>

#include "gear/bag/ui_popup_select_inven_item.h"
#include "gear/items/ui_item_object_slot.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "net/server_requests.h"
#include "player/account/user_info.h"
#include "player/items/craftable_recipes.h"
#include "player/items/game_item.h"
#include "tables/local_text.h"
#include "tables/rows/crafting_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/page.h"
#include "ui/widgets/dim_button.h"

namespace {

using practice::Bag;

// The crafting window against the practice server. The hero has all materials for its recipes.
class Crafting : public TownGame {
 public:
  static constexpr std::int32_t potions = 1, polish = 3, stoneTonic = 4, ring = 21, sword = 10101001;
  static constexpr std::int32_t potion = 54001001, tonic = 54004001, herb = 52001003, plainSword = 11011001;
  static constexpr std::string_view make = "Detail/Btn_Make";

  void SetUp() override {
    // A fatal failure in the base SetUp returns from that function only; without the macro the
    // window would be opened in a world that isn't ready.
    ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    Open(potions);
  }
  void Open(std::int32_t recipe, std::int32_t smith = 0) {
    // The recipe is handed over in a static field, so it has to be set before OpenAt. `window` is
    // fetched anew each time, as tests close the window and open it again.
    UI_NormalMakeItem::wantedRecipe = recipe;
    UI_NormalMakeItem::OpenAt(smith);
    window = SupportManager::instance->Object().GetBelow<UI_NormalMakeItem>();
    ASSERT_TRUE(window);
    Frame(5);
  }
  Bag& ServersBag() { return Client().player->Leader().bag; }
  // Counts worn and locked pieces too, so that the sum can be compared with the server's, which is
  // asked for by id alone.
  static int Held(std::int32_t id) {
    return GameItem::instance->GetItemCount(GameItem::GetItemType_ProductType(id), id,
                                            {.ignoresWorn = false, .ignoresLocked = false});
  }
  void CloseResults() {
    ASSERT_TRUE(InTime([] { return IsShown("ResultPopup/Frame/Btn_Close"); }));
    Tap("ResultPopup/Frame/Btn_Close");
  }
  void ExpectSameAsServers(std::int32_t id) {
    EXPECT_TRUE(InTime([&] { return Held(id) == ServersBag().Count(static_cast<std::uint32_t>(id)); })) << id;
  }

  Ref<UI_NormalMakeItem> window;
};

} // namespace

TEST_F(Crafting, MakesWhatItShowsAndHoldsTheBackKeyOnlyMeanwhile) {
  ExpectGoodLooks("UI_MakeItem(Clone)");
  const int before = Held(potion);
  Tap("Detail/Btn_More");
  EXPECT_EQ(TextAt("Detail/Count"), "2");
  EXPECT_EQ(TextAt("Detail/Cost/Price"), "200");
  Tap(make);
  window->ItemMake(); // must not send a second request
  ASSERT_TRUE(InTime([] { return IsShown("Making"); }));
  // While the making runs this key press must be swallowed, or the window would be gone before the
  // popup below.
  Back();
  EXPECT_TRUE(InTime([] { return IsShown("ResultPopup"); }));
  CloseResults();
  Frame(2);
  // Two rounds of five potions make 10; a great success doubles a round, so 20 is the most.
  EXPECT_GE(Held(potion), before + 10);
  EXPECT_LE(Held(potion), before + 20); // if all of them are great successes
  ExpectSameAsServers(potion);
  ExpectSameAsServers(herb);
  Back();
  EXPECT_FALSE(IsOpen(Page::Smithy));
}

TEST_F(Crafting, WhatIsMadeIsThereWhenTheWindowHasClosed) {
  const int before = Held(potion);
  Tap("Detail/Btn_More");
  Tap(make);
  // Calls the window's own way out, since the back key is held while something is being made.
  window->BackButton();
  EXPECT_TRUE(InTime([&] { return Held(potion) > before; }));
  Frame(3);
  // The pattern leaves out the first letter, so it fits a large or a small one. Two rounds can
  // make one or two of a kind.
  EXPECT_THAT(TextAt("UI_Tooltip"), testing::MatchesRegex("Healing Potion: .*uccess x[12].*"));
  Open(potions);
  Tap(make);
  EXPECT_TRUE(InTime([] { return IsShown("ResultPopup"); }));
  Tap("PopupSkip");
  EXPECT_TRUE(IsShown("ResultPopup/Frame/Btn_Close"));
}

TEST_F(Crafting, ALimitHoldsUntilNoneIsLeft) {
  EXPECT_TRUE(window->SelectRecipe(stoneTonic));
  EXPECT_EQ(TextAt("Detail/Limit"), "5 of 5 left");
  Tap("Detail/Btn_Less"); // from 1 to the most
  EXPECT_EQ(TextAt("Detail/Count"), "5");
  Tap(make);
  CloseResults();
  EXPECT_TRUE(InTime([] { return TextAt("Detail/Limit") == "0 of 5 left"; }));
  EXPECT_EQ(TextAt("Detail/Count"), "0");
  EXPECT_THAT(CraftableRecipes(), testing::Not(testing::Contains(stoneTonic))) << "it would have a red dot";
  const int made = Held(tonic);
  // The button is bypassed: with a count of 0 the method itself must make nothing, which the
  // unchanged stock after the wait shows.
  window->ItemMake();
  Wait(6);
  EXPECT_EQ(Held(tonic), made);
}

TEST_F(Crafting, TakesOnlyThePieceThatThePlayerPicked) {
  EXPECT_TRUE(window->SelectRecipe(sword));
  Tap("Material1/Choose");
  EXPECT_TRUE(IsShown("Popup_SelectInvenItem/Empty")); // no item is enchanted enough
  Back();
  EXPECT_FALSE(IsShown("Popup_SelectInvenItem"));
  EXPECT_TRUE(IsOpen(Page::Smithy));
  for (int i = 0; i < 3; ++i) {
    // The piece is completed in the server's bag first and then handed to the client, so both
    // sides agree on level, lock and id. Of the three, the one with i == 2 is locked, which leaves
    // two slots to choose from.
    CSPACKET_EQUIPITEMINFO& piece = ServersBag().AddPiece(plainSword);
    piece.enchant_level = 3;
    piece.itemLock = i == 2; // a locked item isn't listed
    GameItem::instance->AddInventoryItemData(std::vector{piece});
  }
  // Selecting again brings the window up to date. Two pieces would fit now, yet the count stays at
  // 0 until the player has picked one.
  EXPECT_TRUE(window->SelectRecipe(sword));
  EXPECT_EQ(TextAt("Material1/Count"), "0 / 1");
  Tap("Detail/Btn_Make/Btn_Image/img_dimmed");
  EXPECT_THAT(TextAt("UI_Tooltip"), testing::HasSubstr("First choose what will be used up"));
  Tap("Material1/Choose");
  Frame(3);
  EXPECT_FALSE(IsShown("Popup_SelectInvenItem/Empty"));
  const auto slots = window->popupSelectInvenItem->Object().GetAllBelow<UI_ItemObjectSlot>();
  ASSERT_EQ(slots.size(), 2);
  const std::int64_t picked = slots[0]->itemInfo->GetUniqueID(), other = slots[1]->itemInfo->GetUniqueID();
  EXPECT_FALSE(window->popupSelectInvenItem->Object().FindNamed("btn_Regist")->Get<DimButton>()->IsAllowed());
  slots[0]->OnClick();
  Frame();
  Tap("btn_Regist");
  Frame(2);
  EXPECT_EQ(TextAt("Material1/Count"), "1 / 1");
  Tap(make);
  Confirm(); // agrees to lose an enchanted item
  CloseResults();
  EXPECT_FALSE(GameItem::instance->GetInventoryItem(picked));
  EXPECT_TRUE(GameItem::instance->GetInventoryItem(other));
  EXPECT_EQ(TextAt("Material1/Count"), "0 / 1");
}

TEST_F(Crafting, AWeaponForLaterIsOfferedWithItsLevel) {
  constexpr std::int32_t mythicRecipe = 10101005, legendarySword = 11015001;
  // Only the server has the sword and the materials at first; the reload brings them to the
  // client, and the wait for the sword's id shows that the list has come.
  const auto id = static_cast<std::int64_t>(ServersBag().AddPiece(legendarySword).uniqueID);
  for (const std::uint32_t material : {52001001, 52001002, 52001004}) ServersBag().AddToStack(material, 500);
  CommonMethod::ItemListReLoadToServer();
  ASSERT_TRUE(InTime([id] { return GameItem::instance->GetInventoryItem(id) != nullptr; }));
  EXPECT_THAT(CraftableRecipes(), testing::Contains(mythicRecipe));

  ASSERT_TRUE(window->SelectRecipe(mythicRecipe));
  EXPECT_THAT(TextAt("Detail/Held"), testing::HasSubstr("From level 51"));
}

TEST_F(Crafting, ARefusalFreesTheButtonAfterAWhileAndAMaterialTellsWhereItIsFound) {
  // The client still believes it has the herb, so the request goes out and the server refuses it.
  // The stock returned below lets the second tap prove that the button works again.
  ServersBag().stacks.erase(herb);
  Tap(make);
  Wait(3);
  EXPECT_FALSE(IsShown("Making"));
  ServersBag().AddToStack(herb, 50);
  Tap(make);
  EXPECT_TRUE(InTime([] { return IsShown("Making"); }));
  CloseResults();

  Tap("Material1/Info");
  ExpectGoodLooks("SubItemPopup");
  EXPECT_TRUE(IsShown("DropInfo2"));
  EXPECT_FALSE(IsShown("DropInfo3"));
  Back();
  EXPECT_FALSE(IsShown("SubItemPopup"));
  EXPECT_TRUE(IsOpen(Page::Smithy));

  EXPECT_TRUE(window->SelectRecipe(polish));
  Tap("Material2/Info");
  Tap("DropInfo1/Btn_Move"); // leads to the recipe of the rune that this recipe needs
  EXPECT_FALSE(IsShown("SubItemPopup"));
  EXPECT_EQ(TextAt("Detail/Name"), "Crafting Rune");

  EXPECT_TRUE(window->SelectRecipe(ring));
  Tap("Material3/Info"); // a gem
  ExpectGoodLooks("SubItemPopup");
  EXPECT_FALSE(IsShown("DropInfo1")) << "only the rows of materials name sources";
}

TEST_F(Crafting, AMissingRuneAndAFullBagAreNamed) {
  constexpr std::string_view popup = "UI_TitlePopup_OneButton";
  // Returns an empty string when no popup comes, so the comparison fails instead of a missing
  // label being read. ASSERT_TRUE can't stand here, as it returns nothing and the lambda returns a
  // string.
  const auto refusal = [&] {
    Tap(make);
    if (!InTime([&] { return IsShown(popup); })) return std::string();
    const std::string text = TextAt(fmt::format("{}/Frame/SpriteFrame/LabelContent", popup));
    Back();
    return text;
  };
  constexpr std::int32_t greatRune = 52003003;
  ASSERT_TRUE(window->SelectRecipe(ring));
  GameItem::instance->AddInventoryItemData(MakeItem(ProductType::MaterialItem, greatRune, greatRune, 0),
                                           false);
  window->RuneButtonClick(2);
  EXPECT_EQ(refusal(), Text("IDS_NMake_EmptyRate_2"));
  // Makes the bag exactly as large as what it holds, so there is no free place left.
  GameItem::instance->SetMaxInvenSize(GameItem::instance->GetCurInvenItemAmount());
  EXPECT_EQ(refusal(), Text("IDS_MakeItem_inven_Fail_Desc"));
}

TEST_F(Crafting, APieceShowsAllOptionsThatItCanHave) {
  ASSERT_TRUE(window->SelectRecipe(sword));
  Frame(3);
  Tap("Recipes/Grid/UI_MakeItemListItem(Clone)/Info");
  Frame(3);
  ExpectGoodLooks("ItemPopup");
  for (const int option : {1, 2, 3}) // all three count at each enchant level
    EXPECT_FALSE(
        TextAt(fmt::format("ItemPopup/Frame/Status/ItemOption_{}/LB_Option", option)).ends_with(")"));
}

// Recipes of another smith or class, and those that are switched off, aren't listed or get no red dot.
TEST_F(Crafting, ASmithHasRecipesOfHisOwn) {
  window->BackButton();
  // Recipe 0 wishes for none; smith 9002 brings a list without the potions, so SelectRecipe
  // returns false for them.
  Open(0, 9002);
  EXPECT_FALSE(window->SelectRecipe(potions));
  constexpr std::int32_t guardScroll = 13;
  EXPECT_TRUE(window->SelectRecipe(guardScroll));
  EXPECT_EQ(TextAt("Detail/Btn_Make/Label"), "Make");
  EXPECT_THAT(CraftableRecipes(), testing::Contains(guardScroll));
  const auto* row = TableManager::instance->tableDataNormalMakeItem.GetData(guardScroll);
  auto& limit = const_cast<TableDataNormal_MakeItem*>(row)->MakeLimit;
  // A limit of -1 switches the recipe off, while 0 leaves it makeable. SelectItem has to run after
  // the change, so that the label is written anew.
  limit = -1;
  window->SelectItem();
  EXPECT_EQ(TextAt("Detail/Btn_Make/Label"), "Can't be made");
  EXPECT_THAT(CraftableRecipes(), testing::Not(testing::Contains(guardScroll)));
  limit = 0; // other tests read the same table

  constexpr std::int32_t ringOfAnotherClass = 13102001;
  EXPECT_THAT(CraftableRecipes(), testing::Contains(ring));
  EXPECT_THAT(CraftableRecipes(), testing::Not(testing::Contains(ringOfAnotherClass)));
  ExpectGoodLooks("UI_MakeItem(Clone)");
}
