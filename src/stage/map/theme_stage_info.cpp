/*
 * Keeps what the map shows of a theme or stage. Initialize comes first, as it wipes the record
 * before it copies the table's row, and the other methods then lay the player's progress over it.
 * The icon follows from the flags, so they are set before ChooseIconState is called.
 */
#include "stage/map/theme_stage_info.h"

#include "stage/run/single_dungeon_data.h"
#include "tables/stage_event_info.h"
#include "tables/table_manager.h"

void ThemeStageInfo::Initialize(int stageIndex_) {
  *this = {};
  isLock = true;
  const StageEventInfo* row = TableManager::instance->stageEventBaseData.GetStageEventIndex(stageIndex_);
  // Without a row the record stays empty and locked, with the ID 0.
  if (!row) return;
  stageID = row->stageID;
  themeIndex = row->themeIndex;
  stageIndex = row->stageIndex;
  stageIconID = row->stageIconID;
  cost = row->cost;
  stageType = row->stageType;
  stageDifficult = row->stage_difficult;
  themeName = row->themeTitle();
  themeStory = row->themeStory();
  stageName = row->stageName();
}

void ThemeStageInfo::AddNewStage() {
  isClear = isLock = false;
  isSelectable = true;
  ChooseIconState();
}

void ThemeStageInfo::UpdateStageInfo(const StageInfo* stageInfo, std::int32_t playStageId) {
  isLock = !stageInfo;
  // Without a result the stage is only locked, and its other values stay.
  if (!stageInfo) return;
  // Stars never drop: after 3 stars, a run with 2 leaves 3. Time and score are those of the given
  // result, even if they are worse.
  clearGrade = std::max(clearGrade, stageInfo->ClearGrade);
  clearTime = stageInfo->ClearTime;
  score = stageInfo->Score;
  isClear = stageInfo->IsClear;
  isSelectable = playStageId == stageID;
  ChooseIconState();
}

void ThemeStageInfo::UpdateThemeInfo(bool isClear_, bool isLock_, bool isSelected) {
  isClear = isClear_;
  isLock = isLock_;
  isSelectable = isSelected;
  // A BONUS theme keeps the icon state it had.
  if (stageType != E_StageEventType::BONUS) ChooseIconState();
}

void ThemeStageInfo::ChooseIconState() {
  using enum E_StageIconState;
  if (stageType == E_StageEventType::BONUS) {
    iconState = isSelectable ? BONUS_NORMAL : BONUS_FORBIDDEN;
  } else {
    iconState = isClear ? CLEAR : isSelectable ? SELECTED : LOCK;
  }
}

// Stages with 3, 2 and 0 stars give 5, of the 9 that MostStars returns for them.
int EarnedStars(const ThemeStages& stages) {
  int stars = 0;
  for (const ThemeStageInfo& stage : stages) stars += stage.clearGrade;
  return stars;
}

int MostStars(const ThemeStages& stages) {
  return ThemeStageInfo::mostStars * static_cast<int>(stages.size());
}
