#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/component.h"
#include "protocol/account/sign_in.h"

template <class T>
class Kind;
enum class SingleDungeonType : std::int32_t;

// Sends and receives messages over the game connection, and moves from server to server. Passes received
// messages to the handler of the current scene. One object exists while the client plays online.
class WorldMap_PacketManager : public Component {
 public:
  using GamePacketProcess = std::function<void(const std::shared_ptr<ReceivePacket>&)>;

  static inline Ref<WorldMap_PacketManager> instance;
  // Longest time in seconds that a server may be silent.
  static inline float maxKeepAliveTime = 30;

  static void Describe(Kind<WorldMap_PacketManager>& kind);
  void OnCreate() override;
  void OnPause(bool paused) override;

  // Connects to the sign-in server.
  void init();

  // Returns false without sending if there is no connection, or if a RequestRule forbids the request.
  bool SendPacket(RequestPacket& request);
  bool SendPacket(RequestPacket&& request) { return SendPacket(request); }

  // Handling of messages. While it is locked, received messages are dropped and the handler can't be changed.
  void SetPacket(const std::shared_ptr<ReceivePacket>& packet);
  void SetPacketProcess(GamePacketProcess handler); // null: the handler for the sign-in
  void SetPacketProcess_Force(GamePacketProcess handler);
  void PacketProcessLock(bool lock);
  void DefaultPacketProcess(const std::shared_ptr<ReceivePacket>& packet);

  // Moving between servers. NetworkManager has the address of the next server.
  void Connect();
  void Disconnect();
  void DisconnectAndConnect();
  void RegionWarpDisconnect(const std::string& ip, int port); // the next scene connects to the new server
  void DelayDisconnectAndJoin(WorldMap_CM_Protocol checkout);
  void ChangeSingleMode(SingleDungeonType type, bool fromLobby);
  void SendAccountCheckIn(WorldMap_CM_Protocol checkin);
  void WebLobbyCheckIn(WorldMap_CM_Protocol checkin, int dungeonType);

  // Handling of a lost connection.
  void OnDisconnected(std::string_view reason);
  void Reconnect(); // asks the player first
  void DefaultReconnect();
  void StopApplicationReload();
  void StopJoining();
  void UpdateReconnectState(bool success, bool isReconnect);
  void GoTitle();
  void GoToLogin();

  void ChangeWorldMapScene(bool lobby) { isLobby = lobby; }
  void SetPreScene();
  void UpdateCharacterList(std::vector<CSPACKET_CHARACTERLIST_CHARINFO> characters, std::uint32_t preselected,
                           std::string nickname);

  bool isLobby = false; // true if the present server runs a town
  int fieldMapID = 0;
  bool packetProcessLock = false;
  bool sendCheckout = false; // true if the client has notified the server that it leaves
  bool isCharacterChangeSelect = false;
  std::string preSceneName;

 private:
  void Install(GamePacketProcess handler);
  void Join(const std::string& ip, int port);
  // Returns true if a routine is connecting or is about to connect.
  bool IsJoining() const { return reconnecting.Running() || moving.Running() || applicationReload.Running(); }
  void CheckOut(WorldMap_CM_Protocol checkout);
  void StartKeepAlive();
  void StopKeepAlive() { keepAlive.Stop(); }

  Routine CheckKeepAlive();
  Routine LeaveAndJoin(WorldMap_CM_Protocol checkout);
  Routine EnterSingleMode(SingleDungeonType type, WorldMap_CM_Protocol checkout);
  Routine TryToReconnect();
  Routine ApplicationReload();

  GamePacketProcess gamePacketProcess;
  double keepAliveTime = 0; // time of the server's last message
  // True while the player sees a question or a notice about the lost connection.
  bool isReconnectPopup = false;
  RoutineHandle keepAlive;
  RoutineHandle reconnecting;
  RoutineHandle moving; // leaves the old server and joins the next one
  RoutineHandle applicationReload;
};
