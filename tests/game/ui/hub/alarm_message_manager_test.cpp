/*
 * Starts alarms on the shared AlarmMessageManager and checks which are told, in what order, and
 * what interrupts, delays or cancels them. The fixture turns opening and closing events into short
 * words, and After lets time pass and hands over the words gathered since the last call. Panels,
 * callbacks and HasNews are checked where the words don't tell enough. An exact list from After
 * therefore also proves that no other recorded event came in that span.
 */
#include "ui/hub/alarm_message_manager.h"

#include <gmock/gmock.h>

#include "core/events/common_event.h"
#include "core/events/event_params.h"
#include "kit/class_ids.h"
#include "kit/event_recorder.h"
#include "kit/window_game.h"
#include "player/account/played_stage.h"
#include "player/account/user_info.h"
#include "tables/rows/character_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/back_entry.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/popups/ui_common.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;
using enum eAlarmGroup;

namespace {

class Alarms : public WindowGame {
 public:
  Alarms() {
    Frame(2);
    // The level-up case compares its sum with the status table's rows for warrior, so the leader
    // has to be of that class.
    UserInfo::instance().Account().LeaderCharater = warrior;
    events.Listen(common, CommonEvent::OpenPopupUnlockPush, "unlock");
    events.Listen(common, CommonEvent::CloseUnLock, "no unlock");
    events.Listen(common, CommonEvent::OpenAnyButtons, "smith");
    events.Listen(common, CommonEvent::CloseAnyButtons, "no smith");
    // Level-ups are kept whole instead of as a word, because their level and points are checked.
    // The cast to a reference throws if the event carries another parameter type.
    events.Handle(common, CommonEvent::OpenPopup_LevelUp_Simple, [this](EventParam& event) {
      levelUps.push_back(dynamic_cast<EventParamPopupLevelUpSimple&>(event).levelupInfo);
    });
  }

  std::vector<std::string> After(double seconds) {
    Wait(seconds);
    return events.Taken();
  }
  // Raises the alarm that cuts in on the others in these cases. The callback runs when it closes,
  // not when it appears.
  void LevelUp(int level, VoidVoidDelegate then = {}) {
    alarms.Start_Alarm(CENTER_LEVELUP, eDialogType::ONLY_TIME, "", {}, std::move(then), level);
  }

