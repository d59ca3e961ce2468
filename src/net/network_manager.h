#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "net/session_records.h"
#include "protocol/hero/hero_records.h"

template <class T>
class Kind;

// Addresses of the servers, and data of the present session. The packet managers are components of the same
// object.
class NetworkManager : public Component {
 public:
  enum class WorldType : std::int32_t { Normal, HardCore, HardCoreKW };

  // Finds the object in the scene, or creates it. It survives changes of scene.
  static NetworkManager& instance();
  static void Describe(Kind<NetworkManager>& kind);

  void OnCreate() override;

  // Reads the address of the sign-in server from the settings.
  void SetConnectUrl();
  const std::string& url() const { return mobileUrl; }
  // Sets the address for the next connection to the game server.
  void SetWorldServer(std::string ip, int port);
  void SetLobbyServer(const SOCKADDR_INET& address); // for single play and for towns

  std::string mobileUrl; // address of the sign-in server
  std::string mobileWorldMapIP;
  int worldMap_Lobby_Port = 0;
  std::string mainLobbySeverIP; // address of the server for single play
  int mainLobbyServerPort = 0;
  std::string mobileChatIP;
  int chatPort = 0;

  std::vector<RES_WorldEntity> lst_world;
  std::vector<RES_AccountWorldListEntity> lst_account_world;
  std::string serverID; // id of the selected world
  std::string selectServerName;
  WorldType worldType = WorldType::Normal; // for the world that the player has entered

  SessionEntity sessionEntity;
  std::string userId;
  std::uint64_t gameUserID = 0;
  std::string cookie;

  bool UseNetwork = true; // false in scenes that play without a server
  bool isRaidMode = false;
  bool isReconnecting = false; // true while the client returns to the sign-in
  bool IsLogout = false; // true after a logout, so that the logo and the patches are skipped

 private:
  Routine CheckPing();
};
