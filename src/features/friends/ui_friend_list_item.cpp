/*
 * Shows one player in a row and turns taps on it into requests, chat or popups. The list calls
 * UIDataSetting whenever it fills the row, and this stores the nickname on which the buttons act
 * later. A tap on the row itself goes back to the list, which answers with SlideStrip, because
 * only the list knows which other row is open.
 */
#include "features/friends/ui_friend_list_item.h"

#include "core/global_util.h"
#include "engine/animation/tween.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/chat/chatting_manager.h"
#include "features/chat/other_player.h"
#include "features/friends/ui_friend.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "net/when_reconnected.h"
#include "player/records/mail_records.h"
#include "player/records_of.h"
#include "protocol/social/friends.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "ui/popups/alerts.h"
#include "ui/popups/social_popups.h"
#include "ui/widgets/countdown.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_FriendListItem);

using enum WorldMap_CM_Protocol;

namespace {

std::string_view FaceOf(std::int32_t heroClass) {
  switch (E_CHARACTER{heroClass}) {
    case E_CHARACTER::BOW:
      return "outgame_character_face_02";
    case E_CHARACTER::Macho:
      return "outgame_character_face_03";
    case E_CHARACTER::SORCERER:
      return "outgame_character_face_04";
    default:
      return "outgame_character_face_01";
  }
}

std::string TimeSince(std::uint64_t seconds) {
  // A total of 59 still gives the fixed text; from 60 on, the days, hours and minutes are written
  // out.
  const TimeLeft away = PassedSince(seconds);
  if (away.total < 60) return Text("IDS_Friend_JustLeft");
  return Text("IDS_MAIL2", away.days, away.hours, away.minutes);
}

// Sends a request about one player. A normal answer needs no work here. After any other outcome,
// the friend info is requested again as soon as there is a connection, because the lists shown may
// no longer match the server's.
template <class Request>
void Ask(WorldMap_CM_Protocol id, const std::string& nickname) {
  Request request(id);
  request.nickName = nickname;
  const auto readAnew = [] { SendRequest(Request_FriendInfo(CM_FRIEND_INFO)); };
  AskOnce(request, {.answered = Nothing, .otherwise = [readAnew] { WhenReconnected(readAnew); }});
}

// Asks the player to confirm, and then sends the request about `nickname`. The row may show somebody else by
// then.
template <class Request>
void Confirm(std::string_view title, std::string_view text, WorldMap_CM_Protocol id,
             const std::string& nickname) {
  // The callback holds its own copies of `id` and `nickname`, because it can run after the row has
  // been filled again. Markup is escaped only in the text on screen; the request carries the name
  // unchanged.
  AskPlayer({.title = title, .text = Text(text, EscapeMarkup(nickname)), .onYes = [id, nickname] {
               Ask<Request>(id, nickname);
             }});
}

// Warns the player that the friend list is full. The server decides whether another friend is possible.
void WarnOfFullList() {
  if (ThisAccount().Of<FriendData>().IsFull()) ShowTooltipText("IDS_Friend_Message_05");
}

} // namespace

// Widgets that a kind of row lacks stay empty, so they are tested before use. CharacterImg, Level
// and NickName are used without a test, which means that each kind of row must have them. A row
// with referralObj also needs referralLabel, and one with a strip also needs highlight.
void UI_FriendListItem::Describe(Kind<UI_FriendListItem>& kind) {
  using Self = UI_FriendListItem;
  kind.Member("CharacterImg", &Self::CharacterImg);
  kind.Member("Level", &Self::Level);
  kind.Member("NickName", &Self::NickName);
  kind.Member("State", &Self::State);
  kind.Member("SlientTalkButton", &Self::SlientTalkButton);
  kind.Member("PartyButton", &Self::PartyButton);
  kind.Member("referralObj", &Self::referralObj);
  kind.Member("referralLabel", &Self::referralLabel);
  kind.Member("addButton", &Self::addButton);
  kind.Member("strip", &Self::strip);
  kind.Member("highlight", &Self::highlight);
  kind.Operation("StripStopped", &Self::StripStopped);
  kind.Operation("ListItemClick", &Self::ListItemClick);
  kind.Operation("PartyButtonClick", &Self::PartyButtonClick);
  kind.Operation("InfoButtonClick", &Self::InfoButtonClick);
  kind.Operation("DeleteButtonClick", &Self::DeleteButtonClick);
  kind.Operation("SendMassageButtonClick", &Self::SendMassageButtonClick);
  kind.Operation("OnClick_Slient", &Self::OnClick_Slient);
  kind.Operation("ApproveButtonClick", &Self::ApproveButtonClick);
  kind.Operation("RejectButtonClick", &Self::RejectButtonClick);
  kind.Operation("ApplyButtonClick", &Self::ApplyButtonClick);
}

