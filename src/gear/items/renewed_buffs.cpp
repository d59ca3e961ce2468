/*
 * Uses an item again when its buff has run out. RenewBuff looks up the item by the buff, checks
 * the option, the bag and the player's choice, and queues it in one lasting BuffRenewal. The
 * routine there works through the queue from the front, so an item that has to wait also holds up
 * those behind it.
 */
#include "gear/items/renewed_buffs.h"

#include "core/helpers/lasting_instance.h"
#include "core/settings/game_option.h"
#include "gear/bag/ui_char_management.h"
#include "gear/items/ui_popup_etc_item_info.h"
#include "gear/items/use_item.h"
#include "net/ask_once.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"

namespace {

constexpr double secondsBetweenUses = 0.5;

// Uses the waiting items one after the other, each as soon as no buff of its group is active. Continues in
// all scenes.
class BuffRenewal : public Component {
 public:
  static void Describe(Kind<BuffRenewal>&) {}

  void Add(std::int32_t item) {
    if (std::ranges::count(waiting, item) > 0) return;
    waiting.push_back(item);
    // Starts the routine for the first entry alone. While the list isn't empty, the running
    // routine picks up later entries, so two never run at once.
    if (waiting.size() == 1) StartRoutine(UseWaiting());
  }

 private:
  Routine UseWaiting() {
    while (!waiting.empty()) {
      co_await Seconds(secondsBetweenUses);
      const std::int32_t item = waiting.front();
      // The item stays in front and is tried again half a second later while an earlier use is
      // unanswered or a buff of its group is active.
      if (IsAsked(WorldMap_CM_Protocol::CM_INVEN_COUNT_USE) || UI_CharManagement::CheckGroupBuffID(item))
        continue;
      AnnounceLast(item);
      UI_PopupEtcItemInfo::SendInvenCountUsePacket(item);
      waiting.erase(waiting.begin());
    }
  }

  std::vector<std::int32_t> waiting; // oldest first
};
COMPONENT(BuffRenewal);

bool Owns(std::int32_t item) {
  return GameItem::instance && !GameItem::instance->GetFindItemsFromTableID(item).empty();
}

} // namespace

bool CanBeRenewed(std::int32_t item) {
  const auto buffs = TableManager::instance->tableDataBuffContinueDefine.GetDatas();
  return std::ranges::count(buffs, item, &TableDataBuffContinueDefine::materialID) > 0;
}

bool IsRenewed(std::int32_t item) {
  return ThisAccount().Of<RenewedBuffs>().items.contains(item);
}

void RenewBuff(std::int32_t buff) {
  const auto options = GameOption::instance;
  const auto* row = TableManager::instance->tableDataBuffContinueDefine.GetData(buff);
  if (!options || !options->isAutoBuffItem || !row || !Owns(row->materialID)) return;
  // Outside KW the player's choice isn't consulted.
  if (options->servermode == e_Server_Mode::KW && !IsRenewed(row->materialID)) return;
  LastingInstance<BuffRenewal>("BuffRenewal").Add(row->materialID);
}
