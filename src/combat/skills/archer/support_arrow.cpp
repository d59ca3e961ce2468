// Supporting fire: arrows around the place where the archer used the skill pull his enemies there.
#include "combat/skills/archer/archer_projectile.h"
#include "combat/units/unit_controller.h"
#include "core/global_util.h"
#include "tables/rows/skill_tables.h"

namespace {

class SupportArrow_Launcher : public ArcherProjectile {
 public:
  static void Describe(Kind<SupportArrow_Launcher>& kind) { kind.Extends<ArcherProjectile>(); }

  void Fire(int) override {
    aliveTime = 1.3f;
    if (unitData && unitData->skillEffectParent && table_data_skill_info) StartRoutine(FireMake());
  }

 private:
  Routine FireMake() {
    // The last two digits pick one of three effects, counting from 1: 203 gives grade 2, 104 wraps
    // round to 0, and a parameter of 0 is raised from -1 to 0.
    const int grade = std::max(table_data_skill_info->animationParamater % 100 - 1, 0) % 3;
    const auto volleys = UnitController::FetchEffectOptionIgnore(
        EffectType{static_cast<int>(EffectType::SKILL_ARCHER_SUPPORTARROW_1ST) + grade},
        unitData->skillEffectParent->Position(), unitData->Object().Rotation(), false);
    const auto parts = SkillObjectsOf(volleys);
    // Hands over the parts one after another. As this is a routine, the game goes on during each
    // wait.
    for (const auto& part : parts) {
      PassOn(*part);
      co_await Seconds(0.2);
    }
  }
};

class SupportArrow : public ArcherProjectile {
 public:
  static void Describe(Kind<SupportArrow>& kind) {
    kind.Extends<ArcherProjectile>();
    kind.Member("attack_count", &SupportArrow::attack_count);
  }
  void OnCreate() override { DisableOutside(Place::Stage); }

  void Fire(int) override {
    constexpr float firstVolleyAfter = 0.5f;
    aliveTime = GlobalUtil::GetParticleSystemDuration(Object());
    tempcount = attack_count;
    // Spreads the volleys over the time after the first 0.5 s. With 2.5 s and 4 volleys this gives
    // 0.5, so they are due when 2, 1.5, 1 and 0.5 s are left. The max prevents a division by zero.
    attacktime = (aliveTime - firstVolleyAfter) / static_cast<float>(std::max(attack_count, 1));
  }

  void OnFrame() override {
    aliveTime -= Time().delta;
    // The time left is compared with the volleys left, so at most one volley falls per frame.
    if (tempcount > 0 && aliveTime <= attacktime * static_cast<float>(tempcount)) Volley();
    if (aliveTime > 0) return;
    Release();
    if (unitData) unitData->SetActiveRune(ReferenceId(), RuneUse::whileItsObjectLasts, false);
  }

 private:
  void Volley() {
    --tempcount;
    // Loops over a copy, so that a hit that changes lst_targets can't break the loop.
    for (const auto& target : std::vector(lst_targets)) {
      if (target && IsLiveTargetOrGadget(*target)) StrikeOne(*target, Knock::pulled);
    }
  }

  int attack_count = 0; // number of volleys
  int tempcount = 0; // volleys that are left
  float attacktime = 0; // seconds between two volleys
};

} // namespace

COMPONENT(SupportArrow_Launcher);
COMPONENT(SupportArrow);
