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

// The window for crafting. Opens from the menu, or at a smith with his own recipes. Server answers change the
// bag even if this window is closed (crafting_messages.cpp).
class UI_NormalMakeItem : public Component {
 public:
  enum class MakeItemType : std::int32_t { Normal, Special };
  static constexpr int MAX_ITEM_COUNT = 99; // for recipes without a limit
  static constexpr int certain = 10'000; // 100 %, in the unit of the tables

  static void Describe(Kind<UI_NormalMakeItem>& kind);
  static void OpenAt(std::int32_t smith); // 0: no smith
  // Asks the player whether he wants to craft or to restore lost items.
  static void AskWhatFor(std::int32_t smith);
  void BackButton() { backEntry.Close(); }

  // The lists of main tabs, sub tabs and recipes.
  void ListItemClick(NORMAL_MAKEITEM_LIST_TYPE type, std::size_t num);
  void ListItemItemInfoClick(std::size_t num);
  bool SelectRecipe(std::int32_t id); // returns false if this window doesn't list the recipe

  // Details of the selected recipe (recipe_details.cpp).
  void SelectItem();
  void ItemCountUpButton() { ItemCountSetting(true); }
  void ItemCountDownButton() { ItemCountSetting(false); }
  void RuneButtonClick(int num);
  void OpenSubItemPopup(std::int32_t material);

  // Crafting (making.cpp).
  void ItemMake();
  void ClosePopup(); // closes the results

  static inline std::int32_t wantedRecipe = 0; // recipe that the window shows first
  MakeItemType MakeType{};
  Ref<UI_PopupSelectInvenItem> popupSelectInvenItem;

 private:
  void Open(std::int32_t smith);

  // Optional items: one protects the materials, and two raise the chance of success. Only one of those two
  // can be used.
  struct Rune {
    static void Describe(RecordMembers<Rune>& members);

    Ref<SceneObject> group, itemPlace, check;
    Ref<Label> label;
    Ref<UI_ItemObjectSlot> slot;
    bool isUsed = false;
  };

  // One list for each value of NORMAL_MAKEITEM_LIST_TYPE, in the same order.
  struct RecipeList {
    static void Describe(RecordMembers<RecipeList>& members);

    std::string pattern; // template of the rows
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
  std::string WhyNotMake() const; // returns an empty text if the recipe can be crafted
  void ItemCountSetting(bool up);
  void ShowLimit();
  void ShowCosts(int count);
  void RuneSetting();
  int SuccessRate() const;

  bool IsReady();
  void SendRecipe();
  void Lock(float seconds);
  Routine LockMakeButton(float seconds);
  void ItemMakeSuccess(const Receive_MakeItem& made);
  Routine GaugeAnimation();
  void ShowResults();

  RecipeMenu lstMakeItem;
  RecipePlace selected;
  const TableDataNormal_MakeItem* recipe = nullptr; // the selected recipe
  int itemCount = 1;
  bool hasMaterials = false;
  bool isUnpicked = false; // the bag holds all materials, but the player still has to pick some of them
  std::vector<CSPACKET_MAKEITEM_LIMIT_INFO> makeItemQuantityList;
  Receive_MakeItem resultData;
  bool isMakeButtonLocked = false; // true while the button is locked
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
  Ref<Reveal> making; // the progress bar; it covers the window, so that the player can touch nothing else
  Ref<ProgressBar> gauge;
  Ref<MakeItemResults> results;
  Ref<ProductPopup> itemPopup;
  Ref<MaterialPopup> subItemPopup;
  BackEntry backEntry;
};
