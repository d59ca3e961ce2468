// Handlers of the chat server's messages, and how the client enters its channel.
#include "core/events/notices.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/drawing/text_layout.h"
#include "features/chat/chat_lines.h"
#include "features/chat/chat_requests.h"
#include "features/chat/chatting_manager.h"
#include "features/chat/system_notice.h"
#include "features/chat/ui_chatting.h"
#include "features/guild_lobby/ui_guild_lobby_manager.h"
#include "net/chat_packet_manager.h"
#include "net/network_manager.h"
#include "net/packet_error_message.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/items/game_item.h"
#include "player/social/guild_data.h"
#include "protocol/account/session.h"
#include "protocol/guild/guild_info.h"
#include "protocol/social/chat_notices.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/event_tables.h"
#include "tables/rows/text_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/social_popups.h"

using enum Chat_SM_Protocol;
using enum e_chat_systemMsg_type;
using Alarm = e_chat_notice_alarm_type;

namespace {

using Handler = std::function<void(const ChatReceivePacket&)>;

// Takes the shared pointer by value and moves it on, so a caller can pass a new line straight from
// a `CreateChatData` function, or a copy of a pointer that it still holds.
void Queue(SharedChatMessage line) {
  ChattingManager::instance->RegisterQueueChatMessage(std::move(line));
}

// Builds a guild notice from text that is ready to show. `about` tells which guild event it was;
// the fields that aren't named here keep their defaults.
void QueueOfGuild(e_chat_systemMsg_type about, std::string text) {
  Queue(std::make_shared<ChatMessage>(ChatMessage{.m_chat_type = e_chatting_type::CHATTING_SYSTEM_GUILD,
                                                  .m_message = std::move(text),
                                                  .m_system_msg_type = about}));
}

// Shows a notice in the chat and as a tooltip.
void ShowMembership(const std::string& text) {
  CommonMethod::CreateEventOpenTooltip(text);
  Queue(GuildApprovalOrRefuse(text));
}

// Queues the whisper in every case, but plays the sound only if somebody else wrote it who isn't
// on the black list. The message may also carry this player's own whisper, which the comparison of
// nicknames detects.
void ShowWhisper(const Receive_ChatWhisper& said) {
  Queue(CreateChatData(said));
  const bool isOwn = said.sender_user_nickname == UserInfo::instance().Account().NickName;
  if (!isOwn && !ChattingManager::instance->CheckBlackList(said.sender_user_nickname))
    SoundManager::Play(SoundDefine::FX::NOTIFICATION);
}

void LogStep(Chat_SM_Protocol step) {
  LogMgr::Log(LogEnum::Default, "ChattingManager : PacketProcess -> SUCCESS - {}", NameOf(step));
}

// First step on the way into a channel: the server is ready for the check-in, and the client
// answers with its account. `EnterChannel` and `ShowChannel` take the later steps, each when its
// own message arrives.
void CheckIn(const ChatReceivePacket& ready) {
  LogStep(ready.protocol);
  SendRequest(RequestServerGmtOffset(WorldMap_CM_Protocol::CM_SERVER_GMTOFF));
  SendChatRequestAccount();
}

// Only asks to enter. The window learns its channel in `ShowChannel`, when the server's answer has
// named it.
void EnterChannel(const ChatReceivePacket& ready) {
  LogStep(ready.protocol);
  SendChatChannelEnter();
}

void ShowChannel(const Receive_ChatChannelEnter& entered) {
  LogStep(entered.protocol);
  // The chat window may be absent, so the handlers test `UI_Chatting::instance` before they use
  // it.
  if (UI_Chatting::instance) UI_Chatting::instance->SetChannel(entered.channel_id);
  // The window gets the id as it is, but the text is one higher: id 0 is passed on as "1".
  CompleteChangeChannel(std::to_string(entered.channel_id + 1));
}

// Answers the server's keepalive with one from the client; the content of the message isn't
// needed.
void KeepAlive(const CHAT::Receive_KEEPALIVE&) {
  Chat_PacketManager::instance->SendPacket(CHAT::Request_KeepAlive(Chat_CM_Protocol::CM_SYS_KEEPALIVE));
}

// Turns the server's answer about a partner into the record that a whisper row also passes to
// `CompleteWhisperInfo`, so both ways lead into the same conversation code. A partner without a
// guild gets an empty mark, for which the row hides its icon.
void BeginWhisper(const Receive_ChatWhisperInfo& partner) {
  if (UI_Chatting::instance)
    UI_Chatting::instance->CompleteWhisperInfo(
        {.user_nick = partner.user_nickname,
         .character_type = static_cast<std::int32_t>(partner.character_index),
         .isGuild_member = partner.isGuildMember,
         .grade_in_guild = partner.gradeInGuild,
         .guild_mark = partner.isGuildMember
                           ? GuildData::GetGuildMark(static_cast<std::int32_t>(partner.guild_mark_id))
                           : "",
         .guild_name = partner.guild_name});
}

void ShowCharacter(const Receive_ChatCharacterInfo& character) {
  if (UI_Chatting::instance) UI_Chatting::instance->CompleteCharacterInfo(character);
}

// Call this after the black list has changed, as `Block` and `Unblock` do, so that the window is
// updated when the new state is already in place.
void ShowBlockList() {
  if (UI_Chatting::instance) UI_Chatting::instance->UpdateBlockList();
}

void Block(const Receive_ChatBlockUserRegist& blocked) {
  const auto& [heroClass, nickname] = blocked.info;
  PostSystemNotice(Text("IDS_System_Chat_Block", EscapeMarkup(nickname)));
  // The black list gets the nickname as the server sent it, not the escaped form from the notice,
  // because `ShowWhisper` looks up unescaped nicknames in it.
  ChattingManager::instance->SetBlackList(nickname, static_cast<std::int32_t>(heroClass));
  ShowBlockList();
}

// A row of the block list only sends a request and stays as it is. This answer takes the name off
// the black list and then has the window update its rows.
void Unblock(const Receive_ChatBlockUserDelete& unblocked) {
  PostSystemNotice(Text("IDS_System_Chat_BlockClear", unblocked.user_nickname));
  ChattingManager::instance->RemoveBlackList(unblocked.user_nickname);
  ShowBlockList();
}

void Punish(const Receive_ChatSystemPunishmentInfo& ban) {
  // The number stands directly before the localized text, with no space added here: 60 gives "60"
  // followed by that text. The window receives the same number.
  CommonMethod::CreateEventOpenTooltip(std::to_string(ban.rest_second) + Text("IDS_System_Chat_Notice_013"));
  if (UI_Chatting::instance) UI_Chatting::instance->StartPunishment(ban.rest_second);
}

void JoinGuild(const Receive_ChatSystem_Guild_Approval_OK& guild) {
  ShowMembership(Text("IDS_Guild_JoinSuccess", EscapeMarkup(guild.m_wstrGuildName)));
  LoadGuildWealth();
}

void LeaveGuild(const Receive_ChatSystem_Guild_Member_Exile& guild) {
  const std::string text = Text("IDS_Guild_Msg_MemberKick", EscapeMarkup(guild.m_wstrGuildName));
  CommonMethod::CreateEventOpenTooltip(text);
  Queue(CreateChatData_SystemNotice(text, Alarm::NONE));
}

// Shows at once that another guild has bid more. The ticker would wait until the player has closed the window
// in which he bids.
void ShowAuction(const Receive_Castle_Auction_Rank_Change& change) {
  // The message carries the key of a text, not the text itself. If the table has no row for the
  // key, nothing is shown or queued, so no blank notice appears.
  const auto id = static_cast<std::int32_t>(change.messageID);
  if (!TableManager::instance->tableLocalize.GetData(id)) return;
  const auto line =
      std::make_shared<ChatMessage>(ChatMessage{.m_chat_type = e_chatting_type::CHATTING_SYSTEM_GUILD,
                                                .m_message = Text(id),
                                                .m_system_msg_type = CHAT_SYSTEM_MSG_GUILD_OCCUPY_RANK_CHANGE,
                                                .m_notice_alarm_type = Alarm::SYSTEM_NOTICE});
  // One object serves both uses: its alarm tells `ShowNoticeMessage` how to display it now, and
  // the queue then gets the same line for the chat.
  ShowNoticeMessage(*line);
  Queue(line);
}

void ShowFreeBattleKill(const ReceiveChatSystemFreeBattleKillCount& kill) {
  // The notice appears only while the PVP subscene is loaded; anywhere else the message is
  // dropped.
  if (GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) == E_FIELDSCENE_SUBTYPE::PVP)
    PostSystemNoticeBelowWindows(
        Text("IDS_FreeBattle_Kill_Msg01", kill.killerName, kill.killedName, kill.killCount));
}

