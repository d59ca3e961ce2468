// The explosion arrow: a launcher, the arrow, a marker on the enemy whom the arrow hits, and the explosion.
// From the second grade on, all others whom the explosion hits get a marker of their own.
#include "combat/skills/archer/archer_projectile.h"
#include "combat/skills/archer/arrow_grades.h"
#include "combat/units/unit_area.h"
#include "combat/units/unit_controller.h"
#include "core/global_util.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"

namespace {

using FX = SoundDefine::FX;

// Waits 0.45 s after Fire before it shoots, while its own effect plays.
class ExplosionArrow_Launcher : public ArcherProjectile {
 public:
  static void Describe(Kind<ExplosionArrow_Launcher>& kind) { kind.Extends<ArcherProjectile>(); }

  void Fire(int) override {
    aliveTime = GlobalUtil::GetParticleSystemDuration(Object());
    attackTime = 0.45f;
  }

  void OnFrame() override {
    ArcherProjectile::OnFrame();
    // An empty attackTime means that no shot is pending. With frames of 0.1 s, the arrow leaves in
    // the fifth one. Without an owner, the shot stays pending.
    if (!attackTime || (*attackTime -= Time().delta) > 0 || !unitData) return;
    attackTime.reset();
    const auto arrow = UnitController::FetchEffectOptionIgnore(
        EffectType::SKILL_ARCHER_EXPLOSION_ARROW, Object().Position(), Object().Rotation(), false);
    for (const auto& part : SkillObjectsOf(arrow)) {
      PassOn(*part, Grade());
      SoundManager::Play(FX::EXPLOSION_READY);
    }
  }

 private:
  std::optional<float> attackTime; // seconds until the arrow is shot
};

// A time bomb on an enemy. It follows him while its sphere collects targets, and bursts when its
// time is up. A first marker may create second ones on the others it hits, but those create no
// more, so the reaction always ends after two steps.
class ExploisionArrow_Marker : public ArcherProjectile {
 public:
  static void Describe(Kind<ExploisionArrow_Marker>& kind) { kind.Extends<ArcherProjectile>(); }
  void OnCreate() override { DisableOutside(Place::Stage); }

  // Attaches a first marker to the target, for the skill of `source`.
  static Ref<ExploisionArrow_Marker> PutOn(SceneObject& target, const SkillObject& source, int grade) {
    const auto effect = UnitController::FetchEffectOptionIgnore(EffectType::SKILL_ARCHER_EXPLOSION_MARKER,
                                                                target.Position(), noRotation, false);
    const auto marker = effect ? effect->Get<ExploisionArrow_Marker>() : nullptr;
    if (!marker) return {};
    // Without this, the marker's next OnFrame would release it at once.
    marker->target_transform = target;
    source.PassOn(*marker, grade);
    return marker;
  }

  // A first marker bursts after 0.5 s with the full range, a second one after 1 s with half of it.
  void Fire(int grade) override { Arm(grade, 0, 0.5f, 1); }
  void SecondFire(int grade, int step) { Arm(grade, step, 1, 0.5f); }

  void OnFrame() override {
    // If the marked enemy or the owner is gone, the marker disappears without an explosion.
    if (!target_transform || !unitData) return Release();
    Object().SetPosition(target_transform->Position());
    // The marker counts its time itself instead of calling the base's OnFrame, so that it can
    // burst before it is released.
    aliveTime -= Time().delta;
    if (aliveTime > 0) return;
    Burst();
    Release();
  }

 private:
  void Arm(int grade, int step, float seconds, float shareOfRange) {
    // Targets collected in an earlier use must not be hit by this explosion.
    lst_targets.clear();
    unitData->currentUseSkillID = ReferenceId();
    // Burst adds this number to an effect and passes it to ExplosionSound, so it has to stay
    // within 1 to 3.
    skillGrade = std::clamp(grade, 1, 3);
    stepcount = step;
    aliveTime = seconds;
    SetCommonSkillData(Range() * shareOfRange, unitData->GetTargetTag_String());
  }

  void Burst() {
    // The explosions of the three grades must directly follow the arrow in EffectType: grade 2
    // takes the effect two places after it.
    const auto blast = static_cast<int>(EffectType::SKILL_ARCHER_EXPLOSION_ARROW) + skillGrade;
    UnitController::FetchEffectOptionIgnore(EffectType{blast}, Object().Position(), noRotation, true);
    const bool isFirst = stepcount == 0;
    // Works on a copy, because strikes and new markers may change lst_targets during the loop.
    for (const auto& target : std::vector(lst_targets)) {
      if (!target || !IsStruck(*target)) continue;
      StrikeOne(*target, isFirst ? Knock::none : Knock::out);
      SoundManager::Play(ExplosionSound(skillGrade, isFirst));
      // Suppose an arrow of grade 2 marks A, with B and C in range. The first explosion strikes
      // all three without knocking them out, and puts second markers on B and C, but not on A,
      // whose own marker has just burst. One second later those two burst and knock out whomever
      // they hit.
      if (!isFirst || skillGrade < 2 || target == target_transform) continue;
      if (const auto second = PutOn(*target, *this, skillGrade))
        second->SecondFire(skillGrade, stepcount + 1);
      SoundManager::Play(FX::EXPLOSION_READY);
    }
  }

  // Allows players as well as enemies, because archers of both sides can use the skill, and also
  // gadgets.
  static bool IsStruck(const SceneObject& target) {
    const bool fights = HasTag(target, "enemy") || HasTag(target, "player") || IsGadget(target);
    return fights && !IsDeadUnit(target) && IsLiveTargetOrGadget(target);
  }

  int stepcount = 0; // 0: first marker; 1: marker that an explosion has created
  int skillGrade = 1;
};

class ExplosionArrow : public ArcherProjectile {
 public:
  static void Describe(Kind<ExplosionArrow>& kind) { kind.Extends<ArcherProjectile>(); }
  void OnCreate() override { DisableOutside(Place::Stage); }

  void Fire(int grade) override {
    aliveTime = 3;
    moveSpeed = 10;
    skillGrade = grade;
  }

  void OnFrame() override {
    FlyOn();
    ArcherProjectile::OnFrame();
  }

  // The arrow itself does no damage. It only leaves a marker with its grade, which strikes later,
  // and then disappears.
  void OnEnter(SceneObject& target) override {
    if (!Live() || !unitData) return;
    ExploisionArrow_Marker::PutOn(target, *this, skillGrade);
    Release();
  }

 private:
  int skillGrade = 0;
};

// Effect of an explosion. It does no damage, and returns to its pool automatically.
class ExploisionArrow_Blast : public ArcherProjectile {
 public:
  static void Describe(Kind<ExploisionArrow_Blast>& kind) { kind.Extends<ArcherProjectile>(); }
  void OnCreate() override { DisableOutside(Place::Stage); }

  void Fire(int) override {
    aliveTime = GlobalUtil::GetParticleSystemDuration(Object());
    unitData->currentUseSkillID = ReferenceId();
  }

  // The explosion follows a target if one is set, and otherwise stays where it was created.
  // aliveTime isn't counted down here.
  void OnFrame() override {
    if (target_transform) Object().SetPosition(target_transform->Position());
  }
};

} // namespace

COMPONENT(ExplosionArrow_Launcher);
COMPONENT(ExplosionArrow);
COMPONENT(ExploisionArrow_Marker);
COMPONENT(ExploisionArrow_Blast);
