// How the player finds a party: he searches for partners, puts a title on the board, or is invited.
#include "core/events/notices.h"
#include "core/global_util.h"
#include "core/settings/game_option.h"
#include "engine/base/game_time.h"
#include "engine/widgets/label.h"
#include "engine/widgets/tap_guard.h"
#include "features/friends/ui_friend.h"
#include "features/party/party_requests.h"
#include "features/party/ui_party_list.h"
#include "features/party/ui_party_mmo.h"
#include "features/party/ui_party_move_alarm.h"
#include "features/party/ui_party_move_answer_box.h"
#include "net/packet_error_message.h"
#include "net/request_rules.h"
#include "player/account/auto_party.h"
#include "player/records_of.h"
#include "protocol/social/party.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "ui/hub/open_windows.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/windows/ui_world_map.h"

using enum E_ERR_PACKET;
using enum WorldMap_CM_Protocol;

namespace {

// Classes by PARTY_REQUEST_CLASS. The fifth class can't be chosen.
constexpr std::uint32_t classes[] = {
    0, static_cast<std::uint32_t>(E_CHARACTER::LONG_SWARD), static_cast<std::uint32_t>(E_CHARACTER::Macho),
    static_cast<std::uint32_t>(E_CHARACTER::BOW), static_cast<std::uint32_t>(E_CHARACTER::SORCERER)};

// Returns the party's own text for a failed invitation, or "" if there is only the server's error.
std::string_view WordsFor(int reply) {
  switch (E_ERR_PACKET{reply}) {
    case ERR_PARTY_INVITE_OFFLINEUSER:
      return "IDS_Party_Alert_Popup_01";
    case ERR_PARTY_ISPARTYUSER:
    case ERR_PARTY_ALREADYINMEMBER:
      return "IDS_Party_Alert_Popup_02";
    default:
      return "";
  }
}

} // namespace

// Searching for partners to form a party.

void UI_Party_mmo::OnClickBtn_RequestParty() {
  const Party& party = ThisHero().Of<Party>();
  if (IsDungeon || UI_PartyMove_Alarm::IsMoving()) return;
  if (party.IsSearching()) return StopSearching();
  if (party.IsFull() || (party.Count() > 0 && !party.IsHost())) return BreakawayParty_Me();
  BeginSearching({request_Job[0].table_id, request_Job[1].table_id, request_Job[2].table_id});
}

// Searches for anybody who fills up the present party.
void UI_Party_mmo::OnClickBtn_RequestAddParty() {
  if (MayFillUp() && !UI_PartyMove_Alarm::IsMoving()) BeginSearching({});
}

bool UI_Party_mmo::MayFillUp() const {
  const Party& party = ThisHero().Of<Party>();
  return !IsDungeon && party.Count() > 0 && !party.IsFull() && party.IsHost() && !party.IsSearching() &&
         !PartyRequest_Dirty();
}

// Starts a search once after each sign-in. Does nothing if a search is running, because the button would stop
// it.
void UI_Party_mmo::AutoRequestParty() {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  bool& hasBegun = ThisAccount().Of<AutoParty>().hasBegun;
  const Party& party = ThisHero().Of<Party>();
  if ((scene != E_SceneType::FIELD && scene != E_SceneType::LOBBY) || hasBegun || !GameOption::instance ||
      !GameOption::instance->isAutoParty || party.IsSearching() || party.Count() > 0)
    return;
  hasBegun = true;
  DisplayTabGroup(TAB_TYPE::PARTY);
  OnClickBtn_RequestParty();
  ThisAccount().Of<AutoParty>().isSearching = party.IsSearching();
}

bool UI_Party_mmo::PartyRequest_Dirty() const {
  return std::ranges::any_of(request_Job, [](const auto& request) { return request.table_id != 0; });
}

// Changes the class that the player wants for a place in the party. After the last class comes "any class".
void UI_Party_mmo::OnChoiceClassMember(int slot) {
  const Party& party = ThisHero().Of<Party>();
  if (IsDungeon || party.IsSearching() || (party.Count() > 0 && !party.IsHost())) return;
  PartyInfo_Request& request = request_Job[slot];
  if (!PartyRequest_Dirty()) ShowTooltipText("IDS_Party_WhomItFinds");
  const int next = (static_cast<int>(request.job) + 1) % static_cast<int>(PARTY_REQUEST_CLASS::MAX);
  request = {PARTY_REQUEST_CLASS{next}, classes[next]};
  SetPartyCommonUI(slot);
  VisibleButtonGroup();
}

// The board of parties that look for members.

void UI_Party_mmo::OnRequest_PartyList() {
  const auto hud = UI_WorldMap::instance;
  if (!hud) return;
  if (!hud->GetPartyList()) hud->OpenPartyList();
  if (const auto board = hud->GetPartyList()) board->RequestList();
}

void UI_Party_mmo::OnClicked_PartyMake() {
  CommonMethod::CreateEventOpenTitlePopup_TwoBtn({.title = Text("IDS_Party_Make"),
                                                  .text = Text("IDS_Party_Input_Join"),
                                                  .yes = Text("IDS_System_Button_Accept"),
                                                  .no = Text("IDS_System_Button_Cancel"),
                                                  .type = eTitlePopupTwoBtn_Type::INPUTPARTY});
}

