#pragma once
#include <cstdint>

// The tabs of the window of missions: the tables' periodType. Tabs above 10 have the missions for watching
// advertisements.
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

// The rows with the reward for a whole tab, and the row with the reward for all tabs of advertisements.
enum class QUEST_COMPLETE : std::int32_t {
  DAILY_COMPLETE = 4,
  WEEKLY_COMPLETE,
  MONTHLY_COMPLETE,
  ADREPEAT_COMPLETE = 15,
  ADDAILY_COMPLETE,
  ADWEEKLY_COMPLETE,
  ALLQUEST_COMPLETE = 19
};

inline bool IsOfAds(QUEST_TAB tab) {
  return tab >= QUEST_TAB::ADREPEAT;
}
