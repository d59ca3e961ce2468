/*
 * Shows the item journal as cards, one per group of the chosen subcategory, beside a panel with
 * either the total stats or the chosen entry's item. Choosing a category runs OnChoice, which
 * fixes the order of the cards in `shown`; ShowGroups then draws from that list. Touching an
 * entry's slot sets currentEntry and switches the panel to the item. The handlers change
 * isTotalStatsOpen or currentEntry and then call Refresh, so these two fields decide what the
 * panel shows. currentEntry must be set whenever the item panel is open.
 */
#include "gear/books/ui_journal_item_book_kw.h"

#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "gear/bag/ui_inven_tap.h"
#include "gear/bag/ui_popup_select_inven_item.h"
#include "gear/books/journal_rewards.h"
#include "gear/books/journal_window.h"
#include "gear/items/item_head.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/items/ui_item_options.h"
#include "gear/items/ui_item_status_info.h"
#include "gear/market/market_opening.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "tables/local_text.h"
#include "tables/rows/collection_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/menu/event_delegate.h"
#include "ui/menu/menu_guards.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(JournalEntrySlot);
COMPONENT(JournalStatRow);
COMPONENT(UI_DropItemRegion);
COMPONENT(UI_JournalItemBookCategoryListItemKW);
COMPONENT(UI_JournalItemBookKW);

using Card = UI_JournalItemBookCategoryListItemKW;

void JournalEntrySlot::Describe(Kind<JournalEntrySlot>& kind) {
  kind.Widget("Slot", &JournalEntrySlot::place);
  kind.Widget("spt_dimmed", &JournalEntrySlot::dimmedSprite);
  kind.Widget("spt_have", &JournalEntrySlot::haveSprite);
  kind.Widget("spt_select", &JournalEntrySlot::selectSprite);
}

// Names the slot after its entry, because the handler of a touch reads the entry's id from that name.
void JournalEntrySlot::Show(const UI_JournalItemBookData::GroupItemData& entry, bool isRegisterable,
                            bool isSelected) {
  // Made on the first call only, since the same object may later show another entry.
  if (!slot) slot = UI_ItemObjectSlot::MakeUnder(*place, ItemSlotSize::Small);
  slot->Object().name = std::to_string(entry.tableData->two_key);
  ShowWanted(*slot, *entry.tableData);
  // Entries stay dimmed until they are full; haveSprite marks those that can take an item right
  // now.
  dimmedSprite->SetActive(!entry.IsCompleted());
  haveSprite->SetActive(isRegisterable);
  selectSprite->SetActive(isSelected);
}

void Card::Describe(Kind<Card>& kind) {
  kind.Widget("Frame/Top/lbl_title", &Card::titleLabel);
  kind.Widget("Frame/Top/lbl_status", &Card::groupReward);
  kind.Widget("Frame/Top/btn_receive", &Card::receiveButton);
  kind.Widget("Frame/Top/btn_receive/Label", &Card::receiveLabel);
  kind.Widget("Frame/Bottom/ScrollView/Table", &Card::table);
  kind.Operation("OnClick_GroupReward", &Card::OnClick_GroupReward);
}

// Fills the card for one group. `selected` is compared by address, which works because entries are
// identified by their table rows; null leaves every slot unselected.
void Card::InitCategorySlotData(const TableDataJournalItem& group, const UI_JournalItemBookData& data,
                                const TableDataJournalItemList* selected) {
  // Remembered for the reward button, whose handler gets no arguments.
  tableId = group.reference_id;
  const UI_JournalItemBookData::GroupData& progress = data.GetGroupData(tableId);
  titleLabel->SetText(Text(group.groupDesc));
  groupReward->Show(group);
  receiveLabel->SetText(
      Text(progress.isComplete ? "IDS_Shop_Package_Get_Btn_2" : "IDS_Shop_Package_Get_Btn_1"));
  // If the reward can't be had, isComplete tells the two reasons apart: already received, or
  // entries still missing.
  receiveButton->Allow(progress.IsGetReward(),
                       progress.isComplete ? "IDS_WhyNot_Received" : "IDS_WhyNot_NotDone");
  entrySlots.Fill(progress.entries, "Prefabs/OutGame/OutGameEtc/UI_JournalItemBookSlot", *table,
                  [&](JournalEntrySlot& slot, const UI_JournalItemBookData::GroupItemData& entry) {
                    slot.Show(entry, data.IsRegisterable(*entry.tableData), entry.tableData == selected);
                  });
}

void Card::OnClick_GroupReward() {
  JournalWindow::AskForReward(tableId);
}

void JournalStatRow::Describe(Kind<JournalStatRow>& kind) {
  kind.Widget("Name", &JournalStatRow::name);
  kind.Widget("Amount", &JournalStatRow::amount);
}

