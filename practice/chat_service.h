#pragma once
#include "practice/realm.h"
#include "practice/service.h"

namespace practice {

// A player without a hero has no name yet, and waits outside.
enum class ChatStage { CheckIn, Nameless, Invited, InChannel };

struct ChatGuest : MessageGuest<ChatStage> {
  using MessageGuest::MessageGuest;

  std::shared_ptr<Player> player;
  std::uint16_t channel = 0;
};

// The chat server: channels and whispers, each world for itself.
class ChatService : public MessageService<ChatGuest, ChatProtocol> {
 public:
  explicit ChatService(const Realm& realm);

  // Clients encipher their check-in with it.
  const std::string& PublicKey() const { return Keys().publicKey; }

  // What the world has to say here. A player who isn't in the chat hears nothing.
  void Tell(const Player& player, ChatReceivePacket& message);
  void TellChannelOf(const Player& player, ChatReceivePacket& message); // the player too
  void TellWorldOf(const Player& player, ChatReceivePacket& message); // him too, whatever the channel
  void TellGuild(const Guild& guild, ChatReceivePacket& message);
  // A text by its number, or (kind 1 and 2) a boss that comes by the row of its region.
  void TellSystemMessage(const Player& player, std::uint32_t id, std::uint8_t kind = 0);
  void Whisper(const Player& speaker, const Player& receiver, const std::string& line);
  void SayToParty(Player& speaker, const std::string& line);
  void SayToGuild(Player& speaker, const std::string& line);
  // Somebody has said something to all in his channel, or to his guild.
  std::function<void(const std::shared_ptr<Player>& speaker)> hearChannel, hearGuild;
  // Somebody has whispered to one of the server's own people.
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
  // Null when nobody of that name talks in the guest's world.
  std::shared_ptr<Player> FindPartner(const Guest& guest, const std::string& nickname);

  const Realm& realm;
  // The servers of a process share their keys: making a pair takes longer than many tests.
  static const RsaKeys& Keys();
};

} // namespace practice
