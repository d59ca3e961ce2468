#pragma once
#include "core/events/event_manager.h"

// What the parts of the shop's window tell one another, under the main key EMK_STORE. Goods travel as
// `StoreData::Goods`, categories and packages of missions by their ids.
enum class StoreEvent : std::int32_t {
  UpdateStore, // it was read anew
  SetMenuTypeButton, // show it anew: the chosen category, or in the mission store the chosen package
  ClickedStoreItemButton, // a category
  ClickedMissionStoreItemButton, // a package of missions
  ClickedChangeStore,
  ClickedBuyItem, // goods
  ClickedBuyPopularItem, // a StoreData::PopularItem
  OpenPackageNotice, // goods
  ClosePackageNotice,
  ClickedBuyPackage, // goods
  OpenPanelSelectGoods, // the goods that are a ticket for a choice
  ClosePanelSelectGoods,
  ClickedSelectGoodsItem, // goods
  ClickedBuySelectedGoodsItem,
  ClickedClosePanelSelectGoods,
  MMO_Reward_Packet_Received, // a Purchase (purchases.h)
  MMO_Buy_Precheck_Packet_Received, // goods
  MMO_Mission_Complete_Packet_Received,
  MMO_Version_Changed,
  ClickedMissionReward, // a mission, or its package
  ListViewReset, // whether the lists can be dragged
  ShopEventSetting, // the layout of the list that was filled; 0 when an event's buff has ended
  LimitCountInit,
};

// Which part of the window is up. Those from `NormalStore` on hold only below their parent.
enum class StoreState : std::int32_t {
  Store,
  NormalStore,
  MissionStore,
  MissionStoreExist,
  ScrollViewType1,
  ScrollViewType2,
  ScrollViewType3,
  ScrollViewType4
};

// For the next pass.
void PostStoreEvent(StoreEvent event, Value payload = {});
// The handler runs while the state holds, or while it doesn't. It belongs in the OnCreate of an
// EventListener: most parts of the shop are hidden at first.
void OnStoreEvent(Component& listener, StoreEvent event, StoreState state, EventManager::EventFunc handler,
                  bool whileItHolds = true);
// Hides the listener with every SetMenuTypeButton outside of that state.
void HideOutside(Component& listener, StoreState state);
