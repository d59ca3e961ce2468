/*
 * Runs the friends window. `FriendUIPageSetting` switches to a page, shows what is already known
 * and asks the server for the rest; the message handlers then pass the answers to `ShowLists` or
 * to one of the methods whose names end in `Success`. Friends, requests and the time of the next
 * refresh are in `KnownFriends()`, which is also updated while the window is closed. Search
 * results, recommendations and supporters belong to the window and go with it. `OnCreate` has to
 * collect the lists before it opens the first page.
 */
#include "features/friends/ui_friend.h"

#include "core/helpers/ui_server_time.h"
#include "core/settings/game_option.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/label.h"
#include "gear/bag/ui_inven_tap.h"
#include "net/ask_once.h"
#include "net/ask_to_show.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/records_of.h"
#include "protocol/social/friends.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/countdown.h"
#include "ui/widgets/panel_switch.h"

COMPONENT(UI_Friend);

using enum FriendPage;
using enum WorldMap_CM_Protocol;

namespace {

const PageOf<UI_Friend> friendsPage(Page::Friends,
                                    {.path = "Prefabs/OutGame/OutGameEtc/UI_Friend",
                                     .kwPath = "Prefabs/OutGame/OutGameEtc/UI_FriendKW",
                                     .disablesChat = true},
                                    [] { friendsPage.Make(); });

constexpr double ReCommendTime = 60; // seconds between two refreshes

// `others` asks for new suggestions instead of the current ones. The result tells
// `RecommendRefreshButtonClick` whether to start the wait. No callbacks are needed, as the answer
// reaches `RecommendFriendSuccess` through its packet handler.
bool AskForRecommendations(bool others) {
  Request_RecommendFriendInfo request(CM_FRIEND_RECOMMEND_INFO);
  request.m_nRefresh = others;
  return AskOnce(request, NoCallbacks());
}

} // namespace

void UI_Friend::Describe(Kind<UI_Friend>& kind) {
  using Self = UI_Friend;
  kind.Member("pages", &Self::pages);
  kind.Widget("Panel_Body/Body/Buttons", &Self::tabs);
  // `tabs` and `marks` are two components of the same object, hence the same path.
  kind.Widget("Panel_Body/Body/Buttons", &Self::marks);
  kind.Widget("Panel_Body/Body/Buttons/img_FriendNotice", &Self::friendNoticeImage);
  kind.Widget("Panel_Body/Body/Buttons/img_MyFriendNotice", &Self::myFriendNotice);
  kind.Widget("Panel_Body/Body/Buttons/Info", &Self::countGroup);
  kind.Widget("Panel_Body/Body/Buttons/Info/info_title", &Self::infoTitle);
  kind.Widget("Panel_Body/Body/WaitList/Search/Input", &Self::friendFindInput);
  kind.Widget("Panel_Body/Body/WaitList/Search/btn_Refresh/RefreshBtnlabel", &Self::refreshCountdown);
  kind.Operation("BackButtonClick", &Self::BackButtonClick);
  kind.Operation("MyListButtonClick", &Self::MyListButtonClick);
  kind.Operation("OtherListButtonClick", &Self::OtherListButtonClick);
  kind.Operation("ReferrListButtonClick", &Self::ReferrListButtonClick);
  kind.Operation("ReferralListButtonClick", &Self::ReferralListButtonClick);
  kind.Operation("FriendFindButtonClick", &Self::FriendFindButtonClick);
  kind.Operation("RecommendRefreshButtonClick", &Self::RecommendRefreshButtonClick);
}

void UI_Friend::OnCreate() {
  instance = *this;
  // Each list names its own place in `lists`. The search results and the recommendations have
  // entries too, although both are parts of the page WAIT_LIST.
  for (const auto& list : Object().GetAllBelow<UI_FriendList>(true)) lists[list->type] = list;
  tabs->InitTab("bg_tab_01_on", "bg_tab_01_off");
  tabs->SetShowTap(static_cast<int>(REFERRAL_LIST), GameOption::instance->isShowP2EUI);
  marks->ShowWhile(*friendNoticeImage, [] { return KnownFriends().isFriendRequestsExistFromServer; });
  marks->ShowWhile(*myFriendNotice, [] { return KnownFriends().hasNewFriend; });
  refreshCountdown->text = [](const TimeLeft& left) {
    return Text("IDS_Option_5014", std::to_string(left.total));
  };
  // A wait that began in an earlier window goes on, because its end is stored outside the window.
  ShowWaitForRecommendations();
  OnChange(*this, Change::OtherPlayers, [] { SendRequest(Request_FriendInfo(CM_FRIEND_INFO)); });
  backEntry.Open(UI_STATE::FRIEND, {this, &UI_Friend::Close});
  // Goes past `ChoosePage`, which would do nothing if `currPage` were already MY_LIST.
  FriendUIPageSetting(MY_LIST);
}

void UI_Friend::Close() {
  Object().Destroy();
}

void UI_Friend::ChoosePage(FriendPage page) {
  // Tapping the open tab again neither empties its lists nor sends another request.
  if (page != currPage) FriendUIPageSetting(page);
}