void ShowJackpot(const Receive_Roulette& win) {
  // The item comes from the first row of the table, not from the message, and an empty table means
  // no tooltip. That row also names the text, which is filled with the winner's name and the
  // item's name.
  const auto rows = TableManager::instance->tableDataEventRouletteType6.GetDatas();
  if (rows.empty()) return;
  const std::int32_t item = rows.front()->itemidx;
  CommonMethod::CreateEventOpenTooltip(
      Text(rows.front()->LocalText, win.username,
           GameItem::GetItemName(GameItem::GetItemType_ProductType(item), item)));
}

// Collects the handlers while the map is being built. `On` hides each message's class behind
// `Handler`, so functions with different parameter types fit into one map. Registering an id a
// second time replaces its earlier handler.
class ChatHandlers {
 public:
  // Calls `handle` with the message as an object of its own class.
  template <class Message, class Function>
  void On(Chat_SM_Protocol id, Function handle) {
    // The cast gives null if the packet isn't a `Message`, and then `handle` isn't called. The
    // lambda keeps its own copy of `handle`, since it runs long after `On` has returned.
    handlers[id] = [handle](const ChatReceivePacket& packet) {
      if (const auto* message = dynamic_cast<const Message*>(&packet)) handle(*message);
    };
  }
  // Registers a message that only adds a line to the chat.
  template <class Message>
  void Say(Chat_SM_Protocol id, SharedChatMessage (*make)(const Message&)) {
    // The parameter of `make` determines `Message`. A call with an overloaded function, such as
    // `CreateChatData`, must name the class so that the compiler can choose the overload; for a
    // function with a single version it deduces the class.
    On<Message>(id, [make](const Message& message) { Queue(make(message)); });
  }
  // Registers the id so that `PacketProcess` finds a handler and doesn't warn about it. The base
  // class serves as the message type, so the cast in `On` succeeds for any packet.
  void Ignore(Chat_SM_Protocol id) { On<ChatReceivePacket>(id, LogOnly); }

