#pragma once
#include <string_view>
#include <vector>

#include "engine/scene/kind.h"
#include "gear/books/journal_data.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"
#include "ui/lists/unfolding.h"

class Label;
class ScrollView;
class UI_PopupSelectInvenItem;

// A row of the list on the left: a category of the item journal, or a group.
class UI_JournalItemBookCategoryListItem : public Component {
 public:
  enum class CategoryType { Main, Sub, Group };
  struct Line {
    CategoryType type{};
    std::string_view name;
    std::int32_t group = 0; // group that a touch shows; 0: none
    bool isSelected = false, isMarked = false;
    std::string progress{};
  };

  static void Describe(Kind<UI_JournalItemBookCategoryListItem>& kind);
  void Show(const Line& line);
  void OnClickCategory();

 private:
  std::int32_t groupId = 0;
  std::vector<Ref<Label>> names; // one label for each type of row
  Ref<Label> progressText;
  Ref<SceneObject> selectOn, redDotSprite;
};

// Base class of the journal's windows in both editions. Contains the list of categories, and the popup in
// which the player picks items to hand over.
class JournalWindow : public Component {
 public:
  static inline Ref<JournalWindow> current;

  static void Describe(Kind<JournalWindow>& kind);
  void OnCreate() override;
  static void Open(eEventDelegate menuEntry);
  void OnClick_Close() { backEntry.Close(); }

  void EventCategoryClick(std::int32_t group);
  void EventItemRegisterClick(const TableDataJournalItemList& entry);
  void EventSelectRegisterItemClick(const SharedItem& picked); // null: the player has picked nothing
  static void AskForReward(std::int32_t group);
  void Refresh(); // call when the journal or the bag has changed

  Ref<UI_PopupSelectInvenItem> popupSelectInvenItem;

 protected:
  using Line = UI_JournalItemBookCategoryListItem::Line;

  static UI_JournalItemBookData& Data();
  const JournalGroup* Selected() const; // returns null if there is no group for the hero's class

  std::vector<JournalGroup> groups;
  std::int32_t selectGroupId = 0;

 private:
  virtual std::int32_t FirstGroup() const;
  virtual void OnChoice() {} // called when the player has chosen a category
  virtual std::vector<Line> Lines() const = 0;
  virtual void ShowGroups() = 0;
  void OpenJournalItemBook(eEventDelegate menuEntry);
  void CloseEvent();

  Ref<SceneObject> categoryTable;
  Ref<ScrollView> groupView;
  RowPool<UI_JournalItemBookCategoryListItem> categories;
  Unfolding unfolding;
  bool isOpenWarningPopup = true; // false after the player has picked something
  BackEntry backEntry;
};
