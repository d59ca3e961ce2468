/*
 * Runs the chat connections of players and lets other code speak through them. A connection moves
 * through the stages CheckIn, Nameless, Invited and InChannel, and its stage decides which
 * requests have a handler. Messages for a Player go through SendTo, which looks for his connection
 * in InChannel and drops the message if there is none. Whispers to players without a client go to
 * a callback instead. Block lists and the last lines of guild chat belong to the state of the
 * player and the guild, so they outlast the connection.
 */
#include "practice/chat_service.h"

#include "practice/guilds/guilds.h"
#include "practice/names.h"
#include "practice/player/hero_stats.h"
#include "practice/world/party/party.h"
#include "practice/world/settings/settings.h"
#include "protocol/social/chat_notices.h"
#include "protocol/wire/enciphered_frame.h"

namespace practice {

namespace {

// Valid channels are 0 to 9.
constexpr std::uint32_t channels = 10;

// Extends the record of the protocol, so an entry can be made from a request and copied into the
// list for the client. The key is what identifies the user here, because names change.
struct BlockedUser : CSPACKET_CHAT_BLOCK_USER {
  std::uint64_t key = 0; // 0 if only the name is known, as in older files
};

void SavedFields(Codec& io, BlockedUser& user) {
  io(user.char_type);
  io.FixedText(user.block_nick, 60);
  io(user.key);
}

struct BlockList {
  static constexpr std::string_view savedAs = "blocked";
  void Layout(StateCodec& io) { io(users); }

  std::vector<BlockedUser> users;
};

// Returns the users whom the player has blocked, with their present names. Leaves out deleted players.
std::vector<BlockedUser>& BlockedBy(const Realm& realm, Player& player) {
  // This is the stored list itself, so callers that erase or add entries change the player's
  // state.
  auto& users = player.Of<BlockList>().users;
  // The predicate also updates the entries it keeps. An entry with key 0 is looked up by name and
  // gets its key here; from then on it follows the user through changes of name.
  std::erase_if(users, [&](BlockedUser& user) {
    const auto other = user.key == 0 ? realm.FindPlayer(player.world, user.block_nick)
                                     : realm.FindPlayer(player.world, user.key);
    // A key without a player means that he was deleted, so the entry goes. An entry that has just
    // a name stays, since nothing shows whom it meant.
    if (!other) return user.key != 0;
    user.key = other->key;
    user.block_nick = other->nickname;
    return false;
  });
  return users;
}

// The last lines of a guild's chat, for members who sign in later.
struct GuildTalk {
  static constexpr std::string_view savedAs = "talk";
  void Layout(StateCodec& io) { io(lines); }

  // The order of the fields matters: SayToGuild fills a Line by position, and Enter unpacks it by
  // position. Swapping the two strings, or the time and the key, would still compile but mix them
  // up.
  struct Line {
    void Layout(StateCodec& io) { io(speaker, grade, nickname, text, at, key); }

