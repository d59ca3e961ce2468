/*
 * Tests the event board, its missions, attendance and prize wheels against a practice server.
 * State reaches EventData in two ways: through the server's own messages, set off by debug
 * commands, counted deeds or a clock moved ahead, or through messages that a test builds and
 * passes to Handle. A table message replaces the list of events, a progress message brings the
 * records, and the checks read EventData or the board. Since messages and windows need time, tests
 * let frames run or poll with InTime before they look.
 */
#include "core/helpers/ui_server_time.h"
#include "engine/widgets/scroll_view.h"
#include "features/events/event_data.h"
#include "features/events/roulette.h"
#include "features/events/ui_event_board.h"
#include "features/mail/ui_mail.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "player/items/item_info.h"
#include "practice/world/debug_commands.h"
#include "practice/world/quests/quests.h"
#include "protocol/content/roulettes.h"
#include "tables/local_text.h"
#include "tables/rows/event_tables.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/popups/event_pages.h"
#include "ui/popups/social_popups.h"

namespace {

constexpr std::uint32_t week = 90001, dayMissions = 90002, logins = 90003, guildHunt = 90005, ownHunt = 90006,
                        serverHunt = 90007, firstPurchase = 90008, wheel = 90020;
constexpr std::uint32_t goldPrize = 101; // a prize of the event `wheel`

// The event board against the practice server, which runs one event of each kind.
class Events : public TownGame {
 public:
  // 0 names no event and leaves the choice to the board; an id asks for that event.
  static void Open(std::uint32_t event = 0) {
    CommonMethod::CreateEventOpenEventBoard(static_cast<int>(event));
    Frame(3);
  }
  // The frames give the server's messages time to reach the client, so callers can look at
  // EventData right after.
  void RunCommand(std::string_view command) {
    practice::RunDebugCommand(server.world, command);
    Frame(3);
  }
  // The event has to be in the client's table. The reference points to the client's own entry, so
  // tests copy an event before Handle brings another table.
  static const EventInfo& Event(std::uint32_t id) { return *EventData::instance().Find(id); }
  static std::vector<EventMissionSlot> Missions(std::uint32_t id) {
    return EventData::instance().MissionsOf(Event(id));
  }
  static bool HasReward(std::uint32_t id) { return EventData::instance().HasReward(Event(id)); }
};

} // namespace

TEST_F(Events, EachPanelShowsItsEvent) {
  Open();
  EXPECT_TRUE(IsPageOpen()) << "a hero who walks by himself waits for it";
  for (const eEventTab tab : {eEventTab::TAB_BENEFIT, eEventTab::TAB_EVENT}) {
    UI_EventBoard::instance->SetEventTab(static_cast<int>(tab));
    for (const EventInfo* event : EventData::instance().Listed(tab)) {
      UI_EventBoard::instance->Select(event->eventID);
      Frame(3);
      SCOPED_TRACE(event->str_title);
      ExpectGoodLooks("UI_Common/UI_EventBoard");
    }
  }
  GoBack();
  Frame(3);
  EXPECT_FALSE(IsShown("UI_Common/UI_EventBoard"));
}

TEST_F(Events, TheListOpensAtItsStartOrAtTheWantedEvent) {
  constexpr std::uint32_t page = 90013;
  Open();
  UI_EventBoard::instance->SetEventTab(static_cast<int>(eEventTab::TAB_EVENT));
  // The reference is used again after the board has closed and reopened, so the board's object
  // must outlive its closing.
  ScrollView& list = *UI_EventBoard::instance->Object().Find("Frame/Depth_0")->Get<ScrollView>();
  list.SetFraction({0, 1});
  GoBack();
  Frame(3);
  Open();
  EXPECT_EQ(list.Fraction().y, 0);
  GoBack();
  Frame(3);
  Open(page);
  Wait(1);
  EXPECT_GT(list.Fraction().y, 0);
}

