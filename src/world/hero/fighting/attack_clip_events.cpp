// Functions that the clips of a field hero's attacks call at their strike and effect frames.
#include "combat/skills/archer/arrow_launchers.h"
#include "combat/units/hit_colliders.h"
#include "core/effects/effect_manager.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/edition.h"
#include "core/sound/sound_manager.h"
#include "world/hero/fighting/combo_step.h"
#include "world/hero/world_map_pc_controller.h"

namespace {

// Returns true for the numbers 200 to 202, with which a clip chooses an effect directly instead of by the
// step.
bool NamesEffect(int combo) {
  return combo >= 200 && combo <= 202;
}

} // namespace

// Binds the event names that the clips use to their methods. A clip finds its method by this text,
// so a name changed here must be changed in the clips as well.
void Worldmap_PC_State::DescribeAttacks(Kind<Worldmap_PC_State>& kind) {
  kind.Operation("AttackEnemys", &Worldmap_PC_State::AttackEnemys);
  kind.Operation("AttackEffects", &Worldmap_PC_State::AttackEffects);
  kind.Operation("AddEffect", &Worldmap_PC_State::AddEffect);
  kind.Operation("PlaySoundFx", &Worldmap_PC_State::PlaySoundFx);
  kind.Operation("BTypeAttackEnemys", &Worldmap_PC_State::BTypeAttackEnemys);
  kind.Operation("ChargeAttack", &Worldmap_PC_State::ChargeAttack);
  kind.Operation("ChargeAttack_Effect", &Worldmap_PC_State::ChargeAttack_Effect);
  kind.Operation("AniEventArcherChargeAttack", &Worldmap_PC_State::AniEventArcherChargeAttack);
  kind.Operation("StartChargeAttack", &Worldmap_PC_State::StartChargeAttack);
  kind.Operation("Charging", &Worldmap_PC_State::Charging);
  kind.Operation("StopCharging", &Worldmap_PC_State::StopCharging);
}

void Worldmap_PC_State::AttackEnemys() {
  controller->NormalAttackStrike();
}

void Worldmap_PC_State::AttackEffects(int combo) {
  // An event can arrive when no step is under way, for example after the chain was reset; there is
  // nothing to draw then.
  if (currentCombo == 0) return;
  if (isBTypeAttack) return AddEffect(combo);
  const ComboStep step = CurrentStep();
  // A number from 200 to 202 replaces the step: 201 asks for the effect of 201, while 5 is ignored
  // and currentCombo is used. The flag is false because B type attacks have already left for
  // AddEffect.
  const EffectType type =
      ComboStep{step.heroClass, false, NamesEffect(combo) ? combo : currentCombo}.GetEffectType(
          subComboForEffect);
  const auto effect =
      IsKwEdition() ? controller->FetchEffect(type, *controller, true) : controller->FetchEffect(type);
  if (!effect) return;
  // The counter is raised after use, so a clip's first event takes placement 0 and its second
  // takes 1. An effect that couldn't be fetched doesn't raise it.
  PlaceEffect(*effect, subComboForEffect++);
  // Leave a slash where it was made; it doesn't follow the hero.
  if (step.heroClass != E_CHARACTER::SORCERER || step.IsCastAhead()) effect->SetParent({});
}

void Worldmap_PC_State::AddEffect(int combo) {
  ComboStep step = CurrentStep();
  if (NamesEffect(combo)) step.number = combo;
  // The sub-step matters only for effects named directly; an ordinary step uses 0.
  const EffectType type = step.GetEffectType(NamesEffect(combo) ? subComboForEffect : 0);
  const auto effect = controller->FetchEffect(type);
  if (!effect) return;
  // PlaceEffect overwrites the scale, so the effect's own is saved here and put back afterwards.
  const Vec3 size = effect->LocalScale();
  PlaceEffect(*effect, 0);
  effect->SetLocalScale(size);
  if (type != EffectType::WARRIOR_BTYPEATTACK_3) return;

  // This one effect is taken off the hero and stays in the world. Its offset and angles are
  // applied as world values, and they come from the step chosen above, which may have a number
  // from the clip.
  const ComboStep::Placement placement = step.GetEffectPlacement(0);
  effect->SetParent({});
  effect->SetPosition(Object().Position() + placement.position);
  effect->SetEuler(placement.degrees);
}

