#pragma once
#include <memory>

#include "engine/scene/component.h"
#include "player/account/quest_info.h"

class NPC_LobbyController;

// The button for the quest of the NPC that the hero stands at.
// Not built yet.
class UI_WorldQuest_Alarm : public Component {
 public:
  static inline Ref<UI_WorldQuest_Alarm> instance;

  void SetSlotData(const std::shared_ptr<QuestInfo>& /*quest*/, QuestType /*type*/,
                   Ref<NPC_LobbyController> /*npc*/, std::int32_t /*characterID*/) {}
  void Visible(bool /*visible*/, bool /*reset*/) {}
  void OnClicked_QuestInfo() {}
  void ExecuteTargetNPC_NavControllerStop() {}
};
