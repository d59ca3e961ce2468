#include "stage/results/ui_result_get_item.h"

#include "engine/animation/tween.h"
#include "engine/widgets/child_layout.h"
#include "gear/items/ui_item_object_slot.h"

COMPONENT(UI_ResultGetItemSlot);
COMPONENT(UI_ResultGetItem);

namespace {

constexpr float cardPitch = 142, cardScale = 0.9f;

} // namespace

void UI_ResultGetItemSlot::InitGetItemSlot(float moveValue_, float moveDuration, bool isSkip) {
  moveValue = moveValue_;
  if (isSkip) return;
  tweenPos = Object().Add<PositionTween>();
  tweenPos->duration = moveDuration;
  tweenPos->finished.Add(*this, [this] { EndMoveGetItemSlot(); });
  SetTweenNextPos();
}

void UI_ResultGetItemSlot::SetTweenNextPos() {
  const float x = Object().LocalPosition().x;
  tweenPos->from = {x + cardPitch, 0, 0};
  tweenPos->to = {x + moveValue, 0, 0};
  tweenPos->Reset();
  StopTweenPos();
}

void UI_ResultGetItemSlot::MoveTween() {
  if (tweenPos) tweenPos->PlayForward();
}

void UI_ResultGetItemSlot::StopTweenPos() {
  if (tweenPos) tweenPos->SetEnabled(false);
}

void UI_ResultGetItem::Describe(Kind<UI_ResultGetItem>& kind) {
  kind.Extends<UI_Sequence>();
  kind.Member("startPos_oneItem", &UI_ResultGetItem::startPos_oneItem);
  kind.Member("startPos_twoItem", &UI_ResultGetItem::startPos_twoItem);
  kind.Member("startPos_manyItem", &UI_ResultGetItem::startPos_manyItem);
  kind.Member("scrollGrid", &UI_ResultGetItem::scrollGrid);
  kind.Member("itemMoveValue", &UI_ResultGetItem::itemMoveValue);
  kind.Member("tweenPosDuration", &UI_ResultGetItem::tweenPosDuration);
}

void UI_ResultGetItem::SetData(const std::vector<ResultItemData>& info) {
  listGetItemData.insert(listGetItemData.end(), info.begin(), info.end());
}

void UI_ResultGetItem::Activate() {
  if (curItemIndex < listGetItemData.size() && listGetItemData[curItemIndex].itemType != -1)
    MakeItem(listGetItemData[curItemIndex++]);
}

void UI_ResultGetItem::Skip() {
  UI_Sequence::Skip();
  isSkip = true;
  while (curItemIndex < listGetItemData.size()) MakeItem(listGetItemData[curItemIndex++]);
  Vec3 place = StartPosition();
  // Place the cards side by side, in the order that they already have: the newest stands first.
  for (const Ref<UI_ResultGetItemSlot>& card : listItemObjects) {
    place.x += itemMoveValue;
    card->StopTweenPos();
    card->Object().SetLocalPosition(place);
  }
}

void UI_ResultGetItem::StartMoveItem() {
  if (isSkip) return;
  for (const Ref<UI_ResultGetItemSlot>& card : listItemObjects) card->MoveTween();
}

Vec3 UI_ResultGetItem::StartPosition() const {
  const std::size_t count = listGetItemData.size();
  return (count == 1 ? startPos_oneItem : count == 2 ? startPos_twoItem : startPos_manyItem)->LocalPosition();
}

void UI_ResultGetItem::MakeItem(const ResultItemData& data) {
  const Ref<UI_ItemObjectSlot> slot = UI_ItemObjectSlot::MakeUnder(scrollGrid->Object(), ItemSlotSize::Big);
  if (!slot) return;
  SceneObject& card = slot->Object();
  card.SetLocalPosition(StartPosition());
  card.SetLocalScale(Vec3(cardScale));
  auto& mover = card.Add<UI_ResultGetItemSlot>();
  mover.InitGetItemSlot(itemMoveValue, tweenPosDuration, isSkip);
  listItemObjects.insert(listItemObjects.begin(), mover);
  if (data.item_info) slot->ShowCard(data.item_info);
}
