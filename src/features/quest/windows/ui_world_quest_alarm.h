#pragma once
#include <memory>

#include "engine/scene/component.h"

template <class T>
class Kind;
class Label;
class NPC_LobbyController;
class Tween;
struct QuestInfo;
struct QuestNodeInfo;

// The quest of the NPC that the hero stands at: a banner says that there is one, and the button over the
// NPC's head runs it. It accepts the quest, holds the talks, and opens the window in which it is handed in.
class UI_WorldQuest_Alarm : public Component {
 public:
  using Npc = Ref<NPC_LobbyController>;

  static inline Ref<UI_WorldQuest_Alarm> instance;

  static void Describe(Kind<UI_WorldQuest_Alarm>& kind);
  void OnCreate() override { instance = *this; }

  // Without an NPC when the hero isn't with him; 0 stands for the leader.
  void SetSlotData(const std::shared_ptr<QuestInfo>& _quest, const Npc& _target, std::int32_t _characterID);
  void Visible(bool _visible, bool _reset); // the NPC's button
  void ResetInfo();
  void OnClicked_QuestInfo();
  // False when the quest leads to somebody else now.
  bool ExecuteTargetNPC(std::int32_t _questID);
  void ExecuteTargetNPC_NavControllerStop(); // the hero has arrived
  bool IsTargetNPC(std::int32_t _questID) const;
  Npc GetTargetNPC() const { return targetNPC; }

 private:
  bool IsTalking() const;
  void MakeRoom() const;
  void HoldProgressTalk();
  void HoldEndTalk();
  void Talk(std::int32_t group, bool showsQuest);
  void FinishConversation(bool showsQuest);
  void Display_QuestInfo();

  Ref<Tween> tween_scale;
  std::shared_ptr<QuestInfo> questInfo, prevQuestInfo;
  std::int32_t characterID = 0;
  Npc targetNPC;
};
