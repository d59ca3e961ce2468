/*
 * Holds the steps of a result that show rewards, a single text and the stars. The equipment step
 * filters the rewards into a queue and offers one piece at a time: isPlaying stops the queue while
 * the popup is open, and the popup's finished event releases it through EndEquipItem. When the
 * queue has run out, the step deactivates itself.
 */
#include "stage/results/reward_steps.h"

#include "core/sound/sound_manager.h"
#include "engine/widgets/label.h"
#include "gear/items/ui_get_high_rank_item.h"
#include "player/account/user_info.h"
#include "player/items/base_items.h"
#include "player/items/item_info.h"
#include "player/items/item_rows.h"

COMPONENT(UI_ResultGetHighRank);
COMPONENT(UI_ResultOneInfo);
COMPONENT(UI_ResultStar);

void UI_ResultGetHighRank::Describe(Kind<UI_ResultGetHighRank>& kind) {
  kind.Extends<TimedStep>();
  kind.Member("ui_changehighItem", &UI_ResultGetHighRank::ui_changehighItem);
  kind.Member("startVisibleTime", &UI_ResultGetHighRank::startVisibleTime);
  kind.Operation("EndEquipItem", &UI_ResultGetHighRank::EndEquipItem);
}

void UI_ResultGetHighRank::OnCreate() {
  if (ui_changehighItem) ui_changehighItem->changehighRankFinished.Add(*this, [this] { EndEquipItem(); });
}

void UI_ResultGetHighRank::SetData(const SharedItems& rewards) {
  listEquipItems.clear();
  for (const SharedItem& item : rewards) {
    if (item && item->equip_item &&
        CanBeWorn(item->GetTableID(), UserInfo::instance().Account().LeaderCharater))
      listEquipItems.push_back(item->equip_item);
  }
}

void UI_ResultGetHighRank::SequenceUpdate() {
  // The first offer waits for startVisibleTime, the later ones for visibleTime.
  if (isPlaying || currentSequenceComplete || !HasWaited(isStart ? startVisibleTime : visibleTime)) return;
  isStart = false;
  currentTime = 0;
  // The index moves on before the popup opens, so during an offer it already points to the next
  // piece. ArrangeList relies on this.
  if (!ShowEquipItem(visibleIndex++)) Deacitvate();
}

bool UI_ResultGetHighRank::ShowEquipItem(std::size_t index) {
  if (index >= listEquipItems.size()) {
    EndEquipItem();
    return false;
  }
  // An entry that ArrangeList has emptied counts as handled: isPlaying stays false, and the next
  // entry follows after the usual wait.
  if (!ui_changehighItem || !listEquipItems[index]) return true;
  // Set these first, because the popup closes at once if the item isn't better.
  isPlaying = true;
  exchangeItem = listEquipItems[index];
  ui_changehighItem->ShowPopupGroup(true);
  ui_changehighItem->InitHighRankItem(exchangeItem);
  return true;
}

void UI_ResultGetHighRank::ShowEquipItem_Tooltop() const {
  if (ui_changehighItem) ui_changehighItem->ShowTooltipStatUp(true);
}

void UI_ResultGetHighRank::ArrangeList() {
  if (!exchangeItem) return;
  // A piece without a main ability is rated by the value of a default StatV.
  const auto strength = [](const BaseEquipItem& piece) { return piece.MainAbility.value_or(StatV()).Value; };
  for (std::size_t i = visibleIndex; i < listEquipItems.size(); ++i) {
    auto& piece = listEquipItems[i];
    // Compares only pieces of the same type, and an equal one goes too: after an offer of strength
    // 120, pieces of 100 and 120 are dropped and one of 130 stays. They are reset rather than
    // erased, so that visibleIndex still fits the list.
    if (piece && piece->EquipType == exchangeItem->EquipType && strength(*piece) <= strength(*exchangeItem))
      piece.reset();
  }
}

void UI_ResultGetHighRank::EndEquipItem() {
  isPlaying = false;
  if (ui_changehighItem) ui_changehighItem->ShowPopupGroup(false);
}

void UI_ResultOneInfo::Describe(Kind<UI_ResultOneInfo>& kind) {
  kind.Extends<TimedStep>();
  kind.Widget("LabelValue", &UI_ResultOneInfo::label);
}

void UI_ResultOneInfo::SetData(const std::string& value) {
  label->SetText(value);
}

void UI_ResultOneInfo::SequenceUpdate() {
  if (HasWaited(visibleTime)) Deacitvate();
}

void UI_ResultStar::OnEnable() {
  SoundManager::Play(SoundDefine::FX::STAGECLEAR_APPEAR_STAR);
}
