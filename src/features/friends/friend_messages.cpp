// Handlers of the server's messages about the player's friends. They also run while the window is closed.
#include "core/events/notices.h"
#include "core/settings/edition.h"
#include "engine/drawing/text_layout.h"
#include "features/friends/ui_friend.h"
#include "net/ask_once.h"
#include "net/packet_handlers.h"
#include "net/send_request.h"
#include "player/changes.h"
#include "player/records_of.h"
#include "protocol/social/friends.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/popups/alerts.h"

namespace {

using enum WorldMap_SM_Protocol;
using Players = FriendData::Players;

Ref<UI_Friend> Window() {
  return UI_Friend::instance;
}

void AskForLists() {
  SendRequest(Request_FriendInfo(WorldMap_CM_Protocol::CM_FRIEND_INFO));
}

// Marks that there is a new friend, unless the player is looking at the list of friends.
void MarkNewFriend() {
  const bool isSeen = Window() && Window()->currPage == FriendPage::MY_LIST;
  KnownFriends().SetNewFriend(!isSeen);
}

void KeepLists(const Receive_FriendInfo& lists) {
  KnownFriends().SetLists(lists);
  KnownFriends().SetFriendRequestsExistFromServer(!lists.m_listRequest.empty());
  if (Window()) Window()->ShowLists();
}

// Stores the referrals. The lists mark friends who are among them.
void KeepReferrals(const Receive_Referral_Info& referrals) {
  if (!IsKwEdition()) return;
  KnownFriends().referrals = referrals.listInfo;
  if (Window()) Window()->ShowLists();
}

void ShowSupporters(const Receive_Supporter_Info& supporters) {
  if (!IsKwEdition()) return;
  if (!Window()) {
    KnownFriends().referrName = supporters.strWardNick;
    NotifyChanged(Change::Friends);
  } else if (!IsAsked(WorldMap_CM_Protocol::CM_SUPPORTER_INFO)) {
    // The client waits for no later page, so the player still wants this one.
    const auto page = supporters.listinfo | std::views::take(rowsOnReferrerPage);
    Window()->ReferrerSuccess(Players(page.begin(), page.end()));
  }
}

// Removes the player from the list to whom the answered request refers. The lists that the server sends next
// contain all other changes.
template <class Request>
void Settle(Players& players) {
  if (const auto* asked = Asked<Request>())
    std::erase_if(players, [asked](const auto& player) { return player.Nickname == asked->nickName; });
  if (Window()) Window()->ShowLists();
  AskForLists(); // the red dot for requests needs them even while the window is closed
}

void ShowFound(const Receive_FriendFind& answer) {
  if (answer.m_list.empty()) ShowTooltipText("IDS_Friend_NotFound");
  if (Window()) Window()->FriendFindSuccess(Players(answer.m_list.begin(), answer.m_list.end()));
}

const PacketFamily family(PacketFamily::Everywhere, [](PacketHandlers& handlers) {
  handlers.On<Receive_FriendInfo>({SM_FRIEND_INFO}, KeepLists);
  handlers.On<Receive_Referral_Info>({SM_REFERRAL_INFO}, KeepReferrals);
  handlers.On<Receive_Supporter_Info>({SM_SUPPORTER_INFO}, ShowSupporters);
  handlers.On<Receive_FriendRequest>({SM_FRIEND_REQUEST}, [](const auto&) {
    UI_Friend::RemoveAsked();
    ShowTooltipText("IDS_Friend_Message_06");
  });
  handlers.On<Receive_FriendAccept>({SM_FRIEND_ACCEPT}, [](const auto&) {
    Settle<Request_FriendAccept>(KnownFriends().requests);
    MarkNewFriend();
  });
  handlers.On<Receive_FriendReject>(
      {SM_FRIEND_REJECT}, [](const auto&) { Settle<Request_FriendReject>(KnownFriends().requests); });
  handlers.On<Receive_FriendDelete>(
      {SM_FRIEND_DELETE}, [](const auto&) { Settle<Request_FriendDelete>(KnownFriends().friends); });
  handlers.On<Receive_FriendFind>({SM_FRIEND_FIND}, ShowFound);
  handlers.On<Receive_RecommendFriendInfo>({SM_FRIEND_RECOMMEND_INFO}, [](const auto& answer) {
    if (Window()) Window()->RecommendFriendSuccess(Players(answer.m_list.begin(), answer.m_list.end()));
  });
  handlers.On<Receive_FriendRequestNotify>({SM_FRIEND_REQUEST_NOTIFY}, [](const auto& request) {
    KnownFriends().SetFriendRequestsExistFromServer(true);
    PostSystemNoticeBelowWindows(Text("IDS_Friend_Asks", EscapeMarkup(request.m_newfriend.nickName)));
    if (Window()) AskForLists();
  });
  handlers.On<Receive_FriendAcceptNotify>({SM_FRIEND_ACCEPT_NOTIFY}, [](const auto& accepted) {
    // If the window is open, the player may have caused this by a request of his own. Then answer at once.
    const auto& post = Window() ? PostSystemNotice : PostSystemNoticeBelowWindows;
    post(Text("IDS_Friend_Accepted", EscapeMarkup(accepted.m_newfriend.nickName)));
    MarkNewFriend();
    AskForLists();
  });
  handlers.On<Receive_FriendDeleteNotify>({SM_FRIEND_DELETE_NOTIFY}, [](const auto&) { AskForLists(); });
  handlers.On<Receive_FriendRequestInfo>({SM_FRIEND_REQUEST_INFO}, [](const auto& update) {
    KnownFriends().SetFriendRequestsExistFromServer(update.bExist);
    AskForLists(); // at each entry, because name tags depend on who is a friend
  });
});

} // namespace
