/*
 * Draws one stage on the map, answers clicks on it and plays the animations for a stage that has
 * just been opened or cleared. SetStageIcon stores a record and derives the resting look from it;
 * clicks are judged by that stored record and passed on to the manager. The two direction routines
 * change the look step by step but leave the stored record alone, so callers set the final record
 * once the routine is over. The effects come from a list shared with the other icons, which is why
 * an icon checks whether an effect is its own before stopping it.
 */
#include "stage/map/stage_icon.h"

#include "core/global_util.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/widgets/sprite.h"
#include "stage/map/sc_stage_ui_mgr.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/rows/monster_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(StageIcon);

using enum E_UIStageSelectEffect;
using State = ThemeStageInfo::E_StageIconState;

namespace {

constexpr int resting = 0, opening = 3, clearing = 4; // the animator's "DirectionState"

// Decides both whether the stage's picture is shown and whether a click selects it, so the two
// can't drift apart.
bool CanBePlayed(const ThemeStageInfo& stage) {
  return stage.iconState == State::SELECTED || stage.iconState == State::CLEAR;
}

const UI_StageEffectList& Effects() {
  return *UI_StageEffectList::instance;
}

// Returns the effect's object so that the caller can hide it again when its time is over.
Ref<SceneObject> ShowEffect(E_UIStageSelectEffect type, Ref<SceneObject> parent) {
  Effects().PlayEffect(parent, type);
  return Effects().GetEffect(type);
}

} // namespace

void StageIcon::Describe(Kind<StageIcon>& kind) {
  kind.Member("StageUIMgr", &StageIcon::StageUIMgr);
  kind.Widget(".", &StageIcon::animator);
  kind.Widget("Container", &StageIcon::container);
  kind.Widget("Container/Lock", &StageIcon::lock);
  kind.Widget("Container/Clear", &StageIcon::clear);
  kind.Widget("Container/Forbidden", &StageIcon::forbidden);
  kind.Widget("Container/Selected", &StageIcon::selected);
  kind.Widget("Container/Icon", &StageIcon::icon);
  kind.Operation("OnClickStageSelect", &StageIcon::OnClickStageSelect);
}

// Frames and stars are collected in the same order, so index i in one list belongs to index i in
// the other. SetStar and the star animation rely on this.
void StageIcon::OnCreate() {
  starFrames = UI_Utility<Sprite>::GetUIComponents(Object(), ThemeStageInfo::mostStars, "Container/Star{0}");
  stars = UI_Utility<Sprite>::GetUIComponents(Object(), ThemeStageInfo::mostStars, "Container/Star{0}/Star");
  SetStar(0, false);
}

void StageIcon::SetStageIcon(const ThemeStageInfo& info) {
  themeStageInfo = info;
  // Without a matching row the sprite keeps its earlier picture, and only its visibility follows
  // the new record.
  if (const auto* monster = TableManager::instance->tableBaseMonster.GetData(info.stageIconID))
    CommonMethod::SetSprite(icon, monster->sprite_name_1);
  SetStar(info.clearGrade, info.isClear);
  SetSpriteBG(icon, CanBePlayed(info));
  SetSpriteBG(lock, info.iconState == State::LOCK);
  SetSpriteBG(clear, info.iconState == State::CLEAR);
  SetSpriteBG(forbidden, info.iconState == State::FORBIDDEN);
  SetSpriteBG(selected, info.iconState == State::SELECTED);

  // While a clear result is still waiting to be shown, the next stage isn't marked here, since the
  // return sequence presents it. An icon that is neither next nor holding the effect must leave it
  // alone, or it would stop it on another icon.
  const bool isNext = info.stageID == scStageUIMgr::GetPlayStage(StageUIMgr->curScenarioType) &&
                      !SingleDungeonData::instance().clearStageInfo;
  // Also stop the effect if this icon still has it from a stage of another difficulty.
  if (isNext || Effects().GetEffect(STAGEOPENIDLE)->Parent() == container)
    Effects().PlayEffect("Container", Object(), STAGEOPENIDLE, isNext);
}

// For a cleared stage of grade 2, stars 0 and 1 light up and star 2 shows its empty frame. A stage
// that isn't cleared shows no frames either, whatever its grade.
void StageIcon::SetStar(int clearGrade, bool isClear) {
  for (int i = 0; i < std::ssize(stars); ++i) {
    SetShown(starFrames[i], isClear);
    SetShown(stars[i], isClear && clearGrade > i);
  }
}

void StageIcon::SetSpriteBG(Ref<Sprite> sprite, bool visible) const {
  sprite->SetEnabled(visible);
  // Flips between two colours, so the colour changes even when the visibility doesn't. A colour
  // set from elsewhere is lost at the next call.
  sprite->color = sprite->color == Color() ? updateColor : Color();
}