// `stat` is a status id and must have a row. The name has a label of its own, so the amount's text
// is asked for without it.
void JournalStatRow::Show(std::int32_t stat, int value) {
  name->SetText(Text(TableManager::instance->tableDataStatusID.GetData(stat)->name_kor));
  amount->SetText(GameItem::GetItemOptionText(stat, static_cast<float>(value), {.name = false}));
}

void UI_DropItemRegion::Describe(Kind<UI_DropItemRegion>& kind) {
  kind.Widget("lbl_monster", &UI_DropItemRegion::monsterLabel);
  kind.Widget("lbl_region", &UI_DropItemRegion::regionLabel);
  kind.Operation("OnClick_Movebtn", &UI_DropItemRegion::OnClick_Movebtn);
}

// Goes from the link to the object on the map, and from there to the map through the object's
// reference_id. If the object has no row, both labels are blank; if only the map lacks one, the
// monster is still named.
void UI_DropItemRegion::Show(const TableDataDropLink& link) {
  // Kept for OnClick_Movebtn, which offers the way to this object.
  place = link.base_map_object_id;
  const auto* object = TableManager::instance->tableDataBaseMapObject.GetDataTwoKey(place);
  const auto* map = object ? TableManager::instance->tableDataBaseMap.GetData(object->reference_id) : nullptr;
  monsterLabel->SetText(object ? Text(object->name) : "");
  regionLabel->SetText(map ? Text(map->name) : "");
}

void UI_DropItemRegion::OnClick_Movebtn() {
  OfferWayTo(Text("IDS_MAP_Select_locate"), place, {}, 0);
}

void UI_JournalItemBookKW::Describe(Kind<UI_JournalItemBookKW>& kind) {
  using Self = UI_JournalItemBookKW;
  kind.Extends<JournalWindow>();
  kind.Widget("Panel_Body/Body/Right/ScrollView/Grid", &Self::itemSlotTable);
  kind.Widget("Panel_Body/Body/Right/Tabs", &Self::tabs);
  kind.Widget("Panel_Body/Body/Right/TotalStats/panel_totalstats", &Self::totalStatsPanel);
  kind.Widget("Panel_Body/Body/Right/TotalStats/panel_totalstats/ScrollView/Table", &Self::totalStatsTable);
  kind.Widget("Panel_Body/Body/itemInfo", &Self::itemInfoPanel);
  kind.Widget("Panel_Body/Body/itemInfo/Frame/Bg_Head", &Self::bgHead);
  kind.Widget("Panel_Body/Body/itemInfo/Frame/LB_ItemName", &Self::itemNameLabel);
  // The same object is bound twice: `status` fills in the equipment's values, and `equipInfo`
  // switches the whole block on and off.
  kind.Widget("Panel_Body/Body/itemInfo/Frame/Group_EquipInfo", &Self::status);
  kind.Widget("Panel_Body/Body/itemInfo/Frame/Group_EquipInfo", &Self::equipInfo);
  kind.Widget("Panel_Body/Body/itemInfo/Frame/OtherInfo", &Self::otherInfo);
  kind.Widget("Panel_Body/Body/itemInfo/Frame/OtherInfo/Item", &Self::itemPlace);
  kind.Widget("Panel_Body/Body/itemInfo/Frame/OtherInfo/Description", &Self::description);
  kind.Widget("Panel_Body/Body/itemInfo/Frame/SetItemOptionGroup", &Self::setOption);
  kind.Widget("Panel_Body/Body/itemInfo/Frame/Reward", &Self::reward);
  kind.Widget("Panel_Body/Body/itemInfo/Frame/Gauge", &Self::gauge);
  kind.Widget("Panel_Body/Body/itemInfo/Frame/Gauge/txt_Value", &Self::valueText);
  kind.Widget("Panel_Body/Body/itemInfo/Frame/btn_regist", &Self::registerButton);
  kind.Widget("Panel_Body/Body/itemInfo/Frame/btn_link", &Self::linkButton);
  kind.Widget("Panel_Body/Body/itemInfo/Frame/dropRegions", &Self::dropRegions);
  kind.Widget("Panel_Body/Body/itemInfo/Frame/dropRegions/ScrollView/Table", &Self::dropTable);
  kind.Operation("OnClick_Regist", &Self::OnClick_Regist);
  kind.Operation("OnClick_Market", &Self::OnClick_Market);
  kind.Operation("OnClick_Link", &Self::OnClick_Link);
  kind.Operation("OnClick_ItemInfo", &Self::OnClick_ItemInfo);
  kind.Operation("OnClick_TotalStats", &Self::OnClick_TotalStats);
}

