#pragma once
#include "stage/events/spawn_events.h"

NAMED_ENUM(TutorialType, std::int32_t, NONE, NPC_TALK, CHARGE_ATTACK, ESCAPE, GRAB_ATTACK, SKILL,
           NORMAL_ATTACK)

// One step of the tutorial's stage: a talk, or monsters that are prepared for a lesson. It chains without the
// tutorial manager too.
class Event_Stage_Tutorial : public MonsterGroupEvent {
 public:
  static void Describe(Kind<Event_Stage_Tutorial>& kind);

  void ActivateEvent() override;
  void DeactivateEvent() override;
  // A monster has died, or the talk has ended.
  void CheckFinishEvent(Ref<SceneObject> game_object_) override;
  void _SummonSpawnMonster(std::int32_t, int, MonsterController&) override {}
  E_EVENT_TYPE GetEventType() const override { return E_EVENT_TYPE::TUTORIAL; }

  // The player has done what the lesson asks.
  void CurrEventSuccess();
  bool GetSuccessCheck() const { return Success; }
  void SuccessCheckOff() { Success = false; }
  // The monsters chase again.
  void HoldOff() const;
  void MonsterFreeze(bool value);
  void nextEvent();

  int TutorialStep = 0;
  TutorialType Type = TutorialType::NONE;

 private:
  void NextStage() override { nextEvent(); }
  Routine LetLoose() override;
  Routine PrepareForGrab(Ref<MonsterController> monster, Ref<SceneObject> hero);
  void ReportLessonDone() const;

  bool Success = false;
  std::vector<Ref<SceneObject>> RangeObj; // the marks on those who are to be grabbed
};
