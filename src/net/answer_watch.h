#pragma once
#include <map>
#include <optional>

#include "engine/scene/component.h"
#include "protocol/wire/packet.h"

template <class T>
class Kind;

// On his way into the game, or from one scene to the next, the player waits behind a cover or with a hero who
// can't move. A server that lives but never lets him arrive would keep him there, so this gives the way up.
class AnswerWatch : public Component {
 public:
  enum class Way { IntoGame, IntoTownOrField, IntoSinglePlayOrOut };

  static AnswerWatch& Instance();
  static void Describe(Kind<AnswerWatch>&) {}

  void Sent(const RequestPacket& request);
  void OnMessage(const ReceivePacket& message);
  void OnFrame() override;
  // Whether a scene, or the hero in it, is still to come.
  bool IsOnTheWay();
  // Whether a stage has been asked for, and the server has yet to answer.
  bool AwaitsStage() const { return start.has_value(); }

 private:
  void FollowConnection();
  void LookForHero();
  void ShowWaiting();
  void StopWaitingForStage();

  struct Wait {
    std::optional<WorldMap_CM_Protocol> step;
    double since;
  };
  int connection = 0;
  std::map<Way, Wait> waits; // on this connection

  struct Start {
    WorldMap_CM_Protocol request;
    double since;
    bool isShown = false;
  };
  std::optional<Start> start; // of a stage that the server hasn't answered yet
};
