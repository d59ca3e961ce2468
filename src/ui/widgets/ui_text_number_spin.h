#pragma once
#include <cstdint>

#include "engine/scene/kind.h"

class Label;

// A label that runs through the digits before it shows its number. Hidden until it starts.
class UI_TextNumberSpin : public Component {
 public:
  static constexpr std::int64_t noNumber = -1;

  static void Describe(Kind<UI_TextNumberSpin>& kind);
  void OnCreate() override;

  void SetNumber(std::int64_t finalNumber);
  void SpinStart();
  // Runs one step. The owner calls this once a frame.
  void UpdateUI();
  void SkipSetNumber(std::int64_t finalNumber);

  float playTime = 0;
  bool isEnd = false;

 private:
  void Show(std::int64_t shown);

  Ref<Label> lbl_NumberText;
  float currentTime = 0;
  int number = 0; // the digit that shows next
  std::int64_t spinNumber = 0;
};
