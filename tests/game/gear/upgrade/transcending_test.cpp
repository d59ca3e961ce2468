/*
 * Tests the transcendence panel, where one piece is used to give another a socket or an enchant
 * level. A test chooses the kind of change, picks the items, and lets Reveal answer the question
 * and skip to the result. Since an attempt can fail, the tests that need a success repeat it up to
 * 30 times. A loop must confirm the result before the next round, because that leads back to the
 * panel where items are picked.
 */
#include <gmock/gmock.h>

#include "gear/upgrade/ui_panel_transcendence.h"
#include "kit/look.h"
#include "kit/upgrade_game.h"
#include "protocol/items/equipment_upgrade.h"
#include "tables/local_text.h"

namespace {

using enum CHAR_MANAGEMENT_TAB;

constexpr std::string_view choice = "Popup_SelectTranscendence/Group_SelectTranscendence/",
                           start = "Group_Transcendence/Popup/Frame/Btn_Transcendence",
                           skip = "Group_Transcendence_Result/Btn_Skip",
                           confirm = "Group_Transcendence_Result/Btn_Confirm";
constexpr std::int32_t protection = 53002002, enchantScroll = 53002003, celestialSword = 11018001;

class Transcending : public UpgradeGame {
 public:
  static UI_PanelTranscendence& Panel() { return *Window().panel_transcendence; }
  static void Choose(std::string_view button) {
    Tap(fmt::format("{}{}", choice, button));
    Frame(3);
  }
  // Also finds the scrolls, whose table id serves as their unique id here. Picking an item that is
  // already picked takes it out again, so a caller has to know the current choice.
  static bool PickPiece(std::int64_t id) {
    return Pick(Panel(), [id](const CommonClass::ItemInfo& item) { return item.GetUniqueID() == id; });
  }
  // Contains fatal assertions, which leave just this method, so callers wrap it in
  // ASSERT_NO_FATAL_FAILURE. Items must have been picked before.
  void Reveal() {
    Tap(start);
    // The question names the other item.
    ASSERT_TRUE(InTime([] { return IsShown("UI_TitlePopup_TwoButton"); }));
    Confirm();
    ASSERT_TRUE(InTime([] { return IsShown(skip); }));
    // The key must have no effect here, or the skip button tapped next would be gone.
    Back(); // the player has to see the result
    Tap(skip);
  }
};

} // namespace

TEST_F(Transcending, GivesASocketOrFailsAndAProtectedPieceStays) {
  const std::int64_t sword = AddPiece([](auto& piece) { piece.level = 10; });
  const auto addOther = [this] { return AddPiece([](auto& piece) { piece.quality_grade = 1; }); };
  std::int64_t other = addOther();
  Open(sword, TRANSCENDENCE);
  ExpectGoodLooks("Popup_SelectTranscendence");
  Back();
  EXPECT_TRUE(Window().IsInventory);
  Window().SelectedItem = Mine(sword);
  Window().ShowTap(TRANSCENDENCE, true);
  Frame(2);
  Choose("SocketGroup/Btn_Socket");
  ExpectGoodLooks("Group_Transcendence");
  EXPECT_TRUE(PickPiece(other));
  Tap(start);
  Frame(3);
  ExpectGoodLooks("UI_TitlePopup_TwoButton");
  EXPECT_THAT(TextAt("UI_TitlePopup_TwoButton/Frame/SpriteFrame/LabelContent"),
              testing::HasSubstr("used up:/nPlain Sword"));
  // Declines the question, so nothing is used up and the other piece is still there to be taken
  // out of the choice.
  Back();
  EXPECT_TRUE(PickPiece(other)); // deselects it
  bool hasFailed = false, hasWorked = false;
  // Ends once both outcomes have been seen, at three sockets, or after 30 attempts. The quality
  // grade is the number of sockets.
  for (int i = 0; i < 30 && !(hasFailed && hasWorked) && Mine(sword)->GetQualityGrade() < 3; ++i) {
    const int sockets = Mine(sword)->GetQualityGrade();
    // Success uses up the other piece and failure leaves the choice empty again, so both items are
    // picked anew each round.
    ASSERT_TRUE(PickPiece(other) && PickPiece(protection));
    ASSERT_NO_FATAL_FAILURE(Reveal());
    const bool works = Mine(sword)->GetQualityGrade() > sockets;
    // With the protection picked, the other piece must be gone after a success and still be there
    // after a failure.
    EXPECT_EQ(Mine(other) == nullptr, works);
    (works ? hasWorked : hasFailed) = true;
    if (i == 0) ExpectGoodLooks("Group_Transcendence_Result");
    const std::string used =
        Text("IDS_Transcendence_Used", GameItem::GetItemName(ProductType::Equip, plainSword));
    // The message may name the used piece just when it really was used up.
    EXPECT_EQ(TextAt("Group_Transcendence_Result/Info/Message").find(used) != std::string::npos, works);
    if (works) other = addOther();
    Tap(confirm);
    Frame(3);
    EXPECT_EQ(Window().CurTap, TRANSCENDENCE);
  }
  // A failure isn't demanded: with good luck the sword reaches three sockets without one.
  EXPECT_TRUE(hasWorked);
  ExpectSameAsServer(sword);
  Back();
  EXPECT_EQ(Window().CurTap, INVEN);
  // Leaving the panel must also reset it, so that it starts with the choice of a kind next time.
  EXPECT_EQ(Panel().transcendenceType, Transcendence_Type::SELECT);
}

