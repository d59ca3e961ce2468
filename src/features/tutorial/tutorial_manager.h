#pragma once
#include <map>
#include <set>

#include "combat/fight_teacher.h"
#include "features/tutorial/tutorial_kinds.h"

class Event_Stage;
class Event_Stage_Tutorial;
class SceneObject;
class UI_InGameTutorial;
class UI_Tutorial;
template <class T>
class Kind;
enum class SingleDungeonType : std::int32_t;

// The one teacher: leads a new hero through his first battle, or through the windows that he needs. A lesson
// is a talk, steps that show where to touch, or a chain of both. There is one for the whole run.
class TutorialManager : public FightTeacher {
 public:
  static inline Ref<TutorialManager> instance;
  // The type of a tutorial: the first battle, or a lesson over the ordinary windows.
  enum class TutorialType : std::int32_t { NONE, IN, OUT };

  static void Describe(Kind<TutorialManager>& kind);
  void OnCreate() override { FightTeacher::instance = instance = *this; }
  void OnFrame() override;

  static bool IsRunning() { return instance && instance->IsTutorial(); }
  // None unless a tutorial runs.
  static Ref<TutorialManager> Running() { return instance && instance->IsTutorial() ? instance : nullptr; }
  bool IsTutorial() const override { return IsTutorialState; }

  // Ends, and what the player knows (tutorial_manager.cpp).
  void TutorialEnd(); // goes on with what follows, if anything does
  void TutorialCriticalExit(); // whatever it is about, nothing of it is left
  void AbortForPopup(); // ends the lesson, which lies over all windows, so that the player can answer a popup
  void SetTutorialComplete(int tutorialIndex); // of a quest that is over
  void ResetTutorialComplete() { TutorialCompleteList.clear(); }
  // Which talks the server knows to be over.
  void InitDungeonTutorialInfo(std::map<int, bool> seen) { dicTutorialInfo = std::move(seen); }
  bool GetSingleDungeonTutoState(SingleDungeonType type) const;

  bool IsTutorialState = false;
  // A line is said, or a pause made; and somebody is shown where to touch. Both hold the hero back.
  bool TalkState = false, TouchTutorialState = false;

  // Lessons over the windows (touch_guides.cpp).
  void QuestTutorialStart(int tutoIdx);
  // The same for a quest that asks for more than its lesson: false when he knows it, or lacks what it is
  // about.
  bool QuestTutorialStartIfNeeded(int tutoIdx);
  void ContentDungeonTutorialStart(int TutorialId);
  void StartOutTutorial(int id);
  bool IsNextReady() const; // the next step has something to show, or there is none
  void TouchTutorialNextStep(); // the player has touched what he was shown
  bool IsQuestTutorialState(QuestTutorial type) const { return QuestTutorialState == type; }
  void TutorialFreeCheck(bool value) { isDrawFree = value; } // a draw costs nothing, so nothing is asked
  void GachaCloseTuto(); // what was drawn has been seen

  // The first battle (first_battle.cpp).
  void InGameTutorialStart();
  void TutorialSceneLoadEnd();
  void NPC_TalkBoxActive(bool value); // the hero stands near the guard, or no longer
  bool TutorialButtonCheck(SubUIImg) const override { return !TalkState; }
  // What the hero does.
  void CurrEventSuccess(InGameTutorial type) override;
  bool GetSuccessCheck() const override;
  void SuccessCheckOff() override;
  void GrabRangeIn() override { ShowGrabRange(true); }
  void GrabRangeOut() override { ShowGrabRange(false); }
  bool TeachesGrab() const override { return InTutoState == InGameTutorial::GRAB; }
  // What the events of the stage and its boss report.
  void IngameTutoNext(Ref<Event_Stage_Tutorial> currEvent);
  void InGameTutorialMonsterSpawn(Event_Stage& curevent);
  void InGameTutorialNormalAttackSuccess() { EndLesson(InGameTutorial::CHARGE_ATTACK); }
  void InGameTutorialChargeAttackSuccess() { EndLesson(InGameTutorial::SKILL); }
  void InGameTutorialSkillSuccess() { EndLesson(InGameTutorial::THIRD_FREE_BATTLE); }
  void InGameTutorialGrabSuccess();
  void ChargeAttackToolTipPush(int monsterCount);
  void AttackAreaDataReset();
  void FirstGuideEffect();
  void BossCutSceneEnd() override;
  void MakeTeam() override;
  void MonsterAttackStop(bool value) override;
  void InGameTutorialEscapeSuccess() override;
  void BossEvent() override;
  void InGameTutorialShinmuSuccess() override;
  void BossDefeated();

 private:
  void Finish();
  UI_Tutorial& OpenTalk(int id);
  void CloseTalk();

  bool Knows(QuestTutorial lesson) const;
  void StartExitGuide();
  void TouchTutorialStart();
  void TouchTutorialStop();
  int StepAfterJump(int step) const;
  void LockLists(bool lock) const;

  void BeginLessons();
  void Talk(int id);
  void First_NPC_Talk_Success();
  void EndLesson(InGameTutorial next);
  void ShowGrabRange(bool isNear);
  void GuideEffect(int number) const;
  Routine ChargeAttackTextBoxEnd();
  Routine InGameTutorialMoveArea();
  Routine InGameTutorialReturn();
  void ExitButtonClick();
  void ExitEnterButtonClick();

  TutorialType SelectTutoType = TutorialType::NONE;
  bool IsTutorialSkip = false; // the player wants no more of it
  Ref<UI_Tutorial> talk;
  std::set<QuestTutorial> TutorialCompleteList; // by quests
  std::set<std::pair<std::int64_t, QuestTutorial>> taught; // in this run, by account
  std::map<int, bool> dicTutorialInfo;

  OutGameTutorial OutTutoState = OutGameTutorial::NONE;
  QuestTutorial QuestTutorialState = QuestTutorial::None;
  QuestTutorial asked = QuestTutorial::None; // what the quest wanted to be taught
  int curTutoId = 0;
  Ref<SceneObject> touchSteps; // numbered from 0
  int TouchTutorialStep = 0; // the next one
  bool hasSpoken = false; // the teacher has said what comes before that step
  bool closesTwoWindows = false;
  bool repeatsSteps = false; // after a talk
  bool isDrawFree = false;
  bool closesShopAfterDraw = false;

  InGameTutorial InTutoState = InGameTutorial::NONE;
  Ref<UI_InGameTutorial> overlay;
  Ref<Event_Stage> CurrTutorialEvent;
};
