#pragma once
#include "engine/scene/kind.h"

class Countdown;
struct TableDataEventMissionLimitShop;

// Button in a window that shows a matching limited offer and its remaining time. Starts the offer when it
// first finds it. Hidden if there is no offer.
class UI_ButtonPopupStoreTime : public Component {
 public:
  enum class TABSTATE : std::int32_t {
    EQUIPGEM = 4,
    COSTUME = 5,
    REINFORCE = 6,
    VEHICLE_UPGRADE = 7,
    VEHICLE = 8
  };

  static void Describe(Kind<UI_ButtonPopupStoreTime>& kind);
  void OnEnable() override;
  void OnClickTimeButton();

 private:
  Routine Search();
  void SetTimeLabel();
  void Show(bool isShown);
  const TableDataEventMissionLimitShop* FindOffer() const;

  Ref<Countdown> timeLabel;
  std::int32_t tabState = 0;
};
