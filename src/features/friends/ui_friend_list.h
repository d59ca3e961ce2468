#pragma once
#include <string>

#include "engine/base/enum_names.h"
#include "engine/scene/kind.h"
#include "player/account/friend_data.h"
#include "ui/lists/row_pool.h"

class Label;
class ScrollView;
class UI_FriendListItem;

// The pages of the window, and the lists on them. The lists of the search and of the server's recommendations
// are on the page of the requests.
NAMED_ENUM(FriendPage, std::int32_t, MY_LIST, WAIT_LIST, REFERRER_LIST, REFERRAL_LIST, SEARCH_LIST,
           RECOMMEND_LIST, MAX)

// A list of players, with their number. At most one row shows its strip of buttons.
class UI_FriendList : public Component {
 public:
  static void Describe(Kind<UI_FriendList>& kind);
  void OnLateFrame() override;

  // Keeps the place in the list and the open row, because the server sends the lists again after each change.
  // Call Clear before to show other players, from the start of the list.
  void Show(const FriendData::Players& players);
  void Clear(); // also removes the number, because the next list hasn't arrived yet
  bool IsOpen(const UI_FriendListItem& row) const;
  void MyFriendListItemClick(UI_FriendListItem& row);

  FriendPage type = FriendPage::MAX; // kind of its rows

 private:
  bool IsStripMoving() const;

  std::string pattern; // template of the rows
  Ref<SceneObject> table; // object that contains the rows
  Ref<ScrollView> scrollView;
  Ref<Label> count;
  int most = 0; // highest possible number, which is shown too
  RowPool<UI_FriendListItem> rows;
  Ref<UI_FriendListItem> opened;
  bool wasStripMoving = false;
};
