#pragma once
#include <vector>

#include "core/events/event_params.h"
#include "ui/banners/banner.h"

class Label;
class Sprite;
class Tween;
class UI_GemInfo;
class UI_ItemObjectSlot;
class UI_ItemRandomOption;
class UI_ItemSetOption;
class UI_ItemStatusInfo;

// Shows all details of an item of equipment, also of another player's.
class UI_Popup_DetailItem : public CommonPopup {
 public:
  static void Describe(Kind<UI_Popup_DetailItem>& kind);

  void OnClick_ClosePopupDetailItem() { CloseAndRun(data.onConfirmMethod); }

 private:
  void RegisterEventObject() override;
  void EventOpenPopupDetailItem(const EventParamPopupDetailItem& param);

  Ref<SceneObject> popupObject;
  Ref<Label> nameLabel;
  Ref<Sprite> bgGrade;
  Ref<UI_ItemStatusInfo> statusInfo;
  Ref<UI_ItemRandomOption> randomOptionInfo;
  Ref<UI_GemInfo> gemInfo;
  Ref<UI_ItemSetOption> setOptionInfo;
  EventParamPopupDetailItem data;
};

// Shows an item from a link in the chat.
class UI_Popup_SimpleItem : public CommonPopup {
 public:
  static void Describe(Kind<UI_Popup_SimpleItem>& kind);

  void OnClick_ClosePopupSimpleItem() { CloseAndRun(data.onConfirmMethod); }

 private:
  void RegisterEventObject() override;
  void EventOpenPopupSimpleItem(const EventParamPopupSimpleItem& param);

  Ref<Label> nameLabel, baseItemDesc;
  Ref<Sprite> bgGrade;
  Ref<SceneObject> baseItemInfo;
  Ref<UI_ItemStatusInfo> equipStatusInfo;
  Ref<UI_ItemObjectSlot> baseItemSlot;
  EventParamPopupSimpleItem data;
};

// Offers for some seconds to put on a new item that is better than the worn one.
class UI_Panel_ImmediatelyEquipItem : public Banner {
 public:
  static inline Ref<UI_Panel_ImmediatelyEquipItem> instance;

  static void Describe(Kind<UI_Panel_ImmediatelyEquipItem>& kind);
  void OnFrame() override;

  void OnClicked_ChangeItem();
  void OnClicked_Close() { Close(); }
  void InvokeClosePanel();

 private:
  void RegisterEventObject() override;
  void EventOpen(const EventParamImmediatelyEquipItem& param);
  void BeginTime();
  bool IsWanted() const;

  Ref<Sprite> icon, background;
  Ref<Label> itemName;
  Ref<SceneObject> bindsNote;
  Ref<Tween> appearance;
  bool wasHidden = false; // true if a window hid the offer in the last frame
  EventParamImmediatelyEquipItem offered;
};
