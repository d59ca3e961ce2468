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

// The game connection as the client uses it: sends requests, hands replies to the one handler of the scene
// that plays, and moves from server to server. There is one while the client plays online.
class WorldMap_PacketManager : public Component {
 public:
  using GamePacketProcess = std::function<void(const std::shared_ptr<ReceivePacket>&)>;

  static inline Ref<WorldMap_PacketManager> instance;
  // Seconds that a server may stay silent.
  static inline float maxKeepAliveTime = 30;

  static void Describe(Kind<WorldMap_PacketManager>& kind);
  void OnCreate() override;
  void OnPause(bool paused) override;

  // Goes to the sign-in server.
  void init();

  // Dropped in silence while there is no connection, and while the hero may not do what it asks for; false
  // then.
  bool SendPacket(RequestPacket& request);
  bool SendPacket(RequestPacket&& request) { return SendPacket(request); }

  // Handing on. While the lock holds, messages are dropped and the handler stays.
  void SetPacket(const std::shared_ptr<ReceivePacket>& packet);
  void SetPacketProcess(GamePacketProcess handler); // none: the sign-in's
  void SetPacketProcess_Force(GamePacketProcess handler);
  void PacketProcessLock(bool lock);
  void DefaultPacketProcess(const std::shared_ptr<ReceivePacket>& packet);

  // Moving between servers. The world's next address stands in the network manager.
  void Connect();
  void Disconnect();
  void DisconnectAndConnect();
  void RegionWarpDisconnect(const std::string& ip, int port); // the next scene connects
  void DelayDisconnectAndJoin(WorldMap_CM_Protocol checkout);
  void ChangeSingleMode(SingleDungeonType type, bool fromLobby);
  void SendAccountCheckIn(WorldMap_CM_Protocol checkin);
  void WebLobbyCheckIn(WorldMap_CM_Protocol checkin, int dungeonType);

  // When the connection is lost.
  void OnDisconnected(std::string_view reason);
  void Reconnect(); // asks the player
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

  bool isLobby = false; // the connection serves a town
  int fieldMapID = 0;
  bool packetProcessLock = false;
  bool sendCheckout = false; // the server has been told that we leave
  bool isCharacterChangeSelect = false;
  std::string preSceneName;

 private:
  void Install(GamePacketProcess handler);
  void Join(const std::string& ip, int port);
  // Whether a routine is about to bring a connection.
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
  double keepAliveTime = 0; // when the server was last heard
  bool isReconnectPopup = false; // the player is being asked, or told that it is over
  RoutineHandle keepAlive;
  RoutineHandle reconnecting;
  RoutineHandle moving; // has checked out, and joins the next server soon
  RoutineHandle applicationReload;
};
