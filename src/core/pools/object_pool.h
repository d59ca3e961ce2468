#pragma once
#include <algorithm>
#include <functional>
#include <map>
#include <memory>
#include <type_traits>
#include <vector>

// Pools and factories of plain objects.
namespace Quillmark {

class IPoolable;

class IObjectPool {
 public:
  virtual ~IObjectPool() = default;
  // Ignores objects of another kind than the pool's.
  virtual void Return(IPoolable& instance) = 0;
};

class IPoolable {
 public:
  virtual ~IPoolable() = default;
  // Called when that pool hands out the object.
  virtual void Ready(IObjectPool& owner) = 0;
  // Returns the object to its pool.
  virtual void Used() = 0;
};

// Don't use it after its pool has been destroyed.
class Poolable : public IPoolable, public std::enable_shared_from_this<Poolable> {
 public:
  void Ready(IObjectPool& owner) override {
    pool = [&owner](IPoolable& used) { owner.Return(used); };
  }
  void Used() override {
    if (pool) pool(*this);
  }

 private:
  std::function<void(IPoolable&)> pool;
};

// Creates objects of the class that is registered for a key. If a key is registered twice, the first class
// stays.
template <class KeyType, class Base>
class ObjectFactory {
 public:
  template <class T>
  void Register(const KeyType& key) {
    createFunctors.try_emplace(key, [] { return std::make_shared<T>(); });
  }
  std::shared_ptr<Base> Create(const KeyType& key) const {
    const auto found = createFunctors.find(key);
    return found == createFunctors.end() ? nullptr : found->second();
  }

 private:
  std::map<KeyType, std::function<std::shared_ptr<Base>()>> createFunctors;
};

// Types can't be values in C++, so a factory of types also uses functions.
template <class KeyType, class T>
using ObjectTypeFactory = ObjectFactory<KeyType, T>;

template <class KeyType, std::derived_from<Poolable> T>
class ObjectPool : public IObjectPool {
 public:
  template <class Made>
  void Register(const KeyType& key) {
    factoryKey = key;
    factory.template Register<Made>(key);
  }
  // Returns the object that came back last, or a new one.
  std::shared_ptr<T> Spawn() {
    std::shared_ptr<T> instance = instances.empty() ? factory.Create(factoryKey) : instances.back();
    if (!instances.empty()) instances.pop_back();
    if (instance) instance->Ready(*this);
    return instance;
  }
  void Return(IPoolable& instance) override {
    T* own = dynamic_cast<T*>(&instance);
    if (!own) return;
    const auto held = std::static_pointer_cast<T>(own->shared_from_this());
    if (std::ranges::find(instances, held) == instances.end()) instances.push_back(held);
  }

 private:
  std::vector<std::shared_ptr<T>> instances;
  ObjectTypeFactory<KeyType, T> factory;
  KeyType factoryKey{};
};

template <class KeyType, class T>
class PooledObjectTypeFactory {
 public:
  template <class Made>
  void Register(const KeyType& key) {
    pools[key].template Register<Made>(key);
  }
  std::shared_ptr<T> Create(const KeyType& key) {
    const auto pool = pools.find(key);
    return pool == pools.end() ? nullptr : pool->second.Spawn();
  }

 private:
  std::map<KeyType, ObjectPool<KeyType, T>> pools;
};

} // namespace Quillmark
