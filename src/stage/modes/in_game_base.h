#pragma once
#include <map>
#include <memory>

#include "net/ask_once.h"
#include "stage/run/in_game_manager.h"

// What a stage of one kind means: how it starts, what ends it, how it scores, and what it tells the server.
// Its runner owns it, and calls it; a mode overrides what it cares about.
class InGameBase {
 public:
  // The mode of the runner's type of stage. A type without one gets this base, which does nothing.
  static std::unique_ptr<InGameBase> Create(InGameManager& runner);

  explicit InGameBase(InGameManager& runner) : ingamemanager(runner) {}
  virtual ~InGameBase() = default;

  virtual void Initialize() {}
  virtual void Start() {}
  virtual void GameStart() {}
  virtual void GamePause() {}
  virtual void GameFinish(StageResult) {}
  // In each frame of the run, in this order.
  virtual void CalculateTime() {}
  virtual void CheckGameState() {}
  virtual void ShowTime() {}
  virtual void GameUpdate() {}
  virtual void CheckScore() {}

  virtual void EventStageFinish(EventParam&) {}
  virtual void EventPlayerDie(EventParam&) {}
  virtual void EventPlayerKiller(EventParam&) {}
  virtual void EventPlayerBeHit(EventParam&) {}
  virtual void EventMonsterDie(EventParam&) {}
  virtual void EventRegisterSpawnInfo(EventParam&) {}
  virtual void EventRegisterSpawnInfoFinish(EventParam&) {}
  virtual void EventClickedButtonGiveUp(EventParam&) {}
  virtual void EventClickedButtonRevival(EventParam&) {}
  virtual void EventClickedButtonRevivalGiveUp(EventParam&) {}
  virtual void EventClickedButtonExit(EventParam&) {}
  virtual void EventClickedButtonLobby(EventParam&);
  virtual void EventClickedButtonRepeat(EventParam&) {}
  virtual void EventClickedButtonNext(EventParam&) {}
  virtual void EventClickedButtonPause(EventParam&) {}
  virtual void EventClickedButtonContinue(EventParam&) {}
  virtual void EventSealStoneDestroy(EventParam&) {}

  // What the run hangs on and couldn't be sent: there is a connection again.
  void SendAgain() const;

 protected:
  using OnFailure = std::function<void(AskFailure)>;

  // Sends a request on whose answer the run hangs. When the server refuses it, or stays silent for too long,
  // `onFailure` has to leave the player a way on; an answer that comes after all still counts.
  template <class Reply, class Request>
  void Ask(const Request& request, const std::function<void(const Reply&)>& onReply,
           const OnFailure& onFailure) {
    const auto take = [this, id = request.protocol, onReply](const Reply& reply) {
      StopWaiting(id);
      WithdrawExit();
      onReply(reply);
    };
    const auto fail = [this, id = request.protocol, onFailure](AskFailure failure) {
      if (!waits[id].patience.Running()) return; // it has been told already
      StopWaiting(id);
      onFailure(failure);
    };
    WaitFor(request.protocol, [=, this] { AskOnce(request, {ingamemanager, take, fail}); }, onFailure);
  }
  // The same for the end of the run. While the connection is why nothing comes, it asks again: the server
  // answers as it did the first time. Meanwhile, and when the run is refused, `onFailure` offers the exit.
  template <class Reply, class Request>
  void AskForResult(const Request& request, const std::function<void(const Reply&)>& onReply,
                    const OnFailure& onFailure) {
    const auto askAgain = [=, this](AskFailure failure) {
      onFailure(failure);
      if (failure.isLost) AskForResult<Reply>(request, onReply, onFailure);
    };
    Ask<Reply>(request, onReply, askAgain);
  }
  // The banner that says why there is no result, with its exit.
  void OfferExit(AskFailure failure);

  static void ShowHud(bool shown);
  static void FadeHud(bool away, float seconds);
  static void EndHud(); // as the run ends: it makes room for the result
  // The gauge of the seal stone where there is one to defend, else those of the monsters.
  InGameManager::UIComponent TargetFrame() const;
  // Shows the stage's banner; at its end the heroes enter and the run starts.
  void StartAfterBanner(std::string_view top, std::string_view bottom);
  static void ReviveHeroes();

  Ref<InGameManager> ingamemanager;

 private:
  struct Wait {
    RoutineHandle patience;
    std::function<void()> send;
  };

  void WaitFor(WorldMap_CM_Protocol request, const std::function<void()>& send, const OnFailure& onFailure);
  void StopWaiting(WorldMap_CM_Protocol request) { waits[request].patience.Stop(); }
  void WithdrawExit();

  std::map<WorldMap_CM_Protocol, Wait> waits;
  bool exitOffered = false;
};
