/*
 * Declares the story's rules as overrides that the runner calls, with private steps behind them
 * for reporting, celebrating, failing and restarting a run.
 */
#pragma once
#include "stage/modes/in_game_paid_run.h"

struct Receive_Game_Finish_Grow;
struct StageEventInfo;

// A stage of the story: three stars at its start, and fewer the longer it takes.
class InGameAdventure : public InGamePaidRun {
 public:
  using InGamePaidRun::InGamePaidRun;

  void Initialize() override;
  void GameFinish(StageResult result) override;
  void CheckGameState() override { ingamemanager->CheckGameState(); }
  void GameUpdate() override { CheckScore(); }
  void CheckScore() override;

  void EventPlayerDie(EventParam& event) override;
  void EventClickedButtonExit(EventParam&) override { ExitToMap(); }
  void EventClickedButtonRepeat(EventParam&) override;
  void EventClickedButtonNext(EventParam&) override;

 private:
  void PacketResultFailExitInGame(AskFailure failure);
  Routine Celebrate(const Receive_Game_Finish_Grow& reply);
  Routine FailExit();

  void Restart(std::int32_t stageId);
  void ReStartGame(const StageEventInfo& stage, std::int32_t stageId);
};
