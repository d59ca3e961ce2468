#pragma once
#include <vector>

#include "engine/scene/object.h"
#include "player/items/shared_item.h"
#include "tables/rows/kinds/item_kinds.h"

template <class T>
class Kind;
class CountSlider;
class Label;
class Price;
class Sprite;
class UI_GemItemSlot;
class UI_ItemObjectSlot;

// Shows the gem or stone to combine. In the edition KW, shows all grades of the gem.
class UI_UpgradeMainInfo : public Component {
 public:
  static void Describe(Kind<UI_UpgradeMainInfo>& kind);

  void InitUpgradeInfo(const SharedItem& item);

 private:
  void ShowGrades(const CommonClass::ItemInfo& item);
  void ShowItem(const SharedItem& item);

  Ref<SceneObject> itemParent, buttons;
  Ref<UI_ItemObjectSlot> slot;
  Ref<Label> lb_Name, lb_Amount, lb_desc;
  std::vector<Ref<UI_GemItemSlot>> gemItems; // one for each grade
};

// Shows the result of combining gems or stones, with the amount and the price.
class UI_UpgradeMaterial : public Component {
 public:
  static void Describe(Kind<UI_UpgradeMaterial>& kind);
  void OnCreate() override;

  // Null clears the view. Keeps the chosen amount if the material is the same.
  void InitUpgradeInfo(ItemCategory category, const SharedItem& info);
  void ForgetAmount();
  int GetMakeAmount() const;

 private:
  void ShowUse();

  Ref<SceneObject> itemParent;
  Ref<UI_ItemObjectSlot> slot;
  Ref<Label> materialName, makeInfo;
  Ref<CountSlider> count;
  Ref<Price> cost;
  ItemCategory itemCategory = ItemCategory::GEM;
  SharedItem itemInfo;
};

// Chooses how many of a material to spend.
class UI_MaterilaItem : public Component {
 public:
  static void Describe(Kind<UI_MaterilaItem>& kind);

  void Activate(int haveCount, bool levelMax);
  void Deactivate() { Activate(0, true); } // nothing calls this
  void OnClickAddCount() { SetCount(itemCount + 1); }
  void OnClickMinusCount() { SetCount(itemCount - 1); }

  std::int32_t itemID = 0;
  int itemCount = 0;

 private:
  void SetCount(int count);

  std::vector<Ref<SceneObject>> buttons; // minus and plus, and their disabled versions
  Ref<Sprite> spt_MaterialIcon;
  Ref<Label> lbl_ItemName, lbl_ItemCount, lbl_haveItemCount;
  int haveItemCount = 0;
};
