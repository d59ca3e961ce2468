/*
 * Turns requests for event windows, rankings and web pages into events, so that callers needn't
 * know the windows that answer. Requests with several values get a payload from CommonPayload and
 * fill it through the reference, while simple ones hand their value to PostCommonEvent. The
 * beginning notice goes straight to the EventManager under its own main key.
 */
#include "ui/popups/event_pages.h"

#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/events/event_params.h"
#include "ui/hub/tap_reply.h"

using enum CommonEvent;

void CommonMethod::CreateEventOpenEvent(std::string_view url, std::string_view title, std::int32_t type) {
  TapReply::Note();
  // Has to be a reference: plain auto would fill a copy that no listener gets.
  auto& param = CommonPayload<EventParamPopupEvent>(OpenPopupEvent);
  param.title = title;
  param.url = url;
  param.type = type;
}

void CommonMethod::CreateEventOpenWebView(std::int32_t left, std::int32_t top, std::int32_t right,
                                          std::int32_t bottom, std::string_view url) {
  auto& param = CommonPayload<EventParamPopupWebView>(OpenPopupWebView);
  param.left = left;
  param.top = top;
  param.right = right;
  param.bottom = bottom;
  param.url = url;
}

void CommonMethod::CreateEventImplementNextBeginingNotice() {
  EventManager::instance().CreateEventRegister(eEventMainKey::EMK_BEGINING_NOTICE, 0);
}

void CommonMethod::CreateEventOpenEventBoard(std::int32_t eventID) {
  // Zero is posted like any other ID. Finding the first event in the list is left to the listener.
  PostCommonEvent(OpenEventBoard, eventID);
}

void CommonMethod::CreateEventOpenRankBoard() {
  PostCommonEvent(OpenRankBoard, true);
}

void CommonMethod::CreateEventOpenAttendance() {
  PostCommonEvent(OpenAttendance);
}

void CommonMethod::CreateEventCloseWebView() {
  PostCommonEvent(ClosePopupWebView);
}

void CommonMethod::CreateEventOpenPopup_AdPopcorn(std::string_view param) {
  PostCommonEvent(OpenPopup_AdPopcorn, param);
}

void CommonMethod::CreateEventOpenFirstUpdate() {
  PostCommonEvent(OpenFirstUpdate);
}

void CommonMethod::CreateEventCloseFirstUpdate() {
  PostCommonEvent(CloseFirstUpdate);
}
