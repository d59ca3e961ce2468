/*
 * Implements what the states of a hero share: starting and ending a state, dealing blows, taking
 * hits and showing effects. A state begins by telling the animator which main state to play, and
 * ends by dropping its button handler and reporting to `ai_con`, if there is one. Outgoing blows
 * take their targets from the weapon area and leave through SendHit or SendHits. Incoming hits
 * pass through TakeStrike to Suffer, which applies the damage, updates the display and last asks
 * whether the hero survives. These paths work on `con` and `stateMgr`, so both must be set first.
 */
#include "combat/heroes/states/pc_abstract_state.h"

#include "combat/cameras/hero_camera.h"
#include "combat/fight_teacher.h"
#include "combat/heroes/class_controllers.h"
#include "combat/monsters/monster_state_manager.h"
#include "combat/team/pc_ai.h"
#include "combat/units/hit_colliders.h"
#include "combat/units/unit_target.h"
#include "core/effects/effect_type.h"
#include "core/helpers/log_mgr.h"
#include "hud/in_game_events.h"
#include "hud/ui_buttons.h"

namespace {

// Counted in frames because scaled time hardly advances meanwhile. At 60 frames per second the
// stop lasts about 83 milliseconds.
constexpr int hitStopFrames = 5;

// Stops time while the object exists. Uses its own time scale, which is nearly 0, so that it doesn't end a
// pause that has started meanwhile.
class StoppedTime {
 public:
  StoppedTime() { Time().scale = scale; }
  StoppedTime(const StoppedTime&) = delete;
  ~StoppedTime() {
    if (Time().scale == scale) Time().scale = 1;
  }

 private:
  static constexpr float scale = 1e-6f;
};

Routine TimeSleep() {
  // Does nothing during a pause, slow motion or another hit stop, so stops don't add up.
  if (Time().scale < 1) co_return;
  // Lives in the coroutine, so its destructor starts time again after the fifth frame, or earlier
  // if the routine is destroyed.
  const StoppedTime stopped;
  for (int frame = 0; frame < hitStopFrames; ++frame) co_await EndOfFrame();
}

// Returns true if a hit reaches this unit.
bool IsStruck(const SceneObject& target) {
  if (!HasTag(target, "enemy") && !HasTag(target, "player")) return false;
  if (!target.GetAbove<MonsterStateManager>() && !target.GetAbove<PC_StateManager>()) return false;
  return !IsDeadUnit(target) && !target.GetAbove<UnitData>()->CheckAvoid();
}

} // namespace

void PC_AbstractState::ActivateState() {
  // The qualified name avoids the virtual call: MeleeCombo, for one, overrides AI_ActivateState
  // and would begin its chain as it does for the AI.
  PC_AbstractState::AI_ActivateState();
  if (con->ai_con) con->ai_con->SetStartState(stateMgr->state);
}

void PC_AbstractState::DeactivateState() {
  StopListening();
  isPlayAniMotion = false;
  if (!con->ai_con) return;
  con->ai_con->isPlayAniMotion = false;
  con->ai_con->SetEndState(stateMgr->state);
}

void PC_AbstractState::StateHit(const Hit_Data&) {
  PostInGameEvent(InGameEvent::PlayerBeHit);
}

void PC_AbstractState::StateAddHP(int value, bool isskill) {
  con->AddHP(isskill, value);
}

void PC_AbstractState::AI_ActivateState() {
  isPlayAniMotion = false; // the flag may still be set if the hero was hidden in this state
  animator().Set(hashData().paramMainState, static_cast<int>(stateMgr->state));
}

void PC_AbstractState::AI_UpdateCustom() {
  if (!con->IsAIPlaying()) SetState(E_PC_State::IDLE);
}

E_PC_State PC_AbstractState::GetSkillState(int skillId) {
  const auto family = SkillFamily::Of(skillId);
  return family ? family->animation : E_PC_State::NONE;
}

void PC_AbstractState::ListenTo(E_BUTTONS button, std::function<void()> onClick) {
  // A state hears one button at a time. Without this, `clickHandler` would be overwritten and the
  // earlier handler could no longer be removed.
  StopListening();
  if (con->isAutoChar) return;
  heardButton = UI_Buttons::GetEventListener(button);
  if (heardButton) clickHandler = heardButton->click.Add(*this, std::move(onClick));
}

