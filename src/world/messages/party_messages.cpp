// What a party hears: who is in it, invitations, its board and its moves.
#include "core/helpers/log_mgr.h"
#include "features/party/ui_party_list.h"
#include "features/party/ui_party_mmo.h"
#include "features/party/ui_party_move_alarm.h"
#include "features/party/ui_party_move_answer_box.h"
#include "player/account/user_info.h"
#include "protocol/field/travel.h"
#include "protocol/social/party.h"
#include "protocol/wire/protocol_ids.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/windows/ui_world_map.h"

namespace {

using enum WorldMap_SM_Protocol;

// The finished line is passed as an argument and not as the format. A nickname with braces in it
// would otherwise be read as a placeholder.
void Log(std::string_view line) {
  LogMgr::LogWarning(LogEnum::Default, "{}", line);
}

// Whom his weapon strikes has changed.
void RefreshWeaponArea() {
  // Does nothing without a hero in a field, so the handlers that towns share can call it without
  // asking where they are.
  if (const auto hero = FieldHero()) hero->UpdateWeaponArea();
}

// Of a message that only goes to the panel, in town and field.
template <class Message>
void ToPanel(PacketHandlers& handlers, PacketHandlers::Ids ids,
             void (UI_Party_mmo::*operation)(const Message&)) {
  // The panel comes first, because it holds the members by which friend is told from foe. The
  // weapon area is refreshed even without a panel.
  handlers.On<Message>(ids, [operation](const Message& message) {
    if (UI_Party_mmo::instance) (*UI_Party_mmo::instance.*operation)(message);
    RefreshWeaponArea();
  });
}

// A template because town and field have separate message types for this, with fields of the same
// names.
template <class Leave>
void HearLeave(const Leave& leave) {
  if (const auto panel = UI_Party_mmo::instance) {
    const auto key = static_cast<std::int64_t>(leave.partyMemberKey);
    // If the player himself has left, the whole panel is reset; if someone else has, only that
    // member is removed. The server's keys are unsigned and the panel's are signed, hence the
    // casts.
    panel->IsLocalPlayer(key) ? panel->Reset_PartyMember(leave.reson, true)
                              : panel->ReceivedMemberLeave(key, leave.reson);
    // Runs in both cases and after the removal, so the host is set on the list as it is now.
    panel->ChangePartyHost(static_cast<std::int64_t>(leave.newMasterKey));
  }
  RefreshWeaponArea();
}

void AddMembers(PacketHandlers& handlers) {
  ToPanel(handlers, {LOBBY_SM_PARTYINFO, FIELD_SM_PARTYINFO}, &UI_Party_mmo::ReceivedPartyInfo);
  ToPanel(handlers, {LOBBY_SM_PARTYMEMBERENTER, FIELD_SM_PARTYMEMBERENTER},
          &UI_Party_mmo::ReceivedMemberEnter);
  ToPanel(handlers, {LOBBY_SM_PARTY_MEMBER_CHECKIN, FIELD_SM_PARTY_MEMBER_CHECKIN},
          &UI_Party_mmo::ReceivedMemberCheckIN);
  ToPanel(handlers, {LOBBY_SM_PARTY_MEMBER_CHECKOUT, FIELD_SM_PARTY_MEMBER_CHECKOUT},
          &UI_Party_mmo::ReceivedMemberCheckOUT);
  // This and the next message change only the values of members, not who belongs to the party.
  // They therefore use plain Forward and leave the weapon area alone.
  Forward(handlers, SM_PARTY_MEMBERINFO, &UI_Party_mmo::UpdatePartyMemberInfo);
  Forward(handlers, SM_PARTY_MEMBER_HP_CHANGED, &UI_Party_mmo::Received_MemeberHP);
  handlers.On<Receive_Party_Leave_Lobby>({LOBBY_SM_PARTY_LEAVE}, HearLeave<Receive_Party_Leave_Lobby>);
  handlers.On<Receive_Party_Leave_Field>({FIELD_SM_PARTY_LEAVE}, HearLeave<Receive_Party_Leave_Field>);
  // A new leader doesn't change who is in the party either, so there is no refresh.
  handlers.On<Receive_Party_Delegate>(
      {LOBBY_SM_PARTY_DELEGATE, FIELD_SM_PARTY_DELEGATE}, [](const auto& change) {
        if (UI_Party_mmo::instance)
          UI_Party_mmo::instance->SuccessMandate(static_cast<std::int64_t>(change.partyMemberKey));
      });
  handlers.On<Receive_PartyCalled>({SM_PARTY_HELP}, [](const auto& call) {
    if (UI_Party_mmo::instance)
      UI_Party_mmo::instance->GoToPartyMember_Called(static_cast<std::int64_t>(call.info.partyUserKey));
  });
}

// Invitations and replies come in two forms. Within a server a player is named by his object id,
// and from another server by his nickname. An invitation from outside also brings a key, which is
// passed on with the name.
void AddInvitations(PacketHandlers& handlers) {
  handlers.On<Receive_Party_Invite_InServer>(
      {LOBBY_SM_PARTY_INVITE_INSERVER, FIELD_SM_PARTY_INVITE_INSERVER}, [](const auto& invitation) {
        Log(fmt::format("Receive_Party_Invite_InServer : {}", invitation.masterObjectID));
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
        // The reply has only an id, so the nickname is looked up for the notice. Both functions
        // are static, which is why no panel is needed, unlike for the invitations.
        UI_Party_mmo::PartyJoinSuccess(UI_Party_mmo::GetPlayerNickName(answer.destObjectID), answer.reply);
      });
  handlers.On<Receive_Party_InviteReply_OutServer>(
      {LOBBY_SM_PARTY_INVITEREPLY_OUTSERVER, FIELD_SM_PARTY_INVITEREPLY_OUTSERVER}, [](const auto& answer) {
        Log(fmt::format("Receive_Party_InviteReply_OutServer : {}, {}", answer.nickName, answer.reply));
        UI_Party_mmo::PartyJoinSuccess(answer.nickName, answer.reply);
      });
}

// Null without a world map as well as while the list isn't there, so one check is enough.
Ref<UI_PartyList> Board() {
  return UI_WorldMap::instance ? UI_WorldMap::instance->GetPartyList() : nullptr;
}

// The player's own entry is kept even while he doesn't look at the board.
void AddToBoard(const Receive_Party_Board_Insert& entry) {
  // Opens the list if there is none, then asks for it again, since the first result was null. The
  // other handlers of the board never open it and drop their message instead.
  if (!Board() && UI_WorldMap::instance) UI_WorldMap::instance->OpenPartyList();
  if (const auto board = Board()) board->Received_PartyInsert(entry.boardinfo);
}

void AddBoard(PacketHandlers& handlers) {
  handlers.On<Receive_Party_Board_Insert>({SM_PARTY_BOARD_INSERT}, AddToBoard);
  handlers.On<Receive_Party_Board_List>({SM_PARTY_BOARD_LIST}, [](const auto& list) {
    if (const auto board = Board()) board->Received_PartyList(list);
  });
  handlers.On<Receive_Party_Board_Delete>({SM_PARTY_BOARD_DELETE}, [](const auto& entry) {
    if (const auto board = Board()) board->Received_PartyDelete(entry.boardID);
  });
  handlers.On<Receive_Party_Board_Subscribe>({SM_PARTY_BOARD_SUBSCRIBE}, [](const auto& entry) {
    if (const auto board = Board()) board->Received_PartySubscribe(entry.boardinfo);
  });
}

void HearAnswer(const Receive_PortalWarp_PartyMove_Reply& answer) {
  constexpr float secondsToSee = 2;
  // Only 1 counts as consent. Every other value, such as 0 or 2, is a refusal.
  const bool agrees = answer.reply == 1;
  if (UI_PartyMove_AnswerBox::instance)
    UI_PartyMove_AnswerBox::instance->SetStatus_Slot(answer.objectID, agrees);
  // The answer box gets each reply, but the alarm hears only of refusals, with the time for which
  // they are to be seen.
  if (!agrees && UI_PartyMove_Alarm::instance) UI_PartyMove_Alarm::instance->Received_Reject(secondsToSee);
}

void AddMoves(PacketHandlers& handlers) {
  Forward(handlers, SM_PORTAL_PARTYMOVE_ASK, &UI_PartyMove_Alarm::Received_PartyMove_Ask);
  handlers.On<Receive_PortalWarp_PartyMove_Reply>({SM_PORTAL_PARTYMOVE_REPLY}, HearAnswer);
  // Nothing is read from the message; its arrival is enough.
  handlers.On<Receive_PortalWarp_PartyMove_Timeout>({SM_PORTAL_PARTYMOVE_TIMEOUT}, [](const auto&) {
    if (UI_PartyMove_Alarm::instance) UI_PartyMove_Alarm::instance->Received_Timeout();
  });
}

// Everything about parties is registered for both places. Where their ids differ, the functions
// above list the town's and the field's together.
const PacketFamily parties(PacketFamily::TownAndField, [](PacketHandlers& handlers) {
  AddMembers(handlers);
  AddInvitations(handlers);
  AddBoard(handlers);
  AddMoves(handlers);
});

} // namespace
