// Effects, skill objects and special cameras of the skills in a field.
#include "combat/cameras/main_camera_manager.h"
#include "combat/cameras/spacial_direct_camera.h"
#include "combat/skills/common_skill.h"
#include "combat/skills/special_camera.h"
#include "core/effects/effect_manager.h"
#include "core/global_util.h"
#include "tables/rows/skill_tables.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/skills/field_skill.h"
#include "world/skills/world_map_unit_data.h"
#include "world/skills/worldmap_pc_all_skill.h"

using Runner = Worldmap_PC_AllSkill;

namespace {

// Releases an effect that has no skill object, because nothing else would.
void ReleaseIfInert(Ref<SceneObject> effect, std::string_view name) {
  // An effect with a SkillObject is left alone here. The name must be the one the effect was
  // fetched under, so callers build it from the same skill ID and index.
  if (effect && !effect->Get<SkillObject>() && EffectManager::instance)
    EffectManager::instance->Release(name, effect);
}

} // namespace

// Effects on the hero.

Ref<CommonSkill> Runner::HitArea() const {
  return skillEffectTransform ? skillEffectTransform->Get<CommonSkill>() : nullptr;
}

// Shows child `skillIndex` of the skill's effect on the hero. The loaded prefab becomes
// skillEffectTransform, which HitArea, MoveEffect and Skill_ContinuousAttack then work on, so
// those do nothing until a first effect has been set.
void Runner::Skill_Effect_Setting(int skillIndex) {
  if (!controller || !controller->IsEffectVisible()) return;
  const auto effects = unitData->FetchPrefab(skillID, SkillManager::ofHero);
  if (!effects) return;
  if (skillEffectParent) {
    unitData->SetActiveSkill_Character(skillID, skillEffectParent->Position(), Object().Rotation(), true,
                                       skillIndex, skillIndex == lastIndex, true);
  }
  skillEffectTransform = effects;
  const auto area = HitArea();
  // A negative index turns into a huge std::size_t, so the single comparison below rejects it
  // together with one that is too large.
  const auto index = static_cast<std::size_t>(skillIndex);
  if (!area || index >= effects->ChildCount() || !SkillRow(skillID)) return;
  // The hit area belongs to the whole effect, not to one child. It is set up with the first child,
  // and later children of the same skill go on using it.
  if (index == 0) {
    area->Activate(*unitData);
    area->SetCommonSkillData(range, "Enemy");
  }
  EffectTransform(effects->Child(index), skillIndex);
  if (const auto* row = SkillEffectRow(skillID, index)) {
    followsPosition = row->body_follow;
    followsRotation = row->rotation_follow;
  }
}

void Runner::EffectTransform(SceneObject& obj, int count) const {
  if (const auto* row = SkillEffectRow(skillID, count)) ::EffectTransform(obj, *row);
}

void Runner::MoveEffect() {
  // Position and rotation follow the hero independently, as the row of the latest effect asks. An
  // effect with neither flag stays where it was placed.
  if (!skillEffectTransform) return;
  if (followsPosition) skillEffectTransform->SetLocalPosition(Object().LocalPosition());
  if (followsRotation) skillEffectTransform->SetLocalRotation(HeadingOf(Object().LocalRotation()));
}

void Runner::Skill_ContinuousAttack(int hitCount) {
  if (const auto area = HitArea()) area->PlayContinuousAttack(hitCount);
}

void Runner::Skill_FxRelease(int childIndex) {
  unitData->NowReleaseSkill(skillID, childIndex);
}

// Skill objects from the pool.

// Creates that effect of a skill. Calls `prepare` for each of its objects just before the object is fired.
template <class Prepare>
Ref<SceneObject> Runner::PlaceSkillObject(int skillID, int index, Prepare prepare) {
  // The parameter hides the member of the same name. The row, the effect name and SetSkillInfo
  // therefore all use the caller's skill, which can differ from the one the hero is performing.
  const auto* row = SkillEffectRow(skillID, index);
  if (!row || !skillEffectParent) return {};
  const auto effect = controller->FetchEffect(SkillEffectName(skillID, index), skillEffectParent->Position(),
                                              Object().Rotation(), false);
  // Without an effect there is no object to bring the hits about, so the waiting ones are forced.
  // A missing row or parent has already returned above without forcing anything.
  if (!effect) {
    HitEventForce();
    return {};
  }
  for (const auto& part : SkillObjectsOf(effect)) {
    part->Activate(*unitData);
    part->SetData(Object().Forward());
    part->SetSkillInfo(skillID);
    // `prepare` has to run before Fire, because objects read in Fire what it sets.
    // WorldMap_Catapult_Launcher, for example, registers its turret in Fire under the object ID
    // given here.
    prepare(*part);
    part->Fire(0);
  }
  // The row's offset is turned with the hero: after a half turn about the y axis, (1, 0, 2) moves
  // the effect by (-1, 0, -2). It is added after firing, so a position read in Fire doesn't
  // include it.
  effect->SetPosition(effect->Position() + Object().Rotation() * row->position);
  return effect;
}

void Runner::FetchSkillObject(int effectIndex) {
  // Families that set animationEventSkip, such as the catapult, don't let the clip create their
  // object. Theirs comes through the overload that takes an object ID.
  if (Family(skillState).animationEventSkip) return;
  const auto effect = PlaceSkillObject(skillID, effectIndex, [](SkillObject&) {});
  ReleaseIfInert(effect, SkillEffectName(skillID, effectIndex));
}

