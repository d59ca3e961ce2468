#include "core/common_method.h"
#include "features/events/event_data.h"
#include "features/events/ui_event_board.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "practice/world/news.h"
#include "tables/local_text.h"
#include "ui/hub/opening.h"

namespace {

constexpr std::uint32_t week = 90001, dayMissions = 90002, logins = 90003, ownHunt = 90006;

// The event board against the practice server, which runs one event of each kind.
class Events : public TownGame {
 public:
  static void Open(std::uint32_t event = 0) {
    CommonMethod::CreateEventOpenEventBoard(static_cast<int>(event));
    Frame(3);
  }
  void Tell(std::string_view news) {
    practice::TellNews(server.world, news);
    Frame(3);
  }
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
  SupportManager::instance->CloseUI(0);
  Frame(3);
  EXPECT_FALSE(IsShown("UI_Common/UI_EventBoard"));
}

TEST_F(Events, AGoalIsClaimedOnceAndTheNextClaimGoesOut) {
  EXPECT_TRUE(HasReward(logins)); // he has come today
  Open(ownHunt);
  EXPECT_EQ(TextAt("Event_Missions(Clone)/Top/lbl_text"), Text("IDS_Event_OwnHunt"));
  Tell("events-done");
  EXPECT_TRUE(HasReward(ownHunt));
  server.world.Misbehave({practice::Fault::Kind::denied, "CM_EVENT_COMPLETE"});
  Tap("Day_Mission/Grid/Event_Mission_Slot(Clone)/button");
  Frame(3);
  EXPECT_FALSE(Missions(ownHunt)[0].isReward);
  Tap("Day_Mission/Grid/Event_Mission_Slot(Clone)/button");
  EXPECT_TRUE(InTime([] { return Missions(ownHunt)[0].isReward; }));
  EXPECT_FALSE(Missions(ownHunt)[1].isReward);
}

TEST_F(Events, TheSeventhDayClaimsItselfAndEachDaysMissionsOpenInTurn) {
  EXPECT_EQ(EventData::instance().TodayOf(Event(dayMissions)), 1);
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
