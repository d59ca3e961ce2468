#pragma once
#include "kit/wire_client.h"
#include "tables/rows/kinds/hero_class.h"

// Another player on the practice server, without a client program.
class WirePlayer {
 public:
  // Signs in, but doesn't check in at the world server yet.
  WirePlayer(const practice::PracticeServer& server, const std::string& account, std::uint16_t worldId = 1);
  WirePlayer(std::uint16_t signInPort, const std::string& account, std::uint16_t worldId = 1);

  Request_AccountCheckIn CheckInRequest() const;
  // Checks in, and returns the heroes among whom the player can choose.
  Receive_Account_Character_List CheckIn();
  void AskForHero(E_CHARACTER heroClass, const std::string& nickname);
  // Enters as the hero who played last, or as a new one of that name. Receives all messages that follow an
  // arrival.
  void EnterTown(const std::string& nickname = {});
  // Goes to the place where the server expects the hero, and receives all messages that follow.
  void Arrive();
  // Receives everything that the world server has sent. It sends one more request, whose answer comes last.
  void ReceiveAll();
  // Checks in at both servers, creates a first hero and enters the chat's first channel.
  void JoinChat(const std::string& nickname);
  void EnterChat(); // for a player who has heroes already

  const Receive_World_Connect_info way;
  WireClient world{way.worldAddress.GetPort()};
  WireClient chat{way.chatAddress.GetPort()};
};
