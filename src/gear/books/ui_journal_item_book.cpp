/*
 * Shows the item journal as a list of categories, the entries of the chosen group, and the reward
 * for the whole group. The JournalWindow base holds the groups and the choice; Lines and
 * ShowGroups are the parts that this window supplies to it. Progress is read from Data() on each
 * drawing, so the rows hold only what a touch needs. Registering starts at an entry's row, goes
 * through the window's instance, and is limited by CheckAddRegisterItem while the player picks
 * items from the bag.
 */
#include "gear/books/ui_journal_item_book.h"

#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_popup_select_inven_item.h"
#include "gear/books/journal_rewards.h"
#include "gear/items/ui_item_object_slot.h"
#include "player/items/game_item.h"
#include "tables/local_text.h"
#include "tables/rows/collection_tables.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_JournalItemBook);
COMPONENT(UI_JournalItemBookListItem);

void UI_JournalItemBookListItem::Describe(Kind<UI_JournalItemBookListItem>& kind) {
  using Self = UI_JournalItemBookListItem;
  kind.Widget("EquipItem", &Self::equipItem);
  kind.Widget("txt_Name", &Self::nameText);
  kind.Widget("Reward", &Self::reward);
  kind.Widget("Gauge", &Self::gauge);
  kind.Widget("Gauge/txt_Value", &Self::valueText);
  kind.Widget("btn_Regist", &Self::registerButton);
  kind.Widget("btn_Regist/Label", &Self::registerText);
  kind.Widget("spt_RedDot", &Self::redDotSprite);
  kind.Operation("OnClickRegist", &Self::OnClickRegist);
}

void UI_JournalItemBookListItem::SetSlot(const UI_JournalItemBookData::GroupItemData& entry,
                                         bool isRegisterable) {
  // Kept for OnClickRegist, which can't work before the first call of SetSlot.
  tableData = entry.tableData;
  // The row may be filled again with another entry, so the slot is made once and then reused.
  if (!slot) slot = UI_ItemObjectSlot::MakeUnder(*equipItem, ItemSlotSize::Small);
  const int count = entry.currentRegisterValue;
  ShowWanted(*slot, *tableData);
  slot->SetViewOnly(true);
  nameText->SetText(GameItem::GetItemName(ProductType{tableData->itemType}, tableData->itemId));
  reward->Show(*tableData);
  gauge->SetValue(Share(count, tableData->itemCount));
  valueText->SetText(fmt::format("{}/{}", count, tableData->itemCount));
  registerText->SetText(Text(entry.IsCompleted() ? "IDS_Collect_Complete" : "IDS_Collect_Regist"));
  // The reason is worked out now and stored in the lambda, so it stays the same until the next
  // SetSlot, even if the bag changes meanwhile.
  registerButton->AllowUnless([why = isRegisterable ? "" : WhyNotRegisterable(*tableData)] { return why; });
  redDotSprite->SetActive(isRegisterable);
}

void UI_JournalItemBookListItem::OnClickRegist() {
  UI_JournalItemBook::instance->EventItemRegisterClick(*tableData);
}

void UI_JournalItemBook::Describe(Kind<UI_JournalItemBook>& kind) {
  using Self = UI_JournalItemBook;
  kind.Extends<JournalWindow>();
  kind.Widget("Panel_Body/Body/Right/ScrollView/Grid", &Self::itemSlotGrid);
  kind.Widget("Panel_Body/Body/Right/GroupReward/Reward", &Self::reward);
  kind.Widget("Panel_Body/Body/Right/GroupReward/txt_Desc", &Self::descText);
  kind.Widget("Panel_Body/Body/Right/GroupReward/Slider", &Self::slider);
  kind.Widget("Panel_Body/Body/Right/GroupReward/Slider/txt_Value", &Self::valueText);
  kind.Widget("Panel_Body/Body/Right/GroupReward/btn_Gift", &Self::giftButton);
  kind.Widget("Panel_Body/Body/Right/GroupReward/btn_Gift/Label", &Self::giftText);
  kind.Operation("OnClick_GroupReward", &Self::OnClick_GroupReward);
}

