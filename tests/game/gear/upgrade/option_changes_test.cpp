/*
 * Tests the window that changes the random options of a piece of equipment, by tapping its buttons
 * and comparing the client's item with the server's copy. SetUp gives the hero a sword and opens
 * the window on it through the item popup, so a test starts with the lines on show. From there a
 * test clears the values on the server or hands answers straight to the client, and lets game time
 * pass until the effect arrives. Automatic runs need a wanted option, a tap on the repeat button
 * and then the player's agreement, in this order.
 */
#include "engine/widgets/label.h"
#include "engine/widgets/tap_target.h"
#include "gear/items/ui_slot_item_change_option.h"
#include "gear/upgrade/ui_panel_change_option.h"
#include "kit/look.h"
#include "kit/upgrade_game.h"
#include "net/ask_once.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/enchant_tables.h"
#include "tables/table_manager.h"

namespace {

using enum CHAR_MANAGEMENT_TAB;

constexpr std::string_view window = "Panel_ChangeOption(Clone)/Popup_ChangeOption",
                           change = "Popup_ChangeOption/Frame/ConfirmButton",
                           repeat = "Popup_ChangeOption/Frame/AutoConfirmButton",
                           lines = "Popup_ChangeOption/Frame/Group_ChangeOptionSlot/Slot_ChangeOption_",
                           agree = "UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK",
                           pay = "UI_Popup_TowButton_Cost/Frame/ConfirmButton";

// The sword has an option in its first slot and one in the third.
class OptionChanges : public UpgradeGame {
 public:
  void SetUp() override {
    // A failed assertion in the base SetUp merely returns from that function. The wrapper stops
    // this one too, before a sword is added to a game that isn't ready.
    ASSERT_NO_FATAL_FAILURE(UpgradeGame::SetUp());
    sword = AddPiece([](CSPACKET_EQUIPITEMINFO& piece) {
      piece.list_random_option[0] = {101, 5};
      piece.list_random_option[2] = {102, 5};
    });
    OpenOptions();
  }
  void OpenOptions() {
    Open(sword, INVEN);
    Window().OpenSelectPopup(Mine(sword));
    // The popup needs frames to appear before its button can be tapped, and so does the option
    // window after that tap.
    Frame(2);
    Tap("Popup_ItemInfo_Select/Group_ItemInfo/Frame/BottomBtnGroup/Btn_ChangeOption");
    Frame(2);
  }
  static UI_PanelChangeOption& Panel() { return *Window().panel_itemChangeOption; }
  static std::string Line(int index) { return fmt::format("{}{}", lines, index); }
  // Clears the values, so that each change can be seen.
  void ForgetValues() {
    for (auto& option : ServersBag().pieces.at(static_cast<std::uint64_t>(sword)).list_random_option) {
      // A change is noticed by a value that is no longer 0. The ids stay as they are, and slots
      // without an option are left alone.
      if (option.statusID != 0) option.value = 0;
    }
  }

  std::int64_t sword = 0;
};

} // namespace

TEST_F(OptionChanges, LeaveLockedOptionsAsTheyAreAlsoAfterAGap) {
  ExpectGoodLooks(window);
  // The reference is taken before the lock closes and read again afterwards, so the label has to
  // outlive the tap.
  const Label& option = *FindShown(Line(1) + "/lb_option")->Get<Label>();
  EXPECT_THAT(option.Text(), testing::StartsWith("["));
  Tap(Line(1));
  EXPECT_THAT(option.Text(), testing::Not(testing::StartsWith("["))) << "its own colours would hide the gray";
  EXPECT_EQ(option.color, FromRgb(125, 125, 125));
  ForgetValues();
  Tap(change);
  ASSERT_TRUE(InTime([&] { return Servers(sword).list_random_option[0].value != 0; }));
  // The server has changed the piece by now, but the client may not have handled the answer yet,
  // and the comparison below needs both.
  Wait(0.5);
  EXPECT_EQ(Servers(sword).list_random_option[2].value, 0);
  ExpectSameAsServer(sword);
  Back();
  EXPECT_FALSE(IsShown(window));
}

