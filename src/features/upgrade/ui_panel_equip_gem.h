#pragma once
#include "engine/scene/kind.h"
#include "player/items/shared_item.h"

class DimButton;
class UI_InvenScroll;
class UI_ItemObjectSlot;
class UI_PopupEquipGem;
enum class WorldMap_CM_Protocol : std::uint32_t;

// Puts gems into the sockets of a piece of equipment, takes them out and opens more sockets. The gem that the
// player has picked is the character window's selection.
class UI_PanelEquipGem : public Component {
 public:
  static void Describe(Kind<UI_PanelEquipGem>& kind);
  void OnCreate() override;

  void OpenPopup(const SharedItem& item);
  void ClosePopup();
  void ClearSelect();
  void UpdateEquipGem(const SharedItem& item); // after a gem was put in, or a socket opened
  void InitEquipGem(const SharedItem& item); // after a gem was taken out

  void ChangeEquipGemInfo(bool isSelected, const SharedItem& gem);
  void SelectGemEquipSlot(int socket, bool isSelect);

  void OnClick_EquipGem();
  void OnClick_ChangeGem(); // the gem in the socket is lost
  void OnClick_RemoveGem(); // so is this one
  void OnClick_UnMountToInvenGem();
  void OnClick_AddGemSocket();
  void OnClick_CombineGems();

  int select_gem_slot = 0; // from 1; 0 for none
  SharedItem selectOptionInfo; // the gem that is tried in it

 private:
  SharedItems SortListData() const;
  void SetSlotData(const SharedItem& gem, UI_ItemObjectSlot& slot) const;
  int FreeSocket() const; // the first one; 0 for none
  bool HoldsGem(int socket) const;
  bool IsBusy() const;
  void ShowButtons();
  void Mount(std::int64_t piece, int socket, std::int32_t gem);
  void AskToTakeOut(WorldMap_CM_Protocol request, std::string_view title, std::string_view text,
                    std::string_view deed, std::int32_t price, std::int32_t currency);

  Ref<SceneObject> group, lb_no_items;
  Ref<UI_PopupEquipGem> popup_equipGem;
  Ref<UI_InvenScroll> scroll_item;
  Ref<DimButton> btn_equip_gem, btn_change_gem, btn_remove_gem, btn_unmount_gem;
  SharedItem ItemInfo;
  RoutineHandle pause; // after a result
};
