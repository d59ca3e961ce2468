/*
 * Declares the hub through which other code reaches a town, its players and its NPCs. Server
 * messages enter at PacketProcess; players are looked up by id, and questions about NPCs are
 * passed on to `npcs`. The scene callbacks build the state in steps, so some members are still
 * empty early on: the pools come with OnCreate, the name plates with OnEnable and the vehicle
 * manager with OnStart. The private methods divide the work of OnEnable and OnStart.
 */
#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "engine/base/ordered_map.h"
#include "engine/scene/component.h"
#include "world/town/npc_group.h"

template <class T>
class Kind;
class NPC_LobbyController;
class VehicleManager;
class WorldMap_NickNameManager;
class WorldMap_PC_LobbyController;
struct ChatMessage;
struct CSPACKET_LOBBY_HEROINFO;
struct IconInfo;
struct ReceivePacket;
struct Receive_CastleOccupyWarWinnerInfo;
struct Receive_GuildRaid_Reserve;
struct Receive_HeroEquip;
struct Receive_Leave;
struct Receive_PortalWarp;
struct Receive_RegionWarp;

// The owner of a town. Creates its players and NPCs, handles the server's messages, and leads to other
// scenes.
class WorldMapLobby : public Component {
 public:
  // Set in OnCreate and emptied in OnDestroy, so check it before use.
  static inline Ref<WorldMapLobby> instance;
  static constexpr float DETECT_NPC_RADIUS = 10;

  static void Describe(Kind<WorldMapLobby>& kind);
  void OnCreate() override;
  void OnEnable() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

  // Reached through the handler that Listen sets, which drops messages once the town is gone.
  void PacketProcess(const std::shared_ptr<ReceivePacket>& message);
  void Visible_CollisionWall(bool visible);
  void CreateQuestManager(int level);

  // Players (town_players.cpp).
  Ref<WorldMap_PC_LobbyController> GetLocalPlayerController() const;
  Ref<WorldMap_PC_LobbyController> GetPlayerInfo(std::uint32_t id) const;
  Ref<SceneObject> GetPlayerPosition(std::uint32_t id) const;
  Vec3 GetLocalPlayerPosition() const;
  // `localUserObjectID` starts at 0, so until it is set, the id 0 counts as the player's own.
  bool CheckLocalPlayer(std::uint32_t id) const { return id == localUserObjectID; }
  int GetLocalCharacter_PreLevel() const;

  // `localUser` marks the player's own hero. Initialize passes true for the hero it makes up
  // without a server.
  void CreatePlayer(const CSPACKET_LOBBY_HEROINFO& info, bool localUser);
  bool DestroyOtherPlayer(std::uint32_t id);
  void DeleteAllOtherPlayer();
  void LeaveOutLobby(const Receive_Leave& leave);
  void RenamePlayer(std::uint32_t id, const std::string& nickName);

  void SetPlayerMovePacket(const std::shared_ptr<ReceivePacket>& move);
  void SetPlayerLobbyWarpPacket(const std::shared_ptr<ReceivePacket>& warp);
  void ChangePlayerParts(const Receive_HeroEquip& change);
  void ChangePlayerParts(std::uint32_t id, std::span<const std::uint32_t> equips);
  void ShapeffectChange(std::uint32_t id, int num, int armorlevel);
  void UpdatePlayersWing();
  void UpdateCastleTitle(const Receive_CastleOccupyWarWinnerInfo& winner);
  void UpdateUserProfile();
  void UpdateUserProfile(int hp, int maxHp);
  void SetSpeechBubble(const std::string& nick, const ChatMessage& message);

  // NPCs.
  Ref<NPC_LobbyController> GetNPCController(int npcID) const { return npcs.Find(npcID); }
  int GetNPCID_PlayerCloser() const; // -1: none is near
  bool IsConversation() const { return npcs.IsConversation(); }
  void ActiveNPC_PosList(std::vector<IconInfo>& iconList) const { npcs.ListIcons(iconList); }

  // Level-ups (town_rewards.cpp).
  void ShowLevelUp(std::uint32_t id); // `id`: another player
  void ShowLevelUp_LocalCharacter();

  // Exits (town_exits.cpp).
  void RegionWarp(const Receive_RegionWarp& warp);
  void RegionWarp(const Receive_PortalWarp& warp);
  void DungeonInOut(const Receive_PortalWarp& warp);
  void GuildRaidMove(const Receive_GuildRaid_Reserve& reserve);
  void OnClickGoToLobby();
  void OnClickGoToGuildLobby();
  void CheckoutWorldLobbyGoToScene(const std::string& sceneName);
  void OnClickGoToFieldMap1();
  void OnClickGoToFieldMap2();

  Ref<SceneObject> startPoint;
  OrderedMap<std::uint32_t, Ref<WorldMap_PC_LobbyController>> dic_players; // including the player's own hero
  NpcGroup npcs;
  // Emptied together with `dic_players`, in OnStart before the players are asked for anew and in
  // OnDestroy.
  std::map<std::string, std::uint32_t> dic_players_nick;
  std::vector<Ref<SceneObject>> prefabs; // templates of warrior, macho, archer and sorcerer
  Ref<SceneObject> playersPool;
  Ref<SceneObject> npcPool;
  Ref<SceneObject> obj_wall;
  std::string localUserNickName;
  std::uint32_t localUserObjectID = 0;
  // Made anew by Initialize, updated in each frame, and null again after OnDestroy.
  std::shared_ptr<WorldMap_NickNameManager> nickNameManager;
  Ref<SceneObject> nickNamePrefab;
  // Set in OnStart and empty before that, so code that runs from OnEnable can't count on it.
  Ref<VehicleManager> vehicleManager;

 private:
  // OnEnable calls Initialize, Connect and Listen in this order. AskForPlayers calls Listen again.
  void Initialize();
  void Connect();
  void Listen();
  void AskForPlayers();
  void Welcome(WorldMap_PC_LobbyController& hero, std::int32_t chargeAttackID);
  void RemovePlayer(std::uint32_t id);

  Routine LevelUp();
};
