/*
 * Shows and hides the loading window through two events that carry no value.
 */
#include "ui/popups/loading.h"

#include "core/events/common_event.h"
#include "ui/popups/common_events.h"

using enum CommonEvent;

void CommonMethod::CreateEventOpenLoading() {
  PostCommonEvent(OpenLoading);
}

void CommonMethod::CreateEventCloseLoading() {
  PostCommonEvent(CloseLoading);
}
