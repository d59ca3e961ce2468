#pragma once
#include <exception>
#include <string_view>

#include "engine/scene/component.h"

// Logs an exception in a hook. If the same error occurs in each frame, logs it only once.
void ReportHookError(const Component& component, std::string_view hook, std::string_view error);

// Calls a hook of a component. Exceptions are logged with the component's name, and the client continues.
template <class Call>
void Guard(Component& component, std::string_view hook, const Call& call) {
  try {
    call(component);
  } catch (const std::exception& error) {
    ReportHookError(component, hook, error.what());
  }
}