// A double tap would pay for two changes if the button didn't pause. The player would miss the first result.
TEST_F(OptionChanges, TheButtonPausesAfterEachChange) {
  for (int changes = 0; changes < 2; ++changes) {
    Tap(change);
    // Waits for the answer first, so that the refusal checked below comes from the pause and not
    // from the open request. The problem text says why a button can't be tapped, and is empty if
    // it can.
    ASSERT_TRUE(InTime([] { return !IsAsked(WorldMap_CM_Protocol::CM_INVEN_EQUIP_OPTION_CHANGE); }));
    Frame(3);
    EXPECT_NE(TapTarget(change).problem, "");
    // Half a second must outlast the pause, or the tap of the second pass would find the button
    // still blocked.
    Wait(0.5);
  }
}

// A lock that is closed during a change wouldn't keep the option, because the server has already replaced it.
TEST_F(OptionChanges, ALockCantBeClosedDuringAChange) {
  const auto isLocked = [] { return FindShown(Line(1))->Get<UI_SlotItemChangeOption>()->isLock; };
  // The answer comes a second late, which leaves time to tap the lock while the change is under
  // way.
  server.world.Misbehave({.kind = practice::Fault::Kind::late, .seconds = 1});
  Tap(change);
  Tap(Line(1));
  EXPECT_FALSE(isLocked());
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_Jewelry_AutodelayTime_Desc"));
  // Outlasts the delay of one second, so the same tap must now close the lock.
  Wait(1.5);
  Tap(Line(1));
  EXPECT_TRUE(isLocked());
}

TEST_F(OptionChanges, OneMoreOptionIsBoughtAndTheNextCostsMore) {
  const std::int64_t gold = UserInfo::instance().GetGold();
  for (const std::size_t count : {3, 4}) {
    Tap(Line(static_cast<int>(count) - 1));
    TapWhenShown(pay);
    ASSERT_TRUE(InTime([&] { return Mine(sword)->equip_item->RandomAbility.size() == count; }));
    Wait(0.5);
  }
  // The third option costs 4,000 and the fourth 8,000, so 12,000 are gone in the end.
  EXPECT_EQ(UserInfo::instance().GetGold(), gold - 4'000 - 8'000);
  ExpectSameAsServer(sword);
}

TEST_F(OptionChanges, AnAnswerThatComesTwiceAddsOneOptionAndTooManyAreSurvived) {
  Receive_Inven_Equip_Option_Unlock answer(WorldMap_SM_Protocol::SM_INVEN_EQUIP_OPTION_UNLOCK);
  answer.info.item_DB_index = static_cast<std::uint64_t>(sword);
  // Hands the answer to the client without the server, so the two copies of the sword differ from
  // here on.
  const auto add = [this, &answer](std::uint8_t slot) {
    answer.info.option = {.option_id = 101, .option_value = 5, .option_slot = slot};
    Handle(answer);
  };
  // Slot 1 is the gap between the two options. The first answer raises their number from 2 to 3,
  // and the second, for the same slot, must not raise it again.
  for (int times = 0; times < 2; ++times) add(1);
  EXPECT_EQ(Mine(sword)->equip_item->RandomAbility.size(), 3u);
  // Ten more answers, for slots 10 to 19, bring more options than the window is meant to hold. The
  // test demands no particular number, just that the window is still there after drawing them.
  for (std::uint8_t slot = 10; slot < 20; ++slot) add(slot);
  Frame(2);
  EXPECT_TRUE(IsShown(window));
}

