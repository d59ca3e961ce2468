/*
 * Deals the items of a reward as cards and then hands them over to a scrollable grid. An open
 * event leads to Open, which discards the previous list, builds a hidden card for each item and
 * starts the routine that deals them. Both the end of that routine and the skip button lead to
 * EndList, which moves the cards into the grid and swaps the skip button for the confirm button.
 * Closing goes by way of an event, whose handler passes the opener's callback on. Cards and
 * callback belong to one list, so Clear drops both.
 */
#include "gear/rewards/ui_direct_get_item.h"

#include "core/events/callbacks.h"
#include "core/events/event_params.h"
#include "core/helpers/saturated.h"
#include "core/sound/sound_manager.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/scroll_view.h"
#include "gear/items/ui_item_object_slot.h"
#include "player/items/item_info.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_tween_slot.h"

COMPONENT(UI_DirectGetItem);

namespace {

constexpr float slotMoveSpeed = 0.2f; // seconds that a card flies
constexpr float delaySlotMove = 0.1f; // seconds until the next card starts
constexpr float phasePause = 0.2f; // seconds before the first card and after the last one

// Adds up the amounts of equal items. Writes each sum to a copy, because the items may belong to the
// inventory.
SharedItems Merged(const SharedItems& items) {
  // Items are equal if both their unique id and their table id match. The result keeps the order
  // in which they first appear, so amounts 3, 5 and 4 with the first and last equal become 7 and
  // 5.
  SharedItems merged;
  for (const SharedItem& item : items) {
    if (!item) continue;
    const auto same = std::ranges::find_if(merged, [&item](const SharedItem& other) {
      return other->GetUniqueID() == item->GetUniqueID() && other->GetTableID() == item->GetTableID();
    });
    if (same == merged.end()) {
      merged.push_back(item);
      continue;
    }
    const SharedItem sum = MakeItem(**same);
    // The sum is formed in 64 bits, so two large amounts can't overflow before the conversion to
    // 32 bits.
    sum->SetAmount(Convert<std::int32_t>(std::int64_t{sum->GetAmount()} + item->GetAmount()));
    if (sum->GetProductType() == ProductType::Goods)
      sum->wealth_add_value = SaturatedSum((*same)->wealth_add_value, item->wealth_add_value);
    *same = sum;
  }
  return merged;
}

} // namespace

void UI_DirectGetItem::Describe(Kind<UI_DirectGetItem>& kind) {
  kind.Widget("DirectItemSlot/ListSlots/AppearMove_GetItem", &UI_DirectGetItem::appearMove);
  kind.Widget("DirectItemSlot/ListSlots/Destination_1", &UI_DirectGetItem::destMovePos);
  kind.Widget("DirectItemSlot/ListSlots/Scroll View", &UI_DirectGetItem::scroll);
  kind.Widget("DirectItemSlot/ListSlots/Scroll View/Grid", &UI_DirectGetItem::grid);
  kind.Widget("DirectItemSlot/Btn_Confirm", &UI_DirectGetItem::confirmButton);
  kind.Widget("DirectItemSlot/Btn_Skip", &UI_DirectGetItem::skipButton);
  kind.Operation("OnClick_Skip", &UI_DirectGetItem::OnClick_Skip);
  kind.Operation("OnClick_DirectConfirm", &UI_DirectGetItem::OnClick_DirectConfirm);
}

void UI_DirectGetItem::RegisterEventObject() {
  using enum CommonEvent;
  Listen(OpenDirect_GetItem, &UI_DirectGetItem::EventOpenDirectGetItem);
  Listen(OpenDirect_GetItem_Roulette, &UI_DirectGetItem::EventOpen6DirectGetItem);
  Listen(CloseDirect_GetItem, &UI_DirectGetItem::EventCloseDirectGetItem);
  Listen(CloseDirect_GetItem_Roulette, &UI_DirectGetItem::EventCloseDirectGetItem);
}

void UI_DirectGetItem::EventOpenDirectGetItem(const EventParamDirectGetItem& reward) {
  Open(Merged(reward.listGetItemsInfo), reward.onConfirmMethod);
}

void UI_DirectGetItem::EventOpen6DirectGetItem(const EventParamDirectGetItem& reward) {
  Open(reward.listGetItemsInfo, reward.onConfirmMethod);
}

