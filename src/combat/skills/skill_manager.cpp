/*
 * Builds the scene objects of a unit's skills from table rows and effect templates. It finds them
 * again by name: the skill's id as text or, for turrets in a stage, the template's name plus 0 or
 * 1. Call init first, since it creates the holder below which a stage's objects are kept. In a
 * field, heroes' objects and turrets are first sought in FightField's idle lists, which
 * ReleaseSkillPrefab refills; if none fits, a new copy goes below one holder that the managers
 * share. Passive effects and those that follow the body can hang on the owner instead.
 */
#include "combat/skills/skill_manager.h"

#include "combat/fight_field.h"
#include "combat/skills/archer/bow_skill_turret_obj.h"
#include "combat/skills/common_skill.h"
#include "combat/skills/skill_info.h"
#include "core/helpers/log_mgr.h"
#include "core/resources/resource_manager.h"
#include "engine/host/application.h"
#include "tables/rows/skill_tables.h"

namespace {

// Returns null outside a field. TakePooled then finds nothing and ReleaseSkillPrefab does nothing,
// so their callers needn't check the place.
std::deque<Ref<SceneObject>>* Idle(std::int32_t skillId) {
  return FightField::instance ? FightField::instance->IdleSkillObjects(skillId) : nullptr;
}

// Takes an unused object from the pool. A catapult's effect and its turrets have the same id, so `isTurret`
// selects one of them.
Ref<SceneObject> TakePooled(std::int32_t skillId, bool isTurret) {
  auto* idle = Idle(skillId);
  if (!idle) return {};
  // Null entries are passed over, but stay in the list.
  const auto found = std::ranges::find_if(*idle, [&](Ref<SceneObject> object) {
    return object && static_cast<bool>(object->Get<Bow_SkillTurretObj>()) == isTurret;
  });
  if (found == idle->end()) return {};
  // Copy the reference before the erase, which invalidates the iterator.
  const Ref<SceneObject> taken = *found;
  idle->erase(found);
  return taken;
}

// Looks the holder up at each call instead of keeping a reference, so whichever manager comes
// first creates it.
SceneObject& FieldHolder() {
  const auto found = FindObject("Pool_Player_Skill");
  return found ? *found : NewObject("Pool_Player_Skill");
}

Ref<SceneObject> CopyFirstEffect(std::int32_t skillId) {
  const auto* effect = SkillEffectRow(skillId);
  const auto original =
      effect ? ResourceManager::instance().ResourceLoad(E_PoolType::TYPE_SKILL, skillId, effect->prefab_path)
             : nullptr;
  return original ? original->Copy() : nullptr;
}

// Creates a hit area that has one hidden child for each effect.
Ref<SceneObject> AssembleEffects(const TableDataSkillInfo& skill, bool isWorld) {
  std::vector<std::string> paths;
  for (std::size_t index = 0; index < skill.prefabs.size(); ++index) {
    // An effect without a row is skipped: three prefabs with one row missing give two paths.
    if (const auto* effect = SkillEffectRow(skill.reference_id, index)) paths.push_back(effect->prefab_path);
  }
  if (paths.empty()) return {};
  const auto parts = ResourceManager::instance().ResourceLoad_CharacterSkillPool(E_PoolType::TYPE_SKILL,
                                                                                 skill.reference_id, paths);
  if (!parts || !parts->_object) return {};
  const auto object = parts->_object->Copy();
  for (const auto& effect : parts->_fxChilds) {
    if (effect) effect->CopyUnder(object)->SetActive(false);
  }
  // SkillObject::OnCreate looks for a sphere, so the collider has to be there before the skill
  // component is added.
  object->Add<SphereCollider>().trigger = true;
  object->Add(isWorld ? KindOf<CommonSkill_World>() : KindOf<CommonSkill>());
  return object;
}

void PutAway(SceneObject& made, const TableDataSkillInfo& skill, Ref<SceneObject> holder) {
  if (const auto object = made.Get<SkillObject>()) object->Initialize(skill);
  made.SetActive(false);
  made.SetParent(holder, KeepPose::Local);
}

} // namespace

void SkillManager::init(SceneObject& parent, int objectType) {
  if (m_SkillObject) return;
  // Heroes don't set m_Parent here. While it is null, EffectParent returns null, and their passive
  // effects are put away like other skills.
  if (objectType == ofMonster || objectType == ofOwnedObject) m_Parent = parent;
  const std::string prefix = objectType == ofHero ? "PC_Skill_" : objectType == ofMonster ? "MON_Skill_" : "";
  m_SkillObject = NewObject(prefix + parent.name, objectType == ofOwnedObject ? m_Parent : nullptr);
}

void SkillManager::Destroy() {
  // The exchange empties the reference, so a second call does nothing and init can create a new
  // holder.
  if (const auto holder = std::exchange(m_SkillObject, {})) holder->Destroy();
}

Ref<SceneObject> SkillManager::CheckSkillObject(std::string_view name) const {
  return m_SkillObject ? m_SkillObject->Find(name) : nullptr;
}

Ref<SceneObject> SkillManager::EffectParent() const {
  return m_Parent ? m_Parent->Find("SkillEffectParent") : nullptr;
}

