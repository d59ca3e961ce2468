// The states of a seal stone: Create, Idle and Hit, Breaking, BrokenIdle and BrokenHit, Die.
#include "combat/units/hash_data.h"
#include "combat/units/hit_data.h"
#include "combat/units/unit_data.h"
#include "core/effects/effect_manager.h"
#include "core/effects/effect_type.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/animator.h"
#include "hud/in_game_events.h"
#include "hud/stage/ui_monster_info.h"
#include "stage/trials/seal_stone.h"

COMPONENT(SealStoneStateManager);

using enum E_SealStoneState;

// A state is a component that the manager adds to the stone's own object. ChangeState calls
// DeactivateState on the old state and ActivateState on the new one, and only the current state
// gets CustomUpdate.
class SealStoneState_Abstract : public Component {
 public:
  static void Describe(auto&) {}

  virtual void ActivateState() = 0;
  virtual void DeactivateState() {}
  virtual void CustomUpdate() {}
  virtual void StateHit(const Hit_Data&) {
    if (Unit().hp < 1) stateMgr->ChangeState(Die);
  }

  Ref<SealStoneStateManager> stateMgr;

 protected:
  SealStoneController& Stone() const { return *stateMgr->unit; }
  UnitData& Unit() const { return *Stone().unit_data; }
  // Returns null if there is no EffectManager. With endsByItself false, the caller has to release
  // the effect.
  Ref<SceneObject> ShowEffect(EffectType type, bool endsByItself = true) const {
    const auto effects = EffectManager::instance;
    return effects ? effects->Fetch(type, Object().Position(), Object().Rotation(), endsByItself) : nullptr;
  }
};

namespace {

class SealStoneState_Create : public SealStoneState_Abstract {
  void ActivateState() override {
    Stone().Init();
    ShowEffect(EffectType::SEALSTONE_CREATE);
    StartRoutine(Appear());
  }
  // Init must have run, because UpdatePos moves between the points that it sets. The stone rises
  // after one second of the effect, and Idle follows on arrival.
  Routine Appear() {
    co_await Seconds(1);
    Stone().Normal();
    while (!Stone().UpdatePos()) co_await NextFrame();
    stateMgr->ChangeState(Idle);
  }
};

// The stone stands and glows, whole or broken.
class SealStoneState_Idle : public SealStoneState_Abstract {
  // This class serves Idle and BrokenIdle, and its subclass serves both hit states, so curState
  // selects the animator. The manager must therefore set curState before it calls this.
  void ActivateState() override {
    effect = ShowEffect(EffectType::SEALSTONE_IDLE, false);
    animator = IsBroken() ? Stone().GetBrokenSealStoneAnimator() : Stone().GetNormalSealStoneAnimator();
    // The animator receives the state's number, so reordering E_SealStoneState changes what the
    // animator is told.
    animator->Set(stateMgr->hashdata->paramMainState, static_cast<int>(stateMgr->curState));
  }
  void DeactivateState() override {
    // This effect does not end by itself. Clearing the reference keeps it from being released
    // twice.
    if (effect) EffectManager::instance->Release(EffectType::SEALSTONE_IDLE, std::exchange(effect, {}));
  }

  Ref<SceneObject> effect;

 protected:
  bool IsBroken() const { return stateMgr->curState == BrokenIdle || stateMgr->curState == BrokenHit; }

