// Sends what the player writes, unless a rule of the chat prevents it.
#include "core/events/notices.h"
#include "core/global_util.h"
#include "engine/base/game_time.h"
#include "engine/drawing/text_layout.h"
#include "engine/host/application.h"
#include "features/chat/chat_lines.h"
#include "features/chat/chat_requests.h"
#include "features/chat/chatting_manager.h"
#include "features/chat/typed_text.h"
#include "features/chat/ui_chatting.h"
#include "features/chat/ui_chatting_detail.h"
#include "net/ask_once.h"
#include "net/client_network.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "player/social/guild_data.h"
#include "player/social/party.h"
#include "protocol/field/combat.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/countdown.h"
#include "world/field/world_map_field_manager.h"
#include "world/travel/quest_guide.h"

using enum e_chatting_type;

namespace {

// Checks the highest grade first, so a leader who also counts as a member is still reported as
// LEADER. NUM is the result if none of the three checks holds.
GuildPosion OwnGradeInGuild() {
  if (GuildData::IsGuildLeader()) return GuildPosion::LEADER;
  if (GuildData::IsGuildSubLeader()) return GuildPosion::SUBLEADER;
  return GuildData::IsGuildMember() ? GuildPosion::MEMBER : GuildPosion::NUM;
}

constexpr int whisperLevel = 30;

// Fills in only what every own line needs. `SetMyChat` adds the guild grade or the whisper partner
// later, for the kinds that use them.
ChatMessage MyLine(e_chatting_type kind, std::string text) {
  const RES_INIT& account = UserInfo::instance().Account();
  return {.m_user_nick = account.NickName,
          .m_character_type = account.LeaderCharater,
          .m_chat_type = kind,
          .m_message = std::move(text)};
}

// The result is false in every case, so `SetMyChat` can show a reason and leave in one statement.
bool Refuse(std::string_view reason) {
  ShowTooltipText(reason);
  return false;
}

} // namespace

bool UI_Chatting::IsMe(std::string_view nickname) {
  return UserInfo::instance().HasAccount() && UserInfo::instance().Account().NickName == nickname;
}

bool UI_Chatting::IsInParty() {
  return ThisHero().Of<Party>().IsJoined();
}

// Sends one line to the channel of the current tab and shows it without waiting for the chat
// server. CHATTING_ALL has no channel of its own, so a line typed there goes out as
// CHATTING_COMMON. After false, the player's line isn't shown, and `SayTyped` starts no delay.
bool UI_Chatting::SetMyChat(std::string_view typed) {
  if (!ClientNetwork::Instance().Chat_IsConnect()) {
    ChattingManager::instance->RegisterQueueChatMessage(
        CreateChatData_SystemNotice(Text("IDS_Chat_ServerNotConnect"), e_chat_notice_alarm_type::NONE));
    UpdateChatting();
    return false;
  }
  // The whisper tab ignores the megaphone, so a private line goes to the chosen partner even while
  // a megaphone mode is on.
  const bool isShouted = megaPhoneMode != MEGAPHONEMODE::NONE && curTab != CHATTING_WHISPER;
  const std::string text = AsSent(typed);
  if (isShouted) return Shout(MyLine(CHATTING_MEGAPHONE, text));
  ChatMessage line = MyLine(curTab == CHATTING_ALL ? CHATTING_COMMON : curTab, text);
  switch (line.m_chat_type) {
    case CHATTING_COMMON:
      SendChatMessage_Common(text);
      break;
    case CHATTING_PARTY:
      if (!IsInParty()) return Refuse("IDS_System_Chat_Notice_005");
      SendChatMessage_Party(text);
      break;
    case CHATTING_GUILD:
      if (!GuildData::IsGuild()) return Refuse("IDS_System_Chat_Notice_006");
      SendChatMessage_Guild(text);
      // The guild request carries only the text, so the membership and grade are set here for the
      // player's own copy of the line.
      line.m_isGuild = true;
      line.m_grade_in_guild = static_cast<std::int32_t>(OwnGradeInGuild());
      break;
    case CHATTING_WHISPER:
      if (!selectUserData) return Refuse("IDS_System_Chat_Notice_015");
      SendChatMessage_Whisper(selectUserData->user_nick, text);
      // The client drops the answers of a blocked player.
      if (ChattingManager::instance->CheckBlackList(selectUserData->user_nick))
        CommonMethod::CreateEventOpenTooltip(
            Text("IDS_System_Chat_Whisper_Blocked", EscapeMarkup(selectUserData->user_nick)));
      // `ChattingManager::SetWhisper` files the player's own whispers under this name. Without it,
      // the line would end up outside the partner's conversation.
      line.m_whisper_targetId = selectUserData->user_nick;
      break;
    // Other kinds, such as CHATTING_SYSTEM, have no channel to write to, so nothing is sent or
    // shown.
    default:
      return false;
  }
  AddMessage(std::move(line));
  return true;
}

// True means that the text is dealt with: it was said, ran as a command, or was refused by the
// whisper level or for having no content. False means that only the delay or `say` held it back,
// so the same text can be tried again.
bool UI_Chatting::SayTyped(std::string& text, const std::function<bool(const std::string&)>& say) {
  if (hasDeveloperTools && IsCommand(text)) return true;
  if (RefusedByWhisperLevel()) return true;
  if (!ChattingManager::CheckPossibleMessage(text)) {
    ShowTooltipText("IDS_System_Chat_Notice_011");
    return true;
  }
  // Changes the caller's string, which therefore holds the filtered text even if the next line
  // returns false.
  text = ChattingManager::instance->ApplyProhibitedWords(text);
  // The delay is checked first, so `say` doesn't run while it lasts.
  if (RefusedByDelay() || !say(text)) return false;
  // The wait starts only after `say` has succeeded, so a failed attempt costs no time. With a
  // chatDelay of 3 and a line said at 100, the next one is accepted from 103 on.
  nextMessageTime = Time().unscaledTime + SystemVariable(VariableId::chatDelay);
  return true;
}

