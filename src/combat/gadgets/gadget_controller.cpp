/*
 * Gives a gadget its visible and audible reactions: a blow flashes the model white, plays a sound
 * and replays a hit effect, and breaking adds a second sound and hides the gadget. OnCreate and
 * OnStart gather the model, its resting colour and a private copy of the effect, which the later
 * calls reuse. Hit and Die arrive as messages, and Die also comes from GadgetState_Die.
 */
#include "combat/gadgets/gadget_controller.h"

#include "combat/units/hash_data.h"
#include "combat/units/unit_controller.h"
#include "core/effects/effect_manager.h"
#include "core/settings/game_option.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/drawing/visual.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(GadgetController);

void GadgetController::Describe(Kind<GadgetController>& kind) {
  kind.Operation("Hit", &GadgetController::Hit);
  kind.Operation("KnockDownHit", &GadgetController::Hit);
  kind.Operation("Die", &GadgetController::Die);
}

void GadgetController::OnCreate() {
  hashData = SharedHashData<GadgetHashData>();
  animator = Object().Get<Animator>();
  m_Gadgetobject = Object().Get<GadgetObject>();
  const auto bodies = Object().GetAllBelow<Model>();
  if (bodies.empty()) return;
  skinnedRender = bodies.back();
  // Keeps a glow colour that the material already has, and otherwise enters the default black, so
  // that Flash has a colour to return to.
  normalColor = skinnedRender->material.colors.try_emplace("_Emit", normalColor).first->second;
}

void GadgetController::OnStart() {
  const auto effects = EffectManager::instance;
  const auto original = effects ? effects->GetEffect(EffectType::MONSTER_HIT) : nullptr;
  if (!original) return;
  effectHitObject = original->Copy(Object().Position());
  effectHitObject->SetParent(Object());
  effectHitObject->SetActive(false);
}

bool GadgetController::IsEffectVisible() {
  return GameOption::instance && GameOption::instance->GetEffectDrawType() == EffectDrawType::ALL;
}

void GadgetController::Hit() {
  if (!m_Gadgetobject->isHit) return;
  SoundManager::Play(SoundDefine::FX::GADGET_WOODBARRICADES_HIT);
  // An effect that is still showing isn't restarted; the flash and the sound still repeat.
  if (effectHitObject && !effectHitObject->Active() && IsEffectVisible()) SetHitEffect();
  StartRoutine(Flash());
}

void GadgetController::SetHitEffect() const {
  effectHitObject->SetActive(true);
  ReplayEffect(*effectHitObject);
}

Routine GadgetController::Flash() {
  SkinnedMeshColorChange({1, 1, 1, 1});
  co_await Seconds(0.2);
  SkinnedMeshColorChange(normalColor);
  SetShown(effectHitObject, false);
}

void GadgetController::SkinnedMeshColorChange(const Color& color) const {
  if (skinnedRender) skinnedRender->material.colors["_Emit"] = color;
}

void GadgetController::Die() {
  // Hit() does nothing once isHit is false, so isHit must still be set here for the last blow to
  // show.
  Hit();
  SoundManager::Play(SoundDefine::FX::GADGET_WOODBARRICADES_DIE);
  StartRoutine(Vanish());
}

Routine GadgetController::Vanish() {
  // The orbs of GadgetState_Die drop after one second, so before the gadget is hidden.
  co_await Seconds(2);
  Object().SetActive(false);
}
