// Server answers about the monster book. They change the hero and his bag, whatever window is open.
#include "gear/books/ui_collection_book.h"
#include "net/ask_once.h"
#include "net/packet_handlers.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "protocol/items/collections.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/collection_tables.h"
#include "tables/rows/kinds/wealth_type.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"

namespace {

using enum WorldMap_SM_Protocol;

// Raises the hero's stat by the difference between the new page and the one before it.
void RaiseHero(std::uint32_t newPage) {
  const auto pages = TableManager::instance->tableDataJournalStat.GetDatas();
  const auto* page = TableManager::instance->tableDataJournalStat.GetData(static_cast<std::int32_t>(newPage));
  const auto before = std::ranges::find_if(
      pages, [newPage](const auto* row) { return std::cmp_equal(row->journal_next_lv, newPage); });
  if (page && before != pages.end())
    UserInfo::instance().UpdateCharacter_MonsterBookStat(page->reward_index,
                                                         page->reward_count - (*before)->reward_count);
}

void HandleLevelUp(const Receive_MonsterBookLevelup& risen) {
  SharedItems exchanged; // items that the last page gives for souls
  GameItem::instance->AddInventoryItemData(risen.m_listEquips, &exchanged);
  GameItem::instance->AddInventoryItemData(risen.m_listCosts, &exchanged);
  // If the items for the souls come by mail, `exchanged` is empty. Then the page has stayed if the answer
  // names the page of the request.
  const auto* asked = Asked<PageLevelUp>();
  const bool stays = !exchanged.empty() || (asked && std::cmp_equal(asked->page, risen.m_sBookInfo.nIndex));
  if (!stays) RaiseHero(risen.m_sBookInfo.nIndex);
  if (UI_CollectionBook::instance)
    UI_CollectionBook::instance->ChangeCollectionBooklistItemInfo(
        risen.m_sBookInfo, exchanged.empty() ? nullptr : exchanged.front());
}

void HandleReward(const Receive_MonsterbookAcceptGroupReward& reward) {
  GameItem::instance->AddInventoryItemData(reward.m_listEquips, reward.m_listCosts, reward.m_listBooks);
  if (UI_CollectionBook::instance) UI_CollectionBook::instance->GroupRewardSuccess(reward.m_nGroupID);
  const bool hasGoods =
      !reward.m_listEquips.empty() || !reward.m_listCosts.empty() || !reward.m_listBooks.empty();
  if (reward.m_listWealths.empty() && hasGoods) return ShowTooltipText("SysMsg_Acquire_item");
  const WealthType first =
      reward.m_listWealths.empty()
          ? WealthType::SkillPoint
          : WealthType{static_cast<std::int32_t>(reward.m_listWealths.front().wealth_id)};
  if (first == WealthType::StatPoint) ShowTooltipText("IDS_Journal_ZoneResult_stat_msg");
  if (first == WealthType::SkillPoint) ShowTooltipText("IDS_Journal_ZoneResult_skill_msg");
}

const PacketFamily monsterBook(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  handlers.On<Receive_MonsterBookInfo>({SM_MONSTERBOOK_INFO}, [](const auto& received) {
    if (UI_CollectionBook::instance) UI_CollectionBook::instance->MonsterDataLoadSuccess(received);
  });
  handlers.On<Receive_MonsterBookItemUse>({SM_MONSTERBOOK_ITEM_USE}, [](const auto& used) {
    if (!UI_CollectionBook::instance) return;
    if (UI_CollectionBook::instance->TurnsPage(used.m_sInfo)) RaiseHero(used.m_sInfo.nIndex);
    UI_CollectionBook::instance->ChangeCollectionBooklistItemInfo(used.m_sInfo, nullptr);
  });
  handlers.On<Receive_MonsterBookLevelup>({SM_MONSTERBOOK_LEVELUP}, HandleLevelUp);
  handlers.On<Receive_MonsterbookAcceptGroupReward>({SM_MONSTERBOOK_ACCEPT_GROUP_REWARD}, HandleReward);
});

} // namespace