void Worldmap_PC_State::PlaceEffect(SceneObject& effect, int sub) const {
  const ComboStep step = CurrentStep();
  const ComboStep::Placement placement = step.GetEffectPlacement(sub);
  // The parent must be set first, because the local values that follow are relative to it.
  effect.SetParent(controller->effectPos);
  effect.SetLocalPosition(placement.position);
  effect.SetLocalEuler(placement.degrees);
  effect.SetLocalScale(placement.scale);
  // A step cast ahead moves to the AttackPos point and keeps its angles and scale. If that point
  // isn't found, the position from the placement stands.
  if (const auto ahead = step.IsCastAhead() ? Object().Find("EffectPos/AttackPos") : nullptr)
    effect.SetPosition(ahead->Position());
}

void Worldmap_PC_State::PlaySoundFx() {
  const std::string_view sound = CurrentStep().GetNormalAttackPlaySoundFX();
  // A step without a sound gives an empty name and stays silent. Other heroes are played at the
  // loudness for their distance.
  if (!sound.empty()) SoundManager::Play(sound, controller->Loudness());
}

void Worldmap_PC_State::BTypeAttackEnemys() {
  // Other classes strike directly. Macho's blow is a collider effect one unit ahead and 0.05 above
  // the ground point, with a delay of 0.1 and no knock.
  if (controller->HeroClass() != E_CHARACTER::Macho) return controller->NormalAttackStrike();
  AddEffectCollider(EffectType::MACHO_BTYPEATTACK_1, Object().Position() + Object().Forward() + up * 0.05f,
                    noRotation, 0.1f, 0);
}

void Worldmap_PC_State::ChargeAttack() {
  // CurrentStep reads this flag, so later effects and sounds of the clip are chosen as B type too.
  isBTypeAttack = true;
  BTypeAttackEnemys();
}

void Worldmap_PC_State::ChargeAttack_Effect() {
  if (!Object().Shown()) return;
  const Vec3 place = controller->effectPos->Position();
  if (controller->HeroClass() == E_CHARACTER::LONG_SWARD)
    controller->FetchEffect(EffectType::WARRIOR_CHARGE_ATTACK, place, Object().Rotation(), true);
  // The sorcerer's circle is attached to effectPos and follows him; the warrior's effect above is
  // left without a new parent.
  if (controller->HeroClass() != E_CHARACTER::SORCERER) return;
  if (const auto circle =
          controller->FetchEffect(EffectType::SORCERER_ATK006, place - up * 0.5f, Object().Rotation(), true))
    circle->SetParent(controller->effectPos);
}

void Worldmap_PC_State::AniEventArcherChargeAttack() {
  const auto effect = UnitController::FetchEffectOptionIgnore(
      EffectType::PROJECTILE_CHARGE_ATTACK, controller->ArrowStart(), Object().Rotation(), true);
  // Without the effect or its script no shot gets its data, but ObjectHit below still runs.
  if (const auto shot = effect ? effect->Get<Charge_Shot_World>() : nullptr)
    shot->SetData(Object(), controller->unitData);
  controller->ObjectHit(false);
}

// Spawns an effect whose collider does the hitting. It gives up with a warning if the effect or
// its NormalAttackCollider is missing.
void Worldmap_PC_State::AddEffectCollider(EffectType type, const Vec3& pos, const Quat& rot, float delay,
                                          int knock) {
  constexpr std::string_view here = "[WorldMap_PC_State_Abstract : AddEffectCollider]";
  const auto effect = UnitController::FetchEffectOptionIgnore(type, pos, rot, true);
  if (!effect) {
    return LogMgr::LogWarning(LogEnum::Default, "{0} EffectType : {1} Not Fild", here,
                              static_cast<int>(type));
  }
  const auto collider = effect->Get<NormalAttackCollider>();
  if (!collider)
    return LogMgr::LogWarning(LogEnum::Default, "{0} Not Found NormalAttackCollider Script", here);
  // This only warns: the collider still starts, with 0 as its owner's ID.
  if (!controller)
    LogMgr::LogWarning(LogEnum::Default, "[WorldMap_Pc_State_Abstract] Not Found WorldMap PC Controller");
  collider->Initalize_MMO("Enemy", delay, knock, controller ? controller->objectID : 0);
}
