/*
 * Draws the rows of the monster book and turns a page's table row into text. A monster row carries
 * two components: UI_CollectionBookMonsterItem fills in the widgets and hands its place in the
 * list to the UI_CollectionBookListItem on the same object. That one passes the place back to
 * UI_CollectionBook::instance when a button is touched, as it does for areas and their parts. The
 * text functions look up the page's stat on each call and keep nothing.
 */
#include "gear/books/ui_collection_book_list_item.h"

#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "engine/widgets/sprite.h"
#include "gear/books/ui_collection_book.h"
#include "player/items/game_item.h"
#include "tables/local_text.h"
#include "tables/rows/collection_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_CollectionBookListItem);
COMPONENT(UI_CollectionBookMonsterItem);

namespace {

constexpr float hundredth = 0.01f;

// Returns null if reward_index has no row; both callers check for that.
const TableDataStatusID* StatOf(const TableDataJournalStat& page) {
  return TableManager::instance->tableDataStatusID.GetData(page.reward_index);
}

std::string StatText(const TableDataJournalStat& page) {
  return BookStatName(page) + " " + BookValueText(page);
}

} // namespace

// TbInfo must be set. Reaching the cost is enough: with a cost of 10, a Value of 10 passes and 9
// doesn't.
bool CollectionBookInfo::LevelUpCheck() const {
  return Value >= TbInfo->journal_levelup_cost;
}

// Amounts are in hundredths of a percent unless the stat's type is "value": 150 becomes "1.5%", or
// "150" for a value. A page whose stat has no row shows the bare number too.
std::string BookValueText(const TableDataJournalStat& page) {
  const auto* stat = StatOf(page);
  if (stat && stat->type != "value")
    return Format("{0:#,##0.###}%", static_cast<float>(page.reward_count) * hundredth);
  return std::to_string(page.reward_count);
}

std::string BookStatName(const TableDataJournalStat& page) {
  const auto* stat = StatOf(page);
  return stat ? Text(stat->name_kor) : "";
}

// A journal_next_lv of 0 marks the last page, which shows "MAX" in place of its own level.
std::string BookLevelText(const TableDataJournalStat& page) {
  return page.journal_next_lv == 0 ? "MAX" : fmt::format("Lv.{}", page.journal_lv);
}

std::string BookMonsterName(const TableDataJournalStat& page) {
  return Text(page.journal_monster_name, GameItem::GetItemName(ProductType::MaterialItem, page.item_id));
}

void UI_CollectionBookListItem::Describe(Kind<UI_CollectionBookListItem>& kind) {
  using Self = UI_CollectionBookListItem;
  kind.Member("TYPE", &Self::TYPE);
  kind.Member("name", &Self::name);
  kind.Member("selected", &Self::selected);
  kind.Member("dot", &Self::dot);
  kind.Operation("ButtonClick", &Self::ButtonClick);
  kind.Operation("MoveButtonClick", &Self::MoveButtonClick);
  kind.Operation("LevelupButtonClick", &Self::LevelupButtonClick);
  kind.Operation("InfoButtonClick", &Self::InfoButtonClick);
}

void UI_CollectionBookListItem::ShowArea(int place, std::string_view text, bool isSelected, bool hasDot) {
  index = place;
  name->SetText(text);
  selected->SetActive(isSelected);
  dot->SetActive(hasDot);
}

// ShowArea doesn't set TYPE, so it has to be in place beforehand. Rows of other types ignore the
// touch.
void UI_CollectionBookListItem::ButtonClick() {
  if (TYPE == CollectionBookItemType::AREA) UI_CollectionBook::instance->AreaListItemClick(index);
  if (TYPE == CollectionBookItemType::SUB_AREA) UI_CollectionBook::instance->SubAreaListItemClick(index);
}

void UI_CollectionBookListItem::MoveButtonClick() {
  UI_CollectionBook::instance->MoveClick(index);
}

void UI_CollectionBookListItem::LevelupButtonClick() {
  UI_CollectionBook::instance->LevelUpClick(index);
}

void UI_CollectionBookListItem::InfoButtonClick() {
  UI_CollectionBook::instance->OpenMonsterInfo(index);
}

