#pragma once
#include <array>

#include "engine/scene/kind.h"
#include "player/items/shared_item.h"

class UI_ItemObjectSlot;

// Shows the item that is to transcend, and the materials that the player adds: another item and up to two
// scrolls.
class UI_TranscendenceItemInfo : public Component {
 public:
  static void Describe(Kind<UI_TranscendenceItemInfo>&) {}
  void OnCreate() override { InitObject(); }

  void InitSlotData(const SharedItem& item); // without materials
  void SetSlotData(const SharedItems& materials);

 private:
  void InitObject();

  Ref<UI_ItemObjectSlot> currentItemSlot;
  std::array<Ref<UI_ItemObjectSlot>, 3> addItemSlots;
};
