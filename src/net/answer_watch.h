#pragma once
#include <map>
#include <optional>

#include "engine/scene/component.h"
#include "protocol/wire/packet.h"

template <class T>
class Kind;

// Gives up if the server is alive but never lets the player arrive. On his way into the game or between two
// scenes, he would otherwise wait for ever, behind a loading screen or with a hero who can't move.
class AnswerWatch : public Component {
 public:
  enum class Way { IntoGame, IntoTownOrField, IntoSinglePlayOrOut };

  static AnswerWatch& Instance();
  static void Describe(Kind<AnswerWatch>&) {}

  void Sent(const RequestPacket& request);
  void OnMessage(const ReceivePacket& message);
  void OnFrame() override;
  // Returns true while the next scene, or the hero in it, is still missing.
  bool IsOnTheWay();
  // Returns true if a stage has been requested and the server hasn't answered yet.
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
  std::map<Way, Wait> waits; // for the present connection

  struct Start {
    WorldMap_CM_Protocol request;
    double since;
    bool isShown = false;
  };
  std::optional<Start> start; // the unanswered request for a stage
};
