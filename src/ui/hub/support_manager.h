#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "player/items/item_kinds.h"
#include "protocol/items/equipment_upgrade.h"

template <class T>
class Kind;

enum class EpilogueType : std::int32_t { NONE, Type_1, Type_2 };

enum class EXIT_POPUP_TYPE : std::int32_t {
  EXIT,
  RECONNECT,
  RECONECT_FAIL,
  CHECK_VERSION,
  UNDER_CHECKING_EXIT,
  NONE
};

// The hub of all windows.
class SupportManager : public Component {
 public:
  static inline Ref<SupportManager> instance;

  static void Describe(Kind<SupportManager>&) {}
  void OnCreate() override { instance = *this; }

  // Whether a window covers the whole screen.
  bool IsSupport() const { return false; }
  void AllClose() {} // all windows
  void FirstInitChecker(bool value) { FirstInitCheck = value; }
  void GoToLogin() {}
  void TopInfoSetting() {} // the currencies have changed
  void ReloadManagers() {}
  void GoShopSub(bool /*missionStore*/, int /*category*/) {}
  void OpenPopupStore(int /*index*/) {}
  void OpenEpilogue(EpilogueType /*type*/) {}
  void OnClickStory() {}
  void OnClickWayOfTraning() {}
  void OnClickTowerOfOrdeal(int /*index*/) {}
  void OnClickSealedMemory(int /*index*/) {}
  // Lost items that can be had back.
  void OnRestoreItemListPacketReceived(std::vector<CSPACKET_RESTOREBOX_ITEM_INFO> list) {
    restorableItems = std::move(list);
  }
  // Offers the way to a place of the base map.
  void OpenWarpMovePopup(const std::string& /*text*/, int /*mapObjectId*/, int /*secondsToClose*/) {}
  void ResetIsSupport() { IsReconnectFail = false; }
  void OpenExitPopup(EXIT_POPUP_TYPE type) { exitPopup = type; }
  void AlarmDataStting(const std::vector<std::int32_t>& /*alarms*/) {}
  // A friend request was answered.
  void ApplySuccess(bool /*success*/) {}

  // What follows the inventory (item_views.cpp).
  void MaterialMakeItemDataInit();
  void CanMakeItemListDataSetting(std::int32_t itemIndex);
  void ResetCanMakeItemListData(); // when another hero has been loaded
  void CollectionBookDotAdd(std::int32_t area, std::int32_t item, std::int32_t count);
  void CollectionBookDotDel(std::int32_t area, std::int32_t item);
  void ClearCollectionBookDotData() { collectionBookDots.clear(); }
  bool IsMainCategoryCollectionBookDot() const { return !collectionBookDots.empty(); }
  // Not built yet.
  void SetDirtyMarkJournalItemBookItemData(const SharedItem& /*item*/, bool /*isRemoveItem*/) {}
  void ResetJournalItemBookData() {}

  std::map<std::int32_t, std::vector<std::int32_t>> MakeItemDic; // the recipes that need a material
  std::vector<std::int32_t> CanMakeItemList;
  std::int32_t currCharacterType = 0; // for whom that list was made
  std::map<std::int32_t, std::map<std::int32_t, std::int32_t>> collectionBookDots; // counts by area and item
  bool checkRestoreList = false; // the list of lost equipment was asked for only to look

  std::vector<CSPACKET_RESTOREBOX_ITEM_INFO> restorableItems;
  bool FirstInitCheck = false; // while it is set, the back key and popups close no window
  bool IsReconnectFail = false;
  bool LoginTutorialStartCheck = false; // a hero has just been created
  EXIT_POPUP_TYPE exitPopup = EXIT_POPUP_TYPE::NONE;
};
