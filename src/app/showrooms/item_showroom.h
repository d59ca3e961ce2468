#pragma once
#include "player/items/shared_item.h"
#include "ui/lists/cui_list_view.h"

// Shows all kinds of items in both sizes of slots, the lists, the menu's slots, and everything that shows
// rewards.
class ItemShowroom : public Component {
 public:
  static void Describe(Kind<ItemShowroom>& kind);
  void OnStart() override;

  Routine Show(std::string page);
  void OnResult();
  void OnGrowth(); // shows a gain of more than one level
  void OnReward();
  void OnCards();
  void OnNewItem();
  void OnDraw(int count);
  void OnVehicle();
  void OnEquipment();
  void OnScroll();
  void OnOlder(); // shows the slots of older layouts
  void OnSale();

 private:
  void FillGallery(SceneObject& page, bool big);
  void FillMenu(SceneObject& page);
  void FillLists(SceneObject& page);
  SceneObject& Turn(std::string_view page);

  Ref<SceneObject> pages;
  SharedItems samples;
  CUIListView slots;
};
