#pragma once
#include "ui/sequences/ui_sequence.h"

class Label;
class UI_TextNumberSpin;

// A step whose digits spin one after another, the units first.
class DigitSpinStep : public UI_Sequence {
 public:
  static void Describe(Kind<DigitSpinStep>& kind);

  void SetSequenceTime(float waitTime, float orderTime) override;
  void Activate() override;
  void SequenceUpdate() override;
  void Skip() override;

 protected:
  std::vector<Ref<UI_TextNumberSpin>> lst_spin;
  std::vector<int> digits;

 private:
  std::size_t SpinCount() const { return std::min(digits.size(), lst_spin.size()); }

  std::size_t spinIndex = 0;
};

// Shows a number. If it is too long for the labels, they show nines.
class UI_SequenceNumber : public DigitSpinStep {
 public:
  static void Describe(Kind<UI_SequenceNumber>& kind) { kind.Extends<DigitSpinStep>(); }

  using UI_Sequence::SetData;
  void SetData(std::int64_t data, bool isClear) override;
};

// Shows the clear time: two digits of seconds, two of minutes. Shows zeros if the stage was lost.
class UI_SequenceNumberTime : public DigitSpinStep {
 public:
  static void Describe(Kind<UI_SequenceNumberTime>& kind) { kind.Extends<DigitSpinStep>(); }

  using UI_Sequence::SetData;
  void SetData(std::int64_t data, bool isClear) override;
  void Activate() override;
};

// Shows a number or a text in one label.
class UI_SequenceNumberText : public UI_Sequence {
 public:
  static void Describe(Kind<UI_SequenceNumberText>& kind);

  void SetSequenceTime(float waitTime, float /*orderTime*/) override { completedWait = waitTime; }
  using UI_Sequence::SetData;
  void SetData(std::int64_t data, bool isClear) override;
  void SetData(const std::string& data, bool isClear) override;
  void Activate() override;
  void SequenceUpdate() override;
  void Skip() override;

 private:
  Ref<Label> lbl_number;
  std::string numberText;
};
