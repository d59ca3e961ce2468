#pragma once
#include <functional>

#include "engine/scene/kind.h"
#include "engine/widgets/control.h"

// Repeats an action while the player holds the button of its object. The touch then no longer counts as a
// click.
class HoldRepeat : public Control {
 public:
  static void Describe(Kind<HoldRepeat>& kind) { kind.Extends<Control>(); }
  void OnPress(const Touch&) override { heldFor = 0; }
  void OnRelease(const Touch&) override { heldFor.reset(); }
  void OnDisable() override { heldFor.reset(); }
  void OnFrame() override;

  std::function<bool()>
      act; // returns false if it has done nothing; it is then called again in the next frame

 private:
  std::optional<double> heldFor; // seconds since the touch or the last action; null: the button isn't held
};
