#pragma once
#include <map>
#include <memory>

#include "net/ask_once.h"
#include "stage/run/in_game_manager.h"

// The rules for one kind of stage: how it starts, what ends it, how it scores, and what it reports to the
// server. The runner (InGameManager) owns the mode and calls it. A mode only overrides the functions that it
// needs.
class InGameBase {
 public:
  // Creates the mode for the runner's type of stage. Types without a mode get this base, which does nothing.
  static std::unique_ptr<InGameBase> Create(InGameManager& runner);

  explicit InGameBase(InGameManager& runner) : ingamemanager(runner) {}
  virtual ~InGameBase() = default;

  virtual void Initialize() {}
  virtual void Start() {}
  virtual void GameStart() {}
  virtual void GamePause() {}
  virtual void GameFinish(StageResult) {}
  // Called in each frame of the run, in this order.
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

  // Sends the requests again that are still waiting. Called after a reconnection.
  void SendAgain() const;

 protected:
  using OnFailure = std::function<void(AskFailure)>;

  // Sends a request without whose answer the run can't continue. If the server refuses it or doesn't answer
  // in time, `onFailure` must give the player another way on. A late answer is still handled.
  template <class Reply, class Request>
  void Ask(const Request& request, const std::function<void(const Reply&)>& onReply,
           const OnFailure& onFailure) {
    const auto take = [this, id = request.protocol, onReply](const Reply& reply) {
      StopWaiting(id);
      WithdrawExit();
      onReply(reply);
    };
    const auto fail = [this, id = request.protocol, onFailure](AskFailure failure) {
      if (!waits[id].patience.Running()) return; // the failure has been reported already
      StopWaiting(id);
      onFailure(failure);
    };
    WaitFor(request.protocol, [=, this] { AskOnce(request, {ingamemanager, take, fail}); }, onFailure);
  }
  // Sends the request that ends the run. If the answer gets lost, sends it again: the server repeats its
  // first answer. Meanwhile, and if the run is refused, `onFailure` offers the exit.
  template <class Reply, class Request>
  void AskForResult(const Request& request, const std::function<void(const Reply&)>& onReply,
                    const OnFailure& onFailure) {
    const auto askAgain = [=, this](AskFailure failure) {
      onFailure(failure);
      if (failure.isLost) AskForResult<Reply>(request, onReply, onFailure);
    };
    Ask<Reply>(request, onReply, askAgain);
  }
  // Shows the banner that says why there is no result, with an exit button.
  void OfferExit(AskFailure failure);

  static void ShowHud(bool shown);
  static void FadeHud(bool away, float seconds);
  static void EndHud(); // hides the HUD at the end of the run, to make room for the result
  // Returns the gauge of the seal stone if there is one to defend, or else the gauge of monsters.
  InGameManager::UIComponent TargetFrame() const;
  // Shows the stage's banner. When it ends, the heroes enter and the run starts.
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