void Runner::FetchSkillObject(std::uint32_t objectID, int skillID) {
  // Uses effect 0 of the given skill, whatever skill the hero is performing at the moment.
  PlaceSkillObject(skillID, 0, [&](SkillObject& part) { part.SetObjectID(objectID); });
}

void Runner::CreateZoneBuffObject(int skillID, float duration) {
  constexpr int zone = 1;
  const auto effect = PlaceSkillObject(skillID, zone, [&](SkillObject& part) { part.SetLifeTime(duration); });
  ReleaseIfInert(effect, SkillEffectName(skillID, zone));
}

void Runner::AttachProjectileAttack(EffectType type) {
  if (!skillEffectParent) return;
  // The effect is chosen by its type and not by a skill row, so no offset is added to the parent's
  // position. The objects are launched with the skill that the hero is performing.
  const auto effect = controller->FetchEffect(type, skillEffectParent->Position(), Object().Rotation(), true);
  if (!effect) return HitEventForce();
  for (const auto& part : SkillObjectsOf(effect)) {
    part->InitProjectile(type, -1);
    part->Launch(*unitData, Object().Forward(), skillID);
  }
}

// Special cameras.

void Runner::UpdateSpecialSkillCamera() {
  for (const std::int32_t id : unitData->special_skillID) {
    // Skills that already have a camera or need none count as done. A later call therefore goes
    // through the same list again and resumes at the camera that failed.
    if (!AddSpecialCamera(id)) return;
  }
}

void Runner::SetSpecialSkillCamera(int specialSkillId) {
  AddSpecialCamera(specialSkillId);
}

// Returns false if the skill should have a camera that can't be created.
bool Runner::AddSpecialCamera(int id) {
  // A hero who isn't the local player never gets a camera, and that isn't a failure. The check of
  // the map keeps a second call for the same skill from making a second camera.
  if (!IsLocalPlayer() || specialCameras.contains(id)) return true;
  const auto* skill = SkillRow(id);
  if (!skill || GetSpecialSkillCameraPath(skill->skill_job).empty()) return true;
  const auto camera = MakeSpecialCamera(id, Object());
  // A failed camera isn't stored, so the next call tries it again.
  if (camera) specialCameras[id] = camera;
  return static_cast<bool>(camera);
}

void Runner::ReleaseSpecialSkillCamera(int specialSkillId) {
  // Taking the entry out of the map keeps its camera at hand for the steps below. An unknown ID
  // gives an empty entry.
  const auto entry = specialCameras.extract(specialSkillId);
  if (!entry || !entry.mapped()) return;
  // A camera on show must be ended before its object is destroyed. Otherwise shownCamera would
  // still refer to it, and the cover and the depth of field would stay as they are.
  if (entry.mapped() == shownCamera) DeactiveSpecialCamera();
  entry.mapped()->Object().Destroy();
}

void Runner::AcitveSpecialCamera() {
  if (!IsLocalPlayer() || !controller->isUseDirect_SpecialSkill) return;
  if (const auto found = specialCameras.find(skillID); found != specialCameras.end() && found->second) {
    shownCamera = found->second;
    shownCamera->ShowCamera();
    cover.emplace();
  }
  const auto cameras = MainCameraManager::instance;
  // beforeDof holds a value from here until DeactiveSpecialCamera. Without this check, a second
  // event in the same skill would save the setting already switched off: true would be overwritten
  // by false and never come back. The test asks whether a value is held, so a saved false counts
  // too.
  if (!GlobalUtil::GetUseFreeCamera() || !cameras || beforeDof) return;
  beforeDof = cameras->GetCurrentDepthOfField();
  cameras->EnableDepthOfField(false);
}

// Undoes only what was done: the skill may have ended before its clip reached the camera.
void Runner::DeactiveSpecialCamera() {
  // Each saved state is emptied as it is used, so a second call, or one without a camera on show,
  // changes nothing.
  if (const auto camera = std::exchange(shownCamera, {})) camera->EndCamera();
  cover.reset();
  if (const auto depthOfField = std::exchange(beforeDof, {}); depthOfField && MainCameraManager::instance)
    MainCameraManager::instance->EnableDepthOfField(*depthOfField);
}

// The hero passes clip events about skills on to his Worldmap_PC_AllSkill.

SkillClipEvents* AnyFieldHero::GetSkillClipEvents() {
  // Null until the hero has his state machine, so callers have to check the result.
  return pcState ? pcState->allSkill.Get() : nullptr;
}

void AnyFieldHero::AniEventSkill_ActiveSpecialCamera() {
  pcState->allSkill->AcitveSpecialCamera();
}

void AnyFieldHero::AniEventSkillStrike() {
  // Asks for the skill whose hits are being counted, which BeginSections or a skill object has put
  // into unitData.
  pcState->SendSkillStrikePacket(unitData->currentUseSkillID);
}

void AnyFieldHero::SetSpecialSkillCamera(std::int32_t skillID) {
  pcState->allSkill->SetSpecialSkillCamera(skillID);
}

void AnyFieldHero::ReleaseSpecialSkillCamera(std::int32_t skillID) {
  pcState->allSkill->ReleaseSpecialSkillCamera(skillID);
}
