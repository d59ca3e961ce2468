// Areas that give a skill's state attribute to the units inside them. In fields they are only visible.
#include "combat/skills/skill_object.h"
#include "combat/units/unit_area.h"
#include "combat/units/unit_data.h"
#include "core/global_util.h"
#include "tables/rows/skill_tables.h"

namespace {

constexpr float endsEarlier = 0.1f; // seconds by which the area ends before its attribute

// Returns the unit data on the object or, if the object is a body collider, on its parent.
Ref<UnitData> UnitAt(Ref<SceneObject> object) {
  if (!object) return {};
  const auto unit = object->Get<UnitData>();
  return unit || !object->Parent() ? unit : object->Parent()->Get<UnitData>();
}

// Returns the tag of the units that get the caster's buff.
std::string SideOf(int applyTarget, const SceneObject& caster) {
  constexpr int otherSide = 2, ownSide = 3, everybody = 4;
  if (applyTarget == otherSide && HasTag(caster, "player")) return "enemy";
  if (applyTarget == ownSide) return caster.tag;
  return applyTarget == everybody ? "all" : "Player";
}

// Gives all units in the area a state attribute for some time. If `is_keep`, gives it to each unit only while
// the unit is inside.
class CommonBuff : public SkillObject {
 public:
  static void Describe(Kind<CommonBuff>& kind) {
    kind.Extends<SkillObject>();
    kind.Member("is_keep", &CommonBuff::is_keep);
    kind.Member("_myeffecttpye", &CommonBuff::effectType);
  }
  void OnCreate() override { GlobalUtil::GetCheckWorldmap() ? Remove() : SkillObject::OnCreate(); }

  using SkillObject::SetSkillInfo;
  void SetSkillInfo(std::int32_t skillId) override {
    SkillObject::SetSkillInfo(skillId);
    const auto* level = table_data_skill_level_up;
    if (!level) return;
    lifeTime = is_keep ? StatusLife() - endsEarlier : GlobalUtil::GetParticleSystemDuration(Object());
    adjustTime = 0.5f;
    SetCommonSkillData(level->range, SideOf(level->apply_target, unitData->Object()));
  }

  void OnFrame() override {
    lifeTime -= Time().delta;
    if (adjustTime && (*adjustTime -= Time().delta) <= 0) {
      adjustTime.reset();
      if (!is_keep) GrantToAll();
    }
    if (lifeTime > 0 || effectType == EffectType::NONE) return;
    if (is_keep) WithdrawFromAll();
    ReturnToPool();
  }

  void OnEnter(SceneObject& object) override {
    constexpr float untilItIsTaken = 999;
    if (is_keep && lifeTime > 0) GrantStatus(UnitAt(object), untilItIsTaken);
  }
  void OnExit(SceneObject& object) override {
    if (is_keep && lifeTime > 0) WithdrawStatus(UnitAt(object));
  }

 private:
  void GrantToAll() {
    for (const auto& target : std::vector(lst_targets)) {
      if (target && !IsGadget(*target)) GrantStatus(UnitAt(target), StatusLife());
    }
  }

  void WithdrawFromAll() {
    for (const auto& target : std::vector(lst_targets)) {
      if (target && !IsDeadMonster(*target)) WithdrawStatus(UnitAt(target));
    }
  }

  bool is_keep = false;
  float lifeTime = 0;
  std::optional<float> adjustTime; // seconds until the attribute is given once
};

class CommonBuff_World : public SkillObject {
 public:
  static void Describe(Kind<CommonBuff_World>& kind) {
    kind.Extends<SkillObject>();
    kind.Member("_myeffecttype", &CommonBuff_World::effectType);
  }
  void OnCreate() override { GlobalUtil::GetCheckWorldmap() ? SkillObject::OnCreate() : Remove(); }

  using SkillObject::SetSkillInfo;
  void SetSkillInfo(std::int32_t skillId) override {
    SkillObject::SetSkillInfo(skillId);
    if (!table_data_skill_level_up) return;
    lifeTime = StatusLife() - endsEarlier;
    SetCommonSkillData(table_data_skill_level_up->range, "");
  }

  void OnFrame() override {
    lifeTime -= Time().delta;
    if (lifeTime <= 0 && effectType != EffectType::NONE) ReturnToPool();
  }

 private:
  float lifeTime = 0;
};

// A circle in which units of the caster's side have the attribute.
class SkillDefBuff : public SkillObject {
 public:
  static void Describe(Kind<SkillDefBuff>& kind) { kind.Extends<SkillObject>(); }

  using SkillObject::SetSkillInfo;
  void SetSkillInfo(std::int32_t skillId) override {
    SkillObject::SetSkillInfo(skillId);
    if (!table_data_skill_level_up) return;
    lifeTime = StatusLife();
    SetCommonSkillData(table_data_skill_level_up->range, unitData->Object().tag);
  }
  void SetLifeTime(float duration) override { lifeTime = duration; }

  // A unit that was hidden inside enters twice, but leaves once.
  void OnEnter(SceneObject& object) override {
    const auto unit = object.Get<UnitData>();
    if (!unit || std::ranges::count(wearers, unit) > 0) return;
    wearers.push_back(unit);
    GrantStatus(unit, StatusLife());
  }
  void OnExit(SceneObject& object) override {
    const auto unit = object.Get<UnitData>();
    if (std::erase(wearers, unit) > 0) WithdrawStatus(unit);
  }

  // Takes the attribute back here, because others can release the circle early.
  void OnDisable() override {
    for (const auto& unit : std::exchange(wearers, {})) WithdrawStatus(unit);
    SkillObject::OnDisable();
  }

  void OnFrame() override {
    lifeTime -= Time().delta;
    if (lifeTime <= 0) ReturnToPool();
  }

 private:
  float lifeTime = 0;
  std::vector<Ref<UnitData>> wearers; // units with the attribute from this circle
};

} // namespace

COMPONENT(CommonBuff);
COMPONENT(CommonBuff_World);
COMPONENT(SkillDefBuff);
