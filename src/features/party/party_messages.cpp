// Handlers of the server's messages about the party: its members, invitations, the board and moves. They
// update the record first, and then show a text.
#include "features/party/party_messages.h"

#include <optional>

#include "core/events/notices.h"
#include "core/helpers/log_mgr.h"
#include "engine/base/unicode.h"
#include "features/party/party_requests.h"
#include "features/party/the_party.h"
#include "features/party/ui_party_list.h"
#include "features/party/ui_party_mmo.h"
#include "features/party/ui_party_move_alarm.h"
#include "features/party/ui_party_move_answer_box.h"
#include "protocol/field/travel.h"
#include "protocol/social/party.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/popups/alerts.h"
#include "world/dungeon/ui_dungeon_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/messages/receivers.h"
#include "world/windows/ui_world_map.h"

namespace {

using enum WorldMap_SM_Protocol;

void Log(std::string_view line) {
  LogMgr::Log(LogEnum::Default, line);
}

// Resets the dungeon's list of contributions, for all members or only for one who has just come in. The
// player is in the first row, and the others follow.
void ListContributions(std::optional<std::int64_t> newcomer = {}) {
  // The list exists only in a dungeon, so elsewhere the call does nothing. Callers needn't check
  // the scene first.
  if (!WorldMap_FieldManager::InDungeon() || !UI_DungeonManager::instance) return;
  int row = 0;
  const auto list = [&](const PartyMemberInfo& member) {
    // Without a newcomer, value_or gives the member's own key, the comparison is true, and each
    // filled place is reset. With a newcomer, only the row with his key is reset, and the
    // contributions of the others are kept.
    if (!member.IsEmpty() && newcomer.value_or(member.partyMemberKey) == member.partyMemberKey)
      UI_DungeonManager::instance->InitContribution(row, member.partyMemberKey);
    // Counts empty places too, so a row depends on the place and not on the number of members. A
    // member in place 1 has row 2 even if place 0 is empty.
    ++row;
  };
  list(TheParty().Own());
  std::ranges::for_each(TheParty().Members(), list);
}

// Takes over the whole party from the message. The record changes first, since the search, the
// list of contributions and the text about the host are all based on it.
void HandleParty(const Receive_PartyInfo& message) {
  Log("Receive Party Info");
  Party& party = TheParty();
  // Copied before Take, because the comparison below needs the host from before the message.
  const std::string formerHost = party.HostName();
  party.Take(message);
  SettleSearch();
  ListContributions();
  const std::string& host = party.HostName();
  // Names the host only if he is known and differs from the former one, ignoring case. If the
  // party is sent again with the same host, no text appears.
  if (!party.HasMet() && !host.empty() && !EqualIgnoringCase(host, formerHost))
    CommonMethod::CreateEventOpenTooltip(host + Text("IDS_Party_Msg_Master"));
  if (const auto board = PartyBoard()) board->SetVisible(false);
}

void HandleNewcomer(const Receive_Party_MemberEnter& message) {
  Log(fmt::format("Party Member Enter. party key = {}", message.memberInfo.partyMemberKey));
  TheParty().Add(message.memberInfo);
  // The handlers that change the members or the host call SettleSearch after the record, so that
  // it sees the new state.
  SettleSearch();
}

// Resets only the row of the member who arrives. A reset without his key would also clear what the
// others have contributed.
void HandleCheckIn(const Receive_Party_Member_CheckIN& arrival) {
  TheParty().CheckIn(arrival);
  ListContributions(static_cast<std::int64_t>(arrival.partyMemberKey));
}

// Ends the party. If the player himself has left, also stops his search for partners. If the others have left
// him alone, the search continues.
void EndParty(ePARTYLEAVE_TYPE reason, bool isMine) {
  // Counted before End, because the texts below depend on how many members there were. The player
  // himself isn't counted: RemoveMember ends the party when the count reaches 0.
  const int members = TheParty().Count();
  if (isMine) StopSearching();
  TheParty().End();
  if (UI_Party_mmo::instance) UI_Party_mmo::instance->ForgetPartners();
  if (UI_PartyMove_Alarm::instance) UI_PartyMove_Alarm::instance->ResetAlarm();
  if (reason == ePARTYLEAVE_TYPE::REJECT && isMine) ShowAlert(Text("IDS_Party_Alert_Popup_07"));
  if (reason == ePARTYLEAVE_TYPE::HOST_LEAVE && members > 0) ShowTooltipText("IDS_Party_2PersonCancel");
  // With three members the first text appears, with one or two the second. When RemoveMember ends
  // the party, the count is already 0 and neither appears, because ShowLeaving has told of the
  // last departure.
  if (reason == ePARTYLEAVE_TYPE::LEAVE && members > 0)
    ShowTooltipText(members > 2 ? "IDS_Party_2PersonCancel" : "IDS_Party_Cancel");
}

// Only a departure by choice and an expulsion have a text. For other reasons nothing is shown.
// Both texts share the same words, and an expulsion puts a further text in front.
void ShowLeaving(const std::string& nickName, ePARTYLEAVE_TYPE reason) {
  const std::string words = nickName + Text("IDS_Party_Msg_Leave");
  if (reason == ePARTYLEAVE_TYPE::LEAVE) CommonMethod::CreateEventOpenTooltip(words);
  if (reason == ePARTYLEAVE_TYPE::REJECT)
    CommonMethod::CreateEventOpenTooltip(fmt::format("{} {}", Text("IDS_Party_Msg_Out"), words));
}

// Removes another member, and ends the party if he was the last one. An unknown key is ignored.
// With PARTY_MOVE the member keeps his place in the record, and nothing is shown.
void RemoveMember(std::int64_t key, ePARTYLEAVE_TYPE reason) {
  Party& party = TheParty();
  const PartyMemberInfo* member = party.Find(key);
  if (!member || reason == ePARTYLEAVE_TYPE::PARTY_MOVE) return;
  // Must come before Remove, because member points into the record and the name is needed for the
  // text.
  ShowLeaving(member->nickName, reason);
  party.Remove(key);
  // Passing false keeps the player's search running, so he can find new partners after the last
  // one has gone.
  if (party.Count() == 0) EndParty(ePARTYLEAVE_TYPE::LEAVE, false);
}

// Handles the departure of a member. If the player himself has left, the party's new host doesn't matter.
void HandleLeave(const auto& leave) {
  // The party has ended while the player was away.
  if (leave.reson == ePARTYLEAVE_TYPE::BROKEN_PARTY && !TheParty().IsJoined())
    return ShowTooltipText("IDS_Party_Parted");
  const auto key = static_cast<std::int64_t>(leave.partyMemberKey),
             host = static_cast<std::int64_t>(leave.newMasterKey);
  // Without the test for 0, a message without a key would count as the player's own departure
  // whenever his own key is 0 too.
  const bool isMine = key != 0 && key == TheParty().Own().partyMemberKey;
  isMine ? EndParty(leave.reson, true) : RemoveMember(key, leave.reson);
  // Asked after the departure has been handled, so IsJoined is already false if the party has just
  // ended. A host key of 0 leaves the lead as it is.
  if (host != 0 && TheParty().IsJoined()) TheParty().SetHost(host);
  SettleSearch();
}

void HandleNewHost(const Receive_Party_Delegate& change) {
  Party& party = TheParty();
  if (!party.IsJoined()) return;
  party.SetHost(static_cast<std::int64_t>(change.partyMemberKey));
  SettleSearch();
  // The name is read after SetHost, so the text names the new host and not the former one.
  CommonMethod::CreateEventOpenTooltip(Text("IDS_Party_Mandate_Success", party.HostName()));
}

// Connects the messages about members. Where town and field have their own ids for the same
// content, both lead to one handler, so a change in behaviour is made once.
void AddMembers(PacketHandlers& handlers) {
  handlers.On<Receive_PartyInfo>({LOBBY_SM_PARTYINFO, FIELD_SM_PARTYINFO}, HandleParty);
  handlers.On<Receive_Party_MemberEnter>({LOBBY_SM_PARTYMEMBERENTER, FIELD_SM_PARTYMEMBERENTER},
                                         HandleNewcomer);
  // Town and field send different types here. HandleLeave is a template that needs only the fields
  // reson, partyMemberKey and newMasterKey, so each type gets its own instance of the same code.
  handlers.On<Receive_Party_Leave_Lobby>({LOBBY_SM_PARTY_LEAVE}, HandleLeave<Receive_Party_Leave_Lobby>);
  handlers.On<Receive_Party_Leave_Field>({FIELD_SM_PARTY_LEAVE}, HandleLeave<Receive_Party_Leave_Field>);
  handlers.On<Receive_Party_Delegate>({LOBBY_SM_PARTY_DELEGATE, FIELD_SM_PARTY_DELEGATE}, HandleNewHost);
  handlers.On<Receive_Party_Member_CheckIN>({LOBBY_SM_PARTY_MEMBER_CHECKIN, FIELD_SM_PARTY_MEMBER_CHECKIN},
                                            HandleCheckIn);
  handlers.On<Receive_Party_Member_CheckOUT>(
      {LOBBY_SM_PARTY_MEMBER_CHECKOUT, FIELD_SM_PARTY_MEMBER_CHECKOUT},
      [](const auto& gone) { TheParty().CheckOut(static_cast<std::int64_t>(gone.partyMemberKey)); });
  handlers.On<Receive_PartyMemberInfo>({SM_PARTY_MEMBERINFO},
                                       [](const auto& change) { TheParty().Update(change.info); });
  handlers.On<Receive_Party_Member_HP_Changed>({SM_PARTY_MEMBER_HP_CHANGED}, [](const auto& health) {
    TheParty().SetHealth(static_cast<std::int64_t>(health.partyUserKey), static_cast<float>(health.HP),
                         static_cast<float>(health.MaxHP));
  });
}

// Connects calls for help, invitations and the answers to them. A call or an invitation needs the
// party's panel and is dropped without it. Answers go to static methods, so they are handled even
// if there is no panel.
void AddInvitations(PacketHandlers& handlers) {
  handlers.On<Receive_PartyCalled>({SM_PARTY_HELP}, [](const auto& call) {
    if (UI_Party_mmo::instance)
      UI_Party_mmo::instance->GoToPartyMember_Called(static_cast<std::int64_t>(call.info.partyUserKey));
  });
  handlers.On<Receive_Party_Invite_InServer>(
      {LOBBY_SM_PARTY_INVITE_INSERVER, FIELD_SM_PARTY_INVITE_INSERVER}, [](const auto& invitation) {
        Log(fmt::format("Receive_Party_Invite_InServer : {}", invitation.masterObjectID));
        // This message identifies the inviter only by his object, so the panel looks up his name.
        // The message from another server brings the name along with a key for the reply.
        if (UI_Party_mmo::instance) UI_Party_mmo::instance->MemberToJoinHost(invitation.masterObjectID);
      });
  handlers.On<Receive_Party_Invite_OutServer>(
      {LOBBY_SM_PARTY_INVITE_OUTSERVER, FIELD_SM_PARTY_INVITE_OUTSERVER}, [](const auto& invitation) {
        Log(fmt::format("Receive_Party_Invite_OutServer : {}", invitation.nickName));
        if (UI_Party_mmo::instance)
          UI_Party_mmo::instance->MemberToJoinHost(invitation.nickName, invitation.partyInviteKey);
      });
  handlers.On<Receive_Party_InviteReply_InServer>(
      {LOBBY_SM_PARTY_INVITEREPLY_INSERVER, FIELD_SM_PARTY_INVITEREPLY_INSERVER}, [](const auto& answer) {
        Log(fmt::format("Receive_Party_InviteReply_InServer : {}, {}", answer.destObjectID, answer.reply));
        // The name is empty if the player can't be found any more. PartyJoinSuccess then shows the
        // error at most.
        UI_Party_mmo::PartyJoinSuccess(UI_Party_mmo::GetPlayerNickName(answer.destObjectID), answer.reply);
      });
  handlers.On<Receive_Party_InviteReply_OutServer>(
      {LOBBY_SM_PARTY_INVITEREPLY_OUTSERVER, FIELD_SM_PARTY_INVITEREPLY_OUTSERVER}, [](const auto& answer) {
        Log(fmt::format("Receive_Party_InviteReply_OutServer : {}, {}", answer.nickName, answer.reply));
        UI_Party_mmo::PartyJoinSuccess(answer.nickName, answer.reply);
      });
}

// Adds an entry to the board. Creates the board if it isn't open, because it has to keep the player's own
// entry.
void AddToBoard(const Receive_Party_Board_Insert& entry) {
  // The board is asked for again after this line, because opening the list is what creates it. If
  // there is still none, the entry is dropped.
  if (!PartyBoard() && UI_WorldMap::instance) UI_WorldMap::instance->OpenPartyList();
  if (const auto board = PartyBoard()) board->Received_PartyInsert(entry.boardinfo);
}

// Only a new entry may open the board. Lists, deletions and subscriptions concern a board that is
// already there, and are ignored without one.
void AddBoard(PacketHandlers& handlers) {
  handlers.On<Receive_Party_Board_Insert>({SM_PARTY_BOARD_INSERT}, AddToBoard);
  handlers.On<Receive_Party_Board_List>({SM_PARTY_BOARD_LIST}, [](const auto& list) {
    if (const auto board = PartyBoard()) board->Received_PartyList(list);
  });
  handlers.On<Receive_Party_Board_Delete>({SM_PARTY_BOARD_DELETE}, [](const auto& entry) {
    if (const auto board = PartyBoard()) board->Received_PartyDelete(entry.boardID);
  });
  handlers.On<Receive_Party_Board_Subscribe>({SM_PARTY_BOARD_SUBSCRIBE}, [](const auto& entry) {
    if (const auto board = PartyBoard()) board->Received_PartySubscribe(entry.boardinfo);
  });
}

// Passes on a member's answer to a move. Only 1 means yes, and any other value counts as a
// refusal. The answer box is told of both, but the alarm only of a refusal, along with the time
// for which it can be seen.
void HandleAnswer(const Receive_PortalWarp_PartyMove_Reply& answer) {
  constexpr float secondsToSee = 2;
  const bool agrees = answer.reply == 1;
  if (UI_PartyMove_AnswerBox::instance)
    UI_PartyMove_AnswerBox::instance->SetStatus_Slot(answer.objectID, agrees);
  if (!agrees && UI_PartyMove_Alarm::instance) UI_PartyMove_Alarm::instance->Received_Reject(secondsToSee);
}

void AddMoves(PacketHandlers& handlers) {
  Forward(handlers, SM_PORTAL_PARTYMOVE_ASK, &UI_PartyMove_Alarm::Received_PartyMove_Ask);
  handlers.On<Receive_PortalWarp_PartyMove_Reply>({SM_PORTAL_PARTYMOVE_REPLY}, HandleAnswer);
  handlers.On<Receive_PortalWarp_PartyMove_Timeout>({SM_PORTAL_PARTYMOVE_TIMEOUT}, [](const auto&) {
    if (UI_PartyMove_Alarm::instance) UI_PartyMove_Alarm::instance->HandleTimeout();
  });
}

// Nothing else here calls AddMembers; it is handed over by defining this object. Members are
// followed everywhere to keep the record up to date, while invitations, the board and moves are
// limited to town and field.
const PacketFamily members(PacketFamily::Everywhere, AddMembers);
const PacketFamily questions(PacketFamily::TownAndField, [](PacketHandlers& handlers) {
  AddInvitations(handlers);
  AddBoard(handlers);
  AddMoves(handlers);
});

} // namespace

