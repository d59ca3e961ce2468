/*
 * Opens the guild popups from the shortcuts in town and checks them against a practice server
 * where the veteran has just founded the guild Owls. A tap sends a request, the answer changes
 * GuildData and UserInfo, and the popup follows, so the tests wait for the data before they judge
 * the screen. Where a fault is set up, client and server are compared at the end.
 */
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "player/records/guild_records.h"
#include "player/social/guild_data.h"
#include "practice/guilds/guilds.h"
#include "tables/local_text.h"
#include "ui/hub/open_windows.h"
#include "ui/menu/event_delegate.h"
#include "ui/menu/shortcut_slot.h"
#include "ui/menu/ui_main_category.h"
#include "ui/popups/social_popups.h"

namespace {

// Popups for members of a guild.
class GuildPopups : public TownGame {
 public:
  void SetUp() override {
    TownGame::SetUp();
    practice::FoundGuild(server.world, "Owls", Client().player);
    // The guild is founded on the server; no test may begin before the client has heard of it.
    ASSERT_TRUE(InTime(GuildData::IsGuild));
  }
};

} // namespace

TEST_F(GuildPopups, AttendsOnceADay) {
  const auto isOpen = [] { return IsShown("UI_PanelGuildAttendance/Frame"); };
  UI_Shortcut_MMO::instance->OnClickGuildAttendance();
  ASSERT_TRUE(InTime(isOpen));
  ExpectGoodLooks("UI_Common/UI_PanelGuildAttendance");
  EXPECT_FALSE(GuildData::IsAttended());
  Tap("Today/AttendButton");
  ASSERT_TRUE(InTime([] { return GuildData::IsAttended(); }));
  EXPECT_TRUE(InTime([] { return IsShown("Today/AttendButton/Btn_Image/img_dimmed"); }));

  // Turns the popup to its information, which hides the button for attending.
  Tap("UI_PanelGuildAttendance/AttendInfoButton");
  EXPECT_FALSE(IsShown("Today/AttendButton"));
  ExpectGoodLooks("UI_Common/UI_PanelGuildAttendance");
  GoBack();
  Frame(2);
  EXPECT_FALSE(isOpen());

  // Moves the server's calendar one day on. The client has to notice the new day without a tap or
  // a request from the test.
  server.world.daysAhead += std::chrono::days(1);
  EXPECT_TRUE(InTime([] { return !GuildData::IsAttended(); })) << "midnight";
}

TEST_F(GuildPopups, DonatesInSteps) {
  UI_Shortcut_MMO::instance->OnClickGuildDonation();
  Frame(2);
  ExpectGoodLooks("UI_GuildDonation");
  // Each step is one point and costs 1,000 gold, so three steps make 3,000.
  for (int i = 0; i < 3; ++i) Tap("Slider/Btn_Plus");
  EXPECT_EQ(TextAt("Points/Value"), "3");
  EXPECT_EQ(TextAt("DonationButton/Price"), "3,000");
  // The typed digits replace the price as a whole, giving 5,000 and not an addition to the 3,000
  // from before.
  for (const Key key : {Key::Keypad5, Key::Keypad0, Key::Keypad0, Key::Keypad0}) Strike(key);
  EXPECT_EQ(TextAt("DonationButton/Price"), "5,000");
  // Two steps down from 5,000 lead back to 3,000, the sum that must leave the player and reach the
  // guild.
  Tap("Slider/Btn_Minus");
  Tap("Slider/Btn_Minus");
  const std::int64_t gold = UserInfo::instance().GetGold();
  Tap("Frame/DonationButton");
  ASSERT_TRUE(InTime([] { return GuildData::GetGuildEntity().guild_gold == 3000; }));
  EXPECT_EQ(UserInfo::instance().GetGold(), gold - 3000);
  EXPECT_TRUE(InTime([] { return !IsShown("Frame/DonationButton"); }));

  UI_Shortcut_MMO::instance->OnClickGuildDonation();
  Frame(2);
  Tap("Frame/SealTab");
  Tap("Slider/Btn_Plus");
  // On this tab a single step is already worth 20 points of contribution.
  EXPECT_EQ(TextAt("Contribution/Value"), "20");
}

