#pragma once
#include <cstdint>

#include "engine/widgets/progress_bar.h"

class Label;

// A progress bar that shows its value in a label. It fills the child "SpriteForeground".
class UI_ProgressBar : public ProgressBar {
 public:
  static void Describe(Kind<UI_ProgressBar>& kind);
  void AddParts() override;

  void SetValue(int src, int dest); // "3/10"
  void SetValueDownloadProgress1(std::int64_t src, std::int64_t dest, bool isInstall);
  void SetValueDownloadProgress2(std::int64_t src, std::int64_t dest, int value1, int value2); // "(3/12)"

  static constexpr std::string_view LB_VALUE = "LabelValue", SPT_FOREGROUND = "SpriteForeground";

 private:
  void Fill(std::int64_t part, std::int64_t whole);

  Ref<Label> label;
};