  static constexpr auto common = eEventMainKey::EMK_COMMON_UI;
  EventRecorder events;
  AlarmMessageManager& alarms = AlarmMessageManager::instance();
  std::vector<LevelUpParam> levelUps;
};

TEST_F(Alarms, AHigherOneCutsInAndTheOtherBeginsAnew) {
  alarms.Start_Alarm(ALARM_UNLOCK, eDialogType::ONLY_TIME, "Arena", {}, {}, 0, 13);
  EXPECT_THAT(After(3), ElementsAre("unlock: Arena"));
  EXPECT_EQ(alarms.unlocked, eEventDelegate{13});
  LevelUp(2);
  // Cut off after 3 s, the unlock is closed by an event and later opened by a new one, so it
  // starts from the beginning.
  EXPECT_THAT(After(2.3), ElementsAre("no unlock"));
  EXPECT_FALSE(IsShown("UI_Popup_UnlockPush"));
  EXPECT_THAT(After(7), ElementsAre("unlock: Arena"));
}

TEST_F(Alarms, EachThingUnlockedIsToldToItsEndAndLeadsToItsOwnContent) {
  alarms.Start_Alarm(ALARM_UNLOCK, eDialogType::ONLY_TIME, "Arena", {}, {}, 0, 13);
  alarms.Start_Alarm(ALARM_UNLOCK, eDialogType::ONLY_TIME, "Market", {}, {}, 0, 14);
  alarms.Start_Alarm(ALARM_MISSION, eDialogType::ONLY_TIME, "Ten slimes");
  // Market waits its turn: a second unlock does not replace the first.
  EXPECT_THAT(After(10), ElementsAre("unlock: Arena"));
  // This late, 10 s in, the panel is only scaled to zero and then brought back. The last list
  // holds a single "no unlock", so hiding it raised no closing event, unlike the cut after 3 s in
  // the case above.
  LevelUp(2);
  Wait(1);
  EXPECT_EQ(FindObject("UI_PanelUnLock")->LocalScale(), Vec3(0)); // hidden while the new level is shown
  Wait(2);
  EXPECT_EQ(FindObject("UI_PanelUnLock")->LocalScale(), Vec3(1));
  EXPECT_EQ(alarms.unlocked, eEventDelegate{13});
  EXPECT_THAT(After(13), ElementsAre("no unlock", "unlock: Market"));
  EXPECT_EQ(alarms.unlocked, eEventDelegate{14});
}

TEST_F(Alarms, WhatComesBackAtItsEndStaysLongEnoughToBeFollowed) {
  alarms.Start_Alarm(ALARM_UNLOCK, eDialogType::ONLY_TIME, "Arena", {}, {}, 0, 13);
  // The panel stays active while it is hidden, so its scale has to be asked.
  const auto isSeen = [] { return FindObject("UI_PanelUnLock")->LocalScale() == Vec3(1); };
  // Close to the end of its time. Without some extra time after its return, the panel could vanish
  // before it is read.
  Wait(18);
  LevelUp(2);
  Wait(1);
  ASSERT_FALSE(isSeen());
  ASSERT_TRUE(InTime(isSeen));
  Wait(2.5); // time to read it
  EXPECT_TRUE(IsShown("UI_PanelUnLock"));
}

TEST_F(Alarms, WhatComesBackAfterANewLevelTakesTheFirstTap) {
  alarms.Start_Alarm(ALARM_UNLOCK, eDialogType::ONLY_TIME, "Arena", {}, {}, 0, 13);
  Wait(12);
  LevelUp(2);
  Wait(1);
  // The return depends on when the level-up ends, so this waits for the state instead of a fixed
  // time.
  ASSERT_TRUE(InTime([] { return FindObject("UI_PanelUnLock")->LocalScale() == Vec3(1); }));
  Frame();
  Tap("UI_PanelUnLock/Frame/SpriteFrame/GoButton");
  EXPECT_FALSE(IsShown("UI_PanelUnLock"));
}

TEST_F(Alarms, WhoHasFoundWhatIsUnlockedIsNoLongerTold) {
  alarms.Start_Alarm(ALARM_UNLOCK, eDialogType::ONLY_TIME, "Arena", {}, {}, 0, 13);
  alarms.Start_Alarm(ALARM_UNLOCK, eDialogType::ONLY_TIME, "Market", {}, {}, 0, 14);
  EXPECT_THAT(After(10), ElementsAre("unlock: Arena"));
  // A visit to 13 ends the unlock being shown and lets Market follow at once, long before Arena's
  // time is up.
  alarms.NoteVisit(eEventDelegate{13});
  EXPECT_THAT(After(3), ElementsAre("no unlock", "unlock: Market"));
  alarms.NoteVisit(eEventDelegate{14});
  // Neither may be opened again. Each also accepts an empty list, so the number of closings is
  // left open.
  EXPECT_THAT(After(20), testing::Each("no unlock"));
}

TEST_F(Alarms, WhatIsUnlockedIsToldInTheNextSceneButNotInAStage) {
  for (const char* news : {"Arena", "Market"}) alarms.Start_Alarm(ALARM_UNLOCK, eDialogType::ONLY_TIME, news);
  EXPECT_THAT(After(8), ElementsAre("unlock: Arena"));
  PlayedStage::type = E_StageEventType::STORY;
  alarms.AllStopAlarm(true); // as a change of scene does
  UI_Common::instance->AllClosePopUp();
  // The stop itself may add closing words, so only the absence of Market is asked here.
  EXPECT_THAT(After(20), Not(Contains("unlock: Market")));
  EXPECT_FALSE(IsShown("UI_PanelUnLock"));
  // Leaving the stage is enough: what was stopped is still kept and needs no new Start_Alarm.
  PlayedStage::type = E_StageEventType::NONE;
  EXPECT_THAT(After(3), ElementsAre("unlock: Arena")) << "it was cut short";
  EXPECT_THAT(After(20), ElementsAre("no unlock", "unlock: Market"));
}

TEST_F(Alarms, WhatIsUnlockedIsToldOnceNoWindowIsOpenAndNoResultIsShown) {
  BackEntry window;
  window.Open(UI_STATE::VEHICLE, {});
  SceneObject& result = NewObject("Result");
  DisableBackKeyWhile(result);
  // Two things hold the alarm back, the open window and the result object. They are removed one
  // after the other to show that the result alone is enough to delay it.
  alarms.Start_Alarm(ALARM_UNLOCK, eDialogType::ONLY_TIME, "Arena");
  EXPECT_THAT(After(3), IsEmpty());
  window.Remove();
  EXPECT_THAT(After(1), IsEmpty());
  result.Destroy();
  EXPECT_THAT(After(1), ElementsAre("unlock: Arena"));
}

TEST_F(Alarms, AChaptersBannerIsShownOnceNoWindowIsOpen) {
  SceneObject& market = NewObject("Market");
  OpenAs(Page::Market, market);
  alarms.Start_Alarm(CENTER_EPISODE, eDialogType::ONCE_PLAY, 1, 1, 3, {});
  Wait(20);
  // No recorded word belongs to this banner, so HasNews tells whether it still waits. It must
  // outlast the 20 s behind the window and be gone 10 s after that closes.
  EXPECT_TRUE(alarms.HasNews());
  market.Destroy();
  Wait(10);
  EXPECT_FALSE(alarms.HasNews());
}

TEST_F(Alarms, TheSmithsButtonStaysUntilTheHeroWalksOff) {
  alarms.Start_Alarm(ALARM_NPC_SMITH, eDialogType::ONLY_TIME);
  // No closing word in 20 s: unlike an unlock, this one does not run out.
  EXPECT_THAT(After(20), ElementsAre("smith"));
  int closings = 0;
  LevelUp(2, [&] { ++closings; });
  EXPECT_THAT(After(1), ElementsAre("no smith"));
  // The button is waiting behind the level-up here. Stopping it must neither end the level-up,
  // whose callback has not run yet, nor let the button come back afterwards.
  alarms.Stop_NPC_Alarm(ALARM_NPC_SMITH);
  EXPECT_EQ(closings, 0);
  EXPECT_THAT(After(3), IsEmpty());
  EXPECT_EQ(closings, 1);
}

TEST_F(Alarms, ALevelUpInAStageSumsOnlyTheLevelsGained) {
  UserInfo::instance().GetCurrentCharacterStatus().Level = 8;
  // The callback stops all alarms when the first level-up closes, so the one to 11 is not shown
  // and a single entry is recorded.
  LevelUp(10, [this] { alarms.AllStopAlarm(); }); // as a change of scene does
  LevelUp(11);
  Wait(6);
  ASSERT_EQ(levelUps.size(), 1);
  const auto points = [](int level) {
    return TableManager::instance->tableStatusInfo.GetData(warrior, level)->status_point;
  };
  EXPECT_EQ(levelUps[0].after_lv, 10);
  // Keeps the next check from passing with zero on both sides.
  EXPECT_GT(levelUps[0].point_status, 0);
  // From level 8 to 10 the levels gained are 9 and 10, so the rows of 8 and 11 must not count.
  EXPECT_EQ(levelUps[0].point_status, points(9) + points(10));
}

TEST_F(Alarms, WhatThePlayerHasOpenedByHimselfIsntToldAnyMore) {
  LevelUp(2);
  alarms.Start_Alarm(ALARM_UNLOCK, eDialogType::ONLY_TIME, "Arena", {}, {}, 0, 13);
  alarms.Start_Alarm(ALARM_UNLOCK, eDialogType::ONLY_TIME, "Market", {}, {}, 0, 21);
  Wait(0.5);
  // Arena is still queued behind the level-up, so the visit removes it before it is told at all.
  alarms.NoteVisit(eEventDelegate{13});
  alarms.DeleteAlarm(CENTER_LEVELUP); // no effect, because it is shown already
  EXPECT_THAT(After(4), ElementsAre("unlock: Market"));
}

} // namespace
