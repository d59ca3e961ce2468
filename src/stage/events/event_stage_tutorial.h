#pragma once
#include "stage/events/spawn_events.h"

NAMED_ENUM(TutorialType, std::int32_t, NONE, NPC_TALK, CHARGE_ATTACK, ESCAPE, GRAB_ATTACK, SKILL,
           NORMAL_ATTACK)

// One step of the tutorial's stage: a conversation, or monsters that are prepared for a lesson. The chain of
// events also works without the tutorial manager.
class Event_Stage_Tutorial : public MonsterGroupEvent {
 public:
  static void Describe(Kind<Event_Stage_Tutorial>& kind);

  void ActivateEvent() override;
  void DeactivateEvent() override;
  // Called when a monster has died or the conversation has ended.
  void CheckFinishEvent(Ref<SceneObject> gameObject) override;
  void _SummonSpawnMonster(std::int32_t, int, MonsterController&) override {}
  E_EVENT_TYPE GetEventType() const override { return E_EVENT_TYPE::TUTORIAL; }

  // Called when the player has done what the lesson asks for.
  void CurrEventSuccess();
  bool GetSuccessCheck() const { return success; }
  void SuccessCheckOff() { success = false; }
  // Lets the monsters chase the hero again.
  void HoldOff() const;
  void MonsterFreeze(bool value);
  void nextEvent();

  int TutorialStep = 0; // nothing reads this
  TutorialType Type = TutorialType::NONE;

 private:
  void NextStage() override { nextEvent(); }
  Routine LetLoose() override;
  Routine PrepareForGrab(Ref<MonsterController> monster, Ref<SceneObject> hero);
  // Places the monsters again. Waits until the dead ones are gone.
  Routine ComeAgain();
  void ReportLessonDone() const;

  bool success = false;
  bool hasGrabbed = false;
  int moreToGrab = 2; // monsters that come if the player kills the one that he should grab
  std::vector<Ref<SceneObject>> rangeObjects; // marks on the monsters that the hero must grab
};
