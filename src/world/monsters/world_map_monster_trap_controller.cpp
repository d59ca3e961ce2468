// A trap, which the server treats as a monster. It shows one effect as a warning and another as its attack,
// in the way that its template says. Its hits are shown as soon as they arrive.
#include "combat/units/hit_colliders.h"
#include "core/effects/effect_manager.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "engine/base/text_parts.h"
#include "engine/physics/agent.h"
#include "engine/physics/collider.h"
#include "protocol/field/combat.h"
#include "tables/rows/kinds/fight_rules.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/monsters/world_map_monster_manager.h"

NAMED_ENUM(E_Trap_EffectRreadySequence, std::int32_t, NONE, READY_ONCE, READY_AUTORELEASE, READY_MAINTAIN,
           READY_MAINTAIN_RELEASE)
NAMED_ENUM(E_Trap_EffectAttackSequence, std::int32_t, NONE, ATTACK_ONCE, ATTACK_CONTINUING,
           STOP_IDLE_ATTACKONCE, STOP_IDLE_ATTACK_CONTINUING)

namespace {

// The two AniEvent operations show the effects, and packets supply what they need. TrapAttackStart
// notes the skill and opens a new attack, TrapAttack deals the damage and sets hasStruck, and
// AniEvent_TrapAttackEffect then looks up the effect of the noted skill. The warning is one object
// that stays in readyEffect and is switched on and off until OnDisable gives it back.
class WorldMap_Monster_Trap_Controller : public WorldMap_Monster_Controller {
 public:
  using Trap = WorldMap_Monster_Trap_Controller;

  static void Describe(Kind<Trap>& kind) {
    kind.Extends<WorldMap_Monster_Controller>();
    kind.Member("readyEffectPath", &Trap::readyEffectPath);
    kind.Member("trapReadyEffectSequence", &Trap::trapReadyEffectSequence);
    kind.Member("trapAttackEffectSequence", &Trap::trapAttackEffectSequence);
    kind.Member("readyEffectMaintainReleaseTime", &Trap::readyEffectMaintainReleaseTime);
    kind.Operation("AniEvent_TrapAttackReadyEffect", &Trap::AniEvent_TrapAttackReadyEffect);
    kind.Operation("AniEvent_TrapAttackEffect", &Trap::AniEvent_TrapAttackEffect);
  }

  void OnCreate() override {
    WorldMap_Monster_Controller::OnCreate();
    isTrap = true;
    monsterType = e_MonsterType::TRAP;
    // Keeps what follows the last backslash, so a path of three parts is cut to the third. Without
    // a backslash rfind returns npos, npos + 1 wraps to 0, and nothing is erased.
    readyEffectPath.erase(0, readyEffectPath.rfind('\\') + 1);
  }

  void OnDisable() override {
    WorldMap_Monster_Controller::OnDisable();
    StopAllRoutines();
    // The timer that hides the effect has been stopped by now. The reference is cleared even if
    // the manager is gone, so that the next warning fetches a new effect.
    if (readyEffect && EffectManager::instance)
      EffectManager::instance->Release(readyEffectPath, readyEffect);
    readyEffect = {};
  }

  void Activate() override {
    WorldMap_Monster_Controller::Activate();
    navMeshAgent->SetEnabled(false);
    bodyCol->trigger = true;
  }

  void ActiveTrap(const TableDataWorldMonster& row) override {
    // A lower rate leaves `immune` and the collider as they are. The change to IDLE happens in
    // both cases.
    if (row.immuneRate == whollyImmune) {
      immune = true;
      SetImmune();
    }
    state->ChangeStateForce(E_MonsterState::IDLE);
  }

  void TrapAttackStart(const Receive_SkillAttack& attack) override {
    WorldMap_Monster_Controller::TrapAttackStart(attack);
    trapAttackskillID = attack.info.skillID;
    // Lets an effect that is shown once per attack appear again. Without this, ATTACK_ONCE would
    // show it for the first attack and no later one.
    isFirstEffect = false;
  }

  void TrapAttack(std::shared_ptr<Receive_SkillStrike> strike) override {
    trapAttackskillID = strike->skillID;
    // Set even if the list of hits is empty, so a strike that hits nobody still permits the attack
    // effect.
    hasStruck = true;
    for (const CSPACKET_SKILLSTRUCK& hit : strike->lst_info) {
      // A hit on a player for whom the field has no controller is skipped.
      if (const auto player = WorldMap_FieldManager::instance->GetPlayerController(hit.objectID))
        player->BaseHit(Object(), hit.damageType, hit.damage, static_cast<int>(hit.hp), 0, Vec3(0),
                        hit.lstElementDamage);
    }
  }

