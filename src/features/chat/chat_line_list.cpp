#include "features/chat/chat_line_list.h"

#include "engine/scene/assets.h"
#include "engine/widgets/scroll_view.h"
#include "features/chat/chatting_manager.h"
#include "features/chat/ui_chatting.h"
#include "features/chat/ui_chatting_slot.h"

namespace {

constexpr int mostWithoutScrolling = 4;
constexpr int moveRange = 2; // the list follows new lines if one of its last `moveRange` rows is visible
constexpr float movePower = 8;

} // namespace

void ChatLineList::Init(Ref<SceneObject> scroll, Source source) {
  lines = std::move(source);
  listView.m_ItemList = scroll;
  listView.m_Item = LoadTemplate("Prefabs/Chatting/Slot_Chatting");
  listView.OnGetItemCount = [this] { return static_cast<int>(lines().lines.size()); };
  listView.OnUpdateItem = [this](int index, SceneObject& row) {
    const auto& all = lines().lines;
    row.Get<UI_Chatting_Slot>()->InitSlot(all[all.size() - 1 - static_cast<std::size_t>(index)]);
  };
  listView.Init(true);
  scrollView = scroll->Get<ScrollView>();
  scrollView->dragFinished.Add([this] { isOnItsWay = false; });
}

void ChatLineList::Show() {
  TakeCount();
  listView.Reset();
  FocusLastChat();
}

void ChatLineList::Update() {
  if (lines().changes == shownChanges || UI_Chatting::instance->isPress) return;
  const bool followed = Follows();
  const int dropped = CountDropped();
  TakeCount();
  if (!followed) listView.FollowRemoval(dropped);
  shownCount > mostWithoutScrolling ? listView.Refresh() : listView.Reset();
  if (followed) FocusLastChat();
}

// Returns how many old lines have made room for new ones since the last update.
int ChatLineList::CountDropped() const {
  const auto& all = lines().lines;
  const auto lastSeen = std::ranges::find(all, newest.lock());
  const auto added = static_cast<int>(lastSeen - all.begin());
  return added > 0 && lastSeen != all.end() ? shownCount + added - static_cast<int>(all.size()) : 0;
}

void ChatLineList::TakeCount() {
  shownChanges = lines().changes;
  shownCount = static_cast<int>(lines().lines.size());
  newest = shownCount > 0 ? lines().lines.front() : nullptr;
}

// Returns true if the list should scroll to new lines. It should if it showed the newest lines before the
// update, or still scrolls to them. A finger that drags the list ends that scrolling.
bool ChatLineList::Follows() const {
  const Ref<PanelSpring> spring = scrollView->Object().Get<PanelSpring>();
  const bool springs = isOnItsWay && spring && spring->Enabled();
  return springs || listView.GetLastItemIndex() >= shownCount - moveRange;
}

void ChatLineList::FocusLastChat() {
  if (shownCount <= mostWithoutScrolling) return;
  listView.SetMove(0.8f);
  listView.SetFocus(shownCount - 1, movePower);
  isOnItsWay = true;
}
