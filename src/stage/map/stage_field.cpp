// The stage map's field: what it shows of a theme, and how it appears and disappears.
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/touch_area.h"
#include "stage/map/map_pieces.h"
#include "stage/map/sc_stage_ui_mgr.h"
#include "stage/map/stage_icon.h"
#include "stage/map/stage_scroll.h"
#include "stage/map/ui_stage_select_route.h"
#include "tables/stage_event_info.h"
#include "tables/table_manager.h"
#include "ui/widgets/ui_utility.h"

namespace {

// The field leaves to TweenDefaultPos.x - 1000 and comes in from TweenDefaultPos.x + 1000, so it
// has to be wider than the visible part of the map.
constexpr float slideWay = 1000;
constexpr double zoomPause = 0.1;
// These are passed as the forward argument of Play. The tweens of the icons, titles, routes and
// texts run forward to hide and backward to show, so their start values must be the visible state.
constexpr bool hide = true, show = false;

// Accepts a null tween and does nothing, which lets callers pass lists with gaps. The duration set
// here replaces the one the tween had, and it must be set before the tween starts.
void Play(Ref<Tween> tween, bool forward, float seconds) {
  if (!tween) return;
  tween->duration = seconds;
  tween->Play(forward);
}

// Moves the icon as a whole by the tween on its own object, but fades it through the tweens found
// below it. An icon without a position tween still fades, because Play skips null.
void PlayIcon(SceneObject& icon, bool forward, float seconds) {
  Play(icon.Get<PositionTween>(), forward, seconds);
  // Only play fades that run once. Effects on the icon have endless fades of their own.
  for (const Ref<AlphaTween>& fade : icon.GetAllBelow<AlphaTween>())
    if (fade->style == TweenStyle::Once) Play(fade, forward, seconds);
}

// A title without the tween is logged but still returned as null. The lists built from these
// results therefore keep one entry for each title, and Play passes over the empty ones.
template <class T>
Ref<T> TitleTween(const SceneObject& title, std::string_view name, std::size_t index) {
  const Ref<T> tween = title.Get<T>();
  if (!tween) {
    LogMgr::Log(LogEnum::Default, "scStageUIMgr - StageTitleAniSetting - StageTitle {} Component is null {}",
                name, index);
  }
  return tween;
}

} // namespace

void scStageUIMgr::DescribeField(Kind<scStageUIMgr>& kind) {
  using Self = scStageUIMgr;
  kind.Member("StageIcons", &Self::StageIcons);
  kind.Member("BonusStages", &Self::BonusStages);
  kind.Member("StageFieldTweenPosition", &Self::StageFieldTweenPosition);
  kind.Member("StageFieldTweenAlpha", &Self::StageFieldTweenAlpha);
  kind.Member("StageFieldScale", &Self::StageFieldScale);
  kind.Member("StageFieldAlpha", &Self::StageFieldAlpha);
  kind.Member("Route1", &Self::Route1);
  kind.Member("Route2", &Self::Route2);
  kind.Member("RoutePosition", &Self::RoutePosition);
  kind.Member("RouteAlpha", &Self::RouteAlpha);
  kind.Member("StageTitle", &Self::StageTitle);
  kind.Member("StageName", &Self::StageName);
  kind.Member("StageNameAlpha", &Self::StageNameAlpha);
  kind.Member("StageInfoAlpha", &Self::StageInfoAlpha);
  kind.Member("EpisodeClearParent", &Self::EpisodeClearParent);
  kind.Member("StageBlckBGCollider", &Self::StageBlckBGCollider);
  kind.Member("TweenDefaultPos", &Self::TweenDefaultPos);
  kind.Member("BackGroundHideTime", &Self::BackGroundHideTime);
  kind.Member("BackGroundHideDurationTime", &Self::BackGroundHideDurationTime);
  kind.Member("StageIconHideTime", &Self::StageIconHideTime);
  kind.Member("StageIconHideDurationTime", &Self::StageIconHideDurationTime);
  kind.Member("BonusIconHideTime", &Self::BonusIconHideTime);
  kind.Member("BonusIconHideDurationTime", &Self::BonusIconHideDurationTime);
  kind.Member("BackGroundShowTime", &Self::BackGroundShowTime);
  kind.Member("BackGroundShowDurationTime", &Self::BackGroundShowDurationTime);
  kind.Member("StageIconShowTime", &Self::StageIconShowTime);
  kind.Member("StageIconShowDurationTime", &Self::StageIconShowDurationTime);
  kind.Member("BonusIconShowTime", &Self::BonusIconShowTime);
  kind.Member("BonusIconShowDurationTime", &Self::BonusIconShowDurationTime);
  // Operations are called by name from a layout, so this string has to change together with the
  // layouts that use it.
  kind.Operation("FieldEffectOnOff", &Self::FieldEffectOnOff);
  kind.Operation("ShowBonusIcon", &Self::ShowBonusIcon); // no layout calls this
}

