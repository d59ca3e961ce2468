/*
 * Checks the window where a player chooses a world: the order and badges of the lists, the way
 * back to the list, and referral codes. The tests sign in as a newcomer, who has no world yet, and
 * compare the label texts in the order in which they are listed.
 */
#include <gmock/gmock.h>

#include "engine/widgets/label.h"
#include "engine/widgets/tap_target.h"
#include "entry/worlds/ui_server_select_kestrix.h"
#include "kit/look.h"
#include "kit/road_game.h"
#include "kit/window_game.h"

using testing::ElementsAre;

namespace {

class ServerSelect : public RoadGame {
 public:
  static UI_ServerSelectKestrix& Window() {
    return *FindShown("ServerSelectKestrix")->Get<UI_ServerSelectKestrix>();
  }
  // Returns the names and badges of the listed worlds.
  static std::vector<std::string> Listed() {
    Frame(2);
    std::vector<std::string> texts;
    for (const auto& label : FindShown("List/ScrollView")->GetAllBelow<Label>())
      texts.push_back(label->ShownText());
    return texts;
  }
};

} // namespace

TEST_F(ServerSelect, EachTabListsItsWorldsWithTheNewestFirst) {
  // The lists below have to come out complete although this world has the tab 7 and the status and
  // country 9.
  server.realm.worlds[0].info.nEventTab = 7;
  server.realm.worlds[0].info.nWorldStatus = 9;
  server.realm.worlds[0].info.nCountry = 9;
  SignIn(Who::Newcomer);
  // A badge comes before the name of its world. Cedar has none.
  EXPECT_THAT(Listed(), ElementsAre("New", "Thorn", "Cedar", "Normal", "Birch"));
  EXPECT_FALSE(IsShown("ButtonTouch"));
  EXPECT_FALSE(IsShown("InputPopup"));
  EXPECT_FALSE(IsShown("World4Button"));
  ExpectGoodLooks();
  TapWhenShown("World2Button");
  EXPECT_THAT(Listed(), ElementsAre("Event", "Alder"));
}

TEST_F(ServerSelect, WithoutAWorldStartLeadsBackToTheList) {
  SignIn(Who::Newcomer);
  TapWhenShown("List/CloseButton");
  TapWhenShown("ButtonTouch");
  EXPECT_TRUE(IsShown("List/CloseButton"));
}

TEST_F(ServerSelect, AReferralCodeNamesAWorld) {
  SignIn(Who::Newcomer);
  // The last 13 digits follow the world's number, which has one or two digits: 14 digits starting
  // with 7 name world 7, and 15 starting with 29 name world 29. World 31, other lengths and
  // characters that aren't digits are refused.
  const std::pair<const char*, int> cases[] = {
      {"71234567890123", 7},   {"291234567890123", 29}, {"311234567890123", 0}, {"1234567890123", 0},
      {"1234567890123456", 0}, {"7123456789012a", 0},   {"7123456 890123", 0},  {"", 0}};
  for (const auto& [code, world] : cases) {
    // Reset before each code, so that a refused one can't show the world of the code before.
    Window().referralServerId = 0;
    EXPECT_EQ(Window().CheckReferrerCodeValid(code), world != 0) << code;
    EXPECT_EQ(Window().referralServerId, world) << code;
  }

  const auto narrowTo = [](int world) {
    Window().referralServerId = world;
    Window().ShowReferrersWorld();
    return Listed();
  };
  EXPECT_THAT(narrowTo(2), ElementsAre("Cedar"));
  EXPECT_THAT(narrowTo(29), ElementsAre("Cedar")); // there is no such world
  EXPECT_THAT(narrowTo(4), ElementsAre("Event", "Alder")); // on another tab
}
