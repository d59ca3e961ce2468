/*
 * Carries out what the player can do with another player who is known by name: each action checks
 * the name where it needs to, fills a request and sends it to the game server or the chat server.
 * Reporting takes two steps. `Report` stores a copy of the player and opens a window for the
 * reason, and `SendReport` later builds the complaint from that copy. Invitations go through
 * `CommonMethod::PartyJoin`, which can also be called with a bare name and checks the state of the
 * party itself.
 */
#include "features/chat/other_player.h"

#include "core/events/notices.h"
#include "core/events/popup_types.h"
#include "engine/base/unicode.h"
#include "engine/drawing/text_layout.h"
#include "net/chat_packet_manager.h"
#include "net/send_request.h"
#include "player/account/friend_data.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "player/social/party.h"
#include "protocol/hero/hero.h"
#include "protocol/social/chat.h"
#include "protocol/social/friends.h"
#include "protocol/social/party.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/hub/tap_reply.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"
#include "world/town/world_map_lobby.h"

namespace {

// The player whom the open question is about, even if another one is selected behind it.
OtherPlayer& Reported() {
  // There is one copy for the whole program, and each call of `Report` overwrites it.
  static OtherPlayer reported;
  return reported;
}

} // namespace

bool OtherPlayer::IsMe() const {
  UserInfo& user = UserInfo::instance();
  // Capitals make no difference: "Anna" and "ANNA" are the same player. Without an account the
  // result is false, and `Account` isn't read.
  return user.HasAccount() && EqualIgnoringCase(user.Account().NickName, nickname);
}

void OtherPlayer::InviteToParty() const {
  // `PartyJoin` tests neither for an empty name nor for the player's own, so both are stopped
  // here, without a message.
  if (!nickname.empty() && !IsMe()) CommonMethod::PartyJoin(nickname);
}

void OtherPlayer::AskForFriendship() const {
  if (nickname.empty() || IsMe()) return;
  // A present friend costs no request; the player only sees a hint.
  if (ThisAccount().Of<FriendData>().IsFriend(nickname)) return ShowTooltipText("IDS_Friend_Already");
  Request_FriendRequest request(WorldMap_CM_Protocol::CM_FRIEND_REQUEST);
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
  Request_HeroOtherHeroInfo request(WorldMap_CM_Protocol::CM_HERO_OTHER_HERO_INFO);
  request.nickName = nickname;
  request.char_type = heroClass;
  // Waits for a reply only if `AskOnce` returns true. The player's own name isn't refused here.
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
  // Must come before the window opens, since `SendReport` takes the name and the chat line from
  // this copy and gets only the reason from its caller.
  Reported() = *this;
  CommonMethod::CreateEventOpenTitlePopup_TwoBtn({.title = Text("IDS_Register_Inchina_Desc01"),
                                                  .text = Text("IDS_Register_Inchina_Desc02"),
                                                  .yes = Text("IDS_System_Button_Accept"),
                                                  .no = Text("IDS_System_Button_Cancel"),
                                                  .type = eTitlePopupTwoBtn_Type::INPUTREPORT});
}

void SendReport(const std::string& reason, AskCallbacks callbacks) {
  Request_User_Report request(WorldMap_CM_Protocol::CM_MANAGE_COMPLAINT);
  // The copy stays in place after sending, so a second call with another reason concerns the same
  // player.
  request.strUsername = Reported().nickname;
  request.strMsg = reason;
  request.strChat = Reported().said;
  AskOnce(request, std::move(callbacks));
}

void CommonMethod::PartyJoin(const std::string& nickname) {
  const Party& party = ThisHero().Of<Party>();
  // Someone without a party may invite, and so may the host of one. Other members get a notice,
  // and nothing is sent.
  if (party.IsJoined() && !party.IsHost()) {
    return CreateEventOpenSystemNotice(Text("IDS_Patry_InviteErr"));
  }
  if (party.IsJoined() && party.Includes(0, nickname)) return ShowTooltipText("IDS_Party_IsMember");
  using enum WorldMap_CM_Protocol;
  Request_Party_Invite_OutServer request(LOBBY_CM_PARTY_INVITE_OUTSERVER);
  request.nickName = nickname;
  // The request starts with the lobby's number and changes to the field's if no lobby map exists.
  if (!WorldMapLobby::instance) request.protocol = FIELD_CM_PARTY_INVITE_OUTSERVER;
  SendRequest(request);
  // Appears right after sending, without waiting for an answer. The name is escaped so that signs
  // in it aren't read as markup.
  CreateEventOpenSystemNotice(Text("IDS_Party_Invite", EscapeMarkup(nickname)));
}