void UI_CollectionBookMonsterItem::Describe(Kind<UI_CollectionBookMonsterItem>& kind) {
  using Self = UI_CollectionBookMonsterItem;
  kind.Widget("txt_Name", &Self::name);
  kind.Widget("IconBG/Icon", &Self::icon);
  kind.Widget("Gauge", &Self::gauge);
  kind.Widget("Gauge/txt_Value", &Self::count);
  kind.Widget("img_Grade", &Self::grade);
  kind.Widget("txt_ItemCount", &Self::held);
  kind.Widget("Info", &Self::info);
  kind.Widget("Info/txt_Level_0", &Self::levelNow);
  kind.Widget("Info/txt_Stat_0", &Self::statNow);
  kind.Widget("Info/txt_Level_1", &Self::levelNext);
  kind.Widget("Info/txt_Stat_1", &Self::statNext);
  kind.Widget("MaxInfo", &Self::maxInfo);
  kind.Widget("MaxInfo/txt_Level", &Self::lastLevel);
  kind.Widget("MaxInfo/txt_Stat", &Self::lastStat);
  kind.Widget("MaxInfo/btn_Gift/img_Gift", &Self::giftIcon);
  kind.Widget("MaxInfo/btn_Gift/txt_Gift", &Self::gift);
  kind.Widget("MaxInfo/ItemName", &Self::giftName);
  kind.Widget("btn_LevelUp", &Self::levelUp);
  kind.Widget("btn_LevelUp/Label", &Self::action);
}

void UI_CollectionBookMonsterItem::Show(int place, const CollectionBookInfo& page) {
  const TableDataJournalStat& row = *page.TbInfo;
  // The handlers of the row's buttons are in this other component, which must know the page's
  // place before a touch.
  Object().Get<UI_CollectionBookListItem>()->ShowMonster(place);
  name->SetText(BookMonsterName(row));
  CommonMethod::SetSprite(icon, GameItem::GetIconSpritePath(ProductType::MaterialItem, row.item_id));
  grade->SetName(fmt::format("Icon_Raid_Rank_0{}", row.Rank_Type));
  // The souls in a page can exceed the cost, so the share is capped: 15 souls at a cost of 10 fill
  // the gauge to 1.0, while the text still says "15/10".
  gauge->SetValue(std::min(Share(page.Value, std::int64_t{row.journal_levelup_cost}), 1.0f));
  count->SetText(fmt::format("{}/{}", page.Value, row.journal_levelup_cost));
  const int souls = GameItem::instance->GetItemAmount_UniqueID(row.item_id);
  held->SetText(fmt::format("x{}", souls));
  // Souls in the bag can be put into the page, and souls already in it can pay for a level. Either
  // is enough to allow the button.
  levelUp->Allow(souls > 0 || page.LevelUpCheck(), "IDS_WhyNot_Souls");

  // journal_next_lv is the id of the next page's row, not a level number. Without such a row this
  // is the last page, and MaxInfo replaces Info.
  const auto* next = TableManager::instance->tableDataJournalStat.GetData(row.journal_next_lv);
  info->SetActive(next != nullptr);
  maxInfo->SetActive(!next);
  std::string_view key = "IDS_LevelUp_Msg_LevelUp";
  if (next) {
    levelNow->SetText(BookLevelText(row));
    statNow->SetText(StatText(row));
    levelNext->SetText(BookLevelText(*next));
    // Only the value, since statNow already names the stat.
    statNext->SetText(BookValueText(*next));
  } else {
    key = "IDS_Shop_Package_Get_Btn_1";
    lastLevel->SetText(BookLevelText(row));
    lastStat->SetText(StatText(row));
    const ProductType type{row.item_type};
    CommonMethod::SetSprite(giftIcon, GameItem::GetIconSpritePath(type, row.request_reward_index));
    gift->SetText(fmt::format("x{}", row.request_reward_count));
    giftName->SetText(GameItem::GetItemName(type, row.request_reward_index));
  }
  // With 7 of 10 souls the button offers to put more in. With 10 it offers the new level or, on
  // the last page, the item.
  action->SetText(Text(page.LevelUpCheck() ? key : "IDS_GuildWar_Msg_UseAmountTitle"));
}
