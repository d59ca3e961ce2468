#pragma once
#include <cstdint>
#include <string>

#include "net/quick_sdk_user.h"
#include "net/server_connector.h"
#include "net/web/web_commands.h"

template <class T>
class Kind;

// The connections to the game server and the chat server. Once a frame it hands on what has come over them.
class ClientNetwork : public WebCommands {
 public:
  // Made on first use; it lives until the program ends.
  static ClientNetwork& Instance();
  static void Describe(Kind<ClientNetwork>& kind);

  void OnFrame() override;
  void OnQuit() override;

  void WorldMap_Join(const std::string& ip, int port) { worldMap.Join(ip, port); }
  // Ends the connection, and what would bring it back or begin the next one.
  void WorldMap_Disconnect();
  bool WorldMap_IsConnect() const { return worldMap.IsConnect(); }
  bool Chat_IsConnect() const { return chat.IsConnect(); }
  // Forgets that connections were lost.
  void ResetReconnect();

  // The channel's sign-in has worked: connects to the game's sign-in server.
  void OnLoginSuccessToQuickSDK(QuickSDKUser user);

  ServerConnector worldMap;
  ServerConnector chat;

  QuickSDKUser userInfoForQuickSDK;
  bool referralInputAvailable = false;
  std::uint64_t referralCode = 0;
};

inline ServerConnector& GameServer() {
  return ClientNetwork::Instance().worldMap;
}
