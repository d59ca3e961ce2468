/*
 * Keeps the number that the player types and passes each new value to the callback from Edit.
 * Buttons and keyboard both end in Change, which ignores input while there is no callback, as
 * after Rest.
 */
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

void NumberPad::Edit(std::int64_t suggested, std::int64_t most, std::function<void(std::int64_t)> changed) {
  number = {suggested, true};
  largest = most;
  hear = std::move(changed);
  SetShown(cover, false);
}

void NumberPad::Rest() {
  hear = nullptr;
  SetShown(cover, true);
}

void NumberPad::OnClickDigit(int digit) {
  // With a largest number of 250, a 7 typed after 25 gives 250, because 257 would be too much.
  Change(number.With(digit, largest));
}

void NumberPad::OnClickClear() {
  Change({});
}

void NumberPad::Change(TypedNumber typed) {
  if (!hear) return;
  number = typed;
  const auto tell = hear; // a copy, because the callback may edit another number
  tell(typed.value);
}

bool NumberPad::TakeKey(Key key) {
  const std::optional<int> digit = DigitOf(key);
  if (!hear || (!digit && key != Key::Backspace)) return false;
  digit ? OnClickDigit(*digit) : Change(number.WithoutLastDigit());
  return true;
}
