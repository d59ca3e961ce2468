#pragma once
#include "engine/scene/scene.h"
#include "kit/online_game.h"
#include "kit/window_game.h"
#include "protocol/hero/hero_look.h"
#include "protocol/wire/protocol_ids.h"

// An empty ground for a hero of a town or field, with joystick and pad. The server only listens.
class GroundGame : public WithWindows<OnlineGame> {
 public:
  void LayGround() {
    Template(R"(<template name="World">
      <camera at="Camera" tag="MainCamera" position="100 10 90"/>
      <surface at="Ground" layer="MMO_Map_Collider" position="100 0 100" size="40 0 40"/>
    </template>)")
        ->Copy();
    hud =
        Interface(R"(<include template="Prefabs/HUD/Joystick" at="Stick"/> <object at="Stick/BG" active="0"/>
                 <include template="Prefabs/HUD/FieldPad" at="Pad"/>)");
    Frame();
  }

  static void PushStick(Vec2 direction) {
    Press("VAREdodiz");
    Move(direction * 20.0f);
  }

  // Returns all requests of that kind so far. A request that is sent last shows that the others have arrived.
  template <class Request>
  std::vector<Request> AllSent(WorldMap_CM_Protocol id) {
    constexpr auto last = WorldMap_CM_Protocol::CM_VEHICLE_INFO;
    WorldMap_PacketManager::instance->SendPacket(Request_VehiclInfo(last));
    Sent<Request_VehiclInfo>(last);
    std::vector<Request> sent;
    while (const auto request = server.Received<Request>(id)) sent.push_back(*request);
    return sent;
  }

  Ref<SceneObject> hud;
};
