#pragma once
#include <optional>
#include <span>
#include <vector>

#include "engine/scene/kind.h"
#include "features/gacha/opened_boxes.h"
#include "ui/hub/back_entry.h"

class Countdown;
class DimButton;
class Price;
class UI_SelectReward;
struct GachaInventoryInfo;
struct Receive_ItemGet;

// The bag of boxes that monsters left, and the beads towards the next one. It shows what `GameItem` keeps,
// and how new ones arrive. All boxes are opened together: free of charge now and then, or for a price.
class UI_WorldMap_Inventory : public Component {
 public:
  static constexpr int MAX_ITEMBOX_COUNT = 20;

  static inline Ref<UI_WorldMap_Inventory> instance;

  static void Describe(Kind<UI_WorldMap_Inventory>& kind);
  void OnCreate() override;
  void OnDisable() override;

  void Initialize(const GachaInventoryInfo& boxes);
  void OnClickInventory(); // opens and closes it
  bool isInventoryOpen() const { return Object().Shown(); }
  static bool IsFull();

  // After `GameItem` has changed.
  void AddBead(std::span<const std::uint8_t> beads);
  void AddItemBox(const Receive_ItemGet& box, bool hasRoom);
  void OpenGacha(OpenedBoxes boxes);
  void InventorySlotOpen();

  void OnClickOpenBox_Free();
  void OnClickOpenBox_Cash();
  void OnClickOpenSlot();

 private:
  void OpenEvent();
  void CloseEvent();
  void ShowAll(); // as it is now, whatever was arriving
  void ShowSlots(const GachaInventoryInfo& boxes);
  void ShowBead(std::size_t place, int type);
  void ShowBoxInfo(std::size_t slot, std::int32_t box);
  void ShowResult();
  void BuySlot();
  void Open(bool isFree);

  Routine ShowBeadEffect(int type);
  Routine ShowNewBead(int type);
  Routine ShowItemBoxEffect(int bead, bool hasRoom);
  Routine ShowOpenEffect();

  std::vector<Ref<SceneObject>> slots, beads;
  Ref<SceneObject> clearEffect;
  Ref<UI_SelectReward> selectReward;
  Ref<DimButton> freeButton, cashButton;
  Ref<Countdown> freeTime;
  Ref<Price> price;
  std::optional<std::size_t> showItemInfoIndex; // the slot whose box is explained
  std::optional<OpenedBoxes> opened; // while the boxes open
  BackEntry backEntry;
};
