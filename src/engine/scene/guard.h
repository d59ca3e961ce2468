#pragma once
#include <exception>
#include <string_view>

#include "engine/scene/component.h"

// Logs what a hook has thrown. An error that comes back in each frame is said once.
void ReportHookError(const Component& component, std::string_view hook, std::string_view error);

// Calls a hook of a component. An error in it is logged with the component's name; the client runs on.
template <class Call>
void Guard(Component& component, std::string_view hook, const Call& call) {
  try {
    call(component);
  } catch (const std::exception& error) {
    ReportHookError(component, hook, error.what());
  }
}
