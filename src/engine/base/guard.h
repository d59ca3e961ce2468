#pragma once
#include <exception>
#include <string_view>

#include "engine/base/log.h"
#include "engine/scene/component.h"

// Calls a hook of a component. An error in it is logged with the component's name; the client runs on.
template <class Call>
void Guard(Component& component, std::string_view hook, const Call& call) {
  try {
    call(component);
  } catch (const std::exception& error) {
    LogError("{}.{}: {}", component.KindName(), hook, error.what());
  }
}
