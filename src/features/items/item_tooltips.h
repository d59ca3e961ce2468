#pragma once
#include <vector>

#include "engine/scene/kind.h"

class Label;
class UI_ItemObjectSlot;

// Tells of an item beside its icon. The common host makes it; a second touch on the icon closes it, and so
// does the end of whatever shows the icon.
class ItemTooltip : public Component {
 public:
  static void Describe(Kind<ItemTooltip>& kind);
  void OnFrame() override;

  // So many units further to the right than above the icon.
  void Open(std::int32_t itemIdx, Ref<SceneObject> itemTr, float dx = 0);
  void OnClickPanel() { Close(); }

 protected:
  virtual bool Fill(std::int32_t itemIdx) = 0; // false when there is nothing to tell

 private:
  static void Close();

  Ref<SceneObject> currItemTr;
};

class UI_Popup_SimpleItemInfo : public ItemTooltip {
 public:
  static void Describe(Kind<UI_Popup_SimpleItemInfo>& kind);

 private:
  bool Fill(std::int32_t itemIdx) override;

  Ref<UI_ItemObjectSlot> itemSlot;
  Ref<Label> itemDesc;
};

// What is in a box.
class UI_Popup_ItemBoxInfo : public ItemTooltip {
 public:
  static void Describe(Kind<UI_Popup_ItemBoxInfo>& kind);

 private:
  bool Fill(std::int32_t boxId) override;

  std::vector<Ref<SceneObject>> list_items, frames; // a larger frame for more rows
};