void PC_AbstractState::StopListening() {
  // The exchange empties `heardButton`, so a second call does nothing.
  if (const auto button = std::exchange(heardButton, {})) button->click.Remove(clickHandler);
}

Ref<UI_Buttons> PC_AbstractState::Pad() const {
  return con->isAutoChar ? nullptr : UI_Buttons::instance;
}

void PC_AbstractState::ReportChargeLesson() {
  if (const auto tutorial = FightTeacher::Running())
    tutorial->CurrEventSuccess(FightTeacher::InGameTutorial::CHARGE_ATTACK);
}

void PC_AbstractState::CheckPlayingAniMotion(AnimationKey motion) {
  // Activation only requests the animation, so the one before it may still be playing. The flag is
  // set once, when `motion` itself has advanced beyond 0.
  if (isPlayAniMotion || !animator().In(motion) || animator().NormalizedTime() <= 0) return;
  isPlayAniMotion = true;
  if (con->ai_con) con->ai_con->isPlayAniMotion = true;
}

bool PC_AbstractState::Reached(AnimationKey motion, float normalizedTime) const {
  return animator().HasPlayed(motion, normalizedTime);
}

void PC_AbstractState::IdleAfter(AnimationKey motion) {
  CheckPlayingAniMotion(motion);
  if (Reached(motion)) SetState(E_PC_State::IDLE);
}

void PC_AbstractState::TakeStrike(const Hit_Data& hitData) {
  // Qualified because overrides of StateHit, such as the one of PC_State_Hit, end up here; a
  // virtual call would recurse without end.
  PC_AbstractState::StateHit(hitData);
  con->ShowHitEffect();
  animator().Set(hashData().paramDamage, GetDamageState());
  Suffer(hitData);
}

void PC_AbstractState::ReactToStrike(Hit_Data hitData) {
  // For the type PLAYER, skill 120 stays 120 and -1 becomes 0; for other types both become 0. The
  // caller's hit is unchanged, as `hitData` is a copy.
  hitData.skill_id = unitData().unitType == UnitDataType::PLAYER ? std::max(hitData.skill_id, 0) : 0;
  TakeStrike(hitData);
}

bool PC_AbstractState::Suffer(const Hit_Data& hitData, std::optional<float> guardedShare) {
  const HitRules rules{
      .rollsImmunity = true, .barrierStopsCritical = false, .combo = 1, .share = guardedShare.value_or(1)};
  con->UpdateUIDamage(con->TakeHit(hitData, rules).damage, guardedShare.has_value());
  unitData().AnnounceHeroHP();
  return con->Survives();
}

float PC_AbstractState::GetDamageState() const {
  PlayHitVoice(stateMgr->characterType);
  return 0.1f;
}

Hit_Data PC_AbstractState::NewHit(int skillId, bool backHold) const {
  return {con->unitData, Object(), skillId, backHold};
}

void PC_AbstractState::Attack(float angle, int skillid) {
  const auto known = unitData().dic_skillInfo.find(skillid);
  if (known == unitData().dic_skillInfo.end() || !weaponArea()) return;
  const Skill_Info& skill = known->second;
  Hit_Data hit = NewHit(skillid);
  // One roll decides for all targets of the blow. Skill 0 gets no roll.
  if (skillid != 0 && SkillRow(skillid) && Random(1, 101) <= skill.isKnockPer) hit.isKnock = skill.isKnock;
  SendHits(weaponArea()->GetTargets(angle), hit);
}

PC_AbstractState::Struck PC_AbstractState::StrikeAround(float angle, Hit_Data hitData) {
  Struck struck;
  if (!weaponArea()) return struck;
  for (const Ref<SceneObject>& target : weaponArea()->GetTargets(angle)) {
    // Gadgets skip the checks for tags, death and evasion. A unit that evades isn't hit and
    // doesn't count in the result.
    if (!target || !(IsGadget(*target) || IsStruck(*target))) continue;
    (IsGadget(*target) ? struck.gadget : struck.unit) = true;
    hitData.obj = target;
    SendHit(*target, hitData);
  }
  return struck;
}

