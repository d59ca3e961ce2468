/*
 * Delivers hits to the objects that can handle them. SendHits goes through a list and calls
 * SendHit, which lets HitReceiver choose the object and takes the operation from the knock value.
 */
#include "combat/units/hit_data.h"

#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"

SceneObject& HitReceiver(SceneObject& target) {
  const auto answers = [](Ref<Component> component) { return component->GetKind().HasOperation("Hit"); };
  // A target without a parent is returned even if it can't handle hits, because there is nowhere
  // else to send them.
  return !target.Parent() || std::ranges::any_of(target.Components(), answers) ? target : *target.Parent();
}

void SendHit(SceneObject& target, const Hit_Data& hit) {
  HitReceiver(target).Send(hit.isKnock == Knock::none ? "Hit" : "KnockDownHit", hit);
}

void SendHits(std::span<const Ref<SceneObject>> targets, const Hit_Data& hit) {
  // Copy the list first, because a hit may remove a target from the caller's list.
  const std::vector all(targets.begin(), targets.end());
  for (const auto& target : all) {
    if (target) SendHit(*target, hit);
  }
  if (!all.empty()) SoundManager::PlayOneOf(SoundDefine::FX_GROUP::HIT);
}
