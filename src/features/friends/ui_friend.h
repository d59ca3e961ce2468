#pragma once
#include <map>
#include <vector>

#include "engine/scene/kind.h"
#include "features/friends/ui_friend_list.h"
#include "player/records_of.h"
#include "ui/hub/back_entry.h"

class Countdown;
class InputField;
class Label;
class PanelSwitch;
class UI_InvenTap;

inline constexpr int rowsOnReferrerPage = 8;

inline FriendData& KnownFriends() {
  return ThisAccount().Of<FriendData>();
}

// The window with the player's friends, players who ask to be friends, and the search for others. In the
// edition KW, it also has the referrals (referral_pages.cpp). FriendData is updated before the window is
// notified (friend_messages.cpp).
class UI_Friend : public Component {
 public:
  static inline Ref<UI_Friend> instance;

  static void Describe(Kind<UI_Friend>& kind);
  void OnCreate() override;
  void BackButtonClick() { backEntry.Close(); }

  void MyListButtonClick() { ChoosePage(FriendPage::MY_LIST); }
  void OtherListButtonClick() { ChoosePage(FriendPage::WAIT_LIST); }
  void ReferrListButtonClick() { ChoosePage(FriendPage::REFERRER_LIST); }
  void ReferralListButtonClick() { ChoosePage(FriendPage::REFERRAL_LIST); }

  void FriendFindButtonClick();
  void RecommendRefreshButtonClick();
  void AskForReferrers(int page);
  static void ReferrSetting(int startRow); // requests a page of the supporters, from that row on

  // `ShowLists` and the next functions are called with the server's answers.
  void ShowLists(); // updates the lists of the open page
  void FriendFindSuccess(FriendData::Players players);
  void RecommendFriendSuccess(FriendData::Players players);
  void ReferrerSuccess(FriendData::Players players);
  // Call this when the server has answered a friend request. Removes the player who was asked from the search
  // results and the suggestions.
  static void RemoveAsked();

  FriendPage currPage = FriendPage::MY_LIST;

 private:
  void Close();
  void ChoosePage(FriendPage page);
  void FriendUIPageSetting(FriendPage page);
  void ShowWaitForRecommendations();
  void ReferralSuccess();

  Ref<UI_InvenTap> tabs;
  std::vector<Ref<SceneObject>> pages; // by FriendPage
  std::map<FriendPage, Ref<UI_FriendList>> lists;
  FriendData::Players found, recommended, supporters;
  Ref<SceneObject> friendNoticeImage, myFriendNotice, countGroup;
  Ref<Label> infoTitle;
  Ref<PanelSwitch> marks;
  Ref<InputField> friendFindInput;
  Ref<Countdown> refreshCountdown;
  BackEntry backEntry;
};
