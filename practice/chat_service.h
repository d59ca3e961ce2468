#pragma once
#include "practice/realm.h"
#include "practice/service.h"

namespace practice {

// Nameless: the client waits until the player has created heroes, since his name comes with them.
enum class ChatStage { CheckIn, Nameless, Invited, InChannel };

struct ChatGuest : MessageGuest<ChatStage> {
  using MessageGuest::MessageGuest;

  std::shared_ptr<Player> player;
  std::uint16_t channel = 0;
};

// The chat server: channels, whispers, and the talk of parties and guilds. Players hear only their own world.
class ChatService : public MessageService<ChatGuest, ChatProtocol> {
 public:
  explicit ChatService(const Realm& realm);

  // Clients encrypt their check-in with this key.
  const std::string& PublicKey() const { return Keys().publicKey; }

  // Sends a message from the world server to the player. Does nothing if the player isn't in the chat.
  void Tell(const Player& player, ChatReceivePacket& message);
  void TellChannelOf(const Player& player, ChatReceivePacket& message); // including the player
  void TellWorldOf(const Player& player, ChatReceivePacket& message); // in all channels, including the player
  void TellGuild(const Guild& guild, ChatReceivePacket& message);
  // Sends a system message. `id` is the number of its text; with kind 1 or 2, a boss appears and `id` is its
  // region's row.
  void TellSystemMessage(const Player& player, std::uint32_t id, std::uint8_t kind = 0);
  void Whisper(const Player& speaker, const Player& receiver, const std::string& line);
  void SayToParty(Player& speaker, const std::string& line);
  void SayToGuild(Player& speaker, const std::string& line);
  // Called when a player has written to his channel, or to his guild.
  std::function<void(const std::shared_ptr<Player>& speaker)> hearChannel, hearGuild;
  // Called when a player has whispered to a bot.
  std::function<void(const std::shared_ptr<Player>& speaker, const std::shared_ptr<Player>& person)>
      hearPerson;

 private:
  using Guest = ChatGuest;
  using enum Chat_CM_Protocol;
  using enum Chat_SM_Protocol;

  void Greet(Guest& guest) override;
  void Receive(Guest& guest, ByteView frame) override;
  void Attend(Guest& guest, double seconds) override;

  void CheckIn(Guest& guest, const CHAT::Request_AccountCheckIn& request);
  void CheckOut(Guest& guest, const ChatRequestPacket& request);
  void Enter(Guest& guest, const Request_ChatChannelEnter& request);
  void ChangeChannel(Guest& guest, const Request_ChatChannelChange& request);
  void Say(Guest& guest, const Request_ChatChannel& request);
  void PassOn(Guest& guest, const Request_ChatWhisper& request);
  void TalkToParty(Guest& guest, const Request_ChatParty& request);
  void TalkToGuild(Guest& guest, const Request_ChatGuild& request);
  void Introduce(Guest& guest, const Request_ChatWhisperInfo& request);
  void Describe(Guest& guest, const Request_ChatCharacterInfo& request);
  void Block(Guest& guest, const Request_ChatBlockUserRegist& request);
  void Unblock(Guest& guest, const Request_ChatBlockUserDelete& request);

  void AnswerCheckIn(Guest& guest);
  void PutInChannel(Guest& guest, std::uint16_t channel);
  Guest* Find(const Player& player);
  static bool AreNeighbours(const Guest& one, const Guest& other);
  // Returns null if no player or bot of that name is online in the client's world.
  std::shared_ptr<Player> FindPartner(const Guest& guest, const std::string& nickname);

  const Realm& realm;
  // All servers of a process share one pair of keys, because generating a pair takes longer than many tests.
  static const RsaKeys& Keys();
};

} // namespace practice
