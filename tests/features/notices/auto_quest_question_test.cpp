/*
 * Checks the question about automatic quests that a veteran gets in town: it times out as a no, is
 * remembered for each hero and comes back if the scene ended before an answer. Both tests delete
 * the stored answer before entering, or the question wouldn't appear.
 */
#include "features/notices/auto_quest_question.h"

#include "core/settings/game_option.h"
#include "engine/host/store.h"
#include "features/notices/begining_notice_manager.h"
#include "kit/road_game.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "practice/world/travel/travel.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"

using AutoQuestQuestion = RoadGame;

TEST_F(AutoQuestQuestion, TimesOutAsNoAndTheChainEnds) {
  Store().Delete("notifAutoQuestProcess_Veteran_10101001");
  ASSERT_NO_FATAL_FAILURE(EnterTownAsVeteran());
  ASSERT_TRUE(InTime([] { return IsShown("UI_TitlePopup_TwoButton"); }));
  // Over means that the popup is closed and the notice manager is gone too, so the chain of
  // notices has ended.
  const auto isOver = [] { return !BeginingNoticeManager::instance && !IsShown("UI_TitlePopup_TwoButton"); };
  // Still open after 50 seconds and over within 15 more, so the time limit lies between 50 and 65.
  EXPECT_FALSE(Within(50, isOver, 0.2)); // the player has enough time to read the question
  EXPECT_TRUE(IsShown("UI_TitlePopup_TwoButton/Frame/SpriteFrame/TimeLeft"));
  EXPECT_TRUE(Within(15, isOver, 0.2));
  EXPECT_FALSE(GameOption::instance->isAutoQuestProcess);
  EXPECT_FALSE(AskAboutAutoQuests());

  // Another hero is asked when he enters, and his answer isn't the first one's.
  std::int32_t& hero = UserInfo::instance().Account().LeaderCharater;
  // The reference changes the account's leader itself; the old id is kept to switch back below.
  const std::int32_t first = std::exchange(hero, 10102009);
  EXPECT_TRUE(AskAboutAutoQuests());
  Confirm();
  // Waits longer than the time limit, to show that no old timer turns this hero's yes into a no.
  EXPECT_FALSE(Within(65, [] { return !GameOption::instance->isAutoQuestProcess; }, 0.2));
  hero = first;
  EXPECT_FALSE(AskAboutAutoQuests());
  EXPECT_FALSE(GameOption::instance->isAutoQuestProcess);
}

TEST_F(AutoQuestQuestion, IsAskedAgainIfTheSceneEndsFirst) {
  constexpr std::int32_t meadow = 2001;
  const auto isAsked = [] { return IsShown("UI_TitlePopup_TwoButton"); };
  Store().Delete("notifAutoQuestProcess_Veteran_10101001");
  ASSERT_NO_FATAL_FAILURE(EnterTownAsVeteran());
  ASSERT_TRUE(InTime(isAsked));
  // The warp comes while the question is unanswered, so nothing may be stored as an answer.
  practice::SendRegionWarp(server.world, server.world.Playing().front(), meadow, {100, 100});
  ASSERT_TRUE(InTime([] { return FieldHero() != nullptr; }));
  EXPECT_TRUE(InTime(isAsked));
}