  std::map<Chat_SM_Protocol, Handler> handlers;

 private:
  static void LogOnly(const ChatReceivePacket& packet) {
    LogMgr::Log(LogEnum::Default, "{}", NameOf(packet.protocol));
  }
};

// Registers the way into a channel: ready for check-in, answer, ready to enter, entered. The order
// of these lines has no effect, because the arriving messages drive the steps.
void AddSession(ChatHandlers& all) {
  all.On<ChatReceivePacket>(SM_ACCOUNT_READY_TO_CHECK_IN, CheckIn);
  all.On<ChatReceivePacket>(RESPONSE_ACCOUNT_CHECKIN, [](const auto& answer) { LogStep(answer.protocol); });
  all.On<ChatReceivePacket>(SM_CHAT_READY_TO_CHANNEL_ENTER, EnterChannel);
  all.On<Receive_ChatChannelEnter>(SM_CHAT_CHANNEL_ENTER, ShowChannel);
  all.On<CHAT::Receive_KEEPALIVE>(SM_SYS_KEEPALIVE, KeepAlive);
  all.On<CHAT::Receive_Error>(SM_ERROR, [](const auto& error) { Packet_ErrorMessage::Receive_Error(error); });
  all.Ignore(SM_CHAT_CHANNEL_CHANGE); // if the server refuses the change, it also sends an error
  all.Ignore(SM_CHAT_RESULT);
}

