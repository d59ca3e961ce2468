#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/object.h"

enum class PoolObjectType : std::int32_t { Immediate, Fast };

struct PoolObjectProperty {
  PoolObjectType poolType = PoolObjectType::Immediate;
  std::uint32_t id = 0;
  std::string resourceName; // of its template
  float lifeTime = 0;
};

// Marks an object of the PoolObjectManager.
class PoolObject : public Component {
 public:
  static void Describe(Kind<PoolObject>&) {}

  PoolObjectProperty property;
};

// Two queues of objects that are found again by id or by template. In its test mode it makes and returns
// objects by itself, and at the keys Insert and Delete.
class PoolObjectManager : public Component {
 public:
  static inline Ref<PoolObjectManager> instance;

  static void Describe(Kind<PoolObjectManager>& kind);

  void OnCreate() override;
  void OnFrame() override;

  // One that waits in a queue, or a new copy.
  Ref<SceneObject> CreateObject(SceneObject& resource, std::uint32_t objectId,
                                Ref<PoolObject> pool_object = {});
  // Queues it.
  void DestroyObject(SceneObject& go);
  // Takes the one with that id out of its queue, or else one of that template, which gets the id.
  Ref<SceneObject> FindObject(PoolObjectType poolType, std::uint32_t objectId, std::string_view resourceName);

 private:
  std::vector<Ref<PoolObject>>& QueueOf(PoolObjectType type);
  void CreateTestObject();
  Ref<SceneObject> TakeTestObject();

  Ref<SceneObject> immediateNode, fastNode;
  std::vector<Ref<PoolObject>> immediatePool, fastPool;
  std::vector<Ref<SceneObject>> testResources, testObjectList;
  bool testAutoCreate = false;
};
