#pragma once
#include <cstdint>
#include <string>

#include "engine/scene/component.h"
#include "net/quick_sdk_user.h"
#include "net/server_connector.h"

template <class T>
class Kind;

// The connections to the game server and the chat server. Passes on received messages once a frame.
class ClientNetwork : public Component {
 public:
  // Created at the first call. Exists until the program ends.
  static ClientNetwork& Instance();
  static void Describe(Kind<ClientNetwork>& kind);

  void OnFrame() override;
  void OnQuit() override;

  void JoinWorldMap(const std::string& ip, int port) { worldMap.Join(ip, port); }
  // Closes the connection, and stops all attempts to reconnect or to join another server.
  void WorldMap_Disconnect();
  bool WorldMap_IsConnect() const { return worldMap.IsConnect(); } // nothing calls this
  bool Chat_IsConnect() const { return chat.IsConnect(); }
  // Clears the marks of lost connections.
  void ResetReconnect();

  // Stores the user after a successful sign-in at the publisher's channel.
  void OnLoginSuccessToQuickSDK(QuickSDKUser user);

  ServerConnector worldMap;
  ServerConnector chat;

  QuickSDKUser userInfoForQuickSDK;
  bool referralInputAvailable = false;
  std::uint64_t referralCode = 0;
};
