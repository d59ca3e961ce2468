#pragma once
#include "ui/hub/back_entry.h"

class CountSlider;
class Label;
class Price;
template <class T>
class Kind;

// Buys places for the bag or the storage. The character window's has the bag's texts from its layout.
class UI_PanelBuyInvenBag : public Component {
 public:
  static void Describe(Kind<UI_PanelBuyInvenBag>& kind);
  void OnCreate() override;

  void SetInventory();
  void SetStorage();
  int GetPossibleBuyAmount() const; // more aren't to be had

  void OpenPopup();
  void ClosePopup();
  void ShowCost(); // also when places have come

  void OnClick_BuyInvenBag();
  void OnClick_Close() { backEntry.Close(); }

 private:
  int OwnedPlaces() const;
  std::int64_t GetCostValue(int count) const;
  void Buy(int count);
  void ClickedConfirm_GotoStore();

  Ref<SceneObject> group_popup;
  Ref<Label> lb_Title, lb_Info;
  Ref<CountSlider> slider;
  Ref<Price> cost;
  BackEntry backEntry;
  bool IsStorage = false;
};
