#include "features/quest/quest_guide_manager.h"

COMPONENT(QuestGuideManager);

void QuestGuideManager::OnCreate() {
  instance = *this;
  Object().SurviveSceneChanges();
}
