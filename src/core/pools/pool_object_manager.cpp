/*
 * Reuses copies of templates through two queues, one for each pool type. CreateObject first asks
 * FindObject for a waiting object with the wanted id or template name, and copies the template
 * only if there is none. DestroyObject moves an object under the node of its pool type and queues
 * it, but doesn't hide it. The property in the object's PoolObject chooses the queue on its
 * return. In the test mode, OnFrame drives the same two calls.
 */
#include "core/pools/pool_object_manager.h"

#include <algorithm>

#include "core/helpers/lasting_instance.h"
#include "core/helpers/log_mgr.h"
#include "engine/base/game_time.h"
#include "engine/host/input.h"

COMPONENT(PoolObject);
COMPONENT(PoolObjectManager);

namespace {

constexpr Key insertKey{0x40000049};
constexpr float defaultLifeTime = 1000;
constexpr int framesToCreate = 300, framesToReturn = 200; // only for the test mode

} // namespace

void PoolObjectManager::Describe(Kind<PoolObjectManager>& kind) {
  kind.Member("testResources", &PoolObjectManager::testResources);
  kind.Member("testAutoCreate", &PoolObjectManager::testAutoCreate);
}

void PoolObjectManager::OnCreate() {
  // If this can't become the lasting instance, its object is destroyed and no nodes are made.
  if (!BecomeLastingInstance(*this, instance)) return Object().Destroy();
  NewObject("DefaultPoolNode", Object());
  immediateNode = NewObject("ImmediatePoolNode", Object());
  fastNode = NewObject("FastNode", Object());
  Object().SetSiblingIndex(0);
}

std::vector<Ref<PoolObject>>& PoolObjectManager::QueueOf(PoolObjectType type) {
  // DestroyObject chooses the node by the same test, so an object's node and queue match.
  return type == PoolObjectType::Fast ? fastPool : immediatePool;
}

Ref<SceneObject> PoolObjectManager::CreateObject(SceneObject& resource, std::uint32_t objectId,
                                                 Ref<PoolObject> poolObject) {
  LogMgr::Log(LogEnum::Default,
              "<color=cyan>PoolObjectManager CreateObject( {0} ), ObjectID ( {1} ) </color>", resource.name,
              objectId);
  const PoolObjectProperty fresh{PoolObjectType::Immediate, objectId, resource.name, defaultLifeTime};
  // Callers have to pass a PoolObject to search the fast queue. Without one, the search uses the
  // immediate queue and the template's name.
  const PoolObjectProperty wanted = poolObject ? poolObject->property : fresh;
  if (const auto found = FindObject(wanted.poolType, objectId, wanted.resourceName)) {
    found->SetActive(true); // the test mode hides returned objects
    return found;
  }
  const Ref<SceneObject> copy = resource.Copy();
  if (const auto own = resource.Get<PoolObject>()) {
    copy->Get<PoolObject>()->property = own->property;
  } else {
    // DestroyObject ignores objects without a PoolObject, so a copy that has none gets one here.
    copy->Add<PoolObject>().property = fresh;
  }
  return copy;
}

Ref<SceneObject> PoolObjectManager::FindObject(PoolObjectType poolType, std::uint32_t objectId,
                                               std::string_view resourceName) {
  auto& queue = QueueOf(poolType);
  // Null references have to go first, since the searches below dereference each entry.
  std::erase(queue, nullptr);
  // An equal id wins over an equal name, wherever it stands in the queue. If two copies of a
  // template wait with the ids 3 and 7, a request for 7 takes the second. A request for 9 takes
  // the first, which then gets the id 9.
  auto found = std::ranges::find_if(queue, [&](const auto& one) { return one->property.id == objectId; });
  const bool hasId = found != queue.end();
  if (!hasId)
    found = std::ranges::find_if(queue,
                                 [&](const auto& one) { return one->property.resourceName == resourceName; });
  if (found == queue.end()) return {};
  LogMgr::Log(LogEnum::Default, "<color=green>PoolObjectManager FindObject( {0} ) </color>",
              hasId ? std::to_string(objectId) : std::string(resourceName));
  // Refers to the component itself, not to the queue's entry, so it can still be used after the
  // erase.
  PoolObject& taken = **found;
  queue.erase(found);
  taken.property.id = objectId;
  return taken.Object();
}

void PoolObjectManager::DestroyObject(SceneObject& go) {
  const auto pooled = go.Get<PoolObject>();
  if (!pooled) return;
  const PoolObjectProperty& property = pooled->property;
  LogMgr::Log(LogEnum::Default,
              "<color=yellow>PoolObjectManager DestroyObject( {0} ) ObjectID ( {1} )</color>", go.name,
              property.id);
  go.SetParent(property.poolType == PoolObjectType::Fast ? fastNode : immediateNode);
  go.SetPosition(Vec3(0));
  auto& queue = QueueOf(property.poolType);
  // An object that is returned twice keeps its single entry.
  if (std::find(queue.begin(), queue.end(), pooled) == queue.end()) queue.push_back(pooled);
}

void PoolObjectManager::OnFrame() {
  if (!testAutoCreate) return;
  if (KeyPressed(insertKey) || Time().frame % framesToCreate == 0) CreateTestObject();
  if (KeyPressed(Key::Delete)) {
    if (const auto newest = TakeTestObject()) DestroyObject(*newest);
  }
  // Frame 600 is a multiple of both 300 and 200, so an object created above in that frame goes
  // back at once, unless Delete took it.
  if (Time().frame % framesToReturn != 0) return;
  const auto newest = TakeTestObject();
  if (!newest) return;
  newest->SetLocalPosition({0, 20, 0});
  newest->SetActive(false);
  DestroyObject(*newest);
}

void PoolObjectManager::CreateTestObject() {
  if (testResources.empty()) return;
  const auto object = CreateObject(*testResources[Random(0, static_cast<int>(testResources.size()))], 0);
  // The parent is made on first use and found by its name afterwards.
  Ref<SceneObject> root = Object().Find("root");
  if (!root) root = NewObject("root", Object());
  object->SetParent(root);
  object->SetLocalPosition({Random(-5.f, 5.f), 0, 0});
  testObjectList.push_back(object);
}

Ref<SceneObject> PoolObjectManager::TakeTestObject() {
  if (testObjectList.empty()) return {};
  const Ref<SceneObject> newest = testObjectList.back();
  testObjectList.pop_back();
  return newest;
}
