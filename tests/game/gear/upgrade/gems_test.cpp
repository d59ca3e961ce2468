/*
 * Tests gems in the sockets of a sword, the opening of further sockets, and the making of better
 * gems. The fixture opens the gem tab on a prepared sword. Tests then pick a gem, tap a button,
 * agree to a popup where one appears, and let Becomes compare the sockets with the server. Calls
 * made straight after a tap stand for impatient touches before the answer. Two tests switch to the
 * edition KW, which has other prices and another way of combining.
 */
#include "core/settings/game_option.h"
#include "gear/upgrade/ui_panel_equip_gem.h"
#include "gear/upgrade/ui_panel_upgrade_cost_item.h"
#include "kit/look.h"
#include "kit/upgrade_game.h"
#include "ui/hub/open_windows.h"

namespace {

using enum CHAR_MANAGEMENT_TAB;

constexpr std::int32_t ruby = 42006001, emerald = 42001002;
constexpr std::string_view pay = "UI_Popup_TowButton_Cost/Frame/ConfirmButton",
                           agree = "UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK",
                           equip = "Group_EquipGem/Btn_Equip", change = "Group_EquipGem/Btn_Change",
                           destroy = "Group_EquipGem/Btn_Remove", takeOut = "Group_EquipGem/Btn_UnMount";

// A sword with two open sockets, and an emerald in the first one.
class Gems : public UpgradeGame {
 public:
  // The base has to be set up first, as it provides the bag and the window. If that fails, the
  // macro returns before a piece is added.
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(UpgradeGame::SetUp());
    sword = AddPiece([](CSPACKET_EQUIPITEMINFO& piece) {
      // This value is the number of open sockets: opening one more raises it to 3.
      piece.quality_grade = 2;
      piece.list_jewel[0] = emerald;
    });
    Open(sword, EQUIPGEM);
  }
  static UI_PanelEquipGem& Panel() { return *Window().equipGemPanel; }
  static bool PickGem(std::int32_t gem) {
    return Pick(Panel(), [gem](const CommonClass::ItemInfo& item) { return item.GetTableID() == gem; });
  }
  // Waits for the server's sockets, then gives the client time to catch up before both are
  // compared. Places left out of the list are zero, which means empty: {emerald, ruby} stands for
  // {emerald, ruby, 0, 0}.
  bool Becomes(std::array<std::uint32_t, 4> gems) {
    const bool is = InTime([&] { return Servers(sword).list_jewel == gems; });
    Wait(1.5);
    ExpectSameAsServer(sword);
    return is;
  }

  std::int64_t sword = 0;
};

} // namespace

TEST_F(Gems, AreMountedExchangedTakenOutAndDestroyed) {
  ExpectGoodLooks("Group_EquipGem");
  // The panel counts sockets from 1, while list_jewel counts from 0. Socket 2 is therefore
  // list_jewel[1], and 0 means that none is selected.
  EXPECT_EQ(Panel().select_gem_slot, 2); // the first free socket
  ASSERT_TRUE(PickGem(ruby));
  Tap(equip);
  Panel().OnClick_EquipGem(); // a second touch before the answer
  EXPECT_TRUE(Becomes({emerald, ruby}));
  EXPECT_EQ(Panel().select_gem_slot, 0); // all sockets are full

  Panel().SelectGemEquipSlot(1, true);
  ASSERT_TRUE(PickGem(ruby));
  // With the emerald replaced, both sockets would hold a ruby, so one line of options is left.
  EXPECT_TRUE(IsShown("GemOptions/Line_1"));
  EXPECT_FALSE(IsShown("GemOptions/Line_2")); // the emerald is replaced
  Tap(change);
  TapWhenShown(agree);
  EXPECT_TRUE(Becomes({ruby, ruby}));

  // Counted after two rubies were mounted. Taking one out brings it back, while destroying the
  // other one below doesn't change the number.
  const int rubies = GameItem::instance->GetItemAmount_UniqueID(ruby);
  Panel().SelectGemEquipSlot(1, true);
  Frame(2);
  Tap(takeOut);
  // Taking a gem out opens the popup with a price, whereas destroying one just asks for agreement.
  TapWhenShown(pay);
  EXPECT_TRUE(Becomes({0, ruby}));
  EXPECT_EQ(GameItem::instance->GetItemAmount_UniqueID(ruby), rubies + 1);
  Panel().SelectGemEquipSlot(2, true);
  Frame(2);
  const std::int64_t gold = UserInfo::instance().GetGold();
  Tap(destroy);
  TapWhenShown(agree);
  EXPECT_TRUE(Becomes({}));
  EXPECT_EQ(UserInfo::instance().GetGold(), gold); // exchanging a gem destroys it for nothing, too
  EXPECT_EQ(GameItem::instance->GetItemAmount_UniqueID(ruby), rubies + 1);
}