void UI_FriendListItem::UIDataSetting(const FriendSimpleInfo& player, UI_FriendList& ofList) {
  // `list` and `nickname` are set before the rest, because ShowReferral reads both.
  list = ofList;
  nickname = player.Nickname;
  NickName->SetText(EscapeMarkup(nickname));
  Level->SetText(std::to_string(player.CharacterLv));
  CharacterImg->SetName(FaceOf(player.Leader));
  // Each filling sets the button anew, which ends the block that PartyButtonClick has put on it.
  if (PartyButton)
    AllowTouch(*PartyButton, !IsGuildScene(GlobalUtil::GetApplicationLoaded_SceneType()),
               "IDS_WhyNot_Invited");
  SetShown(addButton, !ThisAccount().Of<FriendData>().IsFriend(nickname));
  ShowState(player);
  ShowReferral();
  // The open row keeps its strip as it is, even in the middle of sliding out. Any other row is
  // folded at once, without animation, since it may have shown another player before. That also
  // cuts short a strip that was sliding in, because the list no longer counts its row as open.
  if (!strip || ofList.IsOpen(*this)) return;
  isStripOut = false;
  strip->Reset();
  strip->SetEnabled(false);
  strip->Object().SetActive(false);
  highlight->SetActive(false);
}

void UI_FriendListItem::ShowState(const FriendSimpleInfo& player) {
  if (State) State->SetText(player.logon ? Text("Main_Online") : TimeSince(player.logoffTime));
  // Comes after the online state, because the text for a blocked player replaces it. The whisper
  // button below still depends on `logon` alone.
  if (State && ChattingManager::instance && ChattingManager::instance->CheckBlackList(player.Nickname))
    State->SetText(Text("IDS_Chat_Blocked"));
  if (SlientTalkButton) AllowTouch(*SlientTalkButton, player.logon, "IDS_WhyNot_Offline");
}

void UI_FriendListItem::ShowReferral() {
  if (!referralObj) return;
  const auto* referral = ThisAccount().Of<FriendData>().FindReferral(nickname);
  const bool isMine = referral && referral->bIsMyReferral;
  // A player with `bIsMyReferral` is marked in every list. The opposite relation is marked only in
  // MY_LIST, so such a player has no mark among the search results, for example.
  referralObj->SetActive(isMine || (referral && list->type == FriendPage::MY_LIST));
  referralLabel->SetText(Text(isMine ? "IDS_Referral_Menu_01" : "IDS_Referral_Menu_04"));
}

void UI_FriendListItem::SlideStrip(bool out) {
  // Stored before the strip moves, because StripStopped reads it at the end.
  isStripOut = out;
  // The strip must be active for both directions, or it would vanish instead of sliding in.
  // StripStopped hides it once it is in; the highlight changes at once.
  strip->Object().SetActive(true);
  strip->Play(out);
  highlight->SetActive(out);
}

bool UI_FriendListItem::IsStripMoving() const {
  return strip && strip->Live();
}

void UI_FriendListItem::StripStopped() {
  strip->Object().SetActive(isStripOut);
}

OtherPlayer UI_FriendListItem::Player() const {
  return {.nickname = nickname};
}

void UI_FriendListItem::ListItemClick() {
  if (strip) list->MyFriendListItemClick(*this);
}

void UI_FriendListItem::PartyButtonClick() {
  Player().InviteToParty();
  AllowTouch(*PartyButton, false, "IDS_WhyNot_Invited"); // until the list is filled again
}

void UI_FriendListItem::InfoButtonClick() {
  Player().LookAt();
}

void UI_FriendListItem::DeleteButtonClick() {
  Confirm<Request_FriendDelete>("IDS_Friend_Popup_Title_02", "IDS_Friend_Popup_02", CM_FRIEND_DELETE,
                                nickname);
}

void UI_FriendListItem::SendMassageButtonClick() {
  // The player is handed over as the sender of an otherwise empty mail.
  const auto mail = std::make_shared<RES_PostEntity>();
  mail->senderNick = nickname;
  CommonMethod::CreateEventOpenSendMail(mail);
}

void UI_FriendListItem::OnClick_Slient() {
  const OtherPlayer partner = Player();
  if (UI_Friend::instance) UI_Friend::instance->BackButtonClick();
  partner.Whisper();
}

void UI_FriendListItem::ApproveButtonClick() {
  // The warning doesn't stop the request, which is sent in any case.
  WarnOfFullList();
  Ask<Request_FriendAccept>(CM_FRIEND_ACCEPT, nickname);
}

void UI_FriendListItem::RejectButtonClick() {
  Confirm<Request_FriendReject>("IDS_Friend_Popup_Title_03", "IDS_Friend_Popup_03", CM_FRIEND_REJECT,
                                nickname);
}

void UI_FriendListItem::ApplyButtonClick() {
  WarnOfFullList();
  Player().AskForFriendship();
}
