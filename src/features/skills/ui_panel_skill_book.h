#pragma once
#include <vector>

#include "features/skills/skill_popup.h"
#include "player/items/shared_item.h"
#include "ui/lists/row_pool.h"

class Price;
class UI_ItemObjectSlot;
class UI_SkillBookStatusInfo;
enum class SkillBook_InvenTab : std::int32_t;
struct SecretBook;

// The books that a skill can take: those in the bag that no skill has. One is put on or taken off, and on its
// other page any number is sold.
class UI_PanelSkillBook : public SkillPopup {
 public:
  static inline Ref<UI_PanelSkillBook> instance;

  static void Describe(Kind<UI_PanelSkillBook>& kind);
  void OnCreate() override { instance = *this; }

  // For that skill, beside the book that it has.
  void OpenPopup(std::int32_t skillId, const std::shared_ptr<SecretBook>& equipped, SkillBook_InvenTab tab);
  // The same while it is open: the bag or the skill has changed.
  void InitSkillBook(std::int32_t skillId, const std::shared_ptr<SecretBook>& equipped,
                     SkillBook_InvenTab tab);

  // What the slots of its list tell when they are touched.
  void ClearMultiSelectItem(); // the marks on the slots go too
  bool AddMultiSelectItem(const SharedItem& book); // false when it is picked already
  bool SubtractMultiSelectItem(const SharedItem& book); // false when it isn't
  void ShowSelectItem(const SharedItem& book); // or the one that the skill has
  void ShowCompare(bool isShow, const SharedItem& book);
  void UpdateSellCost();

  void OnClick_EquipBook();
  void OnClick_UnEquipBook();
  void OnClick_OpenSell();
  void OnClick_Sell_SkillBook();
  void OnClick_Sell_CancelSkillBook();

 private:
  static SharedItems Spare();
  void ShowList();
  void Show(const std::shared_ptr<SecretBook>& book, bool canEquip);

  std::int32_t skillId = 0;
  std::shared_ptr<SecretBook> equipBookInfo; // none when the skill has no book
  SkillBook_InvenTab curTab{};
  SharedItems listMultiSelectedItems; // in the order of picking

  Ref<UI_SkillBookStatusInfo> equipInfo;
  Ref<SceneObject> group_btn_inven, group_btn_sell, btn_equip, btn_unEquip, grid;
  Ref<Price> lb_costSell;
  RowPool<UI_ItemObjectSlot> slots;
};