    std::uint32_t speaker = 0; // class of the speaker's hero
    std::uint8_t grade = 0;
    std::string nickname, text;
    std::uint64_t at = 0; // seconds since 1970
    std::uint64_t key = 0; // speaker's key; older files have 0
  };
  // Oldest first, at most ten; SayToGuild keeps this limit.
  std::vector<Line> lines;
};

// Adds the player's guild, which the client's list of chat partners shows.
void NameGuild(auto& message, const Player& player) {
  // Without a guild, the message keeps the values it was constructed with.
  const auto guild = player.guild.lock();
  if (!guild) return;
  message.isGuildMember = true;
  message.gradeInGuild = static_cast<std::uint8_t>(guild->MemberOf(player).grade);
  message.guild_name = guild->name;
  message.guild_mark_id = guild->mark;
}

// Converts a worn piece into the form that the chat protocol uses. Each random option carries its
// own index there, and the values become floats.
CSPACKET_EQUIP_ITEM RecordOf(const CSPACKET_EQUIPITEMINFO& piece) {
  CSPACKET_EQUIP_ITEM record;
  record.uniqueID = piece.uniqueID;
  record.itemID = piece.itemID;
  record.quality_grade = piece.quality_grade;
  record.level = piece.level;
  record.attribute = {piece.attribute.id, static_cast<float>(piece.attribute.value)};
  record.list_jewel = piece.list_jewel;
  for (std::size_t i = 0; i < record.list_random_option.size(); ++i) {
    const auto& [status, value] = piece.list_random_option[i];
    record.list_random_option[i] = {static_cast<std::uint8_t>(i), status, static_cast<float>(value)};
  }
  return record;
}

} // namespace

ChatService::ChatService(const Realm& realm) : realm(realm) {
  using Stage = ChatStage;
  On(Stage::CheckIn, REQUEST_ACCOUNT_CHECKIN, &ChatService::CheckIn);
  for (const Stage stage : {Stage::Nameless, Stage::Invited, Stage::InChannel})
    On(stage, CM_ACCOUNT_CHECKOUT, &ChatService::CheckOut);
  On(Stage::Invited, CM_CHAT_CHANNEL_ENTER, &ChatService::Enter);
  On(Stage::InChannel, CM_CHAT_CHANNEL_CHANGE, &ChatService::ChangeChannel);
  On(Stage::InChannel, CM_CHAT_CHANNEL, &ChatService::Say);
  On(Stage::InChannel, CM_CHAT_PARTY, &ChatService::TalkToParty);
  On(Stage::InChannel, CM_CHAT_GUILD, &ChatService::TalkToGuild);
  On(Stage::InChannel, CM_CHAT_WHISPER, &ChatService::PassOn);
  On(Stage::InChannel, CM_CHAT_WHISPER_INFO, &ChatService::Introduce);
  for (const auto id : {CM_CHAT_CHARACTER_INFO, CM_CHAT_GUILD_MEMBER_CHARACTER_INFO})
    On(Stage::InChannel, id, &ChatService::Describe);
  On(Stage::InChannel, CM_CHAT_BLOCK_USER_REGIST, &ChatService::Block);
  On(Stage::InChannel, CM_CHAT_BLOCK_USER_DELETE, &ChatService::Unblock);
}

void ChatService::OnConnect(Client& client) {
  Send(client, SM_ACCOUNT_READY_TO_CHECK_IN);
}

// Before the check-in, every message that is longer than its header must be encrypted.
void ChatService::Receive(Client& client, ByteView frame) {
  // A frame of just a header has no content to decipher, so it takes the usual way, as do all
  // frames after the check-in.
  if (client.stage != ChatStage::CheckIn || frame.size() == PACKETHEADER::size)
    return MessageService::Receive(client, frame);
  const auto message = DecipherFrame(Keys().privateKey, frame);
  if (message) MessageService::Receive(client, *message);
  // Runs even if the frame couldn't be deciphered or the token was refused. The player is still
  // null then, and the client gets the result 1 instead of silence.
  AnswerCheckIn(client);
}

void ChatService::CheckIn(Client& client, const CHAT::Request_AccountCheckIn& request) {
  client.player = realm.CheckIn(request.accountID, request.tokenID);
  if (!client.player) return;
  // A player keeps one chat connection, the newest. Connections that haven't checked in have a
  // null player and can't match. Find skips those that are closing, so messages go to the new one
  // at once.
  for (Client& other : clients) {
    if (&other != &client && other.player == client.player) other.Close();
  }
  client.stage = ChatStage::Nameless;
}

void ChatService::AnswerCheckIn(Client& client) {
  CHAT::Receive_AccountCheckIn answer(RESPONSE_ACCOUNT_CHECKIN);
  constexpr std::uint16_t unknownToken = 1;
  answer.result = client.player ? 0 : unknownToken;
  Send(client, answer);
}

void ChatService::CheckOut(Client& client, const ChatRequestPacket&) {
  // The confirmation goes out before the connection is closed.
  Send(client, SM_ACCOUNT_CHECKOUT);
  client.Close();
}

void ChatService::UpdateClient(Client& client, double) {
  // A new player can check in before he has chosen a nickname, so this waits for one. The change
  // of stage makes sure that the invitation is sent once.
  if (client.stage != ChatStage::Nameless || client.player->nickname.empty()) return;
  client.stage = ChatStage::Invited;
  Send(client, SM_CHAT_READY_TO_CHANNEL_ENTER);
}

void ChatService::Enter(Client& client, const Request_ChatChannelEnter&) {
  client.stage = ChatStage::InChannel;
  if (!BlockedBy(realm, *client.player).empty()) SendBlockList(client);
  // Everyone starts in channel 0, whatever channel he was in last time.
  PutInChannel(client, 0);
  const auto guild = client.player->guild.lock();
  if (!guild) return;
  for (const auto& [speaker, grade, nickname, text, at, key] : guild->Of<GuildTalk>().lines) {
    Receive_ChatGuildHistory line(SM_CHAT_GUILD_HISTORY);
    line.character_index = speaker;
    line.gradeInGuild = grade;
    // The saved nickname goes along with the key because lines from older files have key 0, and
    // the speaker may have another name by now.
    line.user_nickname = PresentName(realm, key, nickname);
    line.chat_msg = text;
    line.chat_time_sec = at;
    Send(client, line);
  }
}

void ChatService::ChangeChannel(Client& client, const Request_ChatChannelChange& request) {
  // The test comes before the cast to 16 bits below: 9 is accepted and 10 refused, and 65536 is
  // refused too instead of turning into channel 0.
  const bool exists = request.channelID < channels;
  Receive_ChatChannelChange answer(SM_CHAT_CHANNEL_CHANGE);
  answer.result =
      exists ? e_chat_channel_chagne_result::SUCCESS : e_chat_channel_chagne_result::WRONG_CHANNEL;
  Send(client, answer);
  // Also refuse the request, because clients only show this error.
  if (!exists) return Refuse(client, request, Chat_Error::ERR_CHAT_CHANNEL_ENTER_FAIL);
  PutInChannel(client, static_cast<std::uint16_t>(request.channelID));
}

void ChatService::PutInChannel(Client& client, std::uint16_t channel) {
  Receive_ChatChannelEnter answer(SM_CHAT_CHANNEL_ENTER);
  // Storing the number is all that a move needs, since the receivers of a line are picked by
  // comparing channels whenever one is sent.
  answer.channel_id = client.channel = channel;
  Send(client, answer);
}

bool ChatService::AreNeighbours(const Client& one, const Client& other) {
  // The stage is tested first because a client that hasn't checked in has no player. The first
  // client must have one already.
  return other.stage == ChatStage::InChannel && !other.IsClosing() &&
         other.player->world == one.player->world;
}

std::shared_ptr<Player> ChatService::FindPartner(const Client& client, const std::string& nickname) {
  const auto player = realm.FindPlayer(client.player->world, nickname);
  // A player with a client counts as online once his chat connection is in a channel; a bot does
  // unless it is away. So the result may be a player for whom Find returns null.
  const bool isOnline = player && (player->hasClient ? Find(*player) != nullptr : !player->isAway);
  return isOnline ? player : nullptr;
}

// Returns null for bots and for players who haven't entered a channel yet. The pointer is into the
// list of clients, so use it at once and don't store it.
ChatClient* ChatService::Find(const Player& player) {
  const auto found = std::ranges::find_if(clients, [&](const Client& client) {
    return client.player.get() == &player && client.stage == ChatStage::InChannel && !client.IsClosing();
  });
  return found == clients.end() ? nullptr : &*found;
}

// Returns whether the player had a connection to send to, not whether the message arrived.
bool ChatService::SendTo(const Player& player, ChatReceivePacket& message) {
  Client* client = Find(player);
  if (client) Send(*client, message);
  return client != nullptr;
}

// Unlike Say, this includes the speaker's own client. Without a connection in a channel he has no
// channel, and nothing is sent.
void ChatService::SendToChannelOf(const Player& player, ChatReceivePacket& message) {
  const Client* speaker = Find(player);
  if (!speaker) return;
  for (Client& client : clients) {
    if (AreNeighbours(*speaker, client) && client.channel == speaker->channel) Send(client, message);
  }
}

// Takes the world from the player, who needs no connection himself.
void ChatService::SendToWorldOf(const Player& player, ChatReceivePacket& message) {
  for (Client& client : clients) {
    if (client.stage == ChatStage::InChannel && !client.IsClosing() && client.player->world == player.world)
      Send(client, message);
  }
}

void ChatService::SendToGuild(const Guild& guild, ChatReceivePacket& message) {
  for (const auto& member : guild.members) SendTo(*member.player, message);
}

// Sends just the number of a message, while SendNotice sends the text itself. Both are lost if the
// player isn't in a channel.
void ChatService::SendSystemMessage(const Player& player, std::uint32_t id, std::uint8_t kind) {
  CHAT::Receive_SystemMsg message(SM_SYSTEM_MSG);
  message.msgId = id;
  message.msgType = kind;
  SendTo(player, message);
}

void ChatService::SendNotice(const Player& player, std::string text) {
  Receive_Chat_System_Admin_Notice notice(SM_CHAT_SYSTEM_ADMIN_NOTICE);
  notice.noticeMsg = std::move(text);
  SendTo(player, notice);
}

void ChatService::Say(Client& client, const Request_ChatChannel& request) {
  Receive_ChatChannel line(SM_CHAT_CHANNEL);
  line.character_index = client.player->leader;
  line.user_nickname = client.player->nickname;
  line.chat_msg = request.chat_message;
  for (Client& other : clients) {
    // The speaker's client has shown the line already.
    if (&other != &client && AreNeighbours(client, other) && other.channel == client.channel)
      Send(other, line);
  }
  // Called after the line has gone out, so that anything sent in response follows it.
  if (onChannelMessage) onChannelMessage(client.player);
}

void ChatService::TalkToParty(Client& client, const Request_ChatParty& request) {
  SayToParty(*client.player, request.chat_message);
}

// Skips the speaker, whose client has shown the line already.
void ChatService::SayToParty(Player& speaker, const std::string& text) {
  const auto party = PartyOf(speaker);
  if (!party) return;
  Receive_ChatParty line(SM_CHAT_PARTY);
  line.character_index = speaker.leader;
  line.user_nickname = speaker.nickname;
  line.chat_msg = text;
  for (const auto& member : party->members) {
    if (member.get() != &speaker) SendTo(*member, line);
  }
}

void ChatService::TalkToGuild(Client& client, const Request_ChatGuild& request) {
  SayToGuild(*client.player, request.chat_message);
  // Only lines from clients reach this callback. It can call SayToGuild to respond without
  // triggering itself again.
  if (onGuildMessage) onGuildMessage(client.player);
}

void ChatService::SayToGuild(Player& speaker, const std::string& text) {
  const auto guild = speaker.guild.lock();
  if (!guild) return;
  Receive_ChatGuild line(SM_CHAT_GUILD);
  line.character_index = speaker.leader;
  line.gradeInGuild = static_cast<std::uint8_t>(guild->MemberOf(speaker).grade);
  line.user_nickname = speaker.nickname;
  line.chat_msg = text;
  for (const auto& member : guild->members) {
    if (member.player.get() != &speaker) SendTo(*member.player, line);
  }
  constexpr std::size_t mostRemembered = 10;
  auto& lines = guild->Of<GuildTalk>().lines;
  // The eleventh line pushes out the first. The test for equality suffices because lines are added
  // here one at a time; a list that was already longer than the limit wouldn't be shortened.
  if (lines.size() == mostRemembered) lines.erase(lines.begin());
  // The speaker's own line is kept too, and the line is kept even if no member is online to
  // receive it.
  lines.push_back(
      {speaker.leader, line.gradeInGuild, speaker.nickname, text, SecondsSince1970(), speaker.key});
}

void ChatService::PassOn(Client& client, const Request_ChatWhisper& request) {
  const auto receiver = FindPartner(client, request.receiver_user_nickname);
  if (!receiver) return Refuse(client, request, Chat_Error::ERR_CHAT_WHISPER_DEST_DO_NOT_EXIST);
  // The speaker hears nothing back if the whisper succeeds; only a failed search is answered.
  if (receiver->hasClient) return Whisper(*client.player, *receiver, request.chat_message);
  // Bots have no connection, so the callback gets the two players but not the text.
  if (onWhisper) onWhisper(client.player, receiver);
}

void ChatService::Whisper(const Player& speaker, const Player& receiver, const std::string& text) {
  Receive_ChatWhisper line(SM_CHAT_WHISPER);
  line.character_index = speaker.leader;
  line.sender_user_nickname = speaker.nickname;
  line.chat_msg = text;
  NameGuild(line, speaker);
  SendTo(receiver, line);
}

void ChatService::Introduce(Client& client, const Request_ChatWhisperInfo& request) {
  // Uses the same search as PassOn, so whoever can be introduced can also receive a whisper.
  const auto other = FindPartner(client, request.receiver_user_nickname);
  if (!other) return Refuse(client, request, Chat_Error::ERR_CHAT_WHISPER_INFO_DEST_DO_NOT_EXIST);
  Receive_ChatWhisperInfo info(SM_CHAT_WHISPER_INFO);
  info.character_index = other->leader;
  info.user_nickname = other->nickname;
  NameGuild(info, *other);
  Send(client, info);
}

// Refuses the request for members of a guild unless both players are in that guild. If the other player hides
// his equipment, sends only his name, level and power.
void ChatService::Describe(Client& client, const Request_ChatCharacterInfo& request) {
  const auto other = FindPartner(client, request.user_nickname);
  // Both requests for a description come here and differ just in this number.
  const bool asksGuild = request.protocol == CM_CHAT_GUILD_MEMBER_CHARACTER_INFO;
  const auto guild = client.player->guild.lock();
  if (!other || (asksGuild && (!guild || !guild->Find(*other))))
    return Refuse(client, request, Chat_Error::ERR_CHAT_CHARACTER_INFO_DEST_DO_NOT_EXIST);
  const Hero& hero = other->Leader();
  Receive_ChatCharacterInfo info(SM_CHAT_CHARACTER_INFO);
  info.user_nickname = other->nickname;
  info.character_index = other->leader;
  info.level = static_cast<std::uint32_t>(hero.Level());
  info.battle_power = static_cast<std::uint32_t>(HeroStats(hero).BattlePower());
  NameGuild(info, *other);
  if (!Hides(*other, ClientUserOptionSwitch::CUOS_CHARACTER_INFO_SHOW_DISABLE)) {
    for (const auto& piece : hero.bag.Worn()) {
      // Costumes are left out, so the list shows the equipment proper.
      if (piece.equipSet != costumeSet) info.listEquipItem.push_back(RecordOf(piece));
    }
  }
  Send(client, info);
}

void ChatService::Block(Client& client, const Request_ChatBlockUserRegist& request) {
  const auto other = realm.FindPlayer(client.player->world, request.info.block_nick);
  // An old line can contain a name that its speaker has no more. Somebody else may take that name later.
  if (!other) return Refuse(client, request, Chat_Error::ERR_CHAT_CHARACTER_INFO_DEST_DO_NOT_EXIST);
  // BlockedBy has filled in missing keys by now, so the next step also finds an old entry that had
  // just a name. Blocking somebody twice therefore leaves one entry, at the end of the list.
  auto& users = BlockedBy(realm, *client.player);
  std::erase_if(users, [&other](const auto& user) { return user.key == other->key; });
  users.push_back({request.info, other->key});
  Receive_ChatBlockUserRegist answer(SM_CHAT_BLOCK_USER_REGIST);
  answer.info = request.info;
  Send(client, answer);
}

void ChatService::Unblock(Client& client, const Request_ChatBlockUserDelete& request) {
  // BlockedBy brings the names up to date before they are compared, so the request must contain
  // the present name. The answer is the same if no entry matches.
  std::erase_if(BlockedBy(realm, *client.player),
                [&](const auto& user) { return user.block_nick == request.user_nickname; });
  Receive_ChatBlockUserDelete answer(SM_CHAT_BLOCK_USER_DELETE);
  answer.user_nickname = request.user_nickname;
  Send(client, answer);
}

void ChatService::SendBlockList(Client& client) {
  Receive_ChatBlockUserInfo blocked(SM_CHAT_BLOCK_USER_INFO);
  std::ranges::copy(BlockedBy(realm, *client.player), std::back_inserter(blocked.listInfo));
  Send(client, blocked);
}

// The player isn't const because BlockedBy may update his list. Comparing keys keeps the block in
// force after a change of name.
bool ChatService::HasBlocked(Player& player, const Player& other) const {
  return player.hasClient && // bots block nobody
         std::ranges::count(BlockedBy(realm, player), other.key, &BlockedUser::key) > 0;
}

// Call this after the realm has the new name or has dropped the player, because SendBlockList
// reads the realm again. Entries have their keys by now, since Enter has called BlockedBy.
void ChatService::FollowName(const Player& other) {
  for (Client& client : clients) {
    if (client.stage != ChatStage::InChannel || client.IsClosing()) continue;
    const auto& users = client.player->Of<BlockList>().users; // BlockedBy would leave out a deleted player
    if (std::ranges::count(users, other.key, &BlockedUser::key) > 0) SendBlockList(client);
  }
}

const RsaKeys& ChatService::Keys() {
  // Made on the first call and then kept until the process ends. Clients must encrypt with the
  // public key of this same pair, or Receive can't decipher their check-in.
  static const RsaKeys keys = MakeRsaKeys();
  return keys;
}

} // namespace practice
