#pragma once
#include <array>
#include <optional>

#include "engine/base/math.h"
#include "engine/scene/component.h"

template <class T>
class Kind;

// Lets the player use the pad with the keyboard. Each key puts a virtual finger on its button, so windows
// and locks block keys just as they block touches. A held key waits until its button can be touched. A short
// press only waits for a button that cools.
class PadKeys : public Component {
 public:
  static void Describe(Kind<PadKeys>&) {}
  void OnFrame() override;
  void OnDisable() override; // lifts all fingers

 private:
  static constexpr std::size_t keyCount = 10;

  struct Press {
    std::optional<Vec2> finger; // pixel that the key presses
    std::optional<double> pressedAt; // start of a press that waits for its button
  };

  void Lift(std::size_t key);

  std::array<Press, keyCount> presses;
};
