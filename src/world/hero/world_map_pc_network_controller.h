#pragma once
#include "world/hero/world_map_pc_controller.h"

// Another player's hero in a field. Messages from the server are queued, and played when his state machine is
// ready. The figure is reused for other players.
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

// Returns PARTY for a member of the player's party, or else GUILD for a member of his guild.
E_Player_Group GroupOf(const AnyFieldHero& player);
