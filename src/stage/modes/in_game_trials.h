#pragma once
#include "stage/modes/in_game_paid_run.h"

struct CSPACKET_SINGLE_DUNGEON_FINISH_INFO;
struct Receive_Game_Finish_Endless;
struct Receive_Game_Finish_Memory;
struct Receive_Game_Finish_Week;

// Base of the tower, the sealed memories and the weekly trials. They have one hero, the same form of finish,
// and a lobby to return to.
class InGameTrial : public InGamePaidRun {
 public:
  InGameTrial(InGameManager& runner, std::string_view lobbyScene)
      : InGamePaidRun(runner), lobby(lobbyScene) {}

  void EventClickedButtonExit(EventParam&) override;
  void EventClickedButtonRepeat(EventParam&) override;
  void EventClickedButtonNext(EventParam&) override;

 protected:
  struct Opening {
    int limit = 0; // seconds
    int score = 0;
    bool hidesSwap = true;
    std::string title; // the stage's title in the HUD
    std::string headline; // first line of the banner, above the stage's own line
  };

  // Call this after creating the mode's own parts of the interface.
  void Open(const Opening& opening);
  template <class Request, class Reply, class Mode>
  void Finish(Request request, StageResult result, Routine (Mode::*celebrate)(const Reply&));
  void OfferRevival() const;
  virtual void Repeat() = 0;
  virtual void Next() = 0;

 private:
  CSPACKET_SINGLE_DUNGEON_FINISH_INFO Report(StageResult result) const;

  std::string_view lobby;
};

// A floor of the tower. The player fails as soon as the hero dies, but not when the time is over.
class InGameOrdeal : public InGameTrial {
 public:
  explicit InGameOrdeal(InGameManager& runner) : InGameTrial(runner, "TowerOfOrdeal") {}

  void Initialize() override;
  void GameFinish(StageResult result) override;
  void EventPlayerDie(EventParam& event) override;
  void EventClickedButtonRevival(EventParam&) override {}
  void EventClickedButtonRevivalGiveUp(EventParam&) override {}

 private:
  Routine PacketResultExitTowerOfOrdeal(const Receive_Game_Finish_Endless& reply);
  void Repeat() override;
  void Next() override;
};

// A sealed memory: three stars at its start, and fewer the longer it takes.
class InGameSealedMemory : public InGameTrial {
 public:
  explicit InGameSealedMemory(InGameManager& runner) : InGameTrial(runner, "SealedMemory") {}

  void Initialize() override;
  void GameFinish(StageResult result) override;
  void GameUpdate() override { CheckScore(); }
  void CheckScore() override;
  void EventPlayerDie(EventParam& event) override;
  void EventClickedButtonExit(EventParam& event) override;

 private:
  Routine Celebrate(const Receive_Game_Finish_Memory& reply);
  void Repeat() override;
  void Next() override;
};

// A weekly trial. The player has to defend the seal stone until the time is over, or to finish before that.
class InGameWayOfAsceticism : public InGameTrial {
 public:
  explicit InGameWayOfAsceticism(InGameManager& runner) : InGameTrial(runner, "WayOfAsceticism") {}

  void Initialize() override;
  void GameFinish(StageResult result) override;
  void CheckGameState() override { ingamemanager->CheckGameState(); }
  void EventPlayerDie(EventParam& event) override;
  void EventSealStoneDestroy(EventParam&) override;

 private:
  Routine Celebrate(const Receive_Game_Finish_Week& reply);
  void Repeat() override;
  void Next() override;

  std::int32_t played = 0; // stage that is being played; Main names the one that was requested last
};
