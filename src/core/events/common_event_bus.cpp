/*
 * Narrows the event bus to the main key EMK_COMMON_UI, with the listener's scene object as the
 * owner of its registrations.
 */
#include "core/events/common_event_bus.h"

#include "core/events/common_event.h"

using enum eEventMainKey;

void PostCommonEvent(CommonEvent event, Value param) {
  EventManager::instance().PostEvent(EMK_COMMON_UI, event, std::move(param));
}

void OnCommonEvent(Component& listener, CommonEvent event, EventManager::EventFunc handler) {
  // State 0 is the root of CommonEvent's tree: without that root, or while it is false, the
  // handler doesn't run.
  EventManager::instance()
      .CreateEventObject(EMK_COMMON_UI, event, listener.Object())
      .SetEventFunc(EventOwner<CommonEvent>(), 0, std::move(handler));
}

void ForgetCommonEvent(Component& listener, CommonEvent event) {
  EventManager& events = EventManager::instance();
  if (const auto own = events.FindEventObject(EMK_COMMON_UI, event, listener.Object()))
    events.ReleaseEventObject(*own);
}
