/*
 * Keeps the hero's titles and a stored list of those that he hasn't looked at. InitTitleData takes
 * over the whole list without marking anything, whereas SetTitleData adds gained titles and marks
 * each as new. The marks are read from storage at each call and written back whole, so there is no
 * second copy to keep in step.
 */
#include "player/account/nick_title_data.h"

#include "player/changes.h"
#include "player/seen_numbers.h"
#include "protocol/hero/hero_look.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/character_tables.h"
#include "tables/table_manager.h"

namespace {

// Ids of the titles that the player hasn't seen yet.
SeenNumbers NewTitles() {
  return {"newTitles", KeyOwner::Hero};
}

// Makes a test for ids. An id that the table lacks belongs to no grade, so clearing by grade
// leaves it marked.
auto IsOf(std::int32_t grade) {
  return [grade](std::int32_t id) {
    const auto* title = TableManager::instance->tableDataBaseTitle.GetData(id);
    return title && title->grade == grade;
  };
}

} // namespace

void NickTitleData::InitTitleData(const Receive_TitleInfo& titles) {
  title_info = std::make_shared<Receive_TitleInfo>(titles);
  equip_id = static_cast<std::int32_t>(titles.cur_title);
}

void NickTitleData::SetTitleData(const Receive_TitleGetNotify& gained) {
  // A gain may arrive before the full list, so start with an empty one.
  if (!title_info) title_info = std::make_shared<Receive_TitleInfo>(WorldMap_SM_Protocol::SM_TITLE_INFO);
  for (const auto id : gained.listTitles) {
    // A title that he already has isn't marked again if the server repeats the message.
    if (std::ranges::count(title_info->listTitles, id) > 0) continue;
    title_info->listTitles.push_back(id);
    SetAddNewTitle(static_cast<std::int32_t>(id));
  }
  NotifyChanged(Change::Titles);
}

void NickTitleData::EquipTitle(const Receive_TitleChange& change) {
  equip_id = static_cast<std::int32_t>(change.title_id);
}

void NickTitleData::SetAddNewTitle(std::int32_t id) {
  auto marked = NewTitles().Get();
  if (!TableManager::instance->tableDataBaseTitle.GetData(id) || std::ranges::count(marked, id) > 0) return;
  marked.push_back(id);
  NewTitles().Set(marked);
}

void NickTitleData::ClearNewTitle() {
  NewTitles().Set({});
}

void NickTitleData::ClearNewTitle(std::int32_t grade) {
  auto marked = NewTitles().Get();
  // Writes to storage only if a mark was removed.
  if (std::erase_if(marked, IsOf(grade)) > 0) NewTitles().Set(marked);
}

bool NickTitleData::CheckNewTitle() const {
  return !NewTitles().Get().empty();
}

bool NickTitleData::CheckNewTitle_Grade(std::int32_t grade) const {
  return std::ranges::any_of(NewTitles().Get(), IsOf(grade));
}
