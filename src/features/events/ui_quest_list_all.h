#pragma once
#include "engine/scene/component.h"

// Missions and achievements.
// Not built yet.
class UI_QuestListAll : public Component {
 public:
  static inline Ref<UI_QuestListAll> instance;

  bool waitResponse_Server = false; // for the result of a claim

  // Not built yet.
  void CloseEvent() {}
  void RefreshQuestTab() {}
  void UpdateAd() {}

  bool IsAchievement = false; // it shows
};
