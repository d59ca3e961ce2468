/*
 * Keeps the count, the slider and the label in step. Buttons and keys go through SetCount, which
 * also moves the slider, while dragging goes through Follow, which doesn't. Both end in Choose,
 * the only place that writes count and runs `change`.
 */
#include "ui/widgets/count_slider.h"

#include <algorithm>
#include <cmath>

#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "player/stats/number_texts.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(CountSlider);

void CountSlider::Describe(Kind<CountSlider>& kind) {
  kind.Extends<KeyListener>();
  kind.Member("slider", &CountSlider::slider);
  kind.Member("label", &CountSlider::label);
  kind.Member("roundsDown", &CountSlider::roundsDown);
  kind.Member("slidesBySteps", &CountSlider::slidesBySteps);
  kind.Member("change", &CountSlider::change);
  kind.Operation("OnClickMore", &CountSlider::OnClickMore);
  kind.Operation("OnClickLess", &CountSlider::OnClickLess);
  kind.Operation("OnClickMost", &CountSlider::OnClickMost);
}

void CountSlider::OnCreate() {
  slider->change.Add(*this, [this](float value) { Follow(value); });
  // Once the drag ends, this moves the thumb to the position of the chosen number.
  slider->dragFinished.Add(*this, [this] { SetCount(count); });
  SetCount(count);
}

void CountSlider::SetRange(std::int64_t newLeast, std::int64_t newMost, std::int64_t newStep) {
  least = newLeast;
  most = std::max(newMost, least);
  step = std::max<std::int64_t>(newStep, 1);
  const bool hasChoice = most > least;
  slider->SetEnabled(hasChoice);
  SetShown(slider->thumb, hasChoice);
  for (const auto name : {"Btn_Minus", "Btn_Plus"}) {
    if (const auto button = FindWidget<Button>(Object(), name)) button->SetTouchable(hasChoice);
  }
  // Brings the old count into the new range, and places the slider anew because its scale depends
  // on `most`.
  SetCount(count);
}

void CountSlider::SetCount(std::int64_t newCount) {
  slider->SetQuietly(Share(std::clamp(newCount, least, most), most));
  Choose(newCount);
}

void CountSlider::Choose(std::int64_t newCount) {
  newCount = std::clamp(newCount, least, most);
  number = {newCount};
  if (label) label->SetText(CommonMethod::GetCommaText(newCount));
  // count is written before the handlers run, so they can read the new Count(). An unchanged
  // number doesn't call them.
  if (std::exchange(count, newCount) != newCount) change.Run(count);
}

// Chooses the number at the slider's position. The thumb stays under the finger until the player lets go.
// Halves are rounded to the even neighbour.
void CountSlider::Follow(float value) {
  // With `most` 10, the float 0.7 yields slightly less than 7, and the cast alone would make it 6.
  constexpr double nearlyWhole = 0.1;
  const std::int64_t unit = slidesBySteps ? step : 1;
  const double wanted = static_cast<double>(value) * static_cast<double>(most) / static_cast<double>(unit);
  // With `most` 50 and steps of 10, the middle of the slider is 2.5 steps, which becomes 2 and
  // chooses 20.
  Choose(unit * (roundsDown ? static_cast<std::int64_t>(wanted + nearlyWhole) : std::llrint(wanted)));
}

bool CountSlider::TakeKey(Key key) {
  const std::optional<int> digit = DigitOf(key);
  if (!digit && key != Key::Backspace) return false;
  const TypedNumber typed = digit ? number.With(*digit, most) : number.WithoutLastDigit();
  SetCount(typed.value);
  // SetCount has overwritten `number` with the limited count. If `least` is 10 and the typed value
  // is 2, count is 10 but `number` has to stay 2.
  number = typed;
  return true;
}
