// Four older skills, which name their own animations. Heroes can't learn them; only the
// training ground uses them.
#include "combat/heroes/class_controllers.h"
#include "combat/heroes/states/pc_abstract_state.h"
#include "combat/skills/archer/bow_skill_turret_obj.h"
#include "combat/skills/skill_object.h"
#include "core/effects/effect_manager.h"
#include "core/global_util.h"
#include "core/pools/pool_manager.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "hud/button_icon_name.h"
#include "hud/ui_button_icons.h"

namespace {

// Base of these skills. The state ends with the animation that the derived class names.
class OlderSkillState : public PC_AbstractState {
 public:
  using PC_AbstractState::ActivateState;
  // The id isn't needed, because the derived classes hold their own ids as constants.
  void ActivateState(int /*skillId*/) override {
    // This call is virtual and must come before Motion is asked. PC_State_Skill_Swing clears
    // skillCombo in it, so the next line plays "SkillA_1" even if the last use ended with the
    // second swing.
    ActivateState();
    animator().Play(Motion()); // play it directly, because no rule of the state machine leads to it
  }
  void UpdateCustom() override { IdleAfter(Motion()); }
  void AI_UpdateCustom() override {
    PC_AbstractState::AI_UpdateCustom();
    if (Reached(Motion())) SetState(E_PC_State::IDLE);
  }

 protected:
  // It is asked again in every update, so the answer may change while the state runs. The state
  // then ends with the new animation.
  virtual const char* Motion() const = 0;
};

// The hero swings his weapon. Another click adds a second swing.
class PC_State_Skill_Swing : public OlderSkillState {
 public:
  static void Describe(Kind<PC_State_Skill_Swing>& kind) {
    kind.Operation("SkillA_Attack", &PC_State_Skill_Swing::SkillA_Attack);
    kind.Operation("SkillA_Effect", &PC_State_Skill_Swing::SkillA_Effect);
  }

  using OlderSkillState::ActivateState;
  void ActivateState() override {
    OlderSkillState::ActivateState();
    skillCombo = false;
    // The click is just noted here. FollowsUp decides when the second swing starts.
    ListenTo(E_BUTTONS::SKILL1, [this] { skillCombo = true; });
    ShowIcon(ButtonIconName::WARRIOR_SKILL1_2);
  }
  void DeactivateState() override {
    OlderSkillState::DeactivateState();
    skillCombo = false;
    // Puts back the icon that ActivateState replaced.
    ShowIcon(ButtonIconName::WARRIOR_SKILL1_1);
  }
  void UpdateCustom() override {
    // The player can steer just in those frames in which FollowsUp reports the second swing.
    if (FollowsUp(19)) con->MoveInput();
  }

  // An AI hero starts without the click listener and without the change of icon that ActivateState
  // adds.
  void AI_ActivateState() override {
    OlderSkillState::AI_ActivateState();
    skillCombo = false;
  }
  void AI_DeactivateState() override { skillCombo = false; }
  void AI_UpdateCustom() override { FollowsUp(20); }

 private:
  static constexpr std::int32_t m_skillid_first = 3104, m_skillid_second = 3105;

  // It changes with the click and not with the animation. After a click during "SkillA_1", the end
  // of that animation no longer ends the state, which leaves room for the second swing.
  const char* Motion() const override { return skillCombo ? "SkillA_2" : "SkillA_1"; }

  // Starts the second swing if it is due, and sets the animation parameter "State" to `state`. Otherwise
  // waits for the animation's end. Returns true if the second swing has started.
  bool FollowsUp(int state) {
    // A click at 0.3 of "SkillA_1" sets skillCombo, but the swing becomes due at 0.5. A click at
    // 0.7 makes it due at the next update.
    const bool due = skillCombo && Reached("SkillA_1", 0.5f);
    if (due) animator().Set(hashData().paramMainState, state);
    // Without a click, Motion still names "SkillA_1", so the state ends with the first swing.
    if (!due && Reached(Motion())) SetState(E_PC_State::IDLE);
    return due;
  }

  void ShowIcon(std::string_view icon) const {
    // The icon is on the player's own button, so a hero who fights automatically must not change
    // it.
    if (!con->isAutoChar) UI_ButtonIcons::SetButtonIcon(E_BUTTONS::SKILL1, icon, 0);
  }

