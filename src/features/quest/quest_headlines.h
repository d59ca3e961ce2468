/*
 * Maps a quest's HUD type to the text key and the two colors of its label.
 */
#pragma once
#include <span>
#include <string_view>

#include "engine/base/color.h"

// Label of a quest in the tracker and in the journal.
struct QuestHeadline {
  std::string_view text;
  Color inTracker, inJournal;
};

// Returns null if the number isn't an eQuestHudType.
inline const QuestHeadline* HeadlineOf(int hudType) {
  // The position in this table is the key, so a row inserted in the middle would shift the labels
  // of all later types. The array is static, so the returned pointers stay valid.
  static constexpr QuestHeadline headlines[] = {
      {"IDS_Quest_Category_Event", FromRgb(200, 238, 255), FromRgb(146, 221, 255)},
      {"IDS_Quest_Category_MainMission", FromRgb(93, 255, 102), FromRgb(159, 255, 148)},
      {"IDS_Quest_Category_SubMission", FromRgb(255, 210, 81), FromRgb(255, 212, 87)},
      {"IDS_QuestScrollInfo_Single", FromRgb(255, 134, 239), FromRgb(255, 174, 240)},
      {"IDS_QuestScrollInfo_Party", FromRgb(255, 191, 140), FromRgb(255, 162, 140)},
      {"IDS_Quest_Hud_Epic", FromRgb(240, 162, 134), FromRgb(240, 100, 95)},
      {"IDS_Quest_Hud_ClassChange", FromRgb(255, 204, 85), FromRgb(185, 165, 119)},
      {"IDS_Quest_Hud_Castle", FromRgb(199, 255, 255), FromRgb(140, 207, 249)},
  };
  // Types count from 1: 1 gives the first row, 8 the last, and 0 or 9 gives null.
  return hudType >= 1 && hudType <= std::ssize(headlines) ? &headlines[hudType - 1] : nullptr;
}
