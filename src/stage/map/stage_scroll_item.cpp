/*
 * Fills one row of a theme strip and animates it. SetScrollItem keeps a copy of the theme's
 * record, and a click hands that copy to the strip above, which decides what to choose. A row has
 * two positions that add up: its own object moves along with the whole strip, while the main item
 * inside it shifts to make room for the stories of other rows. Moves are relative to where the row
 * stands at that moment, so the strip passes distances and not target heights.
 */
#include "stage/map/stage_scroll_item.h"

#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "stage/map/stage_scroll.h"

COMPONENT(StageScrollItem);

namespace {

void SpriteActive(Ref<Sprite> sprite, bool active) {
  // A sprite that the row's layout lacks is skipped. The alpha goes back to 1 even when the sprite
  // is switched off, so an earlier fade doesn't show when it is enabled again.
  if (!sprite) return;
  sprite->SetEnabled(active);
  sprite->SetAlpha(1);
}

void BGActive(Ref<Sprite> bg, Ref<Sprite> flag, bool active) {
  SpriteActive(bg, active);
  SpriteActive(flag, active);
}

} // namespace

void StageScrollItem::Describe(Kind<StageScrollItem>& kind) {
  using Self = StageScrollItem;
  kind.Member("selectedColor", &Self::selectedColor);
  kind.Member("otherColor", &Self::otherColor);
  kind.Member("openHeadLine", &Self::openHeadLine);
  kind.Widget("ScrollMainItem", &Self::scrollMainItem);
  kind.Widget("ScrollMainItem", &Self::animator);
  kind.Widget("ScrollMainItem/Gift", &Self::gift);
  kind.Widget("ScrollMainItem/ScrollMainItemLabel", &Self::name);
  kind.Widget("ScrollMainItem/SpriteNumber/Label", &Self::index);
  kind.Widget("ScrollMainItem/ScrollSubItem", &Self::childTweenPosition);
  kind.Widget("ScrollMainItem/ScrollSubItem/ScrollSubItemLabel", &Self::desc);
  kind.Widget("ScrollMainItem/SpritePlaying", &Self::openBG);
  kind.Widget("ScrollMainItem/SpriteFlagPlaying", &Self::openFlag);
  kind.Widget("ScrollMainItem/SpriteForbidden", &Self::closeBG);
  kind.Widget("ScrollMainItem/SpriteFlagForbidden", &Self::closeFlag);
  kind.Widget("ScrollMainItem/SpriteComplete", &Self::clearBG);
  kind.Widget("ScrollMainItem/SpriteFlagComplete", &Self::clearFlag);
  kind.Operation("OnClick", &Self::OnClick);
}

void StageScrollItem::SetScrollItem(const ThemeStageInfo& info) {
  newinfo = info;
  index->SetText(std::to_string(info.themeIndex));
  name->SetText(info.themeName);
  desc->SetText(info.themeStory);
  // A cleared theme looks cleared even if it is selectable too. Only a theme with neither flag
  // looks locked.
  SetBG(info.isClear ? Look::Cleared : info.isSelectable ? Look::Open : Look::Locked);
}

// Clearing and Opening are transitions that enable two looks at once: open with cleared, and open
// with locked. The animation needs both pictures to lead from one to the other.
void StageScrollItem::SetBG(Look state) {
  using enum Look;
  BGActive(openBG, openFlag, state == Open || state == Clearing || state == Opening);
  BGActive(closeBG, closeFlag, state == Locked || state == Opening);
  BGActive(clearBG, clearFlag, state == Cleared || state == Clearing);
}

void StageScrollItem::ChangeNameColor(bool bSelected) {
  name->color = bSelected ? selectedColor : otherColor;
}

void StageScrollItem::OnClick() {
  Object().GetAbove<StageScroll>()->ChooseTheme(newinfo);
}

void StageScrollItem::PlayTween(eTweenTarget target, eTweenDir dir, float duration, float delta) {
  // Each target except the story moves the whole row by delta, upwards if it is positive, and
  // ignores the direction.
  if (target != eTweenTarget::TT_SCROLLSUBITEM) {
    BeginTween<PositionTween>(Object(), Object().LocalPosition() + up * delta, duration);
    return;
  }
  const bool out = dir == eTweenDir::TD_FORWARD;
  // Hide the closed story, or it would be visible behind its row and count as part of the list.
  const Ref<SceneObject> story = childTweenPosition->Object();
  story->SetActive(true);
  // The story has to be active while it slides in either direction, so it is hidden only when the
  // way back has finished.
  childTweenPosition->finished.Set([story, out] { story->SetActive(out); });
  childTweenPosition->duration = duration;
  childTweenPosition->Play(out);
}

void StageScrollItem::MoveItem(float delta) {
  Object().SetLocalPosition(Object().LocalPosition() + up * delta);
}

// Shifts only the main item, so the row's own position, which the strip scrolls by, stays as it
// was.
void StageScrollItem::MoveRow(float delta) {
  BeginTween<PositionTween>(*scrollMainItem, scrollMainItem->LocalPosition() + up * delta, 0.3f);
}

// For a row at height 50 whose main item made room by moving down 95, the top is 50 - 95 + 47.5 =
// 2.5.
float StageScrollItem::Top() const {
  return Object().LocalPosition().y + scrollMainItem->LocalPosition().y + subScrollItemHeight / 2;
}

Routine StageScrollItem::_ShowEffect(E_UIStageSelectEffect type) {
  // These are the values of the animator's DirectionState. Each effect other than THEMECLEAR is
  // shown as an opening.
  constexpr int opening = 1, clearing = 2;
  const bool clears = type == E_UIStageSelectEffect::THEMECLEAR;
  const Ref<UI_StageEffectList> effects = UI_StageEffectList::instance;
  SetBG(clears ? Look::Clearing : Look::Opening);
  effects->PlayEffect("ScrollMainItem", Object(), type, true);
  const double length = effects->GetEffectWaitTime(type);
  animator->Reset();
  animator->Set("DirectionState", clears ? clearing : opening);
  // The sound comes halfway through the effect: with a length of 2 seconds, it plays after 1
  // second and the effect stops after another.
  co_await Seconds(length / 2);
  SoundManager::Play(clears ? SoundDefine::FX::EPISODECLEAR : SoundDefine::FX::EPISODEOPEN);
  co_await Seconds(length / 2);
  effects->StopEffect(type, false);
}
