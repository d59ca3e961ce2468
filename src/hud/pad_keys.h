#pragma once
#include <array>
#include <optional>

#include "engine/base/math.h"
#include "engine/scene/component.h"

template <class T>
class Kind;

// Plays the pad with the keyboard. Each key puts a finger on its button, so that windows, locks and
// cool-times stop a key just as they stop a touch.
class PadKeys : public Component {
 public:
  static void Describe(Kind<PadKeys>&) {}
  void OnFrame() override;
  void OnDisable() override; // lifts all fingers

 private:
  static constexpr std::size_t keyCount = 10;

  void Lift(std::size_t key);

  std::array<std::optional<Vec2>, keyCount> fingers; // the pixel that each key presses, while it does
};
