#pragma once
#include <array>

#include "engine/scene/kind.h"
#include "player/items/shared_item.h"

class UI_ItemObjectSlot;

// A piece of equipment that is to transcend, and what the player adds: another piece and up to two scrolls.
class UI_TranscendenceItemInfo : public Component {
 public:
  static void Describe(Kind<UI_TranscendenceItemInfo>&) {}
  void OnCreate() override { InitObject(); }

  void InitSlotData(const SharedItem& item); // nothing is added yet
  void SetSlotData(const SharedItems& materials);

 private:
  void InitObject();

  Ref<UI_ItemObjectSlot> currentItem_slot;
  std::array<Ref<UI_ItemObjectSlot>, 3> addItem_slot;
};
