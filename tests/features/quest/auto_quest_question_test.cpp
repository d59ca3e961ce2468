/*
 * Checks how the question about automatic quests ends without an answer and after a yes. Silence
 * counts as no, and the hero isn't asked again until his stored key is deleted. A confirmed yes
 * has to last.
 */
#include "features/quest/auto_quest_question.h"

#include "core/settings/game_option.h"
#include "engine/host/store.h"
#include "features/notices/begining_notice_manager.h"
#include "kit/road_game.h"
#include "kit/window_game.h"

using AutoQuestQuestion = RoadGame;

TEST_F(AutoQuestQuestion, TimesOutAsNoAndTheChainEnds) {
  const std::string key = "notifAutoQuestProcess_Veteran_10101001";
  Store().Delete(key);
  ASSERT_NO_FATAL_FAILURE(EnterTownAsVeteran());
  ASSERT_TRUE(InTime([] { return IsShown("UI_TitlePopup_TwoButton"); }));
  const auto isOver = [] { return !BeginingNoticeManager::instance && !IsShown("UI_TitlePopup_TwoButton"); };
  EXPECT_FALSE(Within(50, isOver, 0.2)); // the player has enough time to read the question
  EXPECT_TRUE(Within(15, isOver, 0.2));
  EXPECT_FALSE(GameOption::instance->isAutoQuestProcess);
  EXPECT_FALSE(AskAboutAutoQuests());

  // Another hero is asked when he enters.
  Store().Delete(key);
  EXPECT_TRUE(AskAboutAutoQuests());
  Confirm();
  // 65 seconds are the 50 and 15 from above, so a forgotten timeout would still strike here.
  EXPECT_FALSE(Within(65, [] { return !GameOption::instance->isAutoQuestProcess; }, 0.2));
}