TEST_F(Events, TheBoardOpensWhereSomethingIsOnAndForNoEventThatIsOver) {
  Receive_Event_TableInfo table(WorldMap_SM_Protocol::SM_EVENT_TABLE_INFO);
  table.lst_event = {Event(week), Event(ownHunt)};
  // An end equal to the start makes the event over at once. The one that is left belongs to the
  // other tab, so the board must open there.
  table.lst_event[0].date_end = table.lst_event[0].date_start;
  Handle(table);
  Open(week);
  EXPECT_FALSE(IsShown("UI_Common/UI_EventBoard"));
  Open();
  EXPECT_EQ(TextAt("Event_Depth1(Clone)/lbl_text"), Text("IDS_Event_OwnHunt"));
}

TEST_F(Events, OneThatEndsLeavesTheOpenBoard) {
  Receive_Event_TableInfo table(WorldMap_SM_Protocol::SM_EVENT_TABLE_INFO);
  table.lst_event = {Event(week), Event(ownHunt)};
  const std::uint64_t start = table.lst_event[0].date_start;
  // Dates are numbers that grow by one each second here. If 100 seconds have passed since the
  // start, the end becomes start + 105, five seconds from now, and the wait of 8 goes beyond it.
  const auto passed = std::chrono::floor<std::chrono::seconds>(UI_ServerTime::ServerNow() - EventDate(start));
  table.lst_event[0].date_end = start + static_cast<std::uint64_t>(passed.count()) + 5;
  Handle(table);
  Open(week);
  EXPECT_TRUE(IsShown("Event_Depth1(Clone)"));
  Wait(8);
  EXPECT_FALSE(IsShown("Event_Depth1(Clone)"));
  EXPECT_TRUE(IsShown("UI_EventBoard/Frame/Empty")) << "the other event is in the other tab";
}

TEST_F(Events, AGoalIsClaimedOnceAndTheNextClaimGoesOut) {
  EXPECT_TRUE(HasReward(logins)); // because he has signed in today
  Open(ownHunt);
  EXPECT_EQ(TextAt("Event_Missions(Clone)/Top/lbl_text"), Text("IDS_Event_OwnHunt"));
  RunCommand("events-done");
  EXPECT_TRUE(HasReward(ownHunt));
  // The server refuses one claim. The goal must stay unclaimed and the button usable, so that the
  // second tap succeeds, and it takes the first goal only.
  server.world.Misbehave({practice::Fault::Kind::denied, "CM_EVENT_COMPLETE"});
  Tap("Day_Mission/Grid/Event_Mission_Slot(Clone)/button");
  Frame(3);
  EXPECT_FALSE(Missions(ownHunt)[0].isReward);
  Tap("Day_Mission/Grid/Event_Mission_Slot(Clone)/button");
  EXPECT_TRUE(InTime([] { return Missions(ownHunt)[0].isReward; }));
  EXPECT_FALSE(Missions(ownHunt)[1].isReward);
}