TEST_F(Transcending, TakesOverAnEnchantLevelLessTheMargin) {
  const std::int64_t sword = AddPiece();
  const auto addOf = [this](std::uint8_t level, std::int32_t tableId) {
    return AddPiece([level](auto& piece) { piece.enchant_level = level; }, tableId);
  };
  const std::int64_t low = addOf(3, plainSword), high = addOf(8, celestialSword);
  Open(sword, TRANSCENDENCE);
  Choose("EnchantGroup/Btn_Enchant");
  EXPECT_FALSE(PickPiece(low)); // the item would be used up completely
  // The piece disappears with the first success, which ends the loop. If all 30 attempts failed,
  // the level below would be wrong.
  for (int i = 0; i < 30 && Mine(high); ++i) {
    ASSERT_TRUE(PickPiece(high) && PickPiece(enchantScroll));
    ASSERT_NO_FATAL_FAILURE(Reveal());
    Tap(confirm);
    Frame(3);
  }
  // Level 8 less a margin of 3 gives 5. The same margin would leave nothing of the level 3 piece
  // that was refused above.
  EXPECT_EQ(Mine(sword)->equip_item->enchant_level, 5);
  ExpectSameAsServer(sword);
}

TEST_F(Transcending, APieceWithAllSocketsHasNoChanceOfAnother) {
  // Four sockets are the full number, so the panel has to show a chance of zero and say why.
  const std::int64_t sword = AddPiece([](auto& piece) { piece.quality_grade = 4; }),
                     other = AddPiece([](auto& piece) { piece.quality_grade = 1; });
  Open(sword, TRANSCENDENCE);
  Choose("SocketGroup/Btn_Socket");
  EXPECT_TRUE(PickPiece(other));
  EXPECT_EQ(TextAt("Group_Transcendence/Popup/Frame/Rate/Value"), "0.00%");
  EXPECT_EQ(TextAt("Group_Transcendence/Popup/Frame/LB_Info"), "It has all that it can have.");
}

TEST_F(Transcending, ALateAnswerIsToldWithoutTakingThePlayerBack) {
  const std::int64_t sword = AddPiece();
  Open(sword, TRANSCENDENCE);
  Choose("SocketGroup/Btn_Socket");
  Back();
  Receive_Inven_Item_Transcend answer(WorldMap_SM_Protocol::SM_INVEN_ITEM_TRANSCEND);
  // The answer carries the piece as the server has it, so handling it brings no change that could
  // disturb the checks.
  answer.rInfo = Servers(sword);
  Handle(answer);
  EXPECT_EQ(Window().CurTap, INVEN);
  EXPECT_FALSE(IsShown(skip));
  // One more press must close the window itself, which shows that no result is waiting unseen to
  // catch the key.
  Back();
  EXPECT_FALSE(Window().IsInventory);
}
