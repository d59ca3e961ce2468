#pragma once
#include <array>
#include <cstdint>

#include "engine/scene/component.h"

enum class E_CHARACTER : std::int32_t;
enum class E_BUTTONS : std::int32_t;

// What the action buttons show.
// Not built yet.
class UI_ButtonIcons : public Component {
 public:
  static inline Ref<UI_ButtonIcons> instance;

  // The hero's skills; 0 leaves a button empty.
  void SetButtonIcon(std::int32_t /*heroId*/, const std::array<std::int32_t, 5>& /*skills*/) {}
  void SetButtonIcon(E_BUTTONS, const std::string& /*icon_path*/, int /*level_*/) {}
  void SetButtonIcon(E_BUTTONS, std::int32_t) {}
  void SetButtonIcon(const struct CharacterStatus&) {}
  void SetButtonIcon(E_CHARACTER) {}
};
