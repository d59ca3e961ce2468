/*
 * Runs the demon form button through charging, ready and active. AccumCharge fills the gauge, and
 * ShowCharge makes the button ready once the gauge is full and the form is unlocked. A click
 * passes a series of checks and calls Transform, after which OnFrame empties the gauge over the
 * form's duration. During that time isActivateShinmu keeps new charge from changing the gauge.
 * Fields and stages differ in where the hero and its status come from.
 */
#include "hud/ui_shinmu.h"

#include "combat/fight_director.h"
#include "combat/heroes/online_hero.h"
#include "combat/heroes/pc_state_manager.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/skills/skill_info.h"
#include "combat/team/character_manager.h"
#include "combat/units/unit_data.h"
#include "core/global_util.h"
#include "core/settings/edition.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/base/game_time.h"
#include "engine/base/number.h"
#include "engine/widgets/button.h"
#include "engine/widgets/touch_area.h"
#include "hud/hud_hooks.h"
#include "hud/hud_widgets.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "player/stats/status_data.h"
#include "tables/rows/character_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"

COMPONENT(UI_Shinmu);

namespace {

constexpr double pressSkillBtnDuration = 1;
constexpr float gaugeLightSeconds = 10; // length of the light's animation

const StatusData* StatusOfHero() {
  // In the field the status comes from the user's record and always exists; in a stage it belongs
  // to the unit and may be null.
  if (GlobalUtil::GetCheckWorldmap()) return &UserInfo::instance().GetCurrentCharacterStatusData();
  const auto hero = OfStageHero<UnitData>();
  return hero ? hero->statusData.get() : nullptr;
}

} // namespace

void UI_Shinmu::Describe(Kind<UI_Shinmu>& kind) {
  kind.Widget("btn_Shinmu", &UI_Shinmu::button);
  kind.Widget("btn_Shinmu/spt_ChargeGage", &UI_Shinmu::chargeGauge);
  kind.Widget("btn_Shinmu/spt_SmallText", &UI_Shinmu::smallTextSprite);
  kind.Widget("btn_Shinmu/Lock", &UI_Shinmu::lock);
  kind.Widget("btn_Shinmu/spt_LargeText", &UI_Shinmu::largeTextSprite);
  kind.Widget("btn_Shinmu/ReadyLight", &UI_Shinmu::effectReadyLight);
  kind.Widget("btn_Shinmu/ActiveLight", &UI_Shinmu::effectActiveLight);
  kind.Widget("btn_Shinmu/GaugeLight", &UI_Shinmu::effectGaugeLight);
  kind.Widget("btn_Shinmu/DeactiveLight", &UI_Shinmu::inactiveLightEffect);
}

void UI_Shinmu::OnCreate() {
  instance = *this;
  SetDrawn(smallTextSprite, false);
  SetDrawn(largeTextSprite, false);
  // Gives the gauge and the lights their initial, empty state.
  Cancel();

  TouchArea& listener = button->Object().GetOrAdd<TouchArea>();
  listener.click.Add(*this, [this] { OnClickBtnShinmu(); });
  listener.press.Add(*this, [this] { OnPressBtnShinmu(true); });
  listener.release.Add(*this, [this] { OnPressBtnShinmu(false); });
}

void UI_Shinmu::OnStart() {
  if (IsKwEdition()) VisibleDemonform(false);
}

void UI_Shinmu::OnFrame() {
  // The lock is still drawn although the form has been unlocked. Passing the current fill again
  // removes it and, if the gauge is already full, makes the button ready.
  if (lock->Active() && !IsDemonFormLocked()) ShowCharge(FillOf(chargeGauge));
  if (!isActivateShinmu) return;
  // With a coolTime of 20 and 5 seconds left, the gauge stands at 0.25. When nothing is left, the
  // active state ends and charging works again.
  const float left = Share(static_cast<float>(gaugeEndTime - Time().time), coolTime);
  SetFill(chargeGauge, left);
  isActivateShinmu = left > 0;
}

bool UI_Shinmu::IsFull() const {
  return FillOf(chargeGauge) >= 1;
}

void UI_Shinmu::SetIsEnabled(bool value) {
  // Below a full gauge this does nothing, whether the value is true or false.
  if (!IsFull()) return;
  button->SetTouchable(value);
  SetDrawn(smallTextSprite, value);
}

void UI_Shinmu::VisibleDemonform(bool isVisible) {
  SetShown(button, isVisible);
}

void UI_Shinmu::AccumCharge(float charge) {
  if (FightDirector::instance && FightDirector::instance->IsFinishing()) return;
  // In the field the charge is a total and replaces the fill; in a stage it is added. With
  // accumulationMax at 200 and a gauge at 0.5, a charge of 50 gives 0.25 in the field and 0.75 in
  // a stage.
  ShowCharge((GlobalUtil::GetCheckWorldmap() ? 0 : FillOf(chargeGauge)) + Share(charge, accumulationMax));
}

