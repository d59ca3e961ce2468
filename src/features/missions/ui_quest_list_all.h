#pragma once
#include <vector>

#include "engine/scene/component.h"

struct Receive_Achievement_Change;
struct Receive_Achievement_Info;
struct Receive_DailyQuest_Change;
struct Receive_DailyQuest_Info;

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
  bool IsReward(std::int32_t /*questID*/) const { return false; }
  void Reveived_Achievement_Info(const Receive_Achievement_Info&) {}
  void Reveived_Achivement_Change(const Receive_Achievement_Change&) {}
  void Reveived_DailyQuest_Info(const Receive_DailyQuest_Info&) {}
  void Reveived_DailyQuest_Change(const Receive_DailyQuest_Change&) {}
  void ShowGetItemList(const std::vector<std::uint32_t>& /*missions*/) {} // whose rewards have been claimed

  bool IsAchievement = false; // it shows
};