void UI_DirectGetItem::Open(const SharedItems& items, OnClickConfirm onConfirm) {
  if (items.empty()) return;
  // Another list may still be open, and its opener waits for its end.
  const OnClickConfirm replaced = std::exchange(onConfirmMethod, nullptr);
  // Clear also resets onConfirmMethod, so the old callback is taken out before it and the new one
  // is stored after it.
  Clear();
  Show();
  Stack(UI_POPUP_STATE::DIRECT_GET_ITEM, {this, &UI_DirectGetItem::CreateEventCloseDirectGetItem});
  SoundManager::Play(SoundDefine::FX::MMO_REWARD_BOX_POPUP_OPEN);
  onConfirmMethod = std::move(onConfirm);
  skipButton->SetActive(true);
  confirmButton->SetActive(false);
  for (const SharedItem& item : items) AddCard(item);
  StartRoutine(DealCards());
  // Runs last, when the new list is complete, because the callback may itself open another list.
  if (replaced) replaced();
}

void UI_DirectGetItem::AddCard(const SharedItem& item) {
  if (!item) return;
  // The card starts beside the scroll view and not in the grid, so that it can fly freely. EndList
  // moves it into the grid.
  const auto slot = UI_ItemObjectSlot::MakeUnder(*scroll->Object().Parent(), ItemSlotSize::Big);
  if (!slot) return;
  SceneObject& card = slot->Object();
  slot->ShowCard(item);
  card.SetActive(false);
  if (const auto effect = CommonMethod::AttachEffect(card, "FX_UI_ItemCardDraw001"))
    effect->SetLayerOfAll(card.layer);
  UI_TweenSlot& flight = card.Add<UI_TweenSlot>();
  flight.InitTweenPositionSlot(appearMove->LocalPosition(), destMovePos->LocalPosition(), slotMoveSpeed,
                               "EndTweenPositionSlot");
  flight.SetSlideMoveDistance(grid->cell.x);
  listItemSlots.emplace_back(flight);
}

Routine UI_DirectGetItem::DealCards() {
  co_await Seconds(phasePause);
  for (std::size_t dealt = 0; dealt < listItemSlots.size(); ++dealt) {
    listItemSlots[dealt]->Object().SetActive(true);
    // The new card flies in while the earlier ones move on: when the third card is dealt, cards 0,
    // 1 and 2 all play. Three cards take about 0.2 + 3 * 0.3 + 0.2 = 1.3 seconds.
    for (std::size_t card = 0; card <= dealt; ++card) listItemSlots[card]->PlayTweenPositionSlot();
    SoundManager::Play(SoundDefine::FX::MMO_REWARD_BOX_CARDSLIDE);
    co_await Seconds(slotMoveSpeed + delaySlotMove);
  }
  co_await Seconds(phasePause);
  // Each card has pushed the earlier ones along the row, so the last card is now the first.
  std::ranges::reverse(listItemSlots);
  EndList();
}

void UI_DirectGetItem::OnClick_Skip() {
  StopAllRoutines();
  EndList();
}

void UI_DirectGetItem::EndList() {
  for (const Ref<UI_TweenSlot>& card : listItemSlots) {
    // A tween that still runs would move the card away from its place in the grid.
    card->StopTweenPositionSlot();
    card->Object().SetParent(grid->Object(), KeepPose::Local);
    // After a skip, some cards may not have been dealt and are still hidden.
    card->Object().SetActive(true);
  }
  grid->Reposition();
  skipButton->SetActive(false);
  confirmButton->SetActive(true);
}

void UI_DirectGetItem::OnClick_DirectConfirm() {
  CloseOwn(byCloseEvent);
}

void UI_DirectGetItem::CreateEventCloseDirectGetItem() {
  Post(CommonEvent::CloseDirect_GetItem);
}

void UI_DirectGetItem::EventCloseDirectGetItem() {
  CloseAndRun(onConfirmMethod);
}

void UI_DirectGetItem::Clear() {
  // DealCards reads listItemSlots between its pauses, so it must stop before the cards are
  // destroyed.
  StopAllRoutines();
  onConfirmMethod = nullptr;
  for (const Ref<UI_TweenSlot>& card : std::exchange(listItemSlots, {})) card->Object().Destroy();
  scroll->Stop();
  scroll->ClippedPanel()->Slide(scroll->ClippedPanel()->Offset());
}