void UI_Shinmu::ShowCharge(float fill) {
  if (isActivateShinmu) return;
  SetFill(chargeGauge, fill);
  lock->SetActive(IsDemonFormLocked());
  // While locked, the gauge fills but the button doesn't become ready and no sound plays.
  if (lock->Active()) return;
  // Remembers whether the gauge was full at the last call, so the sound plays when it becomes full
  // and not at each further charge.
  const bool wasReady = std::exchange(hasPlayedFullSound, IsFull());
  if (!hasPlayedFullSound) return;
  SetIsEnabled(true);
  EnableReadyEffect(true);
  EnableActiveEffect(false);
  if (!wasReady) SoundManager::Play(SoundDefine::FX::TRANSFORM_FULLCHARGE);
}

void UI_Shinmu::DecreaseShinmu(std::uint32_t durationTime) {
  coolTime = static_cast<float>(durationTime);
  // Stores the end as a point in time, so the gauge is computed from the clock and doesn't add up
  // frame errors.
  gaugeEndTime = Time().time + coolTime;
  isActivateShinmu = true;
  SetFill(chargeGauge, 1);
}

void UI_Shinmu::Cancel() {
  isActivateShinmu = false;
  SetFill(chargeGauge, 0);
  SetDrawn(smallTextSprite, false);
  EndReleaseEffect();
}

void UI_Shinmu::EndReleaseEffect() {
  // Hides the light directly, because EnableReadyEffect ignores calls while the form is active.
  SetShown(effectReadyLight, false);
  EnableActiveEffect(false);
  EnableDeactiveEffect(false);
  hasPlayedFullSound = false;
}

void UI_Shinmu::EnableReadyEffect(bool isEnabledEffect) {
  if (!isActivateShinmu) SetShown(effectReadyLight, isEnabledEffect);
}

void UI_Shinmu::EnableActiveEffect(bool isEnabledEffect) {
  SetShown(effectActiveLight, isEnabledEffect);
  SetShown(effectGaugeLight, isEnabledEffect);
}

void UI_Shinmu::EnableDeactiveEffect(bool isEnabledEffect) {
  SetShown(inactiveLightEffect, isEnabledEffect);
}

bool UI_Shinmu::CheckDie() {
  // A hero that doesn't exist counts as dead, here and in a stage, which blocks the
  // transformation.
  if (GlobalUtil::GetCheckWorldmap()) return !OwnFieldHero() || OwnFieldHero()->IsDead();
  const auto hero = OfStageHero<UnitData>();
  return !hero || hero->hp <= 0;
}

bool UI_Shinmu::CheckPossibleTransform() {
  if (GlobalUtil::GetCheckWorldmap()) {
    const auto hero = OwnFieldHero();
    return hero && hero->CheckPossibleDemonform();
  }
  const auto machine = OfStageHero<PC_StateManager>();
  return machine && machine->CheckPossibleDemonform();
}

void UI_Shinmu::OnClickBtnShinmu() {
  // The order decides which message appears: a locked form is reported before a gauge that isn't
  // full.
  if (IsDemonFormLocked()) return ShowTooltipText("IDS_NoUse_Superman");
  if (!IsFull()) return ShowTooltipText("IDS_Superman_NotFull");
  if (RefuseFightInTown()) return;
  if (CheckDie()) return;
  if (!CheckPossibleTransform()) return LogMgr::LogWarning(LogEnum::Default, "Not Change Demonform !!!!");
  // The field hero reports the change, and the display below starts without waiting for an answer.
  if (const auto hero = OwnFieldHero(); hero && WorldMap_PacketManager::instance) hero->SendHeroTransform();
  Transform();
  EndDemonFormGuide();
}

void UI_Shinmu::Transform() {
  SetDrawn(smallTextSprite, false);
  // Must come before DecreaseShinmu, which sets the active flag; after that this call would have
  // no effect.
  EnableReadyEffect(false);
  EnableActiveEffect(true);
  EnableDeactiveEffect(false);

  const StatusData* status = StatusOfHero();
  const float lifetime = status ? status->GetDemonformLifeTime() : 0;
  if (!GlobalUtil::GetCheckWorldmap()) CharacterManager::instance->ActivateDemonForm();
  // Fractions of a second are cut off: a lifetime of 12.7 runs as 12.
  DecreaseShinmu(Truncate<std::uint32_t>(lifetime));
  if (const auto gaugeLightAnimation = effectGaugeLight->Get<Animator>()) {
    // Stretches the animation to the form's duration: for 20 seconds the speed is 0.5. It relies
    // on the coolTime that DecreaseShinmu has just set.
    gaugeLightAnimation->speed = Share(gaugeLightSeconds, coolTime);
  }
}

void UI_Shinmu::OnPressBtnShinmu(bool isPress) {
  // Both a release and a new press cancel the wait, so the description appears only after an
  // unbroken hold.
  hold.Stop();
  if (isPress) hold = StartRoutine(DescribeWhenHeld());
}

Routine UI_Shinmu::DescribeWhenHeld() {
  // Counts real time, so slowed or paused game time doesn't lengthen the hold.
  co_await RealSeconds(pressSkillBtnDuration);
  const auto* leader =
      TableManager::instance->tableBaseCharacter.GetData(UserInfo::instance().Account().LeaderCharater);
  // The text describes the demon form skill of the account's leader, and is left out if the leader
  // has no row.
  if (leader) SetTooltipBalloon(SkillDescription(leader->demonformID));
}

void UI_Shinmu::SetTooltipBalloon(std::string_view text) {
  ShowBalloon(Object().Find("btn_Shinmu/TooltipBalloon"), text);
}
