#include "features/quest/quest_guide_manager.h"

#include "core/helpers/lasting_instance.h"
#include "features/quest/errand_deeds.h"
#include "player/changes.h"

COMPONENT(QuestGuideManager);

void QuestGuideManager::OnCreate() {
  if (!BecomeLastingInstance(*this, instance)) return Object().Destroy();
  QuestGuide::instance = *this;
  ListenForNotices();
  Init_MMO(1, false);
  OnChange(*this, Change::Level, [this] { TakeLevel(); });
  StartRoutine(FollowErrands());
}
