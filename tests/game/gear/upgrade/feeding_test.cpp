/*
 * Tests how a sword gains levels by using up other pieces. Materials are chosen one by one with
 * Pick or all at once with the filter popup, and both ways fill the window's list of selected
 * items. The level-up button sends that list, and the answer removes the pieces, empties the list
 * and raises the sword.
 */
#include "gear/upgrade/ui_panel_reinforce.h"
#include "kit/look.h"
#include "kit/upgrade_game.h"

namespace {

using enum CHAR_MANAGEMENT_TAB;

constexpr std::string_view levelUp = "Group_Reinforce/Popup/Frame/Btn_Reinforce",
                           combine = "Group_Reinforce/Popup/Frame/Btn_Combine",
                           setting = "Group_Reinforce/List/Btn_Setting",
                           firstGrade = "Group_Reinforce/Popup_SelectType/Frame/Group_Btn_Grade/Btn_Grade_1",
                           search = "Group_Reinforce/Popup_SelectType/Frame/Btn_Search";

class Feeding : public UpgradeGame {
 public:
  static UI_PanelReinforce& Panel() { return *Window().reinforcePanel; }
};

} // namespace

TEST_F(Feeding, RaisesASwordByWhatTheFiltersFind) {
  const std::int64_t sword = AddPiece();
  constexpr int others = 12;
  for (int i = 0; i < others; ++i) AddPiece();
  Open(sword, REINFORCE);
  ExpectGoodLooks("Group_Reinforce");
  Tap(setting);
  Frame(2);
  ExpectGoodLooks("Group_Reinforce/Popup_SelectType");
  Tap(firstGrade);
  Tap(search);
  // At least, not exactly: the filter may also find other pieces of this grade in the bag.
  EXPECT_GE(std::ssize(Window().listMultiSelectedItems), others);
  // Remembered before the tap, since the list is empty once the answer has been handled.
  const std::int64_t fed = Window().listMultiSelectedItems.front()->GetUniqueID();
  Tap(levelUp);
  Panel().OnClick_StartReinforce(); // must not send a second request
  ASSERT_TRUE(InTime([&] { return Mine(sword)->GetLevel() > 1; }));
  EXPECT_FALSE(Mine(fed));
  EXPECT_TRUE(Window().listMultiSelectedItems.empty());
  ExpectSameAsServer(sword);
}

// The journal takes one plain sword. The improved one doesn't count, as the journal won't take it any more.
TEST_F(Feeding, MarksTheCopyThatTheJournalTakes) {
  AddPiece(), AddPiece();
  AddPiece([](CSPACKET_EQUIPITEMINFO& piece) { piece.enchant_level = 1; });
  const GameItem& bag = *GameItem::instance;
  const SharedItems swords = bag.GetFindItemsFromTableID(plainSword);
  // Picks a copy that the journal doesn't need. At least one must exist, as the iterator is
  // dereferenced unchecked.
  const auto first =
      std::ranges::find_if(swords, [&](const SharedItem& sword) { return bag.IsSpare(*sword); });
  Open((*first)->GetUniqueID(), REINFORCE);
  ExpectGoodLooks("Group_Reinforce");
  SharedItems marked;
  for (const auto& slot : Panel().Object().GetAllBelow<UI_ItemObjectSlot>()) {
    const SharedItem item = slot->itemInfo;
    // Counts the plain swords in the list that carry a visible tag. Of all the copies, just one
    // may have it.
    if (item && item->GetTableID() == plainSword && slot->Object().Find("Tag_Center")->Shown())
      marked.push_back(item);
  }
  ASSERT_EQ(marked.size(), 1);
  EXPECT_EQ(marked.front()->equip_item->enchant_level, 0);
}

// Further items would be wasted, so they can't be picked.
TEST_F(Feeding, StopsAtTheHighestLevelFromWhereItCanOnlyBeCombined) {
  // So close to level 10 that a single plain sword is enough to reach it.
  const std::int64_t sword = AddPiece([](CSPACKET_EQUIPITEMINFO& piece) {
    piece.level = 9;
    piece.exp = 990;
  });
  AddPiece(), AddPiece();
  Open(sword, REINFORCE);
  // The level check keeps the pick to an untouched sword.
  const auto isPlainSword = [](const CommonClass::ItemInfo& item) {
    return item.GetTableID() == plainSword && item.GetLevel() == 1;
  };
  ASSERT_TRUE(Pick(Panel(), isPlainSword));
  EXPECT_TRUE(Panel().GetSelectMaterialMaxLv());
  Tap(setting);
  Tap(firstGrade);
  Tap(search);
  // A second plain sword is in the bag and fits the filter, but the selection has to stay at one.
  EXPECT_EQ(Window().listMultiSelectedItems.size(), 1);
  EXPECT_FALSE(IsShown(combine));
  Tap(levelUp);
  ASSERT_TRUE(InTime([&] { return Mine(sword)->GetLevel() == 10; }));
  Frame(2);
  // The combine button was hidden at level 9 and appears with level 10.
  EXPECT_TRUE(IsShown(combine));
  ExpectSameAsServer(sword);
}
