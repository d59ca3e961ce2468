/*
 * Runs digits through a label until playTime has passed, then leaves the final number there.
 * SetNumber sets the number and restarts the clock, SpinStart shows the object, and UpdateUI
 * advances the spin. SkipSetNumber shows the number without a spin.
 */
#include "ui/widgets/ui_text_number_spin.h"

#include "engine/widgets/label.h"

COMPONENT(UI_TextNumberSpin);

void UI_TextNumberSpin::Describe(Kind<UI_TextNumberSpin>& kind) {
  kind.Member("lbl_NumberText", &UI_TextNumberSpin::lbl_NumberText);
  kind.Member("playTime", &UI_TextNumberSpin::playTime);
}

void UI_TextNumberSpin::OnCreate() {
  if (!lbl_NumberText) lbl_NumberText = Object().Get<Label>();
  Object().SetActive(false);
}

void UI_TextNumberSpin::SetNumber(std::int64_t finalNumber) {
  if (!lbl_NumberText) return;
  // Without a number the component is switched off, and the earlier spin's values stay as they
  // are.
  if (finalNumber == noNumber) return SetEnabled(false);
  spinNumber = finalNumber;
  currentTime = 0;
  isEnd = false;
}

void UI_TextNumberSpin::SpinStart() {
  Object().SetActive(true);
}

void UI_TextNumberSpin::UpdateUI() {
  if (isEnd) return;
  currentTime += Time().delta;
  isEnd = currentTime >= playTime;
  // The digit moves on by one with each call, so its speed follows the frame rate, while the
  // length of the spin follows the clock.
  Show(isEnd ? spinNumber : number);
  number = (number + 1) % 10;
}

void UI_TextNumberSpin::SkipSetNumber(std::int64_t finalNumber) {
  Object().SetActive(true);
  if (finalNumber == noNumber) return;
  Show(finalNumber);
  isEnd = true;
}

void UI_TextNumberSpin::Show(std::int64_t shown) {
  if (lbl_NumberText) lbl_NumberText->SetText(std::to_string(shown));
}
