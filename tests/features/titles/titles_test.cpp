/*
 * Opens the titles window in a running town and checks how it follows the server: wearing, taking
 * off, new marks, expiry and the text of a condition. A tap only asks; the hero's NickTitleData
 * changes when the answer arrives, so the tests wait for that record first and look at the icons a
 * few frames later. Debug commands and faults on the practice server bring about the rarer cases.
 */
#include "features/titles/ui_nick_name_title.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "player/account/nick_title_data.h"
#include "player/records_of.h"
#include "practice/world/debug_commands.h"
#include "protocol/hero/hero_look.h"
#include "ui/hub/page.h"

namespace {

constexpr int festival = 21, king = 5;

class Titles : public TownGame {
 public:
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    ::Open(Page::Titles);
    ASSERT_TRUE(InTime([] { return UI_NickNameTitle::instance != nullptr; }));
    Frame(3);
  }
  static UI_NickNameTitle& Window() { return *UI_NickNameTitle::instance; }
};

// The client's record for the hero being played. The practice server keeps its own in
// practice::Hero, so the two can differ until a message arrives.
NickTitleData& Known() {
  return ThisHero().Of<NickTitleData>();
}

} // namespace

TEST_F(Titles, AreWornAndTakenOffByTheServersWord) {
  Tap("InvenTab_Group/Tab_4");
  Frame(2);
  Window().SelectSlot(king);
  Tap("Scroll View/1/Btn_Equip");
  ASSERT_TRUE(InTime([] { return Known().equip_id == king; }));
  Frame(2);
  EXPECT_TRUE(IsShown("Scroll View/1/icon_equip_mark"));
  Tap("Scroll View/1/Btn_UnEquip");
  // An equip_id of 0 means that no title is worn.
  ASSERT_TRUE(InTime([] { return Known().equip_id == 0; }));
  Frame(2);
  EXPECT_FALSE(IsShown("Scroll View/1/icon_equip_mark"));
  Back();
  EXPECT_FALSE(IsOpen(Page::Titles));
}

TEST_F(Titles, AreNoLongerNewOnceTheWindowHasShownThem) {
  constexpr int ofFirstTab = 19, firstGrade = 7;
  // The window is already open at its first tab, where this title belongs. Closing the window is
  // what clears the mark.
  Known().SetAddNewTitle(ofFirstTab);
  EXPECT_TRUE(Known().CheckNewTitle_Grade(firstGrade));
  Back();
  EXPECT_FALSE(Known().CheckNewTitle_Grade(firstGrade));
}

TEST_F(Titles, OpenAtTheNextTryAfterALostAnswer) {
  // SetUp() has opened the window already, so it is closed first to make the next opening ask the
  // server again.
  Back();
  server.world.Misbehave({practice::Fault::Kind::missing, "SM_TITLE_INFO"});
  const auto opens = [] {
    ::Open(Page::Titles);
    Frame(5);
    return IsOpen(Page::Titles);
  };
  EXPECT_FALSE(opens());
  // The function serves as the condition itself, so each check is a fresh attempt to open. A lost
  // answer may delay the window but must not block it for good.
  EXPECT_TRUE(Within(60, opens, 1));
}

// If the title is won while the window is open, its clock is shown at once.
TEST_F(Titles, OneThatRunsOutCanBeWornUntilThen) {
  ASSERT_TRUE(practice::RunDebugCommand(server.world, "title"));
  ASSERT_TRUE(InTime([] { return Window().GetRemainTime(festival).total > 0; }));
  EXPECT_TRUE(IsShown("InvenTab_Group/Tab_2/New"));
  // Just under a day is left, and only full hours count, hence 23 and not 24.
  EXPECT_EQ(Window().GetRemainTime(festival).AllHours(), 23);
  Tap("InvenTab_Group/Tab_2");
  Frame(2);
  Window().SelectSlot(festival);
  Tap("Scroll View/0/Btn_Equip");
  EXPECT_TRUE(InTime([] { return Known().equip_id == festival; }));
  // Shortens the remaining time to 2 seconds and hands the window a copy of the record as if the
  // server had sent it. After 3.5 seconds the title has run out.
  Known().title_info->listTitleExpire.front().remainTime = 2;
  UI_NickNameTitle::Handle(Receive_TitleInfo(*Known().title_info));
  Wait(3.5);
  EXPECT_EQ(Window().GetRemainTime(festival).total, 0);
  Tap("InvenTab_Group/Tab_2");
  Frame(2);
  // The tab has been visited since the title was won, so its mark must not return.
  EXPECT_FALSE(IsShown("InvenTab_Group/Tab_2/New"));

  // From here on it is the server's turn. A day later the title has expired there, and the server
  // itself takes it off the hero.
  practice::Hero& hero = server.world.Playing().front().player->Leader();
  hero.wornTitle = festival;
  server.world.daysAhead += std::chrono::days(1);
  EXPECT_TRUE(InTime([&hero] { return hero.wornTitle == 0; }));
  ASSERT_TRUE(practice::RunDebugCommand(server.world, "title")); // the same title again
  // Won again, the title has a new end. The frames below give the server the chance to take it off
  // by the old one, which it must not do.
  hero.wornTitle = festival;
  Frame(5);
  EXPECT_EQ(hero.wornTitle, festival);
}

// An owned title is shown as complete, whatever progress the server sends.
TEST_F(Titles, SayWhatTheyAskFor) {
  // With 3 of 100 the text reads 3/100. Once isGet is set the count is filled up to 100/100,
  // although nProgressValue still holds 3. Type 17 has no condition to tell and gives an empty
  // text.
  NickTitleInfo title;
  title.type_get_desc = 6;
  title.Title_Type_Condition[0] = 20010001;
  title.Title_Type_Count[0] = 100;
  title.nProgressValue[0] = 3;
  EXPECT_EQ(UI_NickNameTitle::GetNickNeedCondition(title), "Defeat Slime outside stages: 3/100.");
  title.isGet = true;
  EXPECT_EQ(UI_NickNameTitle::GetNickNeedCondition(title), "Defeat Slime outside stages: 100/100.");
  title.type_get_desc = 17;
  EXPECT_EQ(UI_NickNameTitle::GetNickNeedCondition(title), "");
}
