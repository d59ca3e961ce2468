#pragma once
#include "engine/scene/kind.h"

class Label;
class ProgressBar;

// The experience gauge below the HUD. A second gauge behind it shows the experience that the hero has lost by
// dying. A button next to it leads to the ways to restore it.
class UI_PanelEXP : public Component {
 public:
  static inline Ref<UI_PanelEXP> instance;

  static void Describe(Kind<UI_PanelEXP>& kind);
  void OnCreate() override;
  void OnFrame() override { ShowLoss(); }

  void SetEXPGauge(); // reads the experience from the hero's data

  void OnClick_RestoreExp();

 private:
  void Show(std::int64_t exp, std::int64_t nextExp);
  void ShowLoss();

  Ref<ProgressBar> expProgressBar, lostExpProgressBar;
  Ref<Label> gaugePercentText;
  Ref<SceneObject> lostExpObj, restoreEffectButton;
  std::int64_t shownExp = 0, shownNeed = 0;
};