void AddTalk(ChatHandlers& all) {
  all.Say<Receive_ChatChannel>(SM_CHAT_CHANNEL, CreateChatData);
  all.Say<Receive_ChatParty>(SM_CHAT_PARTY, CreateChatData);
  all.Say<Receive_ChatGuild>(SM_CHAT_GUILD, CreateChatData);
  // Uses `On` rather than `Say`, because a whisper may also play a sound.
  all.On<Receive_ChatWhisper>(SM_CHAT_WHISPER, ShowWhisper);
  all.Say<Receive_ChatGuildHistory>(SM_CHAT_GUILD_HISTORY, CreateChatData);
  all.Say(SM_CHAT_SYSTEM_SHARE_ITEMINFO, CreateChatData_System_ShareItemInfo);
  all.Say(SM_CHAT_SYSTEM_CHAR_POSITION_SHARRING, CreateChatData_System_CharPosSharing);
  all.On<Receive_ChatWhisperInfo>(SM_CHAT_WHISPER_INFO, BeginWhisper);
  all.On<Receive_ChatCharacterInfo>(SM_CHAT_CHARACTER_INFO, ShowCharacter);
  // Sets up the black list from one message, whereas `Block` and `Unblock` each change a single
  // name.
  all.On<Receive_ChatBlockUserInfo>(SM_CHAT_BLOCK_USER_INFO, [](const auto& list) {
    ChattingManager::instance->InitBlackList(list);
    ShowBlockList();
  });
  all.On<Receive_ChatBlockUserRegist>(SM_CHAT_BLOCK_USER_REGIST, Block);
  all.On<Receive_ChatBlockUserDelete>(SM_CHAT_BLOCK_USER_DELETE, Unblock);
  all.On<Receive_ChatSystemPunishmentInfo>(SM_CHAT_SYSTEM_PUNISHMENT_INFO, Punish);
}

void AddNotices(ChatHandlers& all) {
  all.On<CHAT::Receive_SystemMsg>(
      SM_SYSTEM_MSG, [](const auto& message) { HandleSystemMessage(message.msgId, message.msgType); });
  all.On<Receive_ChatSystemFriendConnect>(SM_CHAT_FRIEND_CONNECT, [](const auto& online) {
    Queue(CreateChatData_System_Connect(CHAT_SYSTEM_MSG_CONNECT_FRIEND, online.nick));
  });
  // A player has typed this text, so its markup is escaped before it becomes a notice.
  all.On<Receive_MegaPhone>(SM_CHAT_MEGAPHONE, [](const auto& shout) {
    // Shown at once, and not added to the chat.
    CreateChatData_SystemNotice(EscapeMarkup(shout.m_swtrmsg), Alarm::LEFT_NOTICE);
  });
  all.On<Receive_ChatSystem_GM_Notify>(SM_CHAT_SYSTEM_GM_NOTIFY_MESSAGE, [](const auto& notice) {
    Queue(CreateChatData_GM_Notice(notice.chat_msg));
  });
  // The first call matters for its effect, as it shows the notice at once. The line it returns is
  // dropped, and the second call takes care of the chat window.
  all.On<Receive_Chat_System_Admin_Notice>(SM_CHAT_SYSTEM_ADMIN_NOTICE, [](const auto& notice) {
    CreateChatData_SystemNotice(notice.noticeMsg, Alarm::CENTER_NOTICE);
    ShowSystemNoticeInChatWindow(notice.noticeMsg);
  });
  all.On<Receive_POST_DEST_SIZE_FULL>(SM_CHAT_SYSTEM_POST_DEST_SIZE_FULL,
                                      [](const auto&) { PostSystemNotice(Text("IDS_Post_Notic_NotSlot")); });
}