void UI_Friend::FriendUIPageSetting(FriendPage page) {
  // Has to be set before anything is shown, because `ShowLists` draws only the lists of
  // `currPage`.
  currPage = page;
  tabs->SetInvenTab(static_cast<int>(page));
  // The order of `pages` must match the values of `FriendPage`.
  for (std::size_t i = 0; i < pages.size(); ++i) pages[i]->SetActive(static_cast<FriendPage>(i) == page);
  countGroup->SetActive(page == MY_LIST || page == REFERRAL_LIST);
  infoTitle->SetText(Text(page == REFERRAL_LIST ? "IDS_Referral_Menu_04" : "IDS_System_Menu_Commu"));

  // These two pages return early because they don't need the request at the end: supporters have a
  // request of their own, and referrals are already stored.
  if (page == REFERRER_LIST) return AskForReferrers(1);
  if (page == REFERRAL_LIST) return ShowLists();
  if (page == MY_LIST) {
    lists[MY_LIST]->Clear();
    // Opening the list counts as having seen the new friends, so their mark goes out.
    KnownFriends().SetNewFriend(false);
  } else {
    friendFindInput->SetText("");
    // Empties the results of the last search together with its input.
    FriendFindSuccess({});
    lists[WAIT_LIST]->Clear();
    // Shows the stored requests at once. The answer to the request below replaces them.
    ShowLists();
    AskForRecommendations(false);
  }
  AskToShow(*this, Request_FriendInfo(CM_FRIEND_INFO));
}

// Can be called after any change of the data, whichever page is open, since it draws only what
// belongs to that page.
void UI_Friend::ShowLists() {
  if (currPage == MY_LIST) lists[MY_LIST]->Show(KnownFriends().friends);
  if (currPage == REFERRER_LIST) lists[REFERRER_LIST]->Show(supporters);
  if (currPage == REFERRAL_LIST) ReferralSuccess();
  if (currPage != WAIT_LIST) return;
  lists[WAIT_LIST]->Show(KnownFriends().requests);
  const auto isFriend = [](const FriendSimpleInfo& player) {
    return KnownFriends().IsFriend(player.Nickname);
  };
  // Players who have become friends in the meantime are no longer suggested. The list is drawn
  // again only if one was removed.
  if (std::erase_if(recommended, isFriend) > 0) lists[RECOMMEND_LIST]->Show(recommended);
}

void UI_Friend::FriendFindButtonClick() {
  const std::string& name = friendFindInput->Text();
  // An empty name and the player's own one are answered here, without a request.
  if (name.empty()) return ShowTooltipText("IDS_Friend_Message_08");
  if (name == UserInfo::instance().Account().NickName) return ShowTooltipText("IDS_Friend_Message_10");
  Request_FriendFind request(CM_FRIEND_FIND);
  request.nickName = name;
  AskOnce(request, NoCallbacks());
}

void UI_Friend::FriendFindSuccess(FriendData::Players players) {
  found = std::move(players);
  lists[SEARCH_LIST]->Clear();
  lists[SEARCH_LIST]->Show(found);
}

void UI_Friend::RecommendRefreshButtonClick() {
  // The time is checked first, so that no request goes out during the wait. If the request isn't
  // sent, the wait doesn't start either. After a refresh at 12:00:00, a tap at 12:00:30 does
  // nothing, and one at 12:01:00 asks again.
  if (UI_ServerTime::ServerNow() < KnownFriends().nextRecommendations || !AskForRecommendations(true)) return;
  KnownFriends().nextRecommendations = ServerTimeIn(ReCommendTime);
  ShowWaitForRecommendations();
}

void UI_Friend::ShowWaitForRecommendations() {
  const Ref<Label> label = refreshCountdown->Object().Get<Label>();
  // When the time is up, the label changes from the seconds left to the text for a new refresh.
  refreshCountdown->RunTo(KnownFriends().nextRecommendations,
                          [label] { label->SetText(Text("IDS_Battle_Reset")); });
}

void UI_Friend::RecommendFriendSuccess(FriendData::Players players) {
  recommended = std::move(players);
  lists[RECOMMEND_LIST]->Clear();
  lists[RECOMMEND_LIST]->Show(recommended);
}

void UI_Friend::RemoveAsked() {
  // The name comes from the request that is being answered. Without it, or if the window has been
  // closed meanwhile, there is nothing to remove.
  const auto* asked = Asked<Request_FriendRequest>();
  if (!instance || !asked) return;
  const auto isHe = [asked](const FriendSimpleInfo& player) { return player.Nickname == asked->nickName; };
  // The same player can be among both the search results and the recommendations, so both are
  // checked. `Clear` isn't called here, unlike when a new answer arrives.
  if (std::erase_if(instance->found, isHe) > 0) instance->lists[SEARCH_LIST]->Show(instance->found);
  if (std::erase_if(instance->recommended, isHe) > 0)
    instance->lists[RECOMMEND_LIST]->Show(instance->recommended);
}
