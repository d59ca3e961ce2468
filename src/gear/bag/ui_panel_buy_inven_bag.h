#pragma once
#include "ui/hub/back_entry.h"

class CountSlider;
class Label;
class Price;
template <class T>
class Kind;

// Popup that buys more slots for the bag or the storage. In the character window, the layout already contains
// the popup's texts.
class UI_PanelBuyInvenBag : public Component {
 public:
  static void Describe(Kind<UI_PanelBuyInvenBag>& kind);
  void OnCreate() override;

  void SetInventory();
  void SetStorage();
  int GetPossibleBuyAmount() const; // number of slots that the player can still buy

  void OpenPopup();
  void ClosePopup();
  void ShowCost(); // call also after the number of slots has changed

  void OnClick_BuyInvenBag();
  void OnClick_Close() { backEntry.Close(); }

 private:
  int OwnedPlaces() const;
  std::int64_t GetCostValue(int count) const;
  void Buy(int count);

  Ref<SceneObject> popupGroup;
  Ref<Label> titleLabel, infoLabel;
  Ref<CountSlider> slider;
  Ref<Price> cost;
  BackEntry backEntry;
  bool isStorage = false;
};
