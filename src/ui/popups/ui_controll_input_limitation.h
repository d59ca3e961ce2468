#pragma once
#include "ui/popups/common_popup.h"

class Sprite;

// An invisible popup that blocks all touches. It stays until it has been closed as often as it was opened.
class UI_ControllInputLimitation : public CommonPopup {
 public:
  static void Describe(Kind<UI_ControllInputLimitation>& kind);

  // Nothing calls this.
  static void CreateEventCloseTooltip() { Post(CommonEvent::CloseControllInputLimitation); }
  // Catches touches for a moment after a window has closed automatically, or a touch that was meant for it
  // would hit something below.
  static void CatchLateTouch();

 private:
  void RegisterEventObject() override;
  void EventOpenControlInputLimitation(const EventParam& param);
  void EventCloseControlInputLimitation();

  Routine LowerSoon();

  static inline Ref<UI_ControllInputLimitation> instance;

  Ref<Sprite> buttonSprite;
  std::int32_t referenceCount = 0;
};
