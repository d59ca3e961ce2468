#pragma once
#include <string>

#include "engine/base/enum_names.h"
#include "engine/scene/kind.h"
#include "player/account/friend_data.h"
#include "ui/lists/row_pool.h"

class Label;
class ScrollView;
class UI_FriendListItem;

// The pages of the window of friends, and what is listed there: the search and those whom the server
// recommends share a page with the requests.
NAMED_ENUM(FriendPage, std::int32_t, MY_LIST, WAIT_LIST, REFERRER_LIST, REFERRAL_LIST, SEARCH_LIST,
           RECOMMEND_LIST, MAX)

// Lists players, and says how many there are. Of one of them at most, the strip is out.
class UI_FriendList : public Component {
 public:
  static void Describe(Kind<UI_FriendList>& kind);
  void OnLateFrame() override;

  void Show(const FriendData::Players& players);
  void Clear(); // says nothing of an empty list
  void MyFriendListItemClick(UI_FriendListItem& row);

  FriendPage type = FriendPage::MAX; // of its rows

 private:
  bool IsStripMoving() const;

  std::string pattern; // the template of its rows
  Ref<SceneObject> table; // in which they stand
  Ref<ScrollView> scrollView;
  Ref<SceneObject> Descript; // shown while nobody is listed, if it has one
  Ref<Label> count;
  int most = 0; // of which it counts
  RowPool<UI_FriendListItem> rows;
  Ref<UI_FriendListItem> opened;
  bool wasStripMoving = false;
};
