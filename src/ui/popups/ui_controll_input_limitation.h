#pragma once
#include "ui/popups/common_popup.h"

class Sprite;

// A curtain that takes all touches. It stays until everybody who has raised it has lowered it again.
class UI_ControllInputLimitation : public CommonPopup {
 public:
  static void Describe(Kind<UI_ControllInputLimitation>& kind);

  static void CreateEventCloseTooltip() { Post(CommonEvent::CloseControllInputLimitation); }
  // For a moment after a window has gone by itself: the touch that was meant for it hits nothing below.
  static void CatchLateTouch();

 private:
  void RegisterEventObject() override;
  void EventOpenControlInputLimitation(const EventParam& param);
  void EventCloseControlInputLimitation();

  Routine LowerSoon();

  static inline Ref<UI_ControllInputLimitation> instance;

  Ref<Sprite> sprite_bt;
  std::int32_t reference_count = 0;
};
