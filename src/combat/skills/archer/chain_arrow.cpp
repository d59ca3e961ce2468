// The chain arrow. It links the enemy whom it hits to another one, and each link creates the next one.
#include "combat/skills/archer/archer_projectile.h"
#include "combat/skills/archer/arrow_grades.h"
#include "combat/units/unit_area.h"
#include "combat/units/unit_controller.h"
#include "core/sound/sound_manager.h"

namespace {

// All enemies whom one chain has hit. The links of a chain share this list.
using Chained = std::shared_ptr<std::vector<Ref<SceneObject>>>;

// Shoots the chain arrow in the direction in which the owner faces, not the launcher, and passes
// the skill on to it.
class ChainArrow_Launcher : public ArcherProjectile {
 public:
  static void Describe(Kind<ChainArrow_Launcher>& kind) { kind.Extends<ArcherProjectile>(); }

  void Fire(int) override {
    aliveTime = 1;
    if (!unitData) return;
    const auto arrow = UnitController::FetchEffectOptionIgnore(
        EffectType::SKILL_ARCHER_CHAINARROW, Object().Position(), unitData->Object().Rotation(), false);
    for (const auto& part : SkillObjectsOf(arrow)) PassOn(*part);
  }
};

// One link of the chain. It is stretched between its start and an enemy already hit, waits half a
// second, and then strikes another enemy in its sphere and throws the next link to him. The shared
// list keeps the chain from returning to an enemy.
class ChainArrow_Chain : public ArcherProjectile {
 public:
  static void Describe(Kind<ChainArrow_Chain>& kind) { kind.Extends<ArcherProjectile>(); }
  void OnCreate() override { DisableOutside(Place::Stage); }

  // Creates a link from the object to the target. `count` is the number of enemies whom the
  // chain may still hit.
  static void Throw(EffectType type, const SkillObject& from, SceneObject& target, int grade, Chained chained,
                    int count) {
    const Vec3 start = from.Object().Position(), way = target.Position() - start;
    // The link is centred halfway and stretched along its forward axis: one that is 4 long reaches
    // 2 to each side of its centre.
    const auto effect =
        UnitController::FetchEffectOptionIgnore(type, start + way / 2.0f, LookRotation(way), false);
    const auto link = effect ? effect->Get<ChainArrow_Chain>() : nullptr;
    if (!link) return;
    // Used for the scale and for the range. With a range of 8 and a length of 4, the sphere gets
    // 2. Lengths below 1 count as 1 there, so a very short link doesn't get a huge sphere.
    const float length = glm::length(way);
    effect->SetLocalScale({1, 1, length});
    // Must come before the next step, which already reads the link's unitData.
    from.PassOn(*link, grade);
    // The link's scale also stretches its sphere, so divide by it.
    link->SetCommonSkillData(link->Range() / std::max(length, 1.0f), link->unitData->GetTargetTag_String());
    // Must come before the move below, after which `chained` is null.
    chained->emplace_back(target);
    link->attackedMonsters = std::move(chained);
    link->remainedAttackCount = count;
  }

  void Fire(int grade) override {
    skillGrade = grade;
    aliveTime = 1;
    attackRemainedTime = attack_time;
    hasHopped = false;
  }

  // After the wait, the link searches again in each frame until it finds an enemy. It takes the
  // first suitable one in the list, which needn't be the nearest.
  void OnFrame() override {
    ArcherProjectile::OnFrame();
    attackRemainedTime -= Time().delta;
    if (attackRemainedTime > 0 || hasHopped || !unitData || !attackedMonsters) return;
    const auto next = std::ranges::find_if(lst_targets, [this](Ref<SceneObject> target) {
      return target && HasTag(*target, targetTag) && !AttackedMonster(target);
    });
    if (next != lst_targets.end()) HopTo(**next);
  }

 private:
  static constexpr float attack_time = 0.5f;

  bool AttackedMonster(Ref<SceneObject> target) const {
    return std::ranges::count(*attackedMonsters, target) > 0;
  }

  void HopTo(SceneObject& target) {
    // A candidate who can't be hit any more ends the chain here, and no other is tried.
    if (!IsLiveTarget(target)) return Release();
    // The link stays visible after its hop, so this flag keeps later frames from striking again.
    hasHopped = true;
    StrikeOne(target);
    if (const ChainGrade* chain = ChainOf(skillGrade)) SoundManager::Play(chain->sound);
    // The arrow starts with 5. The links then carry 5, 4, 3, 2 and 1, and the last throws no
    // other, so a full chain hits six enemies, including the one whom the arrow struck. Later
    // links use the effect of the first grade, while the sound follows the skill's grade.
    if (remainedAttackCount > 1)
      Throw(chainGrades[0].firstLink, *this, target, skillGrade, attackedMonsters, remainedAttackCount - 1);
  }

  Chained attackedMonsters;
  float attackRemainedTime = 0;
  int remainedAttackCount = 0;
  int skillGrade = 0;
  bool hasHopped = false;
};

class ChainArrow : public ArcherProjectile {
 public:
  static void Describe(Kind<ChainArrow>& kind) { kind.Extends<ArcherProjectile>(); }
  void OnCreate() override { DisableOutside(Place::Stage); }

  void Fire(int) override { aliveTime = 5; }

  void OnFrame() override {
    FlyOn();
    ArcherProjectile::OnFrame();
  }

  // Strikes the first living enemy and starts the chain with a new, empty list, to which Throw
  // adds him. An enemy who is already dead stops the arrow without starting a chain.
  void OnEnter(SceneObject& target) override {
    constexpr int hops = 5;
    if (!Live() || !unitData) return;
    if (IsDeadUnit(target)) return Release();
    StrikeOne(target);
    const ChainGrade* chain = ChainOf(Grade());
    if (chain) SoundManager::Play(chain->sound);
    ChainArrow_Chain::Throw((chain ? *chain : chainGrades[0]).firstLink, *this, target, Grade(),
                            std::make_shared<Chained::element_type>(), chain ? hops : 0);
    // Comes last, because Throw still reads the position and skill of the arrow.
    Release();
  }
};

} // namespace

COMPONENT(ChainArrow_Launcher);
COMPONENT(ChainArrow);
COMPONENT(ChainArrow_Chain);
