/*
 * Lets a dropped coin rest for a random time, then pulls it to the hero and hides it on contact.
 * init must run before each reuse, because it restarts the wait and clears istrigger.
 */
#include "combat/team/move_effect.h"

#include "combat/team/stage_hero.h"
#include "core/sound/sound_manager.h"
#include "engine/base/game_time.h"
#include "engine/physics/collider.h"

COMPONENT(MoveEffect);

namespace {

float Tenths(int least, int most) {
  return 0.1f * static_cast<float>(Random(least, most + 1));
}

} // namespace

void MoveEffect::init() {
  istrigger = false;
  tempTime = 2 + Tenths(2, 6);
  const auto hero = StageHero();
  if (!hero) return;
  const Vec3 toHero = hero->Position() - Object().Position();
  Object().SetRotation(LookRotation(-(toHero + Vec3(Tenths(0, 29), 0, Tenths(0, 29)))));
}

void MoveEffect::OnFrame() {
  tempTime -= Time().delta;
  const auto hero = tempTime <= 0 ? StageHero() : nullptr;
  if (!hero) return;
  Object().SetPosition(
      MoveTowards(Object().Position(), hero->Position() + up * 0.5f, MoveSpeed * Time().delta));
  // Contact counts only once the coin has begun to fly, so a hero standing on it doesn't take it
  // early.
  istrigger = true;
}

void MoveEffect::OnTriggerEnter(Collider& other) {
  if (!istrigger || other.Object().tag != "Player") return;
  SoundManager::Play(SoundDefine::FX::EATCOIN);
  Object().SetActive(false);
}
