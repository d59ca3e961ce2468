#pragma once
#include "features/skills/skill_popup.h"
#include "player/items/item_kinds.h"

enum class SkillBook_InvenTab : std::int32_t;
struct SecretBook;

// The books that a skill can take: those in the bag that no skill has.
// Not built yet.
class UI_PanelSkillBook : public SkillPopup {
 public:
  static inline Ref<UI_PanelSkillBook> instance;

  static void Describe(Kind<UI_PanelSkillBook>&) {}
  void OnCreate() override { instance = *this; }

  // For that skill, beside the book that it has.
  void OpenPopup(std::int32_t /*skillId*/, const std::shared_ptr<SecretBook>& /*equipped*/,
                 SkillBook_InvenTab /*tab*/) {}
  // The same while it is open: the bag or the skill has changed.
  void InitSkillBook(std::int32_t /*skillId*/, const std::shared_ptr<SecretBook>& /*equipped*/,
                     SkillBook_InvenTab /*tab*/) {}
  void ClearMultiSelectItem() {} // the marks on the slots go too
  bool AddMultiSelectItem(const SharedItem& /*book*/) { return false; }
  bool SubtractMultiSelectItem(const SharedItem& /*book*/) { return false; }
  void ShowSelectItem(const SharedItem& /*book*/) {} // or the one that the skill has
  void ShowCompare(bool /*isShow*/, const SharedItem& /*book*/) {}
  void UpdateSellCost() {}
};
