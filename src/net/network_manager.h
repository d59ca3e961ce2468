#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "net/session_records.h"
#include "protocol/hero/hero_records.h"

template <class T>
class Kind;

// What the session knows of its servers and of who has signed in. Its object also carries the packet
// managers.
class NetworkManager : public Component {
 public:
  enum class WorldType : std::int32_t { Normal, HardCore, HardCoreKW };

  // Found in the scene, or made when there is none. It survives scene changes.
  static NetworkManager& instance();
  static void Describe(Kind<NetworkManager>& kind);

  void OnCreate() override;

  // Takes the address of the sign-in server from the settings.
  void SetConnectUrl();
  const std::string& url() const { return mobileUrl; }
  // Where the next connection to the world goes.
  void SetWorldServer(std::string ip, int port);
  void SetLobbyServer(const SOCKADDR_INET& address); // single play's, and the world's

  std::string mobileUrl; // of the sign-in server
  std::string mobileWorldMapIP;
  int worldMap_Lobby_Port = 0;
  std::string mainLobbySeverIP; // of single play
  int mainLobbyServerPort = 0;
  std::string mobileChatIP;
  int chatPort = 0;

  std::vector<RES_WorldEntity> lst_world;
  std::vector<RES_AccountWorldListEntity> lst_account_world;
  std::string serverID; // the selected world
  std::string selectServerName;
  WorldType worldType = WorldType::Normal; // of the world that the player entered

  SessionEntity session_entity;
  std::string userId;
  std::uint64_t gameUserID = 0;
  std::string cookie;

  bool UseNetwork = true; // off where a scene plays without a server
  bool isRaidMode = false;
  bool isReconnecting = false; // a return to the sign-in is under way
  bool IsLogout = false; // somebody has played and left, so logo and patches have been seen to

 private:
  Routine CheckPing();
};
