#pragma once
#include "stage/modes/in_game_pausable.h"

struct Receive_Dungeon_Resurrection;
struct Receive_Game_Finish_Grow;
struct StageEventInfo;

// A stage of the story: three stars at its start, and fewer the longer it takes.
class InGameAdventure : public InGamePausable {
 public:
  using InGamePausable::InGamePausable;

  void Initialize() override;
  void GameStart() override;
  void GameFinish(StageResult result) override;
  void CheckGameState() override { ingamemanager->CheckGameState(); }
  void GameUpdate() override { CheckScore(); }
  void CheckScore() override;

  void EventStageFinish(EventParam&) override { ingamemanager->GameFinish(StageResult::Success); }
  void EventPlayerDie(EventParam& event) override;
  void EventClickedButtonRevival(EventParam&) override;
  void EventClickedButtonRevivalGiveUp(EventParam&) override { ingamemanager->GameFinish(StageResult::Fail); }
  void EventClickedButtonExit(EventParam&) override { Exit(); }
  void EventClickedButtonRepeat(EventParam&) override;
  void EventClickedButtonNext(EventParam&) override;

 private:
  void PacketResultStageResult(const Receive_Game_Finish_Grow& reply);
  void PacketResultFailExitInGame(Ref_CmdResult code);
  void PacketResultRevival(const Receive_Dungeon_Resurrection& reply);
  void Celebrate(const Receive_Game_Finish_Grow& reply);
  Routine FailExit();

  // Whatever follows a run needs the progress that it has made.
  void WithProgress(std::function<void()> goOn);
  void Exit();
  bool IsRestarting() const;
  void Restart(std::int32_t stageId);
  void ReStartGame(const StageEventInfo& stage, std::int32_t stageId);
};
