#pragma once
#include "core/events/event_params.h"
#include "ui/popups/asking_popup.h"

class Label;
class Sprite;

// Asks whether to pay a price. It only shows the price: the caller checks and pays it.
class UI_Popup_TowButton_Cost : public AskingPopup {
 public:
  static void Describe(Kind<UI_Popup_TowButton_Cost>& kind);

  void OnClickPopupConfirm() { CloseEventConfirm(); }
  void OnClickPopupCancel() { CloseEventCancel(); }

 private:
  void RegisterEventObject() override;
  void EventOpenPopup(const EventParamPopupTwoBtnCost& param);
  void Fill(const EventParamPopupTwoBtnCost& param);
  void SetCost();
  void SetHaveCost();
  void CloseEventConfirm() { End(data.onConfirmMethod, true); }
  void CloseEventCancel() { End(data.onCancelMethod); }

  Ref<Label> titleLabel, contentLabel, costLabel, costDescLabel, haveCostValueLabel;
  Ref<Sprite> costIcon, haveCostIcon;
  Ref<SceneObject> haveCostObject;
  // Positions of the price and its icon: the usual ones, for materials in the shop, and for restoring.
  Vec3 costPlace{0}, iconPlace{0}, shopIconPlace{0}, restoreCostPlace{0}, restoreIconPlace{0};
  // Height of the text without and with the line that says how much the player has.
  float heightAlone = 0, heightAbove = 0;
  EventParamPopupTwoBtnCost data;
};
