#include "features/chat/chat_line_list.h"

#include "engine/scene/assets.h"
#include "features/chat/chatting_manager.h"
#include "features/chat/ui_chatting.h"
#include "features/chat/ui_chatting_slot.h"

namespace {

constexpr std::size_t mostWithoutScrolling = 4;
constexpr int moveRange = 2; // rows from the end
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
}

void ChatLineList::Show() {
  shownChanges = lines().changes;
  listView.Reset();
  FocusLastChat();
}

void ChatLineList::Update() {
  if (lines().changes == shownChanges) return;
  shownChanges = lines().changes;
  const bool isAtEnd = listView.BetweenLast(moveRange);
  lines().lines.size() > mostWithoutScrolling ? listView.Refresh() : listView.Reset();
  if (isAtEnd) FocusLastChat();
}

void ChatLineList::FocusLastChat() {
  const std::size_t count = lines().lines.size();
  if (UI_Chatting::instance->isPress || count <= mostWithoutScrolling) return;
  listView.SetMove(0.8f);
  listView.SetFocus(static_cast<int>(count) - 1, movePower);
}