void UI_JournalItemBook::OnCreate() {
  JournalWindow::OnCreate();
  // Set only after the base's OnCreate, so code that runs in there can't reach this window through
  // `instance` yet.
  instance = *this;
}

// Returns a row for each main category, and the rows of the chosen ones.
std::vector<JournalWindow::Line> UI_JournalItemBook::Lines() const {
  using enum UI_JournalItemBookCategoryListItem::CategoryType;
  // Needs a chosen group; its categories decide which lines are unfolded.
  const JournalGroup& selected = *Selected();
  std::vector<Line> lines;
  // `category` is a pointer to a member of JournalGroup, so one lambda serves all three levels by
  // comparing main, sub or row. Each line leads to the first group of its category.
  const auto add = [&](auto type, std::string_view name, const JournalGroup& first, auto category) {
    // Searches all groups, not just the listed ones, so a folded category still shows that
    // something inside it is marked.
    const auto isMarked = [&](const JournalGroup& group) {
      return group.*category == first.*category && Data().IsMarked(group.Id());
    };
    lines.push_back({type, name, first.Id(), first.*category == selected.*category,
                     std::ranges::any_of(groups, isMarked)});
  };
  JournalGroup last;
  // A line is added where the category differs from the previous group's, so groups of a category
  // must be adjacent. With main categories A, A, B the lines are A and B; with A, B, A, the first
  // would be listed twice.
  for (const JournalGroup& group : groups) {
    if (group.main != last.main) add(Main, group.main->mainDesc, group, &JournalGroup::main);
    if (group.main == selected.main && group.sub != last.sub)
      add(Sub, group.sub->subDesc, group, &JournalGroup::sub);
    // No comparison with the previous group here, because each group of the chosen subcategory
    // gets its own line.
    if (group.sub == selected.sub) add(Group, group.row->groupDesc, group, &JournalGroup::row);
    last = group;
  }
  return lines;
}

void UI_JournalItemBook::ShowGroups() {
  const TableDataJournalItem& row = *Selected()->row;
  const UI_JournalItemBookData::GroupData& group = Data().GetGroupData(selectGroupId);
  itemSlots.Fill(group.entries, "Prefabs/OutGame/OutGameEtc/UI_JournalItemBookListItem", *itemSlotGrid,
                 [](UI_JournalItemBookListItem& entryRow, const auto& entry) {
                   entryRow.SetSlot(entry, Data().IsRegisterable(*entry.tableData));
                 });
  // Counts full entries, not items: a group with 3 of its 5 entries full shows "3/5", however many
  // items the other two hold.
  const int done = group.CompleteItemDataCount(), all = static_cast<int>(group.entries.size());
  reward->Show(row);
  descText->SetText(Text(row.groupRewardDesc));
  slider->SetValue(Share(done, all));
  valueText->SetText(fmt::format("{}/{}", done, all));
  giftText->SetText(Text(group.isComplete ? "IDS_Shop_Package_Get_Btn_2" : "IDS_Shop_Package_Get_Btn_1"));
  // isComplete means that the reward has been received, not merely that the entries are full. A
  // button that isn't allowed therefore has two possible reasons.
  giftButton->Allow(group.IsGetReward(), group.isComplete ? "IDS_WhyNot_Received" : "IDS_WhyNot_NotDone");
}

// Asked before one more item is selected, hence the strict comparison: if the entry still takes 3,
// a selection of 2 may grow, and one of 3 brings the alert. Without an entry or an open bag it
// refuses silently.
bool UI_JournalItemBook::CheckAddRegisterItem() {
  const auto* entry = popupSelectInvenItem->GetTableData();
  const auto bag = UI_CharManagement::instance;
  if (!entry || !bag) return false;
  if (std::ssize(bag->listMultiSelectedItems) < Data().GetGroupItemDataRemainRegisterValue(*entry))
    return true;
  ShowAlert(Text("IDS_Collect_ChoiceMaxItem_Desc"));
  return false;
}