void ForgetParty() {
  // The server has declined for the player when the connection was lost.
  if (UI_Party_mmo::instance) UI_Party_mmo::instance->ForgetInvitation();
  // The invitation is dropped before this check, because a player without a party can have one
  // too. The rest concerns only somebody who is in a party.
  if (!TheParty().IsJoined()) return;
  TheParty().BeginScene();
  if (UI_Party_mmo::instance) UI_Party_mmo::instance->ForgetPartners();
}

// A refused search is over. If the player can't leave because the server knows no party of his, the client
// ends the party too.
void EndPartyRequest(WorldMap_CM_Protocol request, E_ERR_PACKET error) {
  using enum WorldMap_CM_Protocol;
  using enum E_ERR_PACKET;
  if (request == LOBBY_CM_REQUEST_PARTY_MATCH || request == FIELD_CM_REQUEST_PARTY_MATCH) StopSearching();
  // The party goes without the player, who may not enter that place.
  if (request == CM_PORTAL_PARTYMOVE_REPLY && UI_PartyMove_Alarm::instance)
    UI_PartyMove_Alarm::instance->ResetAlarm();
  // Only these errors mean that there is no party to leave. After any other refusal the party
  // stays as it is. EndParty is called as for the player's own departure, so it also stops his
  // search.
  constexpr std::array isInNone{ERR_PARTY_NULL, ERR_PARTY_NOTEXISTPARTY, ERR_PARTY_ISNOTMEMBER};
  if ((request == LOBBY_CM_PARTY_LEAVE || request == FIELD_CM_PARTY_LEAVE) &&
      std::ranges::count(isInNone, error) > 0)
    EndParty(ePARTYLEAVE_TYPE::LEAVE, true);
}