  Ref<Animator> animator;
};

// The stone shakes, whole or broken. Afterwards, its health decides the next state.
class SealStoneState_Hit : public SealStoneState_Idle {
  void CustomUpdate() override {
    const SealStoneHashData& hashes = *stateMgr->hashdata;
    // Just after the change the animator may still be in the previous animation, whose time can
    // already be past 1. So the hit animation must be running before its time counts.
    if (!animator->In(IsBroken() ? hashes.broken_hit : hashes.normal_hit) || animator->NormalizedTime() < 1)
      return;
    if (Unit().hp < 1) return stateMgr->ChangeState(Die);
    // With a maxHp of 100, an unbroken stone goes to Breaking at 50 and back to Idle at 51. A
    // broken one cannot break again.
    stateMgr->ChangeState(IsBroken() ? BrokenIdle : Unit().hp <= Unit().maxHp / 2 ? Breaking : Idle);
  }
  void StateHit(const Hit_Data& hit) override {
    // This checks the health left by earlier hits. The damage dealt below is judged in
    // CustomUpdate, once the shake is over.
    SealStoneState_Abstract::StateHit(hit);
    if (!hit.unitData) return;
    UnitData &stone = Unit(), &attacker = *hit.unitData;
    // The gauge and the event need the health from both before and after the damage.
    const int before = stone.hp;
    stone.HitDamage(
        Truncate<int>(attacker.GetDamage(hit.combo, stone, attacker.GetCriticalDamage(), hit.skill_id)));
    if (const auto gauge = UI_MonsterInfo::instance)
      gauge->SetHp(before, stone.hp, stone.maxHp, stone.unitId, 0, true);
    PostInGameEvent<EventParamSwitchMonsterInfo>(InGameEvent::MonsterHit).SetInfo(before, stone.hp, stone);
  }
};

// Lasts until the next frame's update. The change of form happens on entry, so a hit that comes
// before then already leads to BrokenHit.
class SealStoneState_Breaking : public SealStoneState_Abstract {
  void ActivateState() override {
    Stone().Broken();
    ShowEffect(EffectType::SEALSTONE_BROKEN);
  }
  void CustomUpdate() override { stateMgr->ChangeState(BrokenIdle); }
};

// The loss is announced at once, but the stone goes back to its pool a second later, which leaves
// time for the effect.
class SealStoneState_Die : public SealStoneState_Abstract {
  void ActivateState() override {
    PostInGameEvent(InGameEvent::SealStoneDestroy);
    StartRoutine(DieRoutine());
    SoundManager::Play(SoundDefine::FX::SEAL_STONE_DIE);
    ShowEffect(EffectType::SEALSTONE_DIE);
  }
  Routine DieRoutine() {
    co_await Seconds(1);
    Stone().Die();
  }
};

} // namespace

// Each call adds a component of its own, so Hit and BrokenHit share a class but not their effect
// or animator.
template <class State>
void SealStoneStateManager::RegisterState(E_SealStoneState state) {
  SealStoneState_Abstract& added = Object().Add<State>();
  added.stateMgr = *this;
  states[state] = added;
}

void SealStoneStateManager::OnStart() {
  hashdata = SharedHashData<SealStoneHashData>();
  unit = Object().Get<SealStoneController>();
  RegisterState<SealStoneState_Create>(Create);
  RegisterState<SealStoneState_Idle>(Idle);
  RegisterState<SealStoneState_Hit>(Hit);
  RegisterState<SealStoneState_Breaking>(Breaking);
  RegisterState<SealStoneState_Hit>(BrokenHit);
  RegisterState<SealStoneState_Idle>(BrokenIdle);
  RegisterState<SealStoneState_Die>(Die);
  // This comes last because Create uses unit at once.
  ChangeState(Create);
}

void SealStoneStateManager::OnFrame() {
  // None has no entry in states, so at() would throw before OnStart has run.
  if (curState != None) states.at(curState)->CustomUpdate();
}

// Ignores a change to the current state or to one that is not registered. The old state is closed
// while curState still names it, and curState changes before the new state opens, since states
// read it in ActivateState.
void SealStoneStateManager::ChangeState(E_SealStoneState next) {
  if (next == curState || !states.contains(next) || (curState == Die && next != Create)) return;
  if (curState != None) states.at(curState)->DeactivateState();
  preState = std::exchange(curState, next);
  states.at(curState)->ActivateState();
}

void SealStoneStateManager::StateHit(const Hit_Data& hitData) {
  if (curState == None) return;
  // During a shake this change is ignored, so the shake does not restart, but the hit below still
  // does its damage. After Die it is refused too, and the hit then reaches the Die state, where it
  // has no effect.
  ChangeState(unit->state == eSealStoneState::Broken ? BrokenHit : Hit);
  states.at(curState)->StateHit(hitData);
}
