#pragma once
#include <functional>
#include <map>
#include <utility>
#include <vector>

#include "engine/base/handlers.h"

// A queue of events by number, apart from the game's bus. Who uses it calls its Update.
class UI_EventManager {
 public:
  using Callback = std::function<void(const Value&)>;

  static UI_EventManager& instance();

  // Returns the number by which the callback is unregistered.
  int RegisterEvent(int key, Callback callback);
  void UnRegisterEvent(int key, int number);
  void CreateEvent(int key, Value argument = {});
  void Update();

 private:
  std::map<int, std::map<int, Callback>> chains; // by key, and by their numbers
  std::vector<std::pair<int, Value>> queue;
  int lastNumber = 0;
};

namespace UI_EventSystem {

// A callback with the object that it is about.
struct UI_EventItem {
  void LaunchEvent() const {
    if (callback) callback(object);
  }

  std::function<void(Ref<SceneObject>)> callback;
  Ref<SceneObject> object;
};

} // namespace UI_EventSystem
