/*
 * Sets up the one lasting quest manager when its object is created, and ties it to tutorial
 * notices, level changes and a routine for errands.
 */
#include "features/quest/quest_guide_manager.h"

#include "core/events/event_manager.h"
#include "core/events/on_event.h"
#include "core/helpers/lasting_instance.h"
#include "features/quest/errand_deeds.h"
#include "player/changes.h"
#include "ui/popups/event_pages.h"
#include "ui/popups/quest_popups.h"

COMPONENT(QuestGuideManager);

namespace {

// The notices at the start and the lessons wait for each other.
void ListenForNotices(QuestGuideManager& guide) {
  enum QuestGuideManagerEvent { Open_ExceptionTutorial, Close_ExceptionTutorial };
  OnEvent(guide, eEventMainKey::EMK_QUEST_TUTORIAL, Open_ExceptionTutorial, [&guide](EventParam&) {
    guide.lessons.Exception_TutorialQuest(true);
    CommonMethod::CreateEventCloseExceptionTutorial();
  });
  OnEvent(guide, eEventMainKey::EMK_QUEST_TUTORIAL, Close_ExceptionTutorial,
          [](EventParam&) { CommonMethod::CreateEventImplementNextBeginingNotice(); });
}

} // namespace

void QuestGuideManager::OnCreate() {
  // A second instance destroys its own object and returns here, before it can replace the shared
  // pointers or register the listeners twice.
  if (!BecomeLastingInstance(*this, instance)) return Object().Destroy();
  QuestGuide::instance = *this;
  ListenForNotices(*this);
  // Starts with level 1, and a later change of level reaches TakeLevel through the listener below.
  Init_MMO(1, false);
  OnChange(*this, Change::Level, [this] { TakeLevel(); });
  StartRoutine(FollowErrands());
}

// If `value` is true, `questId` is ignored, because Update picks the quest from the tracked ones.
void QuestGuideManager::Exception_ShowGuideUI(bool value, std::int32_t questId) {
  value ? hint.Update(*this) : hint.ButtonUsed(questId);
}
