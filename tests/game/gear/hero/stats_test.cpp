/*
 * Tests the status panel, where the player plans stat points before sending them. Plus and minus
 * change only the plan on the client, the place button sends it, and the reset takes placed points
 * back. Labels show the plan, while placedPoints on the server's hero shows what was really
 * accepted, so the tests compare the two before and after each request. Points from elixirs are
 * counted apart in boughtPoints.
 */
#include "engine/widgets/label.h"
#include "engine/widgets/tap_target.h"
#include "gear/bag/ui_char_management.h"
#include "gear/hero/ui_panel_status_info.h"
#include "gear/hero/ui_popup_status_info.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "practice/player/hero_stats.h"
#include "practice/world/hero/hero_load.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/hub/open_windows.h"

namespace {

constexpr std::string_view panel = "Anchor_Center/Panel_Status",
                           placeButton = "MainStatus/Btn_ReinforceStatus", plus = "MainStatus/Str/btn_plus",
                           minus = "MainStatus/Str/btn_minus", freePoints = "RemainPoint/lb_remainPoint",
                           strength = "MainStatus/Str/lb_value";

class Stats : public TownGame {
 public:
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    UI_CharManagement::Open();
    Frame(3);
    Tap("Btn_Status");
    ASSERT_TRUE(InTime([] { return IsShown(panel); }));
    // Gives the panel time to settle after it is shown, before the first tap.
    Wait(0.4);
  }
  practice::Hero& ServersHero() { return Client().player->Leader(); }
  static int Free() { return std::stoi(TextAt(freePoints)); }
  static int Strength() { return std::stoi(TextAt(strength)); }
};

} // namespace

TEST_F(Stats, PlannedPointsAreSentOnceAndCanBeTakenBack) {
  ExpectGoodLooks(panel);
  const auto criticalDamage = FindShown("StatusInfoItem")->Child(2).Find("lb_value")->Get<Label>();
  // Both ends of the range must start with a digit other than zero, so a value that was never
  // filled in fails.
  EXPECT_THAT(criticalDamage->Text(), testing::MatchesRegex("[1-9].*% ~ [1-9].*%"));
  const int free = Free(), before = Strength();
  const std::string attack = TextAt("StatusInfoItem/StatusRow(Clone)/lb_value");
  // Without a plan, minus must not take away points that the hero already has.
  Tap(minus); // nothing is planned yet
  EXPECT_EQ(Strength(), before);
  for (int i = 0; i < 3; ++i) Tap(plus);
  Tap(minus);
  // Three taps on plus and one on minus leave a plan of two. The labels follow it at once,
  // although the server still has no point placed.
  EXPECT_EQ(Strength(), before + 2);
  EXPECT_EQ(Free(), free - 2);
  EXPECT_NE(TextAt("StatusInfoItem/StatusRow(Clone)/lb_value"), attack);
  EXPECT_EQ(ServersHero().placedPoints[0], 0);

  // Messages from the server don't change the plan and the remaining points.
  practice::SendPoints(server.world, Client());
  UI_CharManagement::instance->OnClick_StatusInfo();
  Wait(0.6);
  EXPECT_EQ(Free(), free - 2);

  Back();
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_Status_PlanDropped"));
  Tap("Btn_Status");
  Wait(0.4);
  // Two new taps must place exactly two points. If the plan dropped by Back had survived, there
  // would be four.
  for (int i = 0; i < 2; ++i) Tap(plus);

  Tap(placeButton);
  UI_CharManagement::instance->statusPanel->OnClick_ImproveStat(); // a second touch before the answer
  ASSERT_TRUE(InTime([&] { return ServersHero().placedPoints[0] == 2; }));
  // The count has already reached two, but a second request could still follow. The pause gives it
  // time to show up as four.
  Wait(0.5);
  EXPECT_EQ(ServersHero().placedPoints[0], 2);
  EXPECT_EQ(Strength(), before + 2);
  EXPECT_EQ(Free(), free - 2);

  Tap("RemainPoint/Btn_RemainPoint");
  Frame(3);
  Tap("UI_Popup_TowButton_Cost/Frame/ConfirmButton");
  ASSERT_TRUE(InTime([&] { return ServersHero().placedPoints[0] == 0; }));
  Wait(0.5);
  EXPECT_EQ(Strength(), before);
  EXPECT_EQ(Free(), free);
}

