#pragma once
#include "engine/base/handlers.h"
#include "engine/scene/kind.h"
#include "engine/widgets/key_listener.h"
#include "ui/widgets/typed_number.h"

class Label;
class Slider;

// Lets the player choose a number with a slider, buttons or the keyboard. To use it, include the template
// UI/Parts/CountSlider in the window's template, and call SetRange.
class CountSlider : public KeyListener {
 public:
  static void Describe(Kind<CountSlider>& kind);
  void OnCreate() override;

  // The buttons change the number by `newStep`.
  void SetRange(std::int64_t newLeast, std::int64_t newMost, std::int64_t newStep = 1);
  // Sets the number, limited to the range.
  void SetCount(std::int64_t newCount);
  std::int64_t Count() const { return count; }
  std::int64_t Most() const { return most; }

  void OnClickMore() { SetCount(count + step); }
  void OnClickLess() { SetCount(count - step); }
  void OnClickMost() { SetCount(most); }

  Handlers<std::int64_t> change;

 private:
  void Follow(float value);
  void Choose(std::int64_t newCount); // doesn't move the slider
  bool TakeKey(Key key) override;

  Ref<Slider> slider;
  Ref<Label> label;
  bool roundsDown = false; // rounds the slider's value down instead of to the nearest number
  bool slidesBySteps = false; // the slider chooses only whole steps, as the buttons do
  std::int64_t least = 0, most = 0, step = 1, count = 0;
  TypedNumber number; // what the player has typed may lie outside the range
};
