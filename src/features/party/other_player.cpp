/*
 * Carries out what can be chosen for a player known by name. The actions first check for a missing
 * name, for the player himself or for both, and then send their request. Whispers and blocks go
 * through SendToChat, friendship, looks and reports through AskOnce. Report itself sends nothing:
 * it keeps a copy of the player and opens a question, and SendReport later joins that copy with
 * the reason.
 */
#include "features/party/other_player.h"

#include "core/events/popup_types.h"
#include "engine/base/unicode.h"
#include "features/party/party_requests.h"
#include "net/chat_packet_manager.h"
#include "player/account/friend_data.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "protocol/hero/hero.h"
#include "protocol/social/chat.h"
#include "protocol/social/friends.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/hub/tap_reply.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"

using enum WorldMap_CM_Protocol;

namespace {

// The player whom the open question is about, even if another one is selected behind it.
OtherPlayer& Reported() {
  // Lives until the program ends, so it outlives the object on which Report was called. There is
  // only one: a second report replaces the first.
  static OtherPlayer reported;
  return reported;
}

} // namespace

// Upper and lower case count as equal. Without an account nobody is taken for the player himself,
// so the actions go ahead.
bool OtherPlayer::IsMe() const {
  UserInfo& user = UserInfo::instance();
  return user.HasAccount() && EqualIgnoringCase(user.Account().NickName, nickname);
}

void OtherPlayer::InviteToParty() const {
  if (!nickname.empty() && !IsMe()) CommonMethod::PartyJoin(nickname);
}

void OtherPlayer::AskForFriendship() const {
  if (nickname.empty() || IsMe()) return;
  // Answered from the account's own list of friends, without a request.
  if (ThisAccount().Of<FriendData>().IsFriend(nickname)) return ShowTooltipText("IDS_Friend_Already");
  Request_FriendRequest request(CM_FRIEND_REQUEST);
  request.nickName = nickname;
  AskOnce(request, NoCallbacks());
}

void OtherPlayer::Whisper() const {
  if (nickname.empty()) return;
  Request_ChatWhisperInfo request(Chat_CM_Protocol::CM_CHAT_WHISPER_INFO);
  request.receiver_user_nickname = nickname;
  SendToChat(std::move(request));
}

void OtherPlayer::LookAt() const {
  if (nickname.empty()) return;
  Request_HeroOtherHeroInfo request(CM_HERO_OTHER_HERO_INFO);
  request.nickName = nickname;
  request.char_type = heroClass;
  // Waits only if AskOnce returns true, since otherwise there may be no answer to wait for.
  if (AskOnce(request, NoCallbacks())) TapReply::Await();
}

void OtherPlayer::Block() const {
  if (IsMe()) return ShowTooltipText("IDS_System_Chat_NotSelect");
  Request_ChatBlockUserRegist request(Chat_CM_Protocol::CM_CHAT_BLOCK_USER_REGIST);
  request.info = {static_cast<std::uint32_t>(heroClass), nickname};
  SendToChat(std::move(request));
}

void OtherPlayer::Report() const {
  if (IsMe()) return ShowTooltipText("IDS_System_Chat_NotSelect");
  Reported() = *this;
  CommonMethod::CreateEventOpenTitlePopup_TwoBtn({.title = Text("IDS_Register_Inchina_Desc01"),
                                                  .text = Text("IDS_Register_Inchina_Desc02"),
                                                  .yes = Text("IDS_System_Button_Accept"),
                                                  .no = Text("IDS_System_Button_Cancel"),
                                                  .type = eTitlePopupTwoBtn_Type::INPUTREPORT});
}

// Needs an earlier Report, because before the first one the name and the line are empty. The copy
// stays after sending, so another call would name the same player again.
void SendReport(const std::string& reason, AskCallbacks callbacks) {
  Request_User_Report request(CM_MANAGE_COMPLAINT);
  request.strUsername = Reported().nickname;
  request.strMsg = reason;
  request.strChat = Reported().said;
  AskOnce(request, std::move(callbacks));
}
