#pragma once
#include <functional>
#include <memory>

#include "ui/lists/cui_list_view.h"

struct ChatHistory;
struct ChatMessage;

// List of the lines of a tab or a conversation, the newest at the bottom. A page has one as a field.
class ChatLineList {
 public:
  using Source = std::function<const ChatHistory&()>;

  // `scroll` is the object with the scroll view.
  void Init(Ref<SceneObject> scroll, Source source);
  // Fills the list again, and shows the newest line.
  void Show();
  // Adds new lines, and scrolls to them unless the player reads older lines. Does nothing while he holds a
  // line.
  void Update();

 private:
  int CountDropped() const;
  void TakeCount();
  bool Follows() const;
  void FocusLastChat();

  CUIListView listView;
  Ref<ScrollView> scrollView;
  Source lines;
  int shownChanges = 0, shownCount = 0;
  std::weak_ptr<ChatMessage> newest; // newest line that is shown
  bool isOnItsWay = false; // true once the list scrolls to the newest line; a touch may have stopped it
};