// Appends to both lists without clearing them, so it should run once, before the titles are first
// hidden. A second run would enter each tween twice. StageTitle entries must not be null, since
// they are dereferenced here.
void scStageUIMgr::StageTitleAniSetting() {
  for (std::size_t i = 0; i < StageTitle.size(); ++i) {
    stageTitleFades.push_back(TitleTween<AlphaTween>(*StageTitle[i], "TweenAlpha", i));
    stageTitleMoves.push_back(TitleTween<PositionTween>(*StageTitle[i], "TweenPosition", i));
  }
}

// The index is stored at once, but the field is refilled only after the old content is gone.
// CallShowField reads the index when its wait ends, so if theme 3 is chosen while the change to
// theme 2 is still hiding, both pending fills show theme 3.
void scStageUIMgr::SelectTheme(int index, E_ScenarioType type) {
  SetSelectedIndex(type, index);
  // exchange returns the old value, so just the first call takes this exit. Nothing is on the
  // field yet, and the theme is set without any animation.
  if (!std::exchange(isInitialised, true)) return SetStageField(type);
  // Clearing bZoom along with the zoom keeps FieldEffectOnOff in step. If it stayed true, the next
  // toggle would try to zoom in a field that is already back to normal.
  if (std::exchange(bZoom, false)) ZoomInField();
  HideField();
  StartRoutine(CallShowField(type));
}

// Fills the whole field from the stored index of the given type and the current difficulty, so the
// index has to be set before the call. There is no animation in here; callers that want one must
// hide the field first.
void scStageUIMgr::SetStageField(E_ScenarioType type) {
  const int theme = GetSelectedIndex(type);
  const E_StageEventType themeType = type == mainScenario ? E_StageEventType::STORY : GetCharacterThemeType();
  const ThemeStages& stages =
      GetThemeStageList(GetThemeTypeToStageType(themeType), theme, GetStageDifficult());
  // Too many stages is only logged. SetStageIcons runs over the icons and not the stages, so the
  // surplus stages are simply not shown.
  if (stages.size() > StageIcons.size())
    LogMgr::LogError(LogEnum::Default, "StageIcons.Length < infos.Count");
  SetStageIcons(stages);
  UpdateRoute(themeType, theme, false);
  UpdateEpisodeCleraPercentage(stages, type);
  // What follows reads stages.front(), which an empty list doesn't have. By now the icons have
  // been given blank records and both routes are closed.
  if (stages.empty()) return;
  SetBonusIcons(type);
  UpdateThemeReward(stages.front().stageID - 1);
  StageName->SetText(stages.front().stageName);
  ShowGround(theme);
}

// Themes count from 1 and reuse the pictures in turn: with 4 pictures, theme 4 takes index 3 and
// theme 5 takes index 0 again. themeGrounds must not be empty, as its size is the divisor, and
// lights needs an entry for each difficulty.
void scStageUIMgr::ShowGround(int theme) const {
  themeGround->texture = themeGrounds.at(static_cast<std::size_t>(theme - 1) % themeGrounds.size());
  themeGround->color = lights.at(static_cast<std::size_t>(curDifficulty));
}

// Icons beyond the list get a default record, so nothing of the previous theme stays behind. With
// 2 stages and 3 icons, the third icon is reset.
void scStageUIMgr::SetStageIcons(const ThemeStages& stages) {
  for (std::size_t i = 0; i < StageIcons.size(); ++i)
    StageIcons[i]->SetStageIcon(i < stages.size() ? stages[i] : ThemeStageInfo());
}

// Shows the bonus stages, which only the story has.
void scStageUIMgr::SetBonusIcons(E_ScenarioType type) {
  const ThemeStages stages = type == mainScenario
                                 ? GetThemeBonusStageList(GetSelectedIndex(type), GetStageDifficult())
                                 : ThemeStages();
  // For a character theme the list is empty, so this loop resets the bonus icons left from the
  // story.
  for (std::size_t i = 0; i < BonusStages.size(); ++i)
    BonusStages[i]->SetStage(i < stages.size() ? stages[i] : ThemeStageInfo());
}

