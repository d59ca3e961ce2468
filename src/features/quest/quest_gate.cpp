#include "features/quest/quest_gate.h"

#include "features/quest/quest_guide_manager.h"
#include "features/tutorial/tutorial_manager.h"
#include "tables/system_values.h"
#include "ui/popups/tell_player.h"

bool WaitsForQuest(std::int32_t questId, std::int32_t command) {
  if (TutorialManager::IsRunning() || !QuestGuideManager::instance) return false;
  const auto quest = QuestGuideManager::instance->FindQuest_ID(questId);
  if (!quest || quest->_qinfo->Reward || CommandNumber(command) != questId || CommandNumber(command, 1) == 1)
    return false;
  TellPlayer("IDS_Quest_Tutorial_NotComplete");
  return true;
}
