#pragma once
#include <cstddef>
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <type_traits>
#include <typeinfo>
#include <vector>

// Thrown by a call through a reference that reads as none. The frame loop logs it and goes on.
class MissingReference : public std::runtime_error {
 public:
  explicit MissingReference(const std::type_info& type);
};

class Entity;

struct EntitySlot {
  Entity* entity = nullptr;
  std::uint32_t generation = 0;
};

// What a Ref can refer to: scene objects and components.
class Entity {
 public:
  Entity();
  virtual ~Entity();
  Entity(const Entity&) = delete;
  Entity& operator=(const Entity&) = delete;

  // From now on every reference to this reads as none.
  void Forget();

 private:
  template <class T>
  friend class Ref;

  // Slot 0 is what an empty reference refers to.
  static inline std::vector<EntitySlot> slots = std::vector<EntitySlot>(1);
  static inline std::vector<std::uint32_t> freeSlots;

  std::uint32_t slot = 0;
  std::uint32_t generation = 0;
};

// Refers to a scene object or a component and reads as none once that is gone. Cheap to copy.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T& target) : slot(target.Entity::slot), generation(target.Entity::generation) {}
  Ref(T* target) {
    if (target) *this = Ref(*target);
  }
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Ref(const Ref<U>& other) : slot(other.slot), generation(other.generation) {}

  // The pointer is good for this call only: never keep it.
  T* Get() const {
    const EntitySlot& found = Entity::slots[slot];
    return found.generation == generation ? static_cast<T*>(found.entity) : nullptr;
  }
  T& operator*() const {
    T* target = Get();
    if (!target) throw MissingReference(typeid(T));
    return *target;
  }
  T* operator->() const { return &**this; }
  explicit operator bool() const { return Get() != nullptr; }

  // The same target seen as another class; none when it isn't one.
  template <class U>
  Ref<U> As() const {
    return dynamic_cast<U*>(Get());
  }

  // Two references are the same when they refer to the same thing; all that is gone equals none.
  template <class U>
  bool operator==(const Ref<U>& other) const {
    return static_cast<const Entity*>(Get()) == static_cast<const Entity*>(other.Get());
  }
  bool operator==(std::nullptr_t) const { return !Get(); }

  std::size_t Hash() const { return (std::size_t{generation} << 32) | slot; }

 private:
  template <class U>
  friend class Ref;

  std::uint32_t slot = 0;
  std::uint32_t generation = 0;
};

template <class T>
struct std::hash<Ref<T>> {
  std::size_t operator()(const Ref<T>& ref) const { return std::hash<std::size_t>()(ref.Hash()); }
};
