#pragma once
#include "kit/wire_player.h"
#include "protocol/wire/protocol_ids.h"

// The veteran stands in the town. The test sends and receives the messages of his client.
class WireGame : public PracticeGame {
 public:
  explicit WireGame(int bots = 0) {
    server.world.botCount = bots;
    player.EnterTown();
  }

  practice::WorldClient& Client() { return server.world.Playing().front(); }
  practice::Hero& Hero() { return Client().player->Leader(); }

  // Returns a request with one field set.
  template <class Request>
  static Request About(WorldMap_CM_Protocol id, auto Request::* field, auto value) {
    Request request(id);
    request.*field = value;
    return request;
  }
  practice::Refusal RefusalOf(Packet&& request) { return RefusalOf(request); }
  practice::Refusal RefusalOf(Packet& request) {
    player.world.Send(request);
    return practice::Refusal{player.world.Await<Receive_Error>(WorldMap_SM_Protocol::SM_ERROR).errorCode};
  }
  template <class Answer = ReceivePacket>
  Answer Ask(Packet&& request, WorldMap_SM_Protocol id) {
    player.world.Send(request);
    return player.world.Await<Answer>(id);
  }

  WirePlayer player{server, "Player 2"};
};
