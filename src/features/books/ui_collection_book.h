#pragma once
#include <vector>

#include "engine/scene/kind.h"
#include "features/books/ui_collection_book_list_item.h"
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

// Souls for the next page, or at the last one for goods: then the page stays.
struct PageLevelUp : Request_MonsterBookLevelup {
  explicit PageLevelUp(const TableDataJournalStat& page);
  std::int32_t page;
};

// The book of monsters. Their souls raise each one's page, and that raises the hero for good; when all of an
// area have risen there is a reward. What answers change is applied without the window
// (collection_messages.cpp).
class UI_CollectionBook : public Component {
 public:
  static inline Ref<UI_CollectionBook> instance;

  static inline std::int32_t wantedPage = 0; // is shown first

  static void Describe(Kind<UI_CollectionBook>& kind);
  static void Open();
  static constexpr std::int32_t anyArea = 0;
  static bool HoldsPage(std::int32_t area = anyArea); // the bag does, for the book of that area
  void OnCreate() override;

  // Areas and their parts, by their places in the list.
  void AreaListItemClick(int area);
  void SubAreaListItemClick(int subArea);

  // The pages of the chosen part.
  void MonsterDataLoadSuccess(const Receive_MonsterBookInfo& received);
  void LevelUpClick(int monster);
  void MoveClick(int monster);
  void OpenMonsterInfo(int monster);
  // A page after an answer, and what souls have been exchanged for. None of that monster may be shown.
  void ChangeCollectionBooklistItemInfo(const CSPACKET_MONSTERBOOKINFO& info,
                                        std::shared_ptr<CommonClass::ItemInfo> exchanged);
  bool TurnsPage(const CSPACKET_MONSTERBOOKINFO& info) const; // of a monster that is shown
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
  void Unfold(); // the chosen area
  std::int32_t Group() const; // the chosen part; 0 for none
  void MonsterDataLoad();
  void ShowMonsters();
  void SubAreaGiftSetting();
  void OpenPopup(const TableDataJournalStat& before, const TableDataJournalStat& after);

  void UseSouls(std::int32_t soul);
  void AskLevelUp(const TableDataJournalStat& page);
  AskCallbacks GoesOn(); // with all that is to be registered
  static void ReadAnew();
  // All souls in turn, then all pages that can rise (collect_all.cpp).
  void AllRegistSendPacket();
  void EndRun();

  std::vector<CollectionAreaInfo> _lstCollectionArea;
  std::vector<CollectionBookInfo> _lstCollectionBook;
  int currSelectArea = -1, currSubSelectArea = -1;
  bool GiftCheck = false; // the reward has been taken
  bool isAllRegist = false; // the run goes on
  // What is left of it: souls to be used, and pages that can rise.
  std::vector<std::int32_t> HaveCollectionItemList;
  std::vector<const TableDataJournalStat*> pagesToRise;

  RowPool<UI_CollectionBookListItem> areaRows;
  RowPool<UI_CollectionBookMonsterItem> monsterRows;
  Ref<SceneObject> AreaTable, MonsterGrid, MainGiftObj, Popup, MonsterInfoPopup, MonsterIconPosition;
  Ref<ScrollView> MonsterScrollview;
  Ref<Sprite> MainGiftInfoSprite, MonsterGrade;
  Ref<Label> MainGiftInfoValueLabel, MainGiftInfoLabel, MainGiftProgressValueLabel, TicketCountlabel;
  Ref<ProgressBar> MainGiftProgressBar;
  Ref<DimButton> MainGiftButton, AllRegistButton;
  Ref<Label> PopupMainTitle, LevelBefore, StatBefor, LevelAfter, StatAfter;
  Ref<Label> MonsterName, MonsterInfoValue, MonsterLevelLabel, MonsterBaseInfoValue, MonsterInfoValue2;
  Ref<UI_ItemObjectSlot> ItemSlot;
  BackEntry backEntry, levelUpEntry, monsterEntry;
};
