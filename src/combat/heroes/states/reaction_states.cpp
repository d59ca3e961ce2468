// States of a hero who flinches, or is pulled, frozen, grabbed or dead.
#include "combat/heroes/states/pc_abstract_state.h"
#include "combat/team/character_manager.h"
#include "combat/units/hit_colliders.h"
#include "combat/units/pull.h"
#include "combat/units/unit_target.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "player/account/played_stage.h"
#include "tables/rows/kinds/state_attribute.h"

namespace {

// While the animation plays, the hero slides in the direction that the attacker faces.
class PC_State_Hit : public PC_AbstractState {
 public:
  static void Describe(Kind<PC_State_Hit>&) {}

  void ActivateState() override {
    PC_AbstractState::ActivateState();
    animator().Play(hashData().stateHit);
    navMeshAgent().SetEnabled(true);
  }

  void StateHit(const Hit_Data& hitData) override {
    // Without an attacker the last direction stays; it starts as 0, which means no push.
    if (hitData.unitData) enemyForward = hitData.unitData->Object().Forward();
    ReactToStrike(hitData);
  }

  void UpdateCustom() override {
    IdleAfter(hashData().stateHit);
    // IdleAfter may have ended the state, and DeactivateState disables the agent, so this keeps an
    // ended state from pushing on.
    if (!navMeshAgent().Enabled()) return;
    unitCon().Move(enemyForward * Time().delta); // one metre per second
    // The goal moves along with the hero, so the agent doesn't steer him elsewhere.
    navMeshAgent().GoTo(Object().Position());
  }

  void DeactivateState() override {
    PC_AbstractState::DeactivateState();
    navMeshAgent().SetEnabled(false);
  }

 private:
  Vec3 enemyForward{0};
};

// An attacker pulls the hero to himself.
class PC_State_Pulled : public PC_AbstractState {
 public:
  static void Describe(Kind<PC_State_Pulled>&) {}

  void ActivateState() override {
    PC_AbstractState::ActivateState();
    // His own place means no pull until StateHit gives another destination. StateHit therefore has
    // to follow this call, or its destination would be lost.
    destination = Object().Position();
    // Contacts can also reach this state when it isn't current, and may have set the flag.
    exitState = false;
  }

  void StateHit(const Hit_Data& hitData) override {
    if (hitData.unitData)
      destination =
          PlaceBeforePuller(Object(), Object().GetBelow<CapsuleCollider>(), hitData.unitData->Object());
    if (IsCutOffFrom(Object(), destination, navMeshAgent().areas)) SetState(E_PC_State::IDLE);
    // The damage counts even if the pull was given up just before.
    ReactToStrike(hitData);
  }

  void UpdateCustom() override {
    Move();
    const UnitState_Skill& condition = unitData().m_unitstate_skill;
    // If both conditions hold, stun wins over freeze.
    if (exitState)
      SetState(condition.IsSturn    ? E_PC_State::STUN
               : condition.IsFreeze ? E_PC_State::FREEZE
                                    : E_PC_State::IDLE);
  }

  void Move() override {
    if (DrawTowards(Object(), destination)) exitState = true;
  }

  void OnContactEnter(Collider& other) override {
    if (StopsPull(other)) exitState = true;
  }

 private:
  Vec3 destination{0};
  bool exitState = false;
};

// A frozen hero takes no damage from hits. He takes damage once, when the ice breaks.
class PC_State_Freeze : public PC_AbstractState {
 public:
  static void Describe(Kind<PC_State_Freeze>&) {}

  void ActivateState() override {
    PC_AbstractState::ActivateState();
    animator().Play(hashData().stateIdle);
    // Speed 0 holds the animation still; DeactivateState puts the old value back.
    speed = std::exchange(animator().speed, 0);
    SoundManager::Play(SoundDefine::FX::Freeze);
  }

  void StateHit(const Hit_Data&) override { con->ShowHitEffect(); }

