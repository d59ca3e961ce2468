#pragma once
#include <deque>
#include <map>
#include <memory>
#include <typeindex>
#include <utility>

// What must let go of something before it waits in the pool of plain objects.
struct WrapBase {
  virtual ~WrapBase() = default;
  virtual void Release() {}
};

// The pool of plain objects, for the whole run: a queue for each class that has been fetched.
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

  // Takes the object from the caller. It waits with those of its own class, also when given as its base.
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
