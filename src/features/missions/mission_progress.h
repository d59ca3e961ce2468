#pragma once
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/base/date.h"
#include "player/account/quest_info.h"
#include "tables/rows/kinds/quest_tab.h"

struct QuestMission;
struct Receive_Achievement_Change;
struct Receive_Achievement_Info;
struct Receive_DailyQuest_Change;
struct Receive_DailyQuest_Info;

// Of missions, or of achievements.
struct MissionQuest_Info {
  bool IsComplete(const QuestMission& row) const;

  std::unordered_map<std::int32_t, std::int32_t> lst_info; // how far each is, by id
  std::unordered_set<std::int32_t> lst_doneInfo; // whose rewards were taken
};

// How far the player is with his missions and achievements, as the server last told.
class MissionProgress {
 public:
  using Ids = std::vector<std::int32_t>;

  static MissionProgress& instance();

  // All that there are, or those that have changed.
  void Reveived_DailyQuest_Info(const Receive_DailyQuest_Info& list);
  void Reveived_DailyQuest_Change(const Receive_DailyQuest_Change& changes);
  void Reveived_Achievement_Info(const Receive_Achievement_Info& list);
  // Gives back those that are complete by it.
  Ids Reveived_Achivement_Change(const Receive_Achievement_Change& changes);
  // Their rewards were taken.
  void Received_Reward(QuestType type, const Ids& ids);

  bool IsReward(std::int32_t questID) const;
  QuestInfo StateOf(const QuestMission& row, QuestType type) const;
  // The missions of a tab, and the row that rewards having claimed them all.
  std::vector<QuestInfo> MissionsOf(QUEST_TAB tab) const;
  QuestInfo GroupOf(QUEST_TAB tab) const;
  // The reward for all tabs of advertisements.
  QuestInfo FinalOfAds() const;
  // Of each chain the step that the player is at.
  std::vector<QuestInfo> Achievements() const;

  bool HasReward(QUEST_TAB tab) const; // that can be taken
  bool HasReward() const; // in any tab but those of advertisements
  // When its missions begin anew, by the server's clock; none before the server has told.
  std::optional<DateTime> ResetOf(QUEST_TAB tab) const;

 private:
  MissionQuest_Info receiveDailyQuest, receiveAchievement;
  std::unordered_map<std::int32_t, DateTime> resets; // in universal time, by the period's tab
};

const QuestMission& RowOf(const QuestInfo& mission);
inline bool IsClaimable(const QuestInfo& mission) {
  return mission.Complete && !mission.Reward;
}
