#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/component.h"

// A call that a template attaches to an event: an operation of the target's components, with its argument.
struct Binding {
  Ref<SceneObject> target;
  std::string operation;
  Value argument;
  void Run() const;
};

// Calls the function. Logs exceptions, so that the next handler still runs.
void RunGuarded(std::string_view what, const std::function<void()>& call);

// The handlers of one event. They run in order, and may add and remove handlers meanwhile, including
// themselves. A handler that was added meanwhile runs the next time.
template <class... Args>
class Handlers {
 public:
  using Handler = std::function<void(Args...)>;

  // Returns a number with which the handler can be removed.
  int Add(Handler handler) { return Insert({0, false, {}, std::move(handler), false}); }
  // The handler is removed when its owner is destroyed.
  int Add(Ref<Component> owner, Handler handler) {
    return Insert({0, true, owner, std::move(handler), false});
  }
  // The handler is removed after its first call.
  int AddOnce(Handler handler) { return Insert({0, false, {}, std::move(handler), true}); }
  // Replaces all handlers and bindings.
  void Set(Handler handler) {
    Clear();
    Add(std::move(handler));
  }
  void Remove(int number) {
    std::erase_if(handlers, [number](const auto& entry) { return entry->number == number; });
  }
  void Clear() {
    handlers.clear();
    bindings.clear();
  }
  bool Empty() const { return handlers.empty() && bindings.empty(); }

  void Run(Args... args) {
    const auto boundNow = bindings;
    for (const Binding& binding : boundNow) RunGuarded(binding.operation, [&] { binding.Run(); });
    const auto now = handlers;
    for (const auto& entry : now) {
      // Skip the handler if an earlier one has removed it.
      if (std::find(handlers.begin(), handlers.end(), entry) == handlers.end()) continue;
      if (entry->once || (entry->owned && !entry->owner)) Remove(entry->number);
      if (entry->owned && !entry->owner) continue;
      RunGuarded(entry->owned ? entry->owner->KindName() : "an event handler",
                 [&] { entry->handler(args...); });
    }
  }

  std::vector<Binding> bindings;

 private:
  struct Entry {
    int number;
    bool owned;
    Ref<Component> owner;
    Handler handler;
    bool once;
  };

  int Insert(Entry entry) {
    entry.number = ++lastNumber;
    handlers.push_back(std::make_shared<Entry>(std::move(entry)));
    return lastNumber;
  }

  std::vector<std::shared_ptr<Entry>> handlers;
  int lastNumber = 0;
};
