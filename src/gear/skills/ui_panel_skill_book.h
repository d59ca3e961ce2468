#pragma once
#include <vector>

#include "gear/skills/skill_popup.h"
#include "player/items/shared_item.h"
#include "ui/lists/row_pool.h"

class Price;
class UI_ItemObjectSlot;
class UI_SkillBookStatusInfo;
enum class SkillBook_InvenTab : std::int32_t;
struct SecretBook;

// Lists the books for a skill: those of the bag that no skill uses. On one page the player adds or removes a
// book, on the other he sells any number.
class UI_PanelSkillBook : public SkillPopup {
 public:
  static inline Ref<UI_PanelSkillBook> instance;

  static void Describe(Kind<UI_PanelSkillBook>& kind);
  void OnCreate() override { instance = *this; }

  // Opens the popup for the skill, and compares with the book that it has.
  void OpenPopup(std::int32_t skillId, const std::shared_ptr<SecretBook>& equipped, SkillBook_InvenTab tab);
  // Refreshes the open popup after the bag or the skill has changed.
  void InitSkillBook(std::int32_t skillId, const std::shared_ptr<SecretBook>& equipped,
                     SkillBook_InvenTab tab);

  // Called by the slots of the list when they are touched.
  void ClearMultiSelectItem(); // also removes the marks on the slots
  bool AddMultiSelectItem(const SharedItem& book); // returns false if it is already picked
  bool SubtractMultiSelectItem(const SharedItem& book); // returns false if it isn't picked
  // Shows the details of `book`, or of the skill's own book if it is null.
  void ShowSelectItem(const SharedItem& book);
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
  std::shared_ptr<SecretBook> equipBookInfo; // null if the skill has no book
  SkillBook_InvenTab curTab{};
  SharedItems listMultiSelectedItems; // in the order of picking

  Ref<UI_SkillBookStatusInfo> equipInfo;
  Ref<SceneObject> bagButtons, sellButtons, equipButton, unEquipButton, grid;
  Ref<Price> costSellLabel;
  RowPool<UI_ItemObjectSlot> slots;
};
