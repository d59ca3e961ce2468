/*
 * Takes a skill's book through its whole life in the popup: another one is put in its place, taken
 * off and finally sold. Taps drive the client, and the outcome is read from the server's records.
 * The steps build on each other, so their order matters.
 */
#include "gear/skills/ui_panel_skill_book.h"
#include "kit/look.h"
#include "kit/skill_game.h"
#include "player/account/skill_record.h"
#include "player/items/game_item.h"

namespace {

constexpr std::string_view panel = "Panel_SkillBook/Group_Popup",
                           firstBook = "List/Grid/ItemObjectSlot_Small(Clone)";

class SkillBooks : public SkillGame {
 public:
  // Returns the book in the chosen skill on the server, or 0 if there is none.
  std::uint64_t Worn() {
    // The chosen skill must be among those the server knows, because the search result is used
    // without a check.
    const auto skill = static_cast<std::uint32_t>(Window().selectSkill->ID);
    return std::ranges::find(ServersSkills().known, skill, &CSPACKET_SKILLINFO::skillID)->skillBookIdx;
  }
  void OpenBooks() {
    Open();
    Tap("SkillBook_Slot");
    Frame(3);
    ASSERT_TRUE(IsShown(panel));
  }
};

} // namespace

TEST_F(SkillBooks, ABookIsReplacedTakenOffAndSold) {
  ASSERT_NO_FATAL_FAILURE(OpenBooks());
  ExpectGoodLooks(panel);
  const std::uint64_t before = Worn();
  ASSERT_NE(before, 0);
  Tap(firstBook);
  EXPECT_EQ(TextAt("EquipInfo/Stat_1"), "Freeze chance  12.50%");
  EXPECT_EQ(TextAt("EquipInfo/Stat_3"), "Freeze damage  20.00%");
  EXPECT_TRUE(IsShown("Group_Inven/btn_equip"));
  Tap("Group_Inven/btn_equip");
  ASSERT_TRUE(InTime([&] { return Worn() != before; }));
  // The server has changed by now, but the client marks its own items only when the answer has
  // been handled.
  Frame(5);
  EXPECT_TRUE(GameItem::instance->GetInventoryItem(static_cast<std::int64_t>(Worn()))->isEquip);
  EXPECT_FALSE(GameItem::instance->GetInventoryItem(static_cast<std::int64_t>(before))->isEquip);

  Tap("Group_Inven/btn_unEquip");
  ASSERT_TRUE(InTime([&] { return Worn() == 0; }));
  Frame(5);
  EXPECT_TRUE(IsShown("Group_Inven/btn_equip"));
  Tap(firstBook);
  Tap(firstBook); // lets go of the book
  EXPECT_TRUE(IsShown("Group_Inven/btn_unEquip"));
  // This is a reference to the server's list, so the wait below sees it shrink.
  const auto& books = Client().player->Leader().bag.books;
  const std::size_t owned = books.size();
  Tap("Group_Inven/btn_openSell");
  Tap(firstBook);
  ExpectGoodLooks(panel);
  Tap("Group_Sell/btn_sell");
  EXPECT_TRUE(InTime([&] { return books.size() == owned - 1; }));
  Back();
  EXPECT_FALSE(IsShown(panel));
}
