// The chain arrow in a field. The server's answer lists all hits. The links of the chain show one after the
// other.
#include "combat/skills/archer/arrow_grades.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/queues.h"
#include "core/sound/sound_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/monsters/world_map_hit_info.h"
#include "world/skills/field_projectile.h"
#include "world/skills/field_skill.h"
#include "world/skills/struck_records.h"
#include "world/skills/world_map_unit_data.h"
#include "world/skills/worldmap_pc_all_skill.h"

namespace {

// The answer contains all hits, which wait until the arrow arrives.
class ChainArrowSkill : public AimedSkill {
 public:
  using AimedSkill::AimedSkill;

  static ChainArrowSkill& Of(Worldmap_PC_AllSkill& runner) {
    return static_cast<ChainArrowSkill&>(runner.Family(E_PC_State::SKILL_ARCHER_CHAINARROW));
  }

  // Shows the hits if the clip hasn't reached the shot.
  void End() override {
    const Shot unshot = GetSkillPacketArcherTarget();
    if (!unshot) return;
    // Start with the first section: an earlier skill may have left one that this skill doesn't have.
    unit.currentSkillSection = 0;
    const int hits = runner.SectionHits(unshot->info.skillID);
    if (hits == 0) return;
    hero.TargetStrike({*unshot, hits, unshot->info.targetID});
    runner.HitEventForce();
  }

  // Returns the oldest answer that waits for an arrow, or null.
  Shot GetSkillPacketArcherTarget() { return answers.empty() ? nullptr : TakeOldest(answers); }

  std::uint32_t chainArrowTargetObjectID = 0; // target of the last answer

 private:
  void Take(const Shot& answer) override {
    chainArrowTargetObjectID = answer->info.targetID;
    answers.push_back(answer);
  }

  std::deque<Shot> answers;
};
const FieldSkillFamily chainArrow(E_PC_State::SKILL_ARCHER_CHAINARROW, MakeSkill<ChainArrowSkill>);

// Hits that are still to be shown. All links of a chain share the list.
using Unshown = std::shared_ptr<std::deque<CSPACKET_SKILLSTRUCK>>;

class WorldMap_ChainArrow_Chain : public FieldProjectile {
 public:
  static void Describe(Kind<WorldMap_ChainArrow_Chain>& kind) { kind.Extends<FieldProjectile>(); }

  // Creates a link from that object to the target. Returns null if there is no effect for it.
  static Ref<WorldMap_ChainArrow_Chain> Throw(EffectType type, const SkillObject& from, const Vec3& start,
                                              const SceneObject& target, int grade) {
    const Vec3 way = target.Position() - from.Object().Position();
    const auto effect =
        UnitController::FetchEffectOptionIgnore(type, start + way / 2.0f, LookRotation(way), false);
    const auto link = effect ? effect->Get<WorldMap_ChainArrow_Chain>() : nullptr;
    if (!link) return {};
    effect->SetLocalScale({1, 1, glm::length(way)});
    from.PassOn(*link, grade);
    link->SetCommonSkillData(link->Range(), "Enemy");
    return link;
  }

  void Fire(int grade) override {
    aliveTime = 1;
    skillGrade = grade;
    attackRemainedTime = attack_time;
    hitTargets = nullptr;
  }

  void HitTargets(Unshown targets, int count) {
    hitTargets = std::move(targets);
    remainedAttackCount = count;
  }

  void OnFrame() override {
    FieldProjectile::OnFrame();
    attackRemainedTime -= Time().delta;
    if (attackRemainedTime <= 0 && hitTargets && !hitTargets->empty() && Owner()) HitNext();
  }

 private:
  static constexpr float attack_time = 0.5f;

  void HitNext() {
    const CSPACKET_SKILLSTRUCK record = TakeOldest(*hitTargets);
    target_transform = WorldMap_FieldManager::instance->GetTarget(record.objectID);
    if (!target_transform)
      return LogMgr::LogWarning(LogEnum::Default, "Target Hit Fail. Not Found Target Object");
    Striker{.attackerID = Owner()->objectID, .source = Owner()->Object(), .countsCombo = false}.Hit(record);
    if (const ChainGrade* chain = ChainOf(skillGrade)) SoundManager::Play(chain->sound);
    if (--remainedAttackCount <= 0) return;
    const auto next = Throw(EffectType::SKILL_ARCHER_CHAINARROW_CHAIN_1, *this,
                            Object().Position() + up * 0.5f, *target_transform, skillGrade);
    if (next) next->HitTargets(hitTargets, remainedAttackCount);
  }

  Unshown hitTargets;
  float attackRemainedTime = 0;
  int remainedAttackCount = 0;
  int skillGrade = 0;
};

class WorldMap_ChainArrow : public HomingArrow {
 public:
  static void Describe(Kind<WorldMap_ChainArrow>& kind) { kind.Extends<HomingArrow>(); }

  void Fire(int) override {
    Aim(Owner() ? ChainArrowSkill::Of(*Runner()).chainArrowTargetObjectID : 0);
    if (!Owner()) {
      return LogMgr::LogWarning(LogEnum::Default,
                                "[WorldMap_ChainArrow : Fire] Not Found WorldMap_PC_Controller Script");
    }
    skillPacket = TakeAnswer();
    if (target_transform || !skillPacket) return;
    // Without a target no chain begins, so show all hits now.
    for (const CSPACKET_SKILLSTRUCK& record : skillPacket->lst_targets)
      Striker{Owner()->objectID, Owner()->Object()}.Hit(record);
  }

 private:
  std::shared_ptr<Receive_SkillArcher_Target> TakeAnswer() const {
    return ChainArrowSkill::Of(*Runner()).GetSkillPacketArcherTarget();
  }

  void Impact(SceneObject& target) override {
    constexpr int links = 5;
    if (!table_data_skill_info || !Owner()) return;
    ClaimSkill();
    if (!skillPacket) {
      LogMgr::LogWarning(LogEnum::Default, "AAAA");
      skillPacket = TakeAnswer();
    }
    if (skillPacket) Striker{Owner()->objectID, Owner()->Object()}.Hit(MainHitOf(skillPacket->info));

    const int grade = (ReferenceId() % 100 - 1) % 3 + 1;
    const ChainGrade& chain = *ChainOf(grade);
    SoundManager::Play(chain.sound);
    const auto link =
        WorldMap_ChainArrow_Chain::Throw(chain.firstLink, *this, Object().Position(), target, grade);
    if (!link || !skillPacket) return;
    const auto& struck = skillPacket->lst_targets;
    link->HitTargets(std::make_shared<Unshown::element_type>(struck.begin(), struck.end()), links);
  }

  std::shared_ptr<Receive_SkillArcher_Target> skillPacket;
};

} // namespace

COMPONENT(WorldMap_ChainArrow);
COMPONENT(WorldMap_ChainArrow_Chain);
