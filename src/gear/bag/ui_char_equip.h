#pragma once
#include <array>
#include <vector>

#include "engine/scene/kind.h"
#include "player/items/shared_item.h"
#include "tables/rows/kinds/item_kinds.h"

class Label;
class Sprite;
class UI_EquipItemSlot;
class UI_EquipViewTypeSelector;
class UI_InvenTap;

// The part of the character window with what the hero wears: his equipment in six sets, or his costumes.
class UI_CharEquip : public Component {
 public:
  enum class EQUIP_SLOT_VIEW_TYPE { EQUIP, COSTUME };

  static void Describe(Kind<UI_CharEquip>& kind);

  void InitSlotData();
  void UpdateCharEquipData(std::int32_t set);
  void UpdateEquipItems(std::int32_t set); // also dresses the figure
  void UpdateQuickEquipTab(std::int32_t set);
  void UpdateShowCostume(); // reads from the hero's record which costumes are visible
  void SetSlotData(ItemKind part, const SharedItem& item); // null empties the slot
  void ShowHero(); // shows his name and level
  void SetNewMark();
  void SetCostumeNewMark();
  void AttributeSetting();

  void OnTouch_SetTab(std::int32_t set);
  void OnClick_ShowCostume(std::int32_t slot);
  void CostumeButtonClick();
  void ChangeView(EQUIP_SLOT_VIEW_TYPE view); // also switches the tabs of the bag

  ItemCategory beforeInvenTab = ItemCategory::ARMS; // tab of the bag before the costumes were shown

 private:
  void ShowView(EQUIP_SLOT_VIEW_TYPE view);

  std::vector<Ref<UI_EquipItemSlot>> arrEquipSlots;
  std::vector<Ref<SceneObject>> costumeViewChecker; // by costume slot
  std::vector<Ref<Sprite>> attributeIcon;
  std::vector<Ref<Label>> attributeName, attributeGrade;
  Ref<Label> nameLabel, levelLabel;
  Ref<Sprite> nameBgImage;
  Ref<SceneObject> newIcon, newCostumeMark, attribute;
  Ref<UI_InvenTap> quickEquipTab;
  Ref<UI_EquipViewTypeSelector> costumeSelector;
  EQUIP_SLOT_VIEW_TYPE viewType = EQUIP_SLOT_VIEW_TYPE::EQUIP;
};

// Asks the server to show or hide the hero's costume in that slot.
void SendShowCostume(int slot, bool isShown);
