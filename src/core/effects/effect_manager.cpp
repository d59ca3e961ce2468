/*
 * Keeps a pool of copies for each effect type, created with the scene or at the first request, and
 * moves the copies between the idle and the active list of their pool. The Fetch methods lead to
 * Take, which places and plays a copy and, if asked, starts ReleaseLater. That routine waits and
 * then calls Release, which hides the copy and puts it back under its holder. Names are turned
 * into types through effectTypes, which is filled from effectPools. OnCreate has to run before
 * effects are fetched, because it sets the instance and the parent of all holders.
 */
#include "core/effects/effect_manager.h"

#include <algorithm>

#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/queues.h"
#include "core/settings/edition.h"
#include "engine/animation/animator.h"
#include "engine/animation/particle_system.h"
#include "engine/base/text_parts.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/system_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"

COMPONENT(EffectManager);

void EffectManager::EffectPool::Describe(RecordMembers<EffectPool>& members) {
  members.Member("type", &EffectPool::effectType);
  members.Member("path", &EffectPool::PathName);
  members.Member("count", &EffectPool::count);
}

void EffectManager::Describe(Kind<EffectManager>& kind) {
  kind.Member("effect", &EffectManager::effectPools);
}

void EffectManager::OnCreate() {
  instance = *this;
  folderParent = NewObject("Pool_Effects");
  for (const EffectPool& entry : effectPools) {
    // A count of 0 leaves the pool to the first request. If a type is listed twice, the first
    // entry with a count wins.
    if (entry.count == 0 || FindPool(entry.effectType)) continue;
    // CreatePool already adds one idle copy, so a count of 3 makes two more here.
    Pool& pool = CreatePool(entry.effectType, entry.PathName);
    while (std::ssize(pool.idle) < entry.count) pool.idle.push_back(pool.Make());
  }
  constexpr std::int32_t skippedEffects = 80;
  const auto* command = IsKwEdition() ? ClientCommand(skippedEffects) : nullptr;
  if (!command) return;
  for (const std::int32_t skipped : command->listParams) {
    if (skipped != -1) skipEffectNum.push_back(static_cast<EffectType>(skipped));
  }
}

void EffectManager::OnDestroy() {
  if (folderParent) folderParent->Destroy();
}

// The copy is in neither list yet. The caller has to put it into idle or active.
Ref<SceneObject> EffectManager::Pool::Make() const {
  const Ref<SceneObject> effect = prefab->CopyUnder(holder);
  effect->SetActive(false);
  return effect;
}

// The pointer stays valid while other pools are added, because a map doesn't move its elements.
EffectManager::Pool* EffectManager::FindPool(EffectType type) {
  const auto found = poolsByType.find(type);
  return found == poolsByType.end() ? nullptr : &found->second;
}

EffectManager::Pool* EffectManager::FindOrCreatePool(EffectType type, bool skips) {
  Pool* pool = FindPool(type);
  return pool || skips ? pool : CreatePool(type);
}

EffectManager::Pool* EffectManager::CreatePool(EffectType type) {
  const auto entry = std::ranges::find(effectPools, type, &EffectPool::effectType);
  if (entry != effectPools.end() && !entry->PathName.empty()) return &CreatePool(type, entry->PathName);
  LogMgr::LogWarning(LogEnum::Default, "EFFECTPOOLS EFFECTPATHNAME == null ==== type {}", NameOf(type));
  return nullptr;
}

// Call this only for a type without a pool. Otherwise the template and holder would be replaced
// while copies of the old ones stay in the lists.
EffectManager::Pool& EffectManager::CreatePool(EffectType type, std::string_view path) {
  Pool& pool = poolsByType[type];
  pool.prefab = LoadEffect(path);
  pool.holder = NewObject("Pool_" + pool.prefab->name, folderParent);
  pool.idle.push_back(pool.Make());
  MappingPathToEffectType(LastName(path), type);
  return pool;
}

Ref<SceneObject> EffectManager::Fetch(EffectType type, const Vec3& position, const Quat& rotation,
                                      bool isAutoRelease) {
  Pool* pool = FindOrCreatePool(type, SkipsEffect(type));
  return pool ? Take(type, *pool, position, rotation, true, isAutoRelease) : nullptr;
}

Ref<SceneObject> EffectManager::Fetch(EffectType type, bool isAutoRelease) {
  return Fetch(type, Vec3(0), noRotation, isAutoRelease);
}

Ref<SceneObject> EffectManager::Fetch(std::string_view name, const Vec3& position, const Quat& rotation,
                                      bool isAutoRelease) {
  const EffectType type = GetEffectType(name);
  return type == EffectType::NONE ? nullptr : Fetch(type, position, rotation, isAutoRelease);
}

