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
  // What isn't of the pool's kind is ignored.
  virtual void Return(IPoolable& instance) = 0;
};

class IPoolable {
 public:
  virtual ~IPoolable() = default;
  // It has been handed out by that pool.
  virtual void Ready(IObjectPool& owner) = 0;
  // It goes back there.
  virtual void Used() = 0;
};

// Its pool must outlive its use.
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

// Makes objects of the class that a key stands for. The first class of a key stays.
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

// A class is no value here, so a factory of types is one of functions too.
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
  // The one that was returned last, or a new one.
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
