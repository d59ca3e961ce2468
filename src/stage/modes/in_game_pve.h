#pragma once
#include "stage/modes/in_game_pausable.h"

enum class PVE_Battle_State : std::int32_t;
struct Receive_Game_Finish_Combat;

// A battle of the arena. Two teams fight automatically until the score board has an outcome.
class InGamePVE : public InGamePausable {
 public:
  using InGamePausable::InGamePausable;

  void Initialize() override;
  void GameStart() override;
  void CheckGameState() override;
  void GameFinish(StageResult result) override;
  void FinishBattle(PVE_Battle_State outcome);

  void EventPlayerKiller(EventParam& event) override;
  void EventClickedButtonGiveUp(EventParam&) override;
  void EventClickedButtonExit(EventParam&) override;

 private:
  static constexpr int battle_time = 300; // seconds

  Routine CountIn();
  void PacketResultStageResult(const Receive_Game_Finish_Combat& reply);
  Routine ShowResult(CommonClass::StageResultInfo result);

  int currentCount = 3;
  std::map<std::int32_t, std::vector<std::int32_t>> dicKillCount; // by hero: the enemies that he has defeated
};
