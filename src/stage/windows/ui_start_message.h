#pragma once
#include "core/events/callbacks.h"
#include "engine/scene/component.h"

// Not built yet.
class UI_StartMessage : public Component {
 public:
  void Activate(const VoidVoidDelegate& /*onComplete*/) {}
};
