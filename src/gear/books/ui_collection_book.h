#pragma once
#include <vector>

#include "engine/scene/kind.h"
#include "gear/books/ui_collection_book_list_item.h"
#include "protocol/items/collections.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"

class DimButton;
class Label;
class ProgressBar;
class ScrollView;
class Sprite;
class UI_ItemObjectSlot;
struct AskCallbacks;
struct TableDataBaseMap;
struct TableDataJournalStat;
struct TableDataRegionMap;
namespace CommonClass {
struct ItemInfo;
}

// Request to level up a page with souls. The last page stays, and gives items for the souls instead.
struct PageLevelUp : Request_MonsterBookLevelup {
  explicit PageLevelUp(const TableDataJournalStat& page);
  std::int32_t page;
};

// The monster book. Each monster has a page; souls of the monster level it up, which raises the hero's stats
// for good. There is a reward for an area once all its pages have been levelled up. Server answers are
// handled even if the window is closed (collection_messages.cpp).
class UI_CollectionBook : public Component {
 public:
  static inline Ref<UI_CollectionBook> instance;

  static inline std::int32_t wantedPage = 0; // row of the page that the window shows first

  static void Describe(Kind<UI_CollectionBook>& kind);
  static void Open();
  static constexpr std::int32_t anyArea = 0;
  // Returns true if the bag has a soul for a page of that area.
  static bool HoldsPage(std::int32_t area = anyArea);
  void OnCreate() override;

  // `area` and `subArea` are indices of the lists.
  void AreaListItemClick(int area);
  void SubAreaListItemClick(int subArea);

  // The pages of the chosen part of an area.
  void MonsterDataLoadSuccess(const Receive_MonsterBookInfo& received);
  void LevelUpClick(int monster);
  void MoveClick(int monster);
  void OpenMonsterInfo(int monster);
  // Shows a page that the server has changed, and the item for which souls were exchanged. Does nothing if
  // the monster isn't on display.
  void ChangeCollectionBooklistItemInfo(const CSPACKET_MONSTERBOOKINFO& info,
                                        std::shared_ptr<CommonClass::ItemInfo> exchanged);
  // Returns true if a page on display gets a new level.
  bool TurnsPage(const CSPACKET_MONSTERBOOKINFO& info) const;
  void GroupRewardSuccess(std::uint32_t group);

  void AllRegistClick();
  void MainGiftButtonClick();
  void BackButtonClick() { backEntry.Close(); }
  void ClosePopup() { levelUpEntry.Close(); }
  void CloseMonsterInfoPopup() { monsterEntry.Close(); }

 private:
  struct CollectionAreaInfo {
    const TableDataRegionMap* region;
    std::vector<const TableDataBaseMap*> SubList;
  };

  void CloseEvent();
  void DataSetting();
  void ShowAreas();
  void Unfold(); // animates the list after the player has chosen an area
  std::int32_t Group() const; // id of the chosen part; 0: none
  void MonsterDataLoad();
  void ShowMonsters();
  void SubAreaGiftSetting();
  void OpenPopup(const TableDataJournalStat& before, const TableDataJournalStat& after);

  void UseSouls(std::int32_t soul);
  void AskLevelUp(const TableDataJournalStat& page);
  AskCallbacks GoesOn(); // continue with the next request of a collection run, if there is one
  static void ReadAnew();
  // Sends the next request of a collection run: first for all souls, then for all pages that are ready
  // (collect_all.cpp).
  void SendRegisterAll();
  void EndRun();

  std::vector<CollectionAreaInfo> collectionAreas;
  std::vector<CollectionBookInfo> collectionBooks;
  int currSelectArea = -1, currSubSelectArea = -1;
  bool isGiftClaimed = false; // true if the area's reward has been claimed
  bool isRegisteringAll = false; // true during a collection run
  // The rest of the run: souls to put into the book, and pages to level up.
  std::vector<std::int32_t> haveCollectionItemList;
  std::vector<const TableDataJournalStat*> pagesToRise;

  RowPool<UI_CollectionBookListItem> areaRows;
  RowPool<UI_CollectionBookMonsterItem> monsterRows;
  Ref<SceneObject> areaTable, monsterGrid, mainGiftObject, popupObject, monsterInfoPopup, monsterIconPosition;
  Ref<ScrollView> monsterScrollView;
  Ref<Sprite> mainGiftInfoSprite, monsterGrade;
  Ref<Label> mainGiftInfoValueLabel, mainGiftInfoLabel, mainGiftProgressValueLabel, ticketCountLabel;
  Ref<ProgressBar> mainGiftProgressBar;
  Ref<DimButton> mainGiftButton, registerAllButton;
  Ref<Label> popupMainTitle, levelBefore, statBefore, levelAfter, statAfter;
  Ref<Label> monsterName, monsterInfoValue, monsterLevelLabel, monsterBaseInfoValue, monsterInfoValue2;
  Ref<UI_ItemObjectSlot> itemSlot;
  BackEntry backEntry, levelUpEntry, monsterEntry;
};
