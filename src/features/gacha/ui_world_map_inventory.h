#pragma once
#include <span>

#include "engine/scene/component.h"

template <class T>
class Kind;
struct GachaInventoryInfo;
struct Receive_GachaInventorySlot_Open;
struct Receive_ItemGet;
struct Receive_OpenGacha;

// The bag of boxes that monsters left.
class UI_WorldMap_Inventory : public Component {
 public:
  static inline Ref<UI_WorldMap_Inventory> instance;

  static void Describe(Kind<UI_WorldMap_Inventory>&) {}

  void Initialize(const GachaInventoryInfo& /*boxes*/) {}
  // Not built yet.
  void OnClickInventory() {}
  bool IsFull() const { return false; }
  void AddBead(std::span<const std::uint8_t> /*beads*/) {}
  void AddItemBox(const Receive_ItemGet& /*box*/) {}
  void OpenGacha(const Receive_OpenGacha& /*opened*/) {}
  void InventorySlotOpen(const Receive_GachaInventorySlot_Open& /*slot*/) {}
  // Another box may be opened.
  void InitializeSend() {}
  Ref<SceneObject> GetClearEffect() const { return {}; }
  void ClearItemBoxInventory() {}
};
