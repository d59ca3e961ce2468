#pragma once
#include "player/items/shared_item.h"
#include "ui/popups/common_popup.h"

class GridLayout;
class ScrollView;
class UI_TweenSlot;
struct EventParamDirectGetItem;

// The items of a reward fly into a row one by one, which then becomes a list that can be dragged.
class UI_DirectGetItem : public CommonPopup {
 public:
  static void Describe(Kind<UI_DirectGetItem>& kind);
  void OnDisable() override { Clear(); }

  void OnClick_Skip();
  void OnClick_DirectConfirm();

 private:
  void RegisterEventObject() override;
  void EventOpenDirectGetItem(const EventParamDirectGetItem& reward);
  // Opens the window for the roulette, which doesn't add up equal items.
  void EventOpen6DirectGetItem(const EventParamDirectGetItem& reward);
  void EventCloseDirectGetItem();
  void CreateEventCloseDirectGetItem();

  void Open(const SharedItems& items, OnClickConfirm onConfirm);
  void AddCard(const SharedItem& item);
  Routine DealCards();
  void EndList();
  void Clear();

  Ref<SceneObject> appearMove, destMovePos, confirmButton, skipButton;
  Ref<ScrollView> scroll;
  Ref<GridLayout> grid;
  std::vector<Ref<UI_TweenSlot>> listItemSlots;
  OnClickConfirm onConfirmMethod;
};
