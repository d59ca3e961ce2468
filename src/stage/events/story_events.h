#pragma once
#include "stage/events/event_stage.h"

// Stops the game for a dialogue.
class Event_Stage_Conversation : public Event_Stage {
 public:
  static void Describe(Kind<Event_Stage_Conversation>& kind);

  void ActivateEvent() override;
  void DeactivateEvent() override;
  void CheckFinishEvent(Ref<SceneObject>) override { HandOver(); }
  E_EVENT_TYPE GetEventType() const override { return E_EVENT_TYPE::CONVERSATION; }

  std::int32_t conversation_id = 0;
  float wait_time = 0;

 private:
  void ConversationStart();
  void ConversationFinish() { CheckFinishEvent({}); }
};

// The last event of a stage. Tells the mode that the stage is finished.
class Event_Stage_Finish : public Event_Stage {
 public:
  static void Describe(Kind<Event_Stage_Finish>& kind) { kind.Extends<Event_Stage>(); }

  void ActivateEvent() override;
  void CheckFinishEvent(Ref<SceneObject>) override { ReleaseArea(); }
  E_EVENT_TYPE GetEventType() const override { return E_EVENT_TYPE::FINISH; }
};

// Lets the hero who has entered fly, starting at the event's parent. His partner joins him when the cutscene
// ends.
class Event_Stage_FlyCharacter : public Event_Stage {
 public:
  static void Describe(Kind<Event_Stage_FlyCharacter>& kind) { kind.Extends<Event_Stage>(); }
  void OnStart() override;

  void ActivateEvent() override;
  void DeactivateEvent() override;
  void CheckFinishEvent(Ref<SceneObject>) override { HandOver(); }
  E_EVENT_TYPE GetEventType() const override { return E_EVENT_TYPE::FLYWALK; }

 private:
  static void FinishCutscene();
};

// Marks the place from which a flight begins.
class Event_Stage_SetObject : public Event_Stage {
 public:
  static void Describe(Kind<Event_Stage_SetObject>& kind);

  void ActivateEvent() override;
  void CheckFinishEvent(Ref<SceneObject> gameObject) override;
  E_EVENT_TYPE GetEventType() const override { return E_EVENT_TYPE::NONE; }

  Ref<SceneObject> targetTransform;
};
