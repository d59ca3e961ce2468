#include "core/common_method.h"
#include "engine/physics/collider.h"
#include "entry/scene_name.h"
#include "net/network_manager.h"
#include "net/world_map_packet_manager.h"
#include "ui/popups/ui_common.h"

// A trigger that takes the player who walks into it to the shared town.
class GameStartListener : public Component {
 public:
  static void Describe(Kind<GameStartListener>&) {}

  void OnTriggerEnter(Collider& other) override {
    if (other.Object().tag != "Player") return;
    NetworkManager::instance().Object().Add<WorldMap_PacketManager>().ChangeWorldMapScene(true);
    if (UI_Common::instance) UI_Common::instance->curLobbyType = UI_LOBBY_TYPE::MMO;
    CommonMethod::LoadLevel(SceneName::WORLDMAP_LOBBY, false);
  }
};

COMPONENT(GameStartListener);