// The two passing looks show the old and the new sprite together for the animator to work on:
// Opening has lock and selected, Clearing has selected and clear.
void StageIcon::SetBG(Look state) {
  using enum Look;
  SetSpriteBG(forbidden, false);
  SetSpriteBG(icon, state != Locked);
  SetSpriteBG(selected, state == Open || state == Opening || state == Clearing);
  SetSpriteBG(clear, state == Cleared || state == Clearing);
  SetSpriteBG(lock, state == Locked || state == Opening);
}

void StageIcon::StopAnimation() {
  animator->Set("DirectionState", resting);
}

void StageIcon::OnClickStageSelect() {
  if (!CanBePlayed(themeStageInfo)) return StageUIMgr->ShowLocked();
  // A cleared stage doesn't normally show the selected sprite, so it flashes for 0.2 seconds. A
  // stage in the SELECTED state must not do this, because the routine ends by turning that sprite
  // off.
  if (themeStageInfo.iconState == State::CLEAR) StartRoutine(ShowSelectEffect());
  StageUIMgr->SelectStage(themeStageInfo.stageID, themeStageInfo.clearGrade);
}

Routine StageIcon::ShowSelectEffect() {
  selected->SetEnabled(true);
  co_await Seconds(0.2);
  selected->SetEnabled(false);
}

// The record is taken by value because the routine outlives the call that starts it.
Routine StageIcon::_ShowDirectionEffect(E_UIStageSelectEffect type, ThemeStageInfo info) {
  const bool opens = type == STAGEOPEN;
  const Ref<SceneObject> effect = ShowEffect(type, container);
  // The steps are shares of the effect's length. For a clear effect of 2 seconds, the sound comes
  // at 0.6, the final look at 1.0, the stars at 1.4 and the end at 2.0.
  const double length = Effects().GetEffectWaitTime(type);
  animator->Reset();
  animator->Set("DirectionState", opens ? opening : clearing);
  SetBG(opens ? Look::Opening : Look::Clearing);
  co_await Seconds(0.3 * length);

  if (opens) ShowEffect(STAGEOPENIDLE, container);
  SoundManager::Play(type == STAGECLEAR ? SoundDefine::FX::STAGECLEAR : SoundDefine::FX::STAGEOPEN);
  co_await Seconds(0.2 * length);

  SetBG(opens ? Look::Open : Look::Cleared);
  if (type == STAGECLEAR) {
    co_await Seconds(0.2 * length);
    // Started without waiting, so the stars may still be running when this routine ends.
    StartRoutine(_ShowStarDirection(info.clearGrade, true));
  }
  co_await Seconds((type == THEMEOPEN ? 0.7 : 0.3) * length);
  StopAnimation();
  // Hides only the effect of the change itself; the idle effect of a newly opened stage stays on.
  SetShown(effect, false);
}

Routine StageIcon::_ShowStarDirection(int clearGrade, bool newData) {
  // The old grade is read from the stored record, so with newData false this must run before
  // SetStageIcon brings in the new grade.
  const int old = newData ? 0 : themeStageInfo.clearGrade;
  // The grade is used as a bound for indexing stars and starFrames, so it can't be allowed past
  // their number.
  clearGrade = std::min(clearGrade, ThemeStageInfo::mostStars);
  if (!newData) LogMgr::Log(LogEnum::Default, "[StageIcon : _ShowStarDirection] Check old Data");
  if (newData || clearGrade > old) {
    std::vector<Ref<SceneObject>> effects;
    if (clearGrade == ThemeStageInfo::mostStars)
      effects.push_back(ShowEffect(STAGEGRADESTARTCOMPLETE, container));
    for (const Ref<Sprite>& frame : starFrames) SetShown(frame, true);
    // From grade 1 to 3, this lights stars 1 and 2 with the effects one and two places after
    // STAGEGRADESTAR_001. The star effects must therefore stay consecutive in the enum.
    for (int star = old; star < clearGrade; ++star) {
      const auto type = static_cast<E_UIStageSelectEffect>(static_cast<int>(STAGEGRADESTAR_001) + star);
      effects.push_back(ShowEffect(type, starFrames[star]->Object()));
      SetShown(stars[star], true);
    }
    SoundManager::Play(SoundDefine::FX::STAGECLEARSTAR);
    // The first effect sets the wait for the whole group: the completion effect at full grade,
    // otherwise that of the first new star. The list is empty for a new clear of grade 0.
    co_await Seconds(effects.empty() ? 0 : GlobalUtil::GetParticleSystemDuration(effects.front()));
    for (const Ref<SceneObject>& effect : effects) SetShown(effect, false);
  }
  co_await NextFrame();
}