  void SkillA_Attack() {
    // The angle follows the click. If the click comes before the hit of "SkillA_1", that hit
    // already covers 360 degrees instead of 180.
    const float angle = skillCombo ? 360 : 180;
    // The running animation chooses the skill whose values count. If neither animation runs, the
    // event does no damage.
    if (animator().In("SkillA_1")) return Attack(angle, m_skillid_first);
    if (animator().In("SkillA_2")) Attack(angle, m_skillid_second);
  }

  void SkillA_Effect(int skillIndex) {
    const auto origin = Object().Find("SkillEffectParent");
    // The index comes from the animation event: 0 shows the effect of the first swing and 1 that
    // of the second. Other values are ignored, as is a hero without the parent object.
    if (!origin || skillIndex < 0 || skillIndex > 1) return;
    Skill_Effect(skillIndex == 0 ? m_skillid_first : m_skillid_second, origin->Position(),
                 origin->Rotation());
  }

  bool skillCombo = false;
};

// A gust of wind flies from the hero's sword hand.
class PC_State_Skill_TyphoonShot : public OlderSkillState {
 public:
  static void Describe(Kind<PC_State_Skill_TyphoonShot>& kind) {
    kind.Operation("SkillBEffectStart", &PC_State_Skill_TyphoonShot::SkillBEffectStart);
    kind.Operation("SkillBEffectEnd", &PC_State_Skill_TyphoonShot::SkillBEffectEnd);
    // No layout calls this.
    kind.Operation("SkillEffectEnd_TyphoonShot", &PC_State_Skill_TyphoonShot::SkillEffectEnd_TyphoonShot);
  }

  void UpdateCustom() override {
    if (Reached(Motion())) SetState(E_PC_State::IDLE);
  }

 private:
  static constexpr std::int32_t m_skillid = 3101;

  const char* Motion() const override { return "SkillB"; }

  void SkillBEffectStart() {}
  void SkillBEffectEnd() {
    if (const auto effect = ShowAtHand()) Send(*effect);
  }
  void SkillEffectEnd_TyphoonShot(int fxChildIndex) {
    const auto effect = ShowAtHand();
    // The cast turns a negative index into a huge one, so the single comparison below rejects -1
    // as well as an index past the last child.
    const auto child = static_cast<std::size_t>(fxChildIndex);
    if (effect && child < effect->ChildCount()) Send(effect->Child(child));
  }

  // Returns null if the effect can't be fetched, or if the hero is no warrior or has no sword
  // hand. Callers must check it before they send the effect off.
  Ref<SceneObject> ShowAtHand() {
    const auto warriorCon = con.As<PC_WarriorController>();
    const auto effect = unitData().FetchPrefab(m_skillid, SkillManager::ofHero);
    if (!effect || !warriorCon || !warriorCon->SwordHandT) return {};
    // The effect is placed without rotation, because Send gives it the direction of flight
    // separately.
    unitData().SetActiveSkill(m_skillid, warriorCon->SwordHandT->Position(), noRotation);
    return effect;
  }

  void Send(SceneObject& effect) const {
    const auto wind = effect.Get<SkillObject>();
    // An effect without a SkillObject is shown at the hand but doesn't fly.
    if (!wind) return;
    wind->Activate(unitData());
    wind->SetData(Object().Forward());
  }
};

// The hero shoots into the sky. A second later, arrows fall in front of him.
class PC_State_Skill_Rain : public OlderSkillState {
 public:
  static void Describe(Kind<PC_State_Skill_Rain>& kind) {
    kind.Operation("FxSkillRainFire", &PC_State_Skill_Rain::FxSkillRainFire);
    kind.Operation("ReleaseFxSkillRain", &PC_State_Skill_Rain::ReleaseFxSkillRain);
  }

 private:
  static constexpr std::int32_t skillId = 3201;

  const char* Motion() const override { return "Skill.Rain"; }

  void FxSkillRainFire() {
    constexpr float ahead = 1.5f;
    const auto bow = con.As<PC_BowController>();
    // Without a bow controller or its start point, the shot leaves from the hero's own position.
    const SceneObject& start = bow && bow->arrowStartPos ? *bow->arrowStartPos : Object();
    ShowEffect(EffectType::BOW_SKILL_RAIN_FIRE, start.Position(), Object().Rotation());
    // The place is worked out at the moment of the shot. If the hero walks on during the next
    // second, the arrows still fall 1.5 ahead of where he stood.
    StartRoutine(Rain(Object().Position() + Object().Forward() * ahead, Object().Rotation()));
  }

