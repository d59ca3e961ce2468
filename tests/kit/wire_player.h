#pragma once
#include "kit/wire_client.h"
#include "tables/rows/kinds/hero_class.h"

// Another player on the practice server, without a game of their own.
class WirePlayer {
 public:
  // Signs in, and stands before the door of the world.
  WirePlayer(const practice::PracticeServer& server, const std::string& account, std::uint16_t worldId = 1);
  WirePlayer(std::uint16_t signInPort, const std::string& account, std::uint16_t worldId = 1);

  Request_AccountCheckIn CheckInRequest() const;
  // Checks in; returns the heroes that are offered.
  Receive_Account_Character_List CheckIn();
  void AskForHero(E_CHARACTER heroClass, const std::string& nickname);
  // As the hero who played last, or as a first one of that name, with all that an arrival tells already
  // heard.
  void EnterTown(const std::string& nickname = {});
  // Goes where the server expects the hero, and receives all that it sends then.
  void Arrive();
  // Receives all that the world server has sent: the answer to one more request comes last.
  void ReceiveAll();
  // Checks in at both servers, makes a first hero and enters the chat's first channel.
  void JoinChat(const std::string& nickname);
  void EnterChat(); // with heroes that he has

  const Receive_World_Connect_info way;
  WireClient world{way.worldAddress.GetPort()};
  WireClient chat{way.chatAddress.GetPort()};
};
