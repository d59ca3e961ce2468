#pragma once
#include <cstdint>
#include <memory>
#include <set>
#include <vector>

#include "engine/scene/routine.h"

class QuestGuideManager;
struct QuestInfo;

// Decides which lesson starts next, and stores the quest to which the running lesson belongs. A lesson is a
// tutorial that a quest asks for. `TutorialManager` runs it.
class QuestLessons {
 public:
  using Quest = std::shared_ptr<QuestInfo>;

  explicit QuestLessons(QuestGuideManager& owner) : guide(owner) {}
  void Reset(); // call this when a scene begins

  // Lessons that start automatically (lesson_starts.cpp).
  void Exception_TutorialQuest(bool bImmediately); // plans one; call this after each quest list
  bool IsPlanned() const { return start.Running(); } // the hero waits for it
  // Call this when the player taps a quest. If it is the quest that teaches the AUTO button, starts its
  // lesson. Afterwards, the hero continues what he did. Returns false if no lesson has started.
  bool TeachInHunt(const Quest& quest);

  // Starts the lesson that the quest's NPC has talked about. Returns false if there is none, if the player
  // doesn't need it, or if it can't run here.
  bool TeachAfterTalk(const QuestInfo& quest);

  // The running lesson.
  void ExceptionQuest_Tutorial(std::int32_t questID) { taughtQuest = questID; } // call this before it starts
  bool BelongsTo(std::int32_t questID) const { return taughtQuest == questID; }
  void ProgressQuest_TutorialComplete(); // reports the lesson's end to its quest

  // Call this for each quest that the server has listed.
  void NoteProgress(const QuestInfo& quest);
  bool Exception_TutorialProceed(const QuestInfo& quest) const;
  void Exception_TutorialQuest_ReguestInfo() const; // requests a new quest list if a lesson is open

 private:
  std::vector<Quest> LessonsDue() const;
  Routine StartLesson(std::vector<Quest> lessons, bool atOnce);
  void Teach(const Quest& quest);
  void BeginLesson(const Quest& quest);

  QuestGuideManager& guide;
  std::int32_t taughtQuest = 0; // 0 for none
  RoutineHandle start;
  bool hasLearntSkillChange = false, hasLearntWeaponEquip = false;
  std::set<std::int32_t> knownLessons; // handed in automatically in this scene, because the hero knew them
};