  // The parameters are taken by value, because the routine goes on after its caller has returned.
  // References to the caller's temporaries would dangle after the first wait.
  Routine Rain(Vec3 rainPos, Quat rainRot) {
    co_await Seconds(1);
    SoundManager::Play(SoundDefine::FX::BOW_SKILL_RAIN);
    const auto rain =
        UnitController::FetchEffectOptionIgnore(EffectType::BOW_SKILL_RAIN, rainPos, rainRot, false);
    if (!rain) co_return;
    // Each push goes with one delayed release. With two rains in the air, the first release takes
    // the front of the queue, which is the older rain.
    fxRainQueue.push(rain);
    CallLater("ReleaseFxSkillRain", GlobalUtil::GetParticleSystemDuration(rain));

    const float reach = unitData().dic_skillInfo[skillId].colliderRadius;
    Hit_Data hit = NewHit(skillId);
    // The loop has no count of its own. It runs until the effect is gone or inactive, so a rain of
    // 2 seconds hits at about 0, 0.5, 1 and 1.5 seconds. The reference is checked again after each
    // wait, because the effect can vanish meanwhile.
    for (bool hasHit = false; rain && rain->Active();) {
      // One draw serves the whole wave, so all its targets get the same message.
      const bool knocks = Random(0, 2) == 1;
      if (knocks) hit.isKnock = Knock::down;
      // The circle lies around the place of the rain and not around the hero, who may have left.
      for (const auto& target : weaponArea()->GetTargets(360, rainPos, 0, reach)) {
        HitReceiver(*target).Send(knocks ? "KnockDownHit" : "Hit", hit);
        hasHit = true;
      }
      if (hasHit) SoundManager::PlayOneOf(SoundDefine::FX_GROUP::HIT);
      co_await Seconds(0.5);
    }
  }

  void ReleaseFxSkillRain() {
    if (fxRainQueue.empty()) return;
    if (EffectManager::instance)
      EffectManager::instance->Release(EffectType::BOW_SKILL_RAIN, fxRainQueue.front());
    // Remove the entry even without an EffectManager, so that the queue stays in step with the
    // delayed calls.
    fxRainQueue.pop();
  }

  std::queue<Ref<SceneObject>> fxRainQueue;
};

// The hero places a turret. A third turret replaces the oldest one.
class PC_State_SKill_Turret : public OlderSkillState {
 public:
  static void Describe(Kind<PC_State_SKill_Turret>&) {}

  using OlderSkillState::ActivateState;
  void ActivateState() override {
    OlderSkillState::ActivateState();
    PlaceTurret();
  }
  void AI_ActivateState() override {
    OlderSkillState::AI_ActivateState();
    PlaceTurret();
  }
  // The turrets outlast the state. They stay in the queue, so that a later use can find the oldest
  // one.
  void DeactivateState() override {}

 private:
  const char* Motion() const override { return "Skill.Turret"; }

  void PlaceTurret() {
    // Make room before the new turret is added, so the queue never holds more than two. With A and
    // B standing, a third use ends A and leaves B and C.
    if (turretQueue.size() >= 2) {
      // A turret may have disappeared by itself. Its empty reference is still removed below.
      if (turretQueue.front()) turretQueue.front()->Send("SetState", E_SkillTurretState::END);
      turretQueue.pop();
    }
    if (!PoolManager::instance) return;
    const auto turret = PoolManager::instance->Fetch(
        E_PoolObjectType::SKILL_TURRET, Object().Position() + Object().Forward() * 0.5f, Object().Rotation());
    if (!turret) return;
    turret->Send("SetUnitData", con->unitData);
    turretQueue.push(turret);
  }

  std::queue<Ref<SceneObject>> turretQueue;
};

const HeroSkill swing({E_PC_SKILL::SKILL_SWING}, KindOf<PC_State_Skill_Swing>);
const HeroSkill typhoonShot({E_PC_SKILL::SKILL_TYPHOONSHOT}, KindOf<PC_State_Skill_TyphoonShot>);
const HeroSkill rain({E_PC_SKILL::SKILL_RAIN}, KindOf<PC_State_Skill_Rain>);
const HeroSkill turret({E_PC_SKILL::SKILL_TURRET}, KindOf<PC_State_SKill_Turret>);

} // namespace
