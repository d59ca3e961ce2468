/*
 * Plays the result steps that show a number or a text. SetData has to come before Activate,
 * because it prepares the digits or the text that the step then shows. SequenceUpdate runs until
 * currentSequenceComplete is set. Skip leads to the same final display without the spinning.
 */
#include "ui/sequences/number_steps.h"

#include "engine/widgets/label.h"
#include "tables/local_text.h"
#include "ui/widgets/ui_text_number_spin.h"

COMPONENT(UI_SequenceNumber);
COMPONENT(UI_SequenceNumberTime);
COMPONENT(UI_SequenceNumberText);

namespace {

std::string TextOf(E_Result_Sequence type, std::int32_t value) {
  using enum E_Result_Sequence;
  // 187 seconds become 3 and 7, each followed by its own text, without leading zeros.
  if (type == CLEARTIME) {
    return Format("{0}{1}{2}{3}", value / 60, Text("IDS_Status_Min"), value % 60, Text("IDS_Status_Sec"));
  }
  // Zero gets a plus too, "+0", while a negative number brings its own minus.
  const bool plus = (type == ADDPOINT || type == WINNIG_STREAK) && value >= 0;
  return Format(plus ? "+{0:#,##0}" : "{0:#,##0}", value);
}

} // namespace

void DigitSpinStep::Describe(Kind<DigitSpinStep>& kind) {
  kind.Extends<UI_Sequence>();
  kind.Member("lst_spin", &DigitSpinStep::lst_spin);
}

void DigitSpinStep::SetSequenceTime(float waitTime, float orderTime) {
  completedWait = waitTime;
  for (const Ref<UI_TextNumberSpin>& spin : lst_spin) spin->playTime = orderTime;
}

void DigitSpinStep::Activate() {
  if (currentSequenceComplete) return Skip();
  spinIndex = 0;
  for (std::size_t i = 0; i < SpinCount(); ++i) lst_spin[i]->SetNumber(digits[i]);
  if (SpinCount() > 0) lst_spin.front()->SpinStart();
}

void DigitSpinStep::SequenceUpdate() {
  // currentTime isn't reset between the spins, so completedWait delays only the first one.
  if (currentSequenceComplete || !HasWaited(completedWait)) return;
  if (spinIndex < SpinCount()) {
    UI_TextNumberSpin& spin = *lst_spin[spinIndex];
    spin.UpdateUI();
    if (!spin.isEnd) return;
    spin.SetEnabled(false);
    // After the last spin, control falls through, and the step completes in the same frame.
    if (++spinIndex < SpinCount()) return lst_spin[spinIndex]->SpinStart();
  }
  currentSequenceComplete = true;
}

void DigitSpinStep::Skip() {
  UI_Sequence::Skip();
  for (std::size_t i = 0; i < SpinCount(); ++i) lst_spin[i]->SkipSetNumber(digits[i]);
}

void UI_SequenceNumber::SetData(std::int64_t data, bool isClear) {
  isStageClear = isClear;
  digits.clear();
  // 122 becomes 2, 2, 1. The check for an empty list gives 0 its one digit. Negative numbers count
  // as 0.
  for (std::int64_t rest = std::max<std::int64_t>(data, 0); rest > 0 || digits.empty(); rest /= 10)
    digits.push_back(static_cast<int>(rest % 10));
  if (digits.size() > lst_spin.size()) digits.assign(lst_spin.size(), 9);
}

void UI_SequenceNumberTime::SetData(std::int64_t data, bool isClear) {
  isStageClear = isClear;
  const int seconds = isClear ? Convert<int>(data) : 0;
  // 754 seconds are 12:34 and become 4, 3, 2, 1.
  digits = {seconds % 10, seconds % 60 / 10, seconds / 60 % 10, seconds / 600};
}

void UI_SequenceNumberTime::Activate() {
  if (isStageClear) return DigitSpinStep::Activate();
  for (const Ref<UI_TextNumberSpin>& spin : lst_spin) spin->SkipSetNumber(0);
  Deacitvate();
}

void UI_SequenceNumberText::Describe(Kind<UI_SequenceNumberText>& kind) {
  kind.Extends<UI_Sequence>();
  kind.Member("lbl_number", &UI_SequenceNumberText::lbl_number);
}

void UI_SequenceNumberText::SetData(std::int64_t data, bool isClear) {
  // sequenceType chooses the format, so it has to be set before this call.
  SetData(TextOf(sequenceType, static_cast<std::int32_t>(data)), isClear);
}

void UI_SequenceNumberText::SetData(const std::string& data, bool isClear) {
  isStageClear = isClear;
  numberText = data;
}

void UI_SequenceNumberText::Activate() {
  if (lbl_number) lbl_number->SetText(numberText);
}

void UI_SequenceNumberText::SequenceUpdate() {
  if (HasWaited(completedWait)) Deacitvate();
}

void UI_SequenceNumberText::Skip() {
  UI_Sequence::Skip();
  // Skip may come before Activate, so the text is written here too.
  Activate();
}
