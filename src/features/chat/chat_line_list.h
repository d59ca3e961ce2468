#pragma once
#include <functional>

#include "ui/lists/cui_list_view.h"

struct ChatHistory;

// The lines of a tab or a conversation, the newest at the bottom. A page has one as a field.
class ChatLineList {
 public:
  using Source = std::function<const ChatHistory&()>;

  // The object with the scroll view.
  void Init(Ref<SceneObject> scroll, Source source);
  // From the newest line.
  void Show();
  // Follows what has come, unless the player reads further up. While he holds a line, all of them stay.
  void Update();

 private:
  void TakeCount();
  bool Follows() const;
  void FocusLastChat();

  CUIListView listView;
  Ref<ScrollView> scrollView;
  Source lines;
  int shownChanges = 0, shownCount = 0;
  bool isOnItsWay = false; // to the newest line, unless somebody has stopped it
};
