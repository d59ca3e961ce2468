#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/pools/object_pool.h"
#include "engine/scene/object.h"

namespace Quillmark {

class PrefabPool;

// A copy of a template that knows the pool to which it returns.
class PrefabPoolable : public Component, public IPoolable {
 public:
  static void Describe(Kind<PrefabPoolable>&) {}

  void Ready(IObjectPool& owner) override;
  void Used() override;

  Ref<PrefabPool> pool;
};

// Copies of one template.
class PrefabPool : public Component, public IObjectPool {
 public:
  static void Describe(Kind<PrefabPool>&) {}

  void Register(std::string_view path) { prefabName = path; }
  // Returns the copy that came back last, or a new one. Returns null if the template is missing.
  Ref<PrefabPoolable> Spawn(Ref<SceneObject> parent = {});
  void Return(IPoolable& instance) override;

 private:
  std::vector<Ref<PrefabPoolable>> instances;
  std::string prefabName;
  Ref<SceneObject> prefab;
};

// Has a pool for each path.
class PooledPrefabFactory {
 public:
  explicit PooledPrefabFactory(Ref<SceneObject> root) : rootPools(root) {}

  Ref<PrefabPoolable> Create(const std::string& prefabName, Ref<SceneObject> parent);
  void Register(const std::string& prefabName);

 private:
  Ref<SceneObject> rootPools;
  std::map<std::string, Ref<PrefabPool>> pools;
};

// Lends the parts of which heroes' bodies consist. It outlives the scenes.
class ActorPartsPool : public Component {
 public:
  static inline Ref<ActorPartsPool> instance;

  static void Describe(Kind<ActorPartsPool>&) {}
  void OnCreate() override;

  Ref<PrefabPoolable> Spawn(const std::string& prefabName, Ref<SceneObject> parent = {});

 private:
  std::optional<PooledPrefabFactory> pooledPrefabFactory;
};

} // namespace Quillmark
