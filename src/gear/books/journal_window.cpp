/*
 * Runs the part of the journal window that both editions share: the list of categories, the
 * selected group and the popup for handing over items. Open makes the window and
 * OpenJournalItemBook prepares it: popup first, then data request, groups and first selection.
 * From then on selectGroupId is the state that drawing depends on. EventCategoryClick changes it,
 * Refresh redraws from it, and derived classes supply the rows through Lines and the right side
 * through ShowGroups.
 */
#include "gear/books/journal_window.h"

#include "core/helpers/widgets_by_path.h"
#include "engine/scene/assets.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "gear/bag/ui_popup_select_inven_item.h"
#include "net/ask_once.h"
#include "player/changes.h"
#include "player/records_of.h"
#include "protocol/items/collections.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/hub/notice_manager.h"
#include "ui/hub/page.h"
#include "ui/menu/event_delegate.h"

COMPONENT(UI_JournalItemBookCategoryListItem);

namespace {

const PageOf<JournalWindow> journal(Page::Journal,
                                    {.path = "Prefabs/OutGame/OutGameEtc/UI_JournalItemBook",
                                     .kwPath = "Prefabs/OutGame/OutGameEtc/UI_JournalItemBook_KW_New",
                                     .disablesChat = true},
                                    [] { JournalWindow::Open(eEventDelegate::JOURNAL_ITEM_BOOK); });

} // namespace

void UI_JournalItemBookCategoryListItem::Describe(Kind<UI_JournalItemBookCategoryListItem>& kind) {
  using Self = UI_JournalItemBookCategoryListItem;
  kind.Member("names", &Self::names);
  kind.Widget("txt_Progress", &Self::progressText);
  kind.Widget("SelectOn", &Self::selectOn);
  kind.Widget("spt_RedDot", &Self::redDotSprite);
  kind.Operation("OnClickCategory", &Self::OnClickCategory);
}

void UI_JournalItemBookCategoryListItem::Show(const Line& line) {
  groupId = line.group;
  // The type's number is the index of its label, so the order of `names` must follow CategoryType:
  // for a Sub row, only names[1] is visible.
  for (std::size_t i = 0; i < names.size(); ++i) {
    names[i]->Object().SetActive(i == static_cast<std::size_t>(line.type));
    names[i]->SetText(Text(line.name));
  }
  progressText->SetText(line.progress);
  selectOn->SetActive(line.isSelected);
  redDotSprite->SetActive(line.isMarked);
}

void UI_JournalItemBookCategoryListItem::OnClickCategory() {
  // Rows with group 0 lead nowhere, and a touch on them is ignored.
  if (groupId != 0) Object().GetAbove<JournalWindow>()->EventCategoryClick(groupId);
}

void JournalWindow::Describe(Kind<JournalWindow>& kind) {
  kind.Widget("Panel_Body/Body/Left/ScrollView/Table", &JournalWindow::categoryTable);
  kind.Widget("Panel_Body/Body/Right/ScrollView", &JournalWindow::groupView);
  kind.Operation("OnClick_Close", &JournalWindow::OnClick_Close);
}

void JournalWindow::OnCreate() {
  current = *this;
  // Handing over an item can change both the journal and the bag, so the window listens to both.
  for (const Change what : {Change::Journal, Change::Bag}) OnChange(*this, what, [this] { Refresh(); });
}

void JournalWindow::Open(eEventDelegate menuEntry) {
  if (const auto window = journal.Make()) window->OpenJournalItemBook(menuEntry);
}

void JournalWindow::OpenJournalItemBook(eEventDelegate menuEntry) {
  const auto popup = LoadTemplate("Prefabs/OutGame/OutGameEtc/Popup_SelectInvenItem")->CopyUnder(Object());
  popupSelectInvenItem = popup->Get<UI_PopupSelectInvenItem>();
  backEntry.Open(UI_STATE::JOURNAL_ITEM_BOOK, {this, &JournalWindow::CloseEvent});
  if (menuEntry == eEventDelegate::INFINITY_DUNGEON_ITEM_BOOK)
    CommonMethod::UpdateUILabel(Object(), "Panel_TopMenu/BackGroup/LB_PageName", Text("IDS_Menu_INFINITY"));
  Data().ResetData();
  groups = JournalGroupsOf(menuEntry);
  // FirstGroup reads the front of the list and must not run on an empty one. Without groups, 0 is
  // selected, Selected() returns null and nothing is drawn.
  EventCategoryClick(groups.empty() ? 0 : FirstGroup());
}

void JournalWindow::CloseEvent() {
  popupSelectInvenItem->ClosePopup();
  Object().Destroy();
  RefreshRedDot(NoticeType::JOURNAL_ITEM_BOOK);
}

UI_JournalItemBookData& JournalWindow::Data() {
  return ThisHero().Of<UI_JournalItemBookData>();
}

std::int32_t JournalWindow::FirstGroup() const {
  return groups.front().Id();
}

const JournalGroup* JournalWindow::Selected() const {
  // The result points into `groups` and is valid only until that vector is assigned again.
  const auto found = std::ranges::find(groups, selectGroupId, &JournalGroup::Id);
  return found == groups.end() ? nullptr : &*found;
}

void JournalWindow::EventCategoryClick(std::int32_t group) {
  selectGroupId = group;
  if (!Selected()) return;
  OnChoice();
  Refresh();
  // Only a choice by category scrolls back to the top. Refresh alone leaves the view to itself, so
  // a change of the bag does not make the player lose the place.
  groupView->Reset();
}

void JournalWindow::Refresh() {
  if (!Selected()) return;
  const std::vector<Line> lines = Lines();
  categories.Fill(lines, "Prefabs/OutGame/OutGameEtc/UI_JournalItemBookCategoryListItem", *categoryTable,
                  [](UI_JournalItemBookCategoryListItem& row, const Line& line) { row.Show(line); });
  // The key joins type and name, so a main category and a subcategory with the same name, such as
  // "0 X" and "1 X", remain different rows for the animation.
  unfolding.Slide(categories, lines, [](const Line& line) {
    return fmt::format("{} {}", static_cast<int>(line.type), line.name);
  });
  ShowGroups();
}

void JournalWindow::EventItemRegisterClick(const TableDataJournalItemList& entry) {
  // A full entry has a remainder of 0 and opens no popup; otherwise the remainder is passed along
  // with the entry.
  if (const int remain = Data().GetGroupItemDataRemainRegisterValue(entry); remain > 0)
    popupSelectInvenItem->OpenPopup(entry, remain);
}

void JournalWindow::EventSelectRegisterItemClick(const SharedItem& picked) {
  // The flag is read and cleared in one step: the first call for this window passes true, later
  // ones false. A call with null counts as well.
  popupSelectInvenItem->SetSelectItem(picked, std::exchange(isOpenWarningPopup, false));
}

void JournalWindow::AskForReward(std::int32_t group) {
  RequestItemBookAcceptGroupReward request(WorldMap_CM_Protocol::CM_ITEMBOOK_ACCEPT_GROUP_REWARD);
  request.itemBookID = static_cast<std::uint32_t>(group);
  // Success needs no work here, because the handler of the server's answer records the claim.
  // After a failure the journal is read again.
  AskOnce(request, {.answered = Nothing, .otherwise = UI_JournalItemBookData::ReadAnew});
}
