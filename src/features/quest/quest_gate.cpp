/*
 * Keeps features locked until the player has done the quest that teaches them. Two hooks answer
 * the callers: LockedByQuest for the features of GateOf, and IsDemonFormLocked for the demon form.
 * Both compare the quest with a client command, which must name the same quest and can lift the
 * lock with a second number of 1. If the guide or the quest is missing, nothing is locked.
 */
#include "gear/items/quest_gate.h"

#include "core/helpers/scene_name.h"
#include "engine/scene/scene.h"
#include "features/quest/quest_guide_manager.h"
#include "features/tutorial/tutorial_manager.h"
#include "hud/hud_hooks.h"
#include "tables/rows/kinds/quest_ids.h"
#include "tables/rows/system_tables.h"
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

// This is more than a question: when the answer is true, the player also sees a tooltip. Ask only
// when he tries to use the feature.
const DefineHook lock(LockedByQuest, [](TeachingQuest teacher) {
  const auto [questId, command] = GateOf(teacher);
  if (TutorialManager::IsRunning() || !QuestGuideManager::instance) return false;
  const auto quest = QuestGuideManager::instance->FindQuest_ID(questId);
  // For potions, command 37 must hold the id of BUY_POTION. With another id there, the feature is
  // open.
  if (!quest || quest->_qinfo->Reward || CommandNumber(command) != questId || CommandNumber(command, 1) == 1)
    return false;
  ShowTooltipText("IDS_Quest_Tutorial_NotComplete");
  return true;
});

constexpr std::int32_t teachesDemonForm = eQuestIdTutorial::USE_SKILL_DEMON, demonFormCommand = 57;

// Returns true if the player hasn't yet come to the quest that teaches the demon form.
bool WaitsForDemonFormQuest() {
  if (ActiveScene() == SceneName::TUTORIAL) return false; // the first battle teaches the form to every hero
  const auto guide = QuestGuideManager::instance;
  const auto quest = guide ? guide->FindQuest_ID(teachesDemonForm) : nullptr;
  const auto before = quest ? guide->FindQuest_ID(quest->PreQuestID) : nullptr;
  // The lock ends with the reward of the quest before, so the form is already usable during the
  // quest that teaches it.
  if (!before || before->_qinfo->Reward) return false;
  const auto* gate = ClientCommand(demonFormCommand);
  return gate && gate->listParams[0] == teachesDemonForm && gate->listParams[1] != 1;
}

const DefineHook demonFormLock(IsDemonFormLocked, WaitsForDemonFormQuest);

} // namespace