void AddItems(ChatHandlers& all) {
  // The class is named because this function has another overload, for the game server's message.
  all.Say<Receive_ChatSystemGetItem>(SM_CHAT_SYSTEM_GET_ITEM, CreateChatData_System_GetItem);
  all.Say(SM_CHAT_SYSTEM_GET_ITEM_CONSUME, CreateChatData_System_ConsumeItem);
  all.Say(SM_CHAT_SYSTEM_GET_ROULETTE_REWARD, CreateChatData_System_Roulette_Reward);
  all.Say(SM_CHAT_SYSTEM_ENCHANT_ITEM, CreateChatData_System_EnchantItem);
  all.Say(SM_CHAT_SYSTEM_TRANSCEND_ITEM, CreateChatData_System_TranscendItem);
  all.Say(SM_CHAT_SYSTEM_JEWEL_UPGRADE, CreateChatData_System_Jewel_Upgrade);
  all.Say(SM_CHAT_SYSTEM_ITEM_UPGRADE, CreateChatData_System_Item_Upgrade);
  all.Say(SM_CHAT_SYSTEM_ITEM_LEVELUP, CreateChatData_System_Item_LevelUp);
  all.On<Receive_Roulette>(SM_CHAT_ROULETTE_MSG, ShowJackpot);
}

void AddGuild(ChatHandlers& all) {
  // `GetChatTextColor` gives the type passed here the colour of guild chat, and the type used for
  // friends that of party chat.
  all.On<Receive_ChatSystemGuildMemberConnect>(SM_CHAT_GUILD_MEMBER_CONNECT, [](const auto& online) {
    Queue(CreateChatData_System_Connect(CHAT_SYSTEM_MSG_CONNECT_GUILD_MEMBER, online.nick));
  });
  all.On<Receive_ChatSystem_Guild_Approval_OK>(SM_CHAT_SYSTEM_GUILD_APPROVAL_OK, JoinGuild);
  all.On<Receive_ChatSystem_Guild_Approval_Refuse>(
      SM_CHAT_SYSTEM_GUILD_APPROVAL_REFUSE, [](const auto& guild) {
        ShowMembership(Text("IDS_Guild_JoinFail", EscapeMarkup(guild.m_wstrGuildName)));
      });
  all.On<Receive_ChatSystem_Guild_Member_Exile>(SM_CHAT_SYSTEM_GUILD_MEMBER_EXILE, LeaveGuild);
  all.On<Receive_Castle_Auction_Rank_Change>(SM_CHAT_SYSTEM_CASTLE_AUCTION_RANK_CHANGE, ShowAuction);
  // The raid messages are only logged; they change nothing in the chat.
  for (const auto raid : {SM_CHAT_SYSTEM_GUILD_RAID_OPEN, SM_CHAT_SYSTEM_GUILD_RAID_FINISH_AFTER10MIN,
                          SM_CHAT_SYSTEM_GUILD_RAID_FINISH})
    all.Ignore(raid);
}