// Asks the icons themselves whether they are open, so SetBonusIcons has to run first, as it does
// in StageScroll::EndReturn.
void scStageUIMgr::HighlightBonusStages() const {
  for (const Ref<BonusStage>& icon : BonusStages) {
    if (icon->IsOpen())
      UI_StageEffectList::instance->PlayEffect(icon->Object(), E_UIStageSelectEffect::BONUSOPEN);
  }
}

void scStageUIMgr::PlayRouteTo(int stageIndex) const {
  // A route is named by the stage it leads to: Route1 ends at stage 2 and Route2 at stage 3. Stage
  // 1 has no route before it, so it and other numbers do nothing.
  const Ref<SceneObject> object = stageIndex == 2 ? Route1 : stageIndex == 3 ? Route2 : nullptr;
  if (!object) return;
  const Ref<UI_StageSelectRoute> route = object->Get<UI_StageSelectRoute>();
  route->PlayDirection(true, true);
  route->StartUVAnimation();
}

void scStageUIMgr::UpdateRoute(E_StageEventType type, int themeIndex, bool /*direction*/) {
  const ThemeStages& stages =
      GetThemeStageList(GetThemeTypeToStageType(type), themeIndex, GetStageDifficult());
  // A route joins stages[next - 1] to stages[next], hence the start at 1. With 2 stages, Route1
  // joins entries 0 and 1, while Route2 finds next = 2 outside the list and is closed. An empty
  // list closes both.
  std::size_t next = 1;
  for (const Ref<SceneObject>& object : {Route1, Route2}) {
    const Ref<UI_StageSelectRoute> route = object->Get<UI_StageSelectRoute>();
    if (next < stages.size()) {
      route->SetRoute(stages[next].iconState == ThemeStageInfo::E_StageIconState::CLEAR,
                      stages[next - 1].isClear, stages[next].isLock);
    } else {
      route->Close();
    }
    ++next;
  }
}

// Here total is the number of stars won and most the number that can be won, so 6 of 9 reads "6/9"
// and leaves a third of the gauge covered.
void scStageUIMgr::UpdateEpisodeCleraPercentage(const ThemeStages& infoList, E_ScenarioType) {
  const int total = EarnedStars(infoList), most = MostStars(infoList);
  FindWidget<Label>(*EpisodeClearParent, "spt_Star/lbl_StarCount")->SetText(Format("{0}/{1}", total, most));
  // The sprite covers the stars that aren't won yet.
  FindWidget<Sprite>(*EpisodeClearParent, "spt_GageBG/spt_Gage_Move")->SetFill(1 - Share(total, most));
}

// With the stage to play in theme 4, a selected theme 6 becomes 4 and a selected theme 2 stays.
// The corrected index is stored before the strip is updated, because the strip is given that
// index.
void scStageUIMgr::SetStageScroll(E_ScenarioType type) {
  const StageEventInfo& play =
      TableManager::instance->stageEventBaseData.GetStageEventData(GetPlayStage(type));
  // At the difficulty of the stage to play, the themes after that stage's theme are still locked.
  if (play.stage_difficult == GetStageDifficult())
    SetSelectedIndex(type, std::min(play.themeIndex, GetSelectedIndex(type)));
  // The comparison gives 0 for the story's strip and 1 for the other. A map with fewer strips
  // skips the update.
  const std::size_t strip = type != mainScenario;
  if (strip < scrolls.size())
    scrolls[strip]->UpdateStageScroll(GetThemeList(type, GetStageDifficult()), GetSelectedIndex(type));
}

// The three parts run side by side, each with its own delay, so the longest delay plus duration
// counts and not the sum. Parts of 0.2 + 0.3, 0 + 0.4 and 0.1 + 0.5 seconds give 0.6.
float scStageUIMgr::ChangeThemeHideTotalTime() const {
  return std::max({BackGroundHideTime + BackGroundHideDurationTime,
                   StageIconHideTime + StageIconHideDurationTime,
                   BonusIconHideTime + BonusIconHideDurationTime});
}

float scStageUIMgr::ChangeThemeShowTotalTime() const {
  return std::max({BackGroundShowTime + BackGroundShowDurationTime,
                   StageIconShowTime + StageIconShowDurationTime,
                   BonusIconShowTime + BonusIconShowDurationTime});
}

