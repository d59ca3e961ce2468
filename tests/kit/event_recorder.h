#pragma once
#include <string>
#include <vector>

#include "core/events/event_manager.h"

// Records the events that are posted under the keys to which it listens.
class EventRecorder {
 public:
  EventRecorder() {
    EventManager::instance().Update(); // drop events that were posted before
    object = NewObject("event recorder");
    object->Add<EventSystemObject>();
    EventManager::instance().CreateEventState(state, 0, 0, object, [] { return true; });
  }
  ~EventRecorder() {
    EventManager::instance().ReleaseEventObject();
    EventManager::instance().ReleaseEventState();
  }
  EventRecorder(const EventRecorder&) = delete;
  EventRecorder& operator=(const EventRecorder&) = delete;

  // Records these events under that name, together with their text if they have one.
  void Listen(eEventMainKey main, EventSubKey sub, std::string name) {
    Handle(main, sub, [=, this](auto& event) {
      const bool text = event.param.template FitFor<std::string>() == Value::Fit::Exact;
      events.push_back(text ? name + ": " + event.param.template As<std::string>() : name);
    });
  }
  // For tests that answer an event themselves.
  void Handle(eEventMainKey main, EventSubKey sub, EventManager::EventFunc handler) {
    EventManager::instance().CreateEventObject(main, sub, object).SetEventFunc(state, 0, std::move(handler));
  }

  std::vector<std::string> Taken() { return std::exchange(events, {}); }

 private:
  static constexpr int state = 1'000'000;

  Ref<SceneObject> object;
  std::vector<std::string> events;
};
