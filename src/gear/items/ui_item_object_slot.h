#pragma once
#include <cstdint>
#include <functional>
#include <string_view>

#include "engine/scene/kind.h"
#include "gear/items/item_tabs.h"
#include "player/items/shared_item.h"

class Label;
class Sprite;
class UI_ItemObjectSlot;
struct BaseEquipItem;

enum class ItemSlotSize : std::int32_t { Small, Big };

// Callback with which a window fills a slot of its list.
using UpdateScrollItemFunc = std::function<void(const SharedItem&, UI_ItemObjectSlot&)>;

// The icon of an item, used in every window. All widgets in its layout are optional.
class UI_ItemObjectSlot : public Component {
 public:
  static void Describe(Kind<UI_ItemObjectSlot>& kind);
  void OnCreate() override { SetUpOnce(); }

  // Creates a new slot at the position of `parent`. Returns null if the template is missing.
  static Ref<UI_ItemObjectSlot> MakeUnder(SceneObject& parent, ItemSlotSize size);

  // Null empties the slot. Only big slots show the item's name.
  void SetSlotData(SharedItem item, ItemSlotSize size);
  void SetEmptySlot();
  // Hides marks and tags. If `isView` is true, the slot also ignores touches.
  void SetViewOnly(bool isView);
  void ShowViewOnly(SharedItem item, ItemSlotSize size);
  // Shows the item in a big slot that only reacts to dragging, which scrolls its list.
  void ShowCard(SharedItem item);

  // The next functions change a slot that SetSlotData has filled.
  void SetItemCount(bool active, std::int64_t count, ItemSlotSize size);
  void SetLevelText(int itemLevel, int grade, bool active);
  void SetEnchant(bool isShow, int value);
  void SetTag_Side(bool isShow, std::string_view text = {}) { tagSide.Show(isShow, text); }
  void SetTag_Center(bool isShow, std::string_view text = {}) { tagCenter.Show(isShow, text); }
  void SetName(bool isShow, std::string_view text) { name.Show(isShow && !text.empty(), text); }
  void SetItemSubName(bool isShow, std::string_view text) { itemSubName.Show(isShow && !text.empty(), text); }
  void SetLock(bool isLock);
  void SetNftIcon(bool isNftEnable);
  void SetTrade(bool isTrade);
  void SetDissembleImage(bool isShow);
  void SetNewMark(bool isNew);
  void ShowSelectMark(bool isShow);
  void ShowIcon(bool isShow);
  void SetIconInfo(bool isShow); // shows or hides the info mark, which only equipment has
  void SetCollider(bool isActive);

  // Set where the slot is shown, which decides what a touch does.
  void SetStorage() { isStorage = true; }
  void SettingSlot(CHAR_MANAGEMENT_TAB tab) { tabType = tab; }
  void SettingSlot(SkillBook_InvenTab tab) { skill_tab_type = tab; }

  // Touches (slot_touches.cpp).
  void OnClick();
  void OnClickItemInfo();
  void OnClickEventRouletteItem();
  // Toggle or set the selection. Slots that show no check mark are always deselected.
  void TouchItem() { TouchItem(!isSelected); }
  void TouchItem(bool isSelect);
  void SetMultiSelectItem(); // adds the item to the character window's selection, or removes it

  SharedItem itemInfo;
  ItemSlotSize slotSize{};
  CHAR_MANAGEMENT_TAB tabType = CHAR_MANAGEMENT_TAB::INVEN;
  SkillBook_InvenTab skill_tab_type = SkillBook_InvenTab::INVEN;
  bool isDontTouch = false, isSelected = false;
  bool isShowTouchImage = false; // true if a touch toggles the check mark
  bool isLockItem = false, isTradeItem = false, isStorage = false; // nothing reads isLockItem and isTradeItem

 private:
  // A label together with its background.
  struct Caption {
    void Show(bool shown, std::string_view text) const;
    Ref<SceneObject> group;
    Ref<Label> label;
  };

  void SetUpOnce();
  void ClearItem();
  void DrawEquipment(CommonClass::ItemInfo& item);
  void DrawOther(const CommonClass::ItemInfo& item);
  void DrawMaterialTags(std::int32_t tableId);
  void DrawNames(const CommonClass::ItemInfo& item);
  void SetGrade(const CommonClass::ItemInfo& item);
  void SetGradeDeco(int grade);
  void SetGemViewSlot(const BaseEquipItem& piece);
  void SetJobIcon(std::int32_t heroClass);

  Ref<Sprite> itemImage, bgGrade, gradeRankIcon, jobIcon, tradeIcon;
  Caption name, level, itemCount, gemInfo, tagSide, tagCenter, enchantValue, itemSubName;
  Ref<SceneObject> gradeObject, decoObject, gemOnIcon, newMarkIcon, selectCheckObject, lockIcon, nftIcon,
      disassembleObject, iconInfo;
  bool isInit = false;
};

namespace CommonMethod {

Ref<UI_ItemObjectSlot> MakeItemObjectSlot(ItemSlotSize size);

} // namespace CommonMethod
