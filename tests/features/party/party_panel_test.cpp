#include "features/party/ui_party_mmo.h"
#include "kit/field_game.h"
#include "kit/look.h"
#include "kit/window_game.h"

namespace {

class PartyPanel : public FieldGame {
 protected:
  static UI_Party_mmo& Panel() { return *UI_Party_mmo::instance; }
};

TEST_F(PartyPanel, EachTabShowsItsOwnContents) {
  EXPECT_EQ(Panel().eTapCurrent, TAB_TYPE::QUEST);
  EXPECT_FALSE(IsShown("btn_rank"));
  const struct {
    const char* button;
    const char* contents;
  } tabs[] = {{"btn_party", "Party_Info"}, {"btn_scanResult", "scanResult_Info"}};
  for (const auto& tab : tabs) {
    Tap(tab.button);
    Wait(0.5);
    EXPECT_TRUE(IsShown(tab.contents));
    ExpectGoodLooks();
  }
  EXPECT_FALSE(IsShown("Party_Info"));
  Panel().OnChangeQuestTab();
  EXPECT_FALSE(IsShown("scanResult_Info"));

  Tap("Party/Button");
  Wait(0.5);
  EXPECT_LT(Panel().Object().Find("Frame")->LocalPosition().x, -300);
  Tap("Party/Button");
  Wait(0.5);
  EXPECT_EQ(Panel().Object().Find("Frame")->LocalPosition().x, 0);
}

} // namespace
