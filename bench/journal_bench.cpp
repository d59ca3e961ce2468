/*
 * Measures loading a bag of 1,000 pieces together with the journal's red dot check, where an empty
 * journal is the baseline for one of 2,000 entries. FillJournal writes a table to the temporary
 * folder and loads it into the TableManager, so MakeManagers must have run before it.
 */
#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>

#include "engine/scene/assets.h"
#include "engine/scene/frame.h"
#include "gear/books/journal_data.h"
#include "managers.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "protocol/items/collections.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/collection_tables.h"
#include "tables/table_manager.h"

namespace {

// This many entries, all for swords.
void FillJournal(int entries) {
  const auto path = std::filesystem::temp_directory_path() / "Journal.csv";
  std::ofstream table(path);
  table << "two_key,reference_id,itemType,itemId,itemLevel,itemEnchant,itemCount,rewardType,rewardId,"
           "rewardCount,"
           "mailPath\n";
  // The eight itemIDs and level 1 are also those of the bag below: entry 1 has 11012001, entry 8
  // has 11011001. Zero entries leave just the header.
  for (int i = 1; i <= entries; ++i) table << i << ",121,1," << 11011001 + i % 8 * 1000 << ",1,0,1,0,0,0,0\n";
  // Closing writes out the buffered rows before the parser reads the file.
  table.close();
  SetAssetFolders({path.parent_path().string(), "assets"});
  TableManager::instance->tableDataJournalItemList = TableParserTwokey<TableDataJournalItemList>("Journal");
  ThisHero().Of<UI_JournalItemBookData>().SetServerData(
      ReceiveItemBookInfo(WorldMap_SM_Protocol::SM_ITEMBOOK_INFO));
}

// The server sends a bag of 1,000 pieces, and the menu checks which of them the journal accepts.
void LoadBagAgainstJournal(benchmark::State& state) {
  SetAssetFolders({"assets"});
  MakeManagers();
  RunFrame(0.01); // the hub makes its windows again
  FillJournal(static_cast<int>(state.range(0)));
  std::vector<CSPACKET_EQUIPITEMINFO> pieces(1'000);
  for (std::size_t i = 0; i < pieces.size(); ++i) {
    pieces[i].uniqueID = i + 1;
    pieces[i].itemID = static_cast<std::uint32_t>(11011001 + i % 8 * 1000);
    pieces[i].level = 1;
  }
  for (auto _ : state) {
    UserInfo::instance().gameItem->InitEquipItemList(pieces);
    benchmark::DoNotOptimize(
        ThisHero().Of<UI_JournalItemBookData>().IsShowMainCategoryRedDotJournalItemBook({}));
  }
  Lifecycle::EndAll();
}
BENCHMARK(LoadBagAgainstJournal)->Arg(0)->Arg(2'000)->Unit(benchmark::kMillisecond);

} // namespace