  void UpdateCustom() override {
    if (unitData().RunDown(StateAttribute::FREEZE)) return;
    SetState(E_PC_State::HIT);
    // Must follow SetState: leaving the state deals the damage of the ice, and only then can the
    // hero's survival be judged.
    con->Survives();
  }

  void DeactivateState() override {
    PC_AbstractState::DeactivateState();
    animator().speed = speed;
    // Read before DelStateAttribute removes the attribute. A value of 12.7 gives 12 damage, and a
    // missing attribute gives 0.
    const AttrbuteInfo* ice = unitData().FindStateAttribute(StateAttribute::FREEZE);
    const int damage = ice ? Truncate<int>(ice->m_Value) : 0;
    unitData().HitDamage(damage);
    SoundManager::Play(SoundDefine::FX::Freeze_Break);
    con->UpdateUIDamage(damage, false);
    unitData().AnnounceHeroHP();
    unitData().DelStateAttribute(StateAttribute::FREEZE);
  }

 private:
  float speed = 1; // speed of the animation before the freeze
};

// A hero of the other team holds this hero and throws him.
class PC_State_Catched : public PC_AbstractState {
 public:
  static void Describe(Kind<PC_State_Catched>&) {}

  void ActivateState() override {
    PC_AbstractState::ActivateState();
    target = con->targetCon->targetEnemy;
    if (target) {
      Object().SetPosition(target->Position() + DirectionTo(target->Position(), Object().Position()));
      Object().LookAt(target->Position());
    }
    unitData().DelStateAttribute(StateAttribute::STUN);
    if (const auto throwHit = Object().Find("ThrowHit")) area = throwHit->Get<ThrowHitArea>();
    if (area) area->Object().SetActive(true);
  }

  void UpdateCustom() override {
    // The first two are fractions of the animation. If it lasts 2 seconds, the flight takes 0.16 *
    // 2 = 0.32 seconds, and the pushes add up to 2.5 * 0.32 = 0.8.
    constexpr float throwBegins = 0.44f, throwEnds = 0.6f, throwSpeed = 2.5f;
    const float time = animator().NormalizedTime();
    const bool flies = animator().In(hashData().stateCatched) && time > throwBegins && time <= throwEnds;
    if (area) {
      // Runs before `isThrow` changes, so the first check of a flight still sees it false.
      if (flies) area->CheckAreaAttack();
      area->isThrow = flies;
    }
    if (flies && target) con->KnockBack(target->Position(), throwSpeed * Time().delta);
    IdleAfter(hashData().stateCatched);
  }

  void DeactivateState() override {
    PC_AbstractState::DeactivateState();
    if (!area) return;
    // The state can end in mid-flight, before UpdateCustom clears this.
    area->isThrow = false;
    area->Object().SetActive(false);
  }

 private:
  Ref<ThrowHitArea> area;
  Ref<SceneObject> target; // the hero who holds this one
};

// Has no way out of its own: UpdateCustom only watches the animation and doesn't change the state.
class PC_State_Die : public PC_AbstractState {
 public:
  static void Describe(Kind<PC_State_Die>&) {}

  void ActivateState() override {
    PC_AbstractState::ActivateState();
    con->IsDie = true;
    con->ReportArenaHP();
    // An automatic hero is released only in a story stage; elsewhere he just stays dead.
    const bool isPartner = con->isAutoChar && PlayedStage::IsStory();
    if (isPartner && CharacterManager::instance) CharacterManager::instance->ReleaseSubCharacter();
  }

  void UpdateCustom() override { CheckPlayingAniMotion(hashData().stateDie); }
};

// No characters are listed, unlike for the normal attacks, so these states aren't tied to one
// class.
const HeroState hit(E_PC_State::HIT, KindOf<PC_State_Hit>);
const HeroState pulled(E_PC_State::PULLED, KindOf<PC_State_Pulled>);
const HeroState freeze(E_PC_State::FREEZE, KindOf<PC_State_Freeze>);
const HeroState catched(E_PC_State::CATCHED, KindOf<PC_State_Catched>);
const HeroState die(E_PC_State::DIE, KindOf<PC_State_Die>);

} // namespace
