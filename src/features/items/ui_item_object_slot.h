#pragma once
#include <cstdint>
#include <functional>
#include <string_view>

#include "engine/scene/kind.h"
#include "features/items/item_tabs.h"
#include "player/items/shared_item.h"

class Label;
class Sprite;
class UI_ItemObjectSlot;
struct BaseEquipItem;

enum class ItemSlotSize : std::int32_t { Small, Big };

// How a window fills one slot of its list.
using UpdateScrollItemFunc = std::function<void(const SharedItem&, UI_ItemObjectSlot&)>;

// The one icon of an item, in every window. A layout may leave out any of its widgets.
class UI_ItemObjectSlot : public Component {
 public:
  static void Describe(Kind<UI_ItemObjectSlot>& kind);
  void OnCreate() override { InitObjectLink(); }

  // A new slot at that object's place; none when its template is missing.
  static Ref<UI_ItemObjectSlot> MakeUnder(SceneObject& parent, ItemSlotSize size);

  // Without an item the slot is empty. Only big slots show the name.
  void SetSlotData(SharedItem item, ItemSlotSize size);
  void SetEmptySlot();
  // Without marks and tags; a slot that is only viewed takes no touches.
  void SetViewOnly(bool isView);
  void ShowViewOnly(SharedItem item, ItemSlotSize size);
  // Shown big and only to be viewed, but a list can still be dragged by it.
  void ShowCard(SharedItem item);

  // Changes to what SetSlotData has drawn.
  void SetItemCount(bool active, std::int64_t count, ItemSlotSize size);
  void SetLevelText(int itemLevel, int grade, bool active);
  void SetEnchant(bool isShow, int value);
  void SetTag_Side(bool isShow, std::string_view text = {}) { tag_side.Show(isShow, text); }
  void SetTag_Center(bool isShow, std::string_view text = {}) { tag_center.Show(isShow, text); }
  void SetName(bool isShow, std::string_view text) { name.Show(isShow && !text.empty(), text); }
  void SetItemSubName(bool isShow, std::string_view text) {
    item_sub_name.Show(isShow && !text.empty(), text);
  }
  void SetLock(bool isLock);
  void SetNftIcon(bool isNftEnable);
  void SetTrade(bool isTrade);
  void SetDissembleImage(bool isShow);
  void SetNewMark(bool isNew);
  void ShowSelectMark(bool isShow);
  void ShowIcon(bool isShow);
  void SetIconInfo(bool isShow); // only equipment has that button
  void SetCollider(bool isActive);

  // Where the slot is shown, which decides what a touch does.
  void SetStorage() { isStorage = true; }
  void SettingSlot(CHAR_MANAGEMENT_TAB tab) { tabType = tab; }
  void SettingSlot(SkillBook_InvenTab tab) { skill_tab_type = tab; }

  // Touches (slot_touches.cpp).
  void OnClick();
  void OnClickItemInfo();
  void OnClickEventRouletteItem();
  // Turn the check over, or set it; a slot that shows none loses it.
  void TouchItem() { TouchItem(!isSelected); }
  void TouchItem(bool isSelect);
  void SetMultiSelectItem(); // the character window's selection follows

  SharedItem itemInfo;
  ItemSlotSize slotSize{};
  CHAR_MANAGEMENT_TAB tabType = CHAR_MANAGEMENT_TAB::INVEN;
  SkillBook_InvenTab skill_tab_type = SkillBook_InvenTab::INVEN;
  bool isDontTouch = false, isSelected = false;
  bool isShowTouchImage = false; // a touch toggles the check
  bool isLockItem = false, isTradeItem = false, isStorage = false;

 private:
  // A label with whatever lies behind it.
  struct Caption {
    void Show(bool shown, std::string_view text) const;
    Ref<SceneObject> group;
    Ref<Label> label;
  };

  void InitObjectLink();
  void ClearItem();
  void DrawEquipment(CommonClass::ItemInfo& item);
  void DrawOther(const CommonClass::ItemInfo& item);
  void DrawMaterialTags(std::int32_t tableId);
  void DrawNames(const CommonClass::ItemInfo& item);
  void SetGrade(const CommonClass::ItemInfo& item);
  void SetGradeDeco(int grade);
  void SetGemViewSlot(const BaseEquipItem& piece);
  void SetJobIcon(std::int32_t heroClass);

  Ref<Sprite> icon_item_img, bg_grade, icon_grade_rank, icon_job, icon_trade;
  Caption name, level, item_count, gemInfo, tag_side, tag_center, enchant_value, item_sub_name;
  Ref<SceneObject> obj_grade, obj_deco, icon_gemOn, icon_new_mark, obj_select_check, icon_lock, nftIcon,
      obj_dissemble, icon_info;
  bool isInit = false;
};

namespace CommonMethod {

Ref<UI_ItemObjectSlot> MakeItemObjectSlot(ItemSlotSize size);

} // namespace CommonMethod
