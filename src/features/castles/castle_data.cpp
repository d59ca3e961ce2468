/*
 * Joins the castle table with the siege table to make the records that the castle windows list.
 */
#include "features/castles/castle_data.h"

#include "tables/local_text.h"
#include "tables/rows/guild_tables.h"
#include "tables/table_manager.h"

std::vector<CastleData> AllCastles() {
  const TableManager& tables = *TableManager::instance;
  std::vector<CastleData> castles;
  for (const TableDataBaseCastle* row : tables.tableDataBaseCastle.GetDatas()) {
    // A castle needs a row in both tables under the same id. One without siege data, or with
    // onoffdisplay 0, is left out, so a place in the result isn't a place in the table.
    const auto* siege = tables.tableDataBaseCastleBattle.GetData(row->reference_id);
    if (!siege || row->onoffdisplay == 0) continue;
    castles.push_back(
        {.regionCode = row->reference_id,
         .castleName = Text(siege->name),
         .castleDesc = Text(siege->desc),
         .success = {siege->successRewardGold, siege->successRewardExp, siege->successRewardGuildPoint},
         .fail = {siege->failRewardGold, siege->failRewardExp, siege->failRewardGuildPoint},
         .baseTenderMoney = row->baseAuctionGuildGold,
         .minTenderMoney = row->minAuctionGuildGold,
         .maxTenderMoney = row->maxAuctionGuildGold,
         .auctionFeesValue = row->auctionFeesValue});
  }
  return castles;
}