// Invitations to a party.

void UI_Party_mmo::MemberToJoinHost(std::uint32_t objectID) {
  OpenInvitation(GetPlayerNickName(objectID), {objectID, true});
}

void UI_Party_mmo::MemberToJoinHost(const std::string& nickName, std::uint32_t partyKey) {
  OpenInvitation(nickName, {partyKey, false});
}

// Shows an invitation, and declines the one that is open. If the same invitation comes again, it stays open
// for longer.
void UI_Party_mmo::OpenInvitation(const std::string& nickName, Invitation from) {
  const bool isWelcome = GameOption::instance && GameOption::instance->invitation &&
                         GlobalUtil::GetApplicationLoaded_SceneType() != E_SceneType::GUILDLOBBY;
  constexpr double secondsToDecide = 60; // the server withdraws the invitation after the same time
  if (!isWelcome) return Reply(from, false);
  const bool isAnswerable = invitation.partyInviteKey != 0 && RealTime() < invitationEnds;
  if (isAnswerable && from != invitation) {
    Reply(invitation, false);
    invitationBox->Get<TapGuard>()->Begin(); // a tap on its way would accept the wrong player
  }
  invitation = from;
  invitationEnds = RealTime() + secondsToDecide;
  invitationBox->Find("lbl_Text")
      ->Get<Label>()
      ->SetText(Text("IDS_Party_Invite_Message", EscapeMarkup(nickName)));
  invitationBox->SetActive(true);
  CommonMethod::PlayUITween(*invitationBox, false);
  CancelCalls("RemindOfInvitation");
  RemindOfInvitation();
}

// An open window hides the box with the invitation. Shows the question above the window, again and again
// until the player has answered or the invitation has ended.
void UI_Party_mmo::RemindOfInvitation() {
  constexpr double secondsBetween = 8;
  if (invitation.partyInviteKey == 0 || RealTime() >= invitationEnds) return;
  if (IsAnythingOpen())
    CommonMethod::CreateEventOpenTooltip(invitationBox->Find("lbl_Text")->Get<Label>()->Text());
  CallLater("RemindOfInvitation", secondsBetween);
}

void UI_Party_mmo::ForgetInvitation() {
  invitation = {};
  invitationBox->SetActive(false);
}

void UI_Party_mmo::ReplyPartyJoin(bool agree) {
  invitationBox->SetActive(false);
  const Invitation answered = std::exchange(invitation, {});
  if (answered.partyInviteKey != 0) Reply(answered, agree);
}

void UI_Party_mmo::Reply(const Invitation& invitation, bool agree) {
  if (invitation.inServer) {
    Request_Party_InviteReply_InServer reply(LOBBY_CM_PARTY_INVITEREPLY_INSERVER);
    reply.masterObjectID = invitation.partyInviteKey;
    reply.reply = agree;
    return SendByOwner(std::move(reply), FIELD_CM_PARTY_INVITEREPLY_INSERVER);
  }
  Request_Party_InviteReply_OutServer reply(LOBBY_CM_PARTY_INVITEREPLY_OUTSERVER);
  reply.partyInviteKey = invitation.partyInviteKey;
  reply.reply = agree;
  SendByOwner(std::move(reply), FIELD_CM_PARTY_INVITEREPLY_OUTSERVER);
}

// Handles the answer to an invitation. If the invited player is no longer here, his name is missing, and only
// the error is shown.
void UI_Party_mmo::PartyJoinSuccess(const std::string& nickName, int reply) {
  if (UI_Friend::instance) UI_Friend::instance->ShowLists(); // enables the friend's "Invite" button again
  const std::string_view words = WordsFor(reply);
  if (reply > 1 && (WorldMap_FieldManager::instance || words.empty()))
    Packet_ErrorMessage::Receive_Error(E_ERR_PACKET{reply});
  if (nickName.empty()) return;
  if (!words.empty()) ShowAlert(Text(words, EscapeMarkup(nickName)));
  if (reply == 0)
    CommonMethod::CreateEventOpenSystemNotice(
        Text("IDS_Party_Invite_Reject_Message", EscapeMarkup(nickName)));
}

std::string UI_Party_mmo::GetPlayerNickName(std::uint32_t objectID) {
  if (const auto players = FieldPlayers()) return players->GetPlayerNickName(objectID);
  const auto player = TownHero(objectID);
  return player ? player->nickName : "";
}

namespace {

const DefineHook ending(EndAutomaticSearch, [] {
  if (ThisAccount().Of<AutoParty>().isSearching) StopSearching();
});

const RequestRule leaving({LOBBY_CM_ACCOUNT_CHECKOUT, FIELD_CM_ACCOUNT_CHECKOUT}, [](auto) {
  UI_Party_mmo::LeaveScene();
  return true;
});

} // namespace

void UI_Party_mmo::LeaveScene() {
  if (UI_PartyMove_AnswerBox::instance) UI_PartyMove_AnswerBox::instance->OnClicked_Cancel();
  if (UI_PartyMove_Alarm::instance) UI_PartyMove_Alarm::instance->ResetAlarm();
  StopSearching();
  if (instance) instance->OnClickCancelPartyJoin();
}
