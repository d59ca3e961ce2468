#pragma once
#include <cstddef>
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <type_traits>
#include <typeinfo>
#include <vector>

// Thrown when a null reference is used. The frame loop logs it and continues.
class MissingReference : public std::runtime_error {
 public:
  explicit MissingReference(const std::type_info& type);
};

class Entity;

struct EntitySlot {
  Entity* entity = nullptr;
  std::uint32_t generation = 0;
};

// Base of everything that a Ref can refer to: scene objects and components.
class Entity {
 public:
  Entity();
  virtual ~Entity();
  Entity(const Entity&) = delete;
  Entity& operator=(const Entity&) = delete;

  // All references to this become null.
  void Forget();

 private:
  template <class T>
  friend class Ref;

  // Slot 0 is the target of null references.
  static inline std::vector<EntitySlot> slots = std::vector<EntitySlot>(1);
  static inline std::vector<std::uint32_t> freeSlots;

  std::uint32_t slot = 0;
  std::uint32_t generation = 0;
};

// Refers to a scene object or a component. Becomes null when the target is destroyed. Cheap to copy.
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

  // The pointer is only valid during the present call: never store it.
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

  // Returns the same target as another class, or null if it has another class.
  template <class U>
  Ref<U> As() const {
    return dynamic_cast<U*>(Get());
  }

  // References are equal if they refer to the same target. All null references are equal, including those
  // whose targets were destroyed.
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
