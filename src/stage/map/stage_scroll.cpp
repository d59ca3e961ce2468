#include "stage/map/stage_scroll.h"

#include "engine/scene/assets.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/toggle.h"
#include "engine/widgets/touch_area.h"
#include "player/account/played_stage.h"
#include "stage/map/sc_stage_ui_mgr.h"
#include "stage/map/stage_icon.h"
#include "stage/map/stage_scroll_item.h"
#include "stage/run/main.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/stage_event_info.h"
#include "tables/table_manager.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(StageScroll);

namespace {

constexpr float rowHeight = StageScrollItem::subScrollItemHeight;
constexpr float rowGap = 6.05f, firstGap = 6.5f, rowStep = rowHeight + rowGap;
constexpr int rowsInView = 3;

const StageEventInfo& RowOf(std::int32_t stageID) {
  return TableManager::instance->stageEventBaseData.GetStageEventData(stageID);
}

void StopIdleEffect() {
  UI_StageEffectList::instance->StopEffect(E_UIStageSelectEffect::STAGEOPENIDLE, false);
}

} // namespace

void StageScroll::Describe(Kind<StageScroll>& kind) {
  kind.Member("StageUIMgr", &StageScroll::StageUIMgr);
  kind.Member("curScenarioType", &StageScroll::curScenarioType);
  kind.Member("toggle", &StageScroll::toggle);
  kind.Member("itemTemplate", &StageScroll::itemTemplate);
  kind.Member("topLine", &StageScroll::topLine);
  kind.Member("giftAbove", &StageScroll::giftAbove);
  kind.Widget(".", &StageScroll::scrollView);
  kind.Operation("ChangeTheme", &StageScroll::ChangeTheme);
}

void StageScroll::OnCreate() {
  scrollView->dragFinished.Add(*this, [this] { DragFinished(); });
  if (giftAbove) giftAbove->Get<TouchArea>()->click.Add(*this, [this] { ShowGiftAbove(); });
}

// Shows whether a row above the visible ones has a reward. The player may not see it, because the strip opens
// at the theme to play.
void StageScroll::OnFrame() {
  const float top = topLine + rowHeight / 2 - Object().LocalPosition().y;
  SetShown(giftAbove, std::ranges::any_of(scrollItems, [top](const auto& item) {
             return item->HasGift() && item->Top() > top;
           }));
}

void StageScroll::Activate() {
  StageUIMgr->changeTheme = true;
  if (scStageUIMgr::GetPlayStage(curScenarioType) == 0) return;
  const bool showsClear = Open();
  ShowDifficulty();
  if (toggle->change.Empty()) toggle->change.Add(*this, [this](bool isOn) { UpdateItems(isOn); });
  if (showsClear) StartRoutine(Action());
}

// Chooses the difficulty as if in the open list, which also closes the list.
void StageScroll::ShowDifficulty() const {
  StageUIMgr->DifficultyCheck = true;
  StageUIMgr->ChooseDifficulty(StageUIMgr->curDifficulty);
}

// Returns true if the map opens with this strip. After a stage of the class's own story, that is the class's
// strip, otherwise that of the main story.
bool StageScroll::IsFirst() const {
  const auto& clear = SingleDungeonData::instance().clearStageInfo;
  const E_StageEventType played = clear ? RowOf(clear->ID).stageType : PlayedStage::type;
  const bool isTale = played != E_StageEventType::STORY && played == scStageUIMgr::GetCharacterStageType();
  return isTale != IsMain();
}

bool StageScroll::Open() {
  if (!IsFirst()) {
    OpenBehind();
    return false;
  }
  auto& clear = SingleDungeonData::instance().clearStageInfo;
  if (!clear) {
    const bool wasBesideTheRoad = PlayedStage::type == E_StageEventType::BONUS;
    const StageEventInfo& play =
        RowOf(wasBesideTheRoad ? Main::stageId : scStageUIMgr::GetPlayStage(curScenarioType));
    StageUIMgr->SetStageDifficult(play.stage_difficult);
    OpenOn(play.themeIndex);
    return false;
  }
  const StageEventInfo& cleared = RowOf(clear->ID);
  const StageEventInfo& target = cleared.nextstageid == 0 ? cleared : RowOf(cleared.nextstageid);
  if (target.stageID == 0) return false;
  StageUIMgr->SetStageDifficult(target.stage_difficult);
  const bool staysHere = target.stage_difficult == cleared.stage_difficult;
  if (!staysHere) { // the cleared theme isn't visible any more
    StageUIMgr->UpdateStageInfo(*clear, curScenarioType);
    if (StageUIMgr->GetStageInfo(target.stageID).isLock) StageUIMgr->AddNewStage(target.stageID);
    clear.reset();
    StageUIMgr->UpdateAllTheme();
  }
  OpenOn(staysHere ? cleared.themeIndex : target.themeIndex);
  return staysHere;
}

