#pragma once
#include "engine/scene/component.h"

enum class QUEST_TAB : std::int32_t {
  NONE,
  DAILY,
  WEEKLY,
  MONTHLY,
  ACHIEVEMENTS,
  ADREPEAT = 11,
  ADDAILY,
  ADWEEKLY
};

// Missions and achievements.
// Not built yet.
class UI_QuestListAll : public Component {
 public:
  static inline Ref<UI_QuestListAll> instance;

  bool waitResponse_Server = false; // for the result of a claim

  // Not built yet.
  void CloseEvent() {}
  void RefreshQuestTab() {}
  void OnVisible(bool /*visible*/, QUEST_TAB) {}
  void Request_Achievement_Info() {}
  bool isDirty = false; // a reward waits
  void UpdateAd() {}

  bool IsAchievement = false; // it shows
};
