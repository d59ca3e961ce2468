#pragma once
#include "engine/scene/kind.h"
#include "features/events/event_data.h"

// The right side of the event board, which shows one event. `Show` is called again whenever something about
// the event changes.
class EventPanel : public Component {
 public:
  static void Describe(Kind<EventPanel>&) {}
  virtual void Show(const EventInfo& event) = 0;
};
