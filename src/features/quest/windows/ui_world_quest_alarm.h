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

// The quest of the NPC beside the hero. A banner announces the quest, and the button above the NPC's head
// plays it: the player accepts the quest, talks, and opens the window in which he hands it in.
class UI_WorldQuest_Alarm : public Component {
 public:
  using Npc = Ref<NPC_LobbyController>;

  static inline Ref<UI_WorldQuest_Alarm> instance;

  static void Describe(Kind<UI_WorldQuest_Alarm>& kind);
  void OnCreate() override { instance = *this; }

  // `target` is null if the hero isn't beside the NPC. `characterID` may be 0 for the leader.
  void SetSlotData(const std::shared_ptr<QuestInfo>& quest, const Npc& target, std::int32_t characterID);
  void Visible(bool visible, bool reset); // shows or hides the NPC's button
  void ResetInfo();
  void OnClicked_QuestInfo();
  // Starts the NPC's talk. Returns false if the quest leads to another NPC now.
  bool ExecuteTargetNPC(std::int32_t questID);
  void ExecuteTargetNPC_NavControllerStop(); // call this when the hero has arrived
  bool IsTargetNPC(std::int32_t questID) const;
  Npc GetTargetNPC() const { return targetNPC; }

 private:
  bool IsTalking() const;
  void MakeRoom() const;
  void HoldProgressTalk();
  void HoldEndTalk();
  void Talk(std::int32_t group, bool showsQuest);
  void FinishConversation(bool showsQuest);
  void DisplayQuestInfo();

  Ref<Tween> scaleTween;
  std::shared_ptr<QuestInfo> questInfo, prevQuestInfo;
  std::int32_t characterID = 0;
  Npc targetNPC;
};
