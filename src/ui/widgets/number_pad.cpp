#include "ui/widgets/number_pad.h"

#include <algorithm>

#include "ui/widgets/ui_utility.h"

COMPONENT(NumberPad);

void NumberPad::Describe(Kind<NumberPad>& kind) {
  kind.Extends<KeyListener>();
  kind.Member("cover", &NumberPad::cover);
  kind.Operation("OnClickDigit", &NumberPad::OnClickDigit);
  kind.Operation("OnClickClear", &NumberPad::OnClickClear);
}

void NumberPad::Edit(std::int64_t number, std::int64_t most, std::function<void(std::int64_t)> changed) {
  value = number;
  largest = most;
  hear = std::move(changed);
  SetShown(cover, false);
}

void NumberPad::Rest() {
  hear = nullptr;
  SetShown(cover, true);
}

void NumberPad::OnClickDigit(int digit) {
  // Check before the multiplication, or it could overflow.
  const bool fits = value < largest / 10 || (value == largest / 10 && digit <= largest % 10);
  Change(fits ? value * 10 + digit : largest);
}

void NumberPad::OnClickClear() {
  Change(0);
}

void NumberPad::Change(std::int64_t typed) {
  if (!hear) return;
  value = typed;
  const auto tell = hear; // a copy, because the callback may edit another number
  tell(value);
}

bool NumberPad::TakeKey(Key key) {
  const std::optional<int> digit = DigitOf(key);
  if (!hear || (!digit && key != Key::Backspace)) return false;
  digit ? OnClickDigit(*digit) : Change(value / 10);
  return true;
}
