#pragma once
#include "world/hero/world_map_pc_controller.h"

// Another player in a field. He has no input: the server's messages are queued and played in step with his
// state machine. His object is pooled.
class WorldMap_PC_NetworkController : public WorldMap_PC_Controller {
 public:
  static void Describe(Kind<WorldMap_PC_NetworkController>& kind);
  void OnCreate() override { TakeParts(); }
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override { ApplyQueuedState(); }
  void Initialize(const CSPACKET_HEROINFO& heroInfo, Ref<UI_WorldMapNickName> plate) override;

  void SetPacket(const ReceivePacket& message) override;
  void MoveStart(const Receive_MoveStart& move) override;
  void SetMoveEndPacket(const CSPACKET_HEROMOVE& move) override;
  void GrabAttack(const std::shared_ptr<Receive_GrabStruck>& grab) override;
};

// By the player's party, or else by his guild.
E_Player_Group GroupOf(const WorldMap_PC_Controller& player);
