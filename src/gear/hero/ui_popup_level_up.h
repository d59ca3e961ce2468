#pragma once
#include <vector>

#include "core/events/event_params.h"
#include "ui/popups/common_popup.h"

class Label;

// Row with a basic stat before and after a level-up.
class LevelUpMainStat_UI : public Component {
 public:
  static void Describe(Kind<LevelUpMainStat_UI>& kind);
  void SetStat(const StatV& before, const StatV& after);

 private:
  Ref<Label> nameLabel, beforeValueLabel, afterValueLabel, increaseValueLabel;
  Ref<SceneObject> arrowIcon;
};

// Shows a level-up in detail: the stats before and after, and the new points. Events open and close it.
class UI_Popup_LevelUp : public CommonPopup {
 public:
  static void Describe(Kind<UI_Popup_LevelUp>& kind);

  void OnClick_EndPopup(); // does nothing during the first `waitUseBtn` seconds
  void OnClick_ClosePopupLevelUp();

 private:
  void RegisterEventObject() override;
  void EventOpenPopupLevelUp(const EventParamPopupLevelUp& param);
  void EventClosePopupLevelUp();
  void UseButton() { isUseClick = true; }

  OnClickConfirm onConfirm;
  Ref<Label> levelLabel, levelUpDescLabel, statPointLabel, skillPointLabel, staminaPointLabel;
  std::vector<Ref<LevelUpMainStat_UI>> listUiStat; // sorted by the stats' ids
  float waitUseBtn = 1; // seconds
  bool isUseClick = false;
};
