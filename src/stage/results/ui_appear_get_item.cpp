#include "stage/results/ui_appear_get_item.h"

#include "core/sound/sound_manager.h"
#include "engine/animation/tween.h"
#include "gear/items/ui_item_object_slot.h"
#include "player/items/item_info.h"
#include "player/items/small_item_records.h"
#include "stage/results/ui_result_get_item.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_AppearGetItem);

namespace {

constexpr int rareGrade = 5;
constexpr float rareDelay = 1, pauseAfterItem = 0.7f;

} // namespace

void UI_AppearGetItem::Describe(Kind<UI_AppearGetItem>& kind) {
  kind.Extends<UI_Sequence>();
  kind.Member("fx_normal", &UI_AppearGetItem::fx_normal);
  kind.Member("fx_rare", &UI_AppearGetItem::fx_rare);
  kind.Member("ui_getItem", &UI_AppearGetItem::ui_getItem);
  kind.Member("destPos_oneItem", &UI_AppearGetItem::destPos_oneItem);
  kind.Member("destPos_twoItem", &UI_AppearGetItem::destPos_twoItem);
  kind.Member("destPos_manyItem", &UI_AppearGetItem::destPos_manyItem);
  kind.Member("visibleTime", &UI_AppearGetItem::visibleTime);
  kind.Operation("EndReverse", &UI_AppearGetItem::EndReverse);
  kind.Operation("NextPlaySlot", &UI_AppearGetItem::NextPlaySlot);
}

void UI_AppearGetItem::OnCreate() {
  tweenPos = Object().Get<PositionTween>();
  tweenScale = Object().Get<ScaleTween>();
  originalTweenDelay = tweenPos->delay;
  itemSlot = UI_ItemObjectSlot::MakeUnder(Object(), ItemSlotSize::Big);
  SetShown(itemSlot, false);
}

void UI_AppearGetItem::OnEnable() {
  ui_getItem->StartMoveItem();
}

void UI_AppearGetItem::SetSequenceTime(float waitTime, float orderTime) {
  completedWait = waitTime;
  if (visibleTime <= 0) visibleTime = orderTime;
}

void UI_AppearGetItem::SetData(const SharedItems& items, const Statuses& /*statuses*/, bool /*isClear*/) {
  std::vector<ResultItemData> shown;
  for (const SharedItem& item : items) {
    const ResultItemData data(item);
    if (data.itemType == -1) continue;
    shown.push_back(data);
    listGetItemData.push_back(item);
  }
  ui_getItem->SetData(shown);
}

void UI_AppearGetItem::Activate() {
  if (!currentSequenceComplete) SetShown(ui_getItem, true);
}

void UI_AppearGetItem::SequenceUpdate() {
  if (currentSequenceComplete || !HasWaited(visibleTime) || isPlaying) return;
  if (visibleIndex >= listGetItemData.size()) return Deacitvate();
  isPlaying = true;
  currentTime = 0;
  StartItem(listGetItemData[visibleIndex++]);
}

void UI_AppearGetItem::StartItem(const SharedItem& item) {
  ResetTweens();
  itemSlot->ShowCard(item);
  const bool rare = item->GetProductType() == ProductType::Equip && item->grade >= rareGrade;
  SetShown(fx_normal, true);
  SetShown(fx_rare, rare);
  SoundManager::Play(rare ? SoundDefine::FX::STAGECLEAR_APPEAR_RARE_ITEM
                          : SoundDefine::FX::STAGECLEAR_APPEAR_NORMAL_ITEM);
  Object().SetActive(true);
  tweenPos->delay = tweenScale->delay = originalTweenDelay + (rare ? rareDelay : 0);
  tweenPos->Restart();
  tweenScale->Restart();
}

void UI_AppearGetItem::ResetTweens() {
  const std::size_t count = listGetItemData.size();
  Object().SetPosition((count == 1   ? destPos_oneItem
                        : count == 2 ? destPos_twoItem
                                     : destPos_manyItem)
                           ->Position());
  tweenPos->to = Object().LocalPosition();
  tweenPos->Reset();
  tweenScale->Reset();
  Object().SetActive(false);
}

void UI_AppearGetItem::EndReverse() {
  if (!isPlaying) return;
  CallLater("NextPlaySlot", pauseAfterItem);
  SetShown(fx_normal, false);
  SetShown(fx_rare, false);
  ResetTweens();
  ui_getItem->Activate();
}

void UI_AppearGetItem::Skip() {
  UI_Sequence::Skip();
  SetShown(itemSlot, false);
  SetShown(fx_normal, false);
  SetShown(fx_rare, false);
  SetShown(ui_getItem, true);
  ui_getItem->Skip();
}
