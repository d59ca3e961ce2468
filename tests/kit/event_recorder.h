#pragma once
#include <string>
#include <vector>

#include "core/events/event_manager.h"

// Keeps what is posted to the event bus under the keys that it listens to.
class EventRecorder {
 public:
  EventRecorder() {
    EventManager::instance().Update(); // what was posted before is none of its business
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

  // The name under which the events are noted, with the text that they carry, if any.
  void Listen(eEventMainKey main, EventSubKey sub, std::string name) {
    Handle(main, sub, [=, this](auto& event) {
      const bool text = event.param.template FitFor<std::string>() == Value::Fit::Exact;
      events.push_back(text ? name + ": " + event.param.template As<std::string>() : name);
    });
  }
  // For a test that answers an event itself.
  void Handle(eEventMainKey main, EventSubKey sub, EventManager::EventFunc handler) {
    EventManager::instance().CreateEventObject(main, sub, object).SetEventFunc(state, 0, std::move(handler));
  }

  std::vector<std::string> Taken() { return std::exchange(events, {}); }

 private:
  static constexpr int state = 1'000'000;

  Ref<SceneObject> object;
  std::vector<std::string> events;
};
