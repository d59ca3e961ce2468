/*
 * Lends scene objects by type and keeps the returned ones hidden in a queue for each type.
 * OnCreate opens a queue for each listed template, Fetch reuses a waiting object or copies the
 * template, and Release puts the object back. A lent object is in no queue, so the caller has to
 * release it before it can be reused.
 */
#include "core/pools/pool_manager.h"

#include <algorithm>

#include "core/global_util.h"
#include "core/helpers/queues.h"
#include "tables/rows/kinds/scene_kinds.h"

COMPONENT(PoolManager);

namespace {

bool IsPeaceful(E_SceneType scene) {
  return IsTown(scene) || scene == E_SceneType::GUILD;
}

} // namespace

void PoolManager::PoolObjectInfo::Describe(RecordMembers<PoolObjectInfo>& members) {
  members.Member("type", &PoolObjectInfo::type);
  members.Member("obj", &PoolObjectInfo::obj);
  members.Member("count", &PoolObjectInfo::count);
}

void PoolManager::Describe(Kind<PoolManager>& kind) {
  kind.Member("objectPool", &PoolManager::objectPool);
}

void PoolManager::OnCreate() {
  // In a peaceful scene, no queue is opened and `instance` isn't set to this manager.
  if (IsPeaceful(GlobalUtil::GetApplicationLoaded_SceneType())) return;
  instance = *this;
  folders = NewObject("Pool_Object");
  for (const PoolObjectInfo& info : objectPool) {
    if (!info.obj) continue;
    objectPools.try_emplace(info.type);
    NewObject("Pool_Object_" + info.obj->name, folders);
  }
}

void PoolManager::OnDestroy() {
  for (auto& [type, queue] : objectPools) {
    while (const Ref<SceneObject> waiting = TakeIdle(queue)) waiting->Destroy();
  }
  if (folders) folders->Destroy();
  if (instance.Get() == this) instance = nullptr;
}

Ref<SceneObject> PoolManager::Fetch(E_PoolObjectType objectType, const Vec3& position, const Quat& rotation) {
  const auto queue = objectPools.find(objectType);
  if (queue == objectPools.end()) return {};
  Ref<SceneObject> object = TakeIdle(queue->second);
  if (object) {
    object->SetPosition(position);
    object->SetRotation(rotation);
  } else {
    // Searches from the back, so if a type is listed twice, its last entry supplies the template.
    const auto listed = std::find_if(objectPool.rbegin(), objectPool.rend(),
                                     [&](const PoolObjectInfo& info) { return info.type == objectType; });
    if (listed == objectPool.rend() || !listed->obj) return {};
    object = listed->obj->Copy(position, rotation);
  }
  object->SetActive(true);
  return object;
}

void PoolManager::Release(E_PoolObjectType objectType, Ref<SceneObject> obj) {
  if (!obj) return;
  obj->SetActive(false);
  // Makes a queue even for a type that wasn't listed, so a later Fetch can hand out this object.
  auto& queue = objectPools[objectType];
  // Don't add an object twice, or two callers would receive it.
  if (std::find(queue.begin(), queue.end(), obj) == queue.end()) queue.push_back(obj);
}
