/*
 * Turns the server's error codes into messages for the player and undoes what the client had set
 * up while it waited for an answer. Receive_Error and Receive_Error2 packets go through Refuse,
 * which logs, resets state by the id of the refused request, and then shows a text or runs the
 * action that Specials lists for the code. Receive_Error3 packets get the same log and resets, but
 * bring the kind of message with them. Chat errors skip the resets and go straight to the lookup
 * by code. The end of a connection has its own small table of reasons.
 */
#include "net/packet_error_message.h"

#include <algorithm>
#include <map>

#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "core/events/notices.h"
#include "core/helpers/log_mgr.h"
#include "engine/base/log.h"
#include "engine/drawing/text_layout.h"
#include "entry/steps/entry_manager.h"
#include "features/costume_shop/ui_costume_shop.h"
#include "features/friends/ui_friend.h"
#include "features/party/party_messages.h"
#include "features/quest/quest_guide_manager.h"
#include "features/shop/ui_store_manager.h"
#include "features/tutorial/tutorial_manager.h"
#include "net/client_network.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "protocol/account/session.h"
#include "protocol/social/chat.h"
#include "protocol/social/party.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/hub/page.h"
#include "ui/popups/questions.h"
#include "world/field/world_map_field_manager.h"
#include "world/gadgets/world_map_gaget_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/windows/ui_gadget_action_button.h"
#include "world/windows/ui_world_die.h"
#include "world/windows/ui_world_map.h"
#include "world/windows/ui_world_map_channel.h"

