#pragma once
#include "engine/scene/kind.h"

class Label;
class ProgressBar;

// The gauge of experience below the HUD. What dying has cost shows behind it, with a button that leads to the
// ways to win it back.
class UI_PanelEXP : public Component {
 public:
  static inline Ref<UI_PanelEXP> instance;

  static void Describe(Kind<UI_PanelEXP>& kind);
  void OnCreate() override;
  void OnFrame() override { ShowLoss(); }

  void SetEXPGauge(); // as the hero's record has it

  void OnClick_RestoreExp();

 private:
  void Show(std::int64_t exp, std::int64_t nextExp);
  void ShowLoss();

  Ref<ProgressBar> expProgressBar, lostExpProgressBar;
  Ref<Label> txt_GaugePercent;
  Ref<SceneObject> lostExpObj, btn_RestoreEffect;
  std::int64_t shownExp = 0, shownNeed = 0;
};
