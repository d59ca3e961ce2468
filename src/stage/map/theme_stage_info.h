#pragma once
#include <map>
#include <string>
#include <vector>

#include "tables/stage_event_type.h"

struct StageInfo;

// The story, or the stages of the leader's class.
NAMED_ENUM(E_ScenarioType, std::int32_t, MAIN_SCENARIO, SUB_SCENARIO)

// A theme or a stage as the map shows it.
struct ThemeStageInfo {
  enum class E_StageIconState { LOCK, SELECTED, CLEAR, FORBIDDEN, BONUS_NORMAL, BONUS_FORBIDDEN };
  static constexpr int mostStars = 3;

  // Fills the record from the table's row at that place, counted from 1, and marks the stage as locked.
  void Initialize(int stageIndex);
  void AddNewStage();
  void UpdateStageInfo(const StageInfo* stageInfo, std::int32_t playStageId);
  void UpdateThemeInfo(bool isClear, bool isLock, bool isSelected);

  std::int32_t stageID = 0;
  int themeIndex = 0; // from 1
  int stageIndex = 0; // from 1; 0 is the theme itself
  std::int32_t stageIconID = 0; // monster that the icon shows
  int cost = 0;
  std::string themeName, themeStory, stageName;
  E_StageEventType stageType{};
  int stageDifficult = 0; // from 1
  E_StageIconState iconState = E_StageIconState::LOCK;
  int clearGrade = 0; // the most stars so far
  int clearTime = 0;
  int score = 0;
  bool isClear = false;
  bool isSelectable = false; // this is, or contains, the furthest stage that may be played
  bool isLock = false;

 private:
  void ChooseIconState();
};

// The stages of a theme, or the theme's own record alone.
using ThemeStages = std::vector<ThemeStageInfo>;
using ThemeList = std::map<int, ThemeStages>; // by the theme's number

int EarnedStars(const ThemeStages& stages);
int MostStars(const ThemeStages& stages);
