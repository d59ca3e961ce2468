/*
 * Drives the ranking board in a running town and judges it by the texts and objects on the screen.
 * The first fixture opens the board through the game's own event and gives a shortcut into the
 * first row. One test walks through the lists and the rewards popup, another delays or loses the
 * server's answers. The second fixture puts a single row into a window and feeds it hand-made
 * entries. Steps within a test build on each other, because lists already received and the hero's
 * level change what a later step shows.
 */
#include "protocol/social/rankings.h"
#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "engine/widgets/tap_target.h"
#include "features/rankings/ui_rank_board.h"
#include "features/rankings/ui_rank_slot.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "ui/hub/open_windows.h"
#include "ui/popups/event_pages.h"

using enum RankBoard;

namespace {

constexpr std::string_view board = "UI_Rank_Board", firstRow = "ScrollView/Rank_Slot(Clone)";

class Rankings : public TownGame {
 public:
  // Set in the constructor, which runs before SetUp, so the number is in place before the fixture
  // starts the game.
  Rankings() { server.world.botCount = 4; }

  static void Open() {
    CommonMethod::CreateEventOpenRankBoard();
    // A failed ASSERT leaves only this helper, and the test that called it goes on.
    ASSERT_TRUE(InTime([] { return UI_Rank_Board::instance->IsRankBoard; }));
    Frame(5);
  }
  static std::string At(std::string_view widget) { return TextAt(fmt::format("{}/{}", firstRow, widget)); }
};

using RankRow = WindowGame;

} // namespace

TEST_F(Rankings, TheBoardOpensOnThePowerOfAllAndShowsEachList) {
  Open();
  EXPECT_EQ(TextAt("Player/Top/lbl_text"), "My rank by power");
  EXPECT_EQ(TextAt("Player/Slot/Frame/Center/lbl_PlayerName"), "Veteran");
  EXPECT_TRUE(IsShown("Rank_Depth2(Clone)/spt_select"));
  EXPECT_TRUE(IsShown(firstRow));
  ExpectGoodLooks(board);
  Tap(fmt::format("{}/Frame/Right/Buff", firstRow));
  EXPECT_TRUE(TextAt("UI_Tooltip").ends_with("%")) << "what the place earns";

  Tap("Depth_0/Guild"); // the hero is in no guild
  Frame(5);
  EXPECT_EQ(TextAt("Player/NONE/lbl_text"), "You are in no guild.");
  EXPECT_FALSE(IsShown(firstRow));
  Tap("Depth_0/Pvp");
  Frame(5);
  EXPECT_EQ(TextAt("Player/Top/lbl_text"), "My rank in the arena");
  ExpectGoodLooks(board);
  Tap("Depth_0/Raid");
  Frame(5);
  EXPECT_TRUE(IsShown(firstRow));
  ExpectGoodLooks(board);

  Tap("RankReward/btn_openpopup");
  Frame(2);
  ExpectGoodLooks("Popup_RankReward");
  Back();
  EXPECT_FALSE(IsShown("Popup_RankReward"));
  // The popup is opened a second time so that AllClose has to take it down together with the
  // board. Opening the board again later must not bring it back.
  Tap("RankReward/btn_openpopup");
  AllClose();
  Frame(3);
  EXPECT_FALSE(IsShown(board) || SupportManager::instance->IsPopup());
  // The board now falls back to the list by experience and shows a lock on the tab that was
  // selected when it first opened.
  UserInfo::instance().SetLevel(9); // too low for the ranking by power
  Open();
  EXPECT_FALSE(IsShown("Popup_RankReward"));
  EXPECT_EQ(TextAt("Player/Top/lbl_text"), "My rank by experience");
  EXPECT_TRUE(IsShown("Rank_Depth1(Clone)/Lock"));
  ExpectGoodLooks(board);
}