namespace {

using enum E_ERR_PACKET;
using enum eEventMainKey;

std::string TextOf(E_ERR_PACKET error) {
  return CommonMethod::GetLocalTextPacketError(static_cast<std::int32_t>(error));
}

// An error without a text shows nothing, rather than an empty tooltip.
void ShowTooltip(E_ERR_PACKET error) {
  const std::string text = TextOf(error);
  if (!text.empty()) CommonMethod::CreateEventOpenTooltip(text);
}

// Registers nothing yet: it returns a function that holds copies of both keys, so that a row of
// Specials can keep it and fire the event when its error arrives.
auto Event(eEventMainKey main, EventSubKey sub) {
  return [main, sub] { EventManager::instance().CreateEventRegister(main, sub); };
}

void ResetQuickSlots() {
  if (const auto hero = FieldHero()) hero->ResetQuickSlotPacket();
}

void CloseBoard() {
  if (UI_WorldMap::instance) UI_WorldMap::instance->CloseDungeonSignBoard();
}

void StayAfterRefusedMove() {
  if (QuestGuideManager::instance) QuestGuideManager::instance->ResetQuestWarpAfter_AutoStart();
}

void ShowFullChannel() {
  if (UI_WorldMap_Channel::instance) UI_WorldMap_Channel::instance->Channel_Full_Popup();
}

// The costume shop reads again only while its page is open, but the store manager does so in
// either case.
void ReadShopsAnew() {
  UI_StoreManager::ReadAnew();
  if (IsOpen(Page::CostumeShop)) UI_CostumeShop::ReadAgain();
}

// One row covers the codes from first to last, both included, so a single code is written twice.
// The text is shown as well as the action run, unless the row sets tooltip to false.
struct Special {
  E_ERR_PACKET first;
  E_ERR_PACKET last;
  std::function<void()> act;
  bool tooltip = true;
};

// Errors that need an action, besides or instead of showing their text.
const std::vector<Special>& Specials() {
  // The search takes the first row that fits, so an earlier row wins if ranges overlap. Code 9412,
  // for example, lies between 9409 and 9417 and leads to ResetQuickSlots. The table is built at
  // the first call and must stay unchanged afterwards, because GetErrorMessageFunction hands out
  // functions that refer to its rows.
  static const std::vector<Special> specials = {
      {E_ERR_PACKET{9409}, E_ERR_PACKET{9417}, ResetQuickSlots},
      {ERR_AUCTION_UNREGISTER_SOLD, ERR_AUCTION_UNREGISTER_SOLD,
       Event(EMK_MARKET, CommonEvent::MarketSellListReset)},
      {E_ERR_PACKET{11203}, E_ERR_PACKET{11203},
       Event(EMK_SELECT_MAIN_CHARACTER, CommonEvent::ResultCharacterChangeFail)},
      {ERR_PORTAL_NOTINTONESERVER, ERR_PORTAL_NOTINTONESERVER, CloseBoard},
      {ERR_PORTAL_NOTOPENRAID, ERR_PORTAL_NOTOPENRAID, CloseBoard},
      {ERR_QUEST_DIRECTMOVE_EXCEPTION1, ERR_QUEST_DIRECTMOVE_INVALIDPORTALID, StayAfterRefusedMove},
      {ERROR_FRIEND_ALREADY_REQUEST_USER, ERROR_FRIEND_ALREADY_REQUEST_USER, UI_Friend::RemoveAsked},
      {E_ERR_PACKET{19303}, E_ERR_PACKET{19303}, ReadShopsAnew},
      {ERR_ITEM_MAKE_NOT_FOUND_TABLE_DATA, ERR_ITEM_MAKE_FAIL_REWARD_ITEM,
       Event(EMK_NORMAL_MAKE_ITEM, CommonEvent::NormalMakeItemPacketError)},
      {ERR_ITEM_MAKE_LIMIT_OVER_MAX_MAKE, ERR_ITEM_MAKE_LIMIT_OVER_MAX_MAKE,
       Event(EMK_NORMAL_MAKE_ITEM, CommonEvent::NormalMakeItemPacketError)},
      {ERR_LOBBY_CHANNEL_IS_FULL, ERR_LOBBY_CHANNEL_IS_FULL, ShowFullChannel, false},
  };
  return specials;
}

// Every log has these lines, because they help to understand a player's report.
void Log(std::uint32_t request, int error) {
  LogInformation("The server refuses {}: {} {}", NameOf(WorldMap_CM_Protocol{request}), error,
                 NameOf(E_ERR_PACKET{error}));
}

// Resets the mark that a warp to a castle has been requested.
void CastleOccupationInit(std::uint32_t request) {
  if (WorldMap_CM_Protocol{request} == WorldMap_CM_Protocol::CM_MAP_DUNGEON_PORTALWARP &&
      UI_WorldMap::instance)
    UI_WorldMap::instance->SetCastleOccupation(false);
}

void ResetGadgetAction(std::uint32_t request) {
  using enum WorldMap_CM_Protocol;
  const WorldMap_CM_Protocol id{request};
  // The three requests are the steps of using an object: getting ready, using and cancelling. A
  // refusal of another request must not disturb the button.
  if (id != FIELD_CM_USEOBJECT_READY && id != FIELD_CM_USEOBJECT && id != CM_USEOBJECT_CANCEL) return;
  WorldMap_GagetManager::AddErrorGadgets();
  if (UI_Gadget_ActionButton::instance) UI_Gadget_ActionButton::instance->TakeRefusal();
}

// Returns to the title if the server refuses the check-in. It sends nothing more then, and the player would
// wait for ever.
void GiveUpEntry(std::uint32_t request) {
  using enum WorldMap_CM_Protocol;
  // The error code plays no part here: a refusal of one of these requests leads to the title
  // whatever the reason.
  constexpr std::array entries{CM_CLIENT_VERSION_CHECK,      LOBBY_CM_ACCOUNT_CHECKIN,
                               LOBBY_CM_LOBBYINFO,           FIELD_CM_ACCOUNT_CHECKIN,
                               FIELD_CM_ZONE_ALLINFO_RELOAD, CM_ACCOUNT_CHECKIN_WEBLOBBY};
  if (std::ranges::count(entries, WorldMap_CM_Protocol{request}) > 0 && WorldMap_PacketManager::instance)
    WorldMap_PacketManager::instance->GoTitle();
}

void TakeBackRevival(std::uint32_t request) {
  if (WorldMap_CM_Protocol{request} == WorldMap_CM_Protocol::FIELD_CM_HERO_RESURRECTION &&
      UI_WorldDie::instance)
    UI_WorldDie::instance->TakeRefusal();
}

void StayInChannel(std::uint32_t request) {
  // Takes back the mark of a channel change, as the refused change won't happen.
  if (WorldMap_CM_Protocol{request} == WorldMap_CM_Protocol::LOBBY_CM_CHANNEL_CHANGE &&
      UI_WorldMap_Channel::instance)
    UI_WorldMap_Channel::instance->channelChange = false;
}

// Goes by the request and ignores the code. The row for 11203 in Specials fires the same event by
// the code and ignores the request.
void ChooseHeroAnew(std::uint32_t request) {
  using enum WorldMap_CM_Protocol;
  const WorldMap_CM_Protocol id{request};
  if (id == CM_ACCOUNT_CHARACTER_SELECT || id == CM_HERO_CHARACTER_CHANGE)
    Event(EMK_SELECT_MAIN_CHARACTER, CommonEvent::ResultCharacterChangeFail)();
}

// The helpers defined above test the request id themselves and do nothing for other requests, so
// they can be called one after another for each refusal. GiveUpEntry, which may leave for the
// title, comes after the resets.
void StopWaitingFor(std::uint32_t request, int error) {
  CastleOccupationInit(request);
  ResetGadgetAction(request);
  TakeBackRevival(request);
  StayInChannel(request);
  ChooseHeroAnew(request);
  EndPartyRequest(WorldMap_CM_Protocol{request}, E_ERR_PACKET{error});
  GiveUpEntry(request);
}

// Tells the player that the hero or boss he wanted to go to isn't there. Returns false for other errors.
bool ShowWhoIsAway(std::uint32_t request, int error) {
  using enum WorldMap_CM_Protocol;
  constexpr int notHere = 3006;
  constexpr std::array toBosses{LOBBY_CM_MAP_RANDOMBOSS_MOVE, FIELD_CM_RANDOMBOSS_MOVE, CM_QUEST_DIRECTMOVE,
                                LOBBY_CM_MAP_DIRECTMOVE, FIELD_CM_ACTION_DIRECTMOVE};
  const WorldMap_CM_Protocol id{request};
  const bool isRival = id == CM_REVENGE_MOVE_CN;
  // Both the code and the request must fit. Code 3006 in answer to a request outside the list
  // returns false, and Refuse then shows the ordinary text for it.
  if (error != notHere || (!isRival && std::ranges::count(toBosses, id) == 0)) return false;
  // The rival's nickname is escaped so that characters in it can't act as markup in the tooltip.
  CommonMethod::CreateEventOpenTooltip(
      isRival ? Text("IDS_PK_Rival_Away", EscapeMarkup(UserInfo::instance().revengeTargetNickName))
              : Text("IDS_Random_Boss_Gone"));
  return true;
}

// The resets come before the message, so they also happen when ShowWhoIsAway has dealt with the
// error. The early return then prevents a second message.
void Refuse(std::uint32_t request, int error) {
  Log(request, error);
  StopWaitingFor(request, error);
  if (ShowWhoIsAway(request, error)) return;
  Packet_ErrorMessage::Receive_Error(E_ERR_PACKET{error});
}

} // namespace

