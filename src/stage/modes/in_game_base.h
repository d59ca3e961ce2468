#pragma once
#include <map>
#include <memory>

#include "net/packet_process_result.h"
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

 protected:
  // Sends a request on whose answer the run hangs. When the server refuses it, or stays silent for too long,
  // `onFailure` has to leave the player a way on; an answer that comes after all still counts.
  template <class Reply>
  void Ask(RequestPacket&& request, std::string_view replyName, std::function<void(const Reply&)> onReply,
           ExceptionFunction onFailure) {
    const auto take = [onReply](const std::shared_ptr<ReceivePacket>& reply) {
      if (const auto* message = dynamic_cast<const Reply*>(reply.get())) onReply(*message);
    };
    Ask(request, replyName, take, std::move(onFailure));
  }
  // The same for the end of the run. While the connection is why nothing comes, it asks again: the server
  // answers as it did the first time. Meanwhile, and when the run is refused, `onFailure` offers the exit.
  template <class Reply, class Request>
  void AskForResult(const Request& request, std::string_view replyName,
                    std::function<void(const Reply&)> onReply, ExceptionFunction onFailure) {
    const auto askAgain = [=, this](Ref_CmdResult code) {
      onFailure(code);
      if (IsLost(code)) AskForResult<Reply>(request, replyName, onReply, onFailure);
    };
    Ask<Reply>(Request(request), replyName, onReply, askAgain);
  }
  // The banner that says why there is no result, with its exit.
  void OfferExit(Ref_CmdResult code);
  // Whether the answer got lost on its way, and may come after all.
  static bool IsLost(Ref_CmdResult code);

  static void ShowHud(bool shown);
  static void FadeHud(bool away, float seconds);
  // The gauge of the seal stone where there is one to defend, else those of the monsters.
  InGameManager::UIComponent TargetFrame() const;
  // Shows the stage's banner; at its end the heroes enter and the run starts.
  void StartAfterBanner(std::string_view top, std::string_view bottom);
  static void ReviveHeroes();

  Ref<InGameManager> ingamemanager;

 private:
  void Ask(RequestPacket& request, std::string_view replyName, EventFunction onReply,
           ExceptionFunction onFailure);

  void WithdrawExit();

  std::map<std::string, RoutineHandle> patience; // by the name of the reply that is awaited
  bool exitOffered = false;
};
