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
  std::string resourceName; // name of the template
  float lifeTime = 0;
};

// Marks an object that belongs to the PoolObjectManager.
class PoolObject : public Component {
 public:
  static void Describe(Kind<PoolObject>&) {}

  PoolObjectProperty property;
};

// Two queues of objects, which are found by id or by template. In its test mode, creates and returns objects
// automatically, and when the keys Insert and Delete are pressed.
class PoolObjectManager : public Component {
 public:
  static inline Ref<PoolObjectManager> instance;

  static void Describe(Kind<PoolObjectManager>& kind);

  void OnCreate() override;
  void OnFrame() override;

  // Returns an object from a queue, or a new copy.
  Ref<SceneObject> CreateObject(SceneObject& resource, std::uint32_t objectId,
                                Ref<PoolObject> poolObject = {});
  // Puts the object into its queue.
  void DestroyObject(SceneObject& go);
  // Removes the object with that id from its queue and returns it. If there is none, uses one of that
  // template and gives it the id.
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