void UI_Chatting::AddMessage(ChatMessage line) {
  ChattingManager::instance->RegisterQueueChatMessage(std::make_shared<ChatMessage>(std::move(line)));
  UpdateChatting();
}

// Sends a line with a megaphone, which costs an item. So the line only appears once the server has accepted.
bool UI_Chatting::Shout(ChatMessage line) {
  Request_Inven_MegaPhone request(WorldMap_CM_Protocol::CM_INVEN_MEGAPHONE);
  request.megaphonetype = static_cast<std::uint8_t>(megaPhoneMode);
  request.wstrMsg = line.m_message;
  // The callback keeps its own line, since this function has returned by the time the server
  // accepts. If `AskOnce` returns false, the megaphone mode is left alone, so the player can try
  // again.
  if (!AskOnce(std::move(request), {*this, [this, line = std::move(line)] { AddMessage(line); }, Nothing}))
    return false;
  if (chatDetail) chatDetail->OnClickSelectMegaPhoneNone();
  return true;
}

// The end must be set before the routine starts, because `CountPunishment` reads it. Stopping the
// former routine keeps two countdowns from writing to the same hint.
void UI_Chatting::StartPunishment(int seconds) {
  punishmentEnd = ServerTimeIn(seconds);
  punishment.Stop();
  punishment = StartRoutine(CountPunishment());
}

// Cuts off the fraction: 59.9 gives 59, and anything below 1 gives 0, which the callers treat as
// the end of the punishment.
int UI_Chatting::RemainPunishment() const {
  return static_cast<int>(LeftUntil(punishmentEnd).total);
}

std::string UI_Chatting::PunishmentText() const {
  return std::to_string(RemainPunishment()) + Text("IDS_System_Chat_Notice_013");
}

Routine UI_Chatting::CountPunishment() {
  while (RemainPunishment() > 0) {
    if (chatDetail) chatDetail->SetHint(PunishmentText());
    // `shown` holds the number from the start of the wait. The routine goes on when the whole
    // number differs, so the hint is written once per number and not in each frame.
    co_await Until([this, shown = RemainPunishment()] { return RemainPunishment() != shown; });
  }
  // Also runs if no time was left at the start, so the field gets its default hint back in that
  // case too.
  if (chatDetail) chatDetail->SetDefaultInputMessageField();
}

bool UI_Chatting::RefusedByPunishment() const {
  if (RemainPunishment() <= 0) return false;
  CommonMethod::CreateEventOpenTooltip(PunishmentText());
  return true;
}

// An empty result means no objection, which is also the answer outside the whisper tab. Level 29
// gets the error text, level 30 doesn't.
std::string UI_Chatting::WhisperRefusal() const {
  if (curTab != CHATTING_WHISPER || UserInfo::instance().GetLevel() >= whisperLevel) return "";
  return CommonMethod::GetLocalTextPacketError("ERR_CHAT_WHISPER_IAP_NOTEXIST");
}

bool UI_Chatting::RefusedByWhisperLevel() const {
  const std::string refusal = WhisperRefusal();
  if (!refusal.empty()) CommonMethod::CreateEventOpenTooltip(refusal);
  return !refusal.empty();
}

bool UI_Chatting::RefusedByDelay() const {
  if (Time().unscaledTime >= nextMessageTime) return false;
  ShowTooltipText("IDS_Chatting_Delay_Msg");
  return true;
}

bool UI_Chatting::IsLevelTooLow() {
  return UserInfo::instance().GetLevel() < SystemVariable(VariableId::chatLevel);
}

void UI_Chatting::ShowRequiredLevel() {
  CommonMethod::CreateEventOpenTooltip(
      Text("IDS_Limit_Chatting_Level", std::to_string(SystemVariable(VariableId::chatLevel))));
}

// Runs the text and returns true if it is a command.
bool UI_Chatting::IsCommand(const std::string& typed) {
  // This hook sees every text before the check for '@', so it can also take texts that don't look
  // like commands.
  if (askedFirst && askedFirst(typed)) return true;
  if (!typed.starts_with('@')) return false;
  SendCommand(typed);
  return true;
}

// Shows the command in the chat even if there is no field to send it to. Only the shown copy is
// escaped, so that markup in it appears as typed; the server gets the raw text.
void UI_Chatting::SendCommand(const std::string& command) {
  AddMessage(MyLine(CHATTING_SYSTEM, EscapeMarkup(command)));
  if (!WorldMap_FieldManager::instance) return;
  Request_CheatKey request(WorldMap_CM_Protocol::FIELD_CM_ADDCHEATKEY);
  request.command = command;
  SendRequest(request);
}

// Takes the command by value, because a coroutine can outlive its caller's string. `SendCommand`
// doesn't wait for the server, so the quest data is requested a second later.
Routine UI_Chatting::SendCheatMessage_Quest(std::string command) {
  if (command.empty()) co_return;
  SendCommand(command);
  co_await Seconds(1);
  if (QuestGuide::instance) QuestGuide::instance->Request_QuestInfo();
}
