/*
 * Reuses copies of prefabs instead of making new ones each time. ActorPartsPool passes a request
 * to the factory, which keeps one PrefabPool per prefab name, and that pool hands out a waiting
 * copy or makes one. Ready tells the copy its pool, so that Used can send it back there.
 */
#include "core/pools/actor_parts_pool.h"

#include <algorithm>

#include "core/helpers/game_objects.h"
#include "engine/scene/assets.h"

namespace Quillmark {

COMPONENT(ActorPartsPool);

void PrefabPoolable::Ready(IObjectPool& owner) {
  // An owner of another class leaves `pool` null, and Used then does nothing.
  pool = dynamic_cast<PrefabPool*>(&owner);
}

void PrefabPoolable::Used() {
  if (pool) pool->Return(*this);
}

Ref<PrefabPoolable> PrefabPool::Spawn(Ref<SceneObject> parent) {
  if (!prefab) prefab = LoadTemplate(prefabName);
  if (!prefab) return {};
  // Waiting copies can be destroyed in the meantime; without this step, one of them could be
  // handed out.
  std::erase_if(instances, [](const auto& waiting) { return !waiting || waiting->Object().Leaving(); });
  if (instances.empty()) instances.emplace_back(prefab->Copy()->Add<PrefabPoolable>());
  const Ref<PrefabPoolable> instance = instances.back();
  instances.pop_back();
  instance->Object().SetParent(parent, KeepPose::Local);
  instance->Object().SetActive(true);
  instance->Ready(*this);
  return instance;
}

void PrefabPool::Return(IPoolable& instance) {
  const Ref<PrefabPoolable> own = dynamic_cast<PrefabPoolable*>(&instance);
  // Ignores a copy that is already waiting. Stored twice, it would be given to two users at once.
  if (!own || std::find(instances.begin(), instances.end(), own) != instances.end()) return;
  CommonMethod::ResetTransfrom(own->Object());
  own->Object().SetActive(false);
  // KeepPose::Local keeps the pose that was just reset, now relative to the pool's object.
  own->Object().SetParent(Object(), KeepPose::Local);
  instances.push_back(own);
}

Ref<PrefabPoolable> PooledPrefabFactory::Create(const std::string& prefabName, Ref<SceneObject> parent) {
  Register(prefabName);
  return pools[prefabName]->Spawn(parent);
}

void PooledPrefabFactory::Register(const std::string& prefabName) {
  // For a new name this adds a null entry, which is filled below through the reference.
  Ref<PrefabPool>& pool = pools[prefabName];
  if (pool) return;
  pool = CommonMethod::CreateGameObject(prefabName, rootPools).Add<PrefabPool>();
  pool->Register(prefabName);
}

void ActorPartsPool::OnCreate() {
  // While there is an instance, a further component doesn't replace it.
  if (instance) return;
  instance = *this;
  pooledPrefabFactory.emplace(Object());
  Object().SurviveSceneChanges();
}

Ref<PrefabPoolable> ActorPartsPool::Spawn(const std::string& prefabName, Ref<SceneObject> parent) {
  // Null until OnCreate has built the factory, and also if the template can't be loaded.
  return pooledPrefabFactory ? pooledPrefabFactory->Create(prefabName, parent) : nullptr;
}

} // namespace Quillmark