TEST_F(GuildPopups, KnowTheGuildsGoldWhateverBecomesOfADonation) {
  using enum practice::Fault::Kind;
  for (const auto kind : {denied, missing, late}) {
    SCOPED_TRACE(NameOf(kind));
    // A refusal has to strike the request, so that nothing is donated. The other two kinds strike
    // the answer, when the server may already have booked the gold.
    server.world.Misbehave({kind, kind == denied ? "CM_GUILD_DONTATION" : "SM_GUILD_DONATION"});
    UI_Shortcut_MMO::instance->OnClickGuildDonation();
    // Asks for the popup twice before a frame has passed. One GoBack() must still be enough to
    // close it.
    UI_Shortcut_MMO::instance->OnClickGuildDonation();
    Frame(2);
    Tap("Slider/Btn_Plus");
    Tap("Frame/DonationButton");
    GoBack();
    Frame(2);
    EXPECT_FALSE(IsShown("Frame/DonationButton"));
    // Waits until the request no longer counts as pending; before that, the gold could still be
    // out of date and the next round couldn't ask again.
    EXPECT_TRUE(Within(60, [] { return !IsAsked(WorldMap_CM_Protocol::CM_GUILD_DONTATION); }, 0.1));
    // Compares with the server's own figure instead of a fixed sum, as the outcome differs from
    // fault to fault. The comparison allows for different signedness.
    EXPECT_TRUE(std::cmp_equal(UserInfo::instance().GetGuildGold(), Client().player->guild.lock()->gold));
  }
}

TEST_F(GuildPopups, ShowAGuildWithItsMembers) {
  // Changes the gold on the server behind the client's back, so the 500 further down must have
  // come with the answer.
  Client().player->guild.lock()->gold = 500;
  AskOnce(Request_Guild_Info(WorldMap_CM_Protocol::CM_GUILD_INFO),
          {std::nullopt,
           [](const Receive_Guild_Info& guild) {
             CommonMethod::CreateEventOpenGuildInfo(std::make_shared<RES_GuildInfoDataContainer>(guild));
           },
           Nothing});
  const auto isOpen = [] { return IsShown("UI_PanelGuildInfo/Frame"); };
  ASSERT_TRUE(InTime(isOpen));
  EXPECT_EQ(TextAt("UI_PanelGuildInfo/Frame/LabelTitle"), "LV.1 Owls");
  // The veteran founded the guild alone, so his name stands both for the master and in the list of
  // members.
  EXPECT_EQ(TextAt("UI_PanelGuildInfo/GuildInfo/Info/GuildMaster/LabelValue"), "Veteran");
  EXPECT_TRUE(InTime([] { return UserInfo::instance().GetGuildGold() == 500; }));
  EXPECT_EQ(
      TextAt(
          "UI_PanelGuildInfo/Scroll View/Table/GuildScrollItemGuildMember(Clone)/SpriteFrame/Info/LabelName"),
      "Veteran");
  ExpectGoodLooks("UI_Common/UI_PanelGuildInfo");
  Tap("UI_PanelGuildInfo/Frame/CloseButton");
  EXPECT_FALSE(isOpen());
}

TEST_F(GuildPopups, TheWarInTheMenuIsLockedOutsideTheLobby) {
  UI_Shortcut_MMO::instance->OnClickExtend();
  Wait(0.3);
  Tap("Top_700/btn_icon");
  Wait(0.5);
  // Gives the slot a name of its own, so that Tap() can find it by path wherever it stands in the
  // menu.
  UI_MainCategory::instance->FindSlot(eEventDelegate::GUILDWAR)->Object().name = "War";
  Tap("War/btn_icon");
  Frame(2);
  EXPECT_EQ(TextAt("UI_Tooltip"), Text("IDS_Menu_InGuildLobby"));
}