TEST_F(Rankings, AnswersMayBeLateOrLost) {
  CommonMethod::CreateEventOpenRankBoard();
  // The board is closed before the answer to its opening has been handled. One second later that
  // answer must not have opened it after all.
  PostCommonEvent(CommonEvent::CloseRankBoard, false);
  Wait(1);
  EXPECT_FALSE(IsShown(board));

  Open();
  PostCommonEvent(CommonEvent::CloseRankBoard, true); // this request needs no answer
  UI_Rank_Board::instance->Select({TOTALPOWER, 10102001});
  Frame(5);
  EXPECT_TRUE(IsShown(firstRow));
  // This answer has no entries and belongs to class 10103001, while 10102001 is selected. If the
  // board took it, the first row would vanish.
  Receive_Rank_Character_Battlepower_List empty(WorldMap_SM_Protocol::SM_RANK_CHARACTER_BATTLEPOWER_LIST);
  empty.nCharacterType = 10103001; // the player has chosen another class meanwhile
  Handle(empty);
  EXPECT_TRUE(IsShown(firstRow));
  server.world.Misbehave({practice::Fault::Kind::missing, "SM_RANK_CHARACTER_EXP_LIST"});
  UI_Rank_Board::instance->Select({EXPERIENCE, 10103001});
  Frame(5);
  EXPECT_FALSE(IsShown(firstRow)); // the answer is lost, but he can ask again
  UI_Rank_Board::instance->Select({EXPERIENCE, 10103001});
  Frame(5);
  EXPECT_TRUE(IsShown(firstRow));

  // The same fault again, but now with two selections in one frame. The row is checked only after
  // the list has been selected once more, so one lost answer must not block the next request.
  server.world.Misbehave({practice::Fault::Kind::missing, "SM_RANK_CHARACTER_EXP_LIST"});
  UI_Rank_Board::instance->Select({TOTALPOWER, 10102001});
  UI_Rank_Board::instance->Select({EXPERIENCE, 10103001}); // the player has seen this list before
  Frame(5);
  UI_Rank_Board::instance->Select({EXPERIENCE, 10103001});
  Frame(5);
  EXPECT_TRUE(IsShown(firstRow));
}

TEST_F(RankRow, ShowsMedalsGradesValuesAndBuffs) {
  Interface(R"(<include template="Prefabs/OutGame/OutGameEtc/Rank_Slot" at="Row"/>)");
  const auto row = FindShown("Row")->Get<UI_Rank_Slot>();
  const auto show = [&](const RankEntity& place) {
    row->SetScrollItem(place);
    Frame();
  };
  // Place 2 in the list of all classes gets a medal and a buff. Place 4 in the list of one class
  // gets its number and no buff.
  show(
      {.ranking = {TOTALPOWER}, .rankNum = 2, .id = 1, .nick = "Bori", .score = 12345, .charType = 10101001});
  EXPECT_TRUE(IsShown("Left/spt_icon") && IsShown("Right/Buff"));
  EXPECT_EQ(TextAt("lbl_power"), "12,345");
  show({.ranking = {TOTALPOWER, 10101001}, .rankNum = 4, .id = 1});
  EXPECT_EQ(TextAt("Left/lbl_rank"), "4");
  EXPECT_FALSE(IsShown("Right/Buff"));

  // Here the grade stands on the left and the place in the center. Grade 10 is an icon and grade
  // 11 a number, while place 12 is a number and place 3 an icon, so the two entries cover both
  // forms on both sides.
  show({.ranking = {MUTU}, .rankNum = 12, .id = 1, .combatGradeId = 10});
  EXPECT_TRUE(IsShown("Left/spt_icon"));
  EXPECT_EQ(TextAt("Center/lbl_rank"), "12");
  show({.ranking = {MUTU}, .rankNum = 3, .id = 1, .combatGradeId = 11});
  EXPECT_EQ(TextAt("Left/lbl_rank"), "11");
  EXPECT_TRUE(IsShown("Center/spt_icon"));

  // Draws are not passed in but follow from the rest: 10 - 6 - 3 = 1. The rate is already in
  // percent and is rounded to two decimals.
  show({.ranking = {GUILDWAR},
        .rankNum = 1,
        .id = 1,
        .warCnt = 10,
        .warWinCnt = 6,
        .warLoseCnt = 3,
        .winRate = 66.666f});
  EXPECT_EQ(TextAt("lbl_power"), "66.67%");
  EXPECT_EQ(TextAt("GuildWar"), "승 6  패 3  무 1");
  show({.ranking = {GUILD_LEVEL}, .rankNum = 1, .id = 1, .memberCnt = 18, .memberMaxCnt = 30});
  EXPECT_EQ(TextAt("lbl_power"), "18/30");
  EXPECT_FALSE(IsShown("Right/Buff")); // without any experience
}