void AddWars(ChatHandlers& all) {
  // The three overloads of `CreateChatData_System_Guild` are told apart by the class named in each
  // call.
  all.Say<Receive_ChatSystemGuildWarInfo>(SM_CHAT_SYSTEM_GUILD_WAR_INFO, CreateChatData_System_Guild);
  all.Say<Receive_ChatSystemGuildWarUserWinLose>(SM_CHAT_SYSTEM_GUILD_WAR_USER_WIN_LOSE,
                                                 CreateChatData_System_Guild);
  all.Say<Receive_ChatSystemGuildWarRegularReport>(SM_CHAT_SYSTEM_GUILD_WAR_REGULAR_REPORT,
                                                   CreateChatData_System_Guild);
  all.On<Receive_ChatSystemGuildWarUserBattleStart>(
      SM_CHAT_SYSTEM_GUILD_WAR_USER_BATTLE_START, [](const auto& fight) {
        QueueOfGuild(CHAT_SYSTEM_MSG_GUILD_WAR_BATTLE_START,
                     Text("IDS_System_Chat_Notice_018", fight.attacker, fight.defender));
      });
  all.On<Receive_ChatSystem_Guild_War_NoMatching>(SM_CHAT_SYSTEM_GUILD_WAR_NOMATCHING, [](const auto&) {
    QueueOfGuild(CHAT_SYSTEM_MSG_GUILD_WAR_NOMACTHING, Text("IDS_Guild_Msg_Notmatch"));
  });
  // Tells `CreateEventOpenGuildWarNotice` which event to show: 10 for a member's death, 11 for a
  // member's kill. Both handlers below pass the killer first and the victim second.
  enum { memberDeath = 10, memberKill = 11 };
  all.On<Receive_ChatSystemGuildWarPkGuildMemberDeath>(
      SM_CHAT_SYSTEM_PK_GUILD_MEMBER_DEATH, [](const auto& death) {
        CommonMethod::CreateEventOpenGuildWarNotice(memberDeath, death.killer, death.killed_member);
      });
  all.On<Receive_ChatSystemGuildWarPkGuildMemberKill>(
      SM_CHAT_SYSTEM_PK_GUILD_MEMBER_KILL, [](const auto& kill) {
        CommonMethod::CreateEventOpenGuildWarNotice(memberKill, kill.killer, kill.dead);
      });
  all.On<ReceiveChatSystemGuildHostileSet>(SM_CHAT_SYSTEM_GUILD_HOSTILE_SET, [](const auto& war) {
    ShowSystemNoticeInChatWindow(
        Text("IDS_EnemyguildWar_StartMsg", EscapeMarkup(war.guildName), EscapeMarkup(war.hostileGuildName)));
  });
  all.On<ReceiveChatSystemFreeBattleKillCount>(SM_CHAT_SYSTEM_FREEBATTLE_KILLCOUNT, ShowFreeBattleKill);
  // This text takes the killed player first and then the killer, the reverse of the order in
  // `ShowFreeBattleKill`.
  all.On<ReceiveChatSystemPKKill>(SM_CHAT_SYSTEM_PK_KILL, [](const auto& kill) {
    PostSystemNotice(Text("IDS_Notice3_Killed", kill.killedName, kill.killerName));
  });
}

// Builds the map at the first call and returns the same object from then on. `PacketProcess`
// relies on this when it compares an iterator from one call with the end from another.
const std::map<Chat_SM_Protocol, Handler>& AllHandlers() {
  static const auto all = [] {
    ChatHandlers made;
    // A new group of handlers takes effect only once its function is in this list. If two groups
    // register the same id, the later group wins.
    for (const auto add : {AddSession, AddTalk, AddNotices, AddItems, AddGuild, AddWars}) add(made);
    return made.handlers;
  }();
  return all;
}

// Notices after which a list in an open window may be out of date, such as the player's offers in the market.
constexpr std::array aboutOthers{SM_SYSTEM_MSG, SM_CHAT_FRIEND_CONNECT, SM_CHAT_SYSTEM_GUILD_APPROVAL_REFUSE,
                                 SM_CHAT_SYSTEM_CASTLE_AUCTION_RANK_CHANGE};

} // namespace

void ChattingManager::OnStart() {
  NetworkManager::instance(); // creates the connections
  // The callback stays with the packet manager after this function has returned. It therefore
  // holds a `Ref` and tests it for each packet, and drops the packet if the reference is empty.
  Chat_PacketManager::instance->SetPacketProcess(
      [chat = Ref(*this)](const std::shared_ptr<ChatReceivePacket>& packet) {
        if (chat) chat->PacketProcess(packet);
      });
}

// Entry point for the chat server's packets: announces a possible change in other players' data,
// then runs the handler registered for the id. An id without a handler leaves only a warning in
// the log.
void ChattingManager::PacketProcess(const std::shared_ptr<ChatReceivePacket>& packet) {
  // This must stand before the lookup, because a handler that is found ends the function.
  if (std::ranges::count(aboutOthers, packet->protocol) > 0) NotifyChanged(Change::OtherPlayers);
  const auto found = AllHandlers().find(packet->protocol);
  // The warning below is thus reached only for an unknown id. A packet with a known id but another
  // class than the registered one does reach its handler, which skips it without a warning.
  if (found != AllHandlers().end()) return found->second(*packet);
  LogMgr::LogWarning(LogEnum::Default, "[ChattingManager : PacketProcess] No Match Protocol_{0}",
                     NameOf(packet->protocol));
}
