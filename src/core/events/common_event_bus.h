#pragma once
#include "core/events/event_manager.h"

enum class CommonEvent : std::int32_t;

// What the common windows are told, under the main key EMK_COMMON_UI.

// For the next pass.
void PostCommonEvent(CommonEvent event, Value param = {});
// The same with a payload to fill. Payloads are reused: set all its fields.
template <class Param>
Param& CommonPayload(CommonEvent event, Value content = {}) {
  auto& param = EventManager::instance().CreateEventRegister<Param>(eEventMainKey::EMK_COMMON_UI, event);
  param.param = std::move(content);
  return param;
}
// The handler runs for as long as both the listener and the common root live, also while they are hidden.
void OnCommonEvent(Component& listener, CommonEvent event, EventManager::EventFunc handler);
// Other listeners keep theirs.
void ForgetCommonEvent(Component& listener, CommonEvent event);