TEST_F(Gems, SocketsOpenOneByOneAtTheirOwnPrice) {
  const std::int64_t gold = UserInfo::instance().GetGold();
  Panel().OnClick_AddGemSocket();
  TapWhenShown(pay);
  Panel().OnClick_AddGemSocket(); // a second touch before the answer, which would pay the old price
  ASSERT_TRUE(InTime([&] { return Mine(sword)->GetQualityGrade() == 3; }));
  // The price of one socket. Had the second touch been accepted, more gold would be gone or
  // another payment popup would be open.
  EXPECT_EQ(UserInfo::instance().GetGold(), gold - 4'000);
  ExpectSameAsServer(sword);
  EXPECT_FALSE(IsShown(pay));
}

TEST_F(Gems, ASocketCostsSoulStonesInOneEdition) {
  constexpr std::int32_t soulStone = 41001001;
  GameOption::instance->servermode = e_Server_Mode::KW;
  // Both sides have to change to the edition, since the client offers the price and the server
  // takes it.
  server.SetEdition(e_Server_Mode::KW);
  const int held = GameItem::instance->GetItemAmount_UniqueID(soulStone);
  Panel().OnClick_AddGemSocket();
  TapWhenShown(pay);
  ASSERT_TRUE(InTime([&] { return Mine(sword)->GetQualityGrade() == 3; }));
  // Here three soul stones are spent for the third socket.
  EXPECT_EQ(GameItem::instance->GetItemAmount_UniqueID(soulStone), held - 3);
  ExpectSameAsServer(sword);
}

// The page for combining gems opens from the sword's page, which is unchanged when the player returns.
TEST_F(Gems, BetterOnesAreMadeWhereTheyAreMissed) {
  constexpr std::string_view combineGems = "Group_EquipGem/List/Btn_CombineGems", list = "Group_Materials",
                             popup = "Group_UpgradeCostItem",
                             make = "Group_UpgradeCostItem/Frame/Btn_Upgrade",
                             more = "Group_UpgradeCostItem/Frame/SubInfo/Count/Btn_Plus";
  constexpr std::int32_t plainRuby = 42001001, fineRuby = 42002001;
  const auto pick = [](std::int32_t gem) {
    return Pick(*Window().upgradeCostItemPanel, [gem](const auto& item) { return item.GetTableID() == gem; });
  };
  const auto amount = [](std::int32_t gem) { return GameItem::instance->GetItemAmount_UniqueID(gem); };
  Tap(combineGems);
  Frame(3);
  ExpectGoodLooks(list);
  ExpectGoodLooks(popup);
  Tap(make); // nothing is chosen yet
  Tap("Group_Materials/List/Btn_ChangeSlotSize");
  Frame(3);
  ExpectGoodLooks(list);
  // The second pick replaces the first: what is made below costs plain rubies and yields a fine
  // one.
  ASSERT_TRUE(pick(fineRuby) && pick(plainRuby));
  Tap(more);
  // Both amounts are read before the request. The later checks for one and two more fine rubies
  // count from here.
  const int plain = amount(plainRuby), fine = amount(fineRuby);
  Tap(make);
  ASSERT_TRUE(InTime([&] { return amount(fineRuby) == fine + 1; }));
  Frame(3);
  EXPECT_LT(amount(plainRuby), plain);
  EXPECT_EQ(TextAt("Group_UpgradeCostItem/Frame/MainInfo/LB_Amount"),
            fmt::format("Owned: {}", amount(plainRuby)));
  ExpectSameAsServer(sword);

  Tap(more);
  Tap(make);
  // Leaving the page must not cancel the request: the second fine ruby still arrives, while the
  // sword stays selected and its page still works.
  Tap("Panel_TopMenu/BackGroup/Btn_Back"); // before the answer
  EXPECT_FALSE(IsShown(list) || IsShown(popup));
  EXPECT_TRUE(InTime([&] { return amount(fineRuby) == fine + 2; }));
  EXPECT_EQ(Window().SelectedItem->GetUniqueID(), sword);
  ASSERT_TRUE(PickGem(ruby));
  Tap(equip);
  EXPECT_TRUE(Becomes({emerald, ruby}));

  Tap(combineGems);
  Frame(3);
  // One step back leads from the page for combining to the sword's page, not to the bag.
  Back();
  EXPECT_TRUE(IsShown("Group_EquipGem") && !IsShown(list));
  Tap(combineGems);
  AllClose(); // as a change of scene does
  Frame(3);
  EXPECT_FALSE(Window().IsInventory || IsShown(popup) || SupportManager::instance->IsPopup());
}

// The edition KW combines all grades of a gem at once.
TEST_F(UpgradeGame, AllGradesOfAChosenGemAreCombinedAtOnce) {
  constexpr std::int32_t plainRuby = 42001001, fineRuby = 42002001;
  constexpr std::string_view all = "Group_UpgradeCostItem/Frame/Btn_Auto";
  // Set before the window opens. This test uses the base fixture, as Gems would already have
  // opened the window in its SetUp.
  GameOption::instance->servermode = e_Server_Mode::KW;
  const std::int64_t sword = AddPiece();
  Open(sword, EQUIPGEM);
  Window().OpenUpgradeCostItemPanel(ItemCategory::GEM);
  Frame(3);
  // The button stays dimmed until a gem is chosen.
  EXPECT_TRUE(IsShown("Btn_Auto/Btn_Image/img_dimmed"));
  ASSERT_TRUE(
      Pick(*Window().upgradeCostItemPanel, [](const auto& item) { return item.GetTableID() == fineRuby; }));
  ExpectGoodLooks("Group_UpgradeCostItem");
  Tap(all);
  // A fine ruby was chosen, yet the plain ones are used up too, until fewer than three are left.
  EXPECT_TRUE(InTime([] { return GameItem::instance->GetItemAmount_UniqueID(plainRuby) < 3; }));
  Wait(1);
  ExpectSameAsServer(sword);
}

TEST_F(Gems, AnAnswerAfterThePageWasLeftTouchesNothingElse) {
  ASSERT_TRUE(PickGem(ruby));
  Tap(equip);
  // The player leaves while the request is under way. The gem is still mounted, but the answer
  // must neither select anything in the bag nor bring the gem page back.
  Back();
  EXPECT_TRUE(Becomes({emerald, ruby}));
  EXPECT_TRUE(Window().listMultiSelectedItems.empty());
  EXPECT_FALSE(IsShown(equip));
}