Ref<SceneObject> EffectManager::Fetch(EffectType type, std::string_view path, const Vec3& position,
                                      const Quat& rotation, bool isAutoRelease) {
  if (!FindPool(type)) CreatePool(type, path);
  return Fetch(type, position, rotation, isAutoRelease);
}

Ref<SceneObject> EffectManager::Take(EffectType type, Pool& pool, const Vec3& position, const Quat& rotation,
                                     bool show, bool isAutoRelease) {
  // Forget effects that were destroyed together with the object to which the caller had attached them.
  std::erase_if(pool.active, [](const Active& active) { return !active.effect; });
  Ref<SceneObject> effect = TakeIdle(pool.idle);
  if (!effect) effect = pool.Make();
  // Placed before it is shown, so that it doesn't appear where it was last used.
  effect->SetPosition(position);
  effect->SetRotation(rotation);
  effect->SetActive(show);
  for (const Ref<ParticleSystem>& system : effect->GetAllBelow<ParticleSystem>()) system->Play();
  // The entry must exist before the routine starts, because the routine's handle is stored in it
  // and Release searches for it.
  pool.active.push_back({effect, {}});
  if (isAutoRelease) pool.active.back().release = StartRoutine(ReleaseLater(type, effect));
  return effect;
}

// Waits for the longer of particles and animation, with a second more if the animation decides:
// particles of 2 seconds and an animation of 3 give 4, but an animation of 1.5 gives 2. The effect
// is passed by value, so that the routine still holds it after the wait.
Routine EffectManager::ReleaseLater(EffectType type, Ref<SceneObject> effect) {
  float seconds = GlobalUtil::GetParticleSystemDuration(effect);
  const Ref<Animator> animator = effect->Get<Animator>();
  if (animator && animator->Length() > seconds) seconds = animator->Length() + 1;
  co_await Seconds(seconds);
  Release(type, effect);
}

// An effect that is not in the active list of this type is ignored, so a second release does
// nothing and can't put the same copy into idle twice.
void EffectManager::Release(EffectType type, const Ref<SceneObject>& effect) {
  Pool* pool = effect ? FindPool(type) : nullptr;
  if (!pool) return;
  const auto active = std::ranges::find(pool->active, effect, &Active::effect);
  if (active == pool->active.end()) return;
  // Copied, because erasing the entry destroys the handle in it.
  const RoutineHandle release = active->release;
  pool->active.erase(active);
  effect->SetActive(false);
  // The caller may have put the effect below a unit or scaled it. Parent and scale are restored so
  // that the next user gets it like the template.
  effect->SetParent(pool->holder, KeepPose::Local);
  effect->SetLocalScale(pool->prefab->LocalScale());
  pool->idle.push_back(effect);
  // Ends the wait after an early release, or it could later take the effect from its next user. It
  // comes last because ReleaseLater itself may be the caller.
  release.Stop();
}

void EffectManager::Release(std::string_view name, const Ref<SceneObject>& effect) {
  // Search all types, because several may share this template.
  for (const auto& [type, pool] : poolsByType) {
    if (pool.prefab->name == name) Release(type, effect);
  }
}

void EffectManager::CompulsionRelease(EffectType type) {
  // Works on a copy of the list, because Release erases from the active one.
  const auto effects = GetActiveEffectList(type);
  for (auto effect = effects.rbegin(); effect != effects.rend(); ++effect) Release(type, *effect);
}

std::vector<Ref<SceneObject>> EffectManager::GetActiveEffectList(EffectType type) const {
  std::vector<Ref<SceneObject>> effects;
  const auto pool = poolsByType.find(type);
  if (pool == poolsByType.end()) return effects;
  for (const Active& active : pool->second.active) {
    // Effects destroyed along with their parent stay in the list until the next Take, so they are
    // passed over here.
    if (active.effect) effects.push_back(active.effect);
  }
  return effects;
}

Ref<SceneObject> EffectManager::GetEffect(EffectType type) {
  const Pool* pool = FindOrCreatePool(type, SkipsEffect(type));
  return pool ? pool->prefab : nullptr;
}

// A name found in effectPools is remembered for the next call. An unknown name is not, so each
// call with it searches the whole list again.
EffectType EffectManager::GetEffectType(std::string_view name) {
  const auto known = effectTypes.find(name);
  if (known != effectTypes.end()) return known->second;
  const auto entry = std::ranges::find(effectPools, name, [](const auto& e) { return LastName(e.PathName); });
  if (entry == effectPools.end()) return EffectType::NONE;
  MappingPathToEffectType(name, entry->effectType);
  return entry->effectType;
}

void EffectManager::MappingPathToEffectType(std::string_view name, EffectType type) {
  // This keeps an existing entry: if two types share a template, the name stays with the type that
  // was mapped first.
  effectTypes.emplace(name, type);
}

bool EffectManager::SkipsEffect(EffectType type) const {
  return std::ranges::count(skipEffectNum, type) > 0 && IsHeroStrikingFast();
}
