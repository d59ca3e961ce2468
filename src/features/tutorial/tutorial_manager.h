#pragma once
#include <map>
#include <set>

#include "stage/events/stage_teacher.h"
#include "tables/rows/kinds/tutorial_kinds.h"

class SceneObject;
class UI_InGameTutorial;
class UI_Tutorial;
template <class T>
class Kind;
enum class SingleDungeonType : std::int32_t;

// The one teacher: leads a new hero through his first battle, or through the windows that he needs. A lesson
// is a talk, steps that show where to touch, or a chain of both. There is one for the whole run.
class TutorialManager : public StageTeacher {
 public:
  static inline Ref<TutorialManager> instance;
  // The type of a tutorial: the first battle, or a lesson over the ordinary windows.
  enum class TutorialType : std::int32_t { NONE, IN, OUT };

  static void Describe(Kind<TutorialManager>& kind);
  void OnCreate() override { FightTeacher::instance = StageTeacher::instance = instance = *this; }
  void OnFrame() override;

  static bool IsRunning() { return instance && instance->IsTutorial(); }
  // Returns null if no tutorial is running.
  static Ref<TutorialManager> Running() { return instance && instance->IsTutorial() ? instance : nullptr; }
  bool IsTutorial() const override { return IsTutorialState; }

  // The end of tutorials, and which lessons the player knows (tutorial_manager.cpp).
  void TutorialEnd(); // ends the present part, and starts the next one if there is one
  void TutorialCriticalExit(); // ends the whole tutorial at once
  // Ends a lesson that isn't done, for a popup that the player must answer: lessons cover all windows.
  void AbortForPopup();
  void SetTutorialComplete(int tutorialIndex); // call this for the lesson of a quest that is done
  void ResetTutorialComplete() { tutorialCompleteList.clear(); }
  // Stores which talks the player has seen, as the server says.
  void InitDungeonTutorialInfo(std::map<int, bool> seen) { tutorialInfos = std::move(seen); }
  bool GetSingleDungeonTutoState(SingleDungeonType type) const override;

  bool IsTutorialState = false;
  // TalkState: somebody speaks, or there is a pause. TouchTutorialState: a step shows where to touch. The
  // hero can't act during either.
  bool TalkState = false, TouchTutorialState = false;

  // Lessons that show where to touch in the ordinary windows (touch_guides.cpp).
  void QuestTutorialStart(int tutoIdx);
  // Returns false if the player knows the lesson, or lacks what it is about.
  bool IsNeeded(int tutoIdx) const;
  void ContentDungeonTutorialStart(int tutorialId) override;
  void StartOutTutorial(int id);
  // Returns true if the next step has something to show, or if there is no next step.
  bool IsNextReady() const;
  void TouchTutorialNextStep(); // call this when the player has touched the step's target
  bool IsQuestTutorialState(QuestTutorial type) const override { return questTutorialState == type; }
  void TutorialFreeCheck(bool value) override { isDrawFree = value; }
  void GachaCloseTuto() override;

  // The first battle (first_battle.cpp).
  void InGameTutorialStart() override;
  void TutorialSceneLoadEnd() override;
  void NPC_TalkBoxActive(bool value); // `value`: the hero stands near the guard
  bool TutorialButtonCheck(SubUIImg) const override { return !TalkState; }
  // Reports about the hero's actions.
  void CurrEventSuccess(InGameTutorial type) override;
  bool GetSuccessCheck() const override;
  void SuccessCheckOff() override;
  void GrabRangeIn() override { ShowGrabRange(true); }
  void GrabRangeOut() override { ShowGrabRange(false); }
  bool TeachesGrab() const override { return inTutorialState == InGameTutorial::GRAB; }
  // Reports from the events of the stage and from its boss.
  void IngameTutoNext(Ref<Event_Stage_Tutorial> currEvent) override;
  void InGameTutorialMonsterSpawn(Event_Stage& curevent) override;
  void InGameTutorialNormalAttackSuccess() override;
  void InGameTutorialChargeAttackSuccess() override { EndLesson(InGameTutorial::SKILL); }
  void InGameTutorialSkillSuccess() override;
  void InGameTutorialGrabSuccess() override;
  void ChargeAttackToolTipPush(int monsterCount) override;
  void AttackAreaDataReset() override;
  void FirstGuideEffect() override;
  void BossCutSceneEnd() override;
  void MakeTeam() override;
  void MonsterAttackStop(bool value) override;
  void InGameTutorialEscapeSuccess() override;
  void BossEvent() override;
  void InGameTutorialShinmuSuccess() override;
  void BossDefeated() override;

 private:
  bool hasGrabbed = false; // true once the hero has grabbed the stunned enemy of the first battle

  void Finish();
  UI_Tutorial& OpenTalk(int id);
  void CloseTalk();

  bool Knows(QuestTutorial lesson) const;
  void StartExitGuide();
  void TouchTutorialStart();
  void TouchTutorialStop();
  int StepAfterJump(int step) const;
  void LockLists(bool lock) const;
  Routine PutPotionBack() const;

  void BeginLessons();
  void Talk(int id);
  void EndFirstNpcTalk();
  void EndLesson(InGameTutorial next);
  void ShowGrabRange(bool isNear);
  void GuideEffect(int number) const;
  Routine ChargeAttackTextBoxEnd();
  Routine InGameTutorialMoveArea();
  Routine InGameTutorialReturn();
  void ExitButtonClick();
  void LeaveFirstBattle();

  TutorialType selectTutorialType = TutorialType::NONE;
  bool isTutorialSkipped = false; // the player has skipped the tutorial
  Ref<UI_Tutorial> talk;
  std::set<QuestTutorial> tutorialCompleteList; // lessons whose quest is done
  // Lessons taught since the client was started, by account.
  std::set<std::pair<std::int64_t, QuestTutorial>> taught;
  std::map<int, bool> tutorialInfos;

  OutGameTutorial outTutorialState = OutGameTutorial::NONE;
  QuestTutorial questTutorialState = QuestTutorial::None;
  QuestTutorial asked = QuestTutorial::None; // lesson that the quest has asked for
  std::uint32_t potion = 0; // item that goes into the potions' slot if a lesson leaves the slot empty
  std::string potionOwner; // key of the hero whose player has that lesson
  int curTutoId = 0;
  Ref<SceneObject> touchSteps; // its children are the steps, named by number from 0
  int touchTutorialStep = 0; // number of the next step
  bool hasSpoken = false; // the lines before the next step have been said
  bool closesTwoWindows = false;
  bool repeatsSteps = false; // the steps are shown a second time, after the talk that follows them
  bool isDrawFree = false;
  bool closesShopAfterDraw = false;

  InGameTutorial inTutorialState = InGameTutorial::NONE;
  Ref<UI_InGameTutorial> overlay;
  Ref<Event_Stage> currentTutorialEvent;
};
