/*
 * Queues what the hero gains and hands it to free entries, one item and one gain per frame.
 * DropWealth and DropItem fill the queues and start a routine unless one is running; the routine
 * ends when its queue is empty. If all entries are in use, the front of the queue waits for the
 * next frame. Gold and rubies use neither queue and are announced by notices.
 */
#include "world/windows/drop_panel.h"

#include "core/events/notices.h"
#include "core/helpers/saturated.h"
#include "player/account/hero_exp.h"
#include "player/account/user_info.h"
#include "player/stats/number_texts.h"
#include "protocol/hero/hero.h"
#include "tables/local_text.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/popups/questions.h"

namespace {

// Shows a notice, unless a window is open: the notice would cover its buttons.
void Notify(std::string_view key, std::int32_t amount) {
  if (amount == 0 || IsAnythingOpen()) return;
  CommonMethod::CreateEventOpenSystemNotice(Text(key, CommonMethod::GetCommaText(amount)));
}

} // namespace

void DropPanel::OnCreate() {
  expEntryPool = Object().GetAllBelow<UI_WorldMap_FieldDrop_Exp>(true);
  itemEntryPool = Object().GetAllBelow<UI_WorldMap_FieldDrop_Item>(true);
}

// While the panel is hidden, the gain only joins the queue. A later gain that arrives while it is
// shown starts the routine, which then works through everything that waits.
void DropPanel::DropWealth(WealthType type, std::int64_t value) {
  if (value == 0) return;
  gainedWealthQueue.push_back({type, value});
  if (!showExp && Object().Shown()) StartRoutine(DropExp());
}

Routine DropPanel::DropExp() {
  // Set before the first wait, so that another gain in the same frame doesn't start a second
  // routine.
  showExp = true;
  while (!gainedWealthQueue.empty()) {
    if (const auto free = GetExpUI()) {
      free->SetWealthPoint(gainedWealthQueue.front());
      gainedWealthQueue.pop_front();
      // Every line is told, not just the new one: the new text takes the first row while the older
      // lines make room.
      for (const auto& line : expEntryPool) line->ActionStart();
    }
    // Also reached when no line is free. Without this wait the loop would never let the lines
    // finish.
    co_await NextFrame();
  }
  showExp = false;
}

void DropPanel::DropItem(std::int32_t itemID, ProductType itemType, const Vec3& position, bool isMyPosition) {
  if (!Object().Shown()) return;
  dropItemQueue.push_back({itemType, itemID, position, isMyPosition});
  if (!showItem) StartRoutine(DropItemRoutine());
}

Routine DropPanel::DropItemRoutine() {
  showItem = true;
  for (int shown = 0; !dropItemQueue.empty();) {
    if (const auto entry = GetDropItemUI()) {
      // Slots are used in turn: items 1 to 6 take indexes 0 to 5, and the seventh takes 0 again.
      // Each run of the routine starts over at 0.
      entry->SetIndex(shown++ % UI_WorldMap_FieldDrop_Item::slotCount);
      entry->SetItemData(dropItemQueue.front(), showItemTime);
      dropItemQueue.pop_front();
      entry->ShowDropItem();
    }
    co_await NextFrame();
  }
  showItem = false;
}

Ref<UI_WorldMap_FieldDrop_Exp> DropPanel::GetExpUI() const {
  const auto free = std::ranges::find_if(expEntryPool, [](const auto& line) { return line->IsFree(); });
  return free == expEntryPool.end() ? nullptr : *free;
}

Ref<UI_WorldMap_FieldDrop_Item> DropPanel::GetDropItemUI() const {
  const auto free = std::ranges::find_if(itemEntryPool, [](const auto& entry) { return !entry->isAction; });
  return free == itemEntryPool.end() ? nullptr : *free;
}

void DropPanel::DropGold(std::int32_t amount) {
  Notify("IDS_Notice2_GetGold", amount);
}

void DropPanel::DropRedRuby(std::int32_t amount) {
  Notify("IDS_Drop_RedRuby", amount);
}

void DropPanel::DropGreenruby(std::int32_t amount) {
  Notify("IDS_Drop_GreenRuby_Ch", amount);
}

// Clears the panel at once. A stopped routine never reaches the line that resets its flag, so the
// flags are reset here; otherwise no later gain or item could start a routine again.
void DropPanel::ReleaseAllReward() {
  StopAllRoutines();
  showItem = showExp = false;
  ForgetWaiting();
  for (const auto& line : expEntryPool) line->DeacitiveInfo();
  for (const auto& entry : itemEntryPool) entry->DeactiveItemInfo();
}

void DropPanel::ForgetWaiting() {
  dropItemQueue.clear();
  gainedWealthQueue.clear();
}

// Adds the reward to what the hero has, so call it once per reward. Experience is queued for
// display and also stored as a new total; the level is passed on unchanged.
void DropPanel::TakeRest(const Receive_Hero_RestGame_Reward& reward) {
  const auto exp = static_cast<std::int64_t>(reward.nExp);
  UserInfo::instance().AddGoods(WealthType::Gold, static_cast<std::int64_t>(reward.nGold));
  DropWealth(WealthType::EXP, exp);
  const CharacterStatus& status = UserInfo::instance().GetCurrentCharacterStatus();
  StoreExperience(status.Level, SaturatedSum(status.TotalExp, exp));
}

void DropPanel::CelebrateLevel() {
  CommonMethod::CreateEventControllInputLimitation(true, 0.5f);
  AlarmMessageManager::instance().Start_Alarm(eAlarmGroup::CENTER_LEVELUP, eDialogType::ONLY_TIME);
}
