#pragma once
#include <memory>

#include "engine/scene/object.h"
#include "tables/rows/kinds/hero_class.h"
#include "world/private_lobby/pc_lobby_controller.h"
#include "world/town/npc_group.h"

class Camera_Test;
class Label;
class Sprite;
class UI_Joystick;
class WorldMap_PacketManager;

// The owner of the private lobby, where the player's leader walks among NPCs.
class Lobby : public Component {
 public:
  static inline Ref<Lobby> instance;
  static constexpr float DETECT_NPC_RADIUS = 5;

  static void Describe(Kind<Lobby>& kind);
  void OnCreate() override;
  void OnStart() override;

  Ref<PC_LobbyController> GetPCController() const; // null without an account
  Ref<NPC_LobbyController> GetNPCController(int npcID) const;
  int GetNPCID_PlayerCloser() const; // -1 if no NPC is near
  bool IsConversation() const { return npcs.IsConversation(); } // nothing calls this
  void Visible_Joystick(bool visible);
  void SetEnterWar();
  void CreateNPCPlayer() { npcs.Create({}); }
  void CreateQuestManager(int localPlayerLevel);
  Routine LoadSoundManager();

  // Returns the connection to the game server. Entering the lobby has closed it, so this creates a new one,
  // which has yet to join a server.
  static Ref<WorldMap_PacketManager> Connection();
  static void GoToTown(); // also works in other scenes

  // Exits (lobby_exits.cpp).
  void OnClickStory() {}
  void OnClickGuildWar();
  void OnClickWorldMap();
  void OnClickBossRaid();
  void OnClickTeamManagement();
  void OnClickSkillManagement();
  void OnClickGuildStrengthManagement();
  void MMOResultOnClickGuildStrengthManagement() { ResultOnClickGuildStrengthManagement(); }
  void ResultOnClickGuildStrengthManagement();
  void OnClickMakeGem();
  void OnClickMakeSoulstone();
  void OnClickTowerOfOrdeal();
  void OnClickStore() { ResultOnClickStore(); }
  void ResultOnClickStore();
  void OnClickWayOfAsceticism();
  void OnClickSealedMemory() {}
  void OnClickPVE();
  void OnClickSingleLobby();

  Ref<Camera_Test> cam;
  Ref<SceneObject> startPosition;
  Ref<Label> nickNameLabel, label_guildwar_state;
  Ref<Sprite> sprite_guildwar_state;
  NpcGroup npcs;
  E_CHARACTER startCharacter{}; // nothing reads this
  Ref<SceneObject> unit;
  Ref<UI_Joystick> obj_joystick;

 private:
  static void DescribeExits(Kind<Lobby>& kind);
  void CreateHero();
  void ShowHero();
};