 private:
  void SetImmune() const {
    if (const auto check = Object().GetBelow<CheckCollider>(true)) check->Object().SetActive(immune);
  }

  static float GetEffectDuration(Ref<SceneObject> effect) {
    return GlobalUtil::GetParticleSystemDuration(effect);
  }

  // READY_ONCE and READY_MAINTAIN start no timer, so their effect stays active until OnDisable.
  // READY_AUTORELEASE hides it after the length of its particles, READY_MAINTAIN_RELEASE after
  // readyEffectMaintainReleaseTime.
  void AniEvent_TrapAttackReadyEffect() {
    using enum E_Trap_EffectRreadySequence;
    if (trapReadyEffectSequence == NONE) return;
    if (!readyEffect) readyEffect = GetReadyEffect();
    if (!readyEffect) return;
    readyEffect->SetActive(true);
    // A timer from the previous warning would otherwise hide this one too early. With a release
    // time of 3 seconds and a second warning after 2, the old timer would end it after 1 second.
    hiding.Stop();
    if (trapReadyEffectSequence == READY_AUTORELEASE)
      hiding = StartRoutine(HideReadyEffect(GetEffectDuration(readyEffect)));
    if (trapReadyEffectSequence == READY_MAINTAIN_RELEASE)
      hiding = StartRoutine(HideReadyEffect(readyEffectMaintainReleaseTime));
  }

  Routine HideReadyEffect(float seconds) {
    co_await Seconds(seconds);
    if (readyEffect) readyEffect->SetActive(false);
  }

  void AniEvent_TrapAttackEffect() {
    using enum E_Trap_EffectAttackSequence;
    if (!hasStruck || trapAttackEffectSequence == NONE) return;
    const bool onlyOnce =
        trapAttackEffectSequence == ATTACK_ONCE || trapAttackEffectSequence == STOP_IDLE_ATTACKONCE;
    // The exchange comes first, so it runs whatever the sequence is. It returns false for the
    // first event of an attack and true afterwards. Three events in one attack give one effect
    // with ATTACK_ONCE and three with ATTACK_CONTINUING.
    if (!std::exchange(isFirstEffect, true) || !onlyOnce) GetAttackEffect(trapAttackskillID);
  }

  // No setting hides the warning.
  Ref<SceneObject> GetReadyEffect() const {
    return readyEffectPath.empty()
               ? nullptr
               : EffectManager::instance->Fetch(readyEffectPath, Object().Position(), noRotation, false);
  }

  // Goes from the skill's row to its first effect ID, then to that effect's row and the last part
  // of its path. A missing row is logged and gives null, while an effect ID of 0 gives null
  // without a log entry.
  Ref<SceneObject> GetAttackEffect(std::int32_t skillID) const {
    constexpr std::string_view missing = "[WorldMap_Monster_Controller : ShowTrapEffect] Not Found";
    const auto* skill = TableManager::instance->tableDataSkillInfo.GetData(skillID);
    if (!skill) {
      LogMgr::LogWarning(LogEnum::Default, "{0} Table Data. Skill ID = {1}", missing, skillID);
      return {};
    }
    const std::int32_t effectID = skill->prefabs.front();
    if (effectID == 0) return {};
    const auto* effect = TableManager::instance->tableDataInfoSkillEffect.GetData(effectID);
    if (!effect) {
      LogMgr::LogWarning(LogEnum::Default, "{0} Skill Effect Data. Skill Effect ID = {1}", missing, effectID);
      return {};
    }
    return FetchEffect(LastName(effect->prefab_path), Object().Position(), Object().Rotation(), true);
  }

  std::string readyEffectPath;
  E_Trap_EffectRreadySequence trapReadyEffectSequence{};
  E_Trap_EffectAttackSequence trapAttackEffectSequence{};
  float readyEffectMaintainReleaseTime = 0; // seconds

  Ref<SceneObject> readyEffect;
  RoutineHandle hiding;
  std::int32_t trapAttackskillID = 0;
  bool hasStruck = false; // no attack is shown before the server's first hit
  bool isFirstEffect = false; // this attack has shown its first effect
};

} // namespace

COMPONENT(WorldMap_Monster_Trap_Controller);