// Starts the three parts together and returns at once. A caller that needs the field gone must
// wait for ChangeThemeHideTotalTime, as CallShowField does.
void scStageUIMgr::HideField() {
  StartRoutine(HideBG());
  StartRoutine(HideStageIcon());
  StartRoutine(HideBonusIcon());
}

void scStageUIMgr::ShowField() {
  StartRoutine(ShowBG());
  StartRoutine(ShowStageIcon());
}

Routine scStageUIMgr::CallShowField(E_ScenarioType type) {
  // Waiting for the slowest part keeps the new theme's icons and texts from appearing on the old
  // field while it is still leaving.
  co_await Seconds(ChangeThemeHideTotalTime());
  SetStageField(type);
  ShowField();
}

// Both offsets count from TweenDefaultPos, so repeated slides don't add up. The start position is
// set first because the tween is given only its goal; this also lets ShowBG jump from the left
// side to the right one.
void scStageUIMgr::SlideField(float fromX, float toX, float seconds) {
  SceneObject& field = StageFieldTweenPosition->Object();
  field.SetLocalPosition(TweenDefaultPos + right * fromX);
  BeginTween<PositionTween>(field, TweenDefaultPos + right * toX, seconds);
}

Routine scStageUIMgr::HideBG() {
  co_await Seconds(BackGroundHideTime);
  SlideField(0, -slideWay, BackGroundHideDurationTime);
}

Routine scStageUIMgr::ShowBG() {
  co_await Seconds(BackGroundShowTime);
  SlideField(slideWay, 0, BackGroundShowDurationTime);
}

// Hiding and showing share this list, so whatever is hidden here also comes back. The title lists
// may hold null entries.
void scStageUIMgr::PlayStageIcons(bool forward, float seconds) {
  for (const auto& icon : StageIcons) PlayIcon(icon->Object(), forward, seconds);
  for (const auto& tween : stageTitleMoves) Play(tween, forward, seconds);
  for (const auto& tween : stageTitleFades) Play(tween, forward, seconds);
  for (const auto& tween : RoutePosition) Play(tween, forward, seconds);
  for (const auto& tween : RouteAlpha) Play(tween, forward, seconds);
}

Routine scStageUIMgr::HideStageIcon() {
  co_await Seconds(StageIconHideTime);
  PlayStageIcons(hide, StageIconHideDurationTime);
}

Routine scStageUIMgr::ShowStageIcon() {
  co_await Seconds(StageIconShowTime);
  PlayStageIcons(show, StageIconShowDurationTime);
  // These texts are hidden by HideBonusIcon, not by HideStageIcon, but they return together with
  // the stage icons.
  Play(StageNameAlpha, show, StageIconShowDurationTime);
  Play(StageInfoAlpha, show, StageIconShowDurationTime);
  Play(stageClearCountFade, show, BonusIconHideDurationTime);
}

Routine scStageUIMgr::HideBonusIcon() {
  co_await Seconds(BonusIconHideTime);
  for (const auto& fade : {StageNameAlpha, StageInfoAlpha, stageClearCountFade})
    Play(fade, hide, BonusIconHideDurationTime);
}

Routine scStageUIMgr::ShowBonusIcon() {
  co_await Seconds(BonusIconShowTime);
  for (const auto& icon : BonusStages) PlayIcon(icon->Object(), show, BonusIconShowDurationTime);
}

// The flag flips at once, not when the routine ends, so a second call during the pause already
// takes the opposite direction.
void scStageUIMgr::FieldEffectOnOff() {
  StartRoutine(bZoom ? EventHideStageInfo() : EventShowStageInfo());
  bZoom = !bZoom;
}

Routine scStageUIMgr::EventShowStageInfo() {
  ZoomOutField();
  co_await Seconds(zoomPause);
}

Routine scStageUIMgr::EventHideStageInfo() {
  // Here the pause comes before the zoom, while EventShowStageInfo zooms first and pauses after.
  co_await Seconds(zoomPause);
  ZoomInField();
}

// One flag drives all three, so the collider is on exactly while the field is zoomed out. Both
// tweens run backward from where they are when the field zooms in.
void scStageUIMgr::Zoom(bool out) {
  StageBlckBGCollider->SetEnabled(out);
  StageFieldScale->Play(out);
  StageFieldAlpha->Play(out);
}
