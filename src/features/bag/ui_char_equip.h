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

// What the hero wears, in the character window: his equipment in six sets, or his costumes.
class UI_CharEquip : public Component {
 public:
  enum class EQUIP_SLOT_VIEW_TYPE { EQUIP, COSTUME };

  static void Describe(Kind<UI_CharEquip>& kind);

  void InitSlotData();
  void UpdateCharEquipData(std::int32_t set);
  void UpdateEquipItems(std::int32_t set); // the figure follows
  void UpdateQuickEquipTab(std::int32_t set);
  void UpdateShowCostume(); // the hero's record says which ones are seen
  void SetSlotData(ItemKind part, const SharedItem& item); // none empties the slot
  void ShowHero(); // name and level
  void SetNewMark();
  void SetCostumeNewMark();
  void AttributeSetting();

  void OnTouch_SetTab(std::int32_t set);
  void OnClick_ShowCostume(std::int32_t slot);
  void CostumeButtonClick();
  void ChangeView(EQUIP_SLOT_VIEW_TYPE view); // the bag's tabs follow

  ItemCategory beforeInvenTab = ItemCategory::ARMS; // what the bag showed before the costumes

 private:
  void ShowView(EQUIP_SLOT_VIEW_TYPE view);

  std::vector<Ref<UI_EquipItemSlot>> arrEquipSlots;
  std::vector<Ref<SceneObject>> costumeViewChecker; // by costume slot
  std::vector<Ref<Sprite>> attributeIcon;
  std::vector<Ref<Label>> attributeName, attributeGrade;
  Ref<Label> lb_Name, lb_Level;
  Ref<Sprite> img_namebg;
  Ref<SceneObject> icon_new, costume_icon_new, attribute;
  Ref<UI_InvenTap> quick_equip_tap;
  Ref<UI_EquipViewTypeSelector> CostumeBtn;
  EQUIP_SLOT_VIEW_TYPE view_type = EQUIP_SLOT_VIEW_TYPE::EQUIP;
};

// Asks for the costume in that slot to be seen on the hero, or not.
void SendShowCostume(int slot, bool isShown);