void UI_JournalItemBookKW::OnCreate() {
  JournalWindow::OnCreate();
  instance = *this;
  tabs->InitTab("bg_tab_01_on", "bg_tab_01_off");
}

// Returns the first group of the category that was chosen last, or of the first one if the menu entry lacks
// it.
std::int32_t UI_JournalItemBookKW::FirstGroup() const {
  // lastCategory holds a groupCategory number, stored by OnChoice, so the search compares numbers
  // rather than table rows.
  const int last = lastCategory;
  const auto found = std::ranges::find_if(
      groups, [last](const JournalGroup& group) { return group.sub->groupCategory == last; });
  // Needs at least one group, as the fallback takes the front of the list.
  return (found == groups.end() ? groups.front() : *found).Id();
}

std::vector<JournalWindow::Line> UI_JournalItemBookKW::Lines() const {
  using enum UI_JournalItemBookCategoryListItem::CategoryType;
  std::vector<Line> lines;
  // Main lines get a target of 0, as they stand for no group. Lines of subcategories lead to their
  // first group.
  const auto add = [&](auto type, std::string_view name, std::int32_t target, const JournalGroup& first,
                       auto category) {
    const auto isWithin = [&](const JournalGroup& group) { return group.*category == first.*category; };
    const auto isFull = [&](const JournalGroup& group) {
      return isWithin(group) && Data().GetGroupData(group.Id()).IsFull();
    };
    const auto isMarked = [&](const JournalGroup& group) {
      return isWithin(group) && Data().IsMarked(group.Id());
    };
    // Both kinds of line end in a count of full groups, such as "(2/5)" if 2 of the 5 groups
    // within are full. Selection and mark appear only on subcategories: they are all listed at all
    // times, so a main line needn't stand in for them.
    lines.push_back({type, name, target, type == Sub && isWithin(*Selected()),
                     type == Sub && std::ranges::any_of(groups, isMarked),
                     fmt::format("({}/{})", std::ranges::count_if(groups, isFull),
                                 std::ranges::count_if(groups, isWithin))});
  };
  JournalGroup last;
  // Compares with the previous group only, so the groups of a category have to be adjacent, or its
  // line would appear more than once.
  for (const JournalGroup& group : groups) {
    if (group.main != last.main) add(Main, group.main->mainDesc, 0, group, &JournalGroup::main);
    if (group.sub != last.sub) add(Sub, group.sub->subDesc, group.Id(), group, &JournalGroup::sub);
    last = group;
  }
  return lines;
}

// Lists groups with something to do first. They keep this order until the player chooses a category again.
void UI_JournalItemBookKW::OnChoice() {
  const TableDataJournalItem* category = Selected()->sub;
  // Lets FirstGroup return to this category later.
  lastCategory = category->groupCategory;
  shown.clear();
  for (const JournalGroup& group : groups) {
    if (group.sub == category) shown.push_back(group.row);
  }
  // Stable, so the table's order survives within both halves: from A, B, C, D with B and D marked
  // comes B, D, A, C.
  std::ranges::stable_partition(shown,
                                [](const auto* group) { return Data().IsMarked(group->reference_id); });
}

// Draws from `shown`, so OnChoice must have run for the current category. Refilling after a server
// answer doesn't move the cards, although marks may have changed.
void UI_JournalItemBookKW::ShowGroups() {
  cards.Fill(shown, "Prefabs/OutGame/OutGameEtc/UI_JournalItemBookCategoryListItemKW", *itemSlotTable,
             [this](Card& card, const auto* group) {
               // While the total stats are open no slot is highlighted, even though currentEntry
               // is kept.
               card.InitCategorySlotData(*group, Data(), isTotalStatsOpen ? nullptr : currentEntry);
             });
  // Tab 0 is the total stats, tab 1 the item.
  tabs->SetInvenTab(isTotalStatsOpen ? 0 : 1);
  totalStatsPanel->SetActive(isTotalStatsOpen);
  itemInfoPanel->SetActive(!isTotalStatsOpen);
  // ShowItem reads currentEntry without asking whether there is one, so isTotalStatsOpen has to be
  // true as long as no entry is chosen.
  isTotalStatsOpen ? ShowTotalStats() : ShowItem();
}

void UI_JournalItemBookKW::ShowTotalStats() {
  // Each total is a pair of status id and summed value.
  totals.Fill(Data().TotalStats(), "Prefabs/OutGame/OutGameEtc/UI_Stats", *totalStatsTable,
              [](JournalStatRow& row, const auto& total) { row.Show(total.first, total.second); });
}

void UI_JournalItemBookKW::OnClick_TotalStats() {
  // currentEntry stays, so the item tab can come back to the same entry.
  isTotalStatsOpen = true;
  Refresh();
}