TEST_F(OptionChanges, ARunStartsOnlyWhenAgreedAndEndsWithTheWindow) {
  const auto changes = [this] {
    return InTime([&] { return Servers(sword).list_random_option[0].value != 0; });
  };
  Panel().ToggleWanted(3004);
  for (int i = 0; i < 4; ++i) Panel().OnClick_GradeRight();
  // The tap merely brings up the question. A second later the run must still be waiting for an
  // answer.
  Tap(repeat);
  Wait(1);
  EXPECT_FALSE(Panel().isAuto);
  const std::string offer = TextAt("UI_TitlePopup_OneButton/Frame/SpriteFrame/LabelContent");
  // The offer has to name both sums: 1,000 for one change and 100,000 for the whole run, which is
  // the price of 100 changes.
  EXPECT_NE(offer.find("costs 1,000 Gold, all of them 100,000./nGo on?"), std::string::npos) << offer;
  ExpectGoodLooks("UI_TitlePopup_OneButton");
  TapWhenShown(agree);
  EXPECT_TRUE(Panel().isAuto);
  // New values after each clearing, without another tap on the button, show that the run goes on
  // by itself.
  for (int i = 0; i < 2; ++i) {
    ForgetValues();
    ASSERT_TRUE(changes());
  }
  Back();
  EXPECT_FALSE(Panel().isAuto);
  // A change that was asked for before the window closed may still arrive. It gets a second to do
  // so before the values are cleared, so a value that appears later could only come from a run
  // that goes on.
  Wait(1);
  ForgetValues();
  Wait(3);
  EXPECT_EQ(Servers(sword).list_random_option[0].value, 0);
}

TEST_F(OptionChanges, ARunDoesNotBeginIfTheOptionHasComeMeanwhile) {
  Panel().ToggleWanted(3004);
  Tap(repeat);
  Wait(1);
  // The option comes after the question was put and before it is agreed to, so the wish has to be
  // checked again at the moment of agreeing.
  Panel().UpdateOptionData({RStatV{3004, 20, 0}}); // as the late answer to an earlier change does
  TapWhenShown(agree);
  EXPECT_FALSE(Panel().isAuto);
}

TEST_F(OptionChanges, ARunThatFindsNothingSaysWhyItEnds) {
  // The sums below hold as long as no roll brings this id, because a find would end the run with
  // more gold left.
  constexpr std::int32_t neverRolled = 9999;
  // The first number is how many changes the gold pays for: 100 is a whole run, and 2 ends it
  // early for want of gold.
  const std::pair<std::uint64_t, std::string_view> runs[] = {{100, "IDS_ChangeOption_NotFound"},
                                                             {2, "IDS_ChangeOption_RanOut"}};
  Panel().ToggleWanted(neverRolled);
  for (const auto& [changes, reason] : runs) {
    practice::Purse& purse = ServersHero().purse;
    // Empties the purse first, so that the sum is exact. For 2 changes it holds 2,999, and after
    // both are paid 999 are left, too little for a third.
    purse.Spend(WealthType::Gold, purse.Amount(WealthType::Gold));
    purse.Add(WealthType::Gold, changes * 1'000 + 999);
    // The purse was changed on the server directly, so the client's own figure has to be set to
    // match.
    UserInfo::instance().SetGold(purse.Amount(WealthType::Gold));
    Tap(repeat);
    TapWhenShown(agree);
    // The limit keeps the test from hanging if the run doesn't end. A thousand frames of 0.3
    // seconds are 300 seconds of game time.
    for (int frames = 0; frames < 1000 && Panel().isAuto; ++frames) Frame(1, 0.3);
    Frame(3);
    EXPECT_EQ(UserInfo::instance().GetGold(), 999);
    EXPECT_EQ(TextAt("UI_TitlePopup_OneButton/Frame/SpriteFrame/LabelContent"), Text(reason));
    ExpectGoodLooks("UI_TitlePopup_OneButton");
    // The offer and the closing message use the same popup, so this one has to be gone before the
    // next pass looks for its offer.
    Tap(agree);
    Wait(0.5);
  }
}

// The popup closes whatever closes the window: a change of scene, or a button that leads elsewhere.
TEST_F(OptionChanges, AreNotLeftOpenInAClosedWindow) {
  Panel().ToggleWanted(3004);
  for (int i = 0; i < 4; ++i) Panel().OnClick_GradeRight();
  Tap(repeat);
  TapWhenShown(agree);
  ASSERT_TRUE(Panel().isAuto);
  Window().AllBackButton();
  EXPECT_FALSE(Panel().isAuto);
  // Opening the same sword again must lead to the inventory, without the option window from last
  // time.
  Open(sword, INVEN);
  EXPECT_FALSE(IsShown(window));
}
