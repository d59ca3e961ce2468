#include "features/quest/quest_lessons.h"

#include "core/helpers/log_mgr.h"
#include "features/quest/lesson_needs.h"
#include "features/quest/lesson_pace.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/quest_windows.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "features/tutorial/tutorial_manager.h"
#include "player/records_of.h"

using Lessons = QuestLessons;

namespace {

// Lessons whose step the player may have done before they start.
constexpr std::int32_t changesSkill = 205, wearsWeapon = 215;

} // namespace

void Lessons::Reset() {
  taughtQuest = 0;
  start.Stop();
  hasLearntSkillChange = hasLearntWeaponEquip = false;
  knownLessons.clear();
  ThisHero().Of<LessonPace>().pauseEnds = 0;
}

void Lessons::ProgressQuest_TutorialComplete() {
  if (taughtQuest == 0)
    return LogMgr::LogWarning(LogEnum::Default, "No quest belongs to the lesson that has ended");
  const auto node = guide.FindQuest_ID(taughtQuest);
  if (!node) return;
  // The server has counted the player's action during the lesson. With the new list, the quest can be handed
  // in.
  if (node->_qinfo->Complete) return guide.Request_QuestInfo();
  guide.Request_QuestProgress(taughtQuest, node->_qinfo->NpcID);
  LogMgr::Log(LogEnum::Default, "[Send] ProgressQuest_TutorialRivizo~~~~~~~~~~~~");
}

void Lessons::NoteProgress(const QuestInfo& quest) {
  if (!quest.Proceeding || quest.Complete) return;
  if (quest.QuestMMO->tutorial == changesSkill) hasLearntSkillChange = true;
  if (quest.QuestMMO->tutorial == wearsWeapon) hasLearntWeaponEquip = true;
}

// Returns true if the lesson may start. Two lessons are left out unless their quest has been listed as
// unfinished, because the player may have done their step before.
bool Lessons::Exception_TutorialProceed(const QuestInfo& quest) const {
  if (quest.QuestMMO->tutorial == changesSkill) return hasLearntSkillChange;
  return quest.QuestMMO->tutorial != wearsWeapon || hasLearntWeaponEquip;
}

bool IsTaughtAfterTalk(const QuestInfo& quest) {
  const TableDataQuestMMO* row = quest.QuestMMO;
  return row && row->tutorial > 1 && !IsLesson(row) && quest.Proceeding && !quest.Complete && !IsInDanger() &&
         !IsInSpecialPlace() && TutorialManager::instance &&
         TutorialManager::instance->IsNeeded(row->tutorial);
}

bool Lessons::TeachAfterTalk(const QuestInfo& quest) {
  if (!IsTaughtAfterTalk(quest)) return false;
  ExceptionQuest_Tutorial(quest.QuestID);
  TutorialManager::instance->QuestTutorialStart(quest.QuestMMO->tutorial);
  return TutorialManager::IsRunning();
}

void Lessons::Exception_TutorialQuest_ReguestInfo() const {
  const auto tracker = UI_WorldQuest_Manager::instance;
  if (tracker && std::ranges::any_of(tracker->listQuestInfo,
                                     [](const Quest& quest) { return IsLesson(quest->QuestMMO); }))
    guide.Request_QuestInfo();
}
