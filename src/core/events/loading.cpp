/*
 * Posts OpenLoading and CloseLoading on the common event bus, neither of them with a payload.
 */
#include "core/events/loading.h"

#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"

using enum CommonEvent;

void CommonMethod::CreateEventOpenLoading() {
  PostCommonEvent(OpenLoading);
}

void CommonMethod::CreateEventCloseLoading() {
  PostCommonEvent(CloseLoading);
}