void UI_JournalItemBookKW::OnClick_ItemInfo() {
  // Without an entry there is nothing to draw on the item panel, so the total stats stay open and
  // a hint appears.
  if (!currentEntry) return ShowTooltipText("IDS_Collect_TouchItem");
  isTotalStatsOpen = false;
  Refresh();
}

// Goes by the entry's id alone; the item isn't needed. An id without a row clears the choice and
// falls back to the total stats.
void UI_JournalItemBookKW::OnItemInfoPanel(const SharedItem&, int entryId) {
  currentEntry = TableManager::instance->tableDataJournalItemList.GetDataTwoKey(entryId);
  isTotalStatsOpen = !currentEntry;
  Refresh();
}

// Draws the item panel for currentEntry. Equipment gets its values and set options; anything else
// gets a slot and a description in their place.
void UI_JournalItemBookKW::ShowItem() {
  const ProductType type{currentEntry->itemType};
  const SharedItem item = ItemOf(*currentEntry);
  const int remain = Data().GetGroupItemDataRemainRegisterValue(*currentEntry);
  // The data gives what is still missing, while the gauge needs what has been handed over: an
  // entry for 5 items with 2 remaining shows "3/5".
  const int count = currentEntry->itemCount - remain;
  ShowItemHead(*item, bgHead, itemNameLabel);
  // Comes after ShowItemHead, so that this colour is the one that stays.
  itemNameLabel->color = GameItem::GetItemGradeColor(type, currentEntry->itemId);
  equipInfo->SetActive(item->equip_item != nullptr);
  otherInfo->SetActive(!item->equip_item);
  // Only a first decision: ShowDropLink may hide the set options again at the end.
  setOption->Object().SetActive(item->equip_item != nullptr);
  if (item->equip_item) {
    status->InitItemStatusInfo(item);
    setOption->InitItemSetOption(*item);
  } else {
    if (!itemSlot) itemSlot = UI_ItemObjectSlot::MakeUnder(*itemPlace, ItemSlotSize::Small);
    itemSlot->ShowViewOnly(item, ItemSlotSize::Small);
    // Hides the count on the slot, as the gauge below shows the numbers. It follows ShowViewOnly,
    // which fills the slot.
    itemSlot->SetItemCount(false, 0, ItemSlotSize::Small);
    description->SetText(GameItem::GetItemDesc(currentEntry->itemId));
  }
  reward->Show(*currentEntry);
  gauge->SetValue(Share(count, currentEntry->itemCount));
  valueText->SetText(fmt::format("{}/{}", count, currentEntry->itemCount));
  const bool isRegisterable = Data().IsRegisterable(*currentEntry);
  registerButton->AllowUnless(
      [why = isRegisterable ? "" : WhyNotRegisterable(*currentEntry)] { return why; });
  // Has to come last. Called earlier, its hiding of the set options would be undone by the lines
  // above.
  ShowDropLink();
}

// Shows where the item drops. Only equipment rows have a link, so for other items the list is
// empty, and both the button and the regions disappear.
void UI_JournalItemBookKW::ShowDropLink() {
  const auto* row = EquipmentRow(currentEntry->itemId);
  const auto links = row ? TableManager::instance->tableDropLink.GetDatas(row->dropitem_link)
                         : std::vector<const TableDataDropLink*>();
  linkButton->SetActive(!links.empty());
  // isLinkShow is the player's wish and outlives the entry: an item without links hides the
  // regions, and the next one with links shows them again.
  dropRegions->SetActive(isLinkShow && !links.empty());
  if (dropRegions->Active()) setOption->Object().SetActive(false); // the regions replace the set's options
  regions.Fill(links, "Prefabs/OutGame/OutGameEtc/UI_DropItemRegion", *dropTable,
               [](UI_DropItemRegion& region, const auto* link) { region.Show(*link); });
}

void UI_JournalItemBookKW::OnClick_Link() {
  isLinkShow = !isLinkShow;
  // Draws the whole panel rather than just the links, because closing the regions must bring back
  // the set options, and only ShowItem switches those on.
  ShowItem();
}

void UI_JournalItemBookKW::OnClick_Regist() {
  // The button is on the item panel, which is open only while an entry is chosen, so currentEntry
  // is set here.
  EventItemRegisterClick(*currentEntry);
}

void UI_JournalItemBookKW::EventClearSelectRegisterItem() {
  popupSelectInvenItem->ClearSelectItem();
}

void UI_JournalItemBookKW::OnClick_Market() {
  // Below the required level the player is told about it, and the market stays closed.
  if (!IsMarketUnlockLevel()) return ShowUnlockLevel(eEventDelegate::EXCHANGE_MARKET);
  // Opens the market for the entry's item, whichever kind it is.
  OpenMarketFor(currentEntry->itemId);
}
