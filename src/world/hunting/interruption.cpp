#include "world/hunting/interruption.h"

#include "combat/fight_teacher.h"
#include "player/account/user_info.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "world/travel/quest_guide.h"

namespace {

// Returns true while the player decides about something that a fight would refuse.
bool IsPlayerDeciding() {
  return IsQuestionOpen() || IsOpen(Page::FreeBattle);
}

} // namespace

Interruption::Interruption() : quest(UserInfo::instance().GetCurrentQuestID()) {}

bool Interruption::IsOver(float seconds, bool isInFight) {
  // If somebody strikes the hero, he doesn't wait for the player's answer, or he might die.
  if (FightTeacher::Running() || (IsPlayerDeciding() && !isInFight)) secondsLeft = length;
  secondsLeft -= seconds;
  return secondsLeft <= 0;
}

bool Interruption::FollowQuestAgain() const {
  return quest > 0 && QuestGuide::instance && QuestGuide::instance->FollowAgain(quest);
}
