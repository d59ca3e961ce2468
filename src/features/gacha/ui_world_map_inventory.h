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

// The bag of boxes that monsters have dropped, and the beads for the next box. Shows the data of `GameItem`,
// and animates new arrivals. The player opens all boxes at once: free of charge after a waiting time, or for
// a price.
class UI_WorldMap_Inventory : public Component {
 public:
  static constexpr int MAX_ITEMBOX_COUNT = 20;

  static inline Ref<UI_WorldMap_Inventory> instance;

  static void Describe(Kind<UI_WorldMap_Inventory>& kind);
  void OnCreate() override;
  void OnFrame() override;
  void OnDisable() override;

  void Initialize(const GachaInventoryInfo& boxes);
  void OnClickInventory(); // opens or closes the window
  bool isInventoryOpen() const { return Object().Shown(); }
  static bool IsFull();
  // Returns true if the player has boxes, and can open them for free now.
  static bool IsFreeOpeningDue();

  // Called after `GameItem` has changed.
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
  void ShowAll(); // shows the current state and ends all animations of arrivals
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
  std::optional<std::size_t> showItemInfoIndex; // index of the slot whose box has a tooltip
  std::optional<OpenedBoxes> opened; // set while boxes are being opened
  bool isFreeRefused = false; // the server's clock disagrees with this one
  BackEntry backEntry;
};