// The row is chosen by the code given here, but the text by the code given to the returned
// function, so call that function with the same code. It may be kept for later, since the row it
// refers to lives in a static table. Codes without a row get ShowTooltip.
VoidPDelegate<E_ERR_PACKET> Packet_ErrorMessage::GetErrorMessageFunction(E_ERR_PACKET error) {
  const auto special = std::ranges::find_if(
      Specials(), [error](const Special& row) { return row.first <= error && error <= row.last; });
  if (special == Specials().end()) return ShowTooltip;
  return [&special = *special](E_ERR_PACKET refused) {
    if (special.tooltip) ShowTooltip(refused);
    special.act();
  };
}

void Packet_ErrorMessage::Receive_Error(E_ERR_PACKET error) {
  GetErrorMessageFunction(error)(error);
}

// The leading :: picks the packet type, not the method of the same name.
void Packet_ErrorMessage::Receive_Error(const struct ::Receive_Error& error) {
  Refuse(error.packetID, error.errorCode);
}

void Packet_ErrorMessage::Receive_Error(const struct ::Receive_Error2& error) {
  Refuse(error.packetID, error.errorCode);
}

// The packet id is only logged, so no waiting state is reset here. The code still goes through
// Specials and can set off an action.
void Packet_ErrorMessage::Receive_Error(const struct CHAT::Receive_Error& error) {
  const E_ERR_PACKET code{error.errorCode};
  LogMgr::LogWarning(LogEnum::Default, "CHAT Error Code = {0}, CHAT Error Type = {1}, CHAT Error ID = {2}",
                     error.errorCode, NameOf(code), error.packetID);
  Receive_Error(code);
}

// The errorType decides the form: 0 is a tooltip, 10 a system notice, 20 a popup with one button,
// 21 and 22 one with two. Another type shows nothing, though the log and the resets are already
// done. Specials and ShowWhoIsAway aren't asked on this path.
void Packet_ErrorMessage::ReceiveError3(const struct ::Receive_Error3& error) {
  Log(error.packetID, error.errorCode);
  StopWaitingFor(error.packetID, error.errorCode);
  const std::string text = TextOf(E_ERR_PACKET{error.errorCode});
  switch (error.errorType) {
    case 0:
      return CommonMethod::CreateEventOpenTooltip(text);
    case 10:
      return CommonMethod::CreateEventOpenSystemNotice(text);
    case 20:
      return CommonMethod::CreateEventOpenPopup_OneBtn({.text = text});
    case 21:
    case 22:
      return CommonMethod::CreateEventOpenPopup_TwoBtn({.text = text});
  }
}

void Packet_ErrorMessage::Disconnect_Error(std::uint8_t reason) {
  static const std::map<int, std::string_view> texts = {{10, "IDS_Disconnect_OtherDevice"},
                                                        {20, "IDS_Disconnect_ByOperator"},
                                                        {30, "IDS_Disconnect_Maintenance"},
                                                        {40, "IDS_Disconnect_Idle"}};
  LogMgr::LogWarning(LogEnum::Default, "The server ends the connection for reason {}", reason);
  const auto text = texts.find(reason);
  // A reason outside the table is only logged. Reason 40 continues with IDS_Disconnect_Idle, for
  // example, while 50 would end here without closing the connection or showing a popup.
  if (text == texts.end()) return;
  // Close the connection here, or the client would offer to reconnect.
  ClientNetwork::Instance().WorldMap_Disconnect();
  // A running tutorial is aborted before the popup is created. The popup's outcome then takes the
  // player to the login.
  if (const auto lesson = TutorialManager::Running()) lesson->AbortForPopup();
  CommonMethod::CreateEventOpenPopup_OneBtn({.text = Text(text->second), .outcome = EntryManager::GoToLogin});
}
