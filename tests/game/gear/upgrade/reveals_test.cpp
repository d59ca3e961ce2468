/*
 * Checks that the back key works again when the reveal of a result is cut short, be it by a lost
 * connection or by a move to another region. Enchanting, transcending and making an item are each
 * started by a method of the same signature, so one loop can run them all, twice each.
 */
#include "features/crafting/ui_normal_make_item.h"
#include "gear/upgrade/ui_panel_transcendence.h"
#include "kit/upgrade_game.h"
#include "practice/world/travel/travel.h"
#include "tables/known_ids.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"

namespace {

// While a result is revealed, the back key is disabled.
class Reveals : public UpgradeGame {
 public:
  static bool BackKeyIsDisabled() { return !MayBeInterrupted(); }

  void Enchant() {
    Open(AddPiece(), CHAR_MANAGEMENT_TAB::ENCHANT);
    Tap("Group_Enchant/Btn_Enchant");
    Confirm();
  }
  void Transcend() {
    const std::int64_t sword = AddPiece([](auto& piece) { piece.level = 10; });
    const std::int64_t other = AddPiece([](auto& piece) { piece.quality_grade = 1; });
    Open(sword, CHAR_MANAGEMENT_TAB::TRANSCENDENCE);
    Tap("Popup_SelectTranscendence/Group_SelectTranscendence/SocketGroup/Btn_Socket");
    Frame(3);
    Pick(*Window().panel_transcendence, [other](const auto& item) { return item.GetUniqueID() == other; });
    Tap("Group_Transcendence/Popup/Frame/Btn_Transcendence");
    Confirm();
  }
  void Make() {
    // Chosen before the page opens, so the button can be tapped without picking a recipe there.
    UI_NormalMakeItem::wantedRecipe = 1; // potions
    ::Open(Page::Smithy);
    Frame(5);
    Tap("Detail/Btn_Make");
  }
};

} // namespace

TEST_F(Reveals, GiveTheBackKeyBackWhenTheLineOrTheSceneGoes) {
  const struct {
    void (Reveals::*begin)();
    std::string_view end; // path of the button behind the result
  } reveals[] = {{&Reveals::Enchant, "Group_Enchant_Result/Btn_Confirm"},
                 {&Reveals::Transcend, "Group_Transcendence_Result/Btn_Confirm"},
                 {&Reveals::Make, "ResultPopup/Frame/Btn_Close"}};
  for (const auto& [begin, end] : reveals) {
    SCOPED_TRACE(end);
    (this->*begin)();
    ASSERT_TRUE(InTime([] { return BackKeyIsDisabled(); }));
    Client().Close();
    TapWhenShown("UI_PopupExit/Frame/Left"); // reconnects
    // After reconnecting, the result may still be shown, or the key may be free already. The wait
    // ends with whichever comes first, and the second check of the button decides if there is
    // something to tap.
    if (InTime([&, end = end] { return IsShown(end) || !BackKeyIsDisabled(); }) && IsShown(end)) Tap(end);
    // The hero has to be back as well, because the next start needs him.
    EXPECT_TRUE(InTime([] { return !BackKeyIsDisabled() && Hero(); }));
    AllClose();
    Frame(3);

    (this->*begin)();
    ASSERT_TRUE(InTime([] { return BackKeyIsDisabled(); }));
    // The second time the connection stays and the scene goes, so no result button is tapped.
    practice::SendRegionWarp(server.world, Client(), guildLobbyRegion, {100, 100});
    EXPECT_TRUE(InTime([] { return !BackKeyIsDisabled() && Hero(); }));
    Wait(1);
  }
}
