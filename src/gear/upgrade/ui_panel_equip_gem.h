#pragma once
#include "engine/scene/kind.h"
#include "player/items/shared_item.h"

class DimButton;
class Price;
class UI_InvenScroll;
class UI_ItemObjectSlot;
class UI_PopupEquipGem;
struct Cost;
enum class WorldMap_CM_Protocol : std::uint32_t;

// Puts gems into the sockets of an item, removes them and opens more sockets. The picked gem is in the
// character window's selection.
class UI_PanelEquipGem : public Component {
 public:
  static void Describe(Kind<UI_PanelEquipGem>& kind);
  void OnCreate() override;

  void OpenPopup(const SharedItem& item);
  void ClosePopup();
  void ClearSelect();
  void UpdateEquipGem(const SharedItem& item); // call after a gem was put in or a socket opened
  void InitEquipGem(const SharedItem& item); // call after a gem was removed

  void ChangeEquipGemInfo(bool isSelected, const SharedItem& gem);
  void SelectGemEquipSlot(int socket, bool isSelect);

  void OnClick_EquipGem();
  void OnClick_ChangeGem(); // destroys the gem in the socket
  void OnClick_RemoveGem(); // also destroys the gem in the socket
  void OnClick_UnMountToInvenGem();
  void OnClick_AddGemSocket();
  void OnClick_CombineGems();

  int select_gem_slot = 0; // counts from 1; 0: none
  SharedItem selectOptionInfo; // gem that is previewed in the socket

 private:
  SharedItems SortListData() const;
  void SetSlotData(const SharedItem& gem, UI_ItemObjectSlot& slot) const;
  int FreeSocket() const; // returns the first free socket, or 0 if there is none
  bool HoldsGem(int socket) const;
  bool IsBusy() const;
  void ShowButtons();
  void Mount(std::int64_t piece, int socket, std::int32_t gem);
  void AskToTakeOut(WorldMap_CM_Protocol request, std::string_view title, std::string_view text,
                    std::string_view deed, const Cost& price);

  Ref<SceneObject> group, noItemsLabel;
  Ref<UI_PopupEquipGem> equipGemPopup;
  Ref<UI_InvenScroll> scrollItem;
  Ref<DimButton> equipGemButton, changeGemButton, removeGemButton, unmountGemButton;
  Ref<Price> removalPrice, returnPrice;
  SharedItem itemInfo;
};
