#pragma once
#include <array>
#include <optional>

#include "engine/base/math.h"
#include "engine/scene/component.h"

template <class T>
class Kind;

// Lets the player use the pad with the keyboard. Each key puts a virtual finger on its button, so windows,
// locks and cool-times block keys just as they block touches.
class PadKeys : public Component {
 public:
  static void Describe(Kind<PadKeys>&) {}
  void OnFrame() override;
  void OnDisable() override; // lifts all fingers

 private:
  static constexpr std::size_t keyCount = 10;

  void Lift(std::size_t key);

  // Pixel that each key presses, or `nullopt` while the key is up.
  std::array<std::optional<Vec2>, keyCount> fingers;
};
