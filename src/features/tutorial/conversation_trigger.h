#pragma once
#include "engine/scene/object.h"

NAMED_ENUM(ConversationType, std::int32_t, OnStart, OnTrigger)

// Opens the conversation of a story stage that is played for the first time: when the hero is first free to
// move, or when he walks into it.
class ConversationTrigger : public Component {
 public:
  static void Describe(Kind<ConversationTrigger>& kind);
  void OnCreate() override;
  void OnFrame() override;
  void OnTriggerEnter(Collider& other) override;

  void StartConversation();

  ConversationType conversationType = ConversationType::OnStart;
};
