#pragma once
#include "player/items/shared_item.h"
#include "ui/popups/popup.h"

class Label;
class Sprite;
class UI_ItemObjectSlot;
struct BaseEquipItem;
struct TableDataVehicleInfo;

// Presents one new item or vehicle: first an effect, then its picture, its texts and the buttons. The player
// can put on equipment at once if it is better than the hero's. The window is destroyed when it closes.
class UI_CommonItemInfo : public Popup {
 public:
  static void Describe(Kind<UI_CommonItemInfo>& kind);

  static void Open(const SharedItem& item);
  static void OpenMount(std::int32_t vehicleId);
  void init(const SharedItem& item);
  void init(std::int32_t vehicleId);

  void OnClickSkipButton();
  void OnClickCloseButton() { CloseOwn(byCloseEvent); }
  void itemEquipButtonClick();

 private:
  void ShowVehicle(const TableDataVehicleInfo& vehicle);
  void StartAnimation(Ref<SceneObject> thing);
  Routine Reveal();
  Routine RevealAtOnce();
  void ShowButtons();
  void CloseEvent();

  Ref<SceneObject> mainUIObject, effectObject, closeButton, changeButton, bindsNote, skipButton, itemParent,
      vehicleObject;
  Ref<Label> titleLabel, itemNameLabel;
  Ref<Sprite> vehicleIcon, vehicleBG, vehicleGrade;
  std::vector<Ref<Sprite>> VehicleBGdeco;
  Ref<UI_ItemObjectSlot> itemSlot;
  Ref<SceneObject> presented; // slot that shows the item, or model of the vehicle
  std::shared_ptr<BaseEquipItem> equipitemInfo; // null if the player can't put the item on here
};
