#pragma once
#include "engine/scene/component.h"
#include "stage/map/theme_stage_info.h"

template <class T>
class Kind;
class scStageUIMgr;
class ScrollView;
class StageScrollItem;
class Toggle;

// The strip of a scenario's themes. When the player comes back from a cleared stage, it leads on to the next
// one.
class StageScroll : public Component {
 public:
  static void Describe(Kind<StageScroll>& kind);
  void OnCreate() override;
  void OnFrame() override;

  // Builds the strip, and chooses the theme and the difficulty that the map opens on.
  void Activate();
  void UpdateStageScroll(const ThemeList& dicInfo, int theme);
  // Shows the themes of the difficulty that is chosen now.
  void ShowThemes() { UpdateScroll(Themes(), themeIndex); }
  void ShowGifts() const; // marks the rows of themes that have a reward to take
  void ChooseTheme(const ThemeStageInfo& theme); // called when the player taps a row
  // Chooses the row of that number, from 1, and shows the theme `stageID` on the field.
  void ScrollItemClicked(int clickedIndex, int stageID);

 private:
  void ShowDifficulty() const;
  bool IsFirst() const; // true if this strip is the one that is shown first
  bool Open(); // returns true if a newly cleared stage must be shown
  void OpenOn(int theme);
  void OpenBehind();
  void InitScroll(const ThemeList& dicInfo, int theme);
  void UpdateScroll(const ThemeList& dicInfo, int theme);
  const ThemeList& Themes() const;
  int RowCount() const;
  bool IsMain() const { return curScenarioType == E_ScenarioType::MAIN_SCENARIO; }
  void OpenChosenRow();
  void MoveRows(int first, int last, void (StageScrollItem::*move)());
  void DragFinished();
  float WayToTop(int row) const;
  void MoveToTop(int row); // moves all rows, so that this one is the first visible one
  void ShowGiftAbove();
  void UpdateItems(bool isOn);
  void ChangeTheme() { isClicking = false; }

  // The return from a cleared stage (stage_return.cpp).
  Routine Action();
  Routine StageClearDirection(StageInfo clear);
  Routine ThemeDirection();
  Routine StageOpenDirection();
  void EndReturn(bool opensStage);
  void MarkTheme(StageScrollItem& item, bool isClear);
  void RefreshStars(int difficulty);
  void ShowOnIcon(const ThemeStageInfo& stage);
  E_StageEventType EventType() const;

  Ref<scStageUIMgr> StageUIMgr;
  E_ScenarioType curScenarioType = E_ScenarioType::MAIN_SCENARIO;
  Ref<Toggle> toggle;
  Ref<ScrollView> scrollView;
  Ref<SceneObject> giftAbove; // shown if a row above the visible ones has a reward to take
  std::string itemTemplate;
  float topLine = 200; // height at which the first visible row stops
  std::vector<Ref<StageScrollItem>> scrollItems;
  int prevIndex = -1, currentIndex = -1; // rows, from 0
  int scrollTopIndex = 0;
  int themeIndex = 0; // theme around which the rows were laid out
  int preStageID = -1; // the theme chosen last
  bool isClicking = false; // the theme is changing
  bool first = false; // true after the tab's first report, which chooses no theme
};
