/*
 * Drives the feedback of a held charge button. Start marks the press, ShowCharging runs in each
 * frame and begins the sound and first effect once the press is too long for a click, and ShowFull
 * switches to the effects of a full charge. Release and StopSound end the two halves separately.
 */
#include "combat/heroes/charge_effects.h"

#include "combat/units/unit_controller.h"
#include "combat/units/unit_data.h"
#include "core/effects/effect_manager.h"
#include "core/global_util.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "hud/ui_buttons.h"

namespace {

void Hold(const UnitController& hero, Ref<SceneObject>& effect, EffectType type) {
  // Makes the call harmless in each frame: an effect already held is kept.
  if (effect) return;
  effect = UnitController::FetchEffectOptionIgnore(type, hero.effectPos->Position(), hero.Object().Rotation(),
                                                   false);
  if (effect) effect->SetParent(hero.Object());
}

} // namespace

void ChargeEffects::Start(double time) {
  startChargeTime = time;
  hasSoundStarted = false;
}

std::optional<float> ChargeEffects::ShowCharging(const UnitController& hero, Ref<UI_Buttons> pad,
                                                 double now) {
  const auto held = static_cast<float>(now - startChargeTime);
  if (held <= GlobalDefine::Time::BUTTON_CLICK) return std::nullopt;
  if (pad) {
    pad->StartChargeTime();
    pad->AccumChargeTime(held, hero.unitData->chargeAttackTime);
  }
  if (!std::exchange(hasSoundStarted, true)) SoundManager::Play(SoundDefine::FX::CHARGE);
  Hold(hero, chargeEffect, EffectType::CHARGE);
  return held;
}

bool ChargeEffects::ShowFull(const UnitController& hero) {
  if (chargeNotifyEffect) return false;
  Hold(hero, chargeNotifyEffect, EffectType::CHARGE_NOTIFY);
  // Only hidden, not given back: the reference keeps ShowCharging from fetching another one, and
  // Release still needs it.
  if (chargeEffect) chargeEffect->SetActive(false);
  Hold(hero, chargeLoopEffect, EffectType::CHARGE_LOOP);
  SoundManager::Play(SoundDefine::FX::CHARGE_NOTIFY);
  return true;
}

void ChargeEffects::Release() {
  const auto pool = EffectManager::instance;
  if (!pool) return;
  // Each member is emptied as it is handed over, so the next press fetches anew and nothing is
  // returned twice.
  pool->Release(EffectType::CHARGE, std::exchange(chargeEffect, {}));
  pool->Release(EffectType::CHARGE_LOOP, std::exchange(chargeLoopEffect, {}));
  pool->Release(EffectType::CHARGE_NOTIFY, std::exchange(chargeNotifyEffect, {}));
}

void ChargeEffects::StopSound() {
  if (SoundManager::instance && std::exchange(hasSoundStarted, false))
    SoundManager::instance->StopSFX(SoundDefine::FX::CHARGE);
}