void PC_AbstractState::HitStop() {
  if (!weaponArea()) return;
  // Drops lost targets and units with less than 1 HP from the weapon area's own list. Targets
  // without UnitData stay, so they can cause a stop as well.
  std::erase_if(weaponArea()->lst_target, [](const Ref<SceneObject>& target) {
    const auto unit = target ? target->GetAbove<UnitData>(true) : nullptr;
    return !target || (unit && unit->hp < 1);
  });
  if (weaponArea()->lst_target.empty()) return;
  if (const auto camera = HeroCamera::Current()) camera->OnSlowTimeShake();
  StartRoutine(TimeSleep());
}

void PC_AbstractState::AimBlow() {
  if (weaponArea() && !con->MoveInput()) con->FaceNearestTarget();
}

std::optional<Vec3> PC_AbstractState::ChargeAttackDirection(float mindis, float maxdis) {
  UnitTarget& finder = *con->targetCon;
  if (!weaponArea() || con->MoveInput() || !finder.SearchEnemy()) return std::nullopt;
  // The choice stays in the shared finder even if the enemy is out of reach and nothing is
  // returned.
  finder.targetEnemy = finder.FindNearEnemy();
  if (!finder.targetEnemy || finder.CheckEnabledAttack(finder.targetEnemy, mindis, maxdis) == 1)
    return std::nullopt;
  con->UpdateDirection();
  return finder.targetEnemy->Position();
}

void PC_AbstractState::SmashGround(const Hit_Data& hitData, float reach) {
  constexpr float delay = 0.1f; // seconds until the effect hits
  const auto enemy = ChargeAttackDirection(0, reach);
  // Without an enemy, a hero at the origin who faces along z gets the point (0, 0.05, 1), one
  // metre ahead.
  const Vec3 point = enemy ? *enemy + up * 0.02f : Object().Position() + Object().Forward() + up * 0.05f;
  AddEffectCollider(EffectType::MACHO_BTYPEATTACK_1, hitData, point, noRotation, delay, true);
}

void PC_AbstractState::ShowHeldArrow(bool show) const {
  if (const auto archer = con.As<PC_BowController>(); archer && archer->obj_arrow)
    archer->obj_arrow->SetActive(show);
}

Ref<SceneObject> PC_AbstractState::ShowEffect(EffectType type, const Vec3& position, const Quat& rotation) {
  return UnitController::FetchEffectOptionIgnore(type, position, rotation, true);
}

Ref<SceneObject> PC_AbstractState::AttachEffect(EffectType type, Ref<SceneObject> parent,
                                                const Vec3& position, const Vec3& degrees) {
  if (!parent) return {};
  // The place in the world is worked out before attaching. The parent's rotation stands on the
  // left, so `degrees` turn within the parent's axes.
  const auto effect = ShowEffect(type, parent->ToWorld(position), parent->Rotation() * FromEuler(degrees));
  if (effect) effect->SetParent(parent);
  return effect;
}

void PC_AbstractState::AddEffectCollider(EffectType type, const Hit_Data& hitData, const Vec3& position,
                                         const Quat& rotation, float delay, bool hitProcess) {
  const auto effect = ShowEffect(type, position, rotation);
  if (!effect) return LogMgr::LogWarning(LogEnum::Default, "EffectType.MACHO_BTYPEATTACK_1 NOT file");
  // With `hitProcess` false the effect is only shown, as for the sorcerer's decoy before job step
  // 3.
  if (const auto collider = effect->Get<NormalAttackCollider>(); collider && hitProcess)
    collider->Initialize_Single(hitData, unitData().GetTargetTag_String(), delay);
}

void PC_AbstractState::Skill_Effect(int skillid, const Vec3& position, const Quat& rotation) {
  unitData().FetchPrefab(skillid, SkillManager::ofHero);
  unitData().SetActiveSkill(skillid, position, rotation);
}

Ref<SceneObject> PC_AbstractState::GetSkillEffect_Character(int skillid, const Vec3& position,
                                                            const Quat& rotation, int fxChildIndex,
                                                            bool isFinish) {
  const auto effect = unitData().FetchPrefab(skillid, SkillManager::ofHero);
  // Without the prefab nothing is activated, and the caller gets null.
  if (effect)
    unitData().SetActiveSkill_Character(skillid, position, rotation, true, fxChildIndex, isFinish, true);
  return effect;
}