TEST_F(Events, WhoCompletesTheHuntOfAllIsNamedAndPaid) {
  const auto crystals = [this] { return Client().player->Leader().purse.Amount(WealthType::Crystal); };
  const std::uint64_t before = crystals();
  // The kills come in three reports of 300, 1 and 98,999, together 99,300. The sum below, 500 +
  // 1000, allows each goal to be paid just once, however many reports follow the one that reached
  // it.
  for (const int kills : {300, 1, 98'999}) {
    practice::CountDeed(server.world, *Client().player, QuestTitleType::BATTLE, 0, kills);
    Frame(3);
  }
  Open(serverHunt);
  ASSERT_TRUE(InTime([] { return Missions(serverHunt)[1].isReward; }));
  EXPECT_EQ(Missions(serverHunt)[0].strDescription, "Veteran");
  EXPECT_EQ(Missions(serverHunt)[1].strDescription, "Veteran");
  CommonMethod::CreateEventOpenMail();
  Frame(5);
  UI_Mail::instance->EventClickedReceiveAll();
  EXPECT_TRUE(InTime([&] { return crystals() == before + 500 + 1000; }));
}

TEST_F(Events, AReceivedRewardOffersItsAdvertisement) {
  RunCommand("events-done");
  Open(logins);
  const std::string row = "Day_Mission/Grid/Event_Mission_Slot(Clone)/";
  EXPECT_FALSE(IsShown(row + "AdReward"));
  Tap(row + "button");
  EXPECT_TRUE(InTime([&] { return IsShown(row + "AdReward/On"); }));
}

TEST_F(Events, TheSeventhDayClaimsItselfAndEachDaysMissionsOpenInTurn) {
  EXPECT_EQ(EventData::instance().TodayOf(Event(dayMissions)), 1);
  // The clock moves one day at a time, with frames between, so that each day counts as attended.
  // Six steps after day 1 make seven, and the last reward is received without a tap.
  for (int day = 2; day <= 7; ++day) {
    server.world.daysAhead += std::chrono::days(1);
    Frame(3);
  }
  EXPECT_EQ(EventData::instance().DaysAttended(Event(week)), 7);
  EXPECT_TRUE(InTime([] {
    return EventData::instance().AttendanceRewards(Event(week)).back().status == eEventRewardStatus::RECEIVED;
  }));
  EXPECT_EQ(EventData::instance().TodayOf(Event(dayMissions)), 7);
}

TEST_F(Events, TheCalendarCountsDaysInARowApart) {
  // The totals differ, so a calendar that mixed them up would be noticed: with 5 days in all and 2
  // in a row, the third day of the row must stay unticked.
  UserInfo::instance().Account().attendNormal = 5;
  UserInfo::instance().Account().attendContinue = 2;
  CommonMethod::CreateEventOpenAttendance();
  Frame(3);
  EXPECT_TRUE(IsShown("AttendNormal/DayReward_5/Check"));
  EXPECT_TRUE(IsShown("AttendContinue/ContinuousReward_2/Check"));
  EXPECT_FALSE(IsShown("AttendContinue/ContinuousReward_3/Check"));
}

TEST_F(Events, BeginAnewWithTheNextSeason) {
  RunCommand("events-done");
  Open(ownHunt);
  Tap("Day_Mission/Grid/Event_Mission_Slot(Clone)/button");
  EXPECT_TRUE(InTime([] { return Missions(ownHunt)[0].isReward; }));
  // One jump of 30 days starts the next season. Claims and counts go back to zero, while the days
  // start at 1, as today is attended already.
  server.world.daysAhead += std::chrono::days(30);
  Frame(3);
  EXPECT_FALSE(Missions(ownHunt)[0].isReward);
  EXPECT_EQ(Missions(ownHunt)[0].value, 0u);
  EXPECT_EQ(EventData::instance().TodayOf(Event(dayMissions)), 1);
  EXPECT_EQ(EventData::instance().DaysAttended(Event(week)), 1);
}

TEST_F(Events, AGoalThatNoListHasNamedCountsFromItsFirstChange) {
  Receive_Event_Info progress(WorldMap_SM_Protocol::SM_EVENT_INFO);
  // An empty progress message leaves no record of a goal. The change that follows has to create
  // one, or its 5 kills would be lost.
  Handle(progress);
  Receive_Event_ChangeInfo kills(WorldMap_SM_Protocol::SM_EVENT_MISSION_CHANGE_INFO);
  kills.lst_eventMission = {{.event_ID = ownHunt, .mission_ID = 1, .value = 5}};
  Handle(kills);
  EXPECT_TRUE(HasReward(ownHunt));

  // Records of the attendance may contain the id of the definition instead of the event's.
  CSPACKET_EVENT_ATTEND_MISSION days;
  // The outer id decides where the record belongs; the 7 inside it must not keep the value 5 from
  // being found.
  days.eventID = dayMissions;
  days.dayNow = 1;
  days.attend_dayInfo[0].listMission = {{.event_ID = 7, .mission_ID = 1, .value = 5}};
  progress.lst_eventMission = {days};
  Handle(progress);
  EXPECT_EQ(EventData::instance().DaysOf(Event(dayMissions))[0].listMissionSlots[0].value, 5u);
}

TEST_F(Events, WhatTheServerWritesItselfIsFilledInOrLeftOut) {
  Receive_Event_TableInfo table(WorldMap_SM_Protocol::SM_EVENT_TABLE_INFO);
  auto& event = table.lst_event.emplace_back(Event(guildHunt));
  // A title of "0" stands for none and is shown as empty text. In the goal's text [n1] gives way
  // to condition_count, so 1000 reads "1,000".
  event.str_title = "0";
  auto& goal = table.lst_eventCommon.emplace_back();
  goal.eventID = guildHunt;
  goal.subGroupID = 1;
  goal.condition_count = 1000;
  goal.str_result = "Kill [n1] orcs";
  goal.str_condition = "IDS_Event_Goal_Hunt";
  goal.list_rewardInfo = {{0, 50000001, 5}};
  // push_back may invalidate `goal`, so the copy is changed through back().
  table.lst_eventCommon.push_back(goal);
  table.lst_eventCommon.back().list_rewardInfo.clear(); // a goal without rewards has no row
  Handle(table);
  EXPECT_EQ(Missions(guildHunt).size(), 1);
  Open(guildHunt);
  EXPECT_EQ(TextAt("Event_Mission_Slot(Clone)/lbl_name"), "Kill 1,000 orcs");
  EXPECT_EQ(TextAt("Event_Depth1(Clone)/lbl_text"), "");
}

TEST_F(Events, ANewTableClosesTheBoardAndAFirstPurchaseIsRewardedOnce) {
  Open();
  Receive_Event_TableInfo table(WorldMap_SM_Protocol::SM_EVENT_TABLE_INFO);
  table.lst_event = {Event(firstPurchase)}; // this event may have no goals
  Handle(table);
  Frame(3);
  EXPECT_FALSE(IsShown("UI_Common/UI_EventBoard"));
  EXPECT_EQ(EventData::instance().Listed(eEventTab::TAB_BENEFIT).size(), 1);
  Receive_Event_Info progress(WorldMap_SM_Protocol::SM_EVENT_INFO);
  progress.lst_eventCommon = {{.event_ID = firstPurchase, .mission_ID = 1, .isReward = 1}};
  Handle(progress);
  EXPECT_TRUE(EventData::instance().Listed(eEventTab::TAB_BENEFIT).empty());
}

TEST_F(Events, APrizeIsToldAndItsPointsCountWhateverIsShownByThen) {
  Open(wheel);
  Receive_Event_Roulette_Play prize(WorldMap_SM_Protocol::SM_EVENT_ROULETTE_PLAY);
  prize.rouletteID = goldPrize;
  // This is the new total, not an addition, so the account must hold just this number, and at
  // once, while the wheel still turns.
  prize.mileageFinal = 7'777'777;
  Handle(prize);
  EXPECT_EQ(UserInfo::instance().GetGoods(WealthType::Mileage), 7'777'777);
  UI_EventBoard::instance->OnClickClose(); // the wheel still turns
  ASSERT_TRUE(InTime([] { return IsShown("UI_Tooltip"); }));
  EXPECT_EQ(TextAt("UI_Tooltip"), "Obtained 1,000 gold.");
  // Lets the first tooltip vanish, so that the next one must come from the second message, which
  // finds the board closed.
  Wait(4);
  Handle(prize);
  EXPECT_TRUE(InTime([] { return IsShown("UI_Tooltip"); }));
}

TEST_F(Events, APrizeThatNoTableHasEndsTheDraw) {
  Open(wheel);
  // Holds back the server's own answer, so that the draw goes on until the made-up prize arrives.
  // An unknown id must still end it, or the board would go on showing a draw that nothing
  // finishes.
  server.world.Misbehave({practice::Fault::Kind::missing, "SM_EVENT_ROULETTE_PLAY"});
  Tap("Event_Roulette(Clone)/btn_gamble_once");
  EXPECT_TRUE(IsShown("Event_Roulette(Clone)/PlayingRoulette"));
  Receive_Event_Roulette_Play prize(WorldMap_SM_Protocol::SM_EVENT_ROULETTE_PLAY);
  prize.rouletteID = 999'999;
  Handle(prize);
  EXPECT_FALSE(IsShown("Event_Roulette(Clone)/PlayingRoulette"));
}

TEST_F(Events, TheLastPrizeOfASeriesThatThePlayerStopsStaysUntilTheNextDraw) {
  Open(wheel);
  Tap("Event_Roulette(Clone)/btn_gamble_ten");
  // Gives the series time to begin before it is stopped; the popup's second button then confirms.
  Wait(0.5);
  Tap("PlayingRoulette/btn_stop");
  Tap("UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonTwo");
  ASSERT_TRUE(InTime([] { return !IsShown("Event_Roulette(Clone)/PlayingRoulette"); }));
  EXPECT_TRUE(IsShown("Event_Roulette(Clone)/PopupGetItem"));
  Tap("Event_Roulette(Clone)/btn_gamble_once");
  EXPECT_FALSE(IsShown("Event_Roulette(Clone)/PopupGetItem"));
}

TEST_F(Events, AFreeDrawHasADotUntilItIsTaken) {
  constexpr std::uint32_t dailyWheel = 90021;
  EXPECT_TRUE(InTime([] { return HasReward(dailyWheel); }));
  Open(dailyWheel);
  ASSERT_TRUE(InTime([] { return IsShown("btn_gamble_once/Free"); }));
  Tap("Event_Roulette(Clone)/btn_gamble_once");
  EXPECT_TRUE(InTime([] { return !HasReward(dailyWheel); }));
  server.world.daysAhead += std::chrono::days(1);
  EXPECT_TRUE(InTime([] { return HasReward(dailyWheel); }));
}

TEST_F(Events, AWonWeaponIsOneForTheHerosClass) {
  constexpr std::int32_t swordPrize = 110, fineStaff = 11042001;
  // The class is set before the prize is made, since the item depends on it: the entry called
  // swordPrize gives a sorcerer a staff.
  UserInfo::instance().Account().LeaderCharater = static_cast<std::int32_t>(E_CHARACTER::SORCERER);
  const RoulettePrize prize{TableManager::instance->tableDataEventRoulette.GetDataTwoKey(swordPrize), 1};
  EXPECT_EQ(prize.Item()->GetTableID(), fineStaff);
  EXPECT_THAT(prize.Words(), testing::HasSubstr("Fine Staff"));
}

TEST_F(Events, AFreeDrawOnAnotherWheelIsNoneOnThisOne) {
  Open(wheel);
  Wait(0.5); // waits for the event's own messages
  Receive_Event_Roulette6_Info late(WorldMap_SM_Protocol::SM_EVENT_ROULETTE6_INFO);
  // wheel + 1 is 90021, the daily wheel's id. Its free draw must not mark the button of the wheel
  // that is shown.
  late.nGroupId = wheel + 1;
  late.nFreeMax = 1;
  Handle(late);
  EXPECT_FALSE(IsShown("btn_gamble_once/Free"));
}

TEST_F(Events, PrizesThatComeInOneAnswerAreListed) {
  Open(wheel);
  Receive_Event_Roulette6_MultiPlay rest(WorldMap_SM_Protocol::SM_EVENT_ROULETTE6_MULTIPLAY);
  rest.listRouletteID = {goldPrize, goldPrize + 1};
  Handle(rest);
  EXPECT_TRUE(InTime([] { return IsShown("UI_DirectGetItem"); }));
}

TEST_F(Events, WhatAnotherWheelHasBroughtEndsNoDraw) {
  Open(wheel);
  Receive_Event_Roulette_Play prize(WorldMap_SM_Protocol::SM_EVENT_ROULETTE_PLAY);
  prize.rouletteID = goldPrize;
  // Starts the wheel turning toward a prize of its own. The list that follows has ids of another
  // wheel; it is shown, but must not stop the turning.
  Handle(prize);
  Receive_Event_Roulette6_MultiPlay rest(WorldMap_SM_Protocol::SM_EVENT_ROULETTE6_MULTIPLAY);
  rest.listRouletteID = {201, 202};
  Handle(rest);
  EXPECT_TRUE(InTime([] { return IsShown("UI_DirectGetItem"); }));
  EXPECT_TRUE(IsShown("Event_Roulette(Clone)/PlayingRoulette"));
}
