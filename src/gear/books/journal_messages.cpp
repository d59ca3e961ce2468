// Server answers about the item journal. They are handled even if its window has been closed.
#include "gear/books/journal_data.h"
#include "net/packet_handlers.h"
#include "player/account/unseen_gains.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "protocol/items/collections.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/collection_tables.h"
#include "tables/rows/kinds/wealth_type.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"

namespace {

using enum WorldMap_SM_Protocol;

UI_JournalItemBookData& Journal() {
  return ThisHero().Of<UI_JournalItemBookData>();
}

// Removes the handed over equipment and books. The server sends the new amounts of stacks in other messages.
void Register(const CSPACKET_ITEMBOOKINFO& entry, const std::vector<std::uint64_t>& taken) {
  // The new count must be stored before the notice is chosen: GetGroupItemDataRemainRegisterValue
  // below then returns 0 if this answer has filled the entry.
  Journal().SetRegistered(entry);
  for (const std::uint64_t id : taken) {
    // An id of 0 means no item. The answer to a single registration passes both its equipment id
    // and its skill book id, so either may be 0.
    if (id != 0) GameItem::instance->RemoveInventoryItemData(static_cast<std::int64_t>(id));
  }
  const auto* row =
      TableManager::instance->tableDataJournalItemList.GetDataTwoKey(static_cast<std::int32_t>(entry.index));
  // The mail notice needs a row with a mail path and a full entry. If 3 of 5 items are in, 2
  // remain and the general notice appears, as it does for an unknown index.
  const bool isPaidByMail =
      row && row->mailPath > 0 && Journal().GetGroupItemDataRemainRegisterValue(*row) == 0;
  ShowTooltipText(isPaidByMail ? "IDS_Collect_Notice_Post" : "IDS_Collect_Registered");
}

void TakeReward(const ReceiveItemBookAcceptGroupReward& answer) {
  Journal().SetRewarded(static_cast<std::int32_t>(answer.gGroupID));
  const auto& wealth = answer.listWealths;
  // Only the first wealth decides the notice. The empty test comes first because front() must not
  // be called on an empty list; an empty list and an amount of 0 both give kind 0.
  const auto kind =
      WealthType(wealth.empty() || wealth.front().add_value == 0 ? 0 : wealth.front().wealth_id);
  if (kind == WealthType::StatPoint) {
    NoteGain(&UnseenGains::statPoints, true);
    return ShowTooltipText("IDS_Journal_ZoneResult_stat_msg");
  }
  if (kind == WealthType::SkillPoint) {
    NoteGain(&UnseenGains::skillPoints, true);
    return ShowTooltipText("IDS_Journal_ZoneResult_skill_msg");
  }
  ShowTooltipText("IDS_Collect_Rewarded");
}

// The lambdas call Journal() for each message instead of keeping a reference, so an answer goes to
// the data of the hero who is current when it arrives.
const PacketFamily family(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  handlers.On<ReceiveItemBookInfo>({SM_ITEMBOOK_INFO},
                                   [](const auto& info) { Journal().SetServerData(info); });
  handlers.On<ReceiveItemBookRegister>({SM_ITEMBOOK_REGISTER}, [](const auto& answer) {
    Register(answer.bookInfo, {answer.equipItemDBIdx, answer.skillBookItemDBIdx});
  });
  handlers.On<ReceiveItemBookRegisterMutli>({SM_ITEMBOOK_REGISTER_MULTI}, [](const auto& answer) {
    Register(answer.bookInfo, answer.listItemDBIdx);
  });
  handlers.On<ReceiveItemBookAcceptGroupReward>({SM_ITEMBOOK_ACCEPT_GROUP_REWARD}, TakeReward);
});

} // namespace