// Shows this strip and not the other one, and chooses the theme.
void StageScroll::OpenOn(int theme) {
  InitScroll(Themes(), theme);
  StageUIMgr->curScenarioType = curScenarioType;
  toggle->Set(true);
  ScrollItemClicked(theme, theme);
}

// Prepares the hidden strip for the moment when its tab is chosen. The field doesn't change.
void StageScroll::OpenBehind() {
  const StageEventInfo& play = RowOf(scStageUIMgr::GetPlayStage(curScenarioType));
  const bool hasBegun = play.stageType == scStageUIMgr::GetCurrentThemeType(curScenarioType);
  const int theme = hasBegun ? play.themeIndex : 1;
  InitScroll(Themes(), theme);
  if (RowCount() > 0) {
    currentIndex = preStageID = std::clamp(theme, 1, RowCount());
    OpenChosenRow();
    DragFinished();
  }
  if (SingleDungeonData::instance().isSettingNextStage) StageUIMgr->NextStageReady(play.stageType);
}

const ThemeList& StageScroll::Themes() const {
  return StageUIMgr->GetThemeList(curScenarioType, StageUIMgr->GetStageDifficult());
}

int StageScroll::RowCount() const {
  return static_cast<int>(
      std::ranges::count_if(scrollItems, [](auto item) { return item->Object().Active(); }));
}

void StageScroll::InitScroll(const ThemeList& dicInfo, int theme) {
  for (const auto& item : std::exchange(scrollItems, {})) item->Object().Destroy();
  UpdateScroll(dicInfo, theme);
}

void StageScroll::UpdateScroll(const ThemeList& dicInfo, int theme) {
  themeIndex = theme;
  int row = 0;
  for (const auto& [number, records] : dicInfo) {
    if (row == std::ssize(scrollItems)) {
      const Ref<SceneObject> made = LoadTemplate(itemTemplate)->CopyUnder(Object(), SceneObject::Place::Zero);
      made->name = "ScrollItem";
      made->SetLocalPosition(up * (topLine - firstGap - rowHeight / 2 - rowStep * (row - theme + 1)));
      scrollItems.push_back(made->Get<StageScrollItem>());
    }
    scrollItems[row]->Object().SetActive(true);
    scrollItems[row++]->SetScrollItem(records.front());
  }
  for (; row < std::ssize(scrollItems); ++row) scrollItems[row]->Object().SetActive(false);
  ShowGifts();
}

void StageScroll::ShowGifts() const {
  for (const auto& item : scrollItems) item->ShowGift(StageUIMgr->HasGift(curScenarioType, item->newinfo));
}

void StageScroll::UpdateStageScroll(const ThemeList& dicInfo, int theme) {
  UpdateScroll(dicInfo, theme);
  ScrollItemClicked(theme, theme);
}

void StageScroll::ChooseTheme(const ThemeStageInfo& theme) {
  if (!theme.isSelectable && !theme.isClear) return StageUIMgr->ShowLocked();
  ScrollItemClicked(theme.themeIndex, theme.themeIndex);
}

void StageScroll::ScrollItemClicked(int clickedIndex, int stageID) {
  if (RowCount() == 0) return;
  clickedIndex = std::clamp(clickedIndex, 1, RowCount());
  stageID = std::clamp(stageID, 1, RowCount());
  if (clickedIndex - 1 == currentIndex || isClicking) return;
  StopIdleEffect();
  isClicking = true;
  if (prevIndex >= 0 && currentIndex >= 0) {
    scrollItems[prevIndex]->ChangeNameColor(false);
    scrollItems[currentIndex]->ChangeNameColor(true);
  }
  prevIndex = currentIndex;
  currentIndex = clickedIndex;
  for (const Ref<StageIcon>& icon : StageUIMgr->StageIcons) icon->StopAnimation();
  StageUIMgr->SelectTheme(stageID, curScenarioType);
  OpenChosenRow();
  CallLater("ChangeTheme", StageUIMgr->ChangeThemeHideTotalTime() + StageUIMgr->ChangeThemeShowTotalTime());
  preStageID = stageID;
}

