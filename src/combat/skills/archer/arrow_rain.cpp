/*
 * Lets arrows rain on an area in a stage. The launcher picks the place and the effect of the
 * grade, and passes its skill on to the skill objects of that effect. The rain then collects
 * targets in its sphere and strikes them in two volleys, timed from Fire. A separate projectile
 * instead strikes the monsters near the hero's target at once, without a sphere.
 */
#include "combat/skills/archer/arrow_rain.h"

#include "combat/heroes/pc_skill.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/monsters/spawn_manager.h"
#include "core/effects/effect_manager.h"
#include "core/global_util.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"

void ArrowRain::Describe(Kind<ArrowRain>& kind) {
  kind.Extends<ArcherProjectile>();
  kind.Member("arrow_rain_grade", &ArrowRain::arrow_rain_grade);
}

void ArrowRain::OnCreate() {
  GlobalUtil::GetCheckWorldmap() ? Remove() : FindSphere();
}

void ArrowRain::Fire(int) {
  SetCommonSkillData(Range(), targetTag);
  attackTime = 0;
  attackCount = 0;
  aliveTime = GlobalUtil::GetParticleSystemDuration(Object());
  SoundManager::Play(SoundDefine::FX::ARROWRAIN_DROP);
}

void ArrowRain::OnFrame() {
  using FX = SoundDefine::FX;
  constexpr float volleyTimes[] = {0.2f, 1};
  constexpr std::string_view spearSounds[] = {FX::ARROWRAIN_1ST, FX::ARROWRAIN_2ND, FX::ARROWRAIN_3RD};
  ArcherProjectile::OnFrame();
  attackTime += Time().delta;
  // The count is tested first, because after both volleys it is 2 and would index past the end of
  // volleyTimes. At most one volley falls in a frame: if a frame jumps from 0.1 s to 1.3 s, the
  // first volley comes now and the second in the next frame.
  if (attackCount == std::ssize(volleyTimes) || attackTime < volleyTimes[attackCount] || !unitData) return;
  // Compares the old count and then raises it: 0 gives false for the first volley, 1 gives true
  // for the second.
  const bool isSecond = attackCount++ == 1;
  Attack(isSecond);
  if (isSecond) SoundManager::Play(spearSounds[std::clamp(arrow_rain_grade, 0, 2)]);
}

void ArrowRain::Attack(bool knock) {
  // Loops over a copy, because a change of lst_targets during a strike would invalidate the
  // iterators.
  for (const auto& target : std::vector(lst_targets)) {
    if (target && IsLiveTarget(*target)) StrikeOne(*target, knock ? Knock::out : Knock::none);
  }
}

namespace {

// Starts an arrow rain at the hero's target, or in front of him.
class ArrowRain_Launcher : public ArcherProjectile {
 public:
  static void Describe(Kind<ArrowRain_Launcher>& kind) { kind.Extends<ArcherProjectile>(); }

  void Fire(int) override {
    aliveTime = 1;
    if (!unitData) return;
    const SceneObject& owner = unitData->Object();
    const auto target = GetTargetTransformInController(owner);
    // Without a target, the rain falls one forward vector ahead of the owner.
    const Vec3 place = target ? target->Position() : owner.Position() + owner.Forward();
    const E_PC_SKILL skill{ReferenceId()};
    // Any skill other than the first two grades gets the effect of the third.
    const EffectType type =
        skill == E_PC_SKILL::SKILL_ARCHER_ARROWRAIN1   ? EffectType::SKILL_ARCHER_ARROW_RAIN_1ST
        : skill == E_PC_SKILL::SKILL_ARCHER_ARROWRAIN2 ? EffectType::SKILL_ARCHER_ARROW_RAIN_2ND
                                                       : EffectType::SKILL_ARCHER_ARROW_RAIN_3TH;
    const auto rain = UnitController::FetchEffectOptionIgnore(type, place, Object().Rotation(), true);
    for (const auto& part : SkillObjectsOf(rain)) PassOn(*part);
  }
};

// Hits the monsters around the hero's target once. Shown as the skill's second effect.
class ArrowRainProjectile : public ArcherProjectile {
 public:
  static void Describe(Kind<ArrowRainProjectile>& kind) { kind.Extends<ArcherProjectile>(); }
  void OnCreate() override {
    if (GlobalUtil::GetCheckWorldmap()) Remove();
  }

  void Fire(int) override {
    constexpr float reach = 3;
    const std::string visual = SkillEffectName(ReferenceId(), 1);
    const auto target = unitData ? GetTargetTransformInController(unitData->Object()) : nullptr;
    // Without an effect name there are no hits either, not just no picture.
    if (visual.empty() || !target) return;
    const Vec3 centre = target->Position();
    EffectManager::instance->Fetch(visual, centre, Object().Rotation(), true);
    if (!SpawnManager::instance) return;
    for (const auto& monster : SpawnManager::instance->GetActivateMonster()) {
      // The distance is measured from the target's position at this moment, and a monster exactly
      // 3 away isn't hit.
      if (monster && glm::distance(monster->Position(), centre) < reach && GetMonsterAlive(*monster))
        StrikeOne(*monster);
    }
  }
};

} // namespace

COMPONENT(ArrowRain);
COMPONENT(ArrowRain_Launcher);
COMPONENT(ArrowRainProjectile);
