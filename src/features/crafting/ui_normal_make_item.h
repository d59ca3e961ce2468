#pragma once
#include "core/events/event_manager.h"
#include "features/crafting/recipe_menu.h"
#include "features/crafting/recipe_rows.h"
#include "protocol/items/item_making.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"

class DimButton;
class MakeItemResults;
class MaterialPopup;
class Price;
class ProductPopup;
class ProgressBar;
class Reveal;
class ScrollView;
class TopBar;
class UI_PopupSelectInvenItem;
enum class CommonEvent : std::int32_t;

// The window in which items are made: from the menu, or at a smith who has recipes of his own. What making
// costs and brings is in the bag by the time that the window hears of it (crafting_messages.cpp).
class UI_NormalMakeItem : public Component {
 public:
  enum class MakeItemType : std::int32_t { Normal, Special };
  static constexpr int MAX_ITEM_COUNT = 99; // of a recipe without a limit

  static void Describe(Kind<UI_NormalMakeItem>& kind);
  static void OpenAt(std::int32_t smith); // 0: none
  static void AskWhatFor(std::int32_t smith); // to craft, or to get back what was lost
  void BackButton() { backEntry.Close(); }

  // The three lists.
  void ListItemClick(NORMAL_MAKEITEM_LIST_TYPE type, std::size_t num);
  void ListItemItemInfoClick(std::size_t num);
  bool SelectRecipe(std::int32_t id); // false when it isn't listed here

  // What is about to be made (recipe_details.cpp).
  void SelectItem();
  void ItemCountUpButton() { ItemCountSetting(true); }
  void ItemCountDownButton() { ItemCountSetting(false); }
  void RuneButtonClick(int num);
  void OpenSubItemPopup(std::int32_t material);

  // Making it (making.cpp).
  void ItemMake();
  void ClosePopup(); // the results have been seen

  static inline std::int32_t wantedRecipe = 0; // is shown first
  MakeItemType MakeType{};
  Ref<UI_PopupSelectInvenItem> popupSelectInvenItem;

 private:
  void Open(std::int32_t smith);

  // What may be used besides: one against a loss, and two for luck that exclude one another.
  struct Rune {
    static void Describe(RecordMembers<Rune>& members);

    Ref<SceneObject> group, itemPlace, check;
    Ref<Label> label;
    Ref<UI_ItemObjectSlot> slot;
    bool isUsed = false;
  };

  // In the order of NORMAL_MAKEITEM_LIST_TYPE.
  struct RecipeList {
    static void Describe(RecordMembers<RecipeList>& members);

    std::string pattern; // the template of its entries
    Ref<ScrollView> view;
    Ref<SceneObject> grid;
    RowPool<UI_NormalMakeItemListItem> rows;
  };

  void EventSetting();
  void Listen(CommonEvent event, EventManager::EventFunc handler);
  void CloseMakeItem();

  void Select(RecipePlace wanted);
  void ShowList(NORMAL_MAKEITEM_LIST_TYPE type, const auto& entries, std::size_t chosen, auto fill);
  void ShowTopMenu();
  void ShowSubMenu();
  void ShowItemMenu();
  void ShowMarks();

  std::int32_t RuneId(std::size_t rune) const;
  std::optional<int> Remaining() const;
  std::string WhyNotMake() const; // empty when it can be made
  void ItemCountSetting(bool up);
  void ShowLimit();
  void ShowCosts(int count);
  void RuneSetting();

  bool IsReady() const;
  void NetItemMakeSend();
  void Lock(float seconds);
  Routine makeButtonCheck(float seconds);
  void ItemMakeSuccess(const Receive_MakeItem& made);
  Routine GaugeAnimation();
  void ShowResults();

  RecipeMenu lstMakeItem;
  RecipePlace selected;
  const TableDataNormal_MakeItem* recipe = nullptr; // the selected one
  int _itemCount = 1;
  bool hasMaterials = false;
  std::vector<CSPACKET_MAKEITEM_LIMIT_INFO> MakeItemQuantityList;
  Receive_MakeItem ResultData;
  bool MakeButtonCh = false; // the button is locked
  RoutineHandle lock;

  std::vector<RecipeList> lists;
  Ref<TopBar> topBar;
  Ref<SceneObject> productPlace, limitTag, limitNote, rateTitle, secondCostGroup;
  Ref<UI_ItemObjectSlot> productSlot;
  Ref<Label> productName, productAmount, productHeld, limitLabel, countLabel, rateLabel, makeLabel, costTitle,
      secondCostTitle;
  Ref<Price> cost, secondCost;
  std::vector<Ref<RecipeMaterial>> materials;
  std::vector<Rune> runes;
  Ref<DimButton> makeButton;
  Ref<Reveal> making; // the gauge, over a cover that takes all touches
  Ref<ProgressBar> Gauge;
  Ref<MakeItemResults> results;
  Ref<ProductPopup> ItemPopup;
  Ref<MaterialPopup> SubItemPopup;
  BackEntry backEntry;
};
