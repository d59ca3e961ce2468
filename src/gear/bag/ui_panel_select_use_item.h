#pragma once
#include "core/events/event_params.h"
#include "ui/popups/common_popup.h"

class CountedItem;
class CountSlider;
class Label;
class Sprite;

// Popup that asks how many of an item to use or sell, and then does it.
class UI_PanelSelectUseItem : public CommonPopup {
 public:
  static void Describe(Kind<UI_PanelSelectUseItem>& kind);
  void OnCreate() override;

  void OnClick_Confirm();
  void OnClick_Close() { CloseOwn(byCloseEvent); }

 private:
  void RegisterEventObject() override;
  void EventOpenSelectUseItem(const EventParamSelectUseItem& param);
  void ShowCost();
  void OnClickSellCostItem();
  void OnClickUseItem();
  void CloseEvent() { CloseAndRun(data.onCloseMethod); }

  Ref<Label> titleLabel, infoText, actionButtonText, actionButtonSellText, costTextLabel;
  Ref<Sprite> wealthIcon;
  Ref<CountedItem> itemSlot;
  Ref<CountSlider> slider;
  EventParamSelectUseItem data;
};
