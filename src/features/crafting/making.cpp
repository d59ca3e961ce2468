// Crafting the selected recipe: the checks before it, the request, and the results.
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/widgets/progress_bar.h"
#include "features/crafting/make_item_results.h"
#include "features/crafting/ui_normal_make_item.h"
#include "gear/bag/ui_popup_select_inven_item.h"
#include "gear/items/using_up.h"
#include "net/ask_once.h"
#include "net/ask_to_show.h"
#include "player/items/game_item.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/crafting_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/questions.h"
#include "ui/sequences/reveal.h"
#include "ui/widgets/price.h"

namespace {

// In seconds: how long the make button stays locked after a request, and how long the gauge takes
// to fill.
constexpr float answerTime = 5, gaugeTime = 50.0f / 60;

// Tells the player why he can't craft. Always returns false, for use at the end of a check.
bool Refuse(std::string_view text, std::string_view title) {
  CommonMethod::CreateEventOpenTitlePopup_OneBtn({.title = Text(title), .text = Text(text)});
  return false;
}

} // namespace

// Stops at the first check that fails, so the player sees one popup even if several things are
// missing.
bool UI_NormalMakeItem::IsReady() {
  if (!hasMaterials) return Refuse("IDS_NMake_Fail Desc", "IDS_NMake_Failpop");
  if (!cost->CanPay()) return Refuse("IDS_MakeItem_Gold_Fail_Desc", "IDS_MakeItem_Gold_Fail_Title");
  if (GameItem::instance->GetInvenSizePercent() >= 100)
    return Refuse("IDS_MakeItem_inven_Fail_Desc", "IDS_MakeItem_inven_Fail_Title");
  // Each text belongs to the rune at the same index, so this array needs an entry for every rune.
  constexpr std::array missing{"IDS_NMake_EmptyShield", "IDS_NMake_EmptyRate", "IDS_NMake_EmptyRate_2"};
  for (std::size_t i = 0; i < runes.size(); ++i) {
    // One rune is needed for each crafted item: with itemCount 5 and 4 runes of a chosen kind, the
    // check refuses. Runes that aren't in use are skipped.
    if (runes[i].isUsed && GameItem::instance->GetItemAmount_UniqueID(RuneId(i)) < itemCount)
      return Refuse(missing[i], "IDS_NMake_Emptypop");
  }
  return true;
}

void UI_NormalMakeItem::ItemMake() {
  if (isMakeButtonLocked || !recipe || itemCount < 1 || !IsReady()) return;
  SendRecipe();
}

// Sends the request. From the equipment and books that the player has chosen, uses only as many as needed.
void UI_NormalMakeItem::SendRecipe() {
  Request_MakeItem request(WorldMap_CM_Protocol::CM_MAKE_ITEM);
  request.m_nID = static_cast<std::uint32_t>(recipe->reference_id);
  request.m_nValue = static_cast<std::uint32_t>(itemCount);
  request.m_nUseProtectItem = runes[0].isUsed;
  request.m_nUserSuccessItem = runes[1].isUsed;
  request.m_nUserSuccessItem2 = runes[2].isUsed;
  SharedItems used;
  for (std::size_t i = 0; i < recipe->Material_idx.size(); ++i) {
    // For a value of 2 and an itemCount of 3, needed starts at 6. The first six matching items are
    // taken and a seventh is skipped. The table id is compared first, so other items don't lower
    // the count.
    int needed = recipe->Material_value[i] * itemCount;
    for (const SharedItem& item : UI_PopupSelectInvenItem::GetSavedSelectedItems()) {
      if (item->GetTableID() != recipe->Material_idx[i] || needed-- <= 0) continue;
      request.Select(item->GetProductType(), static_cast<std::uint64_t>(item->GetUniqueID()));
      used.push_back(item);
    }
  }
  // The request goes out only from this callback. It is captured by copy because the local
  // variable is gone by the time the callback may run. The button locks only if AskOnce returns
  // true.
  AskToUseUp(used, AnswerTo(*this, [this, request] {
               if (AskOnce(request, NoCallbacks())) Lock(answerTime);
             }));
}

void UI_NormalMakeItem::Lock(float seconds) {
  // Stops the running lock first, since its end would clear the flag too early. A lock renewed
  // after 3 seconds would otherwise end 2 seconds later instead of 5.
  lock.Stop();
  lock = StartRoutine(LockMakeButton(seconds));
}

Routine UI_NormalMakeItem::LockMakeButton(float seconds) {
  isMakeButtonLocked = true;
  co_await Seconds(seconds);
  isMakeButtonLocked = false;
}

void UI_NormalMakeItem::ItemMakeSuccess(const Receive_MakeItem& made) {
  // Keeps a copy because ShowResults reads it only after the gauge animation, when the message may
  // no longer exist.
  resultData = made;
  making->Play(GaugeAnimation(), [this] {
    making->Object().SetActive(false);
    SoundManager::Play(SoundDefine::FX::IMPACT_MAKE_FINISH);
    ShowResults();
  });
}

Routine UI_NormalMakeItem::GaugeAnimation() {
  SoundManager::Play(SoundDefine::FX::IMPACT_MAKE_DOING);
  // Adds up frame times, so the duration of 50/60 second doesn't depend on the frame rate. The
  // last value set is just below 1.
  for (float time = 0; time < gaugeTime; time += Time().delta) {
    gauge->SetValue(time / gaugeTime);
    co_await NextFrame();
  }
}

void UI_NormalMakeItem::ShowResults() {
  // Uses the id from the answer instead of the selection. If the table doesn't know it, the popup
  // is left out, but the selection and the limits are still refreshed.
  const auto* made =
      TableManager::instance->tableDataNormalMakeItem.GetData(static_cast<std::int32_t>(resultData.nID));
  if (made) results->MakeResutPopupOn(*made, resultData.listResult);
  Select(selected);
  AskToShow(*this, Request_MakeItemLimitInfo(WorldMap_CM_Protocol::CM_MAKE_ITEM_LIMIT_INFO));
}

// Runs when the results popup closes. The routine is stopped before the flag is cleared; if it
// went on, it could unlock the button in the middle of a later lock.
void UI_NormalMakeItem::ClosePopup() {
  lock.Stop();
  isMakeButtonLocked = false;
  SelectItem();
}
