// The button that collects all: puts all souls of the bag into the monster book, one request at a time, then
// levels up all pages that are ready.
#include "core/helpers/widgets_by_path.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "gear/books/ui_collection_book.h"
#include "player/items/game_item.h"
#include "tables/local_text.h"
#include "tables/rows/collection_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/popups/answer_to.h"
#include "ui/popups/questions.h"
#include "ui/widgets/dim_button.h"

namespace {

// Returns the ids of all souls in the bag that fit into a page of the monster book.
std::vector<std::int32_t> SoulsInBag() {
  const auto pages = TableManager::instance->tableDataJournalStat.GetDatas();
  std::vector<std::int32_t> souls;
  for (const SharedItem& soul : GameItem::instance->GetFindItems_Kind(ItemCategory::ETC, ItemKind::JOURNAL)) {
    if (std::ranges::count(pages, soul->GetTableID(), &TableDataJournalStat::item_id) > 0)
      souls.push_back(soul->GetTableID());
  }
  return souls;
}

// Removes the last element and returns it.
template <class T>
T Next(std::vector<T>& waiting) {
  const T next = waiting.back();
  waiting.pop_back();
  return next;
}

} // namespace

void UI_CollectionBook::AllRegistClick() {
  const auto begin = [this] {
    isRegisteringAll = true;
    haveCollectionItemList = SoulsInBag();
    pagesToRise.clear();
    for (const CollectionBookInfo& page : collectionBooks) {
      if (page.LevelUpCheck()) pagesToRise.push_back(page.TbInfo);
    }
    ShowTooltipText("IDS_AutoItem_Summit");
    SendRegisterAll();
  };
  CommonMethod::CreateEventOpenTitlePopup_OneBtn({.title = Text("IDS_Button_CollectAll"),
                                                  .text = Text("IDS_Message_Dogam_Start"),
                                                  .onYes = AnswerTo(*this, begin)});
}

void UI_CollectionBook::SendRegisterAll() {
  const std::size_t left = haveCollectionItemList.size() + pagesToRise.size();
  CommonMethod::UpdateUILabel(registerAllButton->Object(), "Label",
                              Text("IDS_Button_CollectLeft", std::to_string(left)));
  if (!haveCollectionItemList.empty()) return UseSouls(Next(haveCollectionItemList));
  if (!pagesToRise.empty()) return AskLevelUp(*Next(pagesToRise));
  EndRun();
  SoundManager::Play(SoundDefine::FX::MONSTER_BOOK_LEVEL_UP);
  ShowTooltipText("IDS_sysMessage_Dogam_Finish");
}

void UI_CollectionBook::EndRun() {
  isRegisteringAll = false;
  CommonMethod::UpdateUILabel(registerAllButton->Object(), "Label", Text("IDS_Button_CollectAll"));
}
