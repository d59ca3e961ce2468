// Shows the result on the stage map when the player comes back from a cleared stage.
#include "core/global_util.h"
#include "stage/map/sc_stage_ui_mgr.h"
#include "stage/map/stage_icon.h"
#include "stage/map/stage_scroll.h"
#include "stage/map/stage_scroll_item.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/stage_event_info.h"
#include "tables/table_manager.h"

// Plays the whole return in order and needs clearStageInfo to be set, since it is dereferenced
// without a check.
Routine StageScroll::Action() {
  constexpr int lastOfTheme = 3;
  // Clicks stay locked across all the waits below until EndReturn unlocks them, so a new way out
  // of this routine must unlock them too.
  GlobalUtil::ClickLocked(scStageUIMgr::rootName, true);
  // Copied, because EndReturn resets the original.
  const StageInfo clear = *SingleDungeonData::instance().clearStageInfo;
  const StageEventInfo cleared = TableManager::instance->stageEventBaseData.GetStageEventData(clear.ID);
  const int difficulty = StageUIMgr->GetStageDifficult();
  // Brings up the theme of the cleared stage, so that its icons are on the field for the
  // animations.
  ScrollItemClicked(cleared.themeIndex, cleared.themeIndex);
  co_await Seconds(0.5);
  // Choosing a theme blocks further choices for a moment. Wait, or the choice of the next theme would be
  // ignored.
  while (isClicking) co_await NextFrame();

  const std::int32_t play = scStageUIMgr::GetPlayStage(curScenarioType);
  // A nextstageid below 1 means that no stage follows. If one does, it must also be the stage to
  // play now, so clearing an old stage again opens nothing.
  const bool opensStage = cleared.nextstageid >= 1 && cleared.nextstageid == play &&
                          // the last stage of the story may have been cleared before
                          !StageUIMgr->GetStageInfo(play).isClear;
  // Must be asked before StageClearDirection, which updates the record with this clear. A stage
  // cleared earlier that opens nothing goes to the short branch, where just the stars gained are
  // played.
  if (opensStage || !StageUIMgr->GetStageInfo(clear.ID).isClear) {
    co_await StageClearDirection(clear);
    RefreshStars(difficulty);
    // The next theme has to be on the field before the stage is opened, because after the third
    // stage the new one lies in that theme.
    if (cleared.stageIndex == lastOfTheme) co_await ThemeDirection();
    if (opensStage) co_await StageOpenDirection();
  } else {
    co_await Seconds(1);
    // The icon compares the new grade with the one it holds, so the stars play before ShowOnIcon
    // gives it the updated record.
    if (const Ref<StageIcon> icon = StageUIMgr->IconAt(cleared.stageIndex))
      co_await icon->_ShowStarDirection(clear.ClearGrade, false);
    StageUIMgr->UpdateStageInfo(clear, curScenarioType);
    ShowOnIcon(StageUIMgr->GetStageInfo(clear.ID));
    RefreshStars(difficulty);
  }
  EndReturn(opensStage);
}

void StageScroll::EndReturn(bool opensStage) {
  SingleDungeonData& data = SingleDungeonData::instance();
  const std::int32_t play = scStageUIMgr::GetPlayStage(curScenarioType);
  scStageUIMgr::NotePlayStage();
  // Reset before ShowOnIcon below, since an icon marks the next stage with the idle effect only
  // when no clear result is waiting.
  data.clearStageInfo.reset();
  StageUIMgr->AddThemeReward();
  StageUIMgr->SetBonusIcons(curScenarioType);
  StageUIMgr->HighlightBonusStages();
  if (opensStage) {
    const ThemeStageInfo opened = StageUIMgr->GetStageInfo(play);
    // Sets the routes from the updated records before one of them is animated. preStageID is used
    // as a theme index here and in RefreshStars.
    StageUIMgr->UpdateRoute(EventType(), preStageID, false);
    StageUIMgr->PlayRouteTo(opened.stageIndex);
    ShowOnIcon(opened);
  }
  if (data.isSettingNextStage) StageUIMgr->NextStageReady(EventType());
  GlobalUtil::ClickLocked(scStageUIMgr::rootName, false);
}

// The record is updated first, so the animation and the final look use the new grade. A stage
// without an icon skips the animation but keeps its update.
Routine StageScroll::StageClearDirection(StageInfo clear) {
  StageUIMgr->UpdateStageInfo(clear, curScenarioType);
  const ThemeStageInfo stage = StageUIMgr->GetStageInfo(clear.ID);
  if (const Ref<StageIcon> icon = StageUIMgr->IconAt(stage.stageIndex))
    co_await icon->_ShowDirectionEffect(E_UIStageSelectEffect::STAGECLEAR, stage);
  ShowOnIcon(stage);
}

Routine StageScroll::ThemeDirection() {
  // A negative index means that no row is current. The second part then works on row 0.
  if (currentIndex >= 0) {
    const Ref<StageScrollItem> cleared = scrollItems[currentIndex];
    co_await cleared->_ShowEffect(E_UIStageSelectEffect::THEMECLEAR);
    MarkTheme(*cleared, true);
  }
  // The last theme has no successor, and the sequence ends with its clear effect.
  if (currentIndex + 1 < RowCount()) {
    const Ref<StageScrollItem> next = scrollItems[currentIndex + 1];
    // Marked as the theme to play before it is chosen, so that the choice meets a record that is
    // no longer locked.
    MarkTheme(*next, false);
    ScrollItemClicked(next->newinfo.themeIndex, next->newinfo.themeIndex);
    co_await next->_ShowEffect(E_UIStageSelectEffect::THEMEOPEN);
    next->SetScrollItem(next->newinfo);
    while (isClicking) co_await NextFrame(); // the theme's map is still appearing
  }
}

Routine StageScroll::StageOpenDirection() {
  // The new stage is entered into the records before its icon is looked up, as the icon's place
  // comes from the returned record.
  const ThemeStageInfo stage = StageUIMgr->AddNewStage(scStageUIMgr::GetPlayStage(curScenarioType));
  if (const Ref<StageIcon> icon = StageUIMgr->IconAt(stage.stageIndex))
    co_await icon->_ShowDirectionEffect(E_UIStageSelectEffect::STAGEOPEN, stage);
  ShowOnIcon(stage);
}

// Marks the theme as cleared, or else as the one to play now.
void StageScroll::MarkTheme(StageScrollItem& item, bool isClear) {
  ThemeStageInfo* theme = StageUIMgr->FindRecord(item.newinfo.stageID);
  // A theme without a record keeps its row as it is.
  if (!theme) return;
  theme->UpdateThemeInfo(isClear, false, !isClear);
  item.SetScrollItem(*theme);
}

void StageScroll::RefreshStars(int difficulty) {
  const E_StageEventType type = scStageUIMgr::GetThemeTypeToStageType(EventType());
  StageUIMgr->UpdateEpisodeCleraPercentage(StageUIMgr->GetThemeStageList(type, preStageID, difficulty),
                                           curScenarioType);
}

// Gives the icon its final record, which also decides how later clicks are answered. Stages
// without an icon are passed over.
void StageScroll::ShowOnIcon(const ThemeStageInfo& stage) {
  if (const Ref<StageIcon> icon = StageUIMgr->IconAt(stage.stageIndex)) icon->SetStageIcon(stage);
}

E_StageEventType StageScroll::EventType() const {
  return IsMain() ? E_StageEventType::STORY : scStageUIMgr::GetCharacterThemeType();
}
