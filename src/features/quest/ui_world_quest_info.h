#pragma once
#include <memory>

#include "engine/scene/component.h"

class NPC_LobbyController;
struct QuestInfo;
struct QuestNodeInfo;

// Tells of one main quest, and hands it in.
// Not built yet.
class UI_WorldQuest_Info : public Component {
 public:
  static inline Ref<UI_WorldQuest_Info> instance;

  // The NPC at whom it was opened, if any.
  void SetQuestData(const std::shared_ptr<QuestNodeInfo>& /*_quest*/, Ref<NPC_LobbyController> /*_target*/) {}
  // Draws it anew, if it is the one on show.
  void RefreshQuest(const std::shared_ptr<QuestNodeInfo>& /*_quest*/, bool /*_gradeRenewal*/) {}
  void OnClickedClose() {}

  std::shared_ptr<QuestInfo> questInfo;
  bool IsQuestInfo = false; // it shows
};
