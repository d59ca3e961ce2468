#pragma once
#include "practice/realm.h"
#include "practice/service.h"

namespace practice {

// Nameless: the client waits until the player has created heroes, since his name comes with them.
enum class ChatStage { CheckIn, Nameless, Invited, InChannel };

struct ChatClient : MessageClient<ChatStage> {
  using MessageClient::MessageClient;

  std::shared_ptr<Player> player;
  std::uint16_t channel = 0;
};

// The chat server: channels, whispers, and the chat of parties and guilds. Players only receive messages from
// their own world.
class ChatService : public MessageService<ChatClient, ChatProtocol> {
 public:
  explicit ChatService(const Realm& realm);

  // Clients encrypt their check-in with this key.
  const std::string& PublicKey() const { return Keys().publicKey; }

  // Sends a message from the world server to the player. Returns false if the player isn't in the chat.
  bool SendTo(const Player& player, ChatReceivePacket& message);
  void SendToChannelOf(const Player& player, ChatReceivePacket& message); // including the player
  void SendToWorldOf(const Player& player,
                     ChatReceivePacket& message); // in all channels, including the player
  void SendToGuild(const Guild& guild, ChatReceivePacket& message);
  // Sends a system message. `id` selects its text; with kind 1 or 2, a boss appears, and `id` is its region's
  // row.
  void SendSystemMessage(const Player& player, std::uint32_t id, std::uint8_t kind = 0);
  // Shows the text in the middle of the player's screen and in his chat.
  void SendNotice(const Player& player, std::string text);
  void Whisper(const Player& speaker, const Player& receiver, const std::string& line);
  void SayToParty(Player& speaker, const std::string& line);
  void SayToGuild(Player& speaker, const std::string& line);
  // Returns true if the player has blocked the other one, whose requests and notes then don't reach him.
  bool HasBlocked(Player& player, const Player& other) const;
  // Call this when a player has a new name, or was deleted. Clients that have blocked him need it, because
  // they filter by name.
  void FollowName(const Player& other);
  // Called when a player has written to his channel, or to his guild.
  std::function<void(const std::shared_ptr<Player>& speaker)> onChannelMessage, onGuildMessage;
  // Called when a player has whispered to a bot.
  std::function<void(const std::shared_ptr<Player>& speaker, const std::shared_ptr<Player>& person)>
      onWhisper;

 private:
  using Client = ChatClient;
  using enum Chat_CM_Protocol;
  using enum Chat_SM_Protocol;

  void OnConnect(Client& client) override;
  void Receive(Client& client, ByteView frame) override;
  void UpdateClient(Client& client, double seconds) override;

  void CheckIn(Client& client, const CHAT::Request_AccountCheckIn& request);
  void CheckOut(Client& client, const ChatRequestPacket& request);
  void Enter(Client& client, const Request_ChatChannelEnter& request);
  void ChangeChannel(Client& client, const Request_ChatChannelChange& request);
  void Say(Client& client, const Request_ChatChannel& request);
  void PassOn(Client& client, const Request_ChatWhisper& request);
  void TalkToParty(Client& client, const Request_ChatParty& request);
  void TalkToGuild(Client& client, const Request_ChatGuild& request);
  void Introduce(Client& client, const Request_ChatWhisperInfo& request);
  void Describe(Client& client, const Request_ChatCharacterInfo& request);
  void Block(Client& client, const Request_ChatBlockUserRegist& request);
  void Unblock(Client& client, const Request_ChatBlockUserDelete& request);

  void AnswerCheckIn(Client& client);
  void SendBlockList(Client& client);
  void PutInChannel(Client& client, std::uint16_t channel);
  Client* Find(const Player& player);
  static bool AreNeighbours(const Client& one, const Client& other);
  // Returns null if no player or bot of that name is online in the client's world.
  std::shared_ptr<Player> FindPartner(const Client& client, const std::string& nickname);

  const Realm& realm;
  // All servers of a process share one pair of keys, because generating a pair takes longer than many tests.
  static const RsaKeys& Keys();
};

} // namespace practice
