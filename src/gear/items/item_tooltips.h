#pragma once
#include <vector>

#include "engine/scene/kind.h"

class Label;
class UI_ItemObjectSlot;

// A tooltip beside an item's icon. UI_Common creates it. It closes at a second touch on the icon, at a
// touch on anything else, or when the icon disappears.
class ItemTooltip : public Component {
 public:
  static void Describe(Kind<ItemTooltip>& kind);
  void OnFrame() override;

  // Shows the tooltip above the icon, moved to the right by `dx`.
  void Open(std::int32_t itemIdx, Ref<SceneObject> itemTr, float dx = 0);
  void OnClickPanel() { Close(); }

 protected:
  virtual bool Fill(std::int32_t itemIdx) = 0; // returns false if there is nothing to show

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

// Lists the possible contents of a box.
class UI_Popup_ItemBoxInfo : public ItemTooltip {
 public:
  static void Describe(Kind<UI_Popup_ItemBoxInfo>& kind);

 private:
  bool Fill(std::int32_t boxId) override;

  std::vector<Ref<SceneObject>> list_items, frames; // the longer the list, the larger the frame
};
