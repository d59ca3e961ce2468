#include "gear/items/quest_gate.h"

#include "features/quest/quest_guide_manager.h"
#include "features/tutorial/tutorial_manager.h"
#include "tables/rows/kinds/quest_ids.h"
#include "tables/system_values.h"
#include "ui/popups/alerts.h"

namespace {

struct QuestGate {
  std::int32_t questId, command;
};

QuestGate GateOf(TeachingQuest teacher) {
  using namespace eQuestIdTutorial;
  switch (teacher) {
    case TeachingQuest::Stats:
      return {STAT, 34};
    case TeachingQuest::Talismans:
      return {QUICK_SLOT_EQUIP, 35};
    case TeachingQuest::Potions:
      return {BUY_POTION, 37};
    case TeachingQuest::Scrolls:
      return {USE_SCROLL_QUEST, 55};
    case TeachingQuest::Combining:
      return {WEAPON_COMBINE, 33};
  }
  return {};
}

const DefineHook lock(LockedByQuest, [](TeachingQuest teacher) {
  const auto [questId, command] = GateOf(teacher);
  if (TutorialManager::IsRunning() || !QuestGuideManager::instance) return false;
  const auto quest = QuestGuideManager::instance->FindQuest_ID(questId);
  if (!quest || quest->_qinfo->Reward || CommandNumber(command) != questId || CommandNumber(command, 1) == 1)
    return false;
  ShowTooltipText("IDS_Quest_Tutorial_NotComplete");
  return true;
});

} // namespace
