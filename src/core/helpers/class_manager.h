#pragma once
#include <deque>
#include <map>
#include <memory>
#include <typeindex>
#include <utility>

// An object that has to release something before it is stored in the pool of plain objects.
struct WrapBase {
  virtual ~WrapBase() = default;
  virtual void Release() {}
};

// A pool of plain objects that exists as long as the game runs. It has a queue for each class that was
// fetched.
class ClassManager {
 public:
  template <class T>
  static std::shared_ptr<T> Fetch() {
    auto& idle = dic_class[typeid(T)];
    if (idle.empty()) return std::make_shared<T>();
    const auto oldest = std::static_pointer_cast<T>(idle.front());
    idle.pop_front();
    return oldest;
  }

  // Takes the object from the caller. The object is stored in the queue of its own class, even if the caller
  // only knows its base class.
  template <class T>
  static void Release(std::shared_ptr<T>& object) {
    const std::shared_ptr<T> released = std::exchange(object, nullptr);
    if (!released) return;
    T& value = *released;
    const auto idle = dic_class.find(typeid(value));
    if (idle == dic_class.end()) return;
    if constexpr (std::is_polymorphic_v<T>) {
      if (auto* wrap = dynamic_cast<WrapBase*>(&value)) wrap->Release();
      idle->second.push_back(std::dynamic_pointer_cast<void>(released));
    } else {
      idle->second.push_back(released);
    }
  }

 private:
  static inline std::map<std::type_index, std::deque<std::shared_ptr<void>>> dic_class;
};