TEST_F(Stats, APlanShowsWhatItsPointsBring) {
  // Collects title and value of every row, so that the panel with a plan can be compared as a
  // whole with the panel after the server's answer.
  const auto shown = [] {
    std::vector<std::string> texts;
    for (const auto& row : FindShown(panel)->GetAllBelow<UI_StatusRow>())
      texts.push_back(row->Object().Find("lb_title")->Get<Label>()->Text() + " " +
                      row->Object().Find("lb_value")->Get<Label>()->Text());
    return texts;
  };
  for (const std::string stat : {"Str", "Dex", "Int", "Vit"}) {
    SCOPED_TRACE(stat);
    for (int i = 0; i < 3; ++i) Tap("MainStatus/" + stat + "/btn_plus");
    const int free = Free();
    const auto planned = shown();
    Tap(placeButton);
    ASSERT_TRUE(InTime([&] {
      // The server's free points match the label only once the plan has been accepted. With 10
      // free points, three taps leave 7 on the label, while the server still counts 10 until then.
      return practice::EarnedStatPoints(ServersHero()) - practice::PlacedStatPoints(ServersHero()) ==
             static_cast<std::uint32_t>(free);
    }));
    Wait(1);
    // The values that the client computed for the plan must be the same as those after the points
    // are really placed.
    EXPECT_EQ(shown(), planned);
  }
}

TEST_F(Stats, WithoutAPlanTheButtonIsDisabled) {
  ASSERT_GT(Free(), 0);
  Tap(fmt::format("{}/Btn_Image/img_dimmed", placeButton));
  Frame();
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_WhyNot_Stats"));
}

TEST_F(Stats, ARefusedPlanCanBeSentAgainAndGoesWithTheWindow) {
  Tap(plus);
  server.world.Misbehave({practice::Fault::Kind::denied, "CM_HERO_STAT_SET"});
  Tap(placeButton);
  Wait(0.5);
  EXPECT_EQ(ServersHero().placedPoints[0], 0);
  // No plus is tapped again, so the plan must have survived the refusal.
  Tap(placeButton);
  CloseUIAll(); // before the answer
  EXPECT_TRUE(InTime([&] { return ServersHero().placedPoints[0] == 1; }));
  Wait(0.5);
  // The late answer must not open the bag again after everything was closed.
  EXPECT_FALSE(UI_CharManagement::instance->IsInventory);
}

TEST_F(Stats, ElixirsGivePointsThatNoResetTakesBack) {
  constexpr std::uint32_t elixirOfStrength = 54005001;
  practice::Bag& bag = ServersHero().bag;
  // Fills the stack up to 21, whatever the hero had before: one elixir for the first drink and 20
  // for the second.
  bag.AddToStack(elixirOfStrength, 21 - bag.Count(elixirOfStrength));
  const auto drink = [=](std::uint32_t count) {
    Request_Item_Use use(WorldMap_CM_Protocol::LOBBY_CM_ITEM_USE);
    std::tie(use.itemID, use.Count) = std::tuple(elixirOfStrength, count);
    SendRequest(use);
    Wait(0.5);
  };
  const int before = Strength();
  drink(1);
  EXPECT_EQ(TextAt("MainStatus/Str/lbl_plus_value"), "+([00ff00]1[ffffff],20)");
  EXPECT_EQ(Strength(), before) << "what he has bought stands beside it";
  EXPECT_TRUE(IsShown("RemainPoint/Btn_RemainPoint/Btn_Image/img_dimmed")) << "there is nothing to reset";
  drink(20); // one more than he can take
  // With one elixir taken, 20 more would make 21, so the request is refused as a whole. Neither
  // the points nor the stack change.
  EXPECT_EQ(ServersHero().boughtPoints[0], 1);
  EXPECT_EQ(bag.Count(elixirOfStrength), 20);
}