// In a stage, each call creates another object. A pooled one is returned as it was released: this
// method neither shows it nor sets it up again.
Ref<SceneObject> SkillManager::LoadSkillPrefabs_Character(std::int32_t id, bool isWorld) {
  const auto pooled = isWorld ? TakePooled(id, false) : nullptr;
  return pooled ? pooled : CreateSkillObject_Character(id, isWorld);
}

void SkillManager::ReleaseSkillPrefab(std::int32_t skillID, Ref<SceneObject> object) {
  if (auto* idle = Idle(skillID); idle && object) idle->push_back(object);
}

Ref<SceneObject> SkillManager::CreateSkillObject_Character(std::int32_t skillId, bool isWorld) {
  const auto* skill = SkillRow(skillId);
  if (!skill) return {};
  // A projectile is a copy of the first effect alone; other skills get a hit area with all their
  // effects.
  const auto made = skill->TypeProjectile != 0 ? CopyFirstEffect(skillId) : AssembleEffects(*skill, isWorld);
  if (!made) return {};
  // Set the name before WearPassive, which searches the owner for an effect of that name.
  made->name = std::to_string(skillId);
  if (SkillIsOfType(skillId, "passive_character") && EffectParent()) return WearPassive(*made);
  PutAway(*made, *skill, isWorld ? Ref<SceneObject>(FieldHolder()) : m_SkillObject);
  return made;
}

// Attaches a passive skill's effect to its owner, unless he has it already. Returns the effect that he has.
Ref<SceneObject> SkillManager::WearPassive(SceneObject& made) const {
  auto worn = EffectParent()->Find(made.name);
  if (worn) {
    // The new copy ends here, so callers must go on with the returned object and not with the one
    // they passed.
    made.Destroy();
  } else {
    made.SetParent(EffectParent(), KeepPose::Local);
    made.SetLocalPosition(Vec3(0));
    made.SetLocalRotation(noRotation);
    worn = made;
  }
  worn->SetActive(true);
  return worn;
}

Ref<SceneObject> SkillManager::CreateSkillObject(std::int32_t skillId) {
  const auto* skill = SkillRow(skillId);
  if (!skill && hasDeveloperTools)
    LogMgr::LogWarning(LogEnum::Default, "The tables have no object for skill {}", skillId);
  if (!skill || skill->prefabs[0] == 0) return {};
  // Without this row no new object can be made, but the search below may still return an earlier
  // one.
  const auto* effect = SkillEffectRow(skillId);
  if (!effect) LogMgr::LogWarning(LogEnum::Default, "The tables have no effect for skill {}", skillId);

  const std::string name = std::to_string(skillId);
  const auto body = EffectParent();
  // Search both places, because the end of this method puts an object below either the body or the
  // holder. An object found here is shown, while a new one is returned hidden unless it is
  // passive.
  for (const auto earlier : {body ? body->Find(name) : nullptr, CheckSkillObject(name)}) {
    if (!earlier) continue;
    earlier->SetActive(true);
    return earlier;
  }

  const auto made = CopyFirstEffect(skillId);
  if (!made) return {};
  made->name = name;
  SizeGroundMark(*made, skillId);
  const bool passive = SkillIsOfType(skillId, "passive_character");
  // `effect` can't be null here, since CopyFirstEffect returns null without that row.
  if (!body || (!passive && !effect->body_follow)) {
    PutAway(*made, *skill, m_SkillObject);
    return made;
  }
  made->SetParent(body, KeepPose::Local);
  made->SetLocalRotation(noRotation);
  made->SetActive(passive);
  return made;
}

Ref<SceneObject> SkillManager::LoadSkillPrefabs_Turret(std::int32_t id, SceneObject& prefab) {
  auto turret = TakePooled(id, true);
  if (!turret) turret = CreateTurretObject(id, prefab);
  turret->SetActive(true);
  return turret;
}

Ref<SceneObject> SkillManager::CreateTurretObject(std::int32_t id, SceneObject& prefab) {
  const auto turret = prefab.CopyUnder(FieldHolder());
  turret->name = std::to_string(id);
  return turret;
}

Ref<SceneObject> SkillManager::FetchTurretObject(SceneObject& prefab) {
  const auto stands = [&](const std::string& name) {
    return CheckSkillObject(name) && CheckSkillObject(name)->Active();
  };
  // Forget turrets that are gone or hidden. This also ensures that the front name below belongs to
  // an existing object.
  std::erase_if(que_turret, std::not_fn(stands));
  // For example, with "T0" and "T1" standing, T0 is dismantled and its name leaves the queue. Once
  // T0 is inactive, the loop shows it again, and the queue becomes T1, T0.
  if (que_turret.size() > 1) {
    CheckSkillObject(que_turret.front())->Get<Bow_SkillTurretObj>()->Dismantle();
    que_turret.pop_front();
  }
  for (const std::string& name : {prefab.name + "0", prefab.name + "1"}) {
    // If both names still stand, the loop ends without a turret and the result is null.
    if (stands(name)) continue;
    auto turret = CheckSkillObject(name);
    if (!turret) turret = prefab.CopyUnder(m_SkillObject);
    turret->name = name;
    turret->SetActive(true);
    que_turret.push_back(name);
    return turret;
  }
  return {};
}
