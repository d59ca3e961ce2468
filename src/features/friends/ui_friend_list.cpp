/*
 * Reuses pooled rows to show a changing list of players, and coordinates their strips of buttons.
 * A row passes its tap on to the list, which closes the row that was open and remembers the new
 * one. While a strip moves, the table is laid out again in each late frame.
 */
#include "features/friends/ui_friend_list.h"

#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "features/friends/ui_friend_list_item.h"

COMPONENT(UI_FriendList);

void UI_FriendList::Describe(Kind<UI_FriendList>& kind) {
  kind.Member("type", &UI_FriendList::type);
  kind.Member("pattern", &UI_FriendList::pattern);
  kind.Member("table", &UI_FriendList::table);
  kind.Member("scrollView", &UI_FriendList::scrollView);
  kind.Member("count", &UI_FriendList::count);
  kind.Member("most", &UI_FriendList::most);
}

void UI_FriendList::Show(const FriendData::Players& players) {
  const bool wasEmpty = rows.Count() == 0;
  // The open row is forgotten first, and restored only if the same row object still has the same
  // nickname. This must come before UIDataSetting, which asks IsOpen whether to keep the strip.
  const Ref<UI_FriendListItem> before = std::exchange(opened, {});
  rows.Fill(players, pattern, *table, [&](UI_FriendListItem& row, const FriendSimpleInfo& player) {
    if (before.Get() == &row && row.Nickname() == player.Nickname) opened = before;
    row.UIDataSetting(player, *this);
  });
  if (count) count->SetText(fmt::format("{}/{}", players.size(), most));
  if (wasEmpty) scrollView->Reset();
}

void UI_FriendList::Clear() {
  Show({});
  if (count) count->SetText("");
}

bool UI_FriendList::IsOpen(const UI_FriendListItem& row) const {
  return opened.Get() == &row;
}

void UI_FriendList::MyFriendListItemClick(UI_FriendListItem& row) {
  if (IsStripMoving()) return;
  const bool opens = opened.Get() != &row;
  if (opened && opens) opened->SlideStrip(false);
  row.SlideStrip(opens);
  opened = opens ? Ref(row) : nullptr;
}

bool UI_FriendList::IsStripMoving() const {
  for (std::size_t i = 0; i < rows.Count(); ++i) {
    if (rows[i].IsStripMoving()) return true;
  }
  return false;
}

// Moves the rows below a friend while his strip of buttons slides in or out.
void UI_FriendList::OnLateFrame() {
  const bool moves = IsStripMoving();
  // Also runs once in the frame after the slide ends, so that the rows below reach their final
  // places.
  if (std::exchange(wasStripMoving, moves) || moves) table->Get<ChildLayout>()->Reposition();
}
