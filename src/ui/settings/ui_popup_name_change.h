#pragma once
#include "engine/scene/object.h"

enum class NameChangeType : std::int32_t { CHARACTER, GUILD };

// Asks for a new name.
// Not built yet.
class UI_PopupNameChange : public Component {
 public:
  void Open(NameChangeType /*type*/) {}
};
