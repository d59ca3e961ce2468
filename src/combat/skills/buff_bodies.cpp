// Buffs with two effects. The first one is a field that exists for a short time. It attaches the second one,
// the body, to each chosen unit. The body follows its unit, and gives it the attribute until the body ends.
#include "combat/skills/skill_object.h"
#include "combat/units/server_buffs.h"
#include "combat/units/unit_data.h"
#include "core/effects/effect_manager.h"
#include "core/global_util.h"
#include "tables/rows/kinds/state_attribute.h"
#include "tables/rows/skill_tables.h"

namespace {

class BuffBody : public SkillObject {
 public:
  static void Describe(Kind<BuffBody>& kind) { kind.Extends<SkillObject>(); }
  void OnEnable() override { Listen(true); }

  using SkillObject::SetSkillInfo;
  void SetSkillInfo(std::int32_t skillId) override {
    SkillObject::SetSkillInfo(skillId);
    lifeTime = StatusLife();
    targetTag = "all"; // the unit that has the buff may be on either side
  }

  Ref<UnitData> Bearer() const override { return parent_object ? parent_object->Get<UnitData>() : nullptr; }

  void OnFrame() override {
    if (parent_object) Object().SetPosition(parent_object->Position());
    lifeTime -= Time().delta;
    if (lifeTime <= 0 || !parent_object) ReturnToPool();
  }

  // Takes the attribute back here, because others can release the body early.
  void OnDisable() override {
    if (const auto wearer = std::exchange(parent_object, {})) WithdrawStatus(wearer->Get<UnitData>());
    SkillObject::OnDisable();
  }

  // Gives the attribute once, when the sphere meets its own unit. Each additional time would have to be
  // removed separately.
  void OnEnter(SceneObject& object) override {
    if (parent_object.Get() != &object) return;
    Listen(false);
    GrantStatus(object.Get<UnitData>(), StatusLife());
  }

  // Restarts the buff if the unit has it already, so that the attribute lasts for its full time again.
  void Renew() {
    WithdrawStatus(parent_object->Get<UnitData>());
    Listen(true);
  }

  Ref<SceneObject> parent_object;

 private:
  void Listen(bool listens) {
    if (sphereCol) sphereCol->SetEnabled(listens);
  }

  float lifeTime = 0;
};

class BuffField : public SkillObject {
 public:
  void Activate(UnitData& data) override {
    SkillObject::Activate(data);
    age = 0;
    hasMadeBody = false;
  }

  using SkillObject::SetSkillInfo;
  void SetSkillInfo(std::int32_t skillId) override {
    SkillObject::SetSkillInfo(skillId);
    if (table_data_skill_level_up)
      SetCommonSkillData(table_data_skill_level_up->range, unitData->Object().tag);
  }

  void OnFrame() override {
    age += Time().delta;
    if (age >= Delay() && !hasMadeBody && unitData) {
      for (const auto& unit : Chosen()) {
        if (unit) GiveBody(*unit);
      }
    }
    if (age >= life) ReturnToPool();
  }

 protected:
  static constexpr float life = 2.4f;

  virtual float Delay() const { return 1.38f; }
  virtual std::vector<Ref<SceneObject>> Chosen() const { return lst_targets; }
  virtual EffectType BodyType() const {
    return EffectManager::instance->GetEffectType(SkillEffectName(ReferenceId(), 1));
  }

 private:
  void GiveBody(SceneObject& unit) {
    const auto origin = unit.Find("SkillEffectParent");
    if (!origin || !unit.Get<UnitData>() || !EffectManager::instance) return;
    const auto body = BodyFor(unit, origin->Position());
    if (!body) return;
    body->Launch(*unitData, Object().Forward(), ReferenceId());
    body->parent_object = unit;
    hasMadeBody = true;
  }

  // Returns the effect that shows the buff on the unit. Creates it if the unit has none yet.
  Ref<BuffBody> BodyFor(const SceneObject& unit, const Vec3& position) const {
    const EffectType type = BodyType();
    if (type == EffectType::NONE) return {};
    for (const auto& effect : EffectManager::instance->GetActiveEffectList(type)) {
      const auto worn = effect->Get<BuffBody>();
      if (!worn || worn->parent_object.Get() != &unit) continue;
      worn->Renew();
      return worn;
    }
    const auto effect = EffectManager::instance->Fetch(type, position, Object().Rotation(), false);
    return effect ? effect->Get<BuffBody>() : nullptr;
  }

  float age = 0;
  bool hasMadeBody = false;
};

// A buff only for its owner.
class SkillWarriorBooldLustFieldBase : public BuffField {
 public:
  static void Describe(Kind<SkillWarriorBooldLustFieldBase>& kind) { kind.Extends<SkillObject>(); }

 private:
  std::vector<Ref<SceneObject>> Chosen() const override { return {unitData->Object()}; }
};

// A buff for all units of the owner's side within range. In fields, only for those to whom the
// server has given it.
class SkillDeBuff3rdField : public BuffField {
 public:
  static void Describe(Kind<SkillDeBuff3rdField>& kind) { kind.Extends<SkillObject>(); }

 private:
  std::vector<Ref<SceneObject>> Chosen() const override {
    auto chosen = lst_targets;
    if (!GlobalUtil::GetCheckWorldmap()) return chosen;
    std::erase_if(chosen, [](Ref<SceneObject> unit) {
      const auto buffs = unit ? unit->Get<ServerBuffs>() : nullptr;
      return !buffs || !buffs->CheckBuff(StateAttribute::INCREASE_DEF);
    });
    return chosen;
  }
};

// When this field ends, it gives an attack speed buff to the units of its owner's side that are inside.
class SkillAtkSpdField : public BuffField {
 public:
  static void Describe(Kind<SkillAtkSpdField>& kind) { kind.Extends<SkillObject>(); }

  using BuffField::SetSkillInfo;
  void SetSkillInfo(std::int32_t skillId) override {
    SkillObject::SetSkillInfo(skillId);
    SetTargetTag(unitData->Object().tag);
  }

 private:
  float Delay() const override { return life; }
  EffectType BodyType() const override { return EffectType::SKILL_ATTACK_SPEED_BUFF_BODY; }
};

} // namespace

COMPONENT(BuffBody);
COMPONENT(SkillWarriorBooldLustFieldBase);
COMPONENT(SkillDeBuff3rdField);
COMPONENT(SkillAtkSpdField);