// Turns `currentIndex`, a number from 1 until now, into the row's index, and opens the story of that row.
void StageScroll::OpenChosenRow() {
  const int last = RowCount() - 1, before = prevIndex, chosen = --currentIndex;
  if (before >= 0) {
    scrollItems[before]->ReverseItem2();
  } else if (chosen >= last || chosen >= rowsInView) {
    const int rows = chosen - themeIndex - (chosen >= last ? 2 : 0);
    for (const auto& item : scrollItems) item->MoveItem(rowStep * rows);
  }
  scrollItems[chosen]->ForwardItem2();

  // The rows between the previous and the chosen one have to move relative to all others. Move the group that
  // has fewer rows in view.
  constexpr auto down = &StageScrollItem::ForwardItem1, back = &StageScrollItem::ReverseItem1;
  const bool isJustAbove = chosen == scrollTopIndex - 1;
  if (before < chosen && (scrollTopIndex <= before || isJustAbove)) {
    MoveRows(before + 1, chosen, back);
  } else if (before < chosen) {
    MoveRows(0, before, down);
    MoveRows(chosen + 1, last, down);
  } else if (before > chosen && isJustAbove) {
    MoveRows(0, chosen, back);
    MoveRows(before + 1, last, back);
  } else {
    MoveRows(chosen + 1, before, down);
  }
}

void StageScroll::MoveRows(int first, int last, void (StageScrollItem::*move)()) {
  for (int row = first; row <= last; ++row) (*scrollItems[row].*move)();
}

float StageScroll::WayToTop(int row) const {
  return topLine - scrollItems[row]->Top() - Object().LocalPosition().y;
}

void StageScroll::DragFinished() {
  const int count = RowCount();
  if (count == 0) return;
  int top = 0;
  for (int row = 1; row < count; ++row) {
    if (std::abs(WayToTop(row)) < std::abs(WayToTop(top))) top = row;
  }
  // Keep the last rows at the end of the visible part.
  if (const int lastTop = count - rowsInView - IsMain(); top > lastTop)
    top = std::clamp(lastTop + (IsMain() && currentIndex >= lastTop), 0, count - 1);
  MoveToTop(top);
}

// Scrolls the visible strip to its gift. The sign above the strips calls this for both of them.
void StageScroll::ShowGiftAbove() {
  const auto gift = std::ranges::find_if(scrollItems, [](const auto& item) { return item->HasGift(); });
  if (Object().Shown() && gift != scrollItems.end()) MoveToTop(static_cast<int>(gift - scrollItems.begin()));
}

void StageScroll::MoveToTop(int row) {
  const float way = WayToTop(row);
  scrollTopIndex = row;
  scrollView->Stop(); // the rows move instead of the view
  using Item = StageScrollItem;
  for (const auto& item : scrollItems)
    item->PlayTween(Item::eTweenTarget::TT_SCROLLITEM, Item::eTweenDir::TD_FORWARD, 0.3f, way - rowGap);
}

void StageScroll::UpdateItems(bool isOn) {
  Object().SetActive(isOn);
  if (!std::exchange(first, true)) return;
  StageUIMgr->changeTheme = true;
  if (!isOn) return;
  StopIdleEffect();
  StageUIMgr->SelectTheme(preStageID, curScenarioType);
  StageUIMgr->curScenarioType = curScenarioType;
  if (StageUIMgr->ShowIfTaleIsClosed()) return;
  StageUIMgr->ShowFreePlays();
  // This strip's stage to play may have another difficulty than that of the other strip.
  const Difficulty shown = StageUIMgr->curDifficulty;
  StageUIMgr->SetStageDifficult(RowOf(scStageUIMgr::GetPlayStage(curScenarioType)).stage_difficult);
  if (StageUIMgr->curDifficulty != shown) ShowDifficulty();
}
